#pragma once

// Ready for use: nothing in the game needs it yet.

#include <memory>
#include <vector>

namespace engine {

/// Objects that are used again and again. It owns all it ever made, so that a pointer kept too
/// long reads a reused object and never freed memory; Clear() runs when one comes back.
template <class T>
class ReferencePool {
  public:
    static T* Acquire() {
        auto& [all, free] = TheObjects();
        if (free.empty()) return all.emplace_back(std::make_unique<T>()).get();
        T* object = free.back();
        free.pop_back();
        return object;
    }
    static void Release(T* object) {
        object->Clear();
        TheObjects().free.push_back(object);
    }

  private:
    struct Objects {
        std::vector<std::unique_ptr<T>> all;
        std::vector<T*> free;
    };
    static Objects& TheObjects() {
        static auto* const objects = new Objects;
        return *objects;
    }
};

}  // namespace engine
