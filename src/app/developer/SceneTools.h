#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/drawing/Material.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rotation.h"
#include "engine/objects/Component.h"
#include "engine/objects/Ref.h"

namespace engine {
class Button;
class LineRenderer;
class Object;
}  // namespace engine
class InfinityGridLayoutGroupNew;

// Tools and experiments for building scenes. Each works in the scene that contains it.

/// A list that reuses a few cells for any number of entries, with buttons to add and remove some.
class TestEmailUI : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    int amount = 20;

  private:
    void Add(int count);
    void UpdateChildrenCallback(int index, engine::Object* item);

    engine::Ref<InfinityGridLayoutGroupNew> m_Grid;
    engine::Ref<engine::Button> m_Add, m_Remove;
};

/// A waving line that follows its object.
class trail_test_v2 : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void Frame() override;

    int vertexCount = 5;
    float trailLength = 5, startPhase = 0, Anispeed = 5, ani_offset = 0.5f;
    engine::Curve ac = engine::Curve::Linear(0, 0, 1, 1);  // amplitude along the line
    float fallowPosSpeed = 10, fallowRoatSpeed = 10;

  private:
    /// Returns the offset from one point to the next, along the object's forward axis.
    engine::Vec3 Step() const;

    float a = 0;  // phase of the wave
    engine::Ref<engine::LineRenderer> lineR;
    std::vector<engine::Vec3> helpers;
    std::vector<engine::Rotation> helpersQ;
};

/// Draws a circle around its object.
class CircleEditor : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Frame() override;
    float raduis = 2;
    engine::Colour color{0, 1, 0, 1};
};

/// Holds a model, and finds the height of the ground.
class ObjectEditor : public engine::Component {
  public:
    /// Replaces the previous model.
    void ShowModel(const std::string& modelPath);
    engine::Object* Model() const { return m_transModel.Get(); }
    void SetModelPosition(engine::Vec3 pos);
    /// Returns a height just above the ground at `pos`, or `pos.y` where there is no ground.
    static float GetPosY(engine::Vec3 pos);

  private:
    engine::Ref<engine::Object> m_transModel;
};

enum class PassType : int32_t { ALL, MASK_R, MASK_G, MASK_B };

/// Selects a channel of a model's colour mask by keywords, which Material stores without effect.
class ModelShaderPassTest : public engine::Component {
  public:
    void FirstFrame() override;
    void Do();
    PassType m_PassType = PassType::ALL;

  private:
    std::shared_ptr<engine::Material> mat;
};

/// Does nothing. Exists so that scenes that contain it load without a warning.
class PackStreamMono : public engine::Component {};
