/*
 * Builds an in-memory index for each table and answers lookups from it. Load reads the rows into
 * one block of memory and maps each key to the address of its row; Find goes from the accessor
 * type to the table and then to the row. Loading a type again replaces its table and frees the old
 * rows.
 */
#include "codec/TableRegistry.h"

#include "codec/RecordInfo.h"
#include "codec/TableFile.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"

namespace codec {
namespace {

DataKey KeyOf(const RecordInfo& info, const void* row) {
    DataKey key;
    int32_t* const numbers[] = {&key.key1, &key.key2, &key.key3};
    // Keys beyond those of the table stay 0; there is room for three at most.
    for (size_t i = 0; i < info.keys.size(); ++i)
        *numbers[i] = static_cast<int32_t>(ValueOf(info, row, info.keys[i]));
    return key;
}

void LogDuplicateRow(const RecordInfo& info, const void* row) {
    std::string keys;
    for (const int16_t field : info.keys)
        keys += Format(" {0} {1}", info.fields[field].name, ValueOf(info, row, field));
    LogUtils::LogError("{0} has two rows with{1}", info.table, keys);
}

}  // namespace

void TableRegistry::Load(const void* type, const RecordInfo& info,
                         OwnedRows (*make)(size_t count)) {
    TableFile file(info);
    const auto count = static_cast<size_t>(file.Count());
    Table table{static_cast<int>(info.keys.size()), make(count), {}};
    table.index.reserve(count);
    char* row = static_cast<char*>(table.rows.get());
    for (size_t i = 0; i < count; ++i) {
        file.ReadRow(row);
        // The write position moves on only for a new key. Keys 1, 2, 2, 3 fill three slots,
        // because row 3 overwrites the second row 2. The index size is therefore also the number
        // of rows kept.
        if (table.index.emplace(KeyOf(info, row), row).second)
            row += info.size;
        else
            LogDuplicateRow(info, row);  // the next row overwrites it
    }
    m_GameTables.insert_or_assign(type, std::move(table));
}

const TableRegistry::Table* TableRegistry::FindTable(const void* type) const {
    const auto found = m_GameTables.find(type);
    return found == m_GameTables.end() ? nullptr : &found->second;
}

const void* TableRegistry::Find(const void* type, int keyCount, const DataKey& key) const {
    const Table* table = FindTable(type);
    // Unused keys are 0, so a lookup of 5 and one of (5, 0) build the same DataKey. Only this
    // check tells them apart.
    if (!table || table->keyCount != keyCount) return nullptr;
    const auto row = table->index.find(key);
    return row == table->index.end() ? nullptr : row->second;
}

}  // namespace codec
