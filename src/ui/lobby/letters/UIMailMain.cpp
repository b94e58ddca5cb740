/*
 * Lists the player's letters and opens one at a time to read it and claim its attachments. The
 * letters live in MailDataMgr: the windows send requests to it and redraw from its list when the
 * reply messages arrive, so no window changes a letter itself. UIMailMain sorts a copy and fills
 * the entries, an entry passes its letter's id to UIMailTips, and UIMailTips finds the letter by
 * that id on each redraw. A read reply redraws one entry, the other replies the whole list.
 */
#include "ui/lobby/letters/UIMailMain.h"

#include <algorithm>
#include <tuple>

#include "engine_core/Format.h"
#include "player/MailDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/lobby/Mails.h"
#include "texts/Letters.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Letters.h"
#include "ui_framework/texts/UITimeUtils.h"

namespace {

MailDataMgr& Mails() {
    return *PlayerDataMgr::GetDataMgr<MailDataMgr>();
}

/// Replaces {0} and so on with the letter's parameters.
std::string Fill(const std::string& text, const std::vector<std::string>& params) {
    const std::vector<engine::FormatArg> words(params.begin(), params.end());
    std::string filled;
    engine::AppendFormat(filled, text, words.data(), static_cast<int>(words.size()));
    return filled;
}

/// Returns the table row of the texts; null for a letter with its own title.
const ResSystemMailDescExport* TextRowOf(const proto::MailData& mail) {
    return mail.title.empty() ? RowOf<ResSystemMailDescExport>(mail.template_id) : nullptr;
}

std::string TitleOf(const proto::MailData& mail) {
    const auto* row = TextRowOf(mail);
    // A letter with neither a title of its own nor a table row ends up with an empty title.
    return row ? Fill(row->GetTitle(), mail.params) : mail.title;
}

bool HasGift(const proto::MailData& mail) {
    return !mail.attachments.empty() && mail.is_taken < 1;
}

}  // namespace

void UIMailMain::Bind(UIBinder& ui) {
    ui(m_BtnBg, "m_BtnBg", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_GoPicture, "tanchuang/sc/picture");
    ui(m_TransItemConent, "tanchuang/sc/m_TransItemConent");
    ui(m_BtnOneKeyReceive, "m_BtnOneKeyReceive",
       [this] { Mails().OnOneKeyFetchMailReq(m_CanRewardMailIDList); });
}

void UIMailMain::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UIMailMain::OnFresh, ON_VIEWMAIL_RSP, ON_FETCHMAIL_RSP, ON_ONEKEYFETCHMAIL_RSP,
             ON_REMOVEMAIL_RSP);
    RegisterMessage(ON_READMAIL_RSP, &UIMailMain::OnRead);
}

void UIMailMain::OnShow() {
    // The letters at hand are drawn right away; the reply, ON_VIEWMAIL_RSP, calls OnFresh again.
    Mails().OnViewMailReq();
    OnFresh();
}

void UIMailMain::Sort(std::vector<proto::MailData>& mails) {
    std::ranges::sort(mails, {}, [](const proto::MailData& mail) {
        // Compares is_taken first, then the negated time: (0, -200), (0, -100), (1, -300) is in
        // order. Widening to 64 bits before the minus keeps the negation from overflowing or
        // wrapping.
        return std::tuple(mail.is_taken, -int64_t{mail.recv_time});
    });
}

void UIMailMain::OnFresh() {
    // A copy, so that sorting leaves the manager's own order alone.
    std::vector<proto::MailData> mails = Mails().GetMailDataList();
    Sort(mails);
    ShowEntries(m_TransItemConent, nullptr, m_UIMailMainItemList, mails,
                [](UIMailMainItem& item, const proto::MailData& mail) { item.OnShowView(mail); });
    constexpr size_t kMaxMailsWithPicture = 2;  // with more, the picture would show between them
    EngineUtils::SetActive(m_GoPicture, mails.size() <= kMaxMailsWithPicture);
    // Rebuilt on each redraw, so claimed letters drop out and the button hides once nothing is
    // left to claim.
    m_CanRewardMailIDList.clear();
    for (const proto::MailData& mail : mails)
        if (HasGift(mail)) m_CanRewardMailIDList.push_back(mail.id);
    EngineUtils::SetActive(m_BtnOneKeyReceive, !m_CanRewardMailIDList.empty());
}

/// Redraws only this letter, because claiming all letters reads each of them.
void UIMailMain::OnRead(int mailID) {
    const auto& mails = Mails().GetMailDataList();
    const auto mail = std::ranges::find(mails, mailID, &proto::MailData::id);
    const auto item = std::ranges::find(m_UIMailMainItemList, mailID,
                                        [](const auto& shown) { return shown->MailID(); });
    // The entry can stay in its place, as read isn't part of the sort key. If the letter or its
    // entry is gone, nothing happens.
    if (mail != mails.end() && item != m_UIMailMainItemList.end()) (*item)->OnShowView(*mail);
}

