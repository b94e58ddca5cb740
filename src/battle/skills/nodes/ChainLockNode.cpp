/*
 * Keeps a set of chains from the caster to living units nearby and fires an output for each of
 * them at intervals. Every tick up to the timeout searches again and drops the chains whose unit
 * is no longer found, but only a tick on which a hit is due adds chains and fires. The chain list
 * ties the steps together: it decides who is hit, and it holds the display ids needed to remove
 * effects and sounds.
 */
#include "battle/skills/nodes/ChainLockNode.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "tables/battle/SkillTypes.h"
#include "tables/lobby/LevelOfDetail.h"

void ChainLockNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TimeCounter = m_LastHitTime = 0;
    m_SkillRuntime = mRunFlow->GetSkillRuntime();
    m_CasterActor = m_SkillRuntime ? m_SkillRuntime->GetOwner() : nullptr;
    if (!m_CasterActor || !m_CasterActor->IsALive()) SetFinished();
}

void ChainLockNode::OnFrameTick(int tick) {
    m_TimeCounter += tick;
    if (m_TimeCounter > mTemplateData->mTimeout || !m_CasterActor->IsALive()) {
        SetFinished();
        return Fire(mTemplateData->mOutputFinish);
    }
    FindTargets();
    DropChains();
    // Zero means no hit yet, so the first tick hits without waiting. Later hits count from the
    // tick of the last one: with an interval of 500 and ticks of 66, hits come at 66 and 594.
    if (m_LastHitTime != 0 && m_TimeCounter - m_LastHitTime < mTemplateData->mHitInterVal) return;
    m_LastHitTime = m_TimeCounter;
    AddChains();
    for (const ChainLockInfo& chain : m_ChainInfoList)
        if (chain.target.IsVaild())
            FireOne(chain.target.ins, mTemplateData->mOutName, mTemplateData->mOutputHit);
}

void ChainLockNode::FindTargets() {
    m_SkillRuntime->DoSearchTarget(
        m_TargetList,
        {.phaseIndex = mTemplateData->mPhase, .center = m_CasterActor->GetPosition(), .dir = {}});
    m_TargetList.Retain([](const BattleActor* actor) { return actor->IsALive(); });
}

void ChainLockNode::DropChains() {
    // Runs backwards so that removing an entry does not disturb the indexes still to be visited.
    for (int i = m_ChainInfoList.Count() - 1; i >= 0; --i) {
        ChainLockInfo& chain = m_ChainInfoList[i];
        if (chain.target.IsVaild() && m_TargetList.Contains(chain.target.ins)) continue;
        // Must come before the removal, as the entry holds the only copy of the display ids.
        Stop(chain);
        m_ChainInfoList.RemoveAt(i);
    }
}

void ChainLockNode::AddChains() {
    for (BattleActor* actor : m_TargetList) {
        // Units get free chains in search order: with a maximum of 3 and two chains left, only the
        // first unchained unit found gets one.
        if (m_ChainInfoList.Count() >= mTemplateData->mHitMaxNum) return;
        if (actor != m_CasterActor && !IsChained(actor)) AddChainLockActorToActor(actor);
    }
}

bool ChainLockNode::IsChained(const BattleActor* actor) const {
    for (const ChainLockInfo& chain : m_ChainInfoList)
        if (chain.target.ins == actor) return true;
    return false;
}

void ChainLockNode::AddChainLockActorToActor(BattleActor* target) {
    const ChainLockNodeTemplate& t = *mTemplateData;
    const auto& resources = ResourcesFor(m_CasterActor->GetModelSkinID());
    UpdateVisibility(LODEffectType::LODEFFECTTYPE_ATTACKEFFECT_FLY, target);
    EffectChainOnActorArgs effect;
    effect.effectPath = resources.mEffectPath;
    effect.startActor = m_CasterActor->GetBattleActorExport();
    effect.startAnchor = t.mAnchor;
    effect.endActor = target->GetBattleActorExport();
    effect.endAnchor = t.mEndAnchor;
    effect.effectPlayLodType = t.mEffectPlayLodType;

    ChainLockInfo chain{target};
    chain.effectInsId = Show(effect);
    // Without a sound, the id stays 0.
    if (!resources.mAudioPath.empty())
        chain.audioInsId = Show(AudioAt(*target, resources.mAudioPath));
    m_ChainInfoList.Add(chain);
}

void ChainLockNode::Stop(ChainLockInfo& chain) {
    StopShowing(chain.effectInsId);
    StopShowing(chain.audioInsId);
}

void ChainLockNode::OnEnd() {
    for (ChainLockInfo& chain : m_ChainInfoList) Stop(chain);
    m_ChainInfoList.Clear();
    BaseNode::OnEnd();
}

void ChainLockNode::State(StateVisitor& visit) const {
    visit("m_TimeCounter", m_TimeCounter);
    visit("m_LastHitTime", m_LastHitTime);
    for (const ChainLockInfo& chain : m_ChainInfoList) visit("target", chain.target);
}
