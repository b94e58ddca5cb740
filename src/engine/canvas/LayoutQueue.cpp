/*
 * Collects rectangles whose layout is out of date and rebuilds them in one pass. Run() first
 * compares the fields of the entered components with their last known values and marks the
 * differences, then rebuilds what is queued. One queue serves the whole program, and a flag on
 * each queued rectangle keeps it from being listed twice.
 */
#include "engine/canvas/LayoutQueue.h"

#include <utility>
#include <vector>

#include "engine/canvas/Layout.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "engine_core/OrderedSet.h"

namespace engine {
namespace {

struct Queue {
    std::vector<RectTransform*> marked, running;
    OrderedSet<LayoutComponent> parts;
    Object* inProgress = nullptr;
};

Queue& TheQueue() {
    static auto* const queue = new Queue;
    return *queue;
}

bool HasLayout(const CanvasParts& parts) {
    return parts.layout || parts.sizeFitter || parts.aspectFitter;
}

}  // namespace

LayoutQueue::Scope::Scope(Object& root) : m_Outer(std::exchange(TheQueue().inProgress, &root)) {}

LayoutQueue::Scope::~Scope() {
    TheQueue().inProgress = m_Outer;
}

void LayoutQueue::Mark(RectTransform& box) {
    Queue& queue = TheQueue();
    if (queue.inProgress && box.Owner().IsDescendantOf(queue.inProgress)) return;
    RectTransform* top = nullptr;
    // The climb goes on while each parent has a group or fitter; only the starting rectangle may
    // lack one. A plain text in a row inside a column thus marks the column.
    for (RectTransform* at = &box; at;) {
        if (HasLayout(at->Parts()))
            top = at;
        else if (at != &box)
            break;
        const Object* parent = at->Owner().Parent();
        at = parent ? parent->Box() : nullptr;
    }
    if (!top || std::exchange(top->Parts().awaitsLayout, true)) return;
    queue.marked.push_back(top);
}

void LayoutQueue::Remove(RectTransform& box) {
    std::erase(TheQueue().marked, &box);
    for (RectTransform*& running : TheQueue().running)
        if (running == &box) running = nullptr;
}

void LayoutQueue::Run() {
    Queue& queue = TheQueue();
    for (LayoutComponent* part : queue.parts.All()) {
        const LayoutComponent::Settings settings = part->GetSettings();
        if (std::exchange(part->m_Settings, settings) != settings) Mark(*part->Box());
    }
    // Marks made during the rebuilds land in the other list and wait for the next Run().
    queue.running.swap(queue.marked);
    for (size_t i = 0; i < queue.running.size(); ++i) {
        RectTransform* box = queue.running[i];
        if (!box) continue;
        // Cleared before the rebuild, so that the rectangle can be queued again from then on.
        box->Parts().awaitsLayout = false;
        Guarded([box] { RebuildLayout(&box->Owner()); });
    }
    queue.running.clear();
}

void LayoutQueue::Enter(LayoutComponent& part) {
    TheQueue().parts.Add(&part);
    part.m_Settings = part.GetSettings();
    Mark(*part.Box());
}

void LayoutQueue::Leave(LayoutComponent& part) {
    TheQueue().parts.Remove(&part);
    Mark(*part.Box());
}

}  // namespace engine
