#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/drawing/Renderer.h"
#include "engine_core/Callback.h"

/// Tells the material of particles or meshes on a window which part of it the mask around them
/// leaves open. All users of that material are clipped alike.
class Ui2dMaskRender : public engine::Component {
  public:
    engine::RectMask* GetRect() const;
    void Created() override;
    void Frame() override;

  private:
    engine::Ref<engine::RectMask> m_RectMask2D;
    engine::Ref<engine::Renderer> m_Renderer;
};

/// Takes every tap on its area but those on its holes.
class UIMultiRectHoleMask : public engine::Graphic, public engine::HitFilter {
  public:
    /// Whether a hole is open now; without it they all are.
    using CheckIsValidData = engine::Callback<bool(engine::Object* hole)>;

    UIMultiRectHoleMask() { m_Hit = true; }
    static void Describe(engine::Fields& f);
    /// False where the tap goes to what lies below.
    bool IsRaycastLocationValid(engine::Vec2 sp, const engine::Camera* eventCamera) const;
    void OnClearRectData() { m_AllCanClickRect.clear(); }

    bool Accepts(engine::Vec2 screen, const engine::Camera* camera) const override {
        return IsRaycastLocationValid(screen, camera);
    }
    void BuildMesh(engine::MeshBuilder&) override {}

    std::vector<engine::Ref<engine::Object>> m_AllCanClickRect;
    CheckIsValidData m_CheckItemEvent;
};
