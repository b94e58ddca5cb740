/*
 * Checks what a copy of an object tree takes over. Classes register fields in Describe, and the
 * copy gets those, while other members start with their defaults. References to something inside
 * the copied tree must lead to its counterpart in the copy, and references to the outside stay as
 * they are. The test types put references into plain fields, into a vector of structs and into a
 * derived component.
 */
#include <gtest/gtest.h>

#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

// Not a component itself; its own Describe lets a copy reach the reference inside each element of
// a vector.
struct Reward {
    static void Describe(Fields& f) {
        f("count", &Reward::count);
        f("icon", &Reward::icon);
    }
    int count = 0;
    Ref<Object> icon;
};

class Chest : public Component {
  public:
    static void Describe(Fields& f) {
        f("title", &Chest::title);
        f("rewards", &Chest::rewards);
        f("text", &Chest::text);
    }
    std::string title;
    std::vector<Reward> rewards;
    std::shared_ptr<TextAsset> text;
    int opened = 0;  // not registered: starts fresh
};

struct Openable {
    virtual ~Openable() = default;
};

/// The interface comes first in memory, so fields must be found relative to the component, not to
/// the whole object.
class Lid : public Openable, public Chest {
  public:
    static void Describe(Fields& f) {
        // Brings in the fields registered by the base class. Without it, the title of a copied lid
        // would stay empty.
        f.Base<Chest>();
        f("chest", &Lid::chest);
        f("elsewhere", &Lid::elsewhere);
    }
    Ref<Chest> chest;
    Ref<Object> elsewhere;
};

TEST(Copy, CopiesRegisteredFieldsAndRedirectsInnerReferences) {
    Object* elsewhere = Object::Create("elsewhere");
    Object* original = Object::Create("chest");
    Object* lidObject = Object::Create("lid", original);
    auto* chest = original->Add<Chest>();
    chest->title = "gold";
    // One icon lies inside the tree to be copied and the other outside, so the copy must redirect
    // the first and keep the second.
    chest->rewards = {{3, lidObject}, {4, elsewhere}};
    chest->text = std::make_shared<TextAsset>("bytes");
    chest->opened = 1;
    auto* lid = lidObject->Add<Lid>();
    lid->title = "lid";
    lid->chest = chest;
    lid->elsewhere = elsewhere;
    lid->SetOn(false);
    lidObject->SetLocalPosition({0, 1, 0});
    lidObject->SetLayer(5);
    // This component is destroyed again right away and must leave no trace: the copied lid has to
    // end up with one component.
    lidObject->Add<Chest>();
    DestroyNow(lidObject->Components().back().get());

    Object* copy = Copy(original);
    auto* newChest = copy->Get<Chest>();
    Object* newLidObject = copy->Child("lid");
    auto* newLid = newLidObject->Get<Lid>();
    EXPECT_EQ(copy->Name(), "chest");
    EXPECT_EQ(newChest->title, "gold");
    // Comparing the pointers shows that both chests share one asset and that its contents were not
    // duplicated.
    EXPECT_EQ(newChest->text, chest->text);
    EXPECT_EQ(newChest->opened, 0);
    ASSERT_EQ(newChest->rewards.size(), 2u);
    EXPECT_EQ(newChest->rewards[0].count, 3);
    EXPECT_EQ(newChest->rewards[0].icon, newLidObject);
    EXPECT_EQ(newChest->rewards[1].icon, elsewhere);
    EXPECT_EQ(newLid->title, "lid");
    // The reference points from the child up to a component of its parent, so it can only be
    // redirected once the counterparts of the whole tree are known.
    EXPECT_EQ(newLid->chest, newChest);
    EXPECT_EQ(newLid->elsewhere, elsewhere);
    EXPECT_FALSE(newLid->IsOn());
    EXPECT_EQ(newLidObject->Layer(), 5);
    EXPECT_EQ(newLidObject->LocalPosition(), Vec3(0, 1, 0));
    EXPECT_EQ(newLidObject->Components().size(), 1u);
    // No fixture cleans up here, so the objects are removed by hand before the next test.
    Loop::Reset();
}

TEST(Copy, KeepsItsLocalPoseUnderAParent) {
    Object* parent = Object::Create("parent");
    parent->SetLocalPosition({10, 0, 0});
    Object* original = Object::Create("a");
    original->SetLocalPosition({1, 0, 0});
    // The local position 1 is kept below the parent at 10, which gives 11. Keeping the world
    // position would give 1.
    EXPECT_EQ(Copy(original, parent)->Position(), Vec3(11, 0, 0));
    Loop::Reset();
}

}  // namespace
}  // namespace engine
