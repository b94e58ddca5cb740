#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "net_messages/Account.h"
#include "net_messages/ItemsFwd.h"
#include "net_messages/PlayerData.h"
#include "net_messages/Social.h"
#include "net_messages/StageFwd.h"
#include "net_messages/TasksFwd.h"
#include "player/AccountProfile.h"
#include "session/ServerNode.h"
#include "tables/battle/BattleTypes.h"

/// Times are server times in seconds.
struct AccountInfo {
    int32_t iEvalRewardFlag = 0;  // not 0 once the reward for rating the game has been claimed
    bool m_IsHaveShowActivityTips = false;
    bool m_IsShareGame = false;
    int32_t m_RedPoint = 0;
    int32_t m_BeginSeason = 0;
    int32_t m_Unlock1V1 = 0;
    int32_t m_nextTime = 0;  // when the reward for binding a phone can be claimed again
    int32_t m_UnOpenCardType = 0;

    // Cards that double battle rewards: the time when each runs out, and the wins left.
    int32_t m_DoubleExpTime = 0;
    int32_t m_DoubleMoneyTime = 0;
    int32_t m_DoubleDustTime = 0;
    int32_t m_DoubleExpNum = 0;
    int32_t m_DoubleMoneyNum = 0;

    // The lottery: the time of the next free draw, and the number of draws left.
    int32_t m_RaffleNextTime = 0;
    int32_t m_RaffleNum = 0;

    std::vector<proto::OneSwitch> m_OneSwitch;
    proto::S2cShowStatusNotify m_S2cShowStatusNotify;
};

/// How often stages of one type have been swept (passed without playing) today, and the daily
/// limit. The "Ad" counts are sweeps paid for by watching an advertisement.
struct MopUpInfo {
    MobaResDBMeta::BattleLevelType type{};
    int32_t curMopUpCnt = 0;
    int32_t maxMopUpCnt = 0;
    int32_t curAdMopUpCnt = 0;
    int32_t maxAdMopUpCnt = 0;
};

/// Whether the login screen logs in automatically, and to which server.
struct AutoLoginInfo {
    bool bLoginFlag = false;
    ServerNode serverNodeInfo;
};

/// Data and requests of the account as a whole.
class AccountDataMgr : public AccountProfile {
  public:
    using BattleLevelType = MobaResDBMeta::BattleLevelType;
    using GiftBags = std::vector<proto::DiscountGiftBagInfo>;

    void OnCreate() override;
    void OnDestroy() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;

    const AccountInfo& MAccountInfo() const { return m_accountInfo; }

    void SetAutoLoginInfo(bool bLoginFlag, ServerNode serverNodeInfo) {
        m_AutoLoginInfo = {bLoginFlag, std::move(serverNodeInfo)};
    }
    const AutoLoginInfo& GetAutoLoginInfo() const { return m_AutoLoginInfo; }

    // --- vigor, which is spent on playing stages ---
    int32_t GetMaxVigorValue() const { return m_MaxVigorValue; }
    /// How many seconds vigor takes to regenerate by one point.
    int32_t GetVigorRestoreTimeInterval() const { return m_VigorRestoreTimeInterval; }

    // --- sweeping stages; 0 for stage types that cannot be swept ---
    int32_t GetCurMopUpCnt(BattleLevelType type) const { return Find(type).curMopUpCnt; }
    int32_t GetMaxMopUpCnt(BattleLevelType type) const { return Find(type).maxMopUpCnt; }
    int32_t GetCurAdMopUpCnt(BattleLevelType type) const { return Find(type).curAdMopUpCnt; }
    int32_t GetMaxAdMopUpCnt(BattleLevelType type) const { return Find(type).maxAdMopUpCnt; }

    // --- discounted gift bags, one list for each place that shows them ---
    const GiftBags& GetNewGuideGiftBagList() const { return m_NewGuideGiftBag; }
    const GiftBags& GetRankDiscountGiftBagList() const { return m_DiscountGiftBag; }
    const GiftBags& GetLimitDiscountGiftBagList() const { return m_LimitGiftBag; }
    /// True when any of the bags can still be bought.
    static bool IsHaveDiscountBag(const GiftBags& bags);

    // --- requests ---
    void OnC2sUseDoubleCardReq(int tid, int num);
    void RaffleLotteryReq(int type);
    void OnC2sSetDailyReddotsReq(int index);
    void OnC2sViewUnlockModeReq(int multiMode);
    void BuyMonthCard(int type);
    void FetchFetchHallBoxReq();
    void FetchUnlockSystemMapReq();
    void OnC2sUpdateActivityFlagReq();
    void OnC2sModifyHallModelReq(int hallModelId);
    /// Sends the settings that are stored with the account, as AppSettings has them.
    void OnC2sModifyGameSettingReq();
    /// Sends a game master command.
    void OnGMReq(std::string str);
    void OnExchangeCdkReq(std::string cdkStr);
    void SendChangeName(std::string text);
    /// Seconds, counted from the login, until the player can change their name again.
    int32_t GetReNameLeftCD() const { return m_RenameLeftCD; }

