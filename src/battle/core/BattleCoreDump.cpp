#include "battle/core/BattleCoreDump.h"

#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDump.h"
#include "battle/core/BattlePhases.h"
#include "battle/protocol/StateDump.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/Buff.h"
#include "engine/core/Files.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"

using enum LegionType;
using enum ResAttrType;

namespace {

constexpr size_t kUsualSize = 102'400;

void Fill(CSPoint& point, const LogicVector3& from) {
    point.x = from.x;
    point.y = from.y;
    point.z = from.z;
}

void Fill(CSDumpBattleActorBuff& entry, const Buff& buff);
void Fill(CSDumpBattleActorInfo& entry, const BattleActor& actor);
void Fill(CSDumpTeamInfo& entry, const BattleTeam& team);

/// As many as the record has room for.
template <class T, class Entry, size_t Capacity, class Count>
void FillEach(const TList<T*>& list, Entry (&entries)[Capacity], Count& count) {
    count = static_cast<Count>(std::min<int>(list.Count(), Capacity));
    for (int i = 0; i < count; ++i) Fill(entries[i], *list[i]);
}

void Fill(CSDumpBattleActorBuff& entry, const Buff& buff) {
    entry.iBuffID = buff.GetBuffID();
    entry.iContinueTime = buff.GetContinueTime();
    entry.iStepTime = buff.GetBuffRunTimeInfo().m_iStepTime;
}

bool IsSeenByOthers(const BattleActor& actor) {
    const LegionType legion = actor.GetLegionType();
    if (legion == LEGION_JUSTICE) return actor.GetFogVisibleByLegionType(LEGION_EVIL);
    return legion == LEGION_EVIL && actor.GetFogVisibleByLegionType(LEGION_JUSTICE);
}

void Fill(CSDumpBattleActorInfo& entry, const BattleActor& actor) {
    constexpr ResAttrType kAttributes[] = {EN_ATTR_HP,  EN_ATTR_MOVE_SPEED, EN_ATTR_MAX_HP,
                                           EN_ATTR_ATK, EN_ATTR_ARMOR,      EN_ATTR_ATK_SPEED};
    entry.iObjID = actor.GetObjectID();
    entry.iResID = actor.GetResID();
    Fill(entry.stTargetPos, actor.GetPosition());
    Fill(entry.stTargetDir, actor.GetFaceDir());
    entry.iBehaviours = static_cast<int>(actor.GetActorBehaviorMgr()->GetRunTypes());
    entry.chAttrCnt = 8;
    std::ranges::transform(kAttributes, entry.AttrVal, [&](ResAttrType type) {
        return actor.GetActorAttrMgr()->GetAttr(type);
    });
    entry.chShowInFog = IsSeenByOthers(actor);
    FillEach(actor.GetBuffMgr()->GetBuffList(), entry.astBuffVal, entry.chBuffCnt);
}

void Fill(CSDumpTeamInfo& entry, const BattleTeam& team) {
    entry.chTeamType = static_cast<int8_t>(team.m_TeamType);
    entry.chLegionType = static_cast<int8_t>(team.GetLegionType());
    entry.iGold = team.m_Gold;
    entry.chFood = static_cast<int8_t>(team.m_Food);
    FillEach(team.GetActorList(), entry.astActorInfo, entry.iActorCnt);
}

}  // namespace

BattleCoreDump::BattleCoreDump() = default;
BattleCoreDump::~BattleCoreDump() = default;

std::span<const uint8_t> BattleCoreDump::Pack(const Battle& battle) {
    if (!m_DumpBattleFrameInfo) m_DumpBattleFrameInfo = std::make_unique<CSDumpBattleFrameInfo>();
    if (m_Packed.empty()) m_Packed.resize(kUsualSize);
    m_DumpBattleFrameInfo->iFrameCnt = battle.GetCurrentFrame();
    FillEach(battle.GetTeamList(), m_DumpBattleFrameInfo->astTeamInfo,
             m_DumpBattleFrameInfo->chTeamCnt);
    int32_t used = 0;
    while (m_DumpBattleFrameInfo->pack(std::span(m_Packed), static_cast<int32_t>(m_Packed.size()),
                                       used, 0) == VornError::VORN_ERR_SHORT_BUF_FOR_WRITE)
        m_Packed.resize(m_Packed.size() * 2);
    return {m_Packed.data(), static_cast<size_t>(used)};
}

void BattleCoreDump::UpdateDump(Battle* battle) {
    BattleDump* dump = battle->GetBattleDump();
    if (!battle->IsNetMode() && !(dump && dump->GetServerReplayFlag())) return;
    const BattleCore* core = BattleCore::Ins();
    const bool isCatchingUp = core && core->GetRunStatus() == BattleCoreRunStatus::BACK_FRAME;
    if (isCatchingUp && !battle->IsBattleFinished()) return;

    const auto packed = Pack(*battle);
    SynDumpBattleFrameData& kept = m_SynDumpData[m_CurFrame];
    m_CurFrame = (m_CurFrame + 1) % m_SynDumpData.size();
    kept.iFrame = battle->GetCurrentFrame();
    kept.bys.assign(packed.begin(), packed.end());
    if (dump && !battle->IsAudienceMode()) dump->SendDumpInfo(kept.iFrame, Md5(packed));
    if (m_OutSyncFrame != kNoFrame) SaveDumpData(*battle);
}

const BattleCoreDump::SynDumpBattleFrameData* BattleCoreDump::GetFrameDataByFrame(int frame) const {
    const auto found = std::ranges::find(m_SynDumpData, frame, &SynDumpBattleFrameData::iFrame);
    return found == m_SynDumpData.end() ? nullptr : &*found;
}

void BattleCoreDump::SaveDumpData(const Battle& battle) {
    const auto* wanted = GetFrameDataByFrame(m_OutSyncFrame);
    if (!wanted && m_OutSyncFrame > battle.GetCurrentFrame()) return;  // it is still to come
    std::string bytes;
    for (const auto* state : {GetFrameDataByFrame(m_OutSyncFrame - 1), wanted}) {
        if (!state) continue;
        const auto size = static_cast<int32_t>(state->bys.size());
        bytes.append(reinterpret_cast<const char*>(&size), sizeof(size));
        bytes.append(state->bys.begin(), state->bys.end());
    }
    m_OutSyncFrame = kNoFrame;
    if (!wanted) return;
    const std::string file =
        engine::Files::PersistentFolder() + "/" + std::to_string(battle.GetBattleID());
    if (!engine::Files::Write(file, bytes)) LogUtils::LogError("{0} cannot be written", file);
}
