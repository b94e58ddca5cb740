#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

namespace MOBA {

[[noreturn]] void ThrowOutsideList(int index, int capacity);

/// The list of the whole system. Battles depend on details in which it differs from std::vector:
/// removing keeps the order, Sort exchanges neighbours only, and slots past the end keep what
/// they last held and may be read up to the capacity.
///
/// A list may change while it is walked: read Count() again at every step, and copy an element
/// out before calling anything that may add to the list. A range-for does the first by itself.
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

    /// Any slot of the storage, live or not; outside of it std::out_of_range is thrown.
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

    /// Keeps the storage and what it holds, so that a list can be filled anew every frame.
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

    /// Removes whatever `keep` refuses, in one pass. The rest keeps its order.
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

    /// Cuts the storage to Count() elements and hands it out: null when there are none. It stays
    /// the list's own, until the list grows.
    T* ToArray() {
        if (size < capacity) Reallocate(size);
        return buffer.get();
    }

    /// Exchanges neighbours as long as comparer(left, right) is above 0, so equal elements keep
    /// their order. Which pairs it is asked about, and how often, is the same on every device,
    /// even for a comparer that contradicts itself.
    template <class CompareFunc>
    void Sort(CompareFunc&& comparer) {
        using Order = std::invoke_result_t<CompareFunc&, const T&, const T&>;
        static_assert(std::is_same_v<Order, int>, "a comparer answers below, at or above 0");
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
    struct Walk {
        List* list;
        int index;
        Element& operator*() const { return (*list)[index]; }
        Walk& operator++() { return ++index, *this; }
        friend bool operator==(const Walk& walk, End) { return walk.index >= walk.list->Count(); }
    };
    Walk<TList, T> begin() { return {this, 0}; }
    Walk<const TList, const T> begin() const { return {this, 0}; }
    End end() const { return {}; }

  private:
    /// Vectors have a loose `==` for screens and a strict ExactlyEqual for lists.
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
        std::unique_ptr<T[]> larger = slots > 0 ? std::make_unique<T[]>(slots) : nullptr;
        for (int i = 0; i < size; ++i) larger[i] = std::move(buffer[i]);
        buffer = std::move(larger);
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
