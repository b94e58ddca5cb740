#include "display/effects/EffectPlayer.h"

#include "engine/drawing/LineRenderer.h"
#include "engine/objects/Classes.h"

void EffectPlayer::Describe(engine::Fields& f) {
    f("_rootNotSyncRotation", &EffectPlayer::_rootNotSyncRotation);
    f("bFlip", &EffectPlayer::bFlip);
    f("m_bETopOffsetSupport", &EffectPlayer::m_bETopOffsetSupport);
    f("ignoreParentScale", &EffectPlayer::ignoreParentScale);
    f("m_FixedVisiableByMapFog", &EffectPlayer::m_FixedVisiableByMapFog);
    f("m_EffectWidth", &EffectPlayer::m_EffectWidth);
    f("m_bEnableParticleDelay", &EffectPlayer::m_bEnableParticleDelay);
    f("m_bParticleDeplayTime", &EffectPlayer::m_bParticleDeplayTime);
    f("bAngleAlwaysZero", &EffectPlayer::bAngleAlwaysZero);
    f("bEmissionDisable", &EffectPlayer::bEmissionDisable);
    f("m_LinkLineRender", &EffectPlayer::m_LinkLineRender);
    f("m_LineRenderArr", &EffectPlayer::m_LineRenderArr);
}

void EffectPlayer::SetParam(float /*speed*/, float /*scale*/, bool /*bNotRotation*/,
                            const std::string& /*anchor*/, ActorDisplay* /*actorDisplay*/,
                            LegionType /*castLegionType*/,
                            ActorDisplaySizeType /*displaySizeType*/) {}
void EffectPlayer::SetBindAnchorOffset(engine::Vec3 /*offset*/) {}
void EffectPlayer::Play(engine::Vec3 /*pos*/, engine::Rotation /*qRot*/,
                        ActorDisplayEffect* /*parentActorDisplayEffect*/) {}
void EffectPlayer::Play(engine::Object* /*parent*/, engine::Vec3 /*pos*/,
                        ActorDisplayEffect* /*parentActorDisplayEffect*/) {}
void EffectPlayer::PlayLineRenderEffect(engine::Vec3 /*startPos*/, engine::Vec3 /*endPos*/,
                                        ActorDisplayEffect* /*parentActorDisplayEffect*/) {}
void EffectPlayer::UpdateLod(int /*iUseLod*/) {}
void EffectPlayer::SetVisiableByMapFog(bool /*enable*/) {}
void EffectPlayer::Recycle() {}
void EffectPlayer::OnRecycle() {}
void EffectPlayer::ShowEffect(bool /*bShow*/, EffectFlagMode /*mode*/) {}
void EffectPlayer::SetEffectAlpha(float /*alpha*/, bool /*isMatAlpha*/) {}
void EffectPlayer::ResetBind(engine::Object* /*trans*/) {}
void EffectPlayer::OnAnimationEvent(std::string_view /*animationName*/, bool /*bEnter*/) {}
void EffectPlayer::SyncPosition(engine::Vec3 /*pos*/) {}
void EffectPlayer::SyncRotation(engine::Rotation /*qua*/) {}
void EffectPlayer::ChangeMainColor(engine::Colour /*color*/) {}
void EffectPlayer::ChangeMainColorAlpha(float /*alpha*/) {}
void EffectPlayer::SetLinkPointNum(int /*num*/) {}
void EffectPlayer::SetLinkEnable(bool /*bEnabled*/) {}
void EffectPlayer::SetLinkPointPosition(int /*index*/, engine::Vec3 /*pos*/) {}
void EffectPlayer::PreHandle() {}
void EffectPlayer::SetIdentityColor(engine::Colour /*color*/, engine::Colour /*AvgColor*/) {}
void EffectPlayer::Created() {}
void EffectPlayer::FirstFrame() {}
void EffectPlayer::Frame() {}
void EffectPlayer::LateFrame() {}
void EffectPlayer::Destroyed() {}
