/*
 * Writes a versus battle to a file as a row of chunks, each one a length followed by that many
 * bytes. The first chunk is the packed header with the parameters the battle is built from, and a
 * chunk for each saved frame follows. The header is written at the start without an outcome and
 * again at the end with the frame count, result and kill counts. While the file is closed, frames
 * and the ending are dropped.
 */
#include "battle/core/PVPBattleRecorder.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/protocol/Replay.h"
#include "battle/protocol/Statistics.h"
#include "codec/VornError.h"
#include "engine_core/Files.h"
#include "tables/battle/BattleTypes.h"

PVPBattleRecorder::PVPBattleRecorder(std::string_view gameVersion, int64_t now)
    : m_PVPBattleReplaysHeader(std::make_unique<BattleReplaysHeader>()) {
    BattleReplaysHeader& header = *m_PVPBattleReplaysHeader;
    header.iMagic = 1;
    header.iVersion = BattleReplaysHeader::CURRVERSION;
    // Keeps at most one byte less than the field holds, which leaves room for a terminating zero.
    header.szGameVersion = gameVersion.substr(0, sizeof(header.szGameVersion.bytes) - 1);
    header.llCreateTime = now;
}

PVPBattleRecorder::~PVPBattleRecorder() = default;

void PVPBattleRecorder::OnInit(const BattleCreateParams& createParam) {
    BattleReplaysHeader& header = *m_PVPBattleReplaysHeader;
    header.chBattleVsMode = createParam.chBattleVsMode;
    header.ullBattleID = createParam.ullBattleID;
    header.iSceneID = createParam.stSceneParams.iSceneID;
    header.stBattleCreateParams = createParam;

    m_Path = PVPBattleReplayUtils::GetReplayFilePath(createParam.ullBattleID);
    engine::Files::MakeFolder(PVPBattleReplayUtils::GetReplayDir());
    // `trunc` creates the file or empties an old one. Adding `app` would send each write to the
    // end, but SaveEnder has to write over the start.
    m_File.open(m_Path, std::ios::in | std::ios::out | std::ios::trunc | std::ios::binary);
    if (!m_File) return LogUtils::LogError("PVPBattleRecordercreatefilefailed:{0}", m_Path);
    if (SaveHeader()) return;
    // The replayer cannot read frames without a header, so the file goes. With the stream closed,
    // the calls for later frames do nothing.
    m_File.close();
    engine::Files::Delete(m_Path);
}

bool PVPBattleRecorder::SaveHeader() {
    uint8_t bytes[16384];
    int32_t used = 0;
    if (m_PVPBattleReplaysHeader->pack(std::span(bytes), static_cast<int32_t>(sizeof(bytes)), used,
                                       1) != VornError::VORN_NO_ERROR) {
        LogUtils::LogError("Error !m_PVPBattleReplaysHeader pack");
        return false;
    }
    WriteChunk({bytes, static_cast<size_t>(used)});
    return true;
}

void PVPBattleRecorder::WriteChunk(std::span<const uint8_t> bytes) {
    // The length goes out as four bytes in the machine's own order, and ReadChunk copies it back
    // the same way. A packet of 300 bytes takes 304 in the file.
    const auto size = static_cast<int32_t>(bytes.size());
    m_File.write(reinterpret_cast<const char*>(&size), sizeof(size));
    m_File.write(reinterpret_cast<const char*>(bytes.data()), size);
    m_File.flush();
}

void PVPBattleRecorder::SaveBattleFrameData(std::span<const uint8_t> notify) {
    if (m_File.is_open()) WriteChunk(notify);
}

/// Overwrites the old header in place: its size never changes.
void PVPBattleRecorder::SaveEnder(const Battle& battle) {
    if (!m_File.is_open()) return;
    BattleReplaysHeader& header = *m_PVPBattleReplaysHeader;
    header.iFrameCnt = battle.GetCurrentFrame();
    header.chBattleResult = static_cast<int8_t>(battle.GetBattleRusult());
    const CSStatisticsBattle& statistics = battle.GetBattleStatisticsMgr()->GetCSStatisticsBattle();
    for (size_t i = 0; i < std::size(header.astTeamExtraInfos); ++i)
        header.astTeamExtraInfos[i].nDogfaceKillCnt =
            static_cast<int16_t>(statistics.astTeamsStatistic[i].stDmgStatistics.nKillDogfaceCnt);
    m_File.seekp(0);
    SaveHeader();
    m_File.close();
}
