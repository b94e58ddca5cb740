/*
 * Builds the flat meshes of two aiming shapes: a rectangle whose image is stretched only between
 * its ends and its middle, and a sector cut out of a square. Both ask Begin() for a mesh and give
 * up when there is none, fill in positions, image coordinates and indices, and finish with
 * MeasureBounds(). The rectangle is put together from one band and, with bUseHeight, two columns
 * that share the band's outer vertices. Its sizes take effect in FreshSlicedMesh(), while the
 * sector compares its angle in Frame() and rebuilds itself.
 */
#include "display/input/IndicatorMeshes.h"

#include <cmath>

#include "engine/maths/Maths.h"
#include "engine/objects/Classes.h"
#include "foundation/LogUtils.h"

// --- the rectangle ---

void BattleIndicatorAreaRect::Describe(engine::Fields& f) {
    f("Width", &BattleIndicatorAreaRect::Width);
    f("Height", &BattleIndicatorAreaRect::Height);
    f("constHeight", &BattleIndicatorAreaRect::constHeight);
    f("constSideWidth", &BattleIndicatorAreaRect::constSideWidth);
    f("constCenterWidth", &BattleIndicatorAreaRect::constCenterWidth);
    f("bUseHeight", &BattleIndicatorAreaRect::bUseHeight);
    f("constSideHeight", &BattleIndicatorAreaRect::constSideHeight);
    f("constCenterHeight", &BattleIndicatorAreaRect::constCenterHeight);
}

void BattleIndicatorAreaRect::FreshSlicedMesh() {
    constexpr float kBandUs[] = {0, 0.28f, 0.325f, 0.675f, 0.72f, 1};
    constexpr float kTallBandUs[] = {0, 0.14f, 0.26f, 0.74f, 0.86f, 1};
    engine::Mesh* mesh = Begin();
    if (!mesh) return;
    // A width that is too small is logged, but the mesh is still built. With the default sizes the
    // limit is 2 * 2 + 3 = 7.
    if (Width < 2 * constSideWidth + constCenterWidth)
        LogUtils::LogError("BattleIndicatorAreaRectwidthtoosmall:{0}", Width);
    if (!bUseHeight) {
        AddBand(*mesh, constHeight, kBandUs, 0, 1);
    } else {
        if (Height < 2 * constSideHeight + constCenterHeight)
            LogUtils::LogError("BattleIndicatorAreaRectheighttoosmall:{0}", Height);
        // The band has to come first and the left column before the right one, because kColumns
        // refers to fixed vertex numbers: 0 to 11 are the band, 12 to 19 the left column, 20 to 27
        // the right one. In the band, even numbers are the lower edge and odd numbers the upper
        // edge.
        AddBand(*mesh, constCenterHeight, kTallBandUs, 0.305f, 0.695f);
        const float right = Width / 2;
        AddColumn(*mesh, -right, -right + constSideWidth, kTallBandUs[0], kTallBandUs[1]);
        AddColumn(*mesh, right - constSideWidth, right, kTallBandUs[4], kTallBandUs[5]);
        // Each column is a cap, a stretched part up to the band, and the same above the band.
        constexpr uint32_t kColumns[] = {12, 14, 13, 14, 15, 13, 14, 0,  15, 0,  2,  15,
                                         1,  16, 3,  16, 17, 3,  16, 18, 17, 18, 19, 17,
                                         20, 22, 21, 22, 23, 21, 22, 8,  23, 8,  10, 23,
                                         9,  24, 11, 24, 25, 11, 24, 26, 25, 26, 27, 25};
        mesh->indices.insert(mesh->indices.end(), std::begin(kColumns), std::end(kColumns));
    }
    mesh->MeasureBounds();
}

