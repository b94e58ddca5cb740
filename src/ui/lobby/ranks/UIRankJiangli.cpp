/*
 * Lists stages with the player who reached each one and the reward for it, preceded by some stages
 * that nobody has reached yet. OnShow only sends the request; the rows are built when the
 * LEVEL_PROGRESS message arrives, and the list callback then fills its nodes from them. Stages
 * still open are ordinary entries with kNobody as player id, and the row widget chooses its look
 * by that id. A tap on a reward that can be collected goes to RankDataMgr.
 */
#include "ui/lobby/ranks/UIRankJiangli.h"

#include "player/PlayerDataMgr.h"
#include "tables/Enumerations.h"
#include "tables/ParameterOf.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"
#include "texts/Ranks.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"
#include "ui_framework/messages/Letters.h"

using enum MobaResDBMeta::RankType;
using proto::PlayerBasicInfo;

namespace {

// Gives null for a level outside the table, which RowsFor uses to find the last stage of the game.
const ResLevelDataDescExport* StageRow(int level) {
    return RowOf<ResLevelDataDescExport>(level);
}

}  // namespace

void UIRankJiangli::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    ui(m_Infinity, "chuangkou/m_TransLiebiao/Viewport/m_Infinity");
}

void UIRankJiangli::Created() {
    // The window opens over UIRank, whose podium models are drawn at 401.
    constexpr int kAboveTheModels = 450, kRows = 8;
    UIRenderSortOrderTools::OverrideSortOrder(*Owner(), kAboveTheModels);
    m_Infinity->InitPool(kRows);
    m_Infinity->updateChildrenCallback = [this](int index, engine::Object* node) {
        OnUpdateInfinity(index, node);
    };
    m_Infinity->SetAmount(0, true);
    RegisterMessage(UIMsgIDDef::NetS2cRankDataChange, &UIRankJiangli::OnRankDataChange);
}

void UIRankJiangli::OnShow() {
    PlayerDataMgr::GetDataMgr<RankDataMgr>()->ReqListRank(LEVEL_PROGRESS);
}

// Counts on from the stage of the last entry in `reached`, so that entry has to be the furthest
// one. Example: with nothing reached and `further` at 3, stages 11, 12 and 13 are added and come
// out as 13, 12, 11. If the table ends at 12, the loop stops early and gives 12, 11.
RankDataMgr::Players UIRankJiangli::RowsFor(const RankDataMgr::Players& reached) {
    constexpr int kDefaultLastStage = 10;
    const int last = reached.empty() ? kDefaultLastStage : reached.back().stage_level;
    const int further = ParameterOf(
        MobaResDBMeta::GlobalParameterType::GLOBALPARAMETERE_PROGRESS_REWARD_EWAI_SHOW_CNT);
    // Works on a copy, as `reached` is the data held by RankDataMgr.
    RankDataMgr::Players rows = reached;
    for (int i = 1; i <= further && StageRow(last + i); ++i) {
        PlayerBasicInfo next;
        next.uuid = kNobody;
        next.stage_level = last + i;
        // Each further stage goes in front of the one before, which puts the furthest at the top.
        rows.insert(rows.begin(), next);
    }
    return rows;
}

void UIRankJiangli::OnRankDataChange(RankDataMgr::RankType rankType) {
    // The same message also reports other rankings, such as the LEVEL_PASS data that UIRank
    // requests.
    if (rankType != LEVEL_PROGRESS) return;
    playerBasicInfos =
        RowsFor(PlayerDataMgr::GetDataMgr<RankDataMgr>()->GetRankDataByRankType(LEVEL_PROGRESS));
    m_Infinity->SetAmount(static_cast<int>(playerBasicInfos.size()), false);
}

void UIRankJiangli::OnUpdateInfinity(int index, engine::Object* node) {
    if (index < std::ssize(playerBasicInfos))
        CreateWidgetWithRoot<UIRankJianglitemWidget>(node)->OnShow(playerBasicInfos[index]);
}

void UIRankJianglitemWidget::Bind(UIBinder& ui) {
    ui(m_TxtBiaoti, "m_TxtBiaoti");
    ui(m_TransPlayer, "m_TransPlayer");
    ui(m_TxtMingzi, "m_TransPlayer/m_TxtMingzi");
    ui(m_TransXuwei, "m_TransXuwei");
    ui(m_Reward, "m_TransRewardParent");
    ui(m_TransRedPointParent, "m_TransRewardParent/m_TransRedPointParent");
}

void UIRankJianglitemWidget::OnShow(const PlayerBasicInfo& info) {
    // Kept for OnClickReward, which has to act on the stage that this node shows now, as nodes can
    // be filled again for another index.
    m_playerBasicInfo = info;
    const bool isReached = info.uuid != UIRankJiangli::kNobody;
    m_TxtBiaoti->SetText(UIManager::Instance()->GetLanguageByKey(
        isReached ? Texts::StageIsReached : Texts::StageIsUnreached, info.stage_level));
    // Empty for an unreached stage, but then the text is hidden along with its parent
    // m_TransPlayer.
    m_TxtMingzi->SetText(info.name);
    EngineUtils::SetActive(m_TransPlayer, isReached);
    EngineUtils::SetActive(m_TransXuwei, !isReached);
    if (const auto* row = StageRow(info.stage_level))
        m_Reward[0]->OnShow({.awardID = row->iProgressRewardGoodsID(),
                             .awardNum = row->iProgressRewardGoodsCnt(),
                             .bVisiableHasRewardMask = info.progress_award,
                             .bVisiableLockFlag = !isReached,
                             .clickAction = [this] { OnClickReward(); }},
                            1);
    // The red point appears under the same condition that lets OnClickReward send its request: the
    // stage is reached and its reward not yet collected.
    m_UIRedPoint.CreateWidget(this, m_TransRedPointParent, isReached && !info.progress_award);
}

// Locked and already collected rewards ignore the tap. The request carries no stage number, so it
// is the same from every row.
void UIRankJianglitemWidget::OnClickReward() const {
    if (m_playerBasicInfo.uuid != UIRankJiangli::kNobody && !m_playerBasicInfo.progress_award)
        PlayerDataMgr::GetDataMgr<RankDataMgr>()->ReqProgressReward();
}
