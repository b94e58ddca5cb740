/*
 * Picks units from a list and fires the output for each. OnStart() copies the living ones to
 * m_TargetList, which the chosen methods then share: each one that sorts leaves its order to the
 * next, and a unit can be sent by several of them.
 */
#include "battle/skills/nodes/TargetListSortNode.h"

#include <algorithm>

#include "base/RandomMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/core/Battle.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

void TargetListSortNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    m_TargetList.Clear();
    const std::string& name = mTemplateData->mInputParamName;
    if (!GetNodeVar(name)) return LogUtils::LogError("TargetListSortNodeparamiserror:{0}", name);
    if (!mTemplateData->mOutput.IsLinked()) return;
    // A single unit is passed on directly, without regard to the level limit or the count.
    if (BattleActor* actor = FindActor(name))
        return FireOne(actor, mTemplateData->mOutParamName, mTemplateData->mOutput);
    if (const auto* list = GetNodeVar<VarBattleActorList>(name))
        for (const auto& actor : list->value)
            if (actor.IsALive()) m_TargetList.Add(actor.ins);

    if (mTemplateData->mUseLevelSort) SendByLevel();
    if (mTemplateData->mUseHpSort) SendByHp();
    if (mTemplateData->mUseLoopIndex) SendByLoopIndex();
    if (mTemplateData->mUseRandomIndex) SendByChance();
}

void TargetListSortNode::SendByLevel() {
    m_TargetList.Sort(BattleActorUtils::CompareFunc_Level);
    int sent = 0;
    // Goes from the back of the sorted list. Units above the maximum level are skipped and do not
    // use up mSortOutCnt.
    for (int i = m_TargetList.Count() - 1; i >= 0 && sent < mTemplateData->mSortOutCnt; --i) {
        if (m_TargetList[i]->GetLevel() > mTemplateData->mSortParam1) continue;
        Send(i);
        ++sent;
    }
}

void TargetListSortNode::SendByHp() {
    m_TargetList.Sort(BattleActorUtils::CompareFunc_Hp);
    const int size = m_TargetList.Count();
    const int count = std::min(size, mTemplateData->mSortOutCnt);
    // With five units and a count of 2, this sends 0 and 1 if mSortParam1 is negative, otherwise 4
    // and 3.
    for (int i = 0; i < count; ++i) Send(mTemplateData->mSortParam1 < 0 ? i : size - 1 - i);
}

void TargetListSortNode::SendByLoopIndex() {
    if (const BattleActor* attacker = FindActor(VarName::attacker))
        m_TargetList.Sort(BattleActorUtils::CompareFunc_Distance(attacker->GetPosition()));
    // The index wraps around: round 7 with three units sends 7 % 3 = 1, the second.
    const auto* round = GetNodeVar<VarInt>(VarName::loopIterIndex);
    if (round && round->value >= 0 && m_TargetList.Count() > 0)
        Send(round->value % m_TargetList.Count());
}

void TargetListSortNode::SendByChance() {
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    // An empty list has no valid index to draw.
    if (IsEnded() || !skill || m_TargetList.Count() == 0) return;
    Send(skill->GetOwner()->GetBattle()->GetRandomMger()->RandomInt(0, m_TargetList.Count() - 1));
}

void TargetListSortNode::Send(int index) {
    FireOne(m_TargetList[index], mTemplateData->mOutParamName, mTemplateData->mOutput);
}
