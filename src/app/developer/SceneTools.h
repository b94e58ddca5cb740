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

// Aids and trials of those who build scenes. They run where they are placed.

/// A list of any length with a few cells, and two buttons that make it longer or shorter.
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

/// A line that trails behind its object and waves.
class trail_test_v2 : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void FirstFrame() override;
    void Frame() override;

    int vertexCount = 5;
    float trailLength = 5, startPhase = 0, Anispeed = 5, ani_offset = 0.5f;
    engine::Curve ac = engine::Curve::Linear(0, 0, 1, 1);  // how far each part of it swings
    float fallowPosSpeed = 10, fallowRoatSpeed = 10;

  private:
    /// From one point to the next, straight behind the object.
    engine::Vec3 Step() const;

    float a = 0;  // the phase
    engine::Ref<engine::LineRenderer> lineR;
    std::vector<engine::Vec3> helpers;
    std::vector<engine::Rotation> helpersQ;
};

/// Shows a radius around its object.
class CircleEditor : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    void Frame() override;
    float raduis = 2;
    engine::Colour color{0, 1, 0, 1};
};

/// Carries a model, and finds the ground.
class ObjectEditor : public engine::Component {
  public:
    /// In place of the one before.
    void ShowModel(const std::string& modelPath);
    engine::Object* Model() const { return m_transModel.Get(); }
    void SetModelPosition(engine::Vec3 pos);
    /// A little above the ground at that place; the point's own height where there is none.
    static float GetPosY(engine::Vec3 pos);

  private:
    engine::Ref<engine::Object> m_transModel;
};

enum class PassType : int32_t { ALL, MASK_R, MASK_G, MASK_B };

/// Shows which parts of a model one channel of its colour mask covers.
class ModelShaderPassTest : public engine::Component {
  public:
    void FirstFrame() override;
    void Do();
    PassType m_PassType = PassType::ALL;

  private:
    std::shared_ptr<engine::Material> mat;
};

/// Does nothing; scenes that carry it load without a complaint.
class PackStreamMono : public engine::Component {};
