#pragma once

#include "engine/canvas/Layout.h"
#include "engine_core/EnumNames.h"

/// Moves up and down in proportion to the height of its parent.
class AdaptPositionRadio : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Created() override;
    void Frame() override;

  private:
    engine::Ref<engine::Object> m_ParentRect;
    float m_RegionParentVerticalSize = 0;
    engine::Vec3 m_RegionVerticalLocalPosition;
};

/// Gives a grid one more column when there is room for it.
class AdaptHeroItemCount : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;

  private:
    engine::Ref<engine::GridLayout> m_GridLayout;
};

/// Scales a canvas by width on screens narrower than the standard, otherwise by height.
class UICanvasScaleFitter : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Frame() override;

  private:
    float standard_width = 1136, standard_height = 640;
};

// These two scale objects that were made for a screen of 1136 x 640.

class TransformScale : public engine::Component {
  public:
    void FirstFrame() override;
};

/// A wider screen stretches x (One), or x and y. `tree` also enlarges on narrower screens.
enum class enumScaleExtend : int32_t { One = 0, Two = 1, tree = 2 };
const engine::EnumNames& NamesOf(enumScaleExtend);

class TransformScaleExtend : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;

  private:
    enumScaleExtend m_scale = enumScaleExtend::One;
};
