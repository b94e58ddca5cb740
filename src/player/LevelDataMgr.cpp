/*
 * Holds the state of the main stages: unlocked or not, stars earned, and the state of each reward
 * box. The map is built from the stage table at login and then overlaid with the server's data;
 * later updates change single entries. Queries walk the map in ascending order of id, which lets
 * the last match stand for the highest stage. The rest sends the requests for sweeping, opening
 * boxes and doubling rewards, and handles their answers.
 */
#include "player/LevelDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Items.h"
#include "net_messages/Login.h"
#include "net_messages/Stage.h"
#include "player/AccountDataMgr.h"
#include "player/Awards.h"
#include "player/MatchDataMgr.h"
#include "player/MonthCardDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "player/SystemMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/ParameterOf.h"
#include "tables/RowOf.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Economy.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Stages.h"

using MobaResDBMeta::MoneyType;
using StageRow = ResLevelDataDescExport;

namespace {

constexpr int kAllStars = 3;

LevelDataInfo NewStage(const StageRow& row) {
    using Award = const PassLevelAwardDescExport* (StageRow::*)(int) const;
    // The position is the box's index, shared with the server's claim flags and with the items in
    // OnC2sZelvoRequestRewardReq(). Another box in levelAwardInfo needs another getter here.
    constexpr Award kBoxes[] = {&StageRow::GetSuccessPassLevelAward,
                                &StageRow::GetAward50HpPercentPassLevel,
                                &StageRow::GetAward100HpPercentPassLevel};
    LevelDataInfo stage;
    stage.levelId = row.iLevelID();
    for (size_t box = 0; box < stage.levelAwardInfo.size(); ++box) {
        const Award awardOf = kBoxes[box];
        // Stops at the first null entry. Entries without an id or an amount are skipped, but those
        // after them are still read.
        for (int i = 0; const auto* award = (row.*awardOf)(i); ++i)
            if (award->iAwardID() > 0 && award->iAwardNum() > 0)
                stage.levelAwardInfo[box].levelAwardList.push_back(
                    {award->iAwardID(), award->iAwardNum()});
    }
    return stage;
}

bool IsMain(const proto::all_level_info& stages) {
    return stages.stage_type == static_cast<int32_t>(LevelDataMgr::BattleLevelType::LEVEL_MAIN);
}

}  // namespace

void LevelDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&LevelDataMgr::OnS2cZelvoLevelRequestRewardRsp>(this);
    server.AddListener<&LevelDataMgr::OnS2cStageQuickPassRsp>(this);
    server.AddListener<&LevelDataMgr::OnS2cSyncDoubleAwardTimes>(this);
    server.AddListener<&LevelDataMgr::OnS2cDoubleStageAward>(this);
}

void LevelDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    OnInitLevelDataDic(*rsp.Data);
    for (const proto::all_level_info& stages : rsp.Data->game_level)
        if (IsMain(stages)) m_useLevelDoubleRewardCnt = stages.double_award_times;
}

void LevelDataMgr::OnInitLevelDataDic(const proto::PlayerData& data) {
    // The table comes first, because UpdateLevelInfo() ignores a stage that is not in the map.
    m_levelDataDic.clear();
    for (const StageRow* row : GameDataMgr::Instance()->GetGameDataList<StageRow>())
        m_levelDataDic.emplace(row->iLevelID(), NewStage(*row));
    for (const proto::all_level_info& stages : data.game_level)
        if (IsMain(stages))
            for (const proto::level_info& stage : stages.level_info) UpdateLevelInfo(stage, true);
}

void LevelDataMgr::UpdateLevelInfo(const proto::level_info& levelInfo, bool bInit) {
    // Taken before the stars change, so that UnlockSystemByBattleLevel() receives the progress
    // from before this update.
    const int lastPassed = GetMaxPassLevelID();
    LevelDataInfo* stage = Find(levelInfo.cur_level_id);
    if (!stage) return;
    stage->bUnLock = !levelInfo.locked;
    // Stars never go down: a stage with 3 stars keeps them when a later result brings 2.
    stage->starNum = std::max(stage->starNum, levelInfo.starts_num);
    const auto& claimed = levelInfo.reward_request_index_flag;
    // Box i needs i + 1 stars unless it is already claimed. With 2 stars, boxes 0 and 1 can be
    // claimed and box 2 cannot. Boxes for which the server sent no flag keep their state.
    for (size_t box = 0; box < std::min(claimed.size(), stage->levelAwardInfo.size()); ++box)
        stage->levelAwardInfo[box].awardState = claimed[box] ? AwardState::has_get
                                                : stage->starNum > static_cast<int>(box)
                                                    ? AwardState::can_get
                                                    : AwardState::forbit_get;
    // Skipped while the login data is loaded, since those stages were passed earlier and are not
    // new progress.
    if (!bInit) SystemMgr::Inst().UnlockSystemByBattleLevel(lastPassed, levelInfo.cur_level_id);
}

