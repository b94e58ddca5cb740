/*
 * Evaluates the yes/no conditions that decide whether a node may run. The combinators hold other
 * conditions and ask them recursively, passing the same input down. A combinator with a missing
 * operand answers false.
 */
#include "battle/ai/tree/BevNodePrecondition.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/buffs/BuffFlags.h"
#include "foundation/LogUtils.h"

bool BevNodePrecondition::CheckBevBuffControl(BattleActor* owner, Bev_AIAutoControlType type) {
    const BuffAIAutoStatusSet& buffs = *owner->GetBuffMgr()->GetBuffAIAutoStatusSet();
    // The forcing flag is tested first, so it wins when buffs set both flags; the unit's own
    // setting counts only when neither is set.
    if (buffs.GetAutoFlag(type)) return true;
    return !buffs.GetReverseAutoFlag(type) && owner->GetAISystem()->GetAutoFlag(type);
}

BevNodePreconditionNOT::BevNodePreconditionNOT(BevCondPtr lhs) : m_lhs(std::move(lhs)) {}

bool BevNodePreconditionNOT::ExternalCondition(const BevNodeInputParam& input) {
    // Without an operand this is false, not the opposite of a missing condition's false.
    return m_lhs && !m_lhs->ExternalCondition(input);
}

void BevNodePreconditionNOT::State(StateVisitor& visit) const {
    visit("m_lhs", m_lhs);
}

BevNodePreconditionPair::BevNodePreconditionPair(BevCondPtr lhs, BevCondPtr rhs)
    : m_lhs(std::move(lhs)), m_rhs(std::move(rhs)) {}

void BevNodePreconditionPair::State(StateVisitor& visit) const {
    visit("m_lhs", m_lhs);
    visit("m_rhs", m_rhs);
}

BevNodePreconditionAND::BevNodePreconditionAND(BevCondPtr lhs, BevCondPtr rhs)
    : BevNodePreconditionPair(std::move(lhs), std::move(rhs)) {
    if (!m_lhs || !m_rhs) LogUtils::LogError("BevNodePreconditionNOT lhs is NULL");
}

bool BevNodePreconditionAND::ExternalCondition(const BevNodeInputParam& input) {
    return m_lhs && m_rhs && m_lhs->ExternalCondition(input) && m_rhs->ExternalCondition(input);
}

bool BevNodePreconditionOR::ExternalCondition(const BevNodeInputParam& input) {
    // Both must be present: with a null m_rhs the result is false even if m_lhs would be true.
    return m_lhs && m_rhs && (m_lhs->ExternalCondition(input) || m_rhs->ExternalCondition(input));
}

bool BevNodePreconditionXOR::ExternalCondition(const BevNodeInputParam& input) {
    if (!m_lhs || !m_rhs) return false;
    // Kept in its own statement because C++ does not fix which side of != is evaluated first.
    const bool left = m_lhs->ExternalCondition(input);
    return left != m_rhs->ExternalCondition(input);
}
