/*
 * Implements small components that sit on figures and work independently of each other. Some react
 * to the state of the unit or the scene, by hiding a part or choosing a texture. ActorEvenPace
 * records the unit's position every frame and draws the figure at an average of them, and
 * ActorHeavySteps passes a call on to the battle camera.
 */
#include "display/actor/ActorModelParts.h"

#include <algorithm>

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/camera/BattleCamera.h"
#include "display/scene/SceneRenderSetting.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"

void ActorDisplay_FollowOneTeamGroup::Describe(engine::Fields& f) {
    f("m_ObjectNode", &ActorDisplay_FollowOneTeamGroup::m_ObjectNode);
}

void ActorDisplay_FollowOneTeamGroup::FirstFrame() {
    m_ActorDisplay = Owner()->Get<ActorDisplay>();
}

void ActorDisplay_FollowOneTeamGroup::Frame() {
    const BattleActorExport* unit = m_ActorDisplay ? m_ActorDisplay->GetOwner() : nullptr;
    // Without a unit the part keeps the state it had.
    if (unit) EngineUtils::SetActive(m_ObjectNode, !unit->IsFollowOneTeamGroupTrigger());
}

void ActorBasePedestalTextureSelect::Describe(engine::Fields& f) {
    f("textTureIndex", &ActorBasePedestalTextureSelect::textTureIndex);
}

void ActorBasePedestalTextureSelect::SetTexture() {
    const SceneRenderSetting* scene = SceneRenderSetting::Instance();
    auto* renderer = Owner()->Get<engine::MeshRenderer>();
    // A negative index becomes a huge size_t, so the single comparison with the list's size
    // rejects it too.
    const auto index = static_cast<size_t>(textTureIndex);
    if (!scene || !renderer || index >= scene->ListBasePedestalTexture.size()) return;
    renderer->Overrides().Set("_MainTex", scene->ListBasePedestalTexture[index]);
    // The brightness is optional: a shorter UV2BrightList still lets the texture be set.
    if (index < scene->UV2BrightList.size())
        renderer->Overrides().Set("_UV2Bright", scene->UV2BrightList[index]);
    m_bolSucceed = true;
}

void ActorEvenPace::FirstFrame() {
    // Must be read before LateFrame first moves the figure, or the smoothing offset would become
    // part of it.
    m_Home = Owner()->LocalPosition();
}

void ActorEvenPace::AddSample(Sample sample) {
    constexpr float kMaxStep = 1;  // metres; a unit that moves farther in one frame was relocated
    // Forgetting the old samples makes the figure jump along with a relocated unit instead of
    // gliding after it.
    if (m_Count > 0 && (sample.position - m_Samples[m_Latest].position).Length() > kMaxStep)
        m_Count = 0;
    m_Latest = (m_Latest + 1) % m_Samples.size();
    m_Samples[m_Latest] = sample;
    m_Count = std::min(m_Count + 1, m_Samples.size());
}

/// Places the figure at the unit's average position over the last battle frame.
void ActorEvenPace::LateFrame() {
    constexpr float kBattleFrame = 0.1f;
    const float seconds = engine::Clock::DeltaTime();
    const engine::Object* unit = Owner()->Parent();
    // A sample of zero seconds would have no weight but still push an older one out of the ring.
    if (!unit || seconds <= 0) return;
    const engine::Vec3 position = unit->Position();
    AddSample({seconds, position});
    engine::Vec3 behind;
    float left = kBattleFrame;
    for (size_t i = 0; i < m_Count && left > 0; ++i) {
        const Sample& sample = m_Samples[(m_Latest + m_Samples.size() - i) % m_Samples.size()];
        // The oldest sample takes all the time that is left, so the weights add up to 0.1. Frames
        // of 0.04 seconds weigh 0.04, 0.04 and 0.02; a lone sample weighs 0.1 and puts the figure
        // exactly on the unit.
        const float weight = i + 1 < m_Count ? std::min(sample.seconds, left) : left;
        behind = behind + (sample.position - position) * weight;
        left -= weight;
    }
    Owner()->SetLocalPosition(m_Home + unit->PointToLocal(position + behind * (1 / kBattleFrame)));
}

void ActorHeavySteps::Describe(engine::Fields& f) {
    f("amplitude", &ActorHeavySteps::amplitude);
    f.Method("Shake", &ActorHeavySteps::Shake);
}

void ActorHeavySteps::Shake() {
    if (BattleCamera* camera = BattleCamera::Ins()) camera->ShakeCamera(amplitude);
}
