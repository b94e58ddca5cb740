#pragma once

#include <memory>
#include <vector>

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

/// Nodes may share one that keeps nothing.
using BevCondPtr = std::shared_ptr<BevNodePrecondition>;

/// What the children of a node ask, in their order. Null for a child that asks nothing.
using BevConditionList = std::shared_ptr<std::vector<BevNodePrecondition*>>;

/// A condition that keeps nothing from frame to frame: most are just a function.
///
///     bool Stand(const BevNodeInputParam& input);
///     {"MOBA.BevHeroCondStand", BevCondition<Stand>::TheOnly, ...}
template <bool (*Ask)(const BevNodeInputParam&)>
class BevCondition final : public BevNodePrecondition {
  public:
    static BevCondPtr TheOnly() {
        static const auto only = std::make_shared<BevCondition>();
        return only;
    }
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
    explicit BevNodePreconditionNOT(BevCondPtr lhs);
    bool ExternalCondition(const BevNodeInputParam& input) override;
    void State(StateVisitor& visit) const override;

  private:
    BevCondPtr m_lhs;
};

/// Two conditions, the left one asked first. False when one is missing.
class BevNodePreconditionPair : public BevNodePrecondition {
  public:
    BevNodePreconditionPair(BevCondPtr lhs, BevCondPtr rhs);
    void State(StateVisitor& visit) const override;

  protected:
    BevCondPtr m_lhs;
    BevCondPtr m_rhs;
};

/// Asks the right one only when the left one is true.
class BevNodePreconditionAND : public BevNodePreconditionPair {
  public:
    BevNodePreconditionAND(BevCondPtr lhs, BevCondPtr rhs);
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
