#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "codec/VornReadBuf.h"

namespace codec {

struct RecordInfo;

/// Reads the file of a game table: a header of 136 bytes, of which only the row size is used,
/// followed by the rows in table-file form. Errors are logged. If the file is missing or has a
/// different row size, the table is empty.
class TableFile {
  public:
    explicit TableFile(const RecordInfo& info);
    /// True when `bytes` can be a complete table file with rows of this size.
    static bool IsValid(std::string_view bytes, int32_t rowSize);
    TableFile(const TableFile&) = delete;
    TableFile& operator=(const TableFile&) = delete;

    int32_t Count() const { return m_Count; }
    /// Reads the next row into `record`. Call at most Count() times.
    void ReadRow(void* record);

  private:
    const RecordInfo& m_Info;
    std::string m_Bytes;
    VornReadBuf m_Rows;
    int32_t m_Count = 0;
};

}  // namespace codec
