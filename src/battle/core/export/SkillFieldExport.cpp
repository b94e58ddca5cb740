/*
 * Starts and stops the display effects of a skill field. Play does the work for both kinds and
 * returns 0 when nothing was started. Only the start effect's id is kept, so a trigger effect
 * can't be stopped from here.
 */
#include "battle/core/export/SkillFieldExport.h"

#include <utility>

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/flow/FlowTypes.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/phases/SkillField.h"
#include "tables/lobby/LevelOfDetail.h"

int SkillFieldExport::Play(const std::string& flow) const {
    BattleActor* caster = m_SkillField->GetCaster();
    auto& display = BattleDisplayUtils::GetBattleDispayEvent();
    if (!caster || flow.empty()) return 0;
    BattleActorExport* facade = caster->GetBattleActorExport();
    if (!display.GetLodEffectVisable(LODEffectType::LODEFFECTTYPE_SKILLFIELD, facade, facade))
        return 0;
    RuntimeFlowParam param;
    param.castType = RuntimeFlowCastType::CAST_SKILLFIELD;
    param.casterActor = caster;
    // With follow type 1 and a target, the effect is tied to that unit. Otherwise it gets the
    // field's start position and direction.
    if (m_SkillField->GetTarget() && m_SkillField->GetDesc()->chFollowType() == 1) {
        param.targetActor = m_SkillField->GetTarget();
    } else {
        param.targetPos = m_SkillField->GetStartPos();
        param.skillDir = m_SkillField->GetFaceDir();
    }
    return display.ExecuteBattleDispayFlow(flow, param);
}

void SkillFieldExport::PlayStartFlow() {
    // An id of 0 is not stored, so a failed start leaves an earlier id usable for StopStartFlow.
    if (const int flow = Play(m_SkillField->GetDesc()->GetStartDisplay())) m_RunTimeFlow = flow;
}

void SkillFieldExport::PlayTriggerFlow() const {
    Play(m_SkillField->GetDesc()->GetTrigDisplay());
}

void SkillFieldExport::StopStartFlow() {
    if (m_RunTimeFlow > 0)
        BattleDisplayUtils::GetBattleDispayEvent().StopBattleDispayFlow(
            std::exchange(m_RunTimeFlow, 0));
}
