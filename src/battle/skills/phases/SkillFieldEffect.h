#pragma once

#include "battle/Fwd.h"

/// Finds the units in a skill field, and applies the field's effects to them.
class SkillFieldEffect {
  public:
    /// Clears the list and fills it. `excludeActor` may be null.
    static void FindActor(TList<BattleActor*>& actorList, const SkillField& skillField,
                          const BattleActor* excludeActor, bool isTriggerOnce);

    /// Applies both effects of the field's row. Removes units with a spell shield from the list.
    static void DoEffect(SkillFieldEffectStatus effectStatus, const SkillField& skillField,
                         TList<BattleActor*>& actorList);
    /// Applies one effect, as on entering, regardless of shields. For what a field does to its own
    /// caster or on its removal. Does not pull.
    static void DoOneEffect(const SkillField& skillField,
                            const SkillFieldTriggerEffectExport& triggerEffect,
                            TList<BattleActor*>& actorList);
};
