/*
 * Runs the stage page: a selector for one stage at a time, the column of entry buttons, and the
 * mail and Tujian buttons. Opening the page picks a stage through OnInitLevelData; OnShow then
 * redraws all parts without changing that choice. The selector keeps the stages in
 * m_LevelDataInfoList and the choice in m_curLevelIndex, and its views and buttons work from these
 * two. Changes of the choice after opening go through MoveSelection, which checks the range and
 * redraws. Messages redraw the part they concern, or the whole page after a change in the stages.
 */
#include "ui/lobby/stages/UIHallLevelMain.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "player/PlayerDataMgr.h"
#include "player/SystemMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"
#include "tables/lobby/Systems.h"
#include "texts/Lobby.h"
#include "ui/lobby/stages/UIHallLeftNodeWidget.h"
#include "ui/lobby/stages/UILevelBoxWidget.h"
#include "ui/lobby/stages/UILevelHelper.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Letters.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/messages/Stages.h"
#include "ui_framework/messages/Tasks.h"

using enum MobaResDBMeta::ResSystemType;

void UIHallLevelMain::Bind(UIBinder& ui) {
    ui(m_SelectLevelNode, "UIHallSelectLevelNodeWidget");
    ui(m_UIHallLeftNode, "UIHallLeftNodeWidget");
    // In the same column as the other buttons, so that no gaps remain.
    const std::string column = "UIHallLeftNodeWidget/gr_R/";
    ui(m_TransMailsNode, column + "m_TransMailsNode");
    ui(m_BtnMail, column + "m_TransMailsNode/m_BtnMail",
       [] { UIManager::Instance()->ShowWindow("UIMailMain"); });
    ui(m_TransRedPointNode, column + "m_TransMailsNode/m_TransRedPointNode");
    ui(m_GoTujianNode, column + "m_GoTujianNode");
    ui(m_BtnTujian, column + "m_GoTujianNode/m_BtnTujian",
       [] { UIManager::Instance()->ShowWindow("UITujian"); });
    ui(m_TransTujianRedParent, column + "m_GoTujianNode/m_TransTujianRedParent");
}

void UIHallLevelMain::Created() {
    using namespace UIMsgIDDef;
    RedrawOn([this] { m_SelectLevelNode->OnShow(); }, ON_FRESH_LEVEL_REWARD);
    // The answer to a won stage may arrive after the page has opened. The chosen stage stays.
    RedrawOn(&UIHallLevelMain::OnShow, ON_BATTLE_LEVEL_CHANGE);
    // Net_S2cLevelUp appears in three of these lists, because the Tujian button, the entry column
    // and the mail button each ask SystemMgr whether they are open to the player. A new button of
    // that kind needs the message too.
    RedrawOn(&UIHallLevelMain::OnFreshTujian, ON_TUJIANG_ETREWARD, Net_S2cLevelUp);
    RedrawOn([this] { m_SelectLevelNode->OnFreshRedPoint(); }, ON_TASKSDATACHANGE_NOTIFY);
    RedrawOn([this] { m_UIHallLeftNode->OnShow(); }, ON_ACTIVITYTASKSTATECHANGE_NOTIFY,
             ON_ACTIVITYADD_NOTIFY, ON_ACTIVITYREMOVE_NOTIFY, ON_PASSCARD_SYNCLEVELANDPROGRESS,
             ON_PASSCARD_SYNCLEVELLOCK, ON_PASSCARD_RESETDATA, ON_FETCHSHOPDATALIST_RSP,
             ON_SHOPBUYITEMSUCCESS_RSP, ON_SEVENDAYDATANOTIFY, ON_SEVENDAYAWARDRSP,
             ON_FIRST_RECHARGE_AWARD_NOTIFY, ON_FIRST_RECHARGE_UPDATEDATA_NOTIFY,
             ON_TASKSDATACHANGE_NOTIFY, Net_S2cLevelUp, NetS2cRankDataChange, UI_WHEEL_AWARD_RSP);
    RedrawOn(&UIHallLevelMain::OnFreshMails, ON_VIEWMAIL_RSP, ON_READMAIL_RSP, ON_FETCHMAIL_RSP,
             ON_ONEKEYFETCHMAIL_RSP, ON_REMOVEMAIL_RSP, Net_S2cLevelUp);
}

