/*
 * Shows the level reached and its rewards, and plays a sound. Bind finds the controls, then OnOpen
 * fills them from the window's parameter.
 */
#include "ui/lobby/UILevelUp.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/controls/UITap.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"

void UILevelUp::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { UITap::CloseAndIgnoreRepeatedTaps(*this); });
    ui(m_TxtPlayerLv, "chuangkou/center/huizhang/m_TxtPlayerLv");
    ui(m_TransRewardParent, "chuangkou/jiangli/m_TransRewardParent");
}

void UILevelUp::OnOpen() {
    // Without a parameter the texts and rewards stay as they are, but the sound still plays.
    if (const auto* levelUp = Param<UILevelUpParam>()) {
        m_TxtPlayerLv->SetText(std::to_string(levelUp->level));
        UICommonRewardItem::Fill(*this, m_TransRewardParent, levelUp->awardDataList,
                                 m_UICommonRewardItems);
    }
    AudioMgr::Ins()->PlayAudio(AudioPath::SystemUnLock, AudioMgr::AudioType::AUDIO_EFFECT);
}
