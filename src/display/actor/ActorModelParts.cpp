#include "display/actor/ActorModelParts.h"

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/scene/SceneRenderSetting.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/Classes.h"
#include "ui/framework/EngineUtils.h"

void ActorDisplay_FollowOneTeamGroup::Describe(engine::Fields& f) {
    f("m_ObjectNode", &ActorDisplay_FollowOneTeamGroup::m_ObjectNode);
}

void ActorDisplay_FollowOneTeamGroup::FirstFrame() {
    m_ActorDisplay = Owner()->Get<ActorDisplay>();
}

void ActorDisplay_FollowOneTeamGroup::Frame() {
    const BattleActorExport* unit = m_ActorDisplay ? m_ActorDisplay->GetOwner() : nullptr;
    if (unit) EngineUtils::SetActive(m_ObjectNode, !unit->IsFollowOneTeamGroupTrigger());
}

void ActorBasePedestalTextureSelect::Describe(engine::Fields& f) {
    f("textTureIndex", &ActorBasePedestalTextureSelect::textTureIndex);
}

void ActorBasePedestalTextureSelect::SetTexture() {
    const SceneRenderSetting* scene = SceneRenderSetting::Instance();
    auto* renderer = Owner()->Get<engine::MeshRenderer>();
    const auto index = static_cast<size_t>(textTureIndex);
    if (!scene || !renderer || index >= scene->ListBasePedestalTexture.size()) return;
    renderer->Overrides().Set("_MainTex", scene->ListBasePedestalTexture[index]);
    if (index < scene->UV2BrightList.size())
        renderer->Overrides().Set("_UV2Bright", scene->UV2BrightList[index]);
    m_bolSucceed = true;
}
