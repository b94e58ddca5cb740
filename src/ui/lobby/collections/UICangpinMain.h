#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/CollectionDataMgr.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

using UICollectionStars = std::array<engine::Ref<engine::Object>, 5>;

class UICollectionUtils {
  public:
    /// Names a quality; a quality without a name leaves the text unchanged.
    static void SetQualityLanguage(engine::Text* text, int quality);
    /// Shows as many stars as the find can have, and lights those that it has.
    static void ShowStars(const UICollectionStars& stars, const CollectionData& data);
};

/// Shows the quality of one find after another in the same window. Qualities without a name or
/// pictures of their own use those of the template.
class UICollectionQuality {
  public:
    void OnShow(int quality);

    engine::Ref<engine::Text> m_TxtTitle;
    engine::Ref<engine::Image> m_ImgTitleBg, m_ImgIconBg;

  private:
    struct Style {
        std::string title;
        std::shared_ptr<engine::Sprite> titleBg, iconBg;
    };
    std::optional<Style> m_Template;
};

/// A find, or an empty place.
class UICollectionItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const CollectionDataMgr::Collection& data);

  private:
    void OnClickBtnItem();

    engine::Ref<engine::Object> m_GoUnActive, m_GoActive, m_TransUnLockEffect, m_BtnItem,
        m_TransRedParent;
    engine::Ref<engine::Text> m_TxtLv, m_TxtName;
    engine::Ref<engine::Image> m_ImgIcon, m_ImgBack;
    UICollectionStars m_StarArray;
    CollectionDataMgr::Collection m_CollectionData;
    UIRedPointEntry m_RedPoint;
};

/// Three finds side by side.
class UICollectionLineItemWidget : public UIWidget {
  public:
    static constexpr int kItems = 3;

    void Bind(UIBinder& ui) override;
    void OnShow(const CollectionDataMgr::Collections& all, int line);
    /// The indexes of the lines that the finds need.
    static std::vector<int> LinesOf(const CollectionDataMgr::Collections& all);

  private:
    std::array<engine::Ref<UICollectionItemWidget>, kItems> m_UICollectionItemWidgets;
};

/// All finds of one quality.
class UICollectionQualityItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int quality);

  private:
    engine::Ref<engine::Image> m_ImgQuality;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtCnt;
    engine::Ref<engine::Object> m_TransLineParent, m_LineTemplate;
    std::vector<engine::Ref<UICollectionLineItemWidget>> m_Lines;
};

/// The collection: all finds, or those that the player has.
class UICangpinMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override { m_UICollectionType = UICollectionType::ALL; }
    void OnShow() override;

  private:
    enum class UICollectionType : int32_t { ALL = 0, HAS = 1 };

    void OnShowCollection(UICollectionType type);
    void OnShowAllCollection();
    void OnShowHasCollection();
    void OnClickBtnDesc();
    void OnClickBtnClose();

    engine::Ref<engine::Object> m_BtnDesc, m_GoAllCollection, m_QualityTemplate, m_GoHasCollection,
        m_LineTemplate, m_BtnAll, m_GoAllSelect, m_TransAllRedParent, m_BtnHas, m_GoHasSelect,
        m_TransHasRedParent, m_BtnClose;
    std::vector<engine::Ref<UICollectionQualityItemWidget>> m_Qualities;
    std::vector<engine::Ref<UICollectionLineItemWidget>> m_Lines;
    UICollectionType m_UICollectionType = UICollectionType::ALL;
    UIRedPointEntry m_AllRedPoint, m_HasRedPoint;
};
