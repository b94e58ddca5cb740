/*
 * Runs the part that skill displays share: Start() copies the command's settings and hands over to
 * the derived OnStart(), Update() scales the time, and End() gives effects back. Play(), PlayOn()
 * and PlayLine() ask MayShow() first and then go through CountEffect(), which adds to a count per
 * LOD kind that EffectMgr keeps. m_Counted is this node's part of that count. Stop() and
 * SetFinished() take it off again, so it is back at 0 when a run ends.
 */
#include "display/flow/RTFlowDisplayNode.h"

#include "audio/AudioMgr.h"
#include "battle/core/BattleCore.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/effects/EffectMgr.h"
#include "display/effects/EffectPlayer.h"
#include "display/lod/LODMgr.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "tables/lobby/LevelOfDetail.h"

using engine::Rotation;
using engine::Vec3;

// --- lifecycle ---

void RTFlowDisplayNode::Start(int insId, const DisplayNodeRules& rules,
                              const RTFlowDisplayCmdInput& input) {
    m_InsId = insId;
    // Keeps only the address, so the rules must outlive the run: Update(), MayShow() and
    // CountEffect() read them later.
    m_Rules = &rules;
    m_bFinished = false;
    m_Effect = nullptr;
    m_TimeCounter = 0;
    m_Speed = input.nodeExport.speed;
    m_LODVisiable = input.nodeExport.bLODVisiable;
    m_CastTeamType = input.nodeExport.casterTeamType;
    m_CastLegionType = input.nodeExport.castLegionType;
    m_ControlTeam = BattleCore::DecisionDisplay(m_CastTeamType, true, true);
    SetArgs(*input.args);
    // Must follow SetArgs(), which may take a kind from the arguments; a kind in the rules wins.
    if (rules.kind) m_LODEffectType = *rules.kind;
    // Comes last, as effects played in OnStart() need the speed, team and kind set above.
    OnStart();
}

void RTFlowDisplayNode::Update(float elaspedTime) {
    // At speed 2, a frame of 0.02 s counts as 0.04 s, or as 0.08 s with appliesSpeedTwice.
    const float elapsed = elaspedTime * m_Speed * (m_Rules->appliesSpeedTwice ? m_Speed : 1);
    m_TimeCounter += elapsed;
    OnUpdate(elapsed);
}

void RTFlowDisplayNode::End() {
    // A node that ended by itself gets no OnEnd() here, and SetFinished() does not call it either.
    // Such a node must release whatever it holds besides m_Effect before it finishes.
    if (m_bFinished) return;
    OnEnd();
    SetFinished();
}

void RTFlowDisplayNode::SetFinished() {
    StopEffect();
    while (m_Counted > 0) Uncount();  // effects that ended by themselves
    m_bFinished = true;
}

// --- effects ---

bool RTFlowDisplayNode::MayShow(const std::string& effectPath) const {
    const LODMgr* lod = LODMgr::Ins();
    // A kind without `counts` is held to the limit but does not add to it.
    const bool isLimited = m_Rules->counts || m_Rules->kind;
    return m_LODVisiable && !effectPath.empty() &&
           !(lod && isLimited && lod->IsEffectAliveMax(m_LODEffectType));
}

// Uncount() reads m_LODEffectType again, so the kind must not change while effects are counted, or
// another kind would be reduced.
EffectPlayer* RTFlowDisplayNode::CountEffect(EffectPlayer* effect) {
    if (!effect || !m_Rules->counts) return effect;
    EffectMgr::InRefEffect(m_LODEffectType);
    ++m_Counted;
    return effect;
}

void RTFlowDisplayNode::Uncount() {
    EffectMgr::DeRefEffect(m_LODEffectType);
    --m_Counted;
}

EffectPlayer* RTFlowDisplayNode::Play(const std::string& effectPath, Vec3 pos, Rotation rot,
                                      uint8_t playLodType) {
    if (!MayShow(effectPath)) return nullptr;
    return CountEffect(EffectMgr::PlayEffect(effectPath, m_ControlTeam, m_CastLegionType, pos, rot,
                                             m_Speed, static_cast<EffectPlayLodType>(playLodType),
                                             false));
}

