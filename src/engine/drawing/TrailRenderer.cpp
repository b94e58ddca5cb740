/*
 * Records where the object has been and draws it as a ribbon. LateFrame() drops expired points,
 * then adds or moves the newest; WorldBounds() and Draw() use the result. m_Points and m_Times
 * share their indices, so they must change together.
 */
#include "engine/drawing/TrailRenderer.h"

#include <algorithm>

#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// Runs after all components that move objects in LateFrame().
constexpr int kAfterAllFollowers = 1'000'000;

}  // namespace

void TrailRenderer::Describe(Fields& f) {
    f.Base<Renderer>();
    f.Order(kAfterAllFollowers);
    f("time", &TrailRenderer::time);
    f("startWidth", &TrailRenderer::startWidth);
    f("endWidth", &TrailRenderer::endWidth);
    f("startColour", &TrailRenderer::startColour);
    f("endColour", &TrailRenderer::endColour);
    f("pointDistance", &TrailRenderer::pointDistance);
}

void TrailRenderer::Clear() {
    m_Points.clear();
    m_Times.clear();
}

void TrailRenderer::Enabled() {
    Renderer::Enabled();
    // Points from before it was disabled may not have expired and would join the old place to the
    // new.
    Clear();
}

void TrailRenderer::LateFrame() {
    const Vec3 here = Owner()->Position();
    const double now = Clock::Time();
    const auto old = std::ranges::find_if(m_Times, [&](double born) { return now - born < time; });
    m_Points.erase(m_Points.begin(), m_Points.begin() + (old - m_Times.begin()));
    m_Times.erase(m_Times.begin(), old);
    if (time <= 0) return;

    const size_t count = m_Points.size();
    // The last point follows the object, so the distance is measured from the one before it. With
    // points at 0 and 0.06 and a pointDistance of 0.1, 0.09 moves the last point and 0.12 adds a
    // third.
    if (count < 2 || Distance(m_Points[count - 2], here) >= pointDistance) {
        m_Points.push_back(here);
        m_Times.push_back(now);
    } else {
        m_Points.back() = here;
        m_Times.back() = now;
    }
}

Bounds TrailRenderer::WorldBounds() const {
    if (m_Points.empty()) return {Owner()->Position(), {}};
    return BoundsOf(m_Points, std::max(startWidth, endWidth));
}

void TrailRenderer::Draw(const Camera& camera, std::vector<WorldBatch>& out) {
    // The oldest point comes first, so the ribbon begins at the far end.
    m_Ribbon.Build(camera, m_Points, {endWidth, endColour}, {startWidth, startColour});
    out.push_back(m_Ribbon.Batch(MaterialAt(0)));
}

}  // namespace engine
