#pragma once

#include <array>

#include "battle/Fwd.h"
#include "battle/ai/AITypes.h"

/// The health at which a hero retreats.
struct ActorRefudeSetting {
    int resId = 0;  ///< 0: unused
    int minHPPercent = 0;
};

/// Settings for the automatic behaviour of a team's units. Players can change them during a battle,
/// so do not cache them.
class ActorAIConfig {
  public:
    void OnInit(BattleTeam* battleTeam, int chAiModeType);
    void OnUnInit();

    int GetFollowDistanceMin() const { return m_FollowDistanceMin; }
    int GetFollowDistanceMax() const { return m_FollowDistanceMax; }
    bool GetCastSkillMutexReHp() const { return m_bCastSkillMutexReHp; }
    void SetCastSkillMutexReHp(bool val) { m_bCastSkillMutexReHp = val; }
    int GetTeamGroupRegionMax() const { return m_TeamGroupRegionMax; }
    void SetTeamGroupRegionMax(int val);
    bool GetAFloorNearActorFirst() const { return m_bAFloorNearActorFirst; }
    void SetAFloorNearActorFirst(bool val) { m_bAFloorNearActorFirst = val; }
    bool GetAutoSkill() const { return m_AutoSkill; }
    void SetAutoSkill(bool val) { m_AutoSkill = val; }
    RefugeMode GetRefudeMode() const { return m_RefugeMode; }
    void SetRefudeMode(RefugeMode val) { m_RefugeMode = val; }
    /// Search range of attack-moves. Not used.
    void SetAFloorDistance(int val) { BattleConFigtypeAFloorDistance = val; }
    CureTargetPriority GetCureTargetPriority() const { return m_CureTargetPriority; }
    void SetCureTargetPriority(CureTargetPriority val) { m_CureTargetPriority = val; }

    /// For AI teams.
    void SetRobotRefudeHpValue(int minHPPercent) { m_RobotRefudeHpValue = minHPPercent; }
    /// For up to ten heroes; others are ignored.
    void SetRefudeMinHpValue(int resId, int minHPPercent);
    int GetRefudeMinHpValue(int resId) const;

    void State(StateVisitor& visit) const;

  private:
    int m_FollowDistanceMin = 40000;
    int m_FollowDistanceMax = 250000;
    bool m_bCastSkillMutexReHp = true;  ///< allows several healing skills on a target
    int m_TeamGroupRegionMax = 250000;
    bool m_bAFloorNearActorFirst = false;
    bool m_AutoSkill = true;
    int m_RobotRefudeHpValue = 0;
    std::array<ActorRefudeSetting, 10> m_ActorRefudeSettings{};
    RefugeMode m_RefugeMode = RefugeMode::OFF;
    BattleTeam* m_BattleTeam = nullptr;
    CureTargetPriority m_CureTargetPriority{};
    int BattleConFigtypeAFloorDistance = 0;
};

/// Failed random rolls of a team since the last success, plus 1. Not used.
struct TeamAIPRDRecord {
    int TeamAIConverge_AttackHero_Cri_N = 0;
    int TeamAIConverge_AllTeam_Cri_N = 0;
    int TeamAIConverge_Classification_Cri_N = 0;

    void Init() { TeamAIConverge_AllTeam_Cri_N = TeamAIConverge_Classification_Cri_N = 1; }
    void Clear() { Init(); }
};

struct TeamAIRaceSkillRecord {
    bool spyOn_Base_bFindPos = false;
    int spyOn_Base_LastSpawnIndex = -1;
    int spyOn_CastSkillTime = 0;
    bool spyOn_bDelayCast = false;
    RaceSkill_SpyOnType m_SpyOnType{};

    void Init() { *this = {}; }
    void Clear() { *this = {}; }
};
