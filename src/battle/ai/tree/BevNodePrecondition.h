#pragma once

#include <memory>
#include <vector>

#include "battle/Fwd.h"
#include "battle/ai/AITypes.h"

/// Decides whether a node can run. Conditions may write into the unit's records and use random
/// numbers: evaluate each once, in the given order, and do not cache the result.
class BevNodePrecondition {
  public:
    virtual ~BevNodePrecondition() = default;
    virtual bool ExternalCondition(const BevNodeInputParam& input) = 0;
    virtual void State(StateVisitor& visit) const = 0;

    /// True when the unit does this automatically. Buffs override its AI: first those that force
    /// the behaviour, then those that forbid it.
    static bool CheckBevBuffControl(BattleActor* owner, Bev_AIAutoControlType type);
};

/// Nodes can share a condition that has no state.
using BevCondPtr = std::shared_ptr<BevNodePrecondition>;

/// The conditions of a node's children, in order. Null for a child without one.
using BevConditionList = std::shared_ptr<std::vector<BevNodePrecondition*>>;

/// A condition without state. Most are just a function.
///
///     bool Stand(const BevNodeInputParam& input);
///     {"MOBA.BevHeroCondStand", BevCondition<Stand>::Instance, ...}
template <bool (*Check)(const BevNodeInputParam&)>
class BevCondition final : public BevNodePrecondition {
  public:
    static BevCondPtr Instance() {
        static const auto instance = std::make_shared<BevCondition>();
        return instance;
    }
    bool ExternalCondition(const BevNodeInputParam& input) override { return Check(input); }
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

/// Two conditions; the left one is checked first. False when one is missing.
class BevNodePreconditionPair : public BevNodePrecondition {
  public:
    BevNodePreconditionPair(BevCondPtr lhs, BevCondPtr rhs);
    void State(StateVisitor& visit) const override;

  protected:
    BevCondPtr m_lhs;
    BevCondPtr m_rhs;
};

/// Checks the right one only when the left one is true.
class BevNodePreconditionAND : public BevNodePreconditionPair {
  public:
    BevNodePreconditionAND(BevCondPtr lhs, BevCondPtr rhs);
    bool ExternalCondition(const BevNodeInputParam& input) override;
};

/// Checks the right one only when the left one is false.
class BevNodePreconditionOR : public BevNodePreconditionPair {
  public:
    using BevNodePreconditionPair::BevNodePreconditionPair;
    bool ExternalCondition(const BevNodeInputParam& input) override;
};

/// Always checks both.
class BevNodePreconditionXOR : public BevNodePreconditionPair {
  public:
    using BevNodePreconditionPair::BevNodePreconditionPair;
    bool ExternalCondition(const BevNodeInputParam& input) override;
};
