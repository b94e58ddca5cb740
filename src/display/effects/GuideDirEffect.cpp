/*
 * Keeps the object near a point one unit above the actor and turns its "Dic" child towards the
 * target. OnInit supplies the actor and SetPos the target; until there is an actor, LateFrame does
 * nothing.
 */
#include "display/effects/GuideDirEffect.h"

#include <algorithm>

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/camera/BattleCamera.h"
#include "engine/canvas/Canvas.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

using engine::Vec3;

void GuideDirEffect::Describe(engine::Fields& f) {
    f("speed", &GuideDirEffect::speed);
}

void GuideDirEffect::OnInit(const BattleActorExport* actorExport) {
    if (actorExport) m_ActorDisplay = ActorDisplayMgr::GetActorDisplay(actorExport);
}

void GuideDirEffect::FirstFrame() {
    m_Dir = Owner()->Child("Dic");
    const engine::Object* label = Owner()->Child("Dec");
    auto* canvas = label ? label->Get<engine::Canvas>() : nullptr;
    if (canvas && BattleCamera::Ins()) canvas->camera = BattleCamera::Ins()->GetCamera();
}

void GuideDirEffect::LateFrame() {
    if (!m_ActorDisplay) return;
    const Vec3 unit = m_ActorDisplay->Owner()->Position();
    const Vec3 position = Owner()->Position();
    // At speed 25 a frame of 0.02 seconds covers half of the remaining way. The limit of 1 keeps a
    // long frame from overshooting.
    const float fraction = std::clamp(speed * engine::Clock::DeltaTime(), 0.0f, 1.0f);
    Owner()->SetPosition(position + (unit + Vec3(0, 1, 0) - position) * fraction);
    const Vec3 direction = m_Target - unit;
    // Leaving out y keeps the arrow level when the target is higher or lower.
    if (m_Dir) m_Dir->SetLocalRotation(engine::Rotation::Look({direction.x, 0, direction.z}));
}
