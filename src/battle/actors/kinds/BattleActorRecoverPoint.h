#pragma once

#include <array>

#include "battle/actors/kinds/FullBattleActor.h"

/// The spring: heals heroes and soldiers of its team that come near. Its cooldown changes as the
/// battle goes on.
class BattleActorRecoverPoint : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void Init(BattleTeam* team, const ResActorCommonData& commonData, int iObjectID, int level,
              const LogicVector3& pos, const LogicVector3& dir, BattleActor* callerActor) override;
    void OnFixedUpdate(int elaspedTime) override;

    int GetRecoverPointSkillID() const override { return m_SkillID; }
    int64_t GetRecoverDistance() const override { return m_Distance; }
    int GetRecoverPointAutoCastLine() const override { return m_AutoReleaseLine; }
    int GetRecoverPointItemID() const override { return m_ItemID; }
    int64_t GetRecoverHpCheckDis() const override { return m_AutoReleaseCheckDistance; }

  private:
    struct RecoverCdConfig {
        bool bActive = false;
        int startTime = 0;  // ms of the battle; 0: never
        int cdTime = 0;     // ms
        void State(StateVisitor& visit) const;
    };
    void UpdateConfigCd();
    void Heal();

    int m_SkillID = 91301001;
    int64_t m_Distance = 50000;
    int m_AutoReleaseLine = 800;  // 1/1000 of total health, below which the AI uses it
    int m_ItemID = -1;
    int64_t m_AutoReleaseCheckDistance = 50000;
    std::array<RecoverCdConfig, 5> m_RecoverCdConfigs;
};
