#pragma once

#include <array>

#include "battle/Fwd.h"

/// Statistics of one skill. Free entries have the id 0.
struct BattleActorSkillBarRecord {
    int skillID = 0;
    int64_t dps = 0;
    int castCnt = 0;
    int ReHp = 0;
    int getTime = 0;
};

/// Records a unit's damage, casts, kills and marked positions. Times are in ms of the battle.
class alignas(64) BattleActorBlackboard {
  public:
    explicit BattleActorBlackboard(BattleActor* owner) : m_Owner(owner) {}

    void State(StateVisitor& visit) const;

    void Init() { Clear(); }
    /// Keeps marked positions and skill ids.
    void Clear();

    // --- damage ---
    void OnAddDamgeRecord(BattleActor* attacker, int damage);
    void OnAddAttackRecord();
    /// Counts damage that a hero deals. Damage that a summoned unit deals only counts for the skill
    /// with which a hero summoned it.
    void AddDps(int dps, BattleActor* behiter, bool normalSkill, int skillID);
    void AddTotalBearHurt(int val, BattleActorType actorType, SkillDmgType dmgType);
    void AddReHp(int skillID, int val);
    void AddSkillGetTime(int skillID, int time);
    int GetDamageFromHero(BattleTeamType teamType) const;
    int GetContinueHurt() const { return m_Damage.bearHurtRecord; }
    int GetLastDamageTime() const { return m_Damage.lastDamgeTime; }
    int GetLastAttackTime() const { return m_Damage.lastAttackTime; }
    int GetTotalDps() const { return m_Damage.totalDps; }
    int GetTotalDogfaceDps() const { return m_Damage.totalDogfaceDps; }
    int GetTotalBuildDps() const { return m_Damage.totalBuildDps; }
    int GetTotalMonsterDps() const { return m_Damage.totalMonstorDps; }
    int GetTotalNormalSkillDps() const { return m_Damage.totalNormalSkillDps; }
    int GetTotalSkillsDps() const { return m_Damage.totalSkillsDps; }
    /// Null unless `index` is 0 to 15.
    const BattleActorSkillBarRecord* GetTotalSkillBarRecord(int index) const;
    int64_t GetSkillDpsRecord(int skillID) const;
    int GetTotalReHp() const { return m_Damage.totalReHp; }
    int GetTotalBearHurt() const { return m_Damage.totalBearHurt; }
    int GetTotalHurt() const { return m_Damage.totalHurt; }
    int GetTotalDogfaceBearHurt() const { return m_Damage.totalDogfaceBearHurt; }
    int GetTotalBearAdDps() const { return m_Damage.totalBearAdDps; }
    int GetTotalBearApDps() const { return m_Damage.totalBearApDps; }
    int GetTotalBearRealDps() const { return m_Damage.totalBearRealDps; }

    // --- casts ---
    void OnAddCastSkillRecord(MobaSkill* mobaSkill);
    void AddSkillEnergy(int skillEnergy);
    void ClearSkillEnergy();
    void OnBattleActorDead() { ClearSkillEnergy(); }
    /// The skill phase of the hit being calculated; null at other times.
    void SetCastSkillPhaseDesc(const ResSkillPhaseDescExport* desc) { m_CastSkillPhaseDesc = desc; }
    const ResSkillPhaseDescExport* GetCastSkillPhaseDesc() const { return m_CastSkillPhaseDesc; }
    int GetLastCastNormalSkillTime() const { return m_LastCastNormalSkillTime; }
    int GetLastCastAutoSkillTime() const { return m_LastCastAutoSkillTime; }
    int GetLastCastAutoSkillID() const { return m_LastCastAutoSkillID; }
    int GetSkillEnergy() const { return m_SkillEnergy; }

