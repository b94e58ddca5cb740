#pragma once

#include "app/PlayingClient.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "session/UIBattleContext.h"
#include "ui_framework/UIWindowRegistry.h"

/// Plays stages by taps alone, on the test's clock.
class StagePlayer : public PlayingClient {
  protected:
    static bool IsFighting() { return BattleCore::CurBattle() && IsShown("UIBattleMain"); }
    static int Purse() { return BattleExport::GetInstance()->GetControlBattleTeam()->GetGold(); }

    /// Logs in, as a new player with the name that is offered.
    void BeginAnew() {
        Press("UILoginMain/account/m_BtnLogin");
        ASSERT_TRUE(Until([] { return IsShown("UILoginCreateRole"); }));
        Press("UILoginCreateRole/m_BtnCreateRole");
        ASSERT_TRUE(Until(IsFighting, 20)) << Log();
    }
    /// From any page of the lobby into the latest stage that is open.
    void SetOut() {
        Until([] { return IsShown("UI1stCharge"); }, 0.1f);
        UIManager::Instance()->DisableWindow("UI1stCharge");
        Press("BattlePage/m_BtnBattle");
        ASSERT_TRUE(Until([] { return IsShown("UIHallLevelMain"); }));
        Press("UIHallSelectLevelNodeWidget/m_BtnStartGame");
        ASSERT_TRUE(Until(IsFighting, 20)) << Log();
    }
    static const BattleActorExport& Keeper() {
        return *BattleExport::GetInstance()->GetControlBattleActor();
    }
    static bool IsShopOpen() { return IsShown("UIBattleShop"); }
    /// Until the shop opens or the result; false when neither comes.
    bool FightOn() {
        return Until([] { return IsShopOpen() || IsShown("UIBattleResult"); }, 600);
    }
    /// Closes every shop. True when the result is there.
    bool FightToTheEnd() {
        while (FightOn()) {
            if (IsShown("UIBattleResult")) return true;
            Press("UIBattleShop/chuangkou/m_BtnBattle");
            if (!Until([] { return !IsShown("UIBattleShop"); })) return false;
        }
        return false;
    }
};
