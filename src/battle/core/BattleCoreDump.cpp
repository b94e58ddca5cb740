/*
 * Keeps packed states of recent battle frames in a ring and writes those around an out-of-sync
 * frame to disk. UpdateDump packs the battle through StateWriter into one reused buffer, copies
 * the bytes into the ring and, unless the player is a viewer, hands their MD5 to the battle's
 * dump. Once an out-of-sync frame is set, SaveDumpData looks up that frame and the one before it
 * in the ring, or waits if the battle has not got there yet.
 */
#include "battle/core/BattleCoreDump.h"

#include <algorithm>
#include <cstring>

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDump.h"
#include "battle/core/BattlePhases.h"
#include "battle/protocol/Limits.h"
#include "battle/protocol/StateDump.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "engine_core/Files.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"

using enum LegionType;
using enum ResAttrType;

namespace {

// Each of the two legions is checked against the other; an actor of any other legion counts as not
// visible.
bool IsVisibleToEnemy(const BattleActor& actor) {
    const LegionType legion = actor.GetLegionType();
    if (legion == LEGION_JUSTICE) return actor.GetFogVisibleByLegionType(LEGION_EVIL);
    return legion == LEGION_EVIL && actor.GetFogVisibleByLegionType(LEGION_JUSTICE);
}

/// Writes the wire form of a CSDumpBattleFrameInfo, field by field. Filling and packing the record
/// itself, which is 700 KB large, would take longer.
class StateWriter {
  public:
    // The buffer must have room for everything written, as the cursor just moves on. Pack sizes it
    // for the full record, and the list counts are capped to that record's limits.
    explicit StateWriter(uint8_t* begin) : m_Cursor(begin) {}

    const uint8_t* Write(const Battle& battle) {
        const int teams =
            CountFitting(battle.GetTeamList(), BattleProtocolMacros::MAX_BATTLTEAM_MAX_COUNT);
        // The order and width of these writes are the format itself. Changing either changes the
        // checksum and the saved files.
        Put<int32_t>(battle.GetCurrentFrame());
        Put<int8_t>(teams);
        Put<int32_t>(0);  // iRandomCnt
        for (int i = 0; i < teams; ++i) Write(*battle.GetTeamList()[i]);
        return m_Cursor;
    }

  private:
    template <class Number>
    void Put(auto... numbers) {
        // Converts each argument to the same width and copies them as one block, in the byte order
        // of the device. Put<int32_t> with three values advances the cursor by 12 bytes,
        // Put<int8_t> with two by 2.
        const Number values[] = {static_cast<Number>(numbers)...};
        std::memcpy(m_Cursor, values, sizeof(values));
        m_Cursor += sizeof(values);
    }

    /// Returns how many entries of `list` the record has room for.
    template <class T>
    static int CountFitting(const TList<T*>& list, int capacity) {
        return std::min(list.Count(), capacity);
    }

    void Write(const LogicVector3& point) { Put<int32_t>(point.x, point.y, point.z); }

    void Write(const Buff& buff) {
        Put<int32_t>(buff.GetBuffID(), buff.GetContinueTime(),
                     buff.GetBuffRunTimeInfo().m_iStepTime);
    }

    void Write(const BattleActor& actor) {
        Put<int32_t>(actor.GetObjectID(), actor.GetResID());
        Write(actor.GetPosition());
        Write(actor.GetFaceDir());
        Put<int32_t>(actor.GetActorBehaviorMgr()->GetRunTypes());
        Put<int8_t>(8);  // attributes; the last two are always 0
        BattleActorAttrMgr& attrs = *actor.GetActorAttrMgr();
        // The number of values here must match the 8 written just before.
        Put<int32_t>(attrs.GetAttr(EN_ATTR_HP), attrs.GetAttr(EN_ATTR_MOVE_SPEED),
                     attrs.GetAttr(EN_ATTR_MAX_HP), attrs.GetAttr(EN_ATTR_ATK),
                     attrs.GetAttr(EN_ATTR_ARMOR), attrs.GetAttr(EN_ATTR_ATK_SPEED), 0, 0);
        Put<int32_t>(1);  // szAiActiveNodeName: only the terminating zero
        Put<int8_t>(0);
        Write(LogicVector3());  // stAiMoveTarget
        Put<int32_t>(0, 0);     // iFogReleaseCnt, iFogHoldCnt
        const TList<Buff*>& buffs = actor.GetBuffMgr()->GetBuffList();
        // The capped count is both written and used for the loop, so a reader finds exactly as
        // many entries as announced.
        const int count = CountFitting(buffs, BattleProtocolMacros::MAX_BATTLTEBUFF_MAX_COUNT);
        Put<int8_t>(IsVisibleToEnemy(actor), count);
        for (int i = 0; i < count; ++i) Write(*buffs[i]);
    }

