/*
 * Checks two pools that create objects from a cached template, take them back and hand them out
 * again. The fixture starts the engine without a window and caches one template under `kPath`,
 * which the pools then find by path. `LoggedRes` turns its lifecycle hooks into text, so a test
 * can compare their exact order.
 */
#include <gmock/gmock.h>

#include "display/assets/GameComponentResPool.h"
#include "display/assets/ObjResPool.h"
#include "engine/Engine.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"

namespace {

using engine::Object;

constexpr char kPath[] = "test/thing.prefab";

class LoggedRes : public NameRes {
  public:
    // The log is shared by the instances and survives a test, so the fixture clears it.
    static inline std::string log;
    void OnCreate() override { log += "create "; }
    void OnUsed() override { log += "use "; }
    void OnRecycle() override { log += "back "; }
    void OnRelease() override { log += "release "; }
};

class ResPoolsTest : public testing::Test {
  protected:
    ResPoolsTest() {
        engine::Start({.headless = true});
        engine::Loop::Reset();
        LoggedRes::log.clear();
        assets.OnCreate();
        assets.AddCacheObjectDic(
            kPath, std::make_shared<engine::Template>(Object::CreateTemplate("thing")));
    }
    ~ResPoolsTest() override { engine::Loop::Reset(); }

    ResourceMgr assets;
};

TEST_F(ResPoolsTest, ComponentPoolCallsLifecycleHooks) {
    GameComponentResPool<LoggedRes> pool;
    LoggedRes* first = pool.Get(kPath);
    ASSERT_TRUE(first);
    EXPECT_TRUE(first->Owner()->IsActive());
    EXPECT_EQ(pool.GetFreeNum(kPath), 0);
    pool.Recycle(first);
    EXPECT_FALSE(first->Owner()->IsActive());
    EXPECT_EQ(pool.Get(kPath), first);
    // The second `Get` returns the recycled component, so "create" appears once but "use" twice.
    EXPECT_EQ(LoggedRes::log, "create use back use ");

    LoggedRes::log.clear();
    pool.Preload(kPath, 2);
    EXPECT_EQ(pool.GetFreeNum(kPath), 2);
    pool.ReleaseAll(true);
    // Two components were preloaded and `first` is still handed out, which makes three releases.
    EXPECT_EQ(LoggedRes::log, "create create release release release ");
    engine::Loop::Step(0);
    EXPECT_FALSE(Object::FindActive("thing"));
    EXPECT_FALSE(pool.Get("no/such.prefab"));
}

TEST_F(ResPoolsTest, ObjectPoolReusesObjectsAndDestroysForeignOnes) {
    ObjResPool pool;
    pool.Preload(kPath, nullptr, 1);
    Object* first = pool.Get(kPath);
    ASSERT_TRUE(first);
    // The preloaded object comes out inactive, while the one made on demand below is active.
    EXPECT_FALSE(first->IsActive());
    Object* second = pool.Get(kPath);
    EXPECT_TRUE(second != first && second->IsActive());
    pool.Recycle(first);
    EXPECT_EQ(pool.Get(kPath), first);

    // A `Ref` turns false once its object is destroyed; a plain pointer could not be tested after
    // that.
    const engine::Ref<Object> stranger = Object::Create("stranger");
    pool.Recycle(stranger);
    engine::Loop::Step(0);
    EXPECT_FALSE(stranger);
}

}  // namespace
