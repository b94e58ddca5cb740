#pragma once

#include "app/PlayingClient.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "session/UIBattleContext.h"
#include "ui_framework/UIWindowRegistry.h"

/// Plays stages with taps only, on the test's clock.
class StagePlayer : public PlayingClient {
  protected:
    static bool IsFighting() { return BattleCore::CurBattle() && IsShown("UIBattleMain"); }
    static int CurrentGold() {
        return BattleExport::GetInstance()->GetControlBattleTeam()->GetGold();
    }

    /// Logs in as a new player with the suggested name.
    void LogInAsNewPlayer() {
        Press("UILoginMain/account/m_BtnLogin");
        ASSERT_TRUE(WaitUntilShown("UILoginCreateRole"));
        Press("UILoginCreateRole/m_BtnCreateRole");
        ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    }
    /// Starts the latest open stage, from any page of the lobby.
    void StartLatestStage() {
        WaitUntilShown("UI1stCharge", 0.1f);
        UIManager::Instance()->DisableWindow("UI1stCharge");
        Press("BattlePage/m_BtnBattle");
        ASSERT_TRUE(WaitUntilShown("UIHallLevelMain"));
        Press("UIHallSelectLevelNodeWidget/m_BtnStartGame");
        ASSERT_TRUE(WaitUntil(IsFighting, 20)) << Log();
    }
    static const BattleActorExport& Keeper() {
        return *BattleExport::GetInstance()->GetControlBattleActor();
    }
    static bool IsShopOpen() { return IsShown("UIBattleShop"); }
    /// Fights until the shop or the result opens. Returns false if neither does.
    bool FightWave() {
        return WaitUntil([] { return IsShopOpen() || IsShown("UIBattleResult"); }, 600);
    }
    /// Fights to the end and closes every shop. Returns true when the result is open.
    bool FightToTheEnd() {
        while (FightWave()) {
            if (IsShown("UIBattleResult")) return true;
            Press("UIBattleShop/chuangkou/m_BtnBattle");
            if (!WaitUntilClosed("UIBattleShop")) return false;
        }
        return false;
    }
};
