/*
 * Checks the object pools, the fixed-size pointer array and the singleton. IncreasObjPoolNode
 * creates its objects itself, while SimpleObjPool and LArray are given pointers to local variables
 * here and must not delete them. Node counts its callbacks, which shows when a pool creates or
 * destroys an object.
 */
#include <gtest/gtest.h>

#include "foundation/IncreasObjPoolNode.h"
#include "foundation/LArray.h"
#include "foundation/PoolNode.h"
#include "foundation/Singleton.h"

namespace {

struct Node : MOBA::ILogic {
    void OnCreate() override { ++created; }
    void OnDestory() override { ++destroyed; }
    int created = 0, destroyed = 0;
};

TEST(IncreasObjPoolNode, GrowsByStepAndReusesLastFreedObjectFirst) {
    IncreasObjPoolNode<Node> pool;
    pool.PreInst(40, 20);
    EXPECT_EQ(pool.GetFreeObjNum(), 40);
    Node* node = nullptr;
    for (int i = 0; i < 41; ++i) node = pool.Alloc();
    // The 41st Alloc finds the 40 objects used up and adds the step of 20, so 60 are created and
    // 60 - 41 = 19 are free.
    EXPECT_EQ(pool.GetFreeObjNum(), 19);
    EXPECT_EQ(pool.GetNewCounter(), 60);
    EXPECT_EQ(node->created, 1);
    pool.Free(node);
    pool.Free(nullptr);
    EXPECT_EQ(pool.Alloc(), node);
}

TEST(IncreasObjPoolNode, CleanDestroysIdleObjectsButKeepsTheirMemory) {
    IncreasObjPoolNode<Node> pool;
    pool.PreInst(2, 0);
    Node* out = pool.Alloc();
    Node* idle = pool.Alloc();
    pool.Free(idle);
    pool.Clean();
    // Reading idle after Clean relies on the pool keeping the memory; out is still in use, so it
    // is not destroyed.
    EXPECT_EQ(idle->destroyed, 1);
    EXPECT_EQ(out->destroyed, 0);
    EXPECT_EQ(pool.GetNewCounter(), 0);
    EXPECT_NE(pool.Alloc(), nullptr);
}

TEST(IncreasObjPoolNode, ReusesMemoryAfterClean) {
    IncreasObjPoolNode<Node> pool;
    Node* first = nullptr;
    for (int life = 0; life < 3; ++life) {
        pool.PreInst(1, 20);
        Node* node = pool.Alloc();
        // Counts of 1 and 0 in each round at the same address show that the object is built anew
        // in the old memory.
        EXPECT_EQ(node->created, 1);
        EXPECT_EQ(node->destroyed, 0);
        if (!first) first = node;
        EXPECT_EQ(node, first);
        pool.Free(node);
        pool.Clean();
    }
}

#ifdef CHECKED
TEST(IncreasObjPoolNode, DoubleFreeReportsClassName) {
    IncreasObjPoolNode<Node> pool;
    Node* node = pool.Alloc();
    pool.Free(node);
    // The death test runs this Free in a child process, so the other tests go on.
    EXPECT_DEATH(pool.Free(node), "twice.*Node");
}
#endif

TEST(SimpleObjPool, KeepsObjectsSeparateByKey) {
    int a = 1, b = 2, c = 3;
    SimpleObjPool<std::string, int*> pool;
    EXPECT_EQ(pool.Alloc("x"), nullptr);
    pool.Free("y", &a);
    pool.Free("x", &b);
    pool.Free("x", &c);
    std::vector<int*> all;
    pool.GetAllObject(all);
    // Objects are listed in key order, x before y, although y was filled first. Within a key the
    // last one freed is handed out first.
    EXPECT_EQ(all, (std::vector<int*>{&b, &c, &a}));
    EXPECT_EQ(pool.Alloc("x"), &c);
    pool.Clean();
    EXPECT_EQ(pool.Alloc("x"), nullptr);
}

TEST(LArray, EraseLeavesGapsUntilTidy) {
    int a = 1, b = 2, c = 3;
    LArray<int*> array(3);
    EXPECT_TRUE(array.push_back(&a) && array.push_back(&b) && array.push_back(&c));
    EXPECT_FALSE(array.push_back(&a));
    array.erase(&b);
    // A loop must run to tail() and skip null: count() is 2, but c stays at index 2 until tidy()
    // moves it to 1.
    EXPECT_EQ(array.count(), 2);
    EXPECT_EQ(array.tail(), 3);
    EXPECT_EQ(array.get(1), nullptr);
    EXPECT_FALSE(array.exist(&b));
    array.tidy();
    EXPECT_EQ(array.tail(), 2);
    EXPECT_EQ(array.get(1), &c);
    EXPECT_EQ(array.get(2), nullptr);
}

struct Manager : Singleton<Manager> {
    int value = 0;
};

TEST(Singleton, KeepsSameInstanceUntilReset) {
    Manager::Inst().value = 5;
    EXPECT_EQ(Manager::Inst().value, 5);
    Manager::ResetInst();
    EXPECT_EQ(Manager::Inst().value, 0);
}

}  // namespace
