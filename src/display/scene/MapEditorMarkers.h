#pragma once

#include <optional>
#include <vector>

#include "engine/objects/Component.h"

namespace engine {
class Fields;
}

// Markers in map scenes for map editing tools. Battles ignore them.

/// Marks its collider's area as a layer that can be built on.
class MapBuildLayerToolsObj : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    int id = 0;
};

/// Marks an area of grass.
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

/// A path made of the points below it, in their order.
class MapPointGroupEditor : public engine::Component {
  public:
    using Points = std::vector<engine::Ref<MapPointEditor>>;

    static void Describe(engine::Fields& f);
    int seekPathID = 0;

    const Points& GetPoints();
    /// Collects the points again, and turns each one towards the next.
    void OnUpdate();
    /// Measured over the ground.
    float GetPathLength();

  private:
    std::optional<Points> points;
};