    // The one-time reward for rating the game.
    bool IsEvalRewardGet() const { return m_accountInfo.iEvalRewardFlag != 0; }
    void OnC2sGetEvaluationAwardReq();

    // Binding a phone: the server sends a code to it, which the player enters.
    void UsePhoneNum(std::string num);
    void UseVerifyNum(std::string num, std::string code);
    void UpdatePhoneNum();

    // --- friends and credit ---
    int32_t GetSendFriendTimes() const { return m_SendFriendTimes; }
    void SetSendFriendTimes(int32_t times) { m_SendFriendTimes = times; }
    int32_t GetMaxSendFriendTimes() const;
    /// True when the player's credit is so low that they are penalised.
    bool IsSmallDarkRoomState() const;
    int32_t GetSmallDarkRoomGameCnt() const { return 0; }
    int32_t m_Honor_Value = 0;

  private:
    void FillRaffle(const proto::PlayerData& data);
    void SetDiscountGiftBag(const proto::ShopCardInfo& shop);
    /// 0 selects the default from the tables.
    void SetMaxVigorValue(int32_t vigorValue);
    void SetMaxMopUpCnt();
    void SetCurMopUpCnt(const std::vector<proto::QuickPassTime>& info, int32_t adCnt);
    const MopUpInfo& Find(BattleLevelType type) const;

    void OnS2cSyncMaxPhysicalStrength(const proto::S2cSyncMaxPhysicalStrength& notify);
    void OnS2cSyncQuickPassTimes(const proto::S2cSyncQuickPassTimes& notify);
    void OnS2cUseDoubleCardRsp(const proto::S2cUseDoubleCardRsp& rsp);
    void OnS2cSyncDoubleExpTimeNotify(const proto::S2cSyncDoubleExpTimeNotify& notify);
    void OnS2cSyncDoubleMoneyTimeNotify(const proto::S2cSyncDoubleMoneyTimeNotify& notify);
    void OnS2cSyncDoubleDustTimeNotify(const proto::S2cSyncDoubleDustTimeNotify& notify);
    void OnS2cSyncDoubleExpNumNotify(const proto::S2cSyncDoubleExpWinNumNotify& notify);
    void OnS2cSyncDoubleMoneyNumNotify(const proto::S2cSyncDoubleMoneyWinNumNotify& notify);
    void OnS2cLevelUp(const proto::S2cLevelUp& levelUp);
    void OnS2cHallCommandRsp(const proto::S2cHallCommandRsp& rsp);
    void OnS2cModifyGameSettingRsp(const proto::S2cModifyGameSettingRsp& rsp);
    void OnS2cGetEvaluationAwardRsp(const proto::S2cGetEvaluationAwardRsp& rsp);
    void OnS2cBmSendSmsRsp(const proto::S2cBmSendSmsRsp& rsp);
    void OnS2cRenameRsp(const proto::S2cRenameRsp& rsp);
    void OnS2cExchangeCdkRsp(const proto::S2cExchangeCdkRsp& rsp);
    void OnS2cUpdateActivityFlagRsp(const proto::S2cUpdateActivityFlagRsp& rsp);
    void OnS2cSetDailyReddotsRsp(const proto::S2cSetDailyReddotsRsp& rsp);
    void OnS2cViewUnlockModeRsp(const proto::S2cViewUnlockModeRsp& rsp);
    void OnS2cSyncSwitchNotify(const proto::S2cSyncSwitchNotify& notify);
    void OnS2cShowStatusNotify(const proto::S2cShowStatusNotify& notify);
    void OnS2cVersionCheckNotifyRsp(const proto::S2cVersionCheckNotify&);

    AccountInfo m_accountInfo;
    AutoLoginInfo m_AutoLoginInfo;
    int32_t m_MaxVigorValue = 0;
    int32_t m_VigorRestoreTimeInterval = 0;
    std::array<MopUpInfo, 2> m_MopUpInfos{MopUpInfo{BattleLevelType::LEVEL_MAIN},
                                          MopUpInfo{BattleLevelType::LEVEL_ABYSS}};
    GiftBags m_NewGuideGiftBag, m_DiscountGiftBag, m_LimitGiftBag;
    int32_t m_RenameLeftCD = 0;
    int32_t m_SendFriendTimes = 0;
};
