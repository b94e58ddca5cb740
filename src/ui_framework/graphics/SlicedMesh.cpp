/*
 * Builds stretchable meshes from a picture size, a mesh size and four border fractions.
 * FreshSlicedMesh fetches the emptied mesh, lets the derived class fill it and then measures the
 * bounds, which needs the vertices in place. Changing a field or border does not rebuild anything,
 * so it must be called again afterwards.
 */
#include "ui_framework/graphics/SlicedMesh.h"

void SlicedMesh::Describe(engine::Fields& f) {
    f("top", &SlicedMesh::top);
    f("bottom", &SlicedMesh::bottom);
    f("left", &SlicedMesh::left);
    f("right", &SlicedMesh::right);
    f("h", &SlicedMesh::h);
    f("w", &SlicedMesh::w);
    f("Height", &SlicedMesh::Height);
    f("Width", &SlicedMesh::Width);
}

void SlicedMesh::Set(float& side, float fraction, float opposite) {
    // With an opposite border of 0.25, a fraction of 0.75 is taken, while 0.8 is ignored and the
    // old value stays.
    if (fraction >= 0 && fraction + opposite <= 1) side = fraction;
}

void SlicedMesh::FreshSlicedMesh() {
    engine::Mesh* mesh = Begin();
    if (!mesh) return;
    Build(*mesh);
    mesh->MeasureBounds();
}

void SlicedMesh::AddVertex(engine::Mesh& mesh, float x, float y, float u, float v) {
    mesh.positions.push_back({x, y, 0});
    mesh.uvs.push_back({u, v});
}

void NineSlice::Build(engine::Mesh& mesh) const {
    // Borders use the picture's size and only the middle depends on the mesh's. With w = 2, left =
    // 0.25 and Width = 10, the left border is 0.5 wide and shows the first quarter of the picture.
    const float xs[] = {0, w * left, Width - w * right, Width}, us[] = {0, left, 1 - right, 1};
    const float ys[] = {0, h * top, Height - h * bottom, Height}, vs[] = {0, top, 1 - bottom, 1};
    for (size_t row = 0; row < 4; ++row)
        for (size_t column = 0; column < 4; ++column)
            AddVertex(mesh, xs[column], ys[row], us[column], vs[row]);
    for (uint32_t row = 0; row < 3; ++row)
        for (uint32_t column = 0; column < 3; ++column) {
            // Vertex i is the cell's lower left corner, i + 1 lies to its right and i + 4 above
            // it. Cell 0 becomes the triangles 0, 4, 5 and 0, 5, 1.
            const uint32_t i = 4 * row + column;
            mesh.indices.insert(mesh.indices.end(), {i, i + 4, i + 5, i, i + 5, i + 1});
        }
}

void RectSlice::Build(engine::Mesh& mesh) const {
    const float scale = Width / w, side = Width / 2;
    const float lower = scale * h * top, upper = Height - scale * h * bottom;
    // Each filler takes half of the height that the scaled picture leaves over. With w = 2, h = 3,
    // Width = 4 and Height = 10, the scale is 2, the picture 6 high and each filler 2.
    const float filler = (Height - scale * h) / 2;
    const float xs[] = {-side, -side + Width * left, side - Width * right, side};
    const float us[] = {0, left, 1 - right, 1};
    const auto addRow = [&](float y, float v, std::initializer_list<size_t> columns) {
        for (const size_t column : columns) AddVertex(mesh, xs[column], y, us[column], v);
    };
    // The indices below rely on this order of rows, which numbers the vertices 0-1, 2-5, 6-7, 8-9,
    // 10-13 and 14-15. Each filler repeats the v of its neighbouring row, so it stretches a single
    // row of the picture.
    addRow(0, 0, {0, 3});
    addRow(lower, top, {0, 1, 2, 3});
    addRow(lower + filler, top, {1, 2});
    addRow(upper - filler, 1 - bottom, {1, 2});
    addRow(upper, 1 - bottom, {0, 1, 2, 3});
    addRow(Height, 1, {0, 3});
    mesh.indices = {0,  1,  5,  0,  2,  5,    // the lower band
                    2,  10, 11, 2,  3,  11,   // the left column
                    3,  6,  7,  3,  4,  7,    // the lower filler
                    6,  8,  9,  6,  7,  9,    // the picture's middle
                    8,  11, 12, 8,  9,  12,   // the upper filler
                    4,  5,  13, 4,  12, 13,   // the right column
                    10, 14, 15, 10, 13, 15};  // the upper band
}
