#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <unordered_map>

#include "codec/TableFile.h"

namespace codec {

/// The numbers that find a row: as many as its table has keys, the others 0.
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

/// Game tables in memory. Rows are found by the type of their accessor and one to three keys, and
/// belong to the registry: nobody keeps one longer. To ask, an accessor's class need only be
/// declared; to load, it must be known.
class TableRegistry {
  public:
    /// Null when there is no such row, no such table, or the table has another number of keys.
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

    /// All rows in the order of their file; of those with one key, the first.
    template <class T>
    std::span<const T* const> GetGameDataList() const {
        const Table* table = FindTable(&kIdentity<T>);
        if (!table) return {};
        return {static_cast<const T* const*>(table->list.get()), table->index.size()};
    }

  protected:
    /// Reads a table from its file. A file that is missing or damaged is logged, and the table
    /// then has no rows.
    template <class T>
    void LoadSingleDB() {
        TableFile file(T::Info);
        const auto count = static_cast<size_t>(file.Count());
        const std::shared_ptr<T[]> rows(new T[count]);
        const std::shared_ptr<const T*[]> list(new const T*[count]);
        Table table{KeyCount(T::Info), rows, list, {}};
        for (size_t i = 0; i < count; ++i) {
            file.ReadRow(&rows[i]);
            const size_t place = table.index.size();
            if (AddData(T::Info, &rows[i], table)) list[place] = &rows[i];
        }
        m_GameTables.insert_or_assign(&kIdentity<T>, std::move(table));
    }
    void UnInitGameTables() { m_GameTables.clear(); }

  private:
    struct Table {
        int keyCount = 0;
        std::shared_ptr<void> rows;
        std::shared_ptr<void> list;
        std::unordered_map<DataKey, const void*, DataKeyHash> index;
    };

    template <class T>
    static constexpr char kIdentity = 0;

    static int KeyCount(const RecordInfo& info);
    /// False, and a line in the log, when an earlier row has the same key.
    static bool AddData(const RecordInfo& info, const void* row, Table& table);
    const Table* FindTable(const void* type) const;
    const void* Find(const void* type, int keyCount, const DataKey& key) const;

    std::unordered_map<const void*, Table> m_GameTables;
};

}  // namespace codec
