#pragma once

#include <memory>

#include "battle/Fwd.h"

/// Announces kills of heroes and soldiers: first blood and streaks.
class BattleAuxGankSystem {
  public:
    void State(StateVisitor& visit) const;

    void OnInit(Battle* battle);
    void OnUnInit();
    /// Call it after the killer's team has counted the kill.
    void OnKillTarget(BattleActor* killer, BattleActor* beKiller);

    /// Longest time in ms between two kills of heroes that count as one series.
    int GetKillHeroTimeSetting() const;
    /// A unit that has not attacked for this time in ms starts a new record of damage taken.
    int GetHurtHeroTimeSetting() const;

  private:
    void AnnounceHeroKill(BattleActor* killer, BattleActor* beKiller);
    void AnnounceDogfaceKill(BattleActor* killer, BattleActor* beKiller);

    Battle* m_Battle = nullptr;
    const ResBattleSettingDescExport* m_ResGankKillSettingDesc = nullptr;
    const ResBattleSettingDescExport* m_ResKillDogfaceSettingDesc = nullptr;
    const ResBattleSettingDescExport* m_ResKillHeroSettingDesc = nullptr;
    const ResBattleSettingDescExport* m_ResBattleHurtHeroSettingDesc = nullptr;
    bool m_bFristBlood = false;  // a hero has been killed
};

/// Receives events from units. Only kills have an effect.
class BattleAuxSystem {
  public:
    void State(StateVisitor& visit) const;

    void OnInit(Battle* battle);
    void OnUnInit();
    void OnPositionMove(BattleActor* /*actor*/) {}
    void OnBeAttacked(BattleActor* /*actor*/) {}
    void OnBattleActorDead(BattleActor* /*killer*/, BattleActor* /*behiter*/) {}
    void OnKillTarget(BattleActor* killer, BattleActor* behiter);
    BattleAuxGankSystem* GetBattleAuxGankSystem() const { return m_BattleAuxGankSystem.get(); }

  private:
    std::unique_ptr<BattleAuxGankSystem> m_BattleAuxGankSystem;
};
