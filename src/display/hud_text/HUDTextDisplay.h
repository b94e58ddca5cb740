#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

/// Type of a floating text. Only some types are ever shown: see HUDTextDisplay::IsShown().
enum class HUDFontType : int32_t {
    NormalDamage = 0,
    MagicDamage = 1,
    RealDamage = 2,
    Heal = 3,
    Effect = 4,
    Money = 5,
    BeTowerDamage = 6,
    BeOtherNormalDamage = 7,
    BeOtherMagicDamage = 8,
    BeOtherRealDamage = 9,
    GoldMineAddMoney = 10,
    GoldMineAddWood = 11,
    SuperArmor = 12,
    MagicImmunity = 13,
    PhyImmunity = 14,
    Divine_Shield = 15,
    God = 16
};

/// Look and movement of the texts: one set for normal hits, one for critical hits.
struct HUDCurveCfg {
    struct HudCurveCfg {
        static void Describe(engine::Fields& f);
        std::shared_ptr<engine::Font> font;  // null: the default font
        engine::Colour fontColor;
        // Over seconds. Offsets are in canvas units. A text lasts as long as offsetCurveX.
        engine::Curve offsetCurveX, offsetCurveY, alphaCurve;
        engine::Curve scaleCurve;
    };

    static void Describe(engine::Fields& f);
    HudCurveCfg normalDmgHudCurCfg, criDmgHudCurCfg;
};

/// Shows floating numbers and words at units, on pooled nodes. They move in real time, independent
/// of the battle.
class HUDTextDisplay : public engine::Component {
  public:
    struct Text {
        std::string text;
        HUDFontType type = HUDFontType::NormalDamage;
        bool crit = false;
        engine::Colour color;
        engine::Vec3 pos;    // world position for the UI camera
        float duration = 0;  // seconds before it moves
        float modSize = 0;   // 0 or less: unchanged
    };

    static void Describe(engine::Fields& f);

    /// Creates the initial nodes.
    void Preload();
    /// Ignores types that are never shown, and all texts beyond the limit.
    void Add(const Text& text);
    void RecycleAllEntry();

    void Disabled() override;
    void Frame() override;

    int GetUsedNum() const { return static_cast<int>(mUsedList.size()); }

  private:
    struct Entry {
        double time = 0;  // when it was added
        float stay = 0;
        float modSize = 1;
        engine::Ref<engine::Object> rootObj, criObj;
        engine::Ref<engine::CanvasGroup> canvasGroup;
        engine::Ref<engine::Text> text;
        engine::Vec3 startPos;  // relative to its parent
        engine::Rotation randomQuatation;
        const HUDCurveCfg::HudCurveCfg* curves = nullptr;
    };

    static bool IsShown(HUDFontType type);
    std::unique_ptr<Entry> CreateEntry();
    /// Returns null beyond the limit.
    Entry* GetEntry();
    void RecycleEntry(size_t index);
    void SetCurveCfg(Entry& entry, const HUDCurveCfg::HudCurveCfg& cfg);
    void Style(Entry& entry, const Text& text);
    static float SizeAt(const Entry& entry, float age);
    static void Move(Entry& entry, double now);

    // Set by the template.
    HUDCurveCfg m_HUDCurveCfg;
    engine::Ref<engine::Object> m_nodeTemplate, m_TransformPool, m_NormalParent, m_CriParent;
    int preLoadNum = 20;
    int maxLoadNum = 200;

    std::vector<std::unique_ptr<Entry>> mUsedList, mUnusedList;
};