/// Adds a horizontal band of five cells.
void BattleIndicatorAreaRect::AddBand(engine::Mesh& mesh, float height, const float (&us)[6],
                                      float lowV, float highV) const {
    const float half = Width / 2;
    const float stretched = (Width - 2 * constSideWidth - constCenterWidth) / 2;
    const float inner = half - constSideWidth;
    // For a width of 11 with sides of 2 and a middle of 3, `stretched` is 2 and `inner` is 3.5.
    // The edges are then at -5.5, -3.5, -1.5, 1.5, 3.5 and 5.5.
    const float xs[] = {-half, -inner, stretched - inner, inner - stretched, inner, half};
    for (uint32_t k = 0; k < 6; ++k) {
        mesh.positions.insert(mesh.positions.end(),
                              {{xs[k], 0, -height / 2}, {xs[k], 0, height / 2}});
        mesh.uvs.insert(mesh.uvs.end(), {{us[k], lowV}, {us[k], highV}});
        // Counts from 0, so the mesh must have no vertices before the band.
        const uint32_t at = 2 * k;
        if (k < 5)
            mesh.indices.insert(mesh.indices.end(), {at, at + 1, at + 2, at + 1, at + 3, at + 2});
    }
}

void BattleIndicatorAreaRect::AddColumn(engine::Mesh& mesh, float left, float right, float leftU,
                                        float rightU) const {
    const float half = Height / 2, inner = half - constSideHeight;
    // With Height 5 and constSideHeight 1, the rows are at -2.5, -1.5, 1.5 and 2.5. The gap
    // between the inner rows is where kColumns connects to the band.
    const engine::Vec2 rows[] = {{-half, 0}, {-inner, 0.12f}, {inner, 0.88f}, {half, 1}};
    for (const engine::Vec2 row : rows) {  // z and v
        mesh.positions.insert(mesh.positions.end(), {{left, 0, row.x}, {right, 0, row.x}});
        mesh.uvs.insert(mesh.uvs.end(), {{leftU, row.y}, {rightU, row.y}});
    }
}

// --- the sector ---

void SectorMeshMask::Describe(engine::Fields& f) {
    f("maskAngle", &SectorMeshMask::MaskAngle);
}

void SectorMeshMask::Frame() {
    // m_BuiltAngle starts at -1, so an angle of 0 is built as well.
    if (MaskAngle != m_BuiltAngle) FreshSlicedMesh();
}

void SectorMeshMask::FreshSlicedMesh() {
    // NaN differs from every number, so Frame() calls this again and again; the last mesh stays
    // until the angle is a number.
    if (std::isnan(MaskAngle)) return;
    engine::Mesh* mesh = Begin();
    if (!mesh) return;
    // Set only once there is a mesh. Otherwise Frame() would not try again after Begin() returned
    // null.
    m_BuiltAngle = MaskAngle;
    const float half = MaskAngle / 2 * engine::kDegreesToRadians;
    // Up to 90 degrees, both sides of the sector meet the bottom edge: 60 degrees gives x =
    // tan(30°) / 2, about 0.29, and 90 gives the corner at 0.5.
    if (MaskAngle <= 90) {
        const float x = std::tan(half) / 2;
        mesh->positions = {{-x, -0.5f}, {x, -0.5f}, {0, 0}};
        mesh->indices = {0, 1, 2};
    } else if (MaskAngle <= 180) {
        // Now the sides leave through the left and right edges: 120 degrees gives y = tan(30°) /
        // 2, about 0.29 below the centre, and 180 gives 0. Beyond that, the whole lower half is
        // filled.
        const float y = std::tan(engine::kPi / 2 - half) / 2;
        mesh->positions = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {-0.5f, -y}, {0, 0}, {0.5f, -y}};
        mesh->indices = {0, 2, 3, 0, 3, 1, 1, 3, 4};
    } else {
        mesh->positions = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {-0.5f, 0}, {0.5f, 0}};
        mesh->indices = {0, 2, 3, 0, 1, 3};
    }
    // The image coordinates follow from the position, so a smaller angle cuts the image off and
    // does not squeeze it.
    for (const engine::Vec3 corner : mesh->positions)
        mesh->uvs.push_back({corner.x + 0.5f, corner.y + 0.5f});
    mesh->MeasureBounds();
}
