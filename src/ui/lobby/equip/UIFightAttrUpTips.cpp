#include "ui/lobby/equip/UIFightAttrUpTips.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "engine/core/Clock.h"
#include "foundation/Text.h"
#include "player/FightValue.h"
#include "tables/battle/Attributes.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UISpriteUtils.h"
#include "ui/lobby/equip/EquipTexts.h"

using enum MobaResDBMeta::ResAttrType;

void UIFightAttrUpTips::Bind(UIBinder& ui) {
    ui(m_TxtAttr, "ani/m_TxtAttr");
    ui(m_ImgIcon, "ani/m_ImgIcon");
}

void UIFightAttrUpTips::OnOpen() {
    const auto* param = Param<UIFightAttrUpTipsParam>();
    if (!param) return Close();
    m_CurTime = 0;
    const MobaResDBMeta::ResAttrType type = param->resAttrType;
    const bool isHealth = type == EN_ATTR_MAX_HP;
    UISpriteUtils::SetSprite(m_ImgIcon, isHealth
                                            ? "Assets/Res/UI/Raw/Item/UIsp_ziyuan_tili.png"
                                            : "Assets/Res/UI/Raw/Inventory/Inv_zhandouli_icon.png");
    const int gain = param->curFight - param->oldAttr;
    const bool hasIcon = isHealth || type == EN_ATTR_ATK;
    m_TxtAttr->SetText(Format("{0}<color=#ffdf7b>{1}</color>  <color=#5fff20>{2}{3}</color>",
                              hasIcon ? "" : EquipTexts::NameOf(type) + " ",
                              EquipTexts::ValueOf(type, param->oldAttr), gain < 0 ? "" : "+",
                              EquipTexts::ValueOf(type, gain)));
    AudioMgr::Ins()->PlayAudio(AudioPath::EquipLevelUp, AudioMgr::AudioType::AUDIO_EFFECT);
}

void UIFightAttrUpTips::Frame() {
    m_CurTime += engine::Clock::DeltaTime();
    if (m_CurTime >= 2) Close();
}
