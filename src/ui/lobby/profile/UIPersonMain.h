/*
 * Declares two windows of the player's own profile: one with the name, level, gear and sound
 * volumes, and one for changing the name. The first runs through its show and hide hooks and draws
 * experience, gear and sounds in separate steps. The second also overrides Frame and keeps the
 * last seconds value in a field between frames.
 */
#pragma once

#include <array>
#include <vector>

#include "audio/AudioMgr.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "ui_framework/UIIWindow.h"

class UIEquipedItem;

/// The player's profile: name, level, gear and the volume of sounds.
class UIPersonMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void Destroyed() override;
    void OnShow() override;
    void OnHide() override;

  private:
    struct Sound {
        engine::Ref<engine::Slider> volume;
        engine::Ref<engine::Object> on, off;
    };
    void OnShowExp();
    void OnShowEquips();
    void OnShowSounds();
    void OnClickBtnExchange();

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit, m_BtnRename, m_TransEquipedItemParent,
        m_BtnExchange, m_BtnChangeRole;
    engine::Ref<engine::Image> m_ImgTouXiangIconFrame, m_ImgTouXiangIcon;
    engine::Ref<engine::Text> m_TxtPlayerName, m_TxtPlayerUid, m_TxtPlayerExp, m_TxtPlayerLevel;
    engine::Ref<engine::Slider> m_SliderPlayerExp;
    engine::Ref<engine::InputField> m_InputFieldExchange;
    // The array index is the AudioType value, so those values must stay 0 and 1.
    std::array<Sound, 2> m_Sounds;  // by AudioMgr::AudioType
    std::vector<engine::Ref<UIEquipedItem>> m_UIEquipedItemList;
};

/// Changes the player's name.
class UIPersonRename : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;
    void Frame() override;

    /// "25:01:01"
    static std::string TimeText(int seconds);

  private:
    void OnClickBtnTure();

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnTure, m_BtnCancle;
    engine::Ref<engine::InputField> m_InputNewname;
    engine::Ref<engine::Text> m_TxtRenameCd;
    // Starts at -1, which differs from any real count of 0 or more.
    int m_ShownSeconds = -1;
};
