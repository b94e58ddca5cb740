/*
 * Loads the whole file of one table into memory and hands out its rows in file order. The
 * constructor checks the header and the row size and works out the row count; if a check fails,
 * the count stays 0. ReadRow then continues from where the header ended, so each call depends on
 * the ones before it.
 */
#include "codec/TableFile.h"

#include <cstring>
#include <limits>

#include "codec/Record.h"
#include "codec/RecordInfo.h"
#include "codec/ResourceMgrExport.h"
#include "codec/Translations.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"

namespace codec {
namespace {

constexpr int32_t kHeaderSize = 136;
constexpr int32_t kRowSizeOffset = 8;

}  // namespace

TableFile::TableFile(const RecordInfo& info) : m_Info(info) {
    const std::string path = Format("Assets/Res/data/bin/{0}.bytes", info.table);
    auto bytes = ResourceMgrExport::Instance().GetResBytes(path);
    if (!bytes) {
        LogUtils::LogError("LoadAssetBytesisnull:{0}", path);
        return;
    }
    // The reader keeps a pointer into m_Bytes, so its address is taken only after the move, and
    // m_Bytes must not change afterwards.
    m_Bytes = std::move(*bytes);
    const auto* first = reinterpret_cast<const uint8_t*>(m_Bytes.data());
    m_Rows.set({first, m_Bytes.size()}, std::numeric_limits<int32_t>::max());

    uint32_t rowSize = 0;
    // The result can be ignored: a file too short for this field also fails the header check
    // below.
    m_Rows.readUInt32(rowSize, kRowSizeOffset);
    if (m_Rows.reserve(kHeaderSize) != VornError::VORN_NO_ERROR) {
        LogUtils::LogError("{0} ends after {1} bytes, within its header", path, m_Bytes.size());
        return;
    }
    const int32_t left = m_Rows.getLeftSize();
    if (left > 0 && rowSize != static_cast<uint32_t>(info.rowSize)) {
        LogUtils::LogError("{0} has rows of {1} bytes, but {2} needs {3}", path, rowSize, info.name,
                           info.rowSize);
        return;
    }
    // With 250 bytes left and rows of 100 bytes, the count is 2 and the last 50 bytes are
    // reported.
    m_Count = left / info.rowSize;
    if (left % info.rowSize > 0)
        LogUtils::LogWarning("{0} ends with {1} bytes that are not a complete row", path,
                             left % info.rowSize);
}

// Stricter than the constructor, which accepts an incomplete last row with a warning.
bool TableFile::IsValid(std::string_view bytes, int32_t rowSize) {
    // A bare header is a valid empty table, whatever row size it states.
    if (bytes.size() <= kHeaderSize) return bytes.size() == kHeaderSize;
    int32_t written = 0;
    std::memcpy(&written, bytes.data() + kRowSizeOffset, sizeof(written));
    return written == rowSize && (bytes.size() - kHeaderSize) % static_cast<size_t>(rowSize) == 0;
}

void TableFile::ReadRow(void* record) {
    VornRecordInterface(m_Info, record).load(m_Rows, 0);
    if (ResourceMgrExport::Instance().GetLanguage() != LanguageDefine::ENGLISH) return;
    for (const Field& field : m_Info.fields)
        if (field.kind == Kind::String)
            TranslateToEnglish(
                *reinterpret_cast<std::string*>(static_cast<char*>(record) + field.offset));
}

}  // namespace codec
