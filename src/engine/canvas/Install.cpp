/*
 * Registers the canvas components, the font reader and two steps of the main loop with the engine.
 * In each pass of the loop, LayOut() sizes the canvases and runs the queued layouts, and Draw()
 * catches up on late layouts before it draws.
 */
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasDrawing.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/LayoutQueue.h"
#include "engine/canvas/Shadow.h"
#include "engine/canvas/Veil.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/window/Fonts.h"
#include "engine_core/Format.h"

namespace engine {
namespace {

// On failure the result is null and `error` holds the path and the reason; on success `error` is
// left as it was.
AssetPtr ReadFont(const std::string& path, std::string bytes, std::string& error) {
    std::string reason;
    auto font = Font::FromBytes(std::move(bytes), reason);
    if (!font) error = Format("{0}: {1}", path, reason);
    return font;
}

// Canvases are fitted first, so that the queued layouts work with their new sizes.
void LayOut() {
    for (size_t i = 0; i < Canvas::All().size(); ++i)  // handlers may change the list
        Canvas::All()[i]->FitToScreen();
    LayoutQueue::Run();
}

void Draw() {
    LayoutQueue::Run();  // lists fill their rows in scroll events, after the first run
    CanvasDrawing::DrawAll();
}

}  // namespace

void InstallCanvas() {
    // A new component class needs its own line here. MeshEffect has none, as its pure virtual
    // ChangeMesh() rules out objects of it.
    Classes& classes = Classes::Get();
    classes.Add<Canvas>("Canvas");
    classes.Add<CanvasScaler>("CanvasScaler");
    classes.Add<InputRaycaster>("InputRaycaster");
    classes.Add<CanvasGroup>("CanvasGroup");
    classes.Add<Mask>("Mask");
    classes.Add<RectMask>("RectMask");
    classes.Add<Graphic>("Graphic");
    classes.Add<Image>("Image");
    classes.Add<RawImage>("RawImage");
    classes.Add<Text>("Text");
    classes.Add<Shadow>("Shadow");
    classes.Add<Veil>("Veil");
    classes.Add<GridLayout>("GridLayout");
    classes.Add<LineLayout>("LineLayout");
    classes.Add<LayoutElement>("LayoutElement");
    classes.Add<ContentSizeFitter>("ContentSizeFitter");
    classes.Add<AspectFitter>("AspectFitter");

    // One reader serves all three endings, as Font::FromBytes() gets only the bytes.
    for (const char* font : {".ttf", ".ttc", ".otf"}) Assets::AddReader(font, ReadFont);
    Loop::Add(Phase::Layout, &LayOut);
    Loop::Add(Phase::Drawing, &Draw);
}

}  // namespace engine
