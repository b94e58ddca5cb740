#pragma once

#include <stdexcept>
#include <unordered_map>
#include <utility>

namespace MOBA {

/// A hash map that iterates in the order in which the keys were added, so that no result depends on
/// hashes. A value keeps its address until its key is removed.
///
///     for (auto [id, actor] : actors) ...   // the loop may add keys, but not remove any
template <class TKey, class TValue>
class TMap {
    struct Entry;
    using Node = std::pair<const TKey, Entry>;
    struct Entry {
        TValue value;
        Node* before = nullptr;
        Node* after = nullptr;
    };

  public:
    TMap() = default;
    TMap(TMap&& other) noexcept { Swap(other); }
    TMap& operator=(TMap&& other) noexcept {
        TMap(std::move(other)).Swap(*this);
        return *this;
    }

    int Size() const { return static_cast<int>(temp.size()); }
    bool ContainsKey(const TKey& key) const { return temp.find(key) != temp.end(); }
    bool ContainsValue(const TValue& value) const {
        for (auto [key, stored] : *this)
            if (stored == value) return true;
        return false;
    }

    /// Returns the value of a key, or null.
    TValue* Find(const TKey& key) {
        const auto found = temp.find(key);
        return found == temp.end() ? nullptr : &found->second.value;
    }
    const TValue* Find(const TKey& key) const { return const_cast<TMap&>(*this).Find(key); }
    /// Returns false, and the default value, when there is no such key.
    bool TryGetValue(const TKey& key, TValue& value) const {
        const TValue* found = Find(key);
        value = found ? *found : TValue();
        return found;
    }
    /// Throws std::out_of_range when there is no such key. Does not add keys: use Set for that.
    TValue& operator[](const TKey& key) {
        if (TValue* found = Find(key)) return *found;
        throw std::out_of_range("no such key");
    }
    const TValue& operator[](const TKey& key) const { return const_cast<TMap&>(*this)[key]; }

    /// Adds the key or replaces its value.
    void Set(const TKey& key, TValue value) {
        if (TValue* found = Find(key))
            *found = std::move(value);
        else
            Add(key, std::move(value));
    }
    /// Throws std::invalid_argument when the key exists already.
    TValue& Add(const TKey& key, TValue value) {
        const auto [it, isNew] = temp.try_emplace(key, Entry{std::move(value), last});
        if (!isNew) throw std::invalid_argument("the key exists already");
        (last ? last->second.after : first) = &*it;
        last = &*it;
        return it->second.value;
    }
    bool Remove(const TKey& key) {
        const auto found = temp.find(key);
        if (found == temp.end()) return false;
        const Entry& entry = found->second;
        (entry.before ? entry.before->second.after : first) = entry.after;
        (entry.after ? entry.after->second.before : last) = entry.before;
        temp.erase(found);
        return true;
    }
    void Clear() {
        temp.clear();
        first = last = nullptr;
    }

    template <class Value>
    struct Pair {
        const TKey& key;
        Value& value;
    };
    template <class Value>
    struct Iterator {
        Node* node;
        Pair<Value> operator*() const { return {node->first, node->second.value}; }
        Iterator& operator++() { return node = node->second.after, *this; }
        bool operator==(const Iterator&) const = default;
    };
    Iterator<TValue> begin() { return {first}; }
    Iterator<TValue> end() { return {nullptr}; }
    Iterator<const TValue> begin() const { return {first}; }
    Iterator<const TValue> end() const { return {nullptr}; }

  private:
    void Swap(TMap& other) noexcept {
        std::swap(temp, other.temp);
        std::swap(first, other.first);
        std::swap(last, other.last);
    }

    std::unordered_map<TKey, Entry> temp;
    Node* first = nullptr;
    Node* last = nullptr;
};

}  // namespace MOBA
