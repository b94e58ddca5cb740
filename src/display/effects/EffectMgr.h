#pragma once

#include <array>
#include <string>

#include "battle/skills/display/CommandTypes.h"  // EffectPlayLodType
#include "display/Fwd.h"
#include "display/actor/ActorDisplayTypes.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// Plays all effects of a battle. They must be preloaded, and returned once with Resycle(). When a
/// function returns null, nothing was played and nothing has to be returned.
class EffectMgr : public engine::Component {
  public:
    static EffectMgr* Ins() { return ins; }

    /// Plays an effect at a position. `bControlTeam`: for the player's own team.
    static EffectPlayer* PlayEffect(const std::string& key, bool bControlTeam,
                                    LegionType castLegionType, engine::Vec3 pos,
                                    engine::Rotation rot, float speed,
                                    EffectPlayLodType playLodType, bool bBuildLay);
    /// Plays an effect on a unit. `posOffset` is in the local space of the anchor.
    static EffectPlayer* PlayEffect(const std::string& key, ActorDisplay* actorDisplay,
                                    const std::string& anchor, bool bAttach, engine::Vec3 posOffset,
                                    float speed, EffectPlayLodType playLodType);
    /// Plays lightning between two positions.
    static EffectPlayer* PlayLineRenderEffect(const std::string& key, bool bControlTeam,
                                              LegionType castLegionType, engine::Vec3 startPos,
                                              engine::Vec3 targetPos,
                                              EffectPlayLodType playLodType);
    static EffectPlayer* PlayUIEffect(const std::string& key, engine::Object* parentTrans);
    static EffectPlayer* Fetch(const std::string& key, engine::Vec3 pos, engine::Rotation rot,
                               engine::Object* parent, float speed, float scale,
                               ActorDisplay* actorDisplay, LegionType castLegionType,
                               ActorDisplayEffect* actorDisplayEffect, int bUseLod,
                               const std::string& anchor, ActorDisplaySizeType displaySizeType);
    static void RunReplayEffect(EffectPlayer* effect, bool bClearOldParticle);
    static void Resycle(EffectPlayer* effect);

    static void ClearPool();
    static void PreLoad(const std::string& key, int num);
    void UnloadUnusedAssets();
    void Destory();

    // Number of active effects of each kind. Callers that play an effect must count it here.
    static void InRefEffect(LODEffectType type);
    static void DeRefEffect(LODEffectType type);
    static int GetRefEffect(LODEffectType type);
    static int GetTotalEffectAliveNum() { return m_TotalEffectAliveNum; }

    void Created() override;
    void Destroyed() override;

  private:
    static EffectPlayer* Acquire(const std::string& key);

    static constexpr int kEffectTypes = 10;

    static inline engine::Ref<EffectMgr> ins;
    static inline bool m_Visiable = true;
    static inline int m_TotalEffectAliveNum = 0;
    static inline std::array<int, kEffectTypes> m_EffectAliveNum{};
};
