#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

namespace MOBA {

[[noreturn]] void ThrowOutsideList(int index, int capacity);

/// The list type of the battle. Battles depend on details that differ from std::vector: removing
/// keeps the order, Sort only swaps neighbours, and slots past the end may be read, up to the
/// capacity: Clear() keeps their values.
///
/// A list may change while it is iterated: read Count() again at every step, and copy an element
/// before calling anything that may add to the list. A range-for re-reads Count() by itself.
template <class T>
class TList {
  public:
    TList() = default;
    TList(TList&& other) noexcept { Swap(other); }
    TList& operator=(TList&& other) noexcept {
        TList(std::move(other)).Swap(*this);
        return *this;
    }

    int Size() const { return size; }
    int Count() const { return size; }

    /// Reads any slot, even past Count(). Throws std::out_of_range past the capacity.
    T& operator[](int i) {
        if (static_cast<uint32_t>(i) >= static_cast<uint32_t>(capacity))
            ThrowOutsideList(i, capacity);
        return buffer[i];
    }
    const T& operator[](int i) const { return const_cast<TList&>(*this)[i]; }

    void Add(T item) {
        if (size == capacity) AllocateMore();
        buffer[size++] = std::move(item);
    }

    /// Keeps the storage and its contents, so that a list can be refilled every frame.
    void Clear() { size = 0; }
    void Release() { TList().Swap(*this); }

    bool Contains(const T& item) const { return Find(item) >= 0; }
    /// Removes the first equal element.
    bool Remove(const T& item) {
        const int index = Find(item);
        RemoveAt(index);
        return index >= 0;
    }
    /// Does nothing when there is no such element.
    void RemoveAt(int index) {
        if (index < 0 || index >= size) return;
        T* const slots = buffer.get();
        std::move(slots + index + 1, slots + size, slots + index);
        slots[--size] = T();
    }

    /// Removes elements for which `keep` returns false, in one pass. The rest keep their order.
    template <class Keep>
    void Retain(Keep&& keep) {
        int kept = 0;
        for (int i = 0; i < size; ++i) {
            if (!keep(std::as_const(buffer[i]))) continue;
            if (kept != i) buffer[kept] = std::move(buffer[i]);
            ++kept;
        }
        for (int i = kept; i < size; ++i) buffer[i] = T();
        size = kept;
    }

    /// Shrinks the storage to Count() elements and returns it, or null when there are none. The
    /// list still owns the storage, and replaces it when the list grows.
    T* ToArray() {
        if (size < capacity) Reallocate(size);
        return buffer.get();
    }

    /// Swaps neighbours while comparer(left, right) is above 0, so equal elements keep their order.
    /// Which pairs are compared, and how often, is the same on every device, even for a comparer
    /// that contradicts itself.
    template <class CompareFunc>
    void Sort(CompareFunc&& comparer) {
        using Order = std::invoke_result_t<CompareFunc&, const T&, const T&>;
        static_assert(std::is_same_v<Order, int>,
                      "a comparer returns an int: negative, 0 or positive");
        const int last = size - 1;
        int start = 0;
        for (bool changed = true; changed && start < last;) {
            changed = false;
            for (int i = start; i < last; ++i) {
                if (comparer((*this)[i], (*this)[i + 1]) > 0) {
                    std::swap((*this)[i], (*this)[i + 1]);
                    changed = true;
                } else if (!changed) {
                    start = i == 0 ? 0 : i - 1;
                }
            }
        }
    }

    struct End {};
    template <class List, class Element>
    struct Iterator {
        List* list;
        int index;
        Element& operator*() const { return (*list)[index]; }
        Iterator& operator++() { return ++index, *this; }
        friend bool operator==(const Iterator& it, End) { return it.index >= it.list->Count(); }
    };
    Iterator<TList, T> begin() { return {this, 0}; }
    Iterator<const TList, const T> begin() const { return {this, 0}; }
    End end() const { return {}; }

  private:
    /// Display vectors compare approximately with `==`; lists need their strict ExactlyEqual.
    static bool Same(const T& a, const T& b) {
        if constexpr (requires { ExactlyEqual(a, b); })
            return ExactlyEqual(a, b);
        else
            return a == b;
    }
    int Find(const T& item) const {
        for (int i = 0; i < size; ++i)
            if (Same(buffer[i], item)) return i;
        return -1;
    }

    void AllocateMore() { Reallocate(capacity < 16 ? 32 : capacity * 2); }
    void Reallocate(int slots) {
        std::unique_ptr<T[]> newBuffer = slots > 0 ? std::make_unique<T[]>(slots) : nullptr;
        for (int i = 0; i < size; ++i) newBuffer[i] = std::move(buffer[i]);
        buffer = std::move(newBuffer);
        capacity = slots;
    }
    void Swap(TList& other) noexcept {
        std::swap(buffer, other.buffer);
        std::swap(size, other.size);
        std::swap(capacity, other.capacity);
    }

    std::unique_ptr<T[]> buffer;
    int32_t size = 0;
    int32_t capacity = 0;
};

}  // namespace MOBA
