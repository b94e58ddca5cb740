/*
 * Finds the graphic under a screen point by walking the canvases in the same way as drawing does.
 * Each candidate has to pass the canvas state, the clip rectangle, its own shape and the filters
 * above it. The best one so far is kept with its DrawOrder, and a later one replaces it unless it
 * is further back.
 */
#include "engine/canvas/CanvasHit.h"

#include <algorithm>
#include <tuple>

#include "engine/canvas/CanvasVisitor.h"
#include "engine/canvas/Graphic.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

// Asks the object itself and all its ancestors; a single active filter that refuses the point is
// enough.
bool PassesFilters(const Object& object, Vec2 screen, const Camera* camera) {
    for (const Object* at = &object; at; at = at->Parent())
        for (const auto& component : at->Components()) {
            const auto* filter = dynamic_cast<const HitFilter*>(component.get());
            if (filter && component->IsActiveAndOn() && !filter->Accepts(screen, camera))
                return false;
        }
    return true;
}

/// A sort key that increases towards the viewer, as in the frame's DrawQueue.
auto Nearness(const DrawOrder& order) {
    const auto& cameras = Camera::All();
    // An order without a camera isn't found in the list and gets the end position, so canvases
    // drawn directly on the screen beat those of every camera. Distances are negated: 5 becomes
    // -5, which is greater than -10.
    return std::tuple(std::ranges::find(cameras, order.camera) - cameras.begin(),
                      order.sortingLayer, order.sortingOrder, -order.distance);
}

class HitTest : public CanvasVisitor {
  public:
    explicit HitTest(Vec2 screen) : m_Screen(screen) {}

    CanvasHit Result() const {
        // The order holds a const pointer; the list supplies the same camera as a mutable one.
        for (Camera* camera : Camera::All())
            if (camera == m_Order.camera) return {m_Graphic, camera};
        return {m_Graphic, nullptr};
    }

  private:
    void Visit(Graphic& graphic, const CanvasState& state) override {
        if (!graphic.ReceivesHits() || !state.hasRaycaster || !state.blocksRaycasts) return;
        // On a tie the later graphic wins, as it is drawn over the earlier one.
        if (m_Graphic && Nearness(state.order) < Nearness(m_Order)) return;
        const Camera* camera = state.order.camera;
        const auto local = state.clip.Contains(m_Screen)
                               ? graphic.Box()->ScreenToLocal(m_Screen, camera)
                               : std::nullopt;
        if (!local || !graphic.IsHit(*local)) return;
        // Comes last because it climbs the whole tree.
        if (!PassesFilters(*graphic.Owner(), m_Screen, camera)) return;
        m_Graphic = &graphic;
        m_Order = state.order;
    }

    Vec2 m_Screen;
    Graphic* m_Graphic = nullptr;
    DrawOrder m_Order;
};

}  // namespace

CanvasHit HitAt(Vec2 screen) {
    HitTest test(screen);
    test.Run();
    return test.Result();
}

}  // namespace engine
