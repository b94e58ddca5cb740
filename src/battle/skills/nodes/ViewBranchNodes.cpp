/*
 * Chooses which visual branch of a skill's flow runs next, by the caster's skin, by chance, by a
 * per-unit counter or for a series of generated positions. The nodes do their whole work in
 * OnStart() and mark themselves finished before they fire an output. Random numbers and the attack
 * counter come from the display, not from the battle's own state.
 */
#include "battle/skills/nodes/ViewBranchNodes.h"

#include <algorithm>

#include "base/QuaternionD4.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"
#include "foundation/LogUtils.h"

void AvatarCompareDisplayNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    SetFinished();
    // Without a caster neither output fires, not even the one for other skins.
    if (!mRunFlow->GetCaster()) return;
    const AvatarCompareDisplayNodeTemplate& t = *mTemplateData;
    const int ids[] = {t.mAvatarId1, t.mAvatarId2, t.mAvatarId3, t.mAvatarId4, t.mAvatarId5};
    // Ids left unset are 0, so they match nothing but a skin id of 0.
    const bool isOne = std::ranges::find(ids, mRunFlow->GetCasterModelSkinID()) != std::end(ids);
    Fire(isOne ? t.mOutput : t.mOutput1);
}

void RandomNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    SetFinished();
    // Any other non-empty type fires no output.
    if (mTemplateData->mRandomType.empty())
        GoNex(BattleDisplayUtils::GetBattleDispayEvent().RandomForDisplay(
            0, mTemplateData->mRandomMax));
    else if (mTemplateData->mRandomType == "attack")
        RandomAttack();
}

void RandomNode::GoNex(int value) {
    const SocketOutput* const outputs[] = {&mTemplateData->mOutput0, &mTemplateData->mOutput1,
                                           &mTemplateData->mOutput2, &mTemplateData->mOutput3};
    // Values without an output end the branch silently. With a maximum of 6, the "attack" counter
    // also passes through 4 and 5, which fire nothing.
    if (value >= 0 && value < std::ssize(outputs)) Fire(*outputs[value]);
}

/// The display keeps one counter per unit, shared by all its skills.
void RandomNode::RandomAttack() {
    const BattleActor* attacker = FindActor(VarName::attacker);
    if (!attacker) return;
    auto& display = BattleDisplayUtils::GetActorDispayEvent();
    BattleActorExport* actor = attacker->GetBattleActorExport();
    int index = display.GetActorAnimationAttackAnimIdx(actor);
    // Wraps on reading, since the stored value may equal the maximum or come from a skill with a
    // larger one. A maximum of 3 gives 0, 1, 2, 0.
    if (index >= mTemplateData->mRandomMax) index = 0;
    GoNex(index);
    display.SetActorAnimationAttackAnimIdx(actor, index + 1);
}

void RandomPosNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    SetFinished();
    const std::string& name = mTemplateData->mPosVarName;
    const auto center = FindPosition(name);
    if (!center) return LogUtils::LogError("RandomPosNode.Start() 变量名错误!");
    // FindPosition() accepts a unit or a plain position. A unit also supplies the facing that the
    // ring starts from; a position uses the forward direction.
    const auto* actor = GetNodeVar<VarBattleActor>(name);
    GenRandPos(*center, actor ? actor->value.ins->GetFaceDir() : LogicVector3::forward);
    // The positions are complete before the first output fires. The output variable is overwritten
    // on each round, and the loop stops once an output ends the node.
    for (int i = 0; i < m_PosList.Count() && !IsEnded(); ++i) {
        m_VarContainer.SetVar(mTemplateData->mOutVarName, VarPosition::Create(m_PosList[i]));
        Fire(mTemplateData->mPosOutput);
    }
}

void RandomPosNode::GenRandPos(const LogicVector3& center, const LogicVector3& facing) {
    constexpr int kFullTurn = 3'600'000, kHalfTurn = 1'800'000;
    m_PosList.Clear();
    QuaternionD4 turn;
    // Angles are in 1/10000 degree. This half turn is what puts the first position behind the
    // facing.
    turn.FromAngleAxis(-kHalfTurn, LogicVector3::up);
    const QuaternionD4 base = QuaternionD4::DefaultDir.getRotationTo(facing) * turn;
    // At least one, which also keeps the division below from dividing by zero.
    const int count = std::max(mTemplateData->mNumber, 1);
    for (int i = 0; i < count; ++i) {
        // Equal steps around the circle: a count of 4 gives 0, 90, 180 and 270 degrees from the
        // first position.
        turn.FromAngleAxis(kFullTurn / count * i, LogicVector3::up);
        LogicVector3 dir = OnGround(turn * base * QuaternionD4::DefaultDir);
        dir.NormalizeD4();
        const int distance = BattleDisplayUtils::GetBattleDispayEvent().RandomForDisplay(
            mTemplateData->mMinRange, mTemplateData->mRange);
        m_PosList.Add(center + Along(dir, distance));
    }
}
