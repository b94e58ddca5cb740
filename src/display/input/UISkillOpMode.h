#pragma once

// Ready for use: as long as all skills of the keeper cast themselves, nobody aims by hand.

#include <memory>

#include "display/Names.h"
#include "engine_core/Vector.h"

class SkillUILogic;

/// One touch of a skill button.
struct UISkillOpArgs {
    engine::Vec3 worldLogicPos, worldDisplayPos;  // where it aims, and where that is shown
    bool bCancel = false;                         // letting go now casts nothing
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

/// What pressing, dragging and letting go of a skill button does. The base only keeps track of the
/// touch.
class UISkillOpMode {
  public:
    virtual ~UISkillOpMode() = default;

    void OnInit(BattleActorExport* controlActor, const MobaSkillExport* mobaSkill);
    virtual void OnUpdate(engine::Vec3 /*eventPos*/) {}
    virtual void OnTouchBegin(const UISkillOpArgs& args);
    virtual void OnTouchMove(const UISkillOpArgs& args);
    virtual void OnTouchEnd(const UISkillOpArgs& args);
    virtual void OnDragEnd(const UISkillOpArgs& args) { m_bCancel = args.bCancel; }
    /// The last touch was held for 3 s or longer.
    bool mLongPressed() const;

  protected:
    const ActorDisplay* Caster() const;
    /// None while nobody aims by hand.
    static SkillUILogic* Logic();

    BattleActorExport* m_ControlActor = nullptr;
    const MobaSkillExport* m_MobaSkill = nullptr;
    bool m_bDragUI = false;
    bool m_bCancel = false;

  private:
    double m_BegainTouchTime = 0, m_EndTouchTime = 0;  // real seconds
};

/// Shows an arc at the skill's reach while the button is held.
class UISkillOpMode_Circular : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;
};

/// Shows a straight row there.
class UISkillOpMode_Line : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;
};

/// Casts where the caster stands.
class UISkillOpMode_Normal : public UISkillOpMode {
  public:
    void OnTouchEnd(const UISkillOpArgs& args) override;
    void OnDragEnd(const UISkillOpArgs& args) override { OnTouchEnd(args); }
};

class UISkillOpMode_Circle : public UISkillOpMode {};

/// Aims a direction, and casts a little before the end of the skill's reach.
class UISkillOpMode_Arrow : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchMove(const UISkillOpArgs& args) override;
    void OnUpdate(engine::Vec3 eventPos) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;

  private:
    engine::Vec3 mDir;
};

/// Aims a rectangle, and casts where it is touched.
class UISkillOpMode_AreaRect : public UISkillOpMode {
  public:
    void OnTouchBegin(const UISkillOpArgs& args) override;
    void OnTouchMove(const UISkillOpArgs& args) override;
    void OnTouchEnd(const UISkillOpArgs& args) override;

  private:
    void Show(engine::Vec3 place, engine::Vec3 dir) const;
};

class UISkillOpUtils {
  public:
    /// A new one, by the shape in which the skill strikes.
    static std::unique_ptr<UISkillOpMode> GetSkillOpType(const MobaSkillExport& mobaSkill);
    static UISkillOpType GetUISkillOpType(const UISkillOpMode* skillOpMode);
    /// How far before the end of its reach a direction skill is cast; as the battle counts lengths.
    static constexpr int GetMaxRangeDiff() { return 13000; }
};