void UIHallLevelMain::OnOpen() {
    // The stage is chosen here and not in OnShow, which also runs as a redraw: there it would
    // throw the player back to the newest open stage after each message.
    m_SelectLevelNode->OnInitLevelData();
}

void UIHallLevelMain::OnShow() {
    m_SelectLevelNode->OnShow();
    OnFreshTujian();
    OnFreshMails();
    m_UIHallLeftNode->OnShow();
}

void UIHallLevelMain::OnFreshMails() {
    const SystemMgr& systems = SystemMgr::Inst();
    EngineUtils::SetActive(m_TransMailsNode, systems.IsVisiableSystem(SYSTEMTYPE_MAIL));
    m_MailRedPoint.CreateWidget(this, m_TransRedPointNode,
                                systems.IsRedPointSystem(SYSTEMTYPE_MAIL));
}

void UIHallLevelMain::OnFreshTujian() {
    const SystemMgr& systems = SystemMgr::Inst();
    EngineUtils::SetActive(m_GoTujianNode, systems.IsUnLockSystem(SYSTEMTYPE_TUJIAN, false));
    m_TujianRedPoint.CreateWidget(this, m_TransTujianRedParent,
                                  systems.IsRedPointSystem(SYSTEMTYPE_TUJIAN));
}

void UIHallSelectLevelNodeWidget::Bind(UIBinder& ui) {
    using Self = UIHallSelectLevelNodeWidget;
    // The inner lambda stores its own copy of the window name, because the parameter is gone by
    // the time the button is tapped.
    const auto opens = [](UIWindowName window) {
        return [window] { UIManager::Instance()->ShowWindow(window); };
    };
    ui(m_GoLockLevelNode, "m_GoLockLevelNode");
    ui(m_GoUnLockLevelNode, "m_GoUnLockLevelNode");
    ui(m_TransThumbnail, "m_GoUnLockLevelNode/m_TransThumbnail");
    ui(m_TransMonsterRoot, "m_GoUnLockLevelNode/m_TransMonsterRoot");
    ui(m_BtnMonsterDesc, "m_GoUnLockLevelNode/MonsterDesc/m_BtnMonsterDesc",
       &Self::OnClickBtnMonsterDesc);
    ui(m_TxtLevelName, "m_TxtLevelName");
    ui(m_BtnLeftLevel, "m_BtnLeftLevel", [this] { MoveSelection(-1); });
    ui(m_BtnLeftRight, "m_BtnLeftRight", [this] { MoveSelection(1); });
    ui(m_BtnMopup, "m_BtnMopup", opens("UIMopupMain"));
    ui(m_BtnStartGame, "m_BtnStartGame", &Self::OnClickBtnStartGame);
    ui(m_TxtResumeVigor, "m_BtnStartGame/Resume/m_TxtResumeVigor");
    ui(m_GoJumpAward, "m_GoJumpAward");
    ui(m_BtnJumpAward, "m_GoJumpAward/m_BtnJumpAward", &Self::OnClickBtnJumpAward);
    ui(m_GoLevelSelect, "m_GoLevelSelect");
    ui(m_TxtGuanqiajindu, "m_GoLevelSelect/m_TxtGuanqiajindu");
    ui(m_BtnLevelJumpAward, "m_GoLevelSelect/m_BtnLevelJumpAward", opens("UIGuanqiaxuanze"));
    ui(m_TransLevelSelectRedPoint, "m_GoLevelSelect/m_TransLevelSelectRedPoint");
    ui(m_Boxes, "UILevelTasklitemWidgetArray");
}

void UIHallSelectLevelNodeWidget::OnShow() {
    // The list is replaced but m_curLevelIndex stays, so this relies on the stages keeping their
    // order and on the list not becoming shorter than the index.
    PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMainLevelDataList(m_LevelDataInfoList);
    OnFreshLevelView();
}

