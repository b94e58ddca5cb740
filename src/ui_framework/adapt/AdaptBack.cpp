/*
 * Resizes backgrounds until they cover the canvas in their own proportions: one side is matched to
 * the canvas and the other may overflow. The two canvas variants compare proportions in device
 * pixels through ScreenAspect but take the size from the layer root found by CanvasOf, and change
 * nothing when there is no root. The sprite variant works from UIManager's screen size and from
 * the size recorded in Created, which must run before Enabled and the scale getters.
 */
#include "ui_framework/adapt/AdaptBack.h"

#include "engine/canvas/Image.h"
#include "engine/device/Screen.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"

using engine::Vec2;

namespace {

float ScreenAspect() {
    return static_cast<float>(engine::Screen::Width()) /
           static_cast<float>(engine::Screen::Height());
}

const engine::RectTransform* CanvasOf(UICanvasLayer layer) {
    const engine::Object* root = UIManager::Instance()->GetLayerRoot(layer);
    return root ? root->Box() : nullptr;
}

}  // namespace

void AdaptBack::Describe(engine::Fields& f) {
    f("m_ImageHWRadio", &AdaptBack::m_ImageHWRadio);
    f("m_AspectRatioFitter", &AdaptBack::m_AspectRatioFitter);
    f("m_RectTransform", &AdaptBack::m_RectTransform);
}

void AdaptBack::Enabled() {
    const engine::RectTransform* canvas = CanvasOf(UICanvasLayer::Loading);
    if (!canvas) return;
    const Vec2 size = canvas->Size();
    // With the ratio 2.17, a canvas of 1000 x 400 on a screen of the same proportions has 2.5, so
    // the width is matched and the height becomes about 461.
    const bool byWidth = ScreenAspect() > m_ImageHWRadio;
    m_AspectRatioFitter->mode =
        byWidth ? engine::AspectMode::WidthControlsHeight : engine::AspectMode::HeightControlsWidth;
    m_RectTransform->Box()->SetSizeDelta(byWidth ? Vec2(size.x, size.x / m_ImageHWRadio)
                                                 : Vec2(size.y * m_ImageHWRadio, size.y));
}

void AdaptBackSpriteRender::Describe(engine::Fields& f) {
    f("m_SpMainBk", &AdaptBackSpriteRender::m_SpMainBk);
}

void AdaptBackSpriteRender::Created() {
    // Enabled overwrites the sprite's size, so repeated enabling needs this copy to start from the
    // same numbers.
    m_InitSize = m_SpMainBk->size;
}

bool AdaptBackSpriteRender::IsWiderThanScreen() const {
    const Vec2 canvas = UIManager::Instance()->GetScreen();
    return m_InitSize.x / m_InitSize.y >= canvas.x / canvas.y;
}

void AdaptBackSpriteRender::Enabled() {
    const Vec2 canvas = UIManager::Instance()->GetScreen();
    // A 400 x 1000 sprite on a 750 x 1334 canvas is the narrower one and becomes 750 x 1875.
    m_SpMainBk->size = IsWiderThanScreen() ? Vec2(m_InitSize.x / m_InitSize.y * canvas.y, canvas.y)
                                           : Vec2(canvas.x, m_InitSize.y / m_InitSize.x * canvas.x);
}

float AdaptBackSpriteRender::GetXScale() const {
    // The condition takes in both tests, so a missing sprite gives 1 before its size is read.
    return !m_SpMainBk || IsWiderThanScreen() ? 1 : m_SpMainBk->size.x / m_InitSize.x;
}

float AdaptBackSpriteRender::GetYScale() const {
    return !m_SpMainBk || IsWiderThanScreen() ? 1 : m_SpMainBk->size.y / m_InitSize.y;
}

void AdaptBgKeepRatioFill::FirstFrame() {
    const auto* image = Owner()->Get<engine::Image>();
    const engine::RectTransform* canvas = CanvasOf(UICanvasLayer::BK);
    if (!image || !image->GetSprite())
        return LogUtils::LogWarning("{0} DoAdapt failed,rect is null", "AdaptBgKeepRatioFill");
    if (!canvas) return;
    const Vec2 picture = image->GetSprite()->Size(), size = canvas->Size();
    const float aspect = picture.x / picture.y;
    // A 2000 x 1000 picture on a 750 x 1334 canvas becomes 2668 x 1334.
    Box()->SetSizeDelta(aspect > ScreenAspect() ? Vec2(size.y * aspect, size.y)
                                                : Vec2(size.x, size.x / aspect));
    Owner()->SetPosition({});
}
