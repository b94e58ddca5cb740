/*
 * Implements nodes that send effects, sounds, animations and markers to the display and then wait.
 * OnStart() finds the unit or position, fills an argument struct and shows it; only the effect and
 * sound on a unit wait for later ticks. OnFrameTick() adds up time and calls Finish() once the
 * lifetime is over, which fires the node's output. The ids stay in m_Shown, from which the base
 * class stops them at the end.
 */
#include "battle/skills/nodes/EffectNodes.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"

// --- EffectOnActorNode ---

void EffectOnActorNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    mEffected = mAudioed = false;
    // The lifetime may be the 3 s default, while the animation below gets the graph's own value:
    // with 0 in a cast, the node lasts 3000 ms but timeLength is 0.
    m_FinishTime = LifeOf(mTemplateData->mFinishTime);
    BattleActor* actor = FindFirstActor(*mTemplateData);
    // Must finish here, because OnFrameTick() reads m_AvatarCustomRes, which is set only further
    // down.
    if (!actor) return FailInGraph("EffectOnActorNodeactorisnull,skillflow:{0}");
    mTarget = actor;
    // Has to follow the base OnStart(), which sets m_LODVisiable to true. The result holds back
    // the effect and the sound, but not the animation.
    UpdateVisibility(static_cast<LODEffectType>(mTemplateData->mEffectLodType), actor);
    m_AvatarCustomRes = &ResourcesFor(actor->GetModelSkinID());

    ActorAnimationArgs animation;
    animation.actorExport = actor->GetBattleActorExport();
    animation.animName = mTemplateData->mAnimName;
    animation.isSpecailCast = mTemplateData->mIsSpecailCast;
    animation.timeLength = static_cast<float>(mTemplateData->mFinishTime) / 1000;
    animation.bCrossFade = mTemplateData->mIsCrossFade;
    ShowAs(Animation, animation);
}

void EffectOnActorNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    if (!mEffected && mTimeCounter >= m_AvatarCustomRes->mEffectDelay) {
        // Set even when nothing is shown, so an effect that is hidden or has lost its unit at this
        // moment isn't tried again later.
        mEffected = true;
        if (m_LODVisiable && mTarget.IsVaild()) PlayEffect();
    }
    if (!mAudioed && mTimeCounter >= m_AvatarCustomRes->mAudioDelay) {
        mAudioed = true;
        if (m_LODVisiable && mTarget.IsVaild())
            m_Shown[Audio] =
                ShowAudio(*m_AvatarCustomRes, mTemplateData->GetOnePointNodeInfo(*this),
                          mTarget.ins->GetBattleActorExport());
    }
    // Checked last, so an effect due in the same tick as the end is still sent first. A lifetime
    // of 0 or less never ends here.
    if (m_FinishTime > 0 && mTimeCounter >= m_FinishTime) Finish(mTemplateData->mOutputFinish);
}

void EffectOnActorNode::PlayEffect() {
    constexpr float kNoScale = 0.001f;
    EffectOnActorArgs effect;
    effect.actorExport = mTarget.ins->GetBattleActorExport();
    // The side of the unit that carries the effect decides which path is used, not the side of the
    // caster.
    effect.effectPath = EffectPathFor(*m_AvatarCustomRes, mTarget.ins);
    effect.one_nodeInfo = mTemplateData->GetOnePointNodeInfo(*this);
    effect.materialPath = m_AvatarCustomRes->mMaterialPath;
    // A scale below 0.001, such as 0, counts as not set and becomes 1, while 0.5 is kept.
    effect.scale = mTemplateData->mScale < kNoScale ? 1 : mTemplateData->mScale;
    effect.effectPlayLodType = mTemplateData->mEffectPlayLodType;
    effect.lodEffectType = static_cast<LODEffectType>(mTemplateData->mEffectLodType);
    ShowAs(Effect, effect);
}

