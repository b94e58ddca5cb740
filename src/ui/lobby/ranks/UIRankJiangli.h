#pragma once

#include <array>

#include "engine/canvas/Text.h"
#include "player/RankDataMgr.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

/// A stage, the first player to win it, and the reward that everyone gets for that.
class UIRankJianglitemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const proto::PlayerBasicInfo& info);

  private:
    void OnClickReward() const;

    engine::Ref<engine::Text> m_TxtBiaoti, m_TxtMingzi;
    engine::Ref<engine::Object> m_TransPlayer, m_TransXuwei, m_TransRedPointParent;
    std::array<engine::Ref<UICommonRewardItem>, 1> m_Reward;
    UIRedPointEntry m_UIRedPoint;
    proto::PlayerBasicInfo m_playerBasicInfo;
};

/// Rewards for all players, which they get when the first of them wins a stage.
class UIRankJiangli : public UIIWindow {
  public:
    static constexpr int kNobody = -1;  // player id of a stage that was never won

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

    /// Returns the next stages, the furthest first, and then those that were reached.
    static RankDataMgr::Players RowsFor(const RankDataMgr::Players& reached);

  private:
    void OnRankDataChange(RankDataMgr::RankType rankType);
    void OnUpdateInfinity(int index, engine::Object* node);

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit;
    engine::Ref<InfinityGridLayoutGroupNew> m_Infinity;
    RankDataMgr::Players playerBasicInfos;
};
