#pragma once

#include <vector>

#include "display/Names.h"
#include "engine_core/Vector.h"

/// Keeps the number of figures within what the device's settings allow: of the ordinary units that
/// came into view since the last picture, those nearest to the camera are drawn.
class BattleDisplayLOD {
  public:
    /// What the units within the limits get: whether they are left out.
    static inline bool m_DebugCullEnable = false;

    void OnUpdate();
    void OnActorVisiableChanged(BattleActorExport* actor, bool visable);

  private:
    /// The nearest one first.
    class Heap {
      public:
        void PushActor(BattleActorExport* actor, engine::Vec3 camera);
        BattleActorExport* PopActor(engine::Vec3 camera);
        bool IsEmpty() const { return m_Actors.empty(); }
        void Clear() { m_Actors.clear(); }

      private:
        std::vector<BattleActorExport*> m_Actors;
    };

    void ShareOut(const ResLODSetDescExport& limits);
    /// Draws the unit, or leaves it out; false for one that is dead or has no figure.
    static bool Cull(const BattleActorExport* actor, bool isCulled);

    engine::Vec3 m_vCameraPos;
    Heap m_MyActorList, m_FriendActoList, m_EnemyActoList;
};
