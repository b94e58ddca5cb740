/*
 * Checks the object tree: lookup by path, name and component type, the order of siblings, changes
 * of parent and the poses that result. Each test starts from the same small tree, a with the
 * children b and d, and c below b, which the fixture builds before the test and clears with
 * Loop::Reset() after it. World poses are read back after local values were set on an object or
 * its parents, so they also show that such changes reach the objects below.
 */
#include "engine/objects/Object.h"

#include <gtest/gtest.h>

#include "engine/objects/Loop.h"
#include "engine/objects/Scenes.h"

namespace engine {
namespace {

class Animal : public Component {};
class Dog : public Animal {};
struct Barks {
    virtual ~Barks() = default;
};
// Barks is a second base that is no Component, so its address can differ from that of the Terrier.
// A search by interface has to convert the pointer.
class Terrier : public Dog, public Barks {};

class ObjectTest : public testing::Test {
  protected:
    ~ObjectTest() override { Loop::Reset(); }

    // Members are initialised in the order of declaration, so a parent has to stand before its
    // children.
    Object* a = Object::Create("a");
    Object* b = Object::Create("bt (1)", a);
    Object* c = Object::Create("c ", b);
    Object* d = Object::Create("d", a);
};

TEST_F(ObjectTest, IsFoundByPathAndName) {
    b->SetActive(false);
    EXPECT_EQ(a->Find("bt (1)/c "), c);
    EXPECT_EQ(a->Find("bt (1)/c"), nullptr);
    EXPECT_EQ(a->Find(""), a);
    // c is a grandchild of a, and Child() looks at direct children only.
    EXPECT_EQ(a->Child("c "), nullptr);
    EXPECT_EQ(a->Child(1), d);
    EXPECT_EQ(a->Child(2), nullptr);

    EXPECT_EQ(Object::FindActive("d"), d);
    EXPECT_EQ(Object::FindActive("c "), nullptr);
    Object* root = Object::CreateTemplate("t");
    Object::Create("in template", root);
    EXPECT_EQ(Object::FindActive("in template"), nullptr);
    DestroyNow(root);
}

TEST_F(ObjectTest, FindsComponentsByClassBaseAndInterface) {
    Terrier* terrier = c->Add<Terrier>();
    Dog* dog = d->Add<Dog>();
    EXPECT_EQ(c->Get<Animal>(), terrier);
    EXPECT_EQ(c->Get<Barks>(), terrier);
    EXPECT_EQ(a->GetInChildren<Dog>(), terrier);  // depth first
    EXPECT_EQ(a->GetAllInChildren<Animal>(), (std::vector<Animal*>{terrier, dog}));
    b->SetActive(false);
    EXPECT_EQ(a->GetInChildren<Dog>(), dog);
    EXPECT_EQ(a->GetInChildren<Dog>(true), terrier);
    EXPECT_EQ(a->GetAllInChildren<Animal>(), (std::vector<Animal*>{dog}));
    EXPECT_EQ(c->Get<Terrier>(), terrier);

    Animal* animal = a->Add<Animal>();
    // The search begins at c itself and is not stopped by the inactive b. The Animal on a is found
    // once the terrier is gone.
    EXPECT_EQ(c->GetInParents<Animal>(), terrier);
    DestroyNow(terrier);
    EXPECT_EQ(c->GetInParents<Animal>(), animal);
    EXPECT_EQ(c->Get<Barks>(), nullptr);
}

TEST_F(ObjectTest, SiblingIndexSetsOrderOfChildren) {
    Object* e = Object::Create("e", a);
    e->SetSiblingIndex(0);
    b->SetAsLastSibling();
    // The order b d e became e b d, then e d b.
    EXPECT_EQ(a->Children(), (std::vector<Object*>{e, d, b}));
    EXPECT_EQ(b->SiblingIndex(), 2);
    d->SetSiblingIndex(-5);
    EXPECT_EQ(d->SiblingIndex(), 0);
}

TEST_F(ObjectTest, CannotBecomeChildOfItsDescendant) {
    a->SetParent(c);
    EXPECT_EQ(a->Parent(), nullptr);
    EXPECT_TRUE(c->IsDescendantOf(a));
    EXPECT_EQ(c->Root(), a);
    EXPECT_EQ(c->GetScene(), Scenes::StartUpScene());
}

TEST_F(ObjectTest, KeepsItsWorldPoseUnderANewParent) {
    a->SetLocalPosition({1, 2, 3});
    a->SetLocalEuler({0, 90, 0});
    a->SetLocalScale({2, 2, 2});
    Object* moved = Object::Create("moved");
    moved->SetLocalPosition({5, 5, 5});
    moved->SetParent(a);
    EXPECT_EQ(moved->Position(), Vec3(5, 5, 5));
    // The offset (4, 3, 2), turned back by 90 degrees about y, is (-2, 3, 4); the scale of 2
    // halves it.
    EXPECT_EQ(moved->LocalPosition(), Vec3(-1, 1.5f, 2));
    EXPECT_EQ(moved->LocalScale(), Vec3(0.5f, 0.5f, 0.5f));
    EXPECT_EQ(moved->WorldScale(), Vec3(1, 1, 1));
    EXPECT_EQ(moved->Euler(), Vec3());

    moved->SetParent(nullptr, false);
    EXPECT_EQ(moved->Position(), Vec3(-1, 1.5f, 2));

    a->SetLocalScale({});  // like a window before its opening animation
    moved->SetParent(a);
    // A scale of 0 cannot be undone by division, so the local position stays as it was.
    EXPECT_EQ(moved->LocalPosition(), Vec3(-1, 1.5f, 2));
}

TEST_F(ObjectTest, FollowsTransformsOfItsParents) {
    c->SetLocalPosition({0, 0, 1});
    const uint32_t before = c->PoseVersion();
    EXPECT_EQ(c->PoseVersion(), before);
    a->SetLocalEuler({0, 90, 0});
    EXPECT_EQ(c->Position(), Vec3(1, 0, 0));
    EXPECT_NE(c->PoseVersion(), before);

    b->SetLocalScale({2, 1, 4});
    // b scales (0, 0, 1) to (0, 0, 4), then the turn of a takes z to x.
    EXPECT_EQ(c->Position(), Vec3(4, 0, 0));
    EXPECT_EQ(c->WorldScale(), Vec3(2, 1, 4));
    EXPECT_EQ(c->PointToLocal(c->PointToWorld({1, 2, 3})), Vec3(1, 2, 3));
    EXPECT_EQ(c->WorldToLocal().TransformPoint({4, 0, 0}), Vec3());
    c->SetPosition({0, 7, 0});
    EXPECT_EQ(c->Position(), Vec3(0, 7, 0));
    c->LookAt({0, 7, -3});
    EXPECT_EQ(c->Forward(), Vec3(0, 0, -1));
}

}  // namespace
}  // namespace engine