void LevelDataMgr::NewUnLockLevel(int newLevelID) {
    if (LevelDataInfo* stage = Find(newLevelID)) stage->bUnLock = true;
}

void LevelDataMgr::lockLevelInfoByGm(int levelID) {
    // Unlocks a stage as if the one before it had just been passed: for 5, stage 5 opens and stage
    // 4 gets three stars. The old progress must be read before those stars are set.
    const int lastPassed = GetMaxPassLevelID();
    NewUnLockLevel(levelID);
    if (LevelDataInfo* passed = Find(levelID - 1)) {
        passed->starNum = kAllStars;
        // Boxes already claimed stay claimed; the others can be claimed now.
        for (LevelAwardInfo& box : passed->levelAwardInfo)
            if (box.awardState != AwardState::has_get) box.awardState = AwardState::can_get;
    }
    UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_LEVEL_CHANGE);
    SystemMgr::Inst().UnlockSystemByBattleLevel(lastPassed, levelID - 1);
}

// --- queries ---

const LevelDataInfo* LevelDataMgr::GetLevelDataByID(int id) const {
    const auto stage = m_levelDataDic.find(id);
    return stage == m_levelDataDic.end() ? nullptr : &stage->second;
}

LevelDataInfo* LevelDataMgr::Find(int id) {
    // The cast is sound because this method is not const, so the map it searches can be modified.
    return const_cast<LevelDataInfo*>(GetLevelDataByID(id));
}

bool LevelDataMgr::IsUnLockLevel(int id) const {
    const LevelDataInfo* stage = GetLevelDataByID(id);
    return stage && stage->bUnLock;
}

bool LevelDataMgr::IsPassLevel(int id) const {
    const LevelDataInfo* stage = GetLevelDataByID(id);
    // One star is enough to count as passed.
    return stage && stage->starNum > 0;
}

int LevelDataMgr::GetMaxPassLevelID() const {
    // Stays 0 when no stage is passed, which IsCanLevelMopUp() takes as "none". Gaps do not
    // matter: with 1, 2 and 5 passed, the result is 5.
    int last = 0;
    for (const auto& [id, stage] : m_levelDataDic)
        if (stage.starNum > 0) last = id;
    return last;
}

int LevelDataMgr::GetMaxUnLockLevelID() const {
    int last = 0;
    for (const auto& [id, stage] : m_levelDataDic)
        if (stage.bUnLock) last = id;
    return last;
}

void LevelDataMgr::GetMainLevelDataList(std::vector<LevelDataInfo>& list) const {
    list.clear();
    for (const auto& [id, stage] : m_levelDataDic) list.push_back(stage);
}

void LevelDataMgr::GetMainLevelProgress(int& maxUnlockLevel, int& maxLevel) const {
    maxUnlockLevel = GetMaxUnLockLevelID();
    maxLevel = m_levelDataDic.empty() ? 0 : m_levelDataDic.rbegin()->first;
}

bool LevelDataMgr::IsCanJumpLevelReward(int curLevelId, int& targetJumpLevelId) const {
    // Set first, so that the target is -1 whenever the result is false.
    targetJumpLevelId = -1;
    for (const auto& [id, stage] : m_levelDataDic) {
        // Only stages before the current one count, and the lowest wins: at stage 5, with boxes
        // waiting in 3 and 4, the target is 3.
        if (id < 1 || id >= curLevelId) continue;
        const bool hasBox = std::ranges::any_of(stage.levelAwardInfo, [](const auto& box) {
            return box.awardState == AwardState::can_get;
        });
        if (!hasBox) continue;
        targetJumpLevelId = id;
        return true;
    }
    return false;
}

int LevelDataMgr::GetResumeVigorByLevel(int levelId) {
    if (const auto* stage = RowOf<StageRow>(levelId)) return stage->iVigourConsume();
    LogUtils::LogError("dataDesc is null !!!");
    return 0;
}

// --- sweeping ---

bool LevelDataMgr::IsCanLevelMopUp(bool bAD, LevelMopUpCode& code) const {
    // Sets the reason and returns false, so that each check can refuse in one expression. When
    // sweeping is allowed, `code` is left untouched.
    const auto refuse = [&code](LevelMopUpCode reason) {
        code = reason;
        return false;
    };
    const int passed = GetMaxPassLevelID();
    if (!passed) return refuse(LevelMopUpCode::NOCLEARANCE);

    constexpr auto kMain = BattleLevelType::LEVEL_MAIN;
    const auto& account = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    // This right lifts the limit on the number of sweeps, for both kinds, but the vigor check
    // below still applies.
    const bool isUnlimited = PlayerDataMgr::GetDataMgr<MonthCardDataMgr>()->IsHasMonthAuthority(
        MonthCardDataMgr::Authority::AURHORITY_NOLIMITMOPUP);
    const int left = bAD ? account.GetMaxAdMopUpCnt(kMain) - account.GetCurAdMopUpCnt(kMain)
                         : account.GetMaxMopUpCnt(kMain) - account.GetCurMopUpCnt(kMain);
    if (!isUnlimited && left <= 0)
        return refuse(bAD ? LevelMopUpCode::NOADMOPUPCNT : LevelMopUpCode::NOMOPUPCNT);

    const int vigor = UIMainContext::GetMoney(MoneyType::MONEYTYPE_PASSCARD_VIGOR);
    // The cost is that of the highest passed stage. Having exactly that much is enough; refuse()
    // runs only when the comparison fails.
    return vigor >= GetResumeVigorByLevel(passed) || refuse(LevelMopUpCode::NOVIGER);
}

