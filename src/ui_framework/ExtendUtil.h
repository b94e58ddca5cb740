#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <string_view>

#include "engine/objects/Object.h"
#include "engine_core/Format.h"

class ColorUtil {
  public:
    /// Rich text in a colour, such as "#ff7a61" or "red".
    static std::string Color(std::string_view content, std::string_view colorKey) {
        return engine::Format("<color={1}>{0}</color>", content, colorKey);
    }
};

class ExtendUtil {
  public:
    /// Returns the T on the object that owns `behaviour`, and adds it if it is missing.
    template <class T>
    static T* GetOrAddComponent(const engine::Component& behaviour) {
        return behaviour.Owner()->GetOrAdd<T>();
    }
    /// Returns `value` when the map has no such key.
    template <class Map>
    static typename Map::mapped_type GetValue(const Map& dict, const typename Map::key_type& key,
                                              typename Map::mapped_type value) {
        const auto found = dict.find(key);
        return found == dict.end() ? value : found->second;
    }
    template <class Map>
    static void SetValue(Map& dict, const typename Map::key_type& key,
                         typename Map::mapped_type value) {
        dict.insert_or_assign(key, std::move(value));
    }
};
