/*
 * Shows an old value and its gain with a sound, then closes by itself. OnOpen fills in the text
 * and restarts the timer that Frame advances.
 */
#include "ui/lobby/equip/UIFightAttrUpTips.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "engine_core/Clock.h"
#include "foundation/Text.h"
#include "player/FightValue.h"
#include "tables/battle/Attributes.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UISpriteUtils.h"

void UIFightAttrUpTips::Bind(UIBinder& ui) {
    ui(m_TxtAttr, "ani/m_TxtAttr");
    ui(m_ImgIcon, "ani/m_ImgIcon");
}

void UIFightAttrUpTips::OnOpen() {
    const auto* param = Param<UIFightAttrUpTipsParam>();
    if (!param) return Close();
    // Without the reset, a window object that is opened again would close too early.
    m_CurTime = 0;
    const bool isHealth = param->resAttrType == MobaResDBMeta::ResAttrType::EN_ATTR_MAX_HP;
    UISpriteUtils::SetSprite(m_ImgIcon, isHealth
                                            ? "Assets/Res/UI/Raw/Item/UIsp_ziyuan_tili.png"
                                            : "Assets/Res/UI/Raw/Inventory/Inv_zhandouli_icon.png");
    // With oldAttr 100 and curFight 130 this reads "100 + 30": the old value and the difference,
    // not the new total.
    m_TxtAttr->SetText(
        Format("<color=#ffdf7b>{0}</color>"
               "<color=#5fff20><space=0.2em>+<space=0.2em>{1}</color>",
               param->oldAttr, param->curFight - param->oldAttr));
    AudioMgr::Ins()->PlayAudio(AudioPath::EquipLevelUp, AudioMgr::AudioType::AUDIO_EFFECT);
}

void UIFightAttrUpTips::Frame() {
    m_CurTime += engine::Clock::DeltaTime();
    // Closes in the first frame in which the summed frame times reach two seconds.
    if (m_CurTime >= 2) Close();
}
