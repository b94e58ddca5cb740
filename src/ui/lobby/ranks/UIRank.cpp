/*
 * Shows the LEVEL_PASS ranking: the first three players on a podium, the others in a scrolling
 * list, and the player's own result in a separate row. Created prepares the list and the podium
 * widgets and subscribes to rank changes; OnShow draws what is already held and then requests
 * fresh data. When LEVEL_PASS changes, the ranking is split into two vectors, which RefreshUI and
 * the list callback read. LEVEL_PROGRESS is requested too, but here it only drives the red point
 * on the reward button.
 */
#include "ui/lobby/ranks/UIRank.h"

#include <algorithm>

#include "net_messages/PlayerData.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/Enumerations.h"
#include "texts/Battle.h"
#include "texts/Ranks.h"
#include "ui/lobby/ranks/UIRanKWanjiaXinxi.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Letters.h"
#include "ui_framework/texts/UITimeUtils.h"

using enum MobaResDBMeta::RankType;
using proto::PlayerBasicInfo;

namespace {

// Has to agree with the three anchors in Created and the size of m_GoFree; the ranks in the list
// continue after it.
constexpr int kPodium = 3;

RankDataMgr& Ranks() {
    return *PlayerDataMgr::GetDataMgr<RankDataMgr>();
}

std::string StageOf(const PlayerBasicInfo& info) {
    return UIManager::Instance()->GetLanguageByKey(Texts::BattleStage, info.stage_level);
}

}  // namespace

void UIRank::Bind(UIBinder& ui) {
    ui(m_PodiumTemplate, "chuangkou/UIRankQianSanItemWidget");
    ui(m_TransL, "chuangkou/Top/m_TransL");
    ui(m_TransC, "chuangkou/Top/m_TransC");
    ui(m_TransR, "chuangkou/Top/m_TransR");
    ui(m_GoFree, "chuangkou/Top/free");
    ui(m_Infinity, "chuangkou/liebiao/m_ScrollRect/Viewport/m_Infinity");
    ui(m_TxtPaiming, "chuangkou/liebiao/ziji/LV/m_TxtPaiming");
    ui(m_ImgTouXiangIconFrame, "chuangkou/liebiao/ziji/xinxi/TouXiang/m_ImgTouXiangIconFrame");
    ui(m_ImgTouXiangIcon, "chuangkou/liebiao/ziji/xinxi/TouXiang/m_ImgTouXiangIcon");
    ui(m_TxtName, "chuangkou/liebiao/ziji/xinxi/m_TxtName");
    ui(m_TxtMyJindu, "chuangkou/liebiao/ziji/guaqia/m_TxtMyJindu");
    ui(m_TxtTongguashijian, "chuangkou/liebiao/ziji/guaqia/shijian/m_TxtTongguashijian");
    ui(m_BtnClose, "chuangkou/Down/m_BtnClose", [this] { Close(); });
    ui(m_BtnJindujiangli, "chuangkou/Down/m_BtnJindujiangli",
       [] { UIManager::Instance()->ShowWindow("UIRankJiangli"); });
    ui(m_TransRedPointParent, "chuangkou/Down/m_BtnJindujiangli/m_TransRedPointParent");
}

void UIRank::Created() {
    constexpr int kRows = 8;
    m_Infinity->InitPool(kRows);
    m_Infinity->updateChildrenCallback = [this](int index, engine::Object* node) {
        OnUpdateInfinity(index, node);
    };
    // The list starts empty and gets its real length from RefreshUI.
    m_Infinity->SetAmount(0, true);
    int count = 0;
    // The order of the anchors sets the places: the centre comes first, then left, then right.
    // RefreshUI relies on this when it gives entry i to widget i.
    for (engine::Object* anchor : {m_TransC.Get(), m_TransL.Get(), m_TransR.Get()})
        CreateWidgetWithRoot(anchor, m_PodiumTemplate, ++count, m_UIRankQianSanItemWidgets);
    // Null hides the three widgets until there are players for them.
    for (const auto& widget : m_UIRankQianSanItemWidgets) widget->OnShow(nullptr);
    RegisterMessage(UIMsgIDDef::NetS2cRankDataChange, &UIRank::OnRankDataChange);
}

void UIRank::OnShow() {
    if (const auto& icons = UIMainContext::playerIcons)
        UISpriteUtils::SetTouXiangSprite(m_ImgTouXiangIcon, icons->cur_icon);
    if (const auto& frames = UIMainContext::playerIconEdge)
        UISpriteUtils::SetTouXiangFrameSprite(m_ImgTouXiangIconFrame, frames->cur_edge);
    // Draws the lists kept from the last change, so the window does not have to wait for the
    // answers to the requests below.
    RefreshUI();
    Ranks().ReqListRank(LEVEL_PASS);
    Ranks().ReqListRank(LEVEL_PROGRESS);
}

void UIRank::OnRankDataChange(RankDataMgr::RankType rankType) {
    if (rankType == LEVEL_PROGRESS) return RefreshRedPoint();
    if (rankType != LEVEL_PASS) return;
    const RankDataMgr::Players& all = Ranks().GetRankDataByRankType(LEVEL_PASS);
    // The limit keeps the iterator inside the data. With 10 players the podium gets 3 and the list
    // 7; with 2 players the podium gets both and the list is empty.
    const auto others = all.begin() + std::min<ptrdiff_t>(kPodium, std::ssize(all));
    qianSanPlayerBasicInfos.assign(all.begin(), others);
    playerBasicInfos.assign(others, all.end());
    RefreshUI();
}