void EffectOnActorNode::OnEnd() {
    DrawingNodeBase::OnEnd();
    mTarget = {};
}

// --- EffectOnPosNode ---

void EffectOnPosNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    const EffectOnPosNodeTemplate& t = *mTemplateData;
    m_FinishTime = LifeOf(t.mFinishTime);
    LogicVector3 position, dir;
    BattleActor* actor = nullptr;
    // Without a spot the node ends quietly, with neither a log entry nor its output.
    if (!FindPlacement(position, dir, actor)) return SetFinished();
    // The offset is added along the world axes and isn't turned with dir.
    position += LogicVector3(t.mXHor, t.mYHight, t.mZVer);
    UpdateVisibility(static_cast<LODEffectType>(t.mEffectLodType),
                     actor ? actor : mRunFlow->GetCaster());
    // The node stays active though it shows nothing. Its output still fires after the same time,
    // so the graph runs alike whatever the visibility.
    if (!m_LODVisiable) return;

    const auto& resources = ResourcesFor(mRunFlow->GetCasterModelSkinID());
    if (!resources.mEffectPath.empty()) {
        const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
        EffectOnPosArgs effect;
        effect.effectPath = EffectPathFor(resources, skill ? skill->GetOwner() : nullptr);
        effect.pos = position.ToFloat();
        effect.rot = dir;
        // Both factors are in 1/10000: a scale of 5000 with a ratio of 12000 gives 6000. The
        // product is built in 64 bits, as it can exceed an int.
        effect.scale = static_cast<float>(int64_t{t.mScale} * GetAreaUpRadio() / 10000);
        effect.effectPlayLodType = t.mEffectPlayLodType;
        effect.lodEffectType = static_cast<LODEffectType>(t.mEffectLodType);
        ShowAs(Effect, effect);
    }
    if (!resources.mAudioPath.empty()) {
        PosAudioArgs audio;
        audio.audioPath = resources.mAudioPath;
        audio.pos = position.ToFloat();
        audio.isStopAudioOnEnd = resources.mIsStopAudioOnEnd;
        audio.playLodType = t.mEffectPlayLodType;
        ShowAs(Audio, audio);
    }
}

bool EffectOnPosNode::FindPlacement(LogicVector3& position, LogicVector3& dir,
                                    BattleActor*& actor) const {
    // A position variable wins over a unit of the same name. If no facing variable is found, dir
    // keeps the caller's value and the spot is still valid.
    if (const auto* posVar = GetNodeVar<VarPosition>(mTemplateData->mPosVarName)) {
        position = posVar->value;
        const std::string_view name = mTemplateData->m_InDirParamName;
        const auto* facing = GetNodeVar<VarPosition>(name.empty() ? VarName::skilldir : name);
        if (facing) dir = facing->value;
        return true;
    }
    actor = FindActor(mTemplateData->mPosVarName);
    if (!actor) return false;
    position = actor->GetPosition();
    // Takes the map's height below a flying unit, so that the effect lies on the ground instead of
    // in the air.
    if (actor->IsFlying()) position.y = BattleMapUtils::GetMapPosY(position);
    dir = actor->GetFaceDir();
    return true;
}

int EffectOnPosNode::GetAreaUpRadio() const {
    const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
    if (!skill || !skill->GetOwner()) return 10000;
    // 10000 means unchanged, and the attribute is added to it: 2000 gives 12000, or 120%. Without
    // a cast or its owner there is nothing to add.
    return 10000 + CasterSkillAttr(*mRunFlow, mTemplateData->mRangeSkillLabelType,
                                   mTemplateData->mRangeSkillAttrType);
}

void EffectOnPosNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    if (m_FinishTime > 0 && mTimeCounter >= m_FinishTime) Finish(mTemplateData->mOutputFinish);
}

// --- EffectOnScreenNode ---

void EffectOnScreenNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    const EffectOnScreenNodeTemplate& t = *mTemplateData;
    m_FinishTime = LifeOf(t.mFinishTime);
    const BattleActor* attacker = FindActor(VarName::attacker);
    // Having no attacker isn't an error here. The lifetime is already set, so the node waits it
    // out and fires its output without having shown anything.
    if (!attacker) return;
    EffectOnScreenArgs effect;
    effect.actorExport = attacker->GetBattleActorExport();
    effect.effectPath = ResourcesFor(attacker->GetModelSkinID()).mEffectPath;
    effect.parentLayer = t.mParentLayer;
    // The node doesn't judge who may see the effect; it passes the flags on together with the
    // attacker.
    effect.bAllShow = t.mAllShow;
    effect.bSameLegion = t.mSameLegion;
    effect.bSameTeam = t.mSameTeam;
    ShowAs(Effect, effect);
}

void EffectOnScreenNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    if (m_FinishTime > 0 && mTimeCounter >= m_FinishTime) Finish(mTemplateData->mOutputFinish);
}

// --- SkillRangeNode ---

void SkillRangeNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    const BattleActor* side = FindActor(VarName::attacker);
    // The owner stands in where there is no attacker. Only the legion is taken from this unit; the
    // ring's centre comes from mPosVarName.
    if (!side) side = FindActor(VarName::owner);
    if (!side) return Fail("SkillRangeNode.Start() attacker or owner is null!", "");

    const SkillRangeNodeTemplate& t = *mTemplateData;
    SkillRangeEffectArgs ring;
    // A position gives a fixed centre, whereas a unit is passed as itself and not as its current
    // position.
    if (const auto* position = GetNodeVar<VarPosition>(t.mPosVarName))
        ring.centerPos = position->value;
    else if (const BattleActor* actor = FindActor(t.mPosVarName))
        ring.actorExport = actor->GetBattleActorExport();
    else
        return Fail("SkillRangeNode.Start() 变量名错误!", "");
    ring.curLegionType = side->GetLegionType();
    ring.my_effectPath = t.mMyIdentifyEffectPath;
    ring.enemy_effectPath = t.mEnemyIdentifyEffectPath;
    ring.height = t.mYHight;
    ring.range = t.mRange;
    ShowAs(Effect, ring);
}

void SkillRangeNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    // Doesn't go through LifeOf(), so 0 means no limit even in a cast, where other nodes would end
    // after 3 s.
    const int finishTime = mTemplateData->mFinishTime;
    if (finishTime > 0 && mTimeCounter >= finishTime) Finish(mTemplateData->mOutputFinish);
}

// --- ArrowMarkPosNode ---

void ArrowMarkPosNode::OnStart(const VarContainer& vars) {
    DrawingNodeBase::OnStart(vars);
    const ArrowMarkPosNodeTemplate& t = *mTemplateData;
    const BattleActor* actor = FindFirstActor(t);
    if (!actor) return FailInGraph("ArrowMarkPosNodeactorisnull,skillflow:{0}");
    EffectArrowMarkPosArgs arrow;
    arrow.actorExport = actor->GetBattleActorExport();
    // Read once at the start; the node doesn't send a mark recorded later.
    arrow.markPos = actor->GetActorBlackboard()->GetXPoMarksRecord();
    arrow.effectPath = t.mIdentifyEffectPath;
    arrow.one_nodeInfo = t.GetOnePointNodeInfo(*this);
    arrow.effectPlayLodType = t.mEffectPlayLodType;
    arrow.lodEffectType = static_cast<LODEffectType>(t.mEffectLodType);
    arrow.radius1 = t.mRadius1;
    arrow.radius2 = t.mRadius2;
    ShowAs(Effect, arrow);
}

void ArrowMarkPosNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    // There is no exception for 0 here: such an arrow ends on its first tick.
    if (mTimeCounter >= mTemplateData->mFinishTime) Finish(mTemplateData->mOutput);
}
