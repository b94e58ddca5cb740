#pragma once

#include "battle/Fwd.h"

/// The cooldown of a learned skill. To shorten a running cooldown, move its start back.
class SkillCDData {
  public:
    SkillCooldownType coolDownType{};
    SkillCDStartType cdStartType{};  // the event of a cast that starts it
    int realTimeCD = 0;              // length of the next cooldown in ms
    int onceSkillCD = 0;             // length of the running cooldown in ms
    int skillCDStartTime = 0;        // battle time in ms
    bool isInCD = false;
    bool m_GMHasCd = true;  // false: developers have switched off cooldowns

    void Init(SkillCooldownType type, SkillCDStartType startType);
    void Clear();
    /// Starts the cooldown if it is due at `startType`.
    void OnEventStartCD(MobaSkill& skill, int now, SkillCDStartType startType);
    /// Starts the cooldown without notifying the skill.
    void OnChangeCd(int now);
    /// Starts the initial cooldown of a skill that has just been unlocked.
    void OnStartInitCD(MobaSkill& skill, int now);
    void SyncCdData(MobaSkill& skill, const SkillCDData& other);

    void SetRealSkillCD(int ms) { realTimeCD = ms; }
    void EnableGMCD(bool enable) { m_GMHasCd = enable; }
    bool IsCDing() const { return isInCD; }
    bool IsNeedCD() const;
    void State(StateVisitor& visit) const;
};

/// The charges of a skill that uses charges.
class EnergySkillData {
  public:
    int energyPoint = 0;
    int maxEnergy = 0;
    bool bInitLockCd = false;  // waits for its initial delay before charging
    int lockStartTime = 0;     // battle time in ms
    bool isInCD = false;       // is charging
    int lastStartTime = 0;

    void OnStartInitCD(const MobaSkill& skill, int now);
    void OnStartCD(int now);
    void Clear() { *this = {}; }
    void State(StateVisitor& visit) const;
};
