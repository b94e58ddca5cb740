#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/LogicVector3.h"
#include "display/Names.h"
#include "engine/core/Vector.h"
#include "engine/objects/Component.h"

/// Between a battle and its screens: the bars over units, the buttons of skills. It comes from its
/// template and is there before any unit is shown.
class BattleUIHelper : public engine::Component {
  public:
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
    void OnInitSkill(BattleActorExport* controlActor);
    /// None for a unit without a bar.
    ActorHeadDisplay* AttachHeadInfo(BattleActorExport* actor);
    void DetachHeadInfo(ActorHeadDisplay* actorHeadDisplay);
    /// None until somebody calls OnInitSkill().
    SkillUILogic* GetSkillUILogic() const;

    void MiniMapUpdateCameraRectPos() {}
    void MiniMapShowScreenRect(bool /*bShow*/) {}
    engine::Vec3 MiniMapUIPosToScenePos(engine::Vec3 /*pos*/) const { return {}; }
    engine::Vec3 CheckCameraPos(engine::Vec3 /*pos*/) const { return {}; }

    void PlayDlayMoveCamera(float fTime);
    static engine::Vec2 GetRectViewPortPosByCircle(engine::Vec2 inputPos);
    static LogicVector3 GetLogicWorldPos(engine::Vec3 worldPos);
    static engine::Vec3 GetWorldPos(const LogicVector3& logicPos);
    static engine::Vec3 GetVerificationWorldPos(engine::Vec3 worldPos);

    void Created() override;
    void FixedStep() override;
    void Destroyed() override;

    std::vector<UIHeadPrefab> m_UIHeadPrefab;
    /// Whose bases are shown dying at the end: a LegionType, 0 when nobody has surrendered.
    int m_SurrendlegionType = 0;

  private:
    static inline BattleUIHelper* ins = nullptr;

    bool m_bInit = false;
};