EffectPlayer* RTFlowDisplayNode::PlayOn(ActorDisplay* display, const SkillNodeEffectInfo& at,
                                        const std::string& effectPath, uint8_t playLodType) {
    if (!display || !at.queryResult || !MayShow(effectPath)) return nullptr;
    return CountEffect(EffectMgr::PlayEffect(effectPath, display, at.anchor, !at.bVirtualParent,
                                             at.posOffset, m_Speed,
                                             static_cast<EffectPlayLodType>(playLodType)));
}

EffectPlayer* RTFlowDisplayNode::PlayLine(const std::string& effectPath, Vec3 from, Vec3 to,
                                          uint8_t playLodType) {
    if (!MayShow(effectPath)) return nullptr;
    return CountEffect(
        EffectMgr::PlayLineRenderEffect(effectPath, m_ControlTeam, m_CastLegionType, from, to,
                                        static_cast<EffectPlayLodType>(playLodType)));
}

void RTFlowDisplayNode::Stop(engine::Ref<EffectPlayer>& effect) {
    if (!effect) return;
    // Stays at 0 for nodes whose rules do not count, which leaves the shared count alone.
    if (m_Counted > 0) Uncount();
    EffectMgr::Resycle(effect);
    effect = nullptr;
}

void RTFlowDisplayNode::MoveTo(Vec3 pos, Rotation rot) const {
    m_Effect->SyncPosition(pos);
    m_Effect->SyncRotation(rot);
}

// Scales only z. With 12 units between the positions, a length of 4 and a fraction of 0.5, z
// becomes 0.5 * 12 / 4 = 1.5, so the effect covers 6 units. A length of 0 or less is taken as 1.
// If both positions are equal, the old rotation stays and z becomes 0.
void RTFlowDisplayNode::Stretch(Vec3 from, Vec3 to, float length, float fraction) const {
    const Vec3 offset = to - from;
    m_Effect->SyncPosition(from);
    if (offset != Vec3()) m_Effect->Owner()->SetRotation(LookAlong(offset));
    m_Effect->Owner()->SetLocalScale(
        {1, 1, fraction * offset.Length() / (length > 0 ? length : 1)});
}

// --- sounds ---

std::shared_ptr<AudioUnit> RTFlowDisplayNode::PlaySound(const std::string& path) {
    AudioMgr* audio = AudioMgr::Ins();
    return audio && !path.empty() ? audio->PlayAudio(path, AudioMgr::AudioType::AUDIO_EFFECT)
                                  : nullptr;
}

void RTFlowDisplayNode::StopSound(std::shared_ptr<AudioUnit>& sound, bool isStopped) {
    if (sound && isStopped && sound->IsValid()) sound->Stop();
    sound.reset();
}

// --- positions ---

POS_ROT_INFO RTFlowDisplayNode::AnchorOf(const BattleActorExport* actor,
                                         const std::string& anchor) {
    POS_ROT_INFO info;
    engine::Object* parent = nullptr;
    info.queryResult =
        RunTimeFlowDisplayUtils::GetPosRot(ActorDisplayMgr::GetActorDisplay(actor), true, anchor,
                                           info.pos, info.rot, parent, info.actorDisplayEffect);
    info.parent = parent;
    return info;
}

bool RTFlowDisplayNode::Follow(const POS_ROT_INFO& anchor, Vec3& pos) {
    if (!anchor.parent) return false;
    pos = anchor.parent->Position();
    return true;
}

float RTFlowDisplayNode::GetProgress(float time, float length) {
    // 0.3 s of 1.2 s gives 0.25, and 2 s gives 1. Without a length, the move counts as complete,
    // which also avoids dividing by zero.
    return length > 0 ? engine::Clamp01(time / length) : 1;
}

Rotation RTFlowDisplayNode::LookAlong(Vec3 direction) {
    return Rotation::Look(engine::Normalized(direction));
}
