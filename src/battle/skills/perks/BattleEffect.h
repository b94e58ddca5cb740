#pragma once

#include <span>

#include "battle/Fwd.h"

/// The input of a perk.
struct BattleEffectInput {
    BattleEffectType battleEffectType{};  ///< the kind of perk, for queries
    BattleActor* attacker = nullptr;
    BattleActor* hitActor = nullptr;
    LogicVector3 hitPos{};
    const SkillDataCopy* skillDataCopy = nullptr;
    int damageVal = 0;
    bool isCri = false;
    SkillDescType skillDescType{};                 ///< also triggers perks of this kind of skills
    BattleEffectUnit* battleEffectUnit = nullptr;  ///< the perk itself
    SkillRunTimeFlow* runtimeFlow = nullptr;
    int effectNodeId = 0;
    const ResSkillPhaseDescExport* resSkillPhaseDescExport = nullptr;
    const ResSkillEffectExport* resEffectExport = nullptr;
};

/// The answer to a query. All perks of a kind write to the same one, so the last perk wins.
struct BattleEffectOutput {
    int value = 0;
    bool surelyCri = false;
    bool extCastSkill = false;
    bool bSeckill = false;
    bool bInitReplaceSkill = false;
    bool immunityDmg = false;
    bool ignoreReduce = false;
    bool changeDamage = false;
};

/// Battle perks: small rules that the player's side brings into a battle from collections, skins,
/// equipment, gems and relics, or buys there. They last until the battle ends.
class BattleEffect {
  public:
    /// Grants the attributes, skills and perks that the player brings into the battle.
    static void OnInitBattleEffect(Battle* battle);
    /// Grants perks and their attributes. Skips ids without a row, as lists are padded with 0.
    static void AddBattleEffect(std::span<const int32_t> ids);

    /// Runs all perks of a trigger.
    static void TriggerEffect(BattleEffectTrigger trigger, const BattleEffectInput& input);
    /// Queries all perks of the input's kind. Every hit makes a dozen queries, mostly unanswered.
    static BattleEffectOutput GetEffectAttr(const BattleEffectInput& input) {
        return s_HasQueryPerks ? Query(input) : BattleEffectOutput{};
    }

    /// Finds the stronger perk of the same group that replaces this one, if any.
    static bool GetReplaceEffectID(int id, int& replaceID);

    static void ResetState();
    static void State(StateVisitor& visit);

  private:
    /// Registers a perk, and runs it if it acts when attached. It can already query earlier perks.
    static void Register(const ResGemRandomGroupDescExport& row);
    static BattleEffectOutput Query(const BattleEffectInput& input);

    static inline bool s_HasQueryPerks = false;  ///< whether any perk answers queries
};
