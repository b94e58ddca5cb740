#pragma once

/// One step in a chain of buffs, casts and fields that trigger each other. Create one on the stack
/// for as long as the step's effects run. A chain that never ends, or branches without limit, is
/// cut at the same step on every device, with everything that it would still trigger.
class EffectChain {
  public:
    enum class Kind { Buff, Skill, Field };

    EffectChain(Kind kind, int id);
    ~EffectChain();
    EffectChain(const EffectChain&) = delete;
    EffectChain& operator=(const EffectChain&) = delete;

    /// True once the chain has been cut: the caller must then skip the step's effects.
    bool IsCut() const;
};
