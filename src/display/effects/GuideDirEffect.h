#pragma once

// Not used by the game yet.

#include "display/Fwd.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// An arrow that follows a unit and points at a position.
class GuideDirEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    float speed = 25;  // share of the remaining way per second

    void OnInit(const BattleActorExport* actorExport);
    void SetPos(float x, float y, float z) { m_Target = {x, y, z}; }

    void FirstFrame() override;
    void LateFrame() override;

  private:
    engine::Vec3 m_Target;
    engine::Ref<ActorDisplay> m_ActorDisplay;
    engine::Ref<engine::Object> m_Dir;  // the part that rotates
};
