#include "player/GuideMgr.h"

#include <algorithm>

#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "tables/RowOf.h"
#include "tables/growth/Equipment.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIUserConfig.h"

namespace {

bool HasRaisedASkill() {
    std::vector<SkillUpgradeDataMgr::SkillGroup> skills;
    PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->GetSkillGroupUpgrades(
        MobaResDBMeta::SystemSkillType::PLAYER_SKILL, skills);
    return std::ranges::any_of(skills, [](const auto& skill) { return skill->curSkillLevel > 1; });
}

bool HasRaisedAPiece() {
    const EquipDataMgr& equip = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    for (int type = 0; type < EquipDataMgr::MaxEquipCnt; ++type) {
        const EquipData* piece =
            equip.GetEquipedData(EquipCaseType::EquipCaseType_One, EquipDataMgr::EquipType{type});
        const auto* row = piece ? RowOf<ResEquipDescExport>(piece->equipID) : nullptr;
        if (row && row->chEquipLevel() > 1) return true;
    }
    return false;
}

bool HasSetAGem() {
    EquipDataMgr::Gems gems;
    PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetAllGemDatas(gems);
    return std::ranges::any_of(gems, [](const auto& gem) { return gem->IsSetInAny(); });
}

bool HasDone(GuideStepType step) {
    switch (step) {
        case GuideStepType::SKILL:
            return HasRaisedASkill();
        case GuideStepType::UPEQUUP:
            return HasRaisedAPiece();
        case GuideStepType::EQUIPGEM:
            return HasSetAGem();
        default:
            return false;
    }
}

}  // namespace

void GuideMgr::OnInit() {
    const UIUserConfig& config = *UIManager::Instance()->GetUserConfig();
    for (size_t step = 0; step < m_GuideStepFinStates.size(); ++step)
        m_GuideStepFinStates[step] = config.GetGuideStep(static_cast<int>(step)) == 1;
}

GuideStepType GuideMgr::GetCurGuideStep() const {
    size_t step = 0;
    while (step < m_GuideStepFinStates.size() &&
           (m_GuideStepFinStates[step] || HasDone(static_cast<GuideStepType>(step))))
        ++step;
    return static_cast<GuideStepType>(step);
}

void GuideMgr::Over(GuideStepType step) {
    const auto index = static_cast<size_t>(step);
    if (index >= m_GuideStepFinStates.size() || m_GuideStepFinStates[index]) return;
    m_GuideStepFinStates[index] = true;
    UIUserConfig& config = *UIManager::Instance()->GetUserConfig();
    config.SetGuideStep(static_cast<int>(step));
    config.SaveConfig();
}
