/*
 * Checks that materials and meshes are read from text files, which are put into temporary content
 * and loaded through Assets. The mesh part also checks that damaged lines are rejected with their
 * line number.
 */
#include <gmock/gmock.h>

#include "engine/assets/TemporaryContent.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Texture.h"

namespace engine {
namespace {

TEST(AssetReaders, MaterialsAndMeshesAreReadFromText) {
    Start({.headless = true});
    TemporaryContent content;
    // Has to be there under this name, as the material refers to it as its texture.
    content.Add("glow.svg", kPicture);
    content.Add("glow.mat",
                R"(<material shader="Effect_Mid/Additive" queue="2999" texture="glow.svg"
                             colour="#ff000080">
                     <keyword>MASK_ON</keyword><keyword>_FLOW_OFF</keyword>
                     <number name="_Brightness" value="2"/>
                     <vector name="_UVTile" value="0 0.5 0.5 0.5"/>
                   </material>)");
    const auto material = Assets::LoadNow<Material>("glow.mat");
    ASSERT_TRUE(material);
    EXPECT_TRUE(material->IsAdditive());
    EXPECT_EQ(material->queue, 2999);
    EXPECT_EQ(material->MainTexture()->Width(), 4);
    EXPECT_EQ(material->GetColour("_Color").g, 0);
    EXPECT_THAT(material->Keywords(), testing::ElementsAre("MASK_ON", "_FLOW_OFF"));
    EXPECT_EQ(material->Float("_Brightness"), 2);
    EXPECT_EQ(material->Vector("_UVTile"), (Vec4{0, 0.5f, 0.5f, 0.5f}));

    const std::string square = "# a square\nv 0 0 0\nv 0 2 0\nv 2 2 0\nv 2 0 0\nvt 0 0\nvt 1 1\n";
    // Indices count from 1, and -1 means the last vertex so far, here the fourth. The square is
    // split into two triangles that share its first corner.
    content.Add("square.obj", square + "f 1/1 2/1 3/2 -1/1\n");
    const auto mesh = Assets::LoadNow<Mesh>("square.obj");
    ASSERT_TRUE(mesh);
    EXPECT_THAT(mesh->indices, testing::ElementsAre(0, 1, 2, 0, 2, 3));
    EXPECT_EQ(mesh->positions[3], Vec3(2, 0, 0));
    EXPECT_EQ(mesh->uvs[2], (Vec2{1, 1}));
    EXPECT_EQ(mesh->bounds.centre, Vec3(1, 1, 0));

    for (const char* face : {"f 1 2 5", "f 1 2", "f 1/3 2 3", "v 1 2", "v 1 2 x", "f 0 1 2"}) {
        content.Add(std::string(face) + ".obj", square + face);
        std::string error;
        EXPECT_FALSE(Assets::LoadNow(std::string(face) + ".obj", &error));
        EXPECT_THAT(error, testing::HasSubstr(":8: ")) << face;
    }
}

}  // namespace
}  // namespace engine
