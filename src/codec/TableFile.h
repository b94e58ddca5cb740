#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "codec/VornReadBuf.h"

namespace codec {

struct RecordInfo;

/// The file of one game table: a head of 136 bytes, of which only the size of a row matters, and
/// the rows back to back in table-file form. What is wrong with a file is logged; one that is
/// missing or whose rows have another size is read as a table without rows.
class TableFile {
  public:
    explicit TableFile(const RecordInfo& info);
    /// Whether bytes can be the whole file of a table whose rows are so long.
    static bool IsSound(std::string_view bytes, int32_t rowSize);
    TableFile(const TableFile&) = delete;
    TableFile& operator=(const TableFile&) = delete;

    int32_t Count() const { return m_Count; }
    /// Fills a record with the next row. There must be one.
    void ReadRow(void* record);

  private:
    const RecordInfo& m_Info;
    std::string m_Bytes;
    VornReadBuf m_Rows;
    int32_t m_Count = 0;
};

}  // namespace codec
