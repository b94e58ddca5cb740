/*
 * Tracks the passes, their levels and the rewards claimed in each column. The login builds passes
 * and levels from the table, then Apply() puts the server's record on top; smaller notifications
 * later change single values. The state of a reward is not stored but worked out by StateOf() from
 * the flags and the current level, so queries, the red point and claims agree. Claims are marked
 * when the server answers, not when the request is sent, and each change is then announced to the
 * UI.
 */
#include "player/PassCardDataMgr.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Cards.h"
#include "net_messages/Login.h"
#include "player/Requests.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/lobby/GlobalParameters.h"
#include "texts/Claims.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Tasks.h"

using enum PassCardAwardState;
using enum MobaResDBMeta::PassCardType;
using PassRow = ResPassCardLvRewardExport;

namespace {

// Must equal the length of bRewardFlag and passCardUnLockFlag, which are indexed with column
// numbers checked against it.
constexpr int kColumns = 3;

// Progress needed from the first level to the last. With 30 levels and a table value of 100 there
// are 29 steps, so the result is 2900. Without a row, each step counts as 1. PASSCARD_LEVEL has no
// such price and returns the number of levels.
int TotalProgress(MobaResDBMeta::PassCardType type, int levels) {
    using enum MobaResDBMeta::GlobalParameterType;
    if (type == PASSCARD_LEVEL) return levels;
    const auto* row = RowOf<ResGlobalSystemParametersDescExport>(
        static_cast<int>(type == PASSCARD_GEM ? GLOBALPARAMETERE_PASSCARDUPRESUME_GEM
                                              : GLOBALPARAMETERE_PASSCARDUPRESUME_VIRGOR));
    return (row ? row->GetParameterValue(0) : 1) * (levels - 1);
}

// The order of the checks decides the answer when several apply. A claimed reward stays
// REWARD_FINISHED even if its column is locked, and a locked column reports LOCK even if the level
// is not reached either. An empty table slot is ERROR before anything else.
PassCardAwardState StateOf(const PassCardTypeRunTimeData& pass, const PassCardLvRunTimeData& level,
                           size_t column) {
    const ItemRewardExport& reward = level.passCardLvRewardExport->m_Rewards[column];
    if (reward.iItemID() <= 0 || reward.iItemNum() <= 0) return ERROR;
    if (level.bRewardFlag[column]) return REWARD_FINISHED;
    if (!pass.passCardUnLockFlag[column]) return LOCK;
    return pass.passCardCurLevel >= level.level ? CAN_REWARD : LEVEL_LIMIT;
}

/// True for a valid column number. Logs an error for any other.
bool IsValidColumn(int column) {
    if (column >= 0 && column < kColumns) return true;
    LogUtils::LogError("PassCardDataMgr: there is no column {0}", column);
    return false;
}

}  // namespace

void PassCardDataMgr::OnCreate() {
    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&PassCardDataMgr::OnS2cSyncPassCardProgress>(this);
    server.AddListener<&PassCardDataMgr::OnS2cSyncPassCardLevel>(this);
    server.AddListener<&PassCardDataMgr::OnS2cPassCardOneKeyAwardsRsp>(this);
    server.AddListener<&PassCardDataMgr::OnS2cPassCardAwardsRsp>(this);
    server.AddListener<&PassCardDataMgr::OnS2cPassCardReset>(this);
}

void PassCardDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    m_PassCardRunTimeDataDic.Clear();
    for (const PassRow* row : GameDataMgr::Instance()->GetGameDataList<PassRow>()) {
        const auto type = PassCardType{row->iPassCardType()};
        if (!m_PassCardRunTimeDataDic.ContainsKey(type)) m_PassCardRunTimeDataDic.Add(type, {});
        PassCardTypeRunTimeData& pass = m_PassCardRunTimeDataDic[type];
        // If two rows give the same level, the first one counts.
        if (pass.passCardLvRunTimeData.ContainsKey(row->iLevel())) continue;
        // Rows may come in any order, so the highest level is gathered as they are read.
        pass.passCardMaxLevel = std::max(pass.passCardMaxLevel, row->iLevel());
        pass.passCardLvRunTimeData.Add(
            row->iLevel(),
            std::make_shared<PassCardLvRunTimeData>(PassCardLvRunTimeData{row->iLevel(), {}, row}));
    }
    // Must follow the loop above: Apply() rejects a pass that has no entry yet, caps the level at
    // passCardMaxLevel and sets flags on the levels that exist.
    for (const proto::PassCard& card : rsp.Data->pass_card) Apply(card);
}