void UIRank::RefreshUI() {
    m_Infinity->SetAmount(static_cast<int>(playerBasicInfos.size()), false);
    // The markers for free places complement the widgets below: with 2 players only m_GoFree[2] is
    // shown, and the third widget gets null and hides.
    for (size_t i = 0; i < m_GoFree.size(); ++i)
        EngineUtils::SetActive(m_GoFree[i], i >= qianSanPlayerBasicInfos.size());
    for (size_t i = 0; i < m_UIRankQianSanItemWidgets.size(); ++i)
        m_UIRankQianSanItemWidgets[i]->OnShow(
            i < qianSanPlayerBasicInfos.size() ? &qianSanPlayerBasicInfos[i] : nullptr);

    // A uuid of 0 means that the player has no entry in this ranking. The row then shows the
    // nickname from the session, the text for no place, and empty stage and time.
    const PlayerBasicInfo& me = Ranks().GetMyLevelPassRankData();
    const int rank = me.uuid ? Ranks().GetMyRankPos() : -1;
    m_TxtPaiming->SetText(rank > 0 ? std::to_string(rank)
                                   : UIManager::Instance()->GetLanguageByKey(Texts::NoPlace));
    m_TxtName->SetText(me.uuid ? me.name : UIMainContext::NickName);
    m_TxtMyJindu->SetText(me.uuid ? StageOf(me) : "");
    m_TxtTongguashijian->SetText(me.uuid ? UITimeUtils::GetTime4(me.stage_use_time) : "");
}

void UIRank::RefreshRedPoint() {
    m_UIRedPoint.CreateWidget(this, m_TransRedPointParent, Ranks().IsVisiableRedPoint());
}

// The podium takes ranks 1 to 3, so index 0 of the list is rank 0 + 3 + 1 = 4. An index past the
// end of the data leaves the node untouched.
void UIRank::OnUpdateInfinity(int index, engine::Object* node) {
    if (index < std::ssize(playerBasicInfos))
        CreateWidgetWithRoot<UIRankLieBiaoItemWidget>(node)->OnShow(playerBasicInfos[index],
                                                                    index + kPodium + 1);
}

void UIRankQianSanItemWidget::Bind(UIBinder& ui) {
    ui(m_TransRoleParent, "m_TransRoleParent");
    ui(m_TxtName, "xinxi/m_TxtName");
    ui(m_TxtJindu, "xinxi/m_TxtJindu");
    ui(m_TxtTime, "xinxi/shijian/m_TxtTime");
    ui(m_BtnChakan, "m_BtnChakan", [this] { UIRanKWanjiaXinxi::Observe(m_PlayerBasicInfo); });
}

void UIRankQianSanItemWidget::OnShow(const PlayerBasicInfo* info) {
    // Lower than the 450 of the profile and reward windows, so that these cover the podium models
    // when they open.
    constexpr int kOrder = 401;
    EngineUtils::SetActive(Owner(), info != nullptr);
    // The last player and model are kept while the widget is hidden, so the model can be used
    // again if the next player has the same skin.
    if (!info) return;
    // Must be worked out before m_PlayerBasicInfo is overwritten, or the skin would be compared
    // with itself. HasModel covers the first call, when no model has been loaded yet. RefreshUI
    // comes here at every opening and every change of the ranking, so this avoids needless
    // reloads.
    const bool hasSameModel =
        m_UIModelCtrl.HasModel() && m_PlayerBasicInfo.skin_id == info->skin_id;
    m_PlayerBasicInfo = *info;
    m_TxtName->SetText(info->name);
    m_TxtJindu->SetText(StageOf(*info));
    m_TxtTime->SetText(UITimeUtils::GetTime4(info->stage_use_time));
    if (!hasSameModel)
        m_UIModelCtrl.LoadHeroByHeroSkin(info->skin_id,
                                         {.parent = m_TransRoleParent, .sortOrder = kOrder});
}

void UIRankLieBiaoItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtDengji, "LV/m_TxtDengji");
    ui(m_TxtMingZi, "xinxi/m_TxtMingZi");
    ui(m_TxtJindu, "guaqia/m_TxtJindu");
    ui(m_TxtShiJian, "guaqia/shijian/m_TxtShiJian");
    ui(m_BtnObserve, "m_BtnObserve", [this] { UIRanKWanjiaXinxi::Observe(m_PlayerBasicInfo); });
}

void UIRankLieBiaoItemWidget::OnShow(const PlayerBasicInfo& info, int rank) {
    // Copied because the button needs it later, and the window's vector, which `info` refers to,
    // is reassigned at each change of the ranking.
    m_PlayerBasicInfo = info;
    m_TxtDengji->SetText(std::to_string(rank));
    m_TxtMingZi->SetText(info.name);
    m_TxtJindu->SetText(StageOf(info));
    m_TxtShiJian->SetText(UITimeUtils::GetTime4(info.stage_use_time));
}
