#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/RankDataMgr.h"
#include "ui/lobby/UIModelCtrl.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

/// One of the top three, with a model in the player's skin.
class UIRankQianSanItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// `info` is null for a free place, which hides the widget.
    void OnShow(const proto::PlayerBasicInfo* info);

  private:
    engine::Ref<engine::Object> m_TransRoleParent, m_BtnChakan;
    engine::Ref<engine::Text> m_TxtName, m_TxtJindu, m_TxtTime;
    proto::PlayerBasicInfo m_PlayerBasicInfo;
    UIModelCtrl m_UIModelCtrl;
};

/// A player below the top three.
class UIRankLieBiaoItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const proto::PlayerBasicInfo& info, int rank);

  private:
    engine::Ref<engine::Object> m_BtnObserve;
    engine::Ref<engine::Text> m_TxtDengji, m_TxtMingZi, m_TxtJindu, m_TxtShiJian;
    proto::PlayerBasicInfo m_PlayerBasicInfo;
};

/// The players who have come furthest on this server, and the player's own place.
class UIRank : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    void OnRankDataChange(RankDataMgr::RankType rankType);
    void RefreshUI();
    void RefreshRedPoint();
    void OnUpdateInfinity(int index, engine::Object* node);

    engine::Ref<engine::Object> m_PodiumTemplate, m_TransL, m_TransC, m_TransR, m_BtnClose,
        m_BtnJindujiangli, m_TransRedPointParent;
    std::array<engine::Ref<engine::Object>, 3> m_GoFree;  // shown on free places
    engine::Ref<InfinityGridLayoutGroupNew> m_Infinity;
    engine::Ref<engine::Text> m_TxtPaiming, m_TxtName, m_TxtMyJindu, m_TxtTongguashijian;
    engine::Ref<engine::Image> m_ImgTouXiangIconFrame, m_ImgTouXiangIcon;
    std::vector<engine::Ref<UIRankQianSanItemWidget>> m_UIRankQianSanItemWidgets;  // by place
    UIRedPointEntry m_UIRedPoint;
    RankDataMgr::Players qianSanPlayerBasicInfos;  // the first three
    RankDataMgr::Players playerBasicInfos;         // all others
};
