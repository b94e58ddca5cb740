#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <unordered_map>

namespace codec {

struct RecordInfo;

/// The key of a row. Unused keys are 0.
struct DataKey {
    int32_t key1 = 0;
    int32_t key2 = 0;
    int32_t key3 = 0;
    bool operator==(const DataKey&) const = default;
};

struct DataKeyHash {
    size_t operator()(const DataKey& key) const {
        const uint64_t low = static_cast<uint32_t>(key.key1) | static_cast<uint64_t>(key.key2)
                                                                   << 32;
        return static_cast<size_t>(low * 0x9E3779B97F4A7C15 + static_cast<uint32_t>(key.key3));
    }
};

/// All rows of a table, stored contiguously. Iteration yields `const T*`.
template <class T>
class Rows {
  public:
    struct Iterator {
        const T* row;
        const T* operator*() const { return row; }
        Iterator& operator++() { return ++row, *this; }
        bool operator==(const Iterator&) const = default;
    };

    Rows() = default;
    Rows(const T* first, size_t count) : m_First(first), m_Count(count) {}

    size_t size() const { return m_Count; }
    bool empty() const { return m_Count == 0; }
    const T* operator[](size_t i) const { return m_First + i; }
    Iterator begin() const { return {m_First}; }
    Iterator end() const { return {m_First + m_Count}; }

  private:
    const T* m_First = nullptr;
    size_t m_Count = 0;
};

/// Game tables in memory. Rows are found by the type of their accessor class and one to three keys.
/// They belong to the registry and must not be used after it is gone. Lookups need only a
/// declaration of the accessor class; loading needs its definition.
class TableRegistry {
  public:
    /// Null when there is no such row or table, or when the table has a different number of keys.
    template <class T>
    const T* GetGameData(int key) const {
        return static_cast<const T*>(Find(&kIdentity<T>, 1, {key}));
    }
    template <class T>
    const T* GetGameData(int key1, int key2) const {
        return static_cast<const T*>(Find(&kIdentity<T>, 2, {key1, key2}));
    }
    template <class T>
    const T* GetGameData(int key1, int key2, int key3) const {
        return static_cast<const T*>(Find(&kIdentity<T>, 3, {key1, key2, key3}));
    }

    /// All rows in file order. Of rows with the same key, only the first is kept.
    template <class T>
    Rows<T> GetGameDataList() const {
        const Table* table = FindTable(&kIdentity<T>);
        if (!table) return {};
        return {static_cast<const T*>(table->rows.get()), table->index.size()};
    }

  protected:
    /// Loads a table from its file. If the file cannot be read, logs an error and the table is
    /// empty.
    template <class T>
    void LoadSingleDB() {
        Load(&kIdentity<T>, T::Info, [](size_t count) {
            return OwnedRows(new T[count], [](void* rows) { delete[] static_cast<T*>(rows); });
        });
    }
    void UnInitGameTables() { m_GameTables.clear(); }

  private:
    using OwnedRows = std::unique_ptr<void, void (*)(void*)>;
    struct Table {
        int keyCount;
        OwnedRows rows;
        std::unordered_map<DataKey, const void*, DataKeyHash> index;
    };

    template <class T>
    static constexpr char kIdentity = 0;

    void Load(const void* type, const RecordInfo& info, OwnedRows (*make)(size_t count));
    const Table* FindTable(const void* type) const;
    const void* Find(const void* type, int keyCount, const DataKey& key) const;

    std::unordered_map<const void*, Table> m_GameTables;
};

}  // namespace codec
