#include "engine/Engine.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sorting.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"

namespace engine {
namespace {

DrawList& FrameList() {
    static auto* const list = new DrawList;
    return *list;
}

/// The last work of Phase::Drawing: by now everybody has handed over what is to be seen.
void EndDrawing() {
    const auto& cameras = Camera::All();
    FrameList().Clear(cameras.empty() ? kBlack : cameras.front()->background);
    FrameQueue().MoveTo(FrameList());
}

}  // namespace

const DrawList& CurrentDrawList() {
    return FrameList();
}

void InstallDrawing() {
    Classes::Get().Add<Camera>("Camera");
    Loop::Add(Phase::Drawing, &EndDrawing);
}

}  // namespace engine
