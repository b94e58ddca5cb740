#include "engine/objects/Scenes.h"

#include <gtest/gtest.h>

#include "Noted.h"
#include "TemporaryFolder.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

std::string Stepped() {
    Loop::Step(0.02f);
    return Taken();
}

class Inhabitant : public Component {
  public:
    static void Describe(Fields& f) { f("neighbour", &Inhabitant::neighbour); }
    Ref<Object> neighbour;

    void Created() override { Note(Owner()->Name() + "+" + neighbour->Name()); }
    void Enabled() override { Note(Owner()->Name() + "!"); }
    void FirstFrame() override { Note(Owner()->Name() + "1"); }
    void Destroyed() override { Note(Owner()->Name() + "-"); }
};

class ScenesTest : public testing::Test {
  protected:
    ScenesTest() {
        Classes::Get().Add<Inhabitant>("Inhabitant");
        TextAssets::SetRoots({m_Folder.Path()});
        Files::Write(m_Folder / "town.scene",
                     "<scene><node name='a'><Inhabitant neighbour='@b/c'/></node>"
                     "<node name='b'><node name='c'/><Inhabitant neighbour='@a'/></node></scene>");
        Files::Write(m_Folder / "wood.scene", "<scene><node name='tree'/></scene>");
        Files::Write(m_Folder / "bad.scene", "<scene><node name='a'/><node nam='b'/></scene>");
    }
    ~ScenesTest() override {
        Loop::Reset();
        TextAssets::SetRoots({});
        Taken();
    }

    static Callback<void()> Noting(const char* what) {
        return [what] { Note(what); };
    }
    static void NoteError(const std::string& error) { Note(error); }

    TemporaryFolder m_Folder;
};

TEST_F(ScenesTest, ReportsSceneLoadedAfterItsFirstFrame) {
    Scenes::Load("town.scene", Noting("loaded"));
    EXPECT_TRUE(Scenes::Loaded().empty());
    EXPECT_EQ(Stepped(), "a+c b+a a! b! a1 b1");
    EXPECT_EQ(Stepped(), "loaded");
    ASSERT_EQ(Scenes::Loaded().size(), 1u);
    EXPECT_EQ(Scenes::Loaded()[0]->Path(), "town.scene");
    EXPECT_EQ(Object::FindActive("c")->GetScene(), Scenes::Newest());
}

TEST_F(ScenesTest, UnloadDestroysSceneObjectsAtEndOfFrame) {
    const Ref<Object> before = Object::Create("before");
    Scenes::Load("town.scene", {});
    Stepped();
    const Ref<Object> added = Object::Create("added");
    const Ref<Object> kept = Object::Create("kept");
    Object::Create("below kept", kept)->KeepForever();

    Scenes::Unload("town.scene", Noting("unloaded"));
    Scenes::Load("wood.scene", Noting("loaded"));
    EXPECT_TRUE(added);
    EXPECT_EQ(Stepped(), "a- b-");
    EXPECT_TRUE(before && kept);
    EXPECT_FALSE(added);
    EXPECT_TRUE(Scenes::Loaded().empty());  // the old scene is gone before the new one is created
    EXPECT_EQ(Stepped(), "unloaded");
    EXPECT_EQ(Stepped(), "loaded");
    EXPECT_EQ(Scenes::Newest()->Path(), "wood.scene");
    EXPECT_TRUE(Object::FindActive("tree"));
}

TEST_F(ScenesTest, ReportsWhySceneCannotBeLoaded) {
    Scenes::Load("none.scene", Noting("loaded"), &NoteError);
    Scenes::Load("bad.scene", Noting("loaded"), &NoteError);
    EXPECT_EQ(Taken(), "");
    EXPECT_EQ(Stepped(), "there is no scene none.scene bad.scene:1: a node has no attribute nam");
    EXPECT_TRUE(Scenes::Loaded().empty());
    EXPECT_EQ(Object::FindActive("a"), nullptr);
}

TEST_F(ScenesTest, FillStartUpCreatesObjectsImmediately) {
    std::string error;
    EXPECT_TRUE(Scenes::FillStartUp("wood.scene", error)) << error;
    EXPECT_EQ(Object::FindActive("tree")->GetScene(), Scenes::StartUpScene());
    EXPECT_TRUE(Scenes::Loaded().empty());
}

}  // namespace
}  // namespace engine
