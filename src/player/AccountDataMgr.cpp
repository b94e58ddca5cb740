/*
 * Copies the account part of the login reply into members, keeps them current from server messages
 * and sends the player's account requests. OnCreate() connects the listeners, OnInit() sets the
 * starting values, and later handlers overwrite single values and often post a message so that
 * windows refresh. Some requests go through Requests::Send(), and their handlers close them with
 * CheckReply() or MarkAnswered(); the others go straight to NetMgr without such a pairing. Sweep
 * counts, gift bags and vigor have their own setters, which the login and the notifications share
 * where both deliver the value.
 */
#include "player/AccountDataMgr.h"

#include <algorithm>

#include "engine_core/Clock.h"
#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "net/NetRecvLogicMsgHandler.h"
#include "net_messages/Cards.h"
#include "net_messages/Heroes.h"
#include "net_messages/Items.h"
#include "net_messages/Login.h"
#include "net_messages/Stage.h"
#include "net_messages/Tasks.h"
#include "platform/SDKMgr.h"
#include "player/HalidomDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/Requests.h"
#include "player/SkillUpgradeDataMgr.h"
#include "player/SystemMgr.h"
#include "session/AppSettings.h"
#include "session/UIMainContext.h"
#include "tables/ParameterOf.h"
#include "tables/RowOf.h"
#include "tables/growth/GiftBags.h"
#include "texts/Lobby.h"
#include "texts/Login.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Stages.h"

using MobaResDBMeta::DiscountGiftBagType;
using MobaResDBMeta::GlobalParameterType;

namespace {

// Works for any reply with `ok` and `reason`. Success stays silent, so a handler that has nothing
// to store can consist of this call alone.
template <class Rsp>
void ShowRefusal(const Rsp& rsp) {
    if (!rsp.ok) UICommonTips::ShowServerErrror(rsp.reason);
}

// Copies the level and the awards into a tip and puts it in the queue instead of opening a window
// directly, so it takes its turn among other tips.
void ShowLevelUp(const proto::S2cLevelUp& levelUp) {
    TipsParam tips{.tipsType = TipsType::TIPS_PLAYERUP, .tipsPath = "UILevelUp"};
    tips.levelUpParam.level = levelUp.level;
    for (const proto::AwardData& award : levelUp.awards)
        tips.levelUpParam.awardDataList.push_back(
            {.awardID = award.award_id, .awardNum = award.award_num});
    UIManager::Instance()->GetUITipsQueueMgr()->Enqueue(std::move(tips));
}

void ShowBox(int key) {
    UIMessageBox::Show(UIManager::Instance()->GetLanguageByKey(key),
                       MessageBoxType::MESSAGEBOXTYPE_CONFIRM);
}

}  // namespace

void AccountDataMgr::OnCreate() {
    AccountProfile::OnCreate();
    // Lets AppSettings trigger the sending of settings without knowing this class. The callback
    // holds `this`, so OnDestroy() has to remove it again.
    AppSettings::SendServerSetting =
        engine::Callback<void()>::Of<&AccountDataMgr::OnC2sModifyGameSettingReq>(this);

    NetRecvLogicMsgHandler& server = *NetMgr::Instance()->GetNetRecvLogicMsgHandler();
    server.AddListener<&AccountDataMgr::OnS2cLevelUp>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncMaxPhysicalStrength>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncQuickPassTimes>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncDoubleExpTimeNotify>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncDoubleMoneyTimeNotify>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncDoubleDustTimeNotify>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncDoubleExpNumNotify>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncDoubleMoneyNumNotify>(this);
    server.AddListener<&AccountDataMgr::OnS2cUseDoubleCardRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cBmSendSmsRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cSyncSwitchNotify>(this);
    server.AddListener<&AccountDataMgr::OnS2cHallCommandRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cModifyGameSettingRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cUpdateActivityFlagRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cSetDailyReddotsRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cShowStatusNotify>(this);
    server.AddListener<&AccountDataMgr::OnS2cVersionCheckNotifyRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cViewUnlockModeRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cGetEvaluationAwardRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cExchangeCdkRsp>(this);
    server.AddListener<&AccountDataMgr::OnS2cRenameRsp>(this);
}