// Undoes the multiplication in TotalProgress(). With a total of 2900 and 30 levels, a step is 2900
// / 29 = 100, so a progress of 250 shows as 50 of 100, and the last level shows 100 of 100. Both
// the number of steps and the result are kept at 1 or more, so neither the division nor the
// remainder can meet a zero.
PassCardTypeRunTimeData::Progress PassCardTypeRunTimeData::GetLevelProgress() const {
    const int total = std::max(passCardTotleProgress / std::max(passCardMaxLevel - 1, 1), 1);
    return {passCardCurLevel >= passCardMaxLevel ? total : passCardCurProgress % total, total};
}

// Replaces the whole state of one pass, apart from what comes from the tables. A type without
// table rows is logged and ignored.
void PassCardDataMgr::Apply(const proto::PassCard& card) {
    const auto type = PassCardType{card.type};
    PassCardTypeRunTimeData* pass = m_PassCardRunTimeDataDic.Find(type);
    if (!pass) return LogUtils::LogError("PassCardDataMgr: there is no pass {0}", card.type);
    pass->passCardStartTime = card.time;
    // A level above the table is capped: 35 becomes 30 if the rows end at 30.
    pass->passCardCurLevel = std::min(card.level, pass->passCardMaxLevel);
    pass->passCardCurProgress = card.progress;
    pass->passCardTotleProgress = TotalProgress(type, pass->passCardMaxLevel);
    // When a new season begins, the record may leave out columns that are not bought yet.
    pass->passCardUnLockFlag = {};
    // The levels are changed in place, so anyone holding a Level pointer sees the new flags.
    for (const auto& [number, level] : pass->passCardLvRunTimeData) level->bRewardFlag = {};
    for (const proto::PassCardLevelData& column : card.level_data) {
        // Here card_level is a column, not a level. A bad one is skipped and the others still
        // apply.
        if (!IsValidColumn(column.card_level)) continue;
        const auto index = static_cast<size_t>(column.card_level);
        pass->passCardUnLockFlag[index] = column.active;
        // award_index lists the level numbers claimed in this column. With {1, 3}, levels 1 and 3
        // are marked as claimed and all others as unclaimed.
        for (const auto& [number, level] : pass->passCardLvRunTimeData)
            level->bRewardFlag[index] = std::ranges::count(column.award_index, number) > 0;
    }
}

// --- queries ---

const PassCardTypeRunTimeData* PassCardDataMgr::GetPassCardTypeRunTimeData(
    PassCardType type) const {
    return m_PassCardRunTimeDataDic.Find(type);
}

void PassCardDataMgr::GetPasscardRunTimeData(PassCardType type, std::vector<Level>& list) const {
    // Cleared first, so an unknown pass yields an empty list rather than the caller's old entries.
    list.clear();
    if (const PassCardTypeRunTimeData* pass = GetPassCardTypeRunTimeData(type))
        for (const auto& [number, level] : pass->passCardLvRunTimeData) list.push_back(level);
}

PassCardDataMgr::Level PassCardDataMgr::GetPassCardLvRunTimeData(PassCardType type,
                                                                 int level) const {
    const PassCardTypeRunTimeData* pass = GetPassCardTypeRunTimeData(type);
    const Level* found = pass ? pass->passCardLvRunTimeData.Find(level) : nullptr;
    return found ? *found : nullptr;
}

PassCardAwardState PassCardDataMgr::GetPassCardAwardState(PassCardType type, int level,
                                                          int rewardType) const {
    // A level is found only within an existing pass, so the pass pointer below cannot be null. The
    // column is checked after the level, and an unknown level therefore gives ERROR without a log
    // entry.
    const Level found = GetPassCardLvRunTimeData(type, level);
    return found && IsValidColumn(rewardType)
               ? StateOf(*GetPassCardTypeRunTimeData(type), *found, static_cast<size_t>(rewardType))
               : ERROR;
}

bool PassCardDataMgr::IsHasCanAwardPassCard(PassCardType type) const {
    const PassCardTypeRunTimeData* pass = GetPassCardTypeRunTimeData(type);
    if (!pass) return false;
    for (const auto& [number, level] : pass->passCardLvRunTimeData)
        for (size_t column = 0; column < kColumns; ++column)
            if (StateOf(*pass, *level, column) == CAN_REWARD) return true;
    return false;
}

bool PassCardDataMgr::IsVisiableRedpoint() const {
    return IsHasCanAwardPassCard(PASSCARD_VIRGER) || IsHasCanAwardPassCard(PASSCARD_GEM) ||
           IsHasCanAwardPassCard(PASSCARD_LEVEL);
}

// --- claiming ---