/// If no stage is open, the first one is shown as locked.
void UIHallSelectLevelNodeWidget::OnInitLevelData() {
    const LevelDataMgr& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    stages.GetMainLevelDataList(m_LevelDataInfoList);
    // The manager names the newest open stage by id, while the page works with positions. With the
    // ids 101, 102 and 103 and 102 as the newest, the index becomes 1; an id that is not in the
    // list gives 0.
    const auto last = std::ranges::find(m_LevelDataInfoList, stages.GetMaxUnLockLevelID(),
                                        &LevelDataInfo::levelId);
    const bool isFound = last != m_LevelDataInfoList.end();
    m_curLevelIndex = isFound ? static_cast<int>(last - m_LevelDataInfoList.begin()) : 0;
}

void UIHallSelectLevelNodeWidget::OnFreshLevelView() {
    // Everything below needs a current stage, and an empty list has none, so the page keeps what
    // it showed before.
    if (m_LevelDataInfoList.empty()) return;
    const LevelDataInfo& level = CurrentLevel();
    m_TxtLevelName->SetText(
        UIManager::Instance()->GetLanguageByKey(Texts::Stage, m_curLevelIndex + 1));
    EngineUtils::SetActive(m_GoLockLevelNode, !level.bUnLock);
    EngineUtils::SetActive(m_GoUnLockLevelNode, level.bUnLock);
    for (size_t i = 0; i < m_Boxes.size(); ++i)
        m_Boxes[i]->OnShow(level.levelId, level.levelAwardInfo[i]);
    EngineUtils::SetGray(m_BtnStartGame->Get<engine::Image>(), !level.bUnLock);
    m_TxtResumeVigor->SetText(std::to_string(LevelDataMgr::GetResumeVigorByLevel(level.levelId)));
    OnFreshModels();
    OnFreshButtons();
}

namespace {

/// Height of a monster in the tables of the stages, in canvas units.
constexpr float kMonsterHeight = 360;

}  // namespace

/// Makes the monster as large as the space allows, standing on its lower edge.
void UIHallSelectLevelNodeWidget::RectChanged() {
    // Does nothing until Bind has found the root, so a change of size before that is harmless.
    if (!m_TransMonsterRoot) return;
    const engine::Vec2 room = m_TransMonsterRoot->Box()->Size();
    // The smaller side decides, so the monster fits both ways and keeps its proportions: a space
    // of 540 by 720 gives 540 / 360 = 1.5.
    const float scale = std::min(room.x, room.y) / kMonsterHeight;
    m_TransMonsterRoot->SetLocalScale({scale, scale, scale});
}

/// Shows the place of the stage and, in front of it, the last of its monsters.
void UIHallSelectLevelNodeWidget::OnFreshModels() {
    constexpr int kMonsterOrder = 210;
    RectChanged();
    // Both old models go before the table is read. If the stage has no row, the space is then
    // empty and does not show the models of the stage chosen before.
    m_Monster.UnLoadMonster();
    m_Thumbnail.UnLoadMonster();
    const auto* stage = RowOf<ResLevelBaseDescExport>(CurrentLevel().levelId);
    if (!stage) return;
    m_Thumbnail.Load(stage->GetHallThumbnailPath(), {.parent = m_TransThumbnail.Get()},
                     "HallThumbnail. LoadAsset is fail assetName:");
    // Later entries overwrite earlier ones and ids below 1 are skipped: 5, 8, 0 gives 8. If no
    // entry counts, 0 is passed on.
    int monster = 0;
    for (const auto& shown : stage->m_LevelMonsterDisplayss)
        if (shown.iID() >= 1) monster = shown.iID();
    // The table holds scale and height in ten-thousandths, so an iHallScale of 12000 means 1.2.
    // The position starts at half of kMonsterHeight, 180, and an iHallPosY of 50000 adds 5, which
    // makes 185. These units are multiplied by the scale that RectChanged gave the parent, so they
    // hold for any size of the space.
    m_Monster.LoadMonster(monster,
                          {.parent = m_TransMonsterRoot.Get(),
                           .scale = static_cast<float>(stage->iHallScale()) / 10000,
                           .position = {0, kMonsterHeight / 2 + stage->iHallPosY() / 10000.0f, 0},
                           .sortOrder = kMonsterOrder,
                           .fillsPage = true});
}

