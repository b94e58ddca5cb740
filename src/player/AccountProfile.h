#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "net_messages/BattleHistory.h"
#include "net_messages/HeroesFwd.h"
#include "net_messages/PlayerData.h"
#include "net_messages/Social.h"
#include "player/IPlayerData.h"

class ResSystemHeadFrameDescExport;
class ResSystemPlayerIconDescExport;

namespace MobaResDBMeta {
enum class SystemMutiPlayMode : int32_t;
}

/// A portrait or a portrait frame, as shown in a list. IsLock and IsCurUse are never filled in.
struct HeadIconAndBack {
    bool IsLock = true;
    bool IsCurUse = false;
    bool IsNew = false;
    const ResSystemHeadFrameDescExport* resHeadBackCfg = nullptr;
    const ResSystemPlayerIconDescExport* resHeadiconCfg = nullptr;
};

/// The part of AccountDataMgr that profiles show: portraits and battle history.
class AccountProfile : public IPlayerData {
  public:
    using PlayMode = MobaResDBMeta::SystemMutiPlayMode;

    void OnCreate() override;
    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    // --- portraits and portrait frames, by their index in the tables ---
    static int GetHeadNum();
    static int GetHeadBackNum();
    HeadIconAndBack GetAccountHeadByIndex(int headId) const;
    HeadIconAndBack GetAccountHeadBackByIndex(int headBackId) const;
    /// False when the index is out of range.
    static bool SendUseHeadIcon(int index);
    static bool SendUseHeadBack(int headOrBackId);
    static void SendUseRankEdge(int resId);

    // Portraits and frames that the player owns but has not looked at yet, by id.
    int GetAddAvatarIdListCtn() const { return static_cast<int>(m_AddAvatarIdList.size()); }
    int GetAddAvatarFrameIdListCtn() const {
        return static_cast<int>(m_AddAvatarFrameIdList.size());
    }
    int GetAvatarAndFrameCtn() const {
        return GetAddAvatarIdListCtn() + GetAddAvatarFrameIdListCtn();
    }
    bool IsUnViewIconOrEdge(int resID, bool isIcon) const;
    void RemoveAvatarIdList(int resID);
    void RemoveAvatarFrameIdList(int resID);
    static void OnC2sViewIconAndEdgeReq(int resID, bool isIcon);

    // For a screen where portraits are chosen. Not used yet.
    int MCurISelectHead = 0, MCurISelectHeadBack = 0;

    // --- another player ---
    /// Sends nothing if this player's data is held and the last request was less than a minute ago.
    void ReqGetPlayerData(int iPlayId);
    const std::optional<proto::S2cGetPlayerDataRsp>& LookData() const { return m_LookData; }
    int GetLookHeroBattleTimes(PlayMode mode) const;
    int GetLookHeroBattleWinTimes(PlayMode mode) const;
    /// -1 for modes without ranks.
    static int GetRankIndex(PlayMode mode);
    void SetLooKHero(proto::S2cFetchFriendInfo notify) { m_LookHero = std::move(notify); }
    const proto::S2cFetchFriendInfo& GetLookHero() const { return m_LookHero; }

    // --- battle records; player id 0 is the player themselves ---
    static void SendC2SFetchBattleStatReq(int iPlayId, bool isSeason);
    static void SendC2sFetchHeroStatReq(int iPalyId, bool isSeason);
    static void SendC2SFetchBattleHistoryReq(const std::vector<std::string>& battleKeys,
                                             int iPlayid);
    bool CheckHasBattleHistroyByID(const std::string& battleID) const;
    static int GetReqCountPerPage() { return 5; }
    /// Both are sorted newest first.
    const std::vector<proto::BattleHistory>& BattleHistroyDetailList() const {
        return m_BattleHistroyDetailList;
    }
    const std::optional<proto::S2cSyncBattleHistoryAbstract>& BattleHistoryAbstract() const {
        return m_BattleHistoryAbstract;
    }

  private:
    void OnS2cAddHeadNotify(const proto::S2cAddHeadNotify& notify);
    void OnS2cAddHeadFrameNotify(const proto::S2cAddHeadFrameNotify& notify);
    void OnS2cRemoveIconNotify(const proto::S2cRemoveIconNotify& notify);
    void OnS2cRemoveIconEdgeNotify(const proto::S2cRemoveIconEdgeNotify& notify);
    void OnS2cViewIconAndEdgeRsp(const proto::S2cViewIconAndEdgeRsp& rsp);
    void OnS2cUseIconRsp(const proto::S2cUseIconRsp& rsp);
    void OnS2cUseIconEdgeRsp(const proto::S2cUseIconEdgeRsp& rsp);
    void OnS2cGetPlayerDataRsp(const proto::S2cGetPlayerDataRsp& rsp);
    void OnS2cSyncBattleHistoryAbstract(const proto::S2cSyncBattleHistoryAbstract& notify);
    void OnS2cSyncBattleHistoryNotify(const proto::S2cSyncBattleHistoryNotify& notify);

    std::vector<int32_t> m_AddAvatarIdList, m_AddAvatarFrameIdList;
    std::optional<proto::S2cGetPlayerDataRsp> m_LookData;
    double m_fGetPlayerTime = -10;  // real time
    proto::S2cFetchFriendInfo m_LookHero;
    std::optional<proto::S2cSyncBattleHistoryAbstract> m_BattleHistoryAbstract;
    std::vector<proto::BattleHistory> m_BattleHistroyDetailList;
};
