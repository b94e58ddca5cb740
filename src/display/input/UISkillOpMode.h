#pragma once

// UISkillOpMode_Circular and UISkillOpMode_Line show a skill's range. The other modes cast skills,
// and are not in use: all skills of the keeper cast themselves.

#include <memory>

#include "display/Fwd.h"
#include "engine_core/Vector.h"

class SkillUILogic;

/// One touch event on a skill button.
struct UISkillOpArgs {
    engine::Vec3 worldLogicPos, worldDisplayPos;  // aimed position, and where it is displayed
    bool bCancel = false;                         // a release would cast nothing
    bool isManual = false;                        // the player drags the aim
};

enum class UISkillOpType : int32_t {
    NONE = 0,
    NORMAL = 1,
    ARROW = 2,
    CIRCLE = 3,
    CIRCULAR = 4,
    MAX = 5
};

/// Handles presses, drags and releases of a skill button. The base class only tracks the touch.
class UISkillOpMode {
  public:
    virtual ~UISkillOpMode() = default;

    void OnInit(BattleActorExport* controlActor, const MobaSkillExport* mobaSkill);
    virtual void OnUpdate(engine::Vec3 /*eventPos*/) {}
    virtual void OnTouchBegin(const UISkillOpArgs& args);
    virtual void OnTouchMove(const UISkillOpArgs& args);
    virtual void OnTouchEnd(const UISkillOpArgs& args);
    virtual void OnDragEnd(const UISkillOpArgs& args) { m_bCancel = args.bCancel; }
    /// True when the last touch lasted 3 s or longer.
    bool mLongPressed() const;

  protected:
    const ActorDisplay* Caster() const;
    /// Null while skills are not aimed by hand.
    static SkillUILogic* Logic();

    BattleActorExport* m_ControlActor = nullptr;
    const MobaSkillExport* m_MobaSkill = nullptr;
    bool m_bDragUI = false;
    bool m_bCancel = false;

  private:
    double m_BegainTouchTime = 0, m_EndTouchTime = 0;  // real seconds
};

/// Shows an arc at the skill's range while the button is held.
class UISkillOpMode_Circular : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;
};

/// Shows a straight row at the skill's range while the button is held.
class UISkillOpMode_Line : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;
};

/// Casts at the caster's position.
class UISkillOpMode_Normal : public UISkillOpMode {
  public:
    void OnTouchEnd(const UISkillOpArgs& args) override;
    void OnDragEnd(const UISkillOpArgs& args) override { OnTouchEnd(args); }
};

class UISkillOpMode_Circle : public UISkillOpMode {};

/// Aims in a direction, and casts just before the end of the skill's range.
class UISkillOpMode_Arrow : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchMove(const UISkillOpArgs& args) override;
    void OnUpdate(engine::Vec3 eventPos) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;

  private:
    engine::Vec3 mDir;
};

/// Aims a rectangle, and casts at the touched position.
class UISkillOpMode_AreaRect : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchMove(const UISkillOpArgs& args) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;

  private:
    void Show(engine::Vec3 position, engine::Vec3 dir) const;
};

class UISkillOpUtils {
  public:
    /// Returns the mode that matches the shape of the skill's area.
    static std::unique_ptr<UISkillOpMode> GetSkillOpType(const MobaSkillExport& mobaSkill);
    static UISkillOpType GetUISkillOpType(const UISkillOpMode* skillOpMode);
    /// Distance between the target of a direction skill and the end of its range, in battle units.
    static constexpr int GetMaxRangeDiff() { return 13000; }
};
