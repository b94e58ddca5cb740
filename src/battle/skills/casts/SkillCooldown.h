#pragma once

#include "battle/Names.h"

/// The cooldown of one learned skill. What shortens a running one moves its start back.
class SkillCDData {
  public:
    SkillCooldownType coolDownType{};
    SkillCDStartType cdStartType{};  // the moment of a cast at which it starts
    int realTimeCD = 0;              // ms, the length of the next one
    int onceSkillCD = 0;             // ms, the length of the running one
    int skillCDStartTime = 0;        // ms of the battle's clock
    bool isInCD = false;
    bool m_GMHasCd = true;  // developers can switch cooldowns off

    void Init(SkillCooldownType type, SkillCDStartType startType);
    void Clear();
    /// Starts it when this is its moment.
    void OnEventStartCD(MobaSkill& skill, int now, SkillCDStartType startType);
    /// Starts it without telling the skill.
    void OnChangeCd(int now);
    /// The cooldown with which a skill is unlocked.
    void OnStartInitCD(MobaSkill& skill, int now);
    void SyncCdData(MobaSkill& skill, const SkillCDData& other);

    void SetRealSkillCD(int ms) { realTimeCD = ms; }
    void EnableGMCD(bool enable) { m_GMHasCd = enable; }
    bool IsCDing() const { return isInCD; }
    bool IsNeedCD() const;
    void State(StateVisitor& visit) const;
};

/// The charges of a skill that has some.
class EnergySkillData {
  public:
    int energyPoint = 0;
    int maxEnergy = 0;
    bool bInitLockCd = false;  // does not charge before its first delay has passed
    int lockStartTime = 0;     // ms of the battle's clock
    bool isInCD = false;       // charges
    int lastStartTime = 0;

    void OnStartInitCD(const MobaSkill& skill, int now);
    void OnStartCD(int now);
    void Clear() { *this = {}; }
    void State(StateVisitor& visit) const;
};
