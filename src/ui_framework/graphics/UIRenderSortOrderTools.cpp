/*
 * Renumbers canvases and renderers so that they sort relative to the nearest canvas above them.
 * The order of that canvas is the base, and the last two digits of each part's own order are kept
 * as its place within the window.
 */
#include "ui_framework/graphics/UIRenderSortOrderTools.h"

#include "engine/canvas/Canvas.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

namespace {

constexpr int kOrdersPerWindow = 100;
constexpr int kMaxSortDepth = 20;

}  // namespace

engine::Canvas* UIRenderSortOrderTools::GetCurrentCanvas(engine::Object* object, int maxSortDepth) {
    // A depth of 1 examines only the object itself; a null object gives null.
    for (int depth = 0; object && depth < maxSortDepth; ++depth, object = object->Parent())
        if (auto* canvas = object->Get<engine::Canvas>()) return canvas;
    return nullptr;
}

void UIRenderSortOrderTools::FreshSortOrder(engine::Object* root) {
    // Start above the root: with its own canvas as the base, its order would rise at every call.
    engine::Canvas* canvas = GetCurrentCanvas(root->Parent(), kMaxSortDepth);
    if (!canvas) {
        LogUtils::LogError("UIRenderSortOrderTools.FreshSortOrder.canvas is null :", root->Name());
        return;
    }
    // With a base of 300, an order of 205 becomes 305, and a second call leaves it at 305. This
    // stability needs a base that is a multiple of 100: with 310, an order of 5 would become 315
    // and then 325.
    const int base = canvas->SortingOrder();
    for (auto* nested : root->GetAllInChildren<engine::Canvas>(true))
        if (nested->overrideSorting)
            nested->SetSortingOrder(base + nested->SortingOrder() % kOrdersPerWindow);
    for (auto* renderer : root->GetAllInChildren<engine::Renderer>(true))
        renderer->SetSortingOrder(base + renderer->SortingOrder() % kOrdersPerWindow);
}

void UIRenderSortOrderTools::OverrideSortOrder(engine::Object& window, int order) {
    // GetOrAdd reuses an existing canvas, so a repeated call only changes the order.
    auto* canvas = window.GetOrAdd<engine::Canvas>();
    canvas->overrideSorting = true;
    canvas->SetSortingOrder(order);
    window.GetOrAdd<engine::InputRaycaster>();
}