void AccountDataMgr::OnDestroy() {
    // AppSettings::SendServerSetting is static and outlives this object; a callback left behind
    // would call a destroyed manager.
    AppSettings::SendServerSetting = {};
}

// --- logging in ---

void AccountDataMgr::OnInit(const proto::S2cLoginRsp& rsp) {
    AccountProfile::OnInit(rsp);
    const proto::PlayerData& data = *rsp.Data;
    AccountInfo& info = m_accountInfo;
    info.iEvalRewardFlag = data.eval_award_flag;
    info.m_IsHaveShowActivityTips = data.activity_flag;
    info.m_IsShareGame = data.share_flag;
    info.m_RedPoint = data.daily_reddots;
    info.m_BeginSeason = data.begin_season;
    info.m_Unlock1V1 = data.unlock_1v1;
    info.m_nextTime = data.next_bm_time;
    info.m_UnOpenCardType = data.cardbag_src;
    info.m_DoubleExpTime = data.double_exp_time;
    info.m_DoubleMoneyTime = data.double_money_time;
    info.m_DoubleExpNum = data.double_exp_win_num;
    info.m_DoubleMoneyNum = data.double_money_win_num;
    FillRaffle(data);
    SetDiscountGiftBag(*data.shop_card_data);

    m_SendFriendTimes = data.send_count;
    m_RenameLeftCD = data.left_rename_cd;
    // Goes through the setter because the server may send 0, which selects the value from the
    // parameter table.
    SetMaxVigorValue(data.max_strenth);
    m_VigorRestoreTimeInterval =
        ParameterOf(GlobalParameterType::GLOBALPARAMETERE_VIGOR_RESTORE_VALUE);
    // SetCurMopUpCnt() writes just the stage types that the server lists. A type missing from the
    // list would keep its old count without this reset.
    for (MopUpInfo& mopUp : m_MopUpInfos) mopUp.curMopUpCnt = 0;  // may be another account's
    SetCurMopUpCnt(data.quick_pass_times, data.ad_quick_pass_times);
    SetMaxMopUpCnt();
}

// Picks one free time and one draw count out of the lists for the different lotteries. Both
// results get a default first, so a missing entry leaves a time of 0 and 5 draws.
void AccountDataMgr::FillRaffle(const proto::PlayerData& data) {
    constexpr int kFreeLottery = 2, kCardLottery = 7;
    constexpr int kDraws = 5;
    m_accountInfo.m_RaffleNextTime = 0;
    for (const proto::LotteryFreeTime& lottery : data.lottery_free_next_time)
        if (lottery.lid == kFreeLottery) m_accountInfo.m_RaffleNextTime = lottery.free_time;
    m_accountInfo.m_RaffleNum = kDraws;
    // Subtracts the entry from the 5 draws: a `num` of 2 gives 3, and 5 gives 0.
    for (const proto::LotteryLeftNum& lottery : data.lottery_war_card_left_num)
        if (lottery.lid == kCardLottery) m_accountInfo.m_RaffleNum = kDraws - lottery.num;
}

// --- vigor ---

void AccountDataMgr::SetMaxVigorValue(int32_t vigorValue) {
    // A value of 0 means that the server sets no maximum of its own: 120 stays 120, while 0
    // becomes the table's value.
    m_MaxVigorValue = vigorValue
                          ? vigorValue
                          : ParameterOf(GlobalParameterType::GLOBALPARAMETERE_MAX_VIGOR_VALUE);
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_PLAYER_MAXVIGOR);
}

void AccountDataMgr::OnS2cSyncMaxPhysicalStrength(const proto::S2cSyncMaxPhysicalStrength& notify) {
    // The setter already posts ON_FRESH_PLAYER_MAXVIGOR, as it does at login. The message below is
    // an additional one for a change during play.
    SetMaxVigorValue(notify.max_strenth);
    UIManager::PostMessage(UIMsgIDDef::UI_MAXVIRGOR_CHANG);
}

// --- passing stages without playing them ---

