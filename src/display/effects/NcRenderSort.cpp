/*
 * Gives meshes and trails one sorting order on creation and then runs two countdowns in LateFrame,
 * each only while its flag is set. The time to hiding starts afresh in Enabled, whereas
 * destoryTime is itself counted down and carries on where it stopped.
 */
#include "display/effects/NcRenderSort.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

void NcRenderSort::Describe(engine::Fields& f) {
    f("m_Isort", &NcRenderSort::m_Isort);
    f("destoryBySelf", &NcRenderSort::destoryBySelf);
    f("destoryParent", &NcRenderSort::destoryParent);
    f("destoryTime", &NcRenderSort::destoryTime);
    f("bHadeBySelf", &NcRenderSort::bHadeBySelf);
    f("HadeTime", &NcRenderSort::HadeTime);
}

void NcRenderSort::Created() {
    // Renderers added below the object later keep their own order.
    for (auto* mesh : Owner()->GetAllInChildren<engine::MeshRenderer>(true))
        mesh->SetSortingOrder(m_Isort);
    for (auto* trail : Owner()->GetAllInChildren<engine::TrailRenderer>(true))
        trail->SetSortingOrder(m_Isort);
}

void NcRenderSort::Enabled() {
    _fHadeTime = HadeTime;
}

void NcRenderSort::LateFrame() {
    const float seconds = engine::Clock::DeltaTime();
    engine::Object* self = Owner();
    // Destruction comes first and skips the hiding. Without a parent, destoryParent falls back to
    // the object itself.
    if (destoryBySelf && (destoryTime -= seconds) < 0)
        return engine::Destroy(destoryParent && self->Parent() ? self->Parent() : self);
    if (bHadeBySelf && (_fHadeTime -= seconds) <= 0) self->SetActive(false);
}
