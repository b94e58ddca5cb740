#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "display/Names.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

class BattleIndicatorAreaRect;
class IndicatorHelper;
class LineHelper;

/// Turns a shape to where the player aims.
class SkillIndicateFolow : public engine::Component {
  public:
    /// Stays as it is for a direction without length.
    void SetDir(engine::Vec3 dir);

    bool IsShow = false;
    engine::Vec3 offset;  // from the caster
};

/// A shape on the ground, and what is changed on it. Without an object nothing is shown.
struct ShapeData {
    explicit ShapeData(engine::Object* shape);

    engine::Ref<engine::Object> obj;
    std::vector<engine::Ref<engine::Renderer>> renders;
    engine::Ref<SkillIndicateFolow> skillIndicateFolow;
    engine::Ref<IndicatorHelper> indicatorHelper;
    engine::Ref<BattleIndicatorAreaRect> rectArea;
    std::vector<engine::Ref<engine::Object>> subItemList;  // its children: the marks of a row
};

/// What is drawn on the ground while the player aims a skill. The half ring and the row of marks
/// are made when they are first needed; the other shapes are shown where somebody has set them.
class BattleIndicator {
  public:
    static constexpr const char *kCircular =
                                    "Assets/Res/effectPreab/tx/circularSkillIndicator.prefab",
                                *kLine = "Assets/Res/effectPreab/tx/lineSkillIndicator.prefab";

    /// What must be loaded before a battle.
    static void CollectEffect(std::vector<std::string>& list);

    // --- how far a skill reaches; lengths in metres ---
    /// Its marks stand on an arc from the left over the top.
    static void ShowCircularRing(engine::Vec3 centerPos, float radiu, float angle);
    static void HideCircularRing() { Hide(circularLightRing); }
    static void ShowLine(engine::Vec3 centerPos, float radiu);
    static void HideLine() { Hide(lineLightRing); }
    /// Around the caster, and along with him.
    static void ShowSkillRadiusLightRing(const BattleActorExport* actor,
                                         const MobaSkillExport* skill);
    static void HideSkillRadiusLightRing();

    // --- where it strikes ---
    static void ShowRectSpecialAreaLightRing(const BattleActorExport* actor,
                                             const MobaSkillExport* skill, engine::Vec3 worldPos,
                                             engine::Vec3 dir, bool isChangeColor);
    static void ShowCircSpecialAreaLightRing(const BattleActorExport* actor,
                                             const MobaSkillExport* skill, engine::Vec3 worldPos);
    static void HideCircSpecialAreaLightRing();

    static std::optional<ShapeData> skillRadiusLightRing, rectSpecialAreaLightRing,
        rectSpecialAreaLightRing_Height, circSpecialAreaLightRing;

    // --- objects that are used again, by their template ---
    static engine::Object* GetIndicatorFromPool(const std::string& name);
    static void ResycleIndicatorToPool(const std::string& name, engine::Object* go);
    static void PreLoadIndicator(const std::string& name, int num);
    /// None, and inactive, while all lines are in use.
    static LineHelper* GetFreeLineConnectPathObj();
    static void ResycleLineConnectPathObj(LineHelper* effect);

    /// When memory is short: what waits in the pools.
    static void UnloadUnusedAssets();
    /// With its battle.
    static void UnLoadIndicator();

    /// Three decimals; the fourth is cut off.
    static float IntD4ToFloatD3(int iSrc) { return static_cast<float>(iSrc / 10) / 1000; }

  private:
    static engine::Object* LoadIndicator(const std::string& name);
    static void Hide(const std::optional<ShapeData>& shape);

    static std::map<std::string, std::vector<engine::Ref<engine::Object>>> m_BattleIndicatorPool;
    static std::optional<ShapeData> circularLightRing, lineLightRing;
    static std::vector<engine::Ref<LineHelper>> m_FreeLineConnectPathObjList;
};