void PassCardDataMgr::OnGetPassCardAwards(PassCardType type, int awardLevel, int level,
                                          bool bVisiableTips) {
    // Mind the order of the arguments: the column comes last here, but before the level in the
    // request.
    const PassCardAwardState state = GetPassCardAwardState(type, level, awardLevel);
    if (state == CAN_REWARD) return OnC2sPassCardAwardsReq(type, awardLevel, level);
    if (!bVisiableTips) return;
    UICommonTips::Show(state == LOCK              ? Texts::RewardIsLocked
                       : state == LEVEL_LIMIT     ? Texts::LevelNotReached
                       : state == REWARD_FINISHED ? Texts::WasClaimedBefore
                                                  : Texts::NoSuchReward);
}

// Sends without looking at the state of the reward; OnGetPassCardAwards() does that check. No flag
// changes until the answer arrives.
void PassCardDataMgr::OnC2sPassCardAwardsReq(PassCardType type, int cardLevel, int level) {
    proto::C2sPassCardAwardsReq request;
    request.type = static_cast<int32_t>(type);
    request.card_level = cardLevel;
    request.level = level;
    Requests::Send(request);
}

void PassCardDataMgr::OnS2cPassCardAwardsRsp(const proto::S2cPassCardAwardsRsp& rsp) {
    // Done before the early return, so the request counts as answered even if the answer names an
    // unknown level or column.
    Requests::MarkAnswered<proto::C2sPassCardAwardsReq>();
    const auto type = PassCardType{rsp.type};
    const Level level = GetPassCardLvRunTimeData(type, rsp.level);
    if (!level || !IsValidColumn(rsp.card_level)) return;
    level->bRewardFlag[static_cast<size_t>(rsp.card_level)] = true;
    UIManager::PostMessage(UIMsgIDDef::ON_PASSCARD_GETREWARD, type, rsp.level);
}

void PassCardDataMgr::OnC2sPassCardOneKeyAwardsReq(PassCardType type) {
    proto::C2sPassCardOneKeyAwardsReq request;
    request.type = static_cast<int32_t>(type);
    Requests::Send(request);
}

void PassCardDataMgr::OnS2cPassCardOneKeyAwardsRsp(const proto::S2cPassCardOneKeyAwardsRsp& rsp) {
    Requests::MarkAnswered<proto::C2sPassCardOneKeyAwardsReq>();
    const auto type = PassCardType{rsp.type};
    const PassCardTypeRunTimeData* pass = GetPassCardTypeRunTimeData(type);
    if (!pass) return;
    // Only the pass type is read from the answer, so the claimed rewards are worked out here. At
    // level 5 with just column 0 unlocked, its unclaimed rewards of levels 1 to 5 are marked;
    // level 6 and the locked columns stay as they are.
    for (const auto& [number, level] : pass->passCardLvRunTimeData)
        for (size_t column = 0; column < kColumns; ++column)
            if (StateOf(*pass, *level, column) == CAN_REWARD) level->bRewardFlag[column] = true;
    UIManager::PostMessage(UIMsgIDDef::ON_PASSCARD_EKEYGETREWARD, type);
}

// --- notifications ---

void PassCardDataMgr::OnS2cSyncPassCardProgress(const proto::S2cSyncPassCardProgress& notify) {
    const auto type = PassCardType{notify.type};
    // The total is left alone because it depends on the tables, not on the player's progress.
    if (PassCardTypeRunTimeData* pass = m_PassCardRunTimeDataDic.Find(type)) {
        pass->passCardCurProgress = notify.progress;
        pass->passCardCurLevel = std::min(notify.level, pass->passCardMaxLevel);
    }
    UIManager::PostMessage(UIMsgIDDef::ON_PASSCARD_SYNCLEVELANDPROGRESS, type);
}

void PassCardDataMgr::OnS2cSyncPassCardLevel(const proto::S2cSyncPassCardLevel& notify) {
    const auto type = PassCardType{notify.type};
    PassCardTypeRunTimeData* pass = m_PassCardRunTimeDataDic.Find(type);
    // Once the column is unlocked, its unclaimed rewards turn from LOCK into CAN_REWARD or
    // LEVEL_LIMIT at the next query, with nothing else to update.
    if (pass && IsValidColumn(notify.card_level))
        pass->passCardUnLockFlag[static_cast<size_t>(notify.card_level)] = notify.active;
    UIManager::PostMessage(UIMsgIDDef::ON_PASSCARD_SYNCLEVELLOCK, type);
}

void PassCardDataMgr::OnS2cPassCardReset(const proto::S2cPassCardReset& notify) {
    if (!notify.pass_card) return;
    // Goes through the same full replacement as the login, so claims and unlocked columns that the
    // new record leaves out are dropped.
    Apply(*notify.pass_card);
    UIManager::PostMessage(UIMsgIDDef::ON_PASSCARD_RESETDATA, PassCardType{notify.pass_card->type});
}
