/*
 * Plays back a recording that is loaded into memory as a whole. OnInit unpacks the header chunk
 * and hands out the battle's parameters; after that each OnFixedUpdate consumes one chunk, whose
 * orders stay available until the next call. Chunks carry no index here, so a skipped or doubled
 * call shifts all later orders against the battle's frames. The file utilities share the chunk and
 * header readers, so they accept and reject the same headers.
 */
#include "battle/core/PVPBattleReplayer.h"

#include "battle/protocol/FrameCommands.h"
#include "battle/protocol/Replay.h"
#include "codec/VornError.h"
#include "engine_core/Files.h"
#include "tables/battle/BattleTypes.h"

namespace {

// GetReplayFilePath builds names from these and KeepLatest finds files by them, so both have to
// use the same pair.
constexpr const char *kReplayBegin = "Recorder_", *kReplayEnd = ".zpk";

/// Reads a chunk, which begins with its length. False when the length cannot be right.
bool ReadChunk(std::span<const uint8_t>& unread, std::span<const uint8_t>& chunk) {
    int32_t size = 0;
    if (unread.size() < sizeof(size)) return false;
    std::memcpy(&size, unread.data(), sizeof(size));
    unread = unread.subspan(sizeof(size));
    // A chunk that was only partly written ends here: with a length of 300 and 120 bytes left, the
    // read fails. A length of 0 is valid and gives an empty chunk. After a failure `unread` is
    // already past the length, so callers must stop reading.
    if (size < 0 || static_cast<size_t>(size) > unread.size()) return false;
    chunk = unread.first(static_cast<size_t>(size));
    unread = unread.subspan(chunk.size());
    return true;
}

template <class Record>
bool Unpack(Record& record, std::span<const uint8_t> bytes) {
    int32_t used = 0;
    // Decoding without an error is not enough: the record's counts must fit too, and they are
    // checked only once decoding has succeeded.
    return record.unpack(bytes, static_cast<int32_t>(bytes.size()), used, 1) ==
               VornError::VORN_NO_ERROR &&
           record.countsFit();
}

// Gives a view and not a copy, so the text must outlive the result and stay unchanged.
std::span<const uint8_t> BytesOf(const std::string& text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

bool ReadFile(const std::string& filePath, std::string& bytes) {
    auto read = engine::Files::Read(filePath);
    if (!read) {
        LogUtils::LogError(engine::Files::Exists(filePath)
                               ? "PVPBattleReplayer.OnInitopenfilefailed.fileName:{0}"
                               : "PVPBattleReplayer.OnInitcannotfind.filePath:{0}",
                           filePath);
        return false;
    }
    bytes = std::move(*read);
    return true;
}

bool ReadHeader(std::span<const uint8_t>& unread, const std::string& filePath,
                BattleReplaysHeader& header) {
    std::span<const uint8_t> chunk;
    if (!ReadChunk(unread, chunk)) {
        LogUtils::LogError("PVPBattleReplayer.OnInitformaterror.filePath:{0}", filePath);
        return false;
    }
    if (Unpack(header, chunk)) return true;
    LogUtils::LogError("PVPBattleReplayer::ReadHeader BattleReplaysHeader unpack error:{0}",
                       filePath);
    return false;
}

}  // namespace

PVPBattleReplayer::PVPBattleReplayer() = default;
PVPBattleReplayer::~PVPBattleReplayer() = default;

bool PVPBattleReplayer::OnInit(const std::string& filePath, BattleCreateParams& createParam) {
    // Both records exist before anything can fail, so GetResult and GetReplayHeader have an object
    // to read even when OnInit returns false. `createParam` is written only on success.
    m_PVPBattleReplaysHeader = std::make_unique<BattleReplaysHeader>();
    m_BattleFrameEventNotify = std::make_unique<CSBattleFrameEventNotify>();
    if (!ReadFile(filePath, m_Bytes)) return false;
    m_Unread = BytesOf(m_Bytes);
    if (!ReadHeader(m_Unread, filePath, *m_PVPBattleReplaysHeader)) return false;
    createParam = m_PVPBattleReplaysHeader->stBattleCreateParams;
    return true;
}

void PVPBattleReplayer::OnFixedUpdate(int64_t battleFrame) {
    // A recording that was cut off has a frame count of 0.
    const int count = m_PVPBattleReplaysHeader->iFrameCnt;
    m_HasNotify = false;
    // Once the end is reached it stays reached, and nothing more is read. With a count of 100,
    // frame 100 is still read and frame 101 ends the replay. With a count of 0, it runs until no
    // whole chunk is left.
    m_IsBattleFrameEnd = m_IsBattleFrameEnd || (count > 0 && battleFrame > count) || !ReadNotify();
}

bool PVPBattleReplayer::ReadNotify() {
    std::span<const uint8_t> chunk;
    if (!ReadChunk(m_Unread, chunk)) {
        LogUtils::LogError("PVPBattleReplayer read file failed!");
        return false;
    }
    // A damaged chunk costs only its own frame. Its length was good, so the next chunk is still
    // found, and returning true lets the replay go on.
    m_HasNotify = Unpack(*m_BattleFrameEventNotify, chunk);
    if (!m_HasNotify) LogUtils::LogError("PVPBattleReplayer unpack error,msgID:PVPBattleReplayer");
    return true;
}

BattleRusult PVPBattleReplayer::GetResult() const {
    const auto result = static_cast<BattleRusult>(m_PVPBattleReplaysHeader->chBattleResult);
    // The header stores the result as a bare number, so anything but a win for one of the two
    // sides is reported as NO_WIN.
    const bool isDecided = result == BattleRusult::JUSTICE_WIN || result == BattleRusult::EVIL_WIN;
    return isDecided ? result : BattleRusult::NO_WIN;
}

std::string PVPBattleReplayUtils::GetReplayDir() {
    return engine::Files::PersistentFolder() + "/Replays";
}

std::string PVPBattleReplayUtils::GetReplayFilePath(uint64_t battleID) {
    // Battle 42 becomes "Recorder_42.zpk" in the replay folder.
    return GetReplayDir() + "/" + kReplayBegin + std::to_string(battleID) + kReplayEnd;
}

void PVPBattleReplayUtils::KeepLatest(size_t count) {
    engine::Files::KeepLatest(GetReplayDir(), kReplayBegin, kReplayEnd, count);
}

bool PVPBattleReplayUtils::GetPVPBattleReplaysHeader(const std::string& filePath,
                                                     BattleReplaysHeader& header) {
    std::string bytes;
    if (!ReadFile(filePath, bytes)) return false;
    auto unread = BytesOf(bytes);
    return ReadHeader(unread, filePath, header);
}
