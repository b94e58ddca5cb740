#pragma once

#include <memory>

#include "battle/Names.h"

/// Announces kills: first blood, and series of heroes and soldiers.
class BattleAuxGankSystem {
  public:
    void State(StateVisitor& visit) const;

    void OnInit(Battle* battle);
    void OnUnInit();
    /// After the killer's team has counted the kill.
    void OnKillTarget(BattleActor* killer, BattleActor* beKiller);

    /// ms between two kills of heroes that belong to one series.
    int GetKillHeroTimeSetting() const;
    /// ms after which damage from heroes is forgotten.
    int GetHurtHeroTimeSetting() const;

  private:
    void AnnounceHero(BattleActor* killer, BattleActor* beKiller);
    void AnnounceDogface(BattleActor* killer, BattleActor* beKiller);

    Battle* m_Battle = nullptr;
    const ResBattleSettingDescExport* m_ResGankKillSettingDesc = nullptr;
    const ResBattleSettingDescExport* m_ResKillDogfaceSettingDesc = nullptr;
    const ResBattleSettingDescExport* m_ResKillHeroSettingDesc = nullptr;
    const ResBattleSettingDescExport* m_ResBattleHurtHeroSettingDesc = nullptr;
    bool m_bFristBlood = false;  // a hero has been killed
};

/// What units tell the battle about themselves. Only kills have somebody who listens.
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
