#pragma once

#include "battle/Names.h"

/// Whom a skill field finds, and what it does to them.
class SkillFieldEffect {
  public:
    /// Clears the list and fills it. `excludeActor` may be null.
    static void FindActor(TList<BattleActor*>& actorList, const SkillField& skillField,
                          const BattleActor* excludeActor, bool isTriggerOnce);

    /// Both effects of the field's row. Takes those out of the list whom a spell shield protects.
    static void DoEffect(SkillFieldEffectStatus effectStatus, const SkillField& skillField,
                         TList<BattleActor*>& actorList);
    /// One effect, as on entering, whatever shields there are: what a field does to its own caster,
    /// or when it is removed. It does not pull.
    static void DoOneEffect(const SkillField& skillField,
                            const SkillFieldTriggerEffectExport& triggerEffect,
                            TList<BattleActor*>& actorList);
};
