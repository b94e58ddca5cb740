#pragma once

#include <array>

#include "engine/canvas/Text.h"
#include "net_messages/Rank.h"
#include "player/EquipData.h"
#include "ui/lobby/UIModelCtrl.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

class UIEquipedItem;

/// A button for one of the other player's sets of gear.
class UIRankEquipedDressItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(EquipCaseType caseType, bool isSelected, engine::Callback<void()> onClick);

  private:
    engine::Ref<engine::Object> m_BtnEquipIndex, m_GoSelect;
    engine::Ref<engine::Text> m_TxtDressIndex;
    engine::Callback<void()> m_OnClick;
};

/// The profile and the gear of another player. The parameter is that player's entry in a ranking.
class UIRanKWanjiaXinxi : public UIIWindow {
  public:
    /// Opens the window, except for the player's own entry.
    static void Observe(const proto::PlayerBasicInfo& info);

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override { m_CaseType = EquipCaseType::EquipCaseType_One; }
    void OnShow() override;

  private:
    void OnObserveInfoChange(const proto::S2cFetchObserveInfoRsp& reply);
    void SetCurCaseType(EquipCaseType caseType);
    void RefreshUI();
    void ShowSet(const proto::EquipData& equipped);

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit, m_TransModelRoot;
    engine::Ref<engine::Text> m_TxtPlayerName, m_TxtPlayerUid, m_TxtPlayerLevel, m_TxtGongjili,
        m_TxtJindu;
    std::array<engine::Ref<UIEquipedItem>, 6> m_UIEquipedItems;
    std::array<engine::Ref<UIRankEquipedDressItem>, 3> m_UIRankEquipedDressItems;
    EquipCaseType m_CaseType{};
    UIModelCtrl m_UIModelCtrl;
    proto::S2cFetchObserveInfoRsp m_S2cFetchObserveInfo;
};
