#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/SkinDataMgr.h"
#include "tables/growth/Prices.h"
#include "ui/lobby/UIModelCtrl.h"
#include "ui/widgets/UISystemItemResumeWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

class AudioUnit;

// The keeper's skins are coats; the skins of the wall are in castle/.

/// A skin in the list.
class UIEquipMainSkinItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const SkinDataMgr::SkinData& skinData, int selectSkinID);

  private:
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Object> m_GoSelected, m_GoLV, m_GoLock, m_GoUsing, m_BtnSkin,
        m_TransRedParent;
    engine::Ref<engine::Text> m_TxtLv;
    std::array<engine::Ref<engine::Image>, 5> m_StarArray;
    int m_SkinID = 0;
    UIRedPointEntry m_RedPoint;
};

/// The keeper's skins except the default one, and buttons for the selected skin.
class UIEquipableSkinWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// Selects the skin in use, or else the first one, and notifies the page.
    void OnInitSkinData();
    void OnInitSkinView();
    void OnSelect(int skinId);
    int GetCurSelectSkinID() const { return m_CurSelectSkinID; }

  private:
    void OnClickWear();
    void OnClickStar();
    void OnClickLevel();

    engine::Ref<engine::Object> m_InfinitySkinItemContent, m_GoCell, m_Btn1, m_Btn2, m_Btn3,
        m_TransUpStarRedPointParent, m_TransUpLvRedPointParent;
    engine::Ref<engine::Text> m_TxtEquipSkinText, m_TxtUpStarBtnText;
    std::vector<engine::Ref<UIEquipMainSkinItemWidget>> m_Cells;
    int m_CurSelectSkinID = 0;
    UIRedPointEntry m_UpLvBtnRedPoint, m_UpStarBtnRedPoint;
};

/// The selected skin.
class UIEquipedSkinWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int skinId);
    /// Plays the skin's sound once.
    void OnSelectHeroSkin(int skinId);
    void Disabled() override;

  private:
    engine::Ref<engine::Object> m_TransModelRoot;
    engine::Ref<engine::Text> m_TxtFight, m_TxtSkinLevel, m_TxtDesc, m_TxtSkinName;
    std::array<engine::Ref<engine::Image>, 5> m_SkinStarArray;
    UIModelCtrl m_Model;
    int m_SelectSkinId = 0;
    std::shared_ptr<AudioUnit> m_AudioPlayer;
};

/// The next level or star of a skin: its effect next to the current one, and its price. The
/// parameter is the skin's id. The two windows below derive from it.
class UIEquipSkinUpgrade : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }

  protected:
    struct Side {
        engine::Ref<engine::Text> title, text;
        std::array<engine::Ref<engine::Image>, 5> stars;
    };
    struct Step {
        int name = 0;  // language key
        std::string nowTitle, now, nextTitle, next;
        int nowStars = 0, nextStars = 0;
        Prices prices;
    };

  private:
    /// Returns false when there is no next step.
    virtual bool Fill(const SkinDataMgr::SkinData& skin, Step& step) const = 0;
    virtual void SendRequest(int skinID) const = 0;
    void OnClickBtnReward();

    engine::Ref<engine::Object> m_BtnBack, m_BtnQuit, m_BtnReward, m_TransModelRoot;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtReward;
    UIModelCtrl m_Model;
    Side m_Now, m_Next;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_UISystemItemResumeWidgets;
    Prices m_Prices;
};

class UIEquipShengji : public UIEquipSkinUpgrade {
  public:
    void Created() override;

  private:
    bool Fill(const SkinDataMgr::SkinData& skin, Step& step) const override;
    void SendRequest(int skinID) const override;
};

class UIEquipShengxing : public UIEquipSkinUpgrade {
  public:
    void Created() override;

  private:
    bool Fill(const SkinDataMgr::SkinData& skin, Step& step) const override;
    void SendRequest(int skinID) const override;
};
