#pragma once

// Ready for use: nothing in the game needs it yet.

#include "display/Names.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// An arrow that goes with a unit and points at a place.
class GuideDirEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    float speed = 25;  // how closely it follows; a share of the way, a second

    void OnInit(const BattleActorExport* actorExport);
    void SetPos(float x, float y, float z) { m_Target = {x, y, z}; }

    void FirstFrame() override;
    void LateFrame() override;

  private:
    engine::Vec3 m_Target;
    engine::Ref<ActorDisplay> m_ActorDisplay;
    engine::Ref<engine::Object> m_Dir;  // what is turned
};
