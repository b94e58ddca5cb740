/*
 * Declares the windows that deal with one find. A tap in the main window opens UICangpinDetails
 * for an unlocked find and UICangpinUnlock for a locked one, with the find's id as parameter. The
 * details window holds a level panel and a star panel and remembers in m_UpType which of the two
 * it is on. The windows share the quality and star helpers of UICangpinMain.h, so a change there
 * shows in the main window as well.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/ScrollView.h"
#include "player/CollectionDataMgr.h"
#include "ui/lobby/collections/UICangpinMain.h"
#include "ui/widgets/UISystemItemResumeWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

// The windows of one find, an item of the player's collection. Their parameter is its id.

/// Raises the level of a find.
class UICollectionUpLvWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const CollectionDataMgr::Collection& data);
    void OnCollectionLevelChange();
    void OnShowPrice();

  private:
    void OnShowView();
    void OnClickBtnUp();

    engine::Ref<engine::Image> m_ImgFeatureIcon;
    engine::Ref<engine::Text> m_TxtFeature, m_TxtCurLv, m_TxtNextLv, m_TxtAttrType, m_TxtCurAttr1,
        m_TxtCurAttr2, m_TxtUp;
    engine::Ref<engine::Object> m_BtnUp, m_GoLevelUpAnimation;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_UISystemItemResumeWidgets;
    // A handle to the find, not its fields: the main window compares the same type with nullptr
    // and reads it through an arrow.
    CollectionDataMgr::Collection m_CollectionData;
};

/// The effect of one star.
class UICollectionUpStarAttrWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int id, int starLevel, int curLevel, bool bPlayUnLockAni);

  private:
    engine::Ref<engine::Object> m_GoUnLock, m_GoLock;
    engine::Ref<engine::Animation> m_AniUnlock;
    engine::Ref<engine::Text> m_TxtDesc;
    UICollectionStars m_StarArray;
};

/// Adds stars to a find.
class UICollectionUpStarWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const CollectionDataMgr::Collection& data);
    void OnCollectionStarChange();
    void OnShowPrice();

    /// The scroll position that shows the current one of `count` stars: 1 is the top.
    static float PositionOf(int star, int count);

  private:
    void OnShowView(bool bPlayUnLockAni);
    void OnClickBtnUp();

    engine::Ref<engine::Image> m_ImgFeatureIcon;
    engine::Ref<engine::ScrollView> m_ScrollAttr;
    engine::Ref<engine::Object> m_AttrTemplate, m_BtnUp, m_GoStarUpAnimation;
    engine::Ref<engine::Text> m_TxtUp;
    UICollectionStars m_CurStarArray, m_NextStarArray;
    std::array<engine::Ref<UISystemItemResumeWidget>, 2> m_UISystemItemResumeWidgets;
    // This list can grow, unlike the fixed arrays beside it. It pairs with m_AttrTemplate as the
    // main window's lists pair with the templates it hands to ShowEntries.
    std::vector<engine::Ref<UICollectionUpStarAttrWidget>> m_UICollectionUpStarAttrWidgets;
    CollectionDataMgr::Collection m_CollectionData;
};

/// An unlocked find: one tab for its level, one for its stars.
class UICangpinDetails : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    // Goes back to the level tab at an opening, so that a star tab chosen earlier in the same
    // object doesn't carry over.
    void OnOpen() override { m_UpType = UIClollectionUpType::level; }
    void OnShow() override;
    // Both windows that a tap on a find can open return true here; the story window keeps the
    // answer of its base.
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    // OnOpen above can already use this enum because member function bodies are compiled as if
    // they stood after the class. OnShowCollectionUpByType needs it declared first.
    enum class UIClollectionUpType : int32_t { level = 0, star = 1 };

    void OnShowCommon();
    void OnShowCollectionUpByType(UIClollectionUpType type);

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_BtnTab1, m_GoSelect1, m_TransRedParent1,
        m_BtnTab2, m_GoSelect2, m_TransRedParent2, m_BtnDesc;
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtName;
    // Its first OnShow saves the title and pictures it finds in place, so its three references
    // must be bound before that call.
    UICollectionQuality m_Quality;
    UICollectionStars m_StarArray;
    engine::Ref<UICollectionUpLvWidget> m_UICollectionUpLvWidget;
    engine::Ref<UICollectionUpStarWidget> m_UICollectionUpStarWidget;
    UIClollectionUpType m_UpType = UIClollectionUpType::level;
    CollectionDataMgr::Collection m_CollectionData;
    UIRedPointEntry m_RedEntry1, m_RedEntry2;
};

/// A locked find: its effects and its price.
class UICangpinUnlock : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    void OnClickBtnUnLock();

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_BtnDesc, m_BtnUnLock;
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtName, m_TxtFeature, m_TxtAttrType, m_TxtAttrValue;
    UICollectionQuality m_Quality;
    engine::Ref<UISystemItemResumeWidget> m_UISystemItemResumeWidget;
};

/// The story of a find.
class UICangpinDesc : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    // Neither Created nor OnOpen is overridden, so what is particular to this window happens in
    // Bind and OnShow.
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit;
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Text> m_TxtName, m_TxtDesc;
    UICollectionQuality m_Quality;
};