    void Write(const BattleTeam& team) {
        const TList<BattleActor*>& actors = team.GetActorList();
        const int count = CountFitting(actors, BattleProtocolMacros::MAX_BATTLTACTOR_MAX_COUNT);
        Put<int8_t>(team.m_TeamType, team.GetLegionType());
        Put<int32_t>(team.m_Gold);
        Put<int8_t>(team.m_Food);
        // Takes four bytes, unlike the counts of teams and buffs, which take one.
        Put<int32_t>(count);
        for (int i = 0; i < count; ++i) Write(*actors[i]);
    }

    uint8_t* m_Cursor;
};

}  // namespace

std::span<const uint8_t> BattleCoreDump::Pack(const Battle& battle) {
    // The record is always larger than its wire form. Unused pages cost nothing.
    if (!m_Packed)
        m_Packed = std::make_unique_for_overwrite<uint8_t[]>(sizeof(CSDumpBattleFrameInfo));
    // Write returns the end of the data, so the span covers only the bytes written. It points into
    // the shared buffer, and the next Pack overwrites it.
    return {m_Packed.get(), StateWriter(m_Packed.get()).Write(battle)};
}

void BattleCoreDump::UpdateDump(Battle* battle) {
    BattleDump* dump = battle->GetBattleDump();
    // Outside net mode, a state is packed only if the battle has a dump with the server replay
    // flag set.
    if (!battle->IsNetMode() && !(dump && dump->GetServerReplayFlag())) return;
    const BattleCore* core = BattleCore::Ins();
    const bool isCatchingUp = core && core->GetRunStatus() == BattleCoreRunStatus::BACK_FRAME;
    // Frames run in this status leave no entry in the ring, except when the battle has finished,
    // so its final state is still packed.
    if (isCatchingUp && !battle->IsBattleFinished()) return;

    const auto packed = Pack(*battle);
    SynDumpBattleFrameData& entry = m_SynDumpData[m_CurFrame];
    // Wraps round to overwrite the oldest entry: in a ring of 10, slot 9 is followed by slot 0.
    m_CurFrame = (m_CurFrame + 1) % m_SynDumpData.size();
    entry.iFrame = battle->GetCurrentFrame();
    entry.bys.assign(packed.begin(), packed.end());
    if (dump && !battle->IsAudienceMode()) dump->SendDumpInfo(entry.iFrame, Md5(packed));
    // Comes after the new state is stored, so an out-of-sync frame that was packed just now is
    // found at once.
    if (m_OutSyncFrame != kNoFrame) SaveDumpData(*battle);
}

const BattleCoreDump::SynDumpBattleFrameData* BattleCoreDump::GetFrameDataByFrame(int frame) const {
    // Searches by frame number, as a slot's position says nothing about its frame once frames have
    // been skipped or the ring has wrapped.
    const auto found = std::ranges::find(m_SynDumpData, frame, &SynDumpBattleFrameData::iFrame);
    return found == m_SynDumpData.end() ? nullptr : &*found;
}

void BattleCoreDump::SaveDumpData(const Battle& battle) {
    const auto* outOfSyncState = GetFrameDataByFrame(m_OutSyncFrame);
    // Keeps the request: if frame 120 is wanted at frame 118, nothing is written until a later
    // call. A frame that has passed without being in the ring is given up below.
    if (!outOfSyncState && m_OutSyncFrame > battle.GetCurrentFrame()) return;  // still to come
    std::string bytes;
    // The earlier state comes first and is left out if the ring lacks it. Each state follows its
    // own four-byte size, so states of 300 and 310 bytes make a file of 618 bytes.
    for (const auto* state : {GetFrameDataByFrame(m_OutSyncFrame - 1), outOfSyncState}) {
        if (!state) continue;
        const auto size = static_cast<int32_t>(state->bys.size());
        bytes.append(reinterpret_cast<const char*>(&size), sizeof(size));
        bytes.append(state->bys.begin(), state->bys.end());
    }
    // Cleared before the outcome is known, so a request that cannot be met is not tried again on
    // every later frame.
    m_OutSyncFrame = kNoFrame;
    if (!outOfSyncState) return;
    const std::string& folder = engine::Files::PersistentFolder();
    const std::string file = folder + "/" + std::to_string(battle.GetBattleID());
    if (!engine::Files::Write(file, bytes)) LogUtils::LogError("{0} cannot be written", file);
    constexpr size_t kMaxFiles = 50;  // as for recordings, which are needed to find the cause
    engine::Files::KeepLatest(folder, "", "", kMaxFiles);
}
