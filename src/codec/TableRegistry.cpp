#include "codec/TableRegistry.h"

#include "codec/RecordInfo.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"

namespace codec {

int TableRegistry::KeyCount(const RecordInfo& info) {
    return static_cast<int>(info.keys.size());
}

bool TableRegistry::AddData(const RecordInfo& info, const void* row, Table& table) {
    DataKey key;
    int32_t* const numbers[] = {&key.key1, &key.key2, &key.key3};
    for (size_t i = 0; i < info.keys.size(); ++i)
        *numbers[i] = static_cast<int32_t>(ValueOf(info, row, info.keys[i]));
    if (table.index.emplace(key, row).second) return true;
    std::string text;
    for (size_t i = 0; i < info.keys.size(); ++i)
        text += Format(" {0} {1}", info.fields[info.keys[i]].name, *numbers[i]);
    LogUtils::LogError("{0} has two rows of{1}", info.table, text);
    return false;
}

const TableRegistry::Table* TableRegistry::FindTable(const void* type) const {
    const auto found = m_GameTables.find(type);
    return found == m_GameTables.end() ? nullptr : &found->second;
}

const void* TableRegistry::Find(const void* type, int keyCount, const DataKey& key) const {
    const Table* table = FindTable(type);
    if (!table || table->keyCount != keyCount) return nullptr;
    const auto row = table->index.find(key);
    return row == table->index.end() ? nullptr : row->second;
}

}  // namespace codec
