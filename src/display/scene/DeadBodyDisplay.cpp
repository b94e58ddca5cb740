/*
 * Switches a dead body between a bright and a normal look, depending on whether a given skill of
 * the player's summoner is ready. The manager takes bodies from a pool, binds them to an object id
 * and updates them, and each update first follows the view of the battlefield and then asks for
 * the skill's cooldown.
 */
#include "display/scene/DeadBodyDisplay.h"

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "engine/objects/Classes.h"
#include "tables/battle/BattleTypes.h"
#include "ui_framework/EngineUtils.h"

/// Checks the skills of the player's summoner.
static bool IsSkillReady(int skillID) {
    // A skill id of zero or less skips the lookup of the battle, so the skill counts as not ready.
    const BattleExport* battle = skillID > 0 ? BattleExport::GetInstance() : nullptr;
    const BattleTeamExport* team = battle ? battle->GetControlBattleTeam() : nullptr;
    if (!team) return false;
    const TList<BattleActorExport*>& summoners = team->GetMember(BattleActorType::SUMMONER);
    if (summoners.Count() == 0) return false;
    // Only the first summoner is searched. A skill that it does not have counts as not ready.
    for (const MobaSkillExport* skill : summoners[0]->GetRaceSkillsList())
        if (skill->GetSkillID() == skillID) return !skill->IsInCDing();
    return false;
}

void DeadBodyDisplay::Describe(engine::Fields& f) {
    f("m_SkillId", &DeadBodyDisplay::m_SkillId);
    f("m_BrightGo", &DeadBodyDisplay::m_BrightGo);
    f("m_NormalGo", &DeadBodyDisplay::m_NormalGo);
}

void DeadBodyDisplay::OnUpdate() {
    FollowView();
    RefreshEfeectBySkill();
}

void DeadBodyDisplay::RefreshEfeectBySkill() {
    const bool isReady = IsSkillReady(m_SkillId);
    // Both objects are set from one value, so they are switched to opposite states.
    EngineUtils::SetActive(m_NormalGo, !isReady);
    EngineUtils::SetActive(m_BrightGo, isReady);
}

void DeadBodyEffectControl::Describe(engine::Fields& f) {
    f("m_NormalEffect", &DeadBodyEffectControl::m_NormalEffect);
    f("m_ReviveEffect", &DeadBodyEffectControl::m_ReviveEffect);
}

void DeadBodyEffectControl::ShowReviveEffect(bool showRevive) {
    EngineUtils::SetActive(m_ReviveEffect, showRevive);
}

DeadBodyDisplay* BattleDeadBodyDisplayMgr::AllocItemDisplay(const std::string& modePath,
                                                            int iObjectID,
                                                            const LogicVector3& position) {
    DeadBodyDisplay* body = m_Bodies.Alloc(modePath);
    if (!body) return nullptr;
    body->AttachToItem(iObjectID, 0, position);
    // Attaching shows the body unconditionally, so it is updated at once to get the right
    // visibility and look before the next regular update.
    body->OnUpdate();
    return body;
}
