#pragma once

/// One link in a chain of buffs, casts and fields that set each other off: it lasts as long as what
/// is done in it. A chain without end, or one that branches beyond all measure, is cut, together
/// with all that hangs on it, at the same link on every device.
class EffectChain {
  public:
    enum class Kind { Buff, Skill, Field };

    EffectChain(Kind kind, int id);
    ~EffectChain();
    EffectChain(const EffectChain&) = delete;
    EffectChain& operator=(const EffectChain&) = delete;

    bool IsCut() const;
};
