#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "base/LogicVector3.h"
#include "display/Fwd.h"
#include "display/assets/GameComponentResPool.h"
#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"
#include "engine_core/Vector.h"

/// Manages the head bars of units and the aiming of skills. Exists before any unit is displayed.
class BattleUIHelper : public engine::Component {
  public:
    BattleUIHelper();
    ~BattleUIHelper() override;

    struct UIHeadPrefab {
        static void Describe(engine::Fields& f);
        std::shared_ptr<engine::Template> prefab;
        int cacheCnt = 0;
        bool b3DHpBar = false;  // placed in the world, not on the screen
    };

    static void Describe(engine::Fields& f);
    static BattleUIHelper* Ins() { return ins; }

    void OnInit(BattleTeamExport* team);
    void OnUnInit() {}
    /// Enables aiming skills by hand.
    void OnInitSkill(BattleActorExport* controlActor);
    /// Returns null for a unit without a bar.
    ActorHeadDisplay* AttachHeadInfo(BattleActorExport* actor);
    void DetachHeadInfo(ActorHeadDisplay* actorHeadDisplay);

    void MiniMapUpdateCameraRectPos() {}
    void MiniMapShowScreenRect(bool /*bShow*/) {}
    engine::Vec3 MiniMapUIPosToScenePos(engine::Vec3 /*pos*/) const { return {}; }
    engine::Vec3 CheckCameraPos(engine::Vec3 /*pos*/) const { return {}; }

    /// Plays the camera animations that end a battle, and fades out after about `fTime` seconds.
    void PlayDlayMoveCamera(float fTime);
    static engine::Vec2 GetRectViewPortPosByCircle(engine::Vec2 inputPos);
    static LogicVector3 GetLogicWorldPos(engine::Vec3 worldPos);
    static engine::Vec3 GetWorldPos(const LogicVector3& logicPos);
    static engine::Vec3 GetVerificationWorldPos(engine::Vec3 worldPos);
    /// Converts a battlefield position to the canvases. Returns nothing without a battle camera.
    static std::optional<engine::Vec3> GetUIPos(engine::Vec3 worldPos);

    void Created() override;
    void FixedStep() override;
    void Destroyed() override;

    std::vector<UIHeadPrefab> m_UIHeadPrefab;
    /// The LegionType that has surrendered (0: none). The end of the battle shows its bases fall.
    int m_SurrendlegionType = 0;
    std::unique_ptr<SkillUILogic> m_SkillUILogic;  // null while skills are not aimed by hand

  private:
    static inline BattleUIHelper* ins = nullptr;

    engine::Routine PlayCameraAnim(const char* name, float delay);
    engine::Routine StarCameraFade(float delay);

    GameComponentResPool<ActorHeadDisplay> m_ActorHeadDisplayPool;
    bool m_bInit = false;
};
