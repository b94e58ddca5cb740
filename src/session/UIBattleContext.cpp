/*
 * Resets, fills and queries the static data that describes one battle. Code that prepares a battle
 * writes participants into the two team lists through the setters, which never grow a list, so the
 * lists must have their size first. Lookups then search only as many entries as the player counts
 * allow. Whose view is shown depends on the audience list, the replay flag and the logged-in
 * player's id. Everything is shared static state, so values persist until a reset or the next
 * write.
 */
#include "session/UIBattleContext.h"

#include <algorithm>
#include <utility>

#include "battle/protocol/Connection.h"
#include "foundation/LogUtils.h"
#include "net_messages/Stage.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/ParameterOf.h"
#include "tables/RowOf.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/Stages.h"

namespace {

// The pointer refers into the list and becomes invalid when the list is resized or reassigned.
const UIBattleSelectTeamInfo* FindPlayer(const std::vector<UIBattleSelectTeamInfo>& team, int count,
                                         int playerID) {
    // Entries past the count may be unused and still have id 0. The clamp keeps a negative count
    // or one larger than the list within bounds: a count of 5 with 3 entries searches 3.
    const auto end = team.begin() + std::clamp(count, 0, static_cast<int>(team.size()));
    const auto found = std::find_if(
        team.begin(), end, [&](const auto& player) { return player.playerID == playerID; });
    return found == end ? nullptr : &*found;
}

int GetAbyssInitGold() {
    return ParameterOf(MobaResDBMeta::GlobalParameterType::GLOBALPARAMETERE_ABYSS_INIT_GOLD);
}

}  // namespace

const std::vector<int> UIBattleContext::variant_skill_list = {1201201, 1301101, 1112201, 1111301,
                                                              6058101, 6066101, 6067101, 6071101,
                                                              6072101, 6073101, 6074101, 6075101};

void UIBattleContext::OnInit() {
    // Assigning fresh entries sets the size and also wipes old participants. The player counts are
    // left alone.
    justiceSelectTeamInfo.assign(3, {});
    evilSelectTeamInfo.assign(3, {});
    for (auto* list : {&choose_skill_list, &gemAttr_list, &equipid_List, &halidomid_List,
                       &collectionid_List, &collectionLv_List, &collectionStar_List})
        list->clear();
}

// Leaves the chosen stage (levelType, levelID, abyssID) and the collection lists as they are;
// OnInit clears the latter.
void UIBattleContext::ResetData() {
    sceneType = SceneType::PVCBATTLE;
    vs_mode = 0;
    multi_mode = 0;
    // Differs from the initial value in the header, which is 0.
    gamePlay_mode = 1;
    justicePlayerCnt = 0;
    justiceSelectTeamInfo.assign(1, {});
    evilPlayerCnt = 0;
    evilSelectTeamInfo.assign(1, {});
    battleID = 0;
    sceneID = 0;
    sceneLevel = 0;
    strSceneName.clear();
    roomID = 0;
    for (auto* list : {&choose_skill_list, &gemAttr_list, &equipid_List, &halidomid_List})
        list->clear();
    battleCreateParams = nullptr;
    strBattleServerIP.clear();
    iBattleServerPort = 0;
    iSurrenderCDTime = 3000;
    bHasReStartBattle = false;
    bHasHoldBackTillEnd = false;
    bLoadingBattleFinished = false;
    battleSettleParam = nullptr;
    addCreditScore = 0;
    bShowTrainTips = false;
    isMsgArrived = false;
    m_GroupNum = 1;
    // These three groups can also be reset on their own, so a new field of a group belongs in its
    // own method.
    ResetReplayData();
    ResetAudienceData();
    ResetGuideSetting();
}

void UIBattleContext::ResetReplayData() {
    isInReplayMode = false;
    replayFilePath.clear();
    replayPlayerId = 0;
}

void UIBattleContext::ResetAudienceData() {
    audiencelist.clear();
    watchPlayerID = 0;
    audienceCnt = 0;
    // requestedWatchType is not touched here, so the player's wish outlasts this reset.
    battleWatchType = BattleProtocol::LoginWatchType::EN_LOGINREWATCHTYPE_NONE;
    bNeedReconnectQuit = false;
}

void UIBattleContext::ResetGuideSetting() {
    for (bool* hides :
         {&isHideReadyGo, &isEatPlayerControl, &isHideDogfaceHP, &isHideHeroHP, &isHideBuildingHP,
          &isShowCommonDeadBody, &isHideBattleReport, &isHideDogfaceKillReport,
          &isHideScreenHitEffect, &isHideDmgText, &isRespawnNodeStop})
        *hides = false;
    // The one flag in this group that is on by default, hence kept out of the loop.
    isBattleVoiceRepaireChangeOn = true;
}

