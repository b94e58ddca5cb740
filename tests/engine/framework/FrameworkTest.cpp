/*
 * Checks the framework components for events, procedures, scenes, resources and texts, one frame
 * at a time. Each test adds the components it needs to a single object; handlers and procedures
 * write to a shared log, and a helper steps the loop and takes what was logged. The expected
 * strings therefore show both the order of calls and the frame in which they happen.
 */
#include <gmock/gmock.h>

#include "TemporaryFolder.h"
#include "engine/Engine.h"
#include "engine/framework/EventComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/ProcedureComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/framework/SceneComponent.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::string s_Log;

// Exchanging the log for an empty one makes each result cover only what was logged since the log
// was last taken.
std::string StepAndTakeLog() {
    Loop::Step(0.02f);
    return std::exchange(s_Log, {});
}

class FrameworkTest : public testing::Test {
  protected:
    FrameworkTest() { Start({.headless = true}); }
    ~FrameworkTest() override {
        Loop::Reset();
        // The log is global and would otherwise carry entries over into the next test. It is
        // cleared after the loop's reset, so that entries written during the reset go as well.
        s_Log.clear();
    }

    Object* m_Framework = Object::Create("framework");
};

struct Knock {
    int times;
};

class Listener {
  public:
    explicit Listener(EventComponent& events) : m_Events(events) {}
    // Kept as a member so that subscribing and unsubscribing can name the same callback.
    Callback<void(const Knock&)> handler =
        Callback<void(const Knock&)>::Of<&Listener::OnKnock>(this);

  private:
    // Does what could disturb a delivery in progress: it unsubscribes itself, fires another event
    // and then throws.
    void OnKnock(const Knock& knock) {
        s_Log += std::to_string(knock.times);
        m_Events.Unsubscribe(handler);
        m_Events.Fire(Knock{knock.times - 1});
        throw std::runtime_error("a handler failed");
    }
    EventComponent& m_Events;
};

TEST_F(FrameworkTest, EventsReachEachSubscriberOnce) {
    auto& events = *m_Framework->Add<EventComponent>();
    Listener listener(events);
    events.Subscribe(listener.handler);
    events.Subscribe(listener.handler);
    events.Subscribe<Knock>([](const Knock&) { s_Log += "!"; });
    // Fire only queues the event. The next step delivers 2 to both subscribers, the doubly
    // subscribed listener once, and gives "2!". The follow-up event with 1 arrives a step later,
    // when only the lambda is left, and gives "!".
    events.Fire(Knock{2});
    EXPECT_EQ(s_Log, "");
    EXPECT_EQ(StepAndTakeLog(), "2!") << "an exception does not affect other subscribers";
    EXPECT_EQ(StepAndTakeLog(), "!") << "the first has unsubscribed";
}

class Second;

class First : public Procedure {
  public:
    void Enter() override {
        s_Log += "+1 ";
        Machine().SetData("bytes", 1LL << 40);
        // The change is requested before the first Update, yet Update still runs once in this
        // procedure. The first step thus logs "1 -1 +2 ", and the next procedure has its first
        // Update a step later.
        ChangeTo<Second>();
    }
    void Update() override { s_Log += "1 "; }
    void Leave() override { s_Log += "-1 "; }
};

class Second : public Procedure {
  public:
    void Enter() override { s_Log += "+2 "; }
    void Update() override {
        // Taking the value also removes it, so the second Update logs "nothing ". 1LL << 40 does
        // not fit into 32 bits, which shows that the data keeps its full width.
        s_Log += Machine().TakeData("bytes") == 1LL << 40 ? "found " : "nothing ";
    }
};

TEST_F(FrameworkTest, ProceduresChangeOnlyAfterUpdate) {
    m_Framework->Add<ProcedureComponent>()->Begin<First>();
    EXPECT_EQ(std::exchange(s_Log, {}), "+1 ");
    EXPECT_EQ(StepAndTakeLog(), "1 -1 +2 ");
    EXPECT_EQ(StepAndTakeLog(), "found ");
    EXPECT_EQ(StepAndTakeLog(), "nothing ");
}

