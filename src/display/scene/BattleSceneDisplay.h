#pragma once

#include <memory>

#include "battle/core/BattleDispayEventDispatcher.h"
#include "display/Names.h"

/// One battle on the screen. Each way to play has its own kind; the entry into a battle makes it,
/// calls OnInit() and OnStart(), and OnUninit() before the battle itself goes. Everything else
/// reaches it as the registered dispatcher of the battle.
///
/// The battle may run already: OnStart() shows it as it is.
class BattleSceneDisplay : public BattleDispayEventDispatcher {
  public:
    BattleSceneDisplay();
    ~BattleSceneDisplay() override;

    static BattleSceneDisplay* getInstance() { return m_Inst; }

    virtual void OnInit(std::shared_ptr<BattleExport> battle);
    virtual void OnStart();
    virtual void OnUninit();
    /// Also for an entry that has no display yet.
    static void OnUninitExt();
    virtual void OnDestoryAllBattleWindow() {}
    virtual void OnChangeControlPlayer(BattleTeamType /*teamType*/) {}
    virtual void OnInitPlayerSettings() {}

    ActorDisplayMgr* GetActorDisplayMgr() const { return m_ActorDisplayMgr.get(); }
    /// The battle is over and what it used has been given back.
    bool GetGCFinish() const { return m_GCFinish; }

    /// Real seconds that the last picture took.
    static inline float m_LastElaspedTime = 0;

  protected:
    std::shared_ptr<BattleExport> m_BattleExport;
    std::unique_ptr<ActorDisplayMgr> m_ActorDisplayMgr;
    float m_BattleFinishingStartTime = -1;  // real seconds; -1 while it goes on
    float m_BattleFinishingWaitTime = 0.5f;
    std::shared_ptr<BattleSettleParam> m_BattleSettleParam;
    int surrender_flag = 0;
    bool m_GCFinish = false;
    bool m_bInitPlayerSetttingFinish = false;

  private:
    static inline BattleSceneDisplay* m_Inst = nullptr;
};