std::string UIBattleContext::GetPlayerName(int playerID) {
    const auto* player = FindPlayer(justiceSelectTeamInfo, justicePlayerCnt, playerID);
    // The evil side is searched only if the justice side has no match, so justice wins when an id
    // occurs on both.
    if (!player) player = FindPlayer(evilSelectTeamInfo, evilPlayerCnt, playerID);
    return player ? player->strNickName : std::string();
}

std::string UIBattleContext::GetSceneName() {
    const GameDataMgr* tables = GameDataMgr::Instance();
    // Tables that are not loaded are treated like a missing row: both end in the log entry and an
    // empty name.
    const auto* scene = tables ? tables->GetGameData<ResMobaSceneDescExport>(sceneID) : nullptr;
    if (scene) return scene->GetSpawnName();
    LogUtils::LogError("GetSceneName resMobaSceneDesc is null, id:{0}", sceneID);
    return {};
}

const ResLevelBaseDescExport* UIBattleContext::FindGround() {
    const GameDataMgr& tables = *GameDataMgr::Instance();
    const auto* stage = tables.GetGameData<ResLevelBaseDescExport>(levelID);
    // Main stages must exist themselves, so a missing one gives null. Other level types fall back:
    // with 50 stages in the table, abyss floor 60 has no row and gets the 50th.
    if (stage || levelType == MobaResDBMeta::BattleLevelType::LEVEL_MAIN) return stage;
    const auto stages = tables.GetGameDataList<ResLevelBaseDescExport>();
    // Takes the last row in list order, not the highest id.
    return stages.empty() ? nullptr : stages[stages.size() - 1];
}

bool UIBattleContext::IsGamePlayAudience() {
    return std::ranges::count(audiencelist, UIMainContext::playerID) > 0;
}

int UIBattleContext::GetBattlePlayerID() {
    // Watching takes precedence over a replay, so watchPlayerID is used even if both apply.
    if (IsGamePlayAudience()) return watchPlayerID;
    return isInReplayMode ? replayPlayerId : UIMainContext::playerID;
}

void UIBattleContext::SetBattleSelectTeamInfos(
    MobaResDBMeta::LegionType legionType, int index, const proto::playerInfo* playerInfo,
    std::vector<UIBattleSelectTeamInfo>& selectTeamInfos) {
    using enum MobaResDBMeta::LegionType;
    // The cast turns a negative index into a huge number, so this one comparison rejects both
    // ends: -1 is ignored just like an index equal to the size.
    if (static_cast<size_t>(index) >= selectTeamInfos.size()) return;
    UIBattleSelectTeamInfo& player = selectTeamInfos[static_cast<size_t>(index)];
    // Entries are reused, so the enemy's identity, skins and wall are cleared to remove what an
    // earlier participant left. The remaining fields keep their values.
    if (legionType == LEGION_EVIL) {
        player.playerID = player.heroID = player.icon = 0;
        player.strNickName.clear();
        player.legionType = legionType;
        player.mainSkinInfo = {};
        player.unLockSkinInfo.clear();
        player.wallInfo = {};
    } else if (legionType == LEGION_JUSTICE && playerInfo) {
        player.playerID = playerInfo->player_id;
        player.strNickName = playerInfo->nick_name;
        player.legionType = legionType;
        player.heroID = playerInfo->hero_id;
        player.icon = playerInfo->icon;
        // Set to 0 outside the abyss so that gold from an earlier abyss battle does not carry
        // over.
        player.initGold =
            levelType == MobaResDBMeta::BattleLevelType::LEVEL_ABYSS ? GetAbyssInitGold() : 0;
    }
}

void UIBattleContext::SetDebugBattleSelectTeamInfo(
    int index, int playerID, std::string nickName, MobaResDBMeta::LegionType legionType,
    std::vector<UIBattleSelectTeamInfo>& selectTeamInfos, int heroResID) {
    if (static_cast<size_t>(index) >= selectTeamInfos.size()) return;
    UIBattleSelectTeamInfo& player = selectTeamInfos[static_cast<size_t>(index)];
    player.playerID = playerID;
    player.strNickName = std::move(nickName);
    player.legionType = legionType;
    player.heroID = heroResID;
    player.countryID = 1;
    player.heroExp = 0;
    const GameDataMgr* tables = GameDataMgr::Instance();
    const auto* hero = tables ? tables->GetGameData<ResHeroDescExport>(heroResID) : nullptr;
    // Without a hero row the basic fields are already set, but the skins stay as they were in the
    // entry.
    if (!hero) return;
    player.mainSkinInfo.skinID = hero->GetHeroSkins(0);
    player.unLockSkinInfo.clear();
}
