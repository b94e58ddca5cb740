#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "display/Fwd.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

class BattleIndicatorAreaRect;
class IndicatorHelper;
class LineHelper;

/// Rotates a shape towards the player's aim.
class SkillIndicateFolow : public engine::Component {
  public:
    /// Ignores a direction without length.
    void SetDir(engine::Vec3 dir);

    bool IsShow = false;
    engine::Vec3 offset;  // from the caster
};

/// A shape on the ground, and its parts that change. Shows nothing without an object.
struct ShapeData {
    explicit ShapeData(engine::Object* shape);

    engine::Ref<engine::Object> obj;
    std::vector<engine::Ref<engine::Renderer>> renders;
    engine::Ref<SkillIndicateFolow> skillIndicateFolow;
    engine::Ref<IndicatorHelper> indicatorHelper;
    engine::Ref<BattleIndicatorAreaRect> rectArea;
    std::vector<engine::Ref<engine::Object>> subItemList;  // children: the marks of a row
};

/// Shows shapes on the ground while the player aims a skill. The half ring and the row of marks are
/// created when first needed. The other shapes are never visible, as the game does not set them
/// yet.
class BattleIndicator {
  public:
    static constexpr const char *kCircular =
                                    "Assets/Res/effectPreab/tx/circularSkillIndicator.prefab",
                                *kLine = "Assets/Res/effectPreab/tx/lineSkillIndicator.prefab";

    /// Adds the assets to load before a battle.
    static void CollectEffect(std::vector<std::string>& list);

    // --- range of a skill; lengths in metres ---
    /// Places the marks on an arc from left over the top.
    static void ShowCircularRing(engine::Vec3 centerPos, float radiu, float angle);
    static void HideCircularRing() { Hide(circularLightRing); }
    static void ShowLine(engine::Vec3 centerPos, float radiu);
    static void HideLine() { Hide(lineLightRing); }
    /// Shows a ring around the caster, which follows it.
    static void ShowSkillRadiusLightRing(const BattleActorExport* actor,
                                         const MobaSkillExport* skill);
    static void HideSkillRadiusLightRing();

    // --- target area ---
    static void ShowRectSpecialAreaLightRing(const BattleActorExport* actor,
                                             const MobaSkillExport* skill, engine::Vec3 worldPos,
                                             engine::Vec3 dir, bool isChangeColor);
    static void ShowCircSpecialAreaLightRing(const BattleActorExport* actor,
                                             const MobaSkillExport* skill, engine::Vec3 worldPos);
    static void HideCircSpecialAreaLightRing();

    static std::optional<ShapeData> skillRadiusLightRing, rectSpecialAreaLightRing,
        rectSpecialAreaLightRing_Height, circSpecialAreaLightRing;

    // --- pooled objects, by template ---
    static engine::Object* GetIndicatorFromPool(const std::string& name);
    static void ResycleIndicatorToPool(const std::string& name, engine::Object* go);
    static void PreLoadIndicator(const std::string& name, int num);
    /// Returns null when all lines are in use. The returned line is inactive.
    static LineHelper* GetFreeLineConnectPathObj();
    static void ResycleLineConnectPathObj(LineHelper* effect);

    /// Destroys the pooled objects that are not in use. Called when memory is low.
    static void UnloadUnusedAssets();
    /// Called at the end of a battle.
    static void UnLoadIndicator();

    /// Keeps three decimals, without rounding.
    static float IntD4ToFloatD3(int iSrc) { return static_cast<float>(iSrc / 10) / 1000; }

  private:
    static engine::Object* LoadIndicator(const std::string& name);
    static void Hide(const std::optional<ShapeData>& shape);

    static std::map<std::string, std::vector<engine::Ref<engine::Object>>> m_BattleIndicatorPool;
    static std::optional<ShapeData> circularLightRing, lineLightRing;
    static std::vector<engine::Ref<LineHelper>> m_FreeLineConnectPathObjList;
};
