#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/drawing/Renderer.h"
#include "engine_core/Callback.h"

/// Clips particles or meshes on a window to the mask around them, through their material. This
/// affects all users of that material.
class Ui2dMaskRender : public engine::Component {
  public:
    engine::RectMask* GetRect() const;
    void Created() override;
    void Frame() override;

  private:
    engine::Ref<engine::RectMask> m_RectMask2D;
    engine::Ref<engine::Renderer> m_Renderer;
};

/// Blocks taps on its area, except on its holes.
class UIMultiRectHoleMask : public engine::Graphic, public engine::HitFilter {
  public:
    /// Returns whether a hole is open now. Without this callback all holes are open.
    using CheckIsValidData = engine::Callback<bool(engine::Object* hole)>;

    UIMultiRectHoleMask() { m_Hit = true; }
    static void Describe(engine::Fields& f);
    /// False where taps pass through to what lies below.
    bool IsRaycastLocationValid(engine::Vec2 sp, const engine::Camera* eventCamera) const;
    void OnClearRectData() { m_AllCanClickRect.clear(); }

    bool Accepts(engine::Vec2 screen, const engine::Camera* camera) const override {
        return IsRaycastLocationValid(screen, camera);
    }
    void BuildMesh(engine::MeshBuilder&) override {}

    std::vector<engine::Ref<engine::Object>> m_AllCanClickRect;
    CheckIsValidData m_CheckItemEvent;
};
