/*
 * Exposes the ids and references of map markers to the scene data, and gathers the points of a
 * path to align and measure them. The list of points is built on first use and then kept, so
 * points added or moved later need another OnUpdate.
 */
#include "display/scene/MapEditorMarkers.h"

#include <cmath>

#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"

void MapBuildLayerToolsObj::Describe(engine::Fields& f) {
    f("id", &MapBuildLayerToolsObj::id);
}

void MapGrassToolsObj::Describe(engine::Fields& f) {
    f("grassId", &MapGrassToolsObj::grassId);
}

void MapPointEditor::Describe(engine::Fields& f) {
    f("m_transModel", &MapPointEditor::m_transModel);
}

void MapPointGroupEditor::Describe(engine::Fields& f) {
    f("seekPathID", &MapPointGroupEditor::seekPathID);
}

const MapPointGroupEditor::Points& MapPointGroupEditor::GetPoints() {
    if (!points) OnUpdate();
    return *points;
}

void MapPointGroupEditor::OnUpdate() {
    points.emplace();
    for (MapPointEditor* point : Owner()->GetAllInChildren<MapPointEditor>())
        points->emplace_back(point);
    // Adding to the index avoids an underflow when there are no points. The last point keeps its
    // rotation.
    for (size_t i = 0; i + 1 < points->size(); ++i)
        (*points)[i]->Owner()->LookAt((*points)[i + 1]->Owner()->Position());
}

float MapPointGroupEditor::GetPathLength() {
    const Points& path = GetPoints();
    float length = 0;
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        const engine::Vec3 offset = path[i + 1]->Owner()->Position() - path[i]->Owner()->Position();
        // Height is ignored: an offset of (3, 10, 4) adds 5.
        length += std::hypot(offset.x, offset.z);
    }
    return length;
}