void UIMailMainItem::Bind(UIBinder& ui) {
    ui(m_BtnGetReward, "m_BtnGetReward", &UIMailMainItem::OnClick);
    ui(m_ImgMailIcon, "m_ImgMailIcon");
    ui(m_GoGift, "m_GoGift");
    ui(m_TxtMailTitle, "m_TxtMailTitle");
    ui(m_TxtLeftTime, "m_TxtLeftTime");
    ui(m_TxtReceiveTime, "m_TxtReceiveTime");
    ui(m_GoMask, "m_GoMask");
}

void UIMailMainItem::OnShowView(const proto::MailData& mail) {
    constexpr int kDay = 86400, kExpiryMargin = 3;  // seconds before the server deletes it
    // Kept for OnClick and MailID, which run after this call.
    m_MailData = mail;
    const engine::DateTime date = UITimeUtils::ConvertIntToDateTime(mail.recv_time);
    m_TxtReceiveTime->SetText(engine::Format("{0}/{1}/{2}", date.year, date.month, date.day));
    // Whole days, rounded down: 86403 seconds left give 1, 86402 give 0. A letter long past its
    // time gives a negative number, which max turns into 0.
    const int days = (mail.del_time - UIMainContext::GetServerTime() - kExpiryMargin) / kDay;
    m_TxtLeftTime->SetText(
        UIManager::Instance()->GetLanguageByKey(Texts::LetterExpires, std::max(days, 0)));
    m_TxtMailTitle->SetText(TitleOf(mail));
    // Without attachments, reading is enough; with them, the letter counts as done only once they
    // are claimed.
    const bool isDone = mail.attachments.empty() ? mail.read : mail.is_taken > 0;
    EngineUtils::SetActive(m_GoMask, isDone);
    UISpriteUtils::SetMailSprite(m_ImgMailIcon, isDone);
    EngineUtils::SetActive(m_GoGift, HasGift(mail));
}

void UIMailMainItem::OnClick() {
    // Opening an already read letter sends no request. The window opens without waiting for the
    // reply.
    if (!m_MailData.read) Mails().OnReadMailReq(m_MailData.id);
    UIManager::Instance()->ShowWindow("UIMailTips", m_MailData.id);
}

void UIMailTips::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_TxtMailTitle, "tanchuang/m_TxtMailTitle");
    ui(m_TxtMailBody, "tanchuang/sc/gr/m_TxtMailBody");
    ui(m_GoAwardRoot, "m_GoAwardRoot");
    ui(m_TransItemContent, "m_GoAwardRoot/sc/m_TransItemContent");
    ui(m_GoReawardText, "m_GoReawardText");
    ui(m_BtnReward, "m_BtnReward", [this] {
        if (const int* id = Param<int>()) Mails().OnFetchMailReq(*id);
    });
}

void UIMailTips::Created() {
    using namespace UIMsgIDDef;
    // The same OnShow serves opening and replies, so after a claim the button gives way to the
    // claimed marks.
    RedrawOn(&UIMailTips::OnShow, ON_VIEWMAIL_RSP, ON_FETCHMAIL_RSP, ON_ONEKEYFETCHMAIL_RSP);
}

void UIMailTips::OnShow() {
    const int* id = Param<int>();
    const auto& mails = Mails().GetMailDataList();
    // A missing parameter searches for id 0. If no letter matches, the window keeps its current
    // content.
    const auto mail = std::ranges::find(mails, id ? *id : 0, &proto::MailData::id);
    if (mail == mails.end()) return;
    const auto* row = TextRowOf(*mail);
    m_TxtMailTitle->SetText(TitleOf(*mail));
    m_TxtMailBody->SetText(row ? row->GetBody() : mail->body);

    std::vector<UICommonAwardTipsData> awards;
    for (const proto::MailAttachment& gift : mail->attachments)
        awards.push_back({.awardID = gift.item_tid,
                          .awardNum = gift.item_num,
                          .bVisiableHasRewardMask = mail->is_taken > 0});
    UICommonRewardItem::Fill(*this, m_TransItemContent, awards, m_UICommonRewardItemList);
    EngineUtils::SetActive(m_GoAwardRoot, !awards.empty());
    // Claimed attachments show this text and unclaimed ones the button, never both; without
    // attachments, neither shows.
    EngineUtils::SetActive(m_GoReawardText, !awards.empty() && mail->is_taken > 0);
    EngineUtils::SetActive(m_BtnReward, HasGift(*mail));
}
