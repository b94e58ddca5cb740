/*
 * Toggles one root object and, on request, hands the unit a command to cast the recovery skill.
 * The unit and the skill are plain pointers set from outside, and either may be null.
 */
#include "ui/battle/UIBattleRecoverInfo.h"

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "ui_framework/EngineUtils.h"

void UIBattleRecoverInfo::Describe(engine::Fields& f) {
    f("m_Root", &UIBattleRecoverInfo::m_Root);
}

// The team is only tested for presence; with null the root keeps its state.
void UIBattleRecoverInfo::OnInit(const BattleTeamExport* controlTeam) {
    if (controlTeam) EngineUtils::SetActive(m_Root, false);
}

void UIBattleRecoverInfo::OnUpdateUI(bool bShow) {
    // Repeated calls with the same value stop here.
    if (bShow == m_bShow) return;
    m_bShow = bShow;
    EngineUtils::SetActive(m_Root, bShow);
    if (bShow && m_RecoverActor) m_Root->SetAsLastSibling();
}

void UIBattleRecoverInfo::OnHandleRecover() const {
    if (!m_RecoverActor || !m_MobaSkill) return;
    BattleActorEventArgs_CastSkill cast;
    cast.skillGroupID = m_MobaSkill->GetSkillGroupID();
    // The skill is aimed at the unit's own position.
    cast.skillCastPos = m_RecoverActor->GetPosition();
    m_RecoverActor->AddEventCmd(cast);
}