const MopUpInfo& AccountDataMgr::Find(BattleLevelType type) const {
    // Static, because the method returns a reference that has to stay valid after the call. An
    // unknown type thus yields the defaults of MopUpInfo instead of a null that callers would have
    // to check.
    static const MopUpInfo kNone;
    const auto found = std::ranges::find(m_MopUpInfos, type, &MopUpInfo::type);
    return found == m_MopUpInfos.end() ? kNone : *found;
}

void AccountDataMgr::SetMaxMopUpCnt() {
    // The binding needs exactly two entries, so adding a third stops this from compiling. The
    // order matters too: the main stages come first, and SetCurMopUpCnt() relies on that when it
    // writes the ad count to entry 0.
    auto& [main, abyss] = m_MopUpInfos;
    main.maxMopUpCnt = ParameterOf(GlobalParameterType::GLOBALPARAMETERE_MOPUPCNT, 0);
    // The same parameter holds both limits for the main stages: index 1 is the one for sweeps
    // gained by ads.
    main.maxAdMopUpCnt = ParameterOf(GlobalParameterType::GLOBALPARAMETERE_MOPUPCNT, 1);
    abyss.maxMopUpCnt = ParameterOf(GlobalParameterType::GLOBALPARAMETERE_ABYSSMOPUPCNT);
}

// Takes over the used sweeps by stage type. Entries with a type that m_MopUpInfos does not have
// are ignored, and types that `info` leaves out keep their count, so callers that need a full
// reset must set zeros first.
void AccountDataMgr::SetCurMopUpCnt(const std::vector<proto::QuickPassTime>& info, int32_t adCnt) {
    for (const proto::QuickPassTime& used : info)
        for (MopUpInfo& mopUp : m_MopUpInfos)
            if (static_cast<int32_t>(mopUp.type) == used.stage_type) mopUp.curMopUpCnt = used.times;
    // Unlike the counts above, this one is written on every call, even when it is 0.
    m_MopUpInfos[0].curAdMopUpCnt = adCnt;
}

void AccountDataMgr::OnS2cSyncQuickPassTimes(const proto::S2cSyncQuickPassTimes& notify) {
    // Some servers answer a successful sweep with this message only.
    Requests::MarkAnswered<proto::C2sStageQuickPassReq>();
    // When a new day begins, some servers send no counts at all instead of zeros.
    if (notify.quick_pass_times.empty() && notify.ad_quick_pass_times == 0)
        for (MopUpInfo& mopUp : m_MopUpInfos) mopUp.curMopUpCnt = 0;
    // After the reset above the list is empty, so this leaves the zeros alone and sets the ad
    // count to 0. In other cases it updates the listed types.
    SetCurMopUpCnt(notify.quick_pass_times, notify.ad_quick_pass_times);
    UIManager::PostMessage(UIMsgIDDef::ON_MOPUP_SUCCESS);
}

// --- gift bags ---

void AccountDataMgr::SetDiscountGiftBag(const proto::ShopCardInfo& shop) {
    // The server sends the full selection, so the old lists go first; otherwise a second login
    // would add the same bags again.
    for (GiftBags* bags : {&m_NewGuideGiftBag, &m_DiscountGiftBag, &m_LimitGiftBag}) bags->clear();
    for (const proto::DiscountGiftBagInfo& bag : shop.discount_gift_bag) {
        const auto* row = RowOf<ResDiscountGiftBagExport>(bag.id);
        // Without a table row the type is unknown, so the bag cannot be sorted into a list.
        if (!row) continue;
        // A bag of a type not named here ends up in none of the lists.
        switch (static_cast<DiscountGiftBagType>(row->iBagType())) {
            case DiscountGiftBagType::DiscountGiftBagType_NewLogin:
                m_NewGuideGiftBag.push_back(bag);
                break;
            case DiscountGiftBagType::DiscountGiftBagType_RankDiscount:
                m_DiscountGiftBag.push_back(bag);
                break;
            case DiscountGiftBagType::DiscountGiftBagType_LimitDiscount:
                m_LimitGiftBag.push_back(bag);
                break;
        }
    }
}

