#pragma once

#include <span>

#include "battle/Names.h"

/// What a perk is told.
struct BattleEffectInput {
    BattleEffectType battleEffectType{};  ///< of a query
    BattleActor* attacker = nullptr;
    BattleActor* hitActor = nullptr;
    LogicVector3 hitPos{};
    const SkillDataCopy* skillDataCopy = nullptr;
    int damageVal = 0;
    bool isCri = false;
    SkillDescType skillDescType{};  ///< perks of this kind of skills are triggered too
    BattleEffectUnit* battleEffectUnit = nullptr;  ///< the perk itself
    SkillRunTimeFlow* runtimeFlow = nullptr;
    int effectNodeId = 0;
    const ResSkillPhaseDescExport* resSkillPhaseDescExport = nullptr;
    const ResSkillEffectExport* resEffectExport = nullptr;
};

/// What perks answer to a query. All perks of a kind write into the same answer, so the last one
/// decides.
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

/// Small rules that the player's side brings into a battle from its collections, skins, equipment,
/// gems and relics, or buys there. They belong to the running battle, and last as long as it does.
class BattleEffect {
  public:
    /// Grants what the player brings, when the battle starts: attributes, skills and perks.
    static void OnInitBattleEffect(Battle* battle);
    /// Grants perks and their attributes. Ids without a row are skipped: lists are filled up with
    /// 0.
    static void AddBattleEffect(std::span<const int32_t> ids);

    /// Runs every perk of a trigger for what it does.
    static void TriggerEffect(BattleEffectTrigger trigger, const BattleEffectInput& input);
    /// Asks every perk of the input's kind. Each blow asks a dozen times, mostly nobody.
    static BattleEffectOutput GetEffectAttr(const BattleEffectInput& input) {
        return s_HasAnswers ? Ask(input) : BattleEffectOutput{};
    }

    /// The stronger perk of the same group that stands in for this one.
    static bool GetReplaceEffectID(int id, int& replaceID);

    static void ResetState();
    static void State(StateVisitor& visit);

  private:
    /// What a perk does when it is attached happens here, and may ask those before it already.
    static void Register(const ResGemRandomGroupDescExport& row);
    static BattleEffectOutput Ask(const BattleEffectInput& input);

    static inline bool s_HasAnswers = false;  ///< whether any perk answers questions
};
