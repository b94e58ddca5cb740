#pragma once

#include <cstdint>
#include <string_view>

#include "base/TList.h"
#include "engine_core/EnumNames.h"

/// Converts texts to values. Invalid texts give 0 or false.
class TypeHelper {
  public:
    static int StrToIntValue(std::string_view str);
    static uint8_t StrToByteValue(std::string_view str);
    static bool StrToBoolValue(std::string_view str);

    template <engine::NamedEnum T>
    static T ToEnumType(std::string_view enumString) {
        const int* value = NamesOf(T{}).Find(enumString);
        return value ? static_cast<T>(*value) : T{};
    }
    /// Converts a value of one enumeration to the same number of another.
    template <class T, class E>
    static T EnumToValue(E enumType) {
        return static_cast<T>(enumType);
    }

    template <class T>
    static void Clone(const MOBA::TList<T>& _oList, MOBA::TList<T>& _cpyList) {
        if (&_oList == &_cpyList) return;
        _cpyList.Clear();
        for (const T& item : _oList) _cpyList.Add(item);
    }
};