// True if at least one bag can still be bought. With a limit of 2, a bag bought once counts and a
// bag bought twice does not; an empty list or a bag without a table row gives false.
bool AccountDataMgr::IsHaveDiscountBag(const GiftBags& bags) {
    return std::ranges::any_of(bags, [](const proto::DiscountGiftBagInfo& bag) {
        const auto* row = RowOf<ResDiscountGiftBagExport>(bag.id);
        return row && bag.purchase_num < row->iLimitCount();
    });
}

// --- cards that double battle rewards ---

void AccountDataMgr::OnC2sUseDoubleCardReq(int tid, int num) {
    proto::C2sUseDoubleCardReq request;
    request.tid = tid;
    request.num = num;
    Requests::Send(request);
}

void AccountDataMgr::OnS2cUseDoubleCardRsp(const proto::S2cUseDoubleCardRsp& rsp) {
    // Comes before the check of `ok`, so that a refused request is marked as answered too. The
    // refusal itself shows no message here.
    Requests::MarkAnswered<proto::C2sUseDoubleCardReq>();
    if (rsp.ok) UIManager::PostMessage(UIMsgIDDef::ON_USE_DOUBLECARD_SUCCESS, rsp.tid, rsp.num);
}

void AccountDataMgr::OnS2cSyncDoubleExpTimeNotify(const proto::S2cSyncDoubleExpTimeNotify& notify) {
    // Posts no message, unlike the money and dust times below, so a window sees the new time when
    // it next reads the account info.
    m_accountInfo.m_DoubleExpTime = notify.double_exp_time;
}

void AccountDataMgr::OnS2cSyncDoubleMoneyTimeNotify(
    const proto::S2cSyncDoubleMoneyTimeNotify& notify) {
    m_accountInfo.m_DoubleMoneyTime = notify.double_money_time;
    // There is no message for the time itself; the one for changed items makes its listeners
    // refresh.
    UIManager::PostMessage(UIMsgIDDef::ON_S2C_SYNC_ITEMDATA_NOTIFY);
}

void AccountDataMgr::OnS2cSyncDoubleDustTimeNotify(
    const proto::S2cSyncDoubleDustTimeNotify& notify) {
    m_accountInfo.m_DoubleDustTime = notify.double_dust_time;
    UIManager::PostMessage(UIMsgIDDef::ON_S2C_SYNC_ITEMDATA_NOTIFY);
}

void AccountDataMgr::OnS2cSyncDoubleExpNumNotify(
    const proto::S2cSyncDoubleExpWinNumNotify& notify) {
    m_accountInfo.m_DoubleExpNum = notify.double_exp_win_num;
}

void AccountDataMgr::OnS2cSyncDoubleMoneyNumNotify(
    const proto::S2cSyncDoubleMoneyWinNumNotify& notify) {
    m_accountInfo.m_DoubleMoneyNum = notify.double_money_win_num;
}

// --- the level ---

void AccountDataMgr::OnS2cLevelUp(const proto::S2cLevelUp& levelUp) {
    // Stores the new level before the calls below, so that whatever reads playerLevel during them
    // finds it. The old level is kept for UnlockSystemByPlayerLevel(): a jump from 9 to 11 arrives
    // there as both numbers, so the levels between are not lost.
    const int lastLevel = std::exchange(UIMainContext::playerLevel, levelUp.level);
    PlayerDataMgr::GetDataMgr<HalidomDataMgr>()->UpdateUnLockHalidoms();
    PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->UpdateUnLockSkills(true);
    UIManager::PostMessage(UIMsgIDDef::Net_S2cLevelUp);
    SDKMgr::Inst().updateRole();
    // Without awards no tip is queued, but the message and the unlocking around this line still
    // happen.
    if (!levelUp.awards.empty()) ShowLevelUp(levelUp);
    SystemMgr::Inst().UnlockSystemByPlayerLevel(lastLevel, levelUp.level);
}

// --- settings ---

