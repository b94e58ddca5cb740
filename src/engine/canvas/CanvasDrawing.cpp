/*
 * Turns the visited graphics into screen-space triangles for the frame's queue. The base class
 * walks the canvases and calls Visit() with the state that applies to each graphic. Visit()
 * computes the matrix to pixels, updates the mesh and drops what can't be seen; AddPart() then
 * transforms the corners of each part and appends them to a batch. The batches go to the queue
 * after the whole walk, so that graphics of different canvases can share them.
 */
#include "engine/canvas/CanvasDrawing.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"
#include "engine/drawing/ResolvedMaterial.h"
#include "engine/drawing/Texture.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

bool IsAffine(const Matrix& map) {
    return map.m[3] == 0 && map.m[7] == 0 && map.m[11] == 0;
}

/// Aligns an unrotated picture to whole pixels, so that its own pixels match those of the screen.
void Snap(Matrix& map) {
    constexpr float kUpright = 1e-3f;
    // Under perspective the translation is not yet divided by w, so rounding it would not give
    // whole pixels. m[1] and m[4] are close to zero when the axes are not rotated on the screen.
    if (!IsAffine(map) || std::abs(map.m[1]) > kUpright || std::abs(map.m[4]) > kUpright) return;
    map.m[12] = std::round(map.m[12]);
    map.m[13] = std::round(map.m[13]);
}

bool IsWithin(Rect a, Rect b) {
    return a.x >= b.x && a.y >= b.y && a.Right() <= b.Right() && a.Top() <= b.Top();
}

uint32_t Faded(uint32_t colour, uint32_t alpha) {
    // Adding 127 rounds to the nearest value: 200 faded by 128 is 25727 / 255, which gives 100.
    const uint32_t faded = ((colour >> 24) * alpha + 127) / 255;
    return (colour & 0x00ffffff) | faded << 24;
}

}  // namespace

void CanvasDrawing::DrawAll() {
    // One instance lives on between frames, so the memory of its batches is reused. The screen
    // must be set before Run(), as areas are divided by its size.
    static auto& drawing = *new CanvasDrawing;
    drawing.m_Batches.SetScreen(ScreenMap(nullptr).Screen());
    drawing.Run();
    drawing.m_Batches.MoveTo(FrameQueue());
}

void CanvasDrawing::Visit(Graphic& graphic, const CanvasState& state) {
    const Object& owner = *graphic.Owner();
    const Mask* mask = owner.Box()->Parts().mask;
    // A mask with showGraphic off hides the graphics on its own object; those below are still
    // visited.
    if (state.alpha <= 0 || (mask && !mask->showGraphic)) return;

    Matrix map = Map().LocalToScreen(owner.LocalToWorld());
    if (graphic.IsPixelExact()) {
        graphic.ChoosePixelsPerUnit(PixelsPerUnit(map), state.pixelsPerUnit);
        if (graphic.IsAtRest()) Snap(map);
    }
    graphic.UpdateMesh();
    if (graphic.m_Indices.empty()) return;
    // m_Bounds is read after UpdateMesh(), which may change it. The area is empty when a corner
    // lies behind the camera, and the graphic is then left out.
    const Rect area = AreaOf(map, graphic.m_Bounds);
    if (area.width <= 0 || area.height <= 0 || !area.Overlaps(state.clip)) return;
    for (size_t part = 0; part < graphic.m_Parts.size(); ++part)
        AddPart(graphic, part, state, map, area);
}

void CanvasDrawing::AddPart(const Graphic& graphic, size_t part, const CanvasState& state,
                            const Matrix& map, Rect area) {
    const auto& parts = graphic.m_Parts;
    const auto begin = graphic.m_Indices.begin() + parts[part].firstIndex;
    const auto end = part + 1 < parts.size()
                         ? graphic.m_Indices.begin() + parts[part + 1].firstIndex
                         : graphic.m_Indices.end();
    // Without a corner index, `first` and `last` below would have nothing to point to.
    if (begin == end) return;

    const ResolvedMaterial material(graphic.m_Material.get());
    DrawStyle style{material.Picture(parts[part].texture), material.blend, material.grey};
    // A graphic wholly inside the clip rectangle keeps an unclipped style, so it can share a batch
    // with graphics outside the mask.
    if (state.isClipped && !IsWithin(area, state.clip)) {
        style.clipped = true;
        style.clip = state.clip;
    }
    // The parts of a text with pictures share one list of corners; each part uses a range of it.
    const auto [first, last] = std::minmax_element(begin, end);
    const auto alpha = static_cast<uint32_t>(std::lround(std::min(state.alpha, 1.0f) * 255));
    const auto& m = map.m;
    const auto add = [&, first = *first, last = *last](bool isGlow) {
        BatchMerger::Batch& batch = m_Batches.FindOrAddBatch(state.order, style, area);
        // Moves the indices from the graphic's corners to the batch's vertices. With 10 vertices
        // present and first = 4, base is 6 and corner 4 becomes vertex 10. In an empty batch the
        // subtraction wraps around, and adding the index wraps back to 0.
        const auto base = static_cast<uint32_t>(batch.vertices.size()) - first;
        for (uint32_t i = first; i <= last; ++i) {
            const Graphic::Corner& corner = graphic.m_Corners[i];
            const Vec3 p = corner.position;
            // The perspective division happens here, so the batch holds plain pixel positions.
            const float shrink = 1 / (m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15]);
            const uint32_t tinted = material.Tinted(corner.colour);
            batch.vertices.push_back({{(m[0] * p.x + m[4] * p.y + m[8] * p.z + m[12]) * shrink,
                                       (m[1] * p.x + m[5] * p.y + m[9] * p.z + m[13]) * shrink},
                                      material.Placed(corner.uv),
                                      Faded(isGlow ? material.GlowOf(tinted) : tinted, alpha)});
        }
        for (auto index = begin; index != end; ++index) batch.indices.push_back(base + *index);
    };
    add(false);
    if (!material.Glows()) return;
    // The glow is a second copy of the same triangles. It overlaps the picture just added, so the
    // search for a batch can't place it underneath.
    style.blend = Blend::Additive;
    add(true);
}

}  // namespace engine
