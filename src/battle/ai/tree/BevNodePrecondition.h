#pragma once

#include <memory>

#include "battle/Names.h"
#include "battle/ai/AITypes.h"

/// Says whether a node may run. Conditions write into the unit's records and draw numbers: ask each
/// once, in the given order, and keep no answer.
class BevNodePrecondition {
  public:
    virtual ~BevNodePrecondition() = default;
    virtual bool ExternalCondition(const BevNodeInputParam& input) = 0;
    virtual void State(StateVisitor& visit) const = 0;

    /// Whether the unit does this by itself. Buffs overrule its mind: first those that force it,
    /// then those that forbid it.
    static bool CheckBevBuffControl(BattleActor* owner, Bev_AIAutoControlType type);
};

/// A condition that keeps nothing from frame to frame: most are just a function.
///
///     bool Stand(const BevNodeInputParam& input);
///     {"MOBA.BevHeroCondStand", New<BevNodePrecondition, BevCondition<Stand>>, ...}
template <bool (*Ask)(const BevNodeInputParam&)>
class BevCondition final : public BevNodePrecondition {
  public:
    bool ExternalCondition(const BevNodeInputParam& input) override { return Ask(input); }
    void State(StateVisitor&) const override {}
};

class BevNodePreconditionTRUE : public BevNodePrecondition {
  public:
    bool ExternalCondition(const BevNodeInputParam&) override { return true; }
    void State(StateVisitor&) const override {}
};

class BevNodePreconditionFALSE : public BevNodePrecondition {
  public:
    bool ExternalCondition(const BevNodeInputParam&) override { return false; }
    void State(StateVisitor&) const override {}
};

class BevNodePreconditionNOT : public BevNodePrecondition {
  public:
    explicit BevNodePreconditionNOT(std::unique_ptr<BevNodePrecondition> lhs);
    bool ExternalCondition(const BevNodeInputParam& input) override;
    void State(StateVisitor& visit) const override;

  private:
    std::unique_ptr<BevNodePrecondition> m_lhs;
};

/// Two conditions, the left one asked first. False when one is missing.
class BevNodePreconditionPair : public BevNodePrecondition {
  public:
    BevNodePreconditionPair(std::unique_ptr<BevNodePrecondition> lhs,
                            std::unique_ptr<BevNodePrecondition> rhs);
    void State(StateVisitor& visit) const override;

  protected:
    std::unique_ptr<BevNodePrecondition> m_lhs;
    std::unique_ptr<BevNodePrecondition> m_rhs;
};

/// Asks the right one only when the left one is true.
class BevNodePreconditionAND : public BevNodePreconditionPair {
  public:
    using BevNodePreconditionPair::BevNodePreconditionPair;
    bool ExternalCondition(const BevNodeInputParam& input) override;
};

/// Asks the right one only when the left one is false.
class BevNodePreconditionOR : public BevNodePreconditionPair {
  public:
    using BevNodePreconditionPair::BevNodePreconditionPair;
    bool ExternalCondition(const BevNodeInputParam& input) override;
};

/// Always asks both.
class BevNodePreconditionXOR : public BevNodePreconditionPair {
  public:
    using BevNodePreconditionPair::BevNodePreconditionPair;
    bool ExternalCondition(const BevNodeInputParam& input) override;
};