void AccountDataMgr::OnC2sModifyGameSettingReq() {
    proto::C2sModifyGameSettingReq request;
    // Reads the settings at the moment of sending, so the request carries the current state and
    // not a single change.
    request.settings = AppSettings::GetServerSetting();
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::OnS2cModifyGameSettingRsp(const proto::S2cModifyGameSettingRsp& rsp) {
    ShowRefusal(rsp);
}

// --- rating the game ---

void AccountDataMgr::OnC2sGetEvaluationAwardReq() {
    // Sends nothing once the reward is marked as received, so repeated calls do no harm.
    if (!IsEvalRewardGet()) Requests::Send(proto::C2sGetEvaluationAwardReq());
}

void AccountDataMgr::OnS2cGetEvaluationAwardRsp(const proto::S2cGetEvaluationAwardRsp& rsp) {
    // Sets the flag here at once; otherwise it would change with the next login at the earliest,
    // when OnInit() reads it from the player data.
    if (Requests::CheckReply<proto::C2sGetEvaluationAwardReq>(rsp))
        m_accountInfo.iEvalRewardFlag = 1;
}

// --- binding a phone ---

void AccountDataMgr::UsePhoneNum(std::string num) {
    // First step of binding: asks for a code by SMS. The number is not stored here, so the caller
    // has to pass it again to UseVerifyNum().
    proto::C2sBmSendSmsReq request;
    request.mobile_num = std::move(num);
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::UseVerifyNum(std::string num, std::string code) {
    proto::C2sBmUpdateReq request;
    request.mobile_num = std::move(num);
    request.sms_code = std::move(code);
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::UpdatePhoneNum() {
    NetMgr::PacketAndSendLogic(proto::C2sBmQueryReq());
}

void AccountDataMgr::OnS2cBmSendSmsRsp(const proto::S2cBmSendSmsRsp& rsp) {
    // Both outcomes show a box, because the player is waiting for the code and has to know whether
    // to try again.
    ShowBox(rsp.ok ? Texts::CodeIsOnItsWay : Texts::CodeWasNotSent);
}

// --- other requests ---

void AccountDataMgr::OnExchangeCdkReq(std::string cdkStr) {
    proto::C2sExchangeCdkReq request;
    request.cdk_str = std::move(cdkStr);
    Requests::Send(request);
}

void AccountDataMgr::OnS2cExchangeCdkRsp(const proto::S2cExchangeCdkRsp& rsp) {
    // Success is just logged. This handler stores no rewards and posts no message.
    if (Requests::CheckReply<proto::C2sExchangeCdkReq>(rsp)) LogUtils::Log("兑换成功");
}

void AccountDataMgr::OnGMReq(std::string str) {
    proto::C2sHallCommandReq request;
    request.params = std::move(str);
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::OnS2cHallCommandRsp(const proto::S2cHallCommandRsp& rsp) {
    // The reply repeats a command as text: "unlock_game_level 105" opens stage 105 on the client
    // as well. Other commands need no action here.
    const auto words = engine::Split(rsp.params, ' ');
    // The size is tested before words[0] is read, so a short or empty reply is ignored without an
    // access behind the end.
    if (!rsp.ok || words.size() < 2 || words[0] != "unlock_game_level") return;
    // Text that is not a number gives stage 0.
    const int stage = engine::ParseInt(words[1]).value_or(0);
    PlayerDataMgr::GetDataMgr<LevelDataMgr>()->lockLevelInfoByGm(stage);
    UICommonTips::Show(UIManager::Instance()->GetLanguageByKey(Texts::StageIsOpen, stage));
}

void AccountDataMgr::RaffleLotteryReq(int type) {
    proto::C2sLotteryReq request;
    request.lottery_type = type;
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::BuyMonthCard(int type) {
    proto::C2sBuyMonthcardReq request;
    request.card_type = type;
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::FetchFetchHallBoxReq() {
    NetMgr::PacketAndSendLogic(proto::C2sFetchHallBoxReq());
}

void AccountDataMgr::FetchUnlockSystemMapReq() {
    NetMgr::PacketAndSendLogic(proto::C2sFetchUnlockSystemMapReq());
}

void AccountDataMgr::OnC2sModifyHallModelReq(int hallModelId) {
    proto::C2sModifyHallModelReq request;
    request.model_id = hallModelId;
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::OnC2sUpdateActivityFlagReq() {
    // Set before the server answers, so the tips count as shown right away. A refusal shows an
    // error but does not set the flag back.
    m_accountInfo.m_IsHaveShowActivityTips = true;
    NetMgr::PacketAndSendLogic(proto::C2sUpdateActivityFlagReq());
}

void AccountDataMgr::OnS2cUpdateActivityFlagRsp(const proto::S2cUpdateActivityFlagRsp& rsp) {
    ShowRefusal(rsp);
}

void AccountDataMgr::OnC2sSetDailyReddotsReq(int index) {
    proto::C2sSetDailyReddotsReq request;
    request.pos = index;
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::OnS2cSetDailyReddotsRsp(const proto::S2cSetDailyReddotsRsp& rsp) {
    // Takes the whole value from the server instead of changing the one position that was
    // requested, so the client does not have to work out the result.
    m_accountInfo.m_RedPoint = rsp.daily_reddots;
}

void AccountDataMgr::OnC2sViewUnlockModeReq(int multiMode) {
    proto::C2sViewUnlockModeReq request;
    request.multi_mode = multiMode;
    NetMgr::PacketAndSendLogic(request);
}

void AccountDataMgr::OnS2cViewUnlockModeRsp(const proto::S2cViewUnlockModeRsp& rsp) {
    // Takes the state from the reply rather than assuming that the requested mode is now open.
    m_accountInfo.m_Unlock1V1 = rsp.unlock_1v1;
    ShowBox(Texts::ModeIsOpen);
}

void AccountDataMgr::OnS2cSyncSwitchNotify(const proto::S2cSyncSwitchNotify& notify) {
    m_accountInfo.m_OneSwitch = notify.all_switch;
}

void AccountDataMgr::OnS2cShowStatusNotify(const proto::S2cShowStatusNotify& notify) {
    // Keeps a copy of the complete message for later readers; the next notification replaces it.
    m_accountInfo.m_S2cShowStatusNotify = notify;
}

void AccountDataMgr::OnS2cVersionCheckNotifyRsp(const proto::S2cVersionCheckNotify& notify) {
    if (!notify.is_consistent)
        PlayerDataMgr::GetDataMgr<MatchDataMgr>()->ShowErrClientVersionOld("ErrClientVersionOld");
}

int32_t AccountDataMgr::GetMaxSendFriendTimes() const {
    return ParameterOf(GlobalParameterType::DAILY_FRIEND_GOLD_LIMITED);
}

bool AccountDataMgr::IsSmallDarkRoomState() const {
    // Index 2 of the parameter is the threshold, and the comparison is strict: with a threshold of
    // 60, a value of 59 gives true and 60 gives false.
    return m_Honor_Value < ParameterOf(GlobalParameterType::GLOBALPARAMETERE_HANG_UP_DEAL_PARAM, 2);
}

// --- renaming ---

void AccountDataMgr::SendChangeName(std::string text) {
    proto::C2sRenameReq request;
    request.Name = std::move(text);
    Requests::Send(request);
}

void AccountDataMgr::OnS2cRenameRsp(const proto::S2cRenameRsp& rsp) {
    constexpr int32_t kRenameCooldown = 259200;  // three days
    // The three outcomes below all end the request, so it is marked as answered before the first
    // return.
    Requests::MarkAnswered<proto::C2sRenameReq>();
    // This reason has its own text and has to be tested before `ok`, or the general server error
    // would appear instead.
    if (rsp.reason == "ErrPublicOpinionLimit") return UICommonTips::Show(Texts::NameIsTooPublic);
    if (!rsp.ok) return UICommonTips::ShowServerErrror(rsp.reason);
    UIMainContext::NickName = rsp.Name;
    // Counts in seconds since the login, not from now. A rename 600 seconds after the login gives
    // 600 + 259200 = 259800. The value from the login reply fits the same scale, because at that
    // moment the time since login is 0.
    m_RenameLeftCD = static_cast<int32_t>(engine::Clock::RealTime() - UIMainContext::loginTime) +
                     kRenameCooldown;
    UIManager::Instance()->DisableWindow("UIPersonRename");
    // Comes last, so that listeners find the new name and the new cooldown already stored.
    UIManager::PostMessage(UIMsgIDDef::RenameRsp);
}