void UIHallSelectLevelNodeWidget::OnFreshButtons() {
    const LevelDataMgr& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    const SystemMgr& systems = SystemMgr::Inst();
    // The second argument is the id that OnClickBtnJumpAward looks for later. The answer depends
    // on the current stage, so this has to run again whenever the choice changes.
    EngineUtils::SetActive(m_GoJumpAward, stages.IsCanJumpLevelReward(CurrentLevel().levelId,
                                                                      m_canJumpBoxAwardLevelID));
    EngineUtils::SetActive(m_BtnMopup, systems.IsVisiableSystem(SYSTEMTYPE_MOPUP));
    const bool canChoose = systems.IsVisiableSystem(SYSTEMTYPE_LEVELSELECT);
    EngineUtils::SetActive(m_GoLevelSelect, canChoose);
    // The arrows vanish at the ends of the list: with 12 stages the left one is hidden at index 0
    // and the right one at index 11.
    EngineUtils::SetActive(m_BtnLeftLevel, m_curLevelIndex > 0);
    EngineUtils::SetActive(m_BtnLeftRight, m_curLevelIndex + 1 < std::ssize(m_LevelDataInfoList));
    // The red point and the progress text lie below m_GoLevelSelect, so there is no need to update
    // them while it is hidden. Anything that must be drawn regardless belongs above this line.
    if (!canChoose) return;
    OnFreshRedPoint();
    int open = 0, last = 0;
    stages.GetMainLevelProgress(open, last);
    m_TxtGuanqiajindu->SetText(engine::Format("{0}/{1}", open, last));
}

// Kept apart from OnFreshButtons so that a change of tasks can update the dot without loading the
// models again.
void UIHallSelectLevelNodeWidget::OnFreshRedPoint() {
    m_LevelSelectRedPoint.CreateWidget(this, m_TransLevelSelectRedPoint,
                                       SystemMgr::Inst().IsRedPointSystem(SYSTEMTYPE_LEVELSELECT));
}

void UIHallSelectLevelNodeWidget::MoveSelection(int steps) {
    const int index = m_curLevelIndex + steps;
    // A step past either end is ignored and does not wrap around, so the index stays valid for
    // CurrentLevel.
    if (index < 0 || index >= std::ssize(m_LevelDataInfoList)) return;
    m_curLevelIndex = index;
    OnFreshLevelView();
}

void UIHallSelectLevelNodeWidget::OnClickBtnJumpAward() {
    // The position found is turned into a distance from the current one, so that the jump shares
    // the range check and redraw of MoveSelection: from index 3 to index 7 is a step of 4. An id
    // that is not in the list changes nothing.
    const auto found =
        std::ranges::find(m_LevelDataInfoList, m_canJumpBoxAwardLevelID, &LevelDataInfo::levelId);
    if (found != m_LevelDataInfoList.end())
        MoveSelection(static_cast<int>(found - m_LevelDataInfoList.begin()) - m_curLevelIndex);
}

void UIHallSelectLevelNodeWidget::OnClickBtnMonsterDesc() {
    // With an empty list there is no current stage whose id could be handed to the window.
    if (!m_LevelDataInfoList.empty())
        UIManager::Instance()->ShowWindow("UIHallMastersTips", CurrentLevel().levelId);
}

void UIHallSelectLevelNodeWidget::OnClickBtnStartGame() {
    // The lock is not tested here; StartLevel receives the whole entry, including bUnLock, just as
    // it does from the rows of the stage list.
    if (!m_LevelDataInfoList.empty()) UILevelHelper::StartLevel(CurrentLevel());
}