    // --- kills and fights ---
    void OnAddKillActorRecord(BattleActor* actor);
    void AddInBattleTime(int time) { m_InBattleTime += time; }
    void AddInDeadBattleTime();
    int GetKillHeroCntRecord() const { return m_KillHeroCnt; }
    int GetKillDogfaceCntRecord() const { return m_KillDogfaceCnt; }
    int GetInBattleTime() const { return m_InBattleTime; }
    int GetInDeadBattleTime() const { return m_InDeadBattleTime; }

    // --- positions ---
    void OnAddTpPosRecord(const LogicVector3& tpPos) { m_TPPos = tpPos; }
    const LogicVector3& GetTPPosRecord() const { return m_TPPos; }
    void AddXPoMarksRecord(const LogicVector3& pos) { m_XPosMark = pos; }
    const LogicVector3& GetXPoMarksRecord() const { return m_XPosMark; }
    void SetEnterTransferTime(int curTime) { m_EnterTransferTime = curTime; }
    int GetEnterTransferTime() const { return m_EnterTransferTime; }

    // --- exorcism skill ---
    void ResetExorcismRecord() { m_ExorcismDps = m_ExorcismNum = 0; }
    void AddExorcismNum() { ++m_ExorcismNum; }
    void AddExorcismDps(int dps, BattleActor* behiter, const SkillDataCopy* skillDataCopy);
    int GetExorcismTotalDps() const { return m_ExorcismDps; }
    int GetExorcismTotalNum() const { return m_ExorcismNum; }

    // --- failed random rolls since the last success, plus 1 ---
    void AddNormalAtk_Cri_N() { ++m_Cri_N; }
    void ClearNormalAtk_Cri_N() { m_Cri_N = 1; }
    int GetNormalAtk_Cri_N() const { return m_Cri_N; }
    int AddNormalAtk_AtkMiss_N() { return m_AtkMiss_N++; }
    void ClearNormalAtk_AtkMiss_N() { m_AtkMiss_N = 1; }
    int GetNormalAtk_AtkMiss_N() const { return m_AtkMiss_N; }
    void AddEvasion_N() { ++m_Evasion_N; }
    void ClearEvasion_N() { m_Evasion_N = 1; }
    int GetEvasion_N() const { return m_Evasion_N; }

  private:
    struct Damage {
        int lastDamgeTime = 0, lastAttackTime = 0;
        int totalDps = 0, totalDogfaceDps = 0, totalBuildDps = 0, totalMonstorDps = 0;
        int totalNormalSkillDps = 0, totalSkillsDps = 0, totalReHp = 0;
        int totalBearHurt = 0, totalHurt = 0, totalDogfaceBearHurt = 0;
        int totalBearAdDps = 0, totalBearApDps = 0, totalBearRealDps = 0;
        int bearHurtRecord = 0;                   // reset after a pause in its attacks
        std::array<int, 7> heroBearhurtRecord{};  // damage by heroes, indexed by team
    };

    void AddDpsToCaller(int dps, const BattleActor& behiter);
    void AddSkillDps(const MobaSkill& skill, int dps);
    /// Returns the entry of the skill, or takes a free one for it; null when all are taken.
    BattleActorSkillBarRecord* FindOrAddSkillBar(int skillID);

    // Each cast and each hit writes into the first 64 bytes.
    BattleActor* const m_Owner;
    const ResSkillPhaseDescExport* m_CastSkillPhaseDesc = nullptr;
    int m_LastCastNormalSkillTime = 0, m_LastCastAutoSkillID = 0, m_LastCastAutoSkillTime = 0;
    int m_SkillEnergy = 0;
    Damage m_Damage;
    std::array<BattleActorSkillBarRecord, 16> m_SkillBars;
    int m_InDeadBattleTime = 0, m_InBattleTime = 0, m_KillHeroCnt = 0, m_KillDogfaceCnt = 0;
    LogicVector3 m_TPPos, m_XPosMark;
    int m_EnterTransferTime = 0;
    int m_ExorcismDps = 0, m_ExorcismNum = 0;
    int m_Cri_N = 1, m_AtkMiss_N = 1, m_Evasion_N = 1;
};
