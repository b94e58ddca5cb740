/*
 * Collects a frame's triangles in shared vertex and index arrays and groups neighbouring ones of
 * equal style into batches, which refer to ranges of the indices. Free functions convert colours
 * to and from packed bytes and turn a style's clip rectangle into pixel rows from the top.
 */
#include "engine/drawing/DrawList.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/Maths.h"

namespace engine {
namespace {

uint32_t Byte(float channel) {
    return static_cast<uint32_t>(std::lround(Clamp01(channel) * 255));
}

}  // namespace

uint32_t Packed(Colour colour) {
    return Byte(colour.r) | Byte(colour.g) << 8 | Byte(colour.b) << 16 | Byte(colour.a) << 24;
}

// The weights add up to 1000 and the 500 rounds, so white stays 255 and pure red becomes 76. Alpha
// is kept.
uint32_t Greyed(uint32_t colour) {
    const uint32_t red = colour & 255, green = colour >> 8 & 255, blue = colour >> 16 & 255;
    const uint32_t grey = (299 * red + 587 * green + 114 * blue + 500) / 1000;
    return grey * 0x010101 | (colour & 0xff000000);
}

// `fraction` must be within 0 to 1; otherwise a channel could leave its byte and disturb its
// neighbours. Halfway from 0 to 255 gives 128.
uint32_t Mixed(uint32_t from, uint32_t to, float fraction) {
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const float a = static_cast<float>(from >> shift & 255);
        const float b = static_cast<float>(to >> shift & 255);
        mixed |= static_cast<uint32_t>(a + (b - a) * fraction + 0.5f) << shift;
    }
    return mixed;
}

// With a height of 100, a clip from y = 20 to 50 becomes rows 50 to 80. Edges are limited to the
// screen, so a clip beside it gives an empty area.
PixelArea ClipOf(const DrawStyle& style, int width, int height) {
    if (!style.clipped) return {0, 0, width, height};
    const auto pixel = [](float edge, int max) {
        return static_cast<int>(std::lround(std::clamp(edge, 0.0f, static_cast<float>(max))));
    };
    const Rect& clip = style.clip;
    return {pixel(clip.x, width), height - pixel(clip.Top(), height), pixel(clip.Right(), width),
            height - pixel(clip.y, height)};
}

void DrawList::Clear() {
    m_Batches.clear();
    m_Vertices.clear();
    m_Indices.clear();
}

void DrawList::Clear(Colour background) {
    Clear();
    m_Background = background;
}

void DrawList::Add(const DrawStyle& style, std::span<const Vertex> vertices,
                   std::span<const uint32_t> indices) {
    if (indices.empty()) return;
    // Only the last batch may grow: joining an earlier one would change what is drawn on top.
    if (m_Batches.empty() || m_Batches.back() != style)
        m_Batches.push_back({style, static_cast<uint32_t>(m_Indices.size()), 0});
    m_Batches.back().indexCount += static_cast<uint32_t>(indices.size());
    // Taken before the vertices are appended, as the caller's indices count from 0: after 4
    // vertices, index 2 becomes 6.
    const auto base = static_cast<uint32_t>(m_Vertices.size());
    for (const uint32_t index : indices) m_Indices.push_back(base + index);
    m_Vertices.insert(m_Vertices.end(), vertices.begin(), vertices.end());
}

// Clip rectangles scale along, so that they still cut the same parts. Repeated calls multiply.
void DrawList::Scale(Vec2 factor) {
    for (Vertex& vertex : m_Vertices)
        vertex.position = {vertex.position.x * factor.x, vertex.position.y * factor.y};
    for (Batch& batch : m_Batches)
        batch.clip = {batch.clip.x * factor.x, batch.clip.y * factor.y, batch.clip.width * factor.x,
                      batch.clip.height * factor.y};
}

}  // namespace engine