TEST_F(FrameworkTest, ReportsSceneLoadResultsAndListsLoadedScenes) {
    const TemporaryFolder folder;
    TextAssets::SetRoots({folder.Path()});
    Files::Write(folder / "town.scene", "<scene><node name='house'/></scene>");
    auto& events = *m_Framework->Add<EventComponent>();
    auto& scenes = *m_Framework->Add<SceneComponent>();
    events.Subscribe<SceneLoadSuccess>([this](const SceneLoadSuccess& event) {
        // The pointer given to LoadScene comes back in the event, so a subscriber can tell its own
        // requests from those of others.
        s_Log += event.path + (IsFrom(event.userData, this) ? " mine" : "");
    });
    events.Subscribe<SceneLoadFailure>(
        [](const SceneLoadFailure& event) { s_Log += "no " + event.path; });

    scenes.LoadScene("town.scene", this);
    // The result is reported in the second step after the request, not in the first.
    EXPECT_EQ(StepAndTakeLog(), "");
    EXPECT_EQ(StepAndTakeLog(), "town.scene mine");
    EXPECT_THAT(scenes.LoadedScenes(), ElementsAre("town.scene"));
    scenes.UnloadScene("town.scene");
    scenes.LoadScene("wood.scene", this);
    // This step covers the unloading and the start of the failing load; the failure is reported
    // one step later, and the failed scene is never listed.
    StepAndTakeLog();
    EXPECT_THAT(scenes.LoadedScenes(), IsEmpty());
    EXPECT_EQ(StepAndTakeLog(), "no wood.scene");
    // The roots are static and must not keep pointing to the folder, which ends with this test.
    TextAssets::SetRoots({});
}

TEST_F(FrameworkTest, ResourcesAreReadyInALaterFrame) {
    auto* resources = m_Framework->Add<ResourceComponent>();
    EXPECT_EQ(resources->Mode(), ResourceMode::Package);
    resources->Initialise([] { s_Log += "ready"; });
    // The callback must not run inside Initialise, even in package mode, so callers can rely on it
    // coming later.
    EXPECT_EQ(s_Log, "");
    EXPECT_EQ(StepAndTakeLog(), "ready");
}

TEST_F(FrameworkTest, FindsComponentsUntilTheyAreDestroyed) {
    EXPECT_FALSE(FrameworkComponent::Find<SceneComponent>());
    auto* scenes = m_Framework->Add<SceneComponent>();
    EXPECT_EQ(FrameworkComponent::Find<SceneComponent>(), scenes);
    // The object takes its components with it at once, so the search finds nothing without waiting
    // for a step.
    DestroyNow(m_Framework);
    EXPECT_FALSE(FrameworkComponent::Find<SceneComponent>());
}

TEST_F(FrameworkTest, TextsFollowTheLanguage) {
    auto* texts = m_Framework->Add<LocalizationComponent>();
    texts->language = Language::ChineseSimplified;
    EXPECT_TRUE(texts->ParseDictionary(
        R"({"ChineseSimplified": {"Quit": "退出"}, "English": {"Quit": "Quit"}})"));
    EXPECT_EQ(texts->Text("Quit"), "退出");
    // A key without an entry is returned as it is.
    EXPECT_EQ(texts->Text("Update"), "Update");
    // A dictionary that is refused must leave the previous one untouched. The last text has a
    // number where a string belongs, and none of its entries may be taken over, so "Quit" keeps
    // its earlier translation.
    for (const char* damaged :
         {"", "[]", R"({"Klingon": {}})", R"({"ChineseSimplified": {"Quit": "", "Update": 1}})"})
        EXPECT_FALSE(texts->ParseDictionary(damaged)) << damaged;
    EXPECT_EQ(texts->Text("Quit"), "退出");
}

}  // namespace
}  // namespace engine
