#include "ui/lobby/GuideNodeEntry.h"

#include "player/BagDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "player/SystemMgr.h"
#include "tables/Ids.h"
#include "tables/lobby/Systems.h"

namespace {

template <class Manager>
const Manager& Get() {
    return *PlayerDataMgr::GetDataMgr<Manager>();
}

struct Lesson {
    MobaResDBMeta::ResSystemType system;
    bool (*canBeDone)();
};

/// By GuideStepType.
constexpr Lesson kLessons[] = {
    {MobaResDBMeta::ResSystemType::SYSTEMTYPE_SKILL,
     [] {
         return Get<SkillUpgradeDataMgr>().IsCanSkillUpgrade(
             MobaResDBMeta::SystemSkillType::PLAYER_SKILL);
     }},
    {MobaResDBMeta::ResSystemType::SYSTEMTYPE_EQUIP,
     [] { return Get<EquipDataMgr>().IsHaveEquipCanUpgrade(); }},
    {MobaResDBMeta::ResSystemType::SYSTEMTYPE_EQUIP,
     [] { return Get<EquipDataMgr>().IsHaveLvHighGemCanMasic(); }},
    {MobaResDBMeta::ResSystemType::SYSTEMTYPE_SHOP,
     [] { return Get<BagDataMgr>().GetBagItemNum(Ids::Items::CopperKey) > 0; }},
};

}  // namespace

void GuideNodeEntry::OnShow(engine::Object* parent, GuideStepType guideStepType,
                            bool bVisiableGuide) {
    m_GuideStepType = guideStepType;
    if (bVisiableGuide && VisiableCondition())
        m_GuideFinger.Show(parent);
    else
        m_GuideFinger.Hide();
}

bool GuideNodeEntry::VisiableCondition() const {
    const auto step = static_cast<size_t>(m_GuideStepType);
    return step < std::size(kLessons) && GuideMgr::Inst().GetCurGuideStep() == m_GuideStepType &&
           SystemMgr::Inst().IsUnLockSystem(kLessons[step].system, false) &&
           kLessons[step].canBeDone();
}

void GuideNodeEntry::OnFinished(bool bSave) {
    m_GuideFinger.Hide();
    if (bSave) GuideMgr::Inst().Over(m_GuideStepType);
}
