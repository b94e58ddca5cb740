#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "base/LogicVector3.h"
#include "display/Names.h"
#include "display/assets/GameComponentResPool.h"
#include "engine/objects/Component.h"
#include "engine/objects/Routine.h"
#include "engine_core/Vector.h"

/// Between a battle and its screens: the bars over units. It comes from its
/// template and is there before any unit is shown.
class BattleUIHelper : public engine::Component {
  public:
    BattleUIHelper();
    ~BattleUIHelper() override;

    struct UIHeadPrefab {
        static void Describe(engine::Fields& f);
        std::shared_ptr<engine::Template> prefab;
        int cacheCnt = 0;
        bool b3DHpBar = false;  // stands in the world, not on the screen
    };

    static void Describe(engine::Fields& f);
    static BattleUIHelper* Ins() { return ins; }

    void OnInit(BattleTeamExport* team);
    void OnUnInit() {}
    /// From here on skills can be aimed by hand.
    void OnInitSkill(BattleActorExport* controlActor);
    /// None for a unit without a bar.
    ActorHeadDisplay* AttachHeadInfo(BattleActorExport* actor);
    void DetachHeadInfo(ActorHeadDisplay* actorHeadDisplay);

    void MiniMapUpdateCameraRectPos() {}
    void MiniMapShowScreenRect(bool /*bShow*/) {}
    engine::Vec3 MiniMapUIPosToScenePos(engine::Vec3 /*pos*/) const { return {}; }
    engine::Vec3 CheckCameraPos(engine::Vec3 /*pos*/) const { return {}; }

    /// How the camera leaves a lost battle, from so many seconds on.
    void PlayDlayMoveCamera(float fTime);
    static engine::Vec2 GetRectViewPortPosByCircle(engine::Vec2 inputPos);
    static LogicVector3 GetLogicWorldPos(engine::Vec3 worldPos);
    static engine::Vec3 GetWorldPos(const LogicVector3& logicPos);
    static engine::Vec3 GetVerificationWorldPos(engine::Vec3 worldPos);
    /// Where a place of the field lies on the canvases. None without a battle's camera.
    static std::optional<engine::Vec3> GetUIPos(engine::Vec3 worldPos);

    void Created() override;
    void FixedStep() override;
    void Destroyed() override;

    std::vector<UIHeadPrefab> m_UIHeadPrefab;
    /// Whose bases are shown dying at the end: a LegionType, 0 when nobody has surrendered.
    int m_SurrendlegionType = 0;
    std::unique_ptr<SkillUILogic> m_SkillUILogic;  // none unless skills are aimed by hand

  private:
    static inline BattleUIHelper* ins = nullptr;

    engine::Routine PlayCameraAnim(const char* name, float delay);
    engine::Routine StarCameraFade(float delay);

    GameComponentResPool<ActorHeadDisplay> m_ActorHeadDisplayPool;
    bool m_bInit = false;
};
