/*
 * Checks loading and unloading of scenes from files in a temporary folder. Load() and Unload()
 * only make requests, which Loop::Step() carries out, so the tests compare the log step by step to
 * see in which frame components are created, enabled, destroyed and reported. LoadIntoStartUp() is
 * the exception and works at once. The callbacks and the Inhabitant components share one log,
 * which therefore shows their order too.
 */
#include "engine/objects/Scenes.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "TestLog.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

std::string StepAndTakeLog() {
    Loop::Step(0.02f);
    return TakeLog();
}

class Inhabitant : public Component {
  public:
    static void Describe(Fields& f) { f("neighbour", &Inhabitant::neighbour); }
    Ref<Object> neighbour;

    // Follows the reference without a check, so it has to be resolved before this is called.
    void Created() override { AddToLog(Owner()->Name() + "+" + neighbour->Name()); }
    void Enabled() override { AddToLog(Owner()->Name() + "!"); }
    void FirstFrame() override { AddToLog(Owner()->Name() + "1"); }
    void Destroyed() override { AddToLog(Owner()->Name() + "-"); }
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
        // Destroyed() still writes to the log, so the log is emptied after this.
        Loop::Reset();
        TextAssets::SetRoots({});
        TakeLog();
    }

    static Callback<void()> LogCallback(const char* what) {
        // Keeps just the pointer until a later frame, so the text has to live that long, as a
        // literal does.
        return [what] { AddToLog(what); };
    }
    static void LogError(const std::string& error) { AddToLog(error); }

    TemporaryFolder m_Folder;
};

TEST_F(ScenesTest, ReportsSceneLoadedAfterItsFirstFrame) {
    Scenes::Load("town.scene", LogCallback("loaded"));
    EXPECT_TRUE(Scenes::Loaded().empty());
    // Each stage is finished for both components before the next begins. a can refer to c although
    // c comes later in the file.
    EXPECT_EQ(StepAndTakeLog(), "a+c b+a a! b! a1 b1");
    EXPECT_EQ(StepAndTakeLog(), "loaded");
    ASSERT_EQ(Scenes::Loaded().size(), 1u);
    EXPECT_EQ(Scenes::Loaded()[0]->Path(), "town.scene");
    EXPECT_EQ(Object::FindActive("c")->GetScene(), Scenes::Newest());
}

TEST_F(ScenesTest, UnloadDestroysSceneObjectsAtEndOfFrame) {
    // Made before the town is loaded, so it is not part of that scene and outlives it.
    const Ref<Object> before = Object::Create("before");
    Scenes::Load("town.scene", {});
    StepAndTakeLog();
    const Ref<Object> added = Object::Create("added");
    const Ref<Object> kept = Object::Create("kept");
    // Called on a child, yet it keeps the parent as well.
    Object::Create("below kept", kept)->KeepAcrossScenes();

    Scenes::Unload("town.scene", LogCallback("unloaded"));
    Scenes::Load("wood.scene", LogCallback("loaded"));
    // Unload() has destroyed nothing so far.
    EXPECT_TRUE(added);
    EXPECT_EQ(StepAndTakeLog(), "a- b-");
    EXPECT_TRUE(before && kept);
    EXPECT_FALSE(added);
    EXPECT_TRUE(Scenes::Loaded().empty());  // the old scene is gone before the new one is created
    EXPECT_EQ(StepAndTakeLog(), "unloaded");
    EXPECT_EQ(StepAndTakeLog(), "loaded");
    EXPECT_EQ(Scenes::Newest()->Path(), "wood.scene");
    EXPECT_TRUE(Object::FindActive("tree"));
}

TEST_F(ScenesTest, ReportsWhySceneCannotBeLoaded) {
    Scenes::Load("none.scene", LogCallback("loaded"), &LogError);
    Scenes::Load("bad.scene", LogCallback("loaded"), &LogError);
    EXPECT_EQ(TakeLog(), "");
    // Both errors arrive in the step, in the order of the requests.
    EXPECT_EQ(StepAndTakeLog(),
              "there is no scene none.scene bad.scene:1: a node has no attribute nam");
    EXPECT_TRUE(Scenes::Loaded().empty());
    // The valid node before the faulty one is not left behind.
    EXPECT_EQ(Object::FindActive("a"), nullptr);
}

TEST_F(ScenesTest, LoadIntoStartUpCreatesObjectsImmediately) {
    std::string error;
    EXPECT_TRUE(Scenes::LoadIntoStartUp("wood.scene", error)) << error;
    // Found without a step in between.
    EXPECT_EQ(Object::FindActive("tree")->GetScene(), Scenes::StartUpScene());
    EXPECT_TRUE(Scenes::Loaded().empty());
}

}  // namespace
}  // namespace engine
