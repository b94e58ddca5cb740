/*
 * Declares the letter list, its entries and the window for one letter. The list holds the entry
 * widgets, each with a copy of its letter, while the single-letter window gets just an id and
 * looks up the current state at each redraw.
 */
#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "net_messages/Social.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A letter in the list. A tap opens it.
class UIMailMainItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShowView(const proto::MailData& mail);
    // Lets the list find the entry that shows a given letter when its read reply arrives.
    int MailID() const { return m_MailData.id; }

  private:
    void OnClick();

    engine::Ref<engine::Object> m_BtnGetReward, m_GoGift, m_GoMask;
    engine::Ref<engine::Image> m_ImgMailIcon;
    engine::Ref<engine::Text> m_TxtMailTitle, m_TxtLeftTime, m_TxtReceiveTime;
    proto::MailData m_MailData;
};

/// The player's letters, newest first. Those whose attachments were claimed come last.
class UIMailMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

    // Sorts in place and needs no window. Letters equal in both keys have no fixed order.
    static void Sort(std::vector<proto::MailData>& mails);

  private:
    void OnFresh();
    void OnRead(int mailID);

    engine::Ref<engine::Object> m_BtnBg, m_GoPicture, m_TransItemConent, m_BtnQuit,
        m_BtnOneKeyReceive;
    std::vector<engine::Ref<UIMailMainItem>> m_UIMailMainItemList;
    // Ids of the letters with unclaimed attachments at the last redraw; the claim-all button sends
    // them.
    std::vector<int> m_CanRewardMailIDList;
};

/// One letter. The parameter is its id.
class UIMailTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit, m_GoAwardRoot, m_TransItemContent,
        m_GoReawardText, m_BtnReward;
    engine::Ref<engine::Text> m_TxtMailTitle, m_TxtMailBody;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItemList;
};
