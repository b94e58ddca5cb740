#pragma once

#include <vector>

#include "display/Fwd.h"
#include "engine_core/Vector.h"

/// Limits the number of visible figures to what the device's settings allow. Of the ordinary units
/// that came into view since the last frame, the nearest to the camera are drawn.
class BattleDisplayLOD {
  public:
    /// For debugging: also hides the units within the limits.
    static inline bool m_DebugCullEnable = false;

    void OnUpdate();
    void OnActorVisiableChanged(BattleActorExport* actor, bool visable);

  private:
    /// A heap with the nearest unit first.
    class Heap {
      public:
        void PushActor(BattleActorExport* actor, engine::Vec3 camera);
        BattleActorExport* PopActor(engine::Vec3 camera);
        bool IsEmpty() const { return m_Actors.empty(); }
        void Clear() { m_Actors.clear(); }

      private:
        std::vector<BattleActorExport*> m_Actors;
    };

    void ApplyLimits(const ResLODSetDescExport& limits);
    /// Draws or hides the unit. Returns false when it is dead or has no figure.
    static bool Cull(const BattleActorExport* actor, bool isCulled);

    engine::Vec3 m_vCameraPos;
    Heap m_MyActorList, m_FriendActoList, m_EnemyActoList;
};
