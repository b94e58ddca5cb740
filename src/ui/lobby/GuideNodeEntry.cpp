/*
 * Decides whether a button gets the guide's finger, and reports the lesson as done when it is
 * finished.
 */
#include "ui/lobby/GuideNodeEntry.h"

#include "player/SystemMgr.h"
#include "tables/lobby/Systems.h"

void GuideNodeEntry::OnShow(engine::Object* parent, GuideStepType guideStepType,
                            bool bVisiableGuide) {
    // Stored even if no finger is shown, since OnFinished() completes this step.
    m_GuideStepType = guideStepType;
    if (bVisiableGuide && VisiableCondition())
        m_GuideFinger.Show(parent);
    else
        m_GuideFinger.Hide();
}

bool GuideNodeEntry::VisiableCondition() const {
    using enum MobaResDBMeta::ResSystemType;
    // Indexed by the value of GuideStepType, so the order must follow that enum. Steps 1 and 2
    // both need SYSTEMTYPE_EQUIP.
    constexpr MobaResDBMeta::ResSystemType kSystems[] = {SYSTEMTYPE_SKILL, SYSTEMTYPE_EQUIP,
                                                         SYSTEMTYPE_EQUIP, SYSTEMTYPE_SHOP};
    const auto step = static_cast<size_t>(m_GuideStepType);
    // The range check comes first: a step past the table, such as 4, must not index it.
    return step < std::size(kSystems) && GuideMgr::Inst().GetCurGuideStep() == m_GuideStepType &&
           SystemMgr::Inst().IsUnLockSystem(kSystems[step], false);
}

void GuideNodeEntry::OnFinished(bool bSave) {
    m_GuideFinger.Hide();
    if (bSave) GuideMgr::Inst().Over(m_GuideStepType);
}
