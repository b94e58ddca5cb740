#pragma once

#include <array>
#include <string>

#include "battle/skills/display/CommandTypes.h"  // EffectPlayLodType
#include "display/Names.h"
#include "display/actor/ActorDisplayTypes.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// Plays every effect of a battle, and takes each back once. What it plays has to be preloaded.
/// Where it answers none, nothing was played and nothing is to be given back.
class EffectMgr : public engine::Component {
  public:
    static EffectMgr* Ins() { return ins; }

    /// At a place. `bControlTeam`: by the team that is played here.
    static EffectPlayer* PlayEffect(const std::string& key, bool bControlTeam,
                                    LegionType castLegionType, engine::Vec3 pos,
                                    engine::Rotation rot, float speed,
                                    EffectPlayLodType playLodType, bool bBuildLay);
    /// On a unit. `posOffset` turns and grows with the anchor.
    static EffectPlayer* PlayEffect(const std::string& key, ActorDisplay* actorDisplay,
                                    const std::string& anchor, bool bAttach, engine::Vec3 posOffset,
                                    float speed, EffectPlayLodType playLodType);
    /// Lightning from one place to another.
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

    // How many of each kind are alive. Whoever plays one counts it.
    static void InRefEffect(LODEffectType type);
    static void DeRefEffect(LODEffectType type);
    static int GetRefEffect(LODEffectType type);
    static int GetTotalEffectAliveNum() { return m_TotalEffectAliveNum; }

    void Created() override;
    void Destroyed() override;

  private:
    static EffectPlayer* Take(const std::string& key);

    static constexpr int kEffectTypes = 10;

    static inline engine::Ref<EffectMgr> ins;
    static inline bool m_Visiable = true;
    static inline int m_TotalEffectAliveNum = 0;
    static inline std::array<int, kEffectTypes> m_EffectAliveNum{};
};