void LevelDataMgr::OnC2sStateQuickPassReq(bool isAd, int cnt, BattleLevelType stage_type) {
    if (Requests::MustWait<proto::C2sStageQuickPassReq>()) return;
    proto::C2sStageQuickPassReq request;
    request.is_ad = isAd;
    // A sweep for an ad counts once, whatever `cnt` says.
    request.times = isAd ? 1 : cnt;
    request.stage_type = static_cast<int32_t>(stage_type);
    Requests::Send(request);
}

void LevelDataMgr::OnS2cStageQuickPassRsp(const proto::S2cStageQuickPassResp& rsp) {
    // Settles the request only; no stage data changes here.
    Requests::CheckReply<proto::C2sStageQuickPassReq>(rsp);
}

// --- boxes ---

void LevelDataMgr::OnC2sZelvoRequestRewardReq(int levelId) {
    proto::C2sZelvoRequestLevelRewardReq request;
    request.reward_level_id = levelId;
    // If the request is not sent, no box may be opened on the screen.
    if (!Requests::Send(request)) return;
    // All earned boxes are opened together. The last call of OpenBox() counts, so the window shows
    // the best one.
    constexpr int kBoxes[] = {Ids::Items::CopperBox, Ids::Items::SilverBox, Ids::Items::ShellBox};
    // Reads the box states now, because the answer sets them to has_get and the earned boxes could
    // then no longer be told apart.
    const LevelDataInfo* stage = GetLevelDataByID(levelId);
    for (size_t i = 0; stage && i < std::size(kBoxes); ++i)
        if (stage->levelAwardInfo[i].awardState == AwardState::can_get)
            OpenBox<proto::C2sZelvoRequestLevelRewardReq>(kBoxes[i]);
}

void LevelDataMgr::OnS2cZelvoLevelRequestRewardRsp(
    const proto::S2cZelvoRequestLevelRewardResp& rsp) {
    if (!Requests::CheckReply<proto::C2sZelvoRequestLevelRewardReq>(rsp)) return;
    LevelDataInfo* stage = Find(rsp.reward_level_id);
    if (!stage) return;
    // The indexes start at 0. The cast makes a negative one too large, so it is skipped like any
    // other unknown box.
    for (const int32_t box : rsp.reward_index)
        if (static_cast<size_t>(box) < stage->levelAwardInfo.size())
            stage->levelAwardInfo[static_cast<size_t>(box)].awardState = AwardState::has_get;
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_LEVEL_REWARD);
}

// --- doubling rewards ---

void LevelDataMgr::OnC2sDoubleStageAwardReq() {
    Requests::Send(proto::C2sDoubleStageAwardReq());
}

int LevelDataMgr::GetMaxLevelDoubleRewardCnt() {
    return ParameterOf(MobaResDBMeta::GlobalParameterType::GLOBALPARAMETERE_SETTLE_DOUBLEAWARD_CNT);
}

int LevelDataMgr::GetLeftLevelDoubleRewardCnt() const {
    // Never negative, even if the server's count exceeds the limit in the table: a limit of 3 with
    // 4 used gives 0.
    return std::max(0, GetMaxLevelDoubleRewardCnt() - m_useLevelDoubleRewardCnt);
}

void LevelDataMgr::OnS2cSyncDoubleAwardTimes(const proto::S2cSyncDoubleAwardTimes& notify) {
    // The server sends the total used so far, so it replaces the count and is not added to it.
    m_useLevelDoubleRewardCnt = notify.double_award_times;
    UIManager::PostMessage(UIMsgIDDef::ON_SETTLEDOUBLEREWARDCNTUPDATE_NOTIFY);
}

// Does not touch the number of doublings used; that arrives through OnS2cSyncDoubleAwardTimes().
// The request is marked as answered before `ok` is tested, so a refusal ends the wait as well.
void LevelDataMgr::OnS2cDoubleStageAward(const proto::S2cDoubleStageAwardResp& rsp) {
    // If the server repeats its answer, the result must not show four times the rewards.
    if (Requests::MarkAnswered<proto::C2sDoubleStageAwardReq>() && rsp.ok)
        PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnDoubleStageAward();
}
