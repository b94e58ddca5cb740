/*
 * Builds a path of three points and checks its length and the direction in which a point faces.
 */
#include "display/scene/MapEditorMarkers.h"

#include <gtest/gtest.h>

#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace {

TEST(MapEditorMarkers, PathLengthIgnoresHeightAndPointsFaceTheNextOne) {
    engine::Object* path = engine::Object::Create("path");
    for (const engine::Vec3 place : {engine::Vec3(0, 0, 0), {3, 7, 4}, {3, 0, 10}})
        engine::Object::Create("point", path)->SetPosition(place);
    for (engine::Object* point : path->Children()) point->Add<MapPointEditor>();
    auto* group = path->Add<MapPointGroupEditor>();
    // On the ground the legs run from (0, 0) to (3, 4) and on to (3, 10), which makes 5 + 6 = 11.
    EXPECT_FLOAT_EQ(group->GetPathLength(), 11);  // ignores heights
    ASSERT_EQ(group->GetPoints().size(), 3u);
    EXPECT_LT(group->GetPoints()[1]->Owner()->Forward().y, 0);  // down to the last point
    engine::Loop::Reset();
}

}  // namespace
