#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Component.h"

namespace engine {
class Fields;
}

// Marks in map scenes, for tools that lay maps out. No battle looks at them.

/// Paints a layer on which can be built, wherever its collider lies.
class MapBuildLayerToolsObj : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    int id = 0;
};

/// Paints an area of grass.
class MapGrassToolsObj : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    int grassId = 0;
};

/// A point of a path.
class MapPointEditor : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Object* Model() const { return m_transModel.Get(); }

  private:
    engine::Ref<engine::Object> m_transModel;
};

/// A path: the points below it, in their order.
class MapPointGroupEditor : public engine::Component {
  public:
    using Points = std::vector<engine::Ref<MapPointEditor>>;

    static void Describe(engine::Fields& f);
    int seekPathID = 0;

    const Points& GetPoints();
    /// Collects the points anew and turns each to the next one.
    void OnUpdate();
    /// On the ground.
    float GetPathLength();

  private:
    std::optional<Points> points;
};
