/*
 * Draws a frame from the renderers that have entered. Run() prepares a view for each camera, lets
 * the renderers draw into the queue of each camera that sees them, rasterises the cameras with a
 * target into their textures, moves the shared queue into the frame's list, and only then reports
 * changes of visibility. Cameras without a target share FrameQueue(), and the camera in each
 * DrawOrder tells their triangles apart. The state lives in a single Work, whose vertex and index
 * buffers are refilled for each batch.
 */
#include "engine/drawing/SceneDrawing.h"

#include <utility>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/drawing/Refraction.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/ResolvedMaterial.h"
#include "engine/drawing/SceneLight.h"
#include "engine/drawing/Sorting.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/View.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/OrderedSet.h"

namespace engine {
namespace {

/// Drawn before a camera's lowest sorting layer.
constexpr int kBackgroundLayer = -1;

struct CameraView {
    const Camera* camera;
    View view;
    std::shared_ptr<DrawQueue> ownQueue;  // of a camera with a target

    DrawQueue& Queue() const { return ownQueue ? *ownQueue : FrameQueue(); }
};

/// Most of this is only kept from frame to frame to reuse its memory.
struct Work {
    OrderedSet<Renderer> renderers;
    std::vector<Ref<Renderer>> disabled;  // were visible when switched off
    std::vector<Ref<Renderer>> changed;
    std::vector<CameraView> views;
    SceneLight light;
    std::shared_ptr<const Texture> refraction;  // null without a water surface
    std::vector<WorldBatch> batches;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    DrawList list;
};

// The object is never destroyed, so renderers that leave during static destruction still find it.
Work& TheWork() {
    static auto* const work = new Work;
    return *work;
}

bool ClearsColour(const Camera& camera) {
    return camera.clearFlags == ClearFlags::Colour || camera.clearFlags == ClearFlags::Skybox;
}

/// Covers what cameras with less depth show.
void DrawBackground(const CameraView& by, Colour background,
                    std::shared_ptr<const Texture> picture = nullptr) {
    const Vec2 size = by.camera->PixelSize();
    const uint32_t colour = Packed(background);
    const Vertex corners[] = {{{0, 0}, {0, 0}, colour},
                              {{0, size.y}, {0, 1}, colour},
                              {size, {1, 1}, colour},
                              {{size.x, 0}, {1, 0}, colour}};
    const uint32_t indices[] = {0, 1, 2, 0, 2, 3};
    by.Queue().Add({by.camera, kBackgroundLayer}, {std::move(picture)}, corners, indices);
}

DrawStyle StyleOf(const WorldBatch& batch, const ResolvedMaterial& material, const View& view) {
    DrawStyle style{material.Picture(batch.texture), material.blend, material.grey};
    if (material.clip) {
        // The corners are converted separately and the size is their difference: pixels 100, 50
        // and 300, 150 give a clip of 100, 50, 200, 100.
        const Vec2 low = view.ToPixel({material.clip->x, material.clip->y});
        const Vec2 high = view.ToPixel({material.clip->Right(), material.clip->Top()});
        style.clipped = true;
        style.clip = {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    return style;
}

/// Draws what lies below the water surface whose triangles are in the work's buffers. Inlined, this
/// would slow down all other surfaces.
[[gnu::noinline]] void DrawRefraction(const DrawOrder& order, DrawStyle style,
                                      const Material& material, const Properties& overrides) {
    static const PropertyId kForce("_Force");
    const float force = (overrides.Has(kForce) ? overrides : material).Float(kForce);
    const Work& work = TheWork();
    // Not the buffers in the work: those are the input here, and Draw() still needs them
    // afterwards for the surface itself.
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    Refract(work.vertices, work.indices, style.texture.get(), order.camera->PixelSize(), force,
            vertices, indices);
    // Only now, as Refract() needs the surface's own texture to find where it is transparent.
    style.texture = work.refraction;
    style.blend = Blend::Alpha;
    FrameQueue().Add(order, style, vertices, indices);
}

void Draw(Renderer& renderer, const CameraView& by, Vec3 centre) {
    static const int kUILayer = LayerByName("UI");
    Work& work = TheWork();
    const float distance = by.view.DistanceTo(centre);
    // Objects in the UI layer get white light, which leaves their tint as it is.
    const Colour light =
        renderer.Owner()->Layer() == kUILayer ? kWhite : work.light.At(centre.y, distance);
    work.batches.clear();
    Guarded([&] { renderer.Draw(*by.camera, work.batches); });
    for (const WorldBatch& batch : work.batches) {
        ResolvedMaterial material(batch.material, &renderer.Overrides());
        material.Dissolve(renderer.dissolve);
        if (material.blend == Blend::Alpha)
            material.ApplyLight(light);  // additive ones emit light themselves
        // Comes after the light, so a batch that is additive only by its own flag is still tinted
        // by it.
        if (batch.isAdditive) material.blend = Blend::Additive;
        work.vertices.clear();
        work.indices.clear();
        by.view.Project(batch, material, work.vertices, work.indices);
        const DrawOrder order{by.camera, renderer.SortingLayer(), renderer.SortingOrder(),
                              material.queue, distance};
        DrawStyle style = StyleOf(batch, material, by.view);
        // Only for cameras that draw to the frame. The refracted picture is queued before the
        // surface, with the same order.
        if (work.refraction && !by.ownQueue && batch.material && batch.material->IsWater())
            DrawRefraction(order, style, *batch.material, renderer.Overrides());
        by.Queue().Add(order, style, work.vertices, work.indices);
        if (!material.Glows()) continue;
        // Overwrites the colours in place, so this must come after the first pass has been queued.
        // GlowOf() expects exactly these colours, already tinted by Project().
        for (Vertex& vertex : work.vertices) vertex.colour = material.GlowOf(vertex.colour);
        style.blend = Blend::Additive;
        by.Queue().Add(order, style, work.vertices, work.indices);
    }
}

void DrawTarget(const CameraView& by) {
    const Camera& camera = *by.camera;
    Texture& target = *camera.target;
    DrawList list;
    list.Clear(ClearsColour(camera) ? camera.background : kClear);
    // A camera that does not clear keeps the target's previous picture, drawn as a background. It
    // is queued after the renderers, but its layer of -1 puts it below them.
    if (!ClearsColour(camera)) DrawBackground(by, kWhite, camera.target);
    by.ownQueue->MoveTo(list);
    const Vec2 size = camera.PixelSize();
    target.SetPixels({0, 0, size.x, size.y}, Rasterise(list, target.Width(), target.Height()));
}

}  // namespace

void SceneDrawing::Enter(Renderer& renderer) {
    TheWork().renderers.Add(&renderer);
}

void SceneDrawing::Leave(Renderer& renderer) {
    TheWork().renderers.Remove(&renderer);
    // Run() no longer meets this renderer, so it is remembered here for NotifyVisibility(). Its
    // m_IsVisible stays true until then.
    if (renderer.m_IsVisible) TheWork().disabled.push_back(&renderer);
}

void SceneDrawing::PrepareViews() {
    static const PropertyId kRefraction("_RefractionTex");
    Work& work = TheWork();
    work.views.clear();
    work.light = SceneLight(GlobalMaterial());
    work.refraction = GlobalMaterial().GetTexture(kRefraction);
    work.list.Clear(kBlack);
    bool isFirst = true;
    for (const Camera* camera : Camera::All()) {
        work.views.push_back({camera, View(*camera), nullptr});
        CameraView& by = work.views.back();
        if (camera->target) {
            by.ownQueue = std::make_shared<DrawQueue>();
            continue;
        }
        const Colour background = camera->background.WithAlpha(1);
        // The first camera without a target can clear the whole list. Later ones must cover what
        // is already there, so their background is drawn as a rectangle in their place in the
        // order. If the first one does not clear, the list stays black.
        if (ClearsColour(*camera) && isFirst) work.list.Clear(background);
        if (ClearsColour(*camera) && !isFirst) DrawBackground(by, background);
        isFirst = false;
    }
}

void SceneDrawing::Run() {
    Work& work = TheWork();
    PrepareViews();
    for (Renderer* renderer : work.renderers.All()) {
        const Bounds bounds = renderer->WorldBounds();
        const uint32_t layer = 1u << renderer->Owner()->Layer();
        bool isVisible = false;
        for (const CameraView& by : work.views) {
            if (!(by.camera->cullingMask & layer) || !by.view.Sees(bounds)) continue;
            isVisible = true;
            Draw(*renderer, by, bounds.centre);
        }
        // One view that sees the renderer is enough to make it visible, and only a change since
        // the last frame is reported.
        if (isVisible == renderer->m_IsVisible) continue;
        renderer->m_IsVisible = isVisible;
        work.changed.push_back(renderer);
    }
    // The targets are filled only after all renderers have been queued, as each queue is complete
    // only then.
    for (const CameraView& by : work.views)
        if (by.ownQueue) DrawTarget(by);
    FrameQueue().MoveTo(work.list);
    NotifyVisibility();
}

void SceneDrawing::NotifyVisibility() {
    Work& work = TheWork();
    for (const Ref<Renderer>& renderer : work.disabled) {
        // Skips renderers that are gone or were switched on again, which Run() has already judged.
        // One that was switched off twice is listed twice, but the first entry resets m_IsVisible
        // and the second is skipped.
        if (!renderer || renderer->IsActiveAndOn() || !renderer->m_IsVisible) continue;
        renderer->m_IsVisible = false;
        work.changed.push_back(renderer);
    }
    // Cleared before the callbacks run, so that renderers they switch off are kept for the next
    // frame.
    work.disabled.clear();
    // Callbacks may switch renderers on and off; those are reported in the next frame.
    for (size_t i = 0; i < work.changed.size(); ++i) {
        Renderer* renderer = work.changed[i];
        // An earlier callback may have destroyed it.
        if (!renderer) continue;
        if (renderer->m_IsVisible)
            CallComponents(*renderer->Owner(), Hook::BecameVisible, &Component::BecameVisible);
        else
            CallComponents(*renderer->Owner(), Hook::BecameInvisible, &Component::BecameInvisible);
    }
    work.changed.clear();
}

// Refers to the list that the next Run() clears and fills again.
const DrawList& CurrentDrawList() {
    return TheWork().list;
}

}  // namespace engine
