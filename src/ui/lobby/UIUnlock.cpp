/*
 * Fills the announcement for something just unlocked and plays a sound with it. OnOpen() reads the
 * parameter and hands it to ShowSystem() or ShowSkill(), which set the name, the icon and the
 * artwork for their kind. A skill first has to be found through its group, and if that fails the
 * sound is left out.
 */
#include "ui/lobby/UIUnlock.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Skills.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/controls/UITap.h"
#include "ui_framework/graphics/UISpriteUtils.h"

void UIUnlock::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { UITap::CloseAndIgnoreRepeatedTaps(*this); });
    ui(m_ImgUnlockIcon, "chuangkou/m_ImgUnlockIcon");
    ui(m_ImgNameBg, "chuangkou/m_ImgNameBg");
    ui(m_TxtUnLockName, "chuangkou/m_ImgNameBg/m_TxtUnLockName");
    ui(m_ImgUnLockTitle, "chuangkou/m_ImgUnLockTitle");
}

void UIUnlock::OnOpen() {
    const auto* param = Param<UIUnlockParam>();
    if (!param) return;
    // The second condition calls ShowSkill() only for a skill, and returns only when that call
    // fails. After a system or a skill that was shown, control reaches the sound.
    if (param->unlockType == UnlockType::SYSTEM)
        ShowSystem(*param);
    else if (param->unlockType == UnlockType::SKILL && !ShowSkill(param->skillGroupID))
        return;
    AudioMgr::Ins()->PlayAudio(AudioPath::SystemUnLock, AudioMgr::AudioType::AUDIO_EFFECT);
}

void UIUnlock::ShowSystem(const UIUnlockParam& system) {
    m_TxtUnLockName->SetText(system.unLockSystemParam1);
    UISpriteUtils::Clear(m_ImgUnlockIcon);  // else the last icon stays while this one loads
    UISpriteUtils::SetSystemUnLockSprite(m_ImgUnlockIcon, system.unLockSystemType);
    UISpriteUtils::SetSprite(m_ImgNameBg, "Assets/Res/UI/Raw/UnlockGuis/TCGuis_jiesuo_ditu3.png");
    UISpriteUtils::SetSprite(m_ImgUnLockTitle,
                             "Assets/Res/UI/Raw/UnlockGuis/TCGuis_jiesuo_biaoti1.png");
}

bool UIUnlock::ShowSkill(int skillGroupID) {
    const auto group =
        PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->GetSkillGroupUpgradeByGroupId(
            skillGroupID);
    // Both the group and its current upgrade are needed to get the skill ID. No widget has been
    // changed yet, so a failure leaves the window as it was.
    if (!group || !group->curSkillUpgradeDesc) {
        LogUtils::LogError("UIUnlock.GetSkillGroupUpgradeByGroupId is null :{0}", skillGroupID);
        return false;
    }
    // The parameter names a group, while the display row and the icon are looked up by the group's
    // current skill.
    const int skill = group->curSkillUpgradeDesc->iSkillID();
    const auto* display = RowOf<ResSkillDisplayDescExport>(skill);
    if (!display) {
        LogUtils::LogError("UIUnlock.skillDisplayDesc is null :{0}", skill);
        return false;
    }
    m_TxtUnLockName->SetText(display->GetName());
    // Clears the icon for the same reason as in ShowSystem().
    UISpriteUtils::Clear(m_ImgUnlockIcon);
    UISpriteUtils::SetSkillIconSprite(m_ImgUnlockIcon, skill);
    UISpriteUtils::SetSprite(m_ImgNameBg, "Assets/Res/UI/Raw/UnlockGuis/TCGuis_jiesuo_ditu4.png");
    UISpriteUtils::SetSprite(m_ImgUnLockTitle,
                             "Assets/Res/UI/Raw/UnlockGuis/TCGuis_jiesuo_biaoti2.png");
    return true;
}
