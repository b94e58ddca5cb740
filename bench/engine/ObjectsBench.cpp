#include "Allocations.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

constexpr int kUnits = 1024;  // the most that a battle shows

/// What the display of a unit does in every frame: moves, and follows something by reference.
class Unit : public Component {
  public:
    Ref<Object> target;

    void Frame() override {
        Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3(0.01f, 0, 0));
    }
    void LateFrame() override {
        if (target) seen = Owner()->PointToLocal(target->Position());
    }
    Vec3 seen;
};

Object* NewRoot() {
    Loop::Reset();
    return Object::Create("units");
}

Object* MakeUnit(Object* parent) {
    Object* unit = Object::Create("unit", parent);
    unit->Add<Unit>();
    Object::Create("model", unit);
    return unit;
}

void FrameOfUnits(benchmark::State& state) {
    Object* root = NewRoot();
    Ref<Object> last = MakeUnit(root);
    for (int i = 1; i < kUnits; ++i) {
        Object* unit = MakeUnit(root);
        unit->Get<Unit>()->target = last->Child(0);
        last = unit;
    }
    Loop::Step(1 / 30.0f);

    AllocationCounter allocations(state);
    for (auto _ : state) Loop::Step(1 / 30.0f);
}
BENCHMARK(FrameOfUnits)->Unit(benchmark::kMicrosecond);

/// Deactivates and activates a whole tree, as a pool does with its units.
void RestartUnits(benchmark::State& state) {
    Object* root = NewRoot();
    for (int i = 0; i < kUnits; ++i) MakeUnit(root);
    Loop::Step(1 / 30.0f);
    AllocationCounter allocations(state);
    for (auto _ : state) {
        root->SetActive(false);
        root->SetActive(true);
    }
}
BENCHMARK(RestartUnits)->Unit(benchmark::kMicrosecond);

void CopyUnit(benchmark::State& state) {
    Object* unit = MakeUnit(NewRoot());
    for (auto _ : state) {
        DestroyNow(Copy(unit));
        Loop::Step(0);
    }
}
BENCHMARK(CopyUnit)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
