/*
 * Gives screens read access to a pooled buff and runs its two display effects, one while it is
 * attached and one for triggers. Getters fall back to a zero value while no buff is bound, but
 * starting an effect reads the buff directly and needs one. The display's ids of running effects
 * are kept here for stopping them. PlayAttachSkillFlow has to come before PlayTrigEffectSkillFlow,
 * because it also loads the name of the trigger effect.
 */
#include "battle/core/export/BuffExport.h"

#include <utility>

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "tables/Enumerations.h"
#include "tables/battle/Buffs.h"
#include "tables/lobby/LevelOfDetail.h"

void BuffExport::OnInit(Buff* buff) {
    *this = {};
    m_Buff = buff;
}

void BuffExport::OnUnInit() {
    // Only the ids are forgotten here and no effect is stopped, so StopAllSkillFlow has to run
    // earlier, while the ids are still known.
    m_Buff = nullptr;
    m_AttachSkillFlow = m_TrigEffectSkillFlow = 0;
}

bool BuffExport::IsDataNull() const {
    // A bound buff whose id is 0 counts as empty too.
    return !m_Buff || m_Buff->GetBuffID() == 0;
}

BattleActorExport* BuffExport::GetGiver() const {
    return m_Buff ? BattleActorExport::Of(m_Buff->GetGiver()) : nullptr;
}

// The last argument is pasted after the arrow, so it can be a chain of calls, a field or a
// comparison. Without a buff the getter returns Type{}, which is 0, false or the enum value 0.
#define FORWARD(Type, Name, value)              \
    Type BuffExport::Name() const {             \
        return m_Buff ? m_Buff->value : Type{}; \
    }
FORWARD(int, GetBuffID, GetBuffID())
FORWARD(int, GetBuffGroupID, GetBuffGroupID())
FORWARD(int, GetRemainContinueTime, GetRemainContinueTime())
FORWARD(int, GetContinueTime, GetContinueTime())
FORWARD(int, GetStackAmount, GetStackAmount())
FORWARD(int, GetQualityType, GetQualityType())
FORWARD(BuffPropertySubType, GetBuffSubType, GetBuffSubType())
FORWARD(bool, IsShowContinueTime, GetBuffResData().chShowContinueTime() > 0)
FORWARD(int, GetStepTime, GetBuffRunTimeInfo().m_iStepTime)
FORWARD(int, GetTotalEffectTrigerCnt, GetBuffRunTimeInfo().m_iTotalEffectTrigerCnt)
FORWARD(int, GetRemainDmgAbsorbValue, GetBuffEffectDmgAbsorb().remainDmgAbsorbValue)
FORWARD(SkillDmgType, GetDmgAbsorbDamageType, GetBuffEffectDmgAbsorb().damageType)
FORWARD(BUFFSTATUS, GetBuffStatus, GetBuffStatus())
FORWARD(LegionType, GetGiverLegionType, GetGiverLegionType())
#undef FORWARD

BuffMergeType BuffExport::GetBuffMergeType() const {
    return static_cast<BuffMergeType>(m_Buff ? m_Buff->GetBuffResData().chMergeType() : 0);
}

bool BuffExport::IsShown() const {
    // The giver is tested first because its facade is read next. The owner is not tested and must
    // exist.
    return m_Buff->GetGiver() &&
           BattleDisplayUtils::GetBattleDispayEvent().GetLodEffectVisable(
               LODEffectType::LODEFFECTTYPE_BUFF, m_Buff->GetGiver()->GetBattleActorExport(),
               m_Buff->GetOwner()->GetBattleActorExport());
}

int BuffExport::Play(const std::string& flow) const {
    RuntimeFlowParam param;
    param.castType = RuntimeFlowCastType::CAST_BUFF;
    param.casterActor = m_Buff->GetGiver();
    param.targetActor = m_Buff->GetOwner();
    return BattleDisplayUtils::GetBattleDispayEvent().ExecuteBattleDispayFlow(flow, param);
}

void BuffExport::PlayAttachSkillFlow() {
    // Triggers are not shown before the buff itself is.
    m_TrigEffectFlowName = m_Buff->GetBuffResData().GetTrigEffectDataFile();
    // The trigger name above is stored even when this effect has no name or is not shown, so
    // triggers can still play later.
    const std::string& flow = m_Buff->GetBuffResData().GetAttachDataFile();
    if (!flow.empty() && IsShown()) m_AttachSkillFlow = Play(flow);
}

void BuffExport::PlayTrigEffectSkillFlow() {
    if (m_TrigEffectFlowName.empty() || !IsShown()) return;
    // A new trigger replaces the running effect. Without this stop, the next line would overwrite
    // the id and the older effect could no longer be stopped.
    StopTrigEffectFlow();
    m_TrigEffectSkillFlow = Play(m_TrigEffectFlowName);
}

void BuffExport::StopAttachSkillFlow() {
    // The id is set to 0 as it is handed over, so a second stop passes 0 and not an id that the
    // display may have given to another effect.
    BattleDisplayUtils::GetBattleDispayEvent().StopBattleDispayFlow(
        std::exchange(m_AttachSkillFlow, 0));
}

void BuffExport::StopTrigEffectFlow() {
    BattleDisplayUtils::GetBattleDispayEvent().StopBattleDispayFlow(
        std::exchange(m_TrigEffectSkillFlow, 0));
}

void BuffExport::StopAllSkillFlow() {
    StopAttachSkillFlow();
    StopTrigEffectFlow();
}
