/*
 * Sets up the engine without a window, one camera and one root canvas, so that canvas tests can
 * build a small tree and look at the result. Tests hang boxes or tiles below Root(), then call
 * Frame() to step the loop and read what was drawn. The loop is reset on both construction and
 * destruction, so scenes are meant to live one after another, not side by side.
 */
#pragma once

#include "engine/Engine.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {

/// A canvas with a camera on a portrait screen, as in the client.
struct CanvasScene {
    explicit CanvasScene(int width = 750, int height = 1334) {
        // A static local, so the engine starts once per process however many scenes are built.
        static const bool started = (Start({.headless = true}), true);
        (void)started;
        Loop::Reset();
        Screen::SetResolution(width, height);
        camera = Object::Create("UICamera")->Add<Camera>();
        camera->orthographic = true;
        // Half the height of the view in world units: 1334 canvas units span 2 world units, which
        // makes 667 per unit.
        camera->size = 1;
        canvas = AddCanvas("Canvas", 0);
    }
    ~CanvasScene() { Loop::Reset(); }

    // Reads `camera`, so the constructor must assign that before its own call.
    Canvas* AddCanvas(const char* name, int order) const {
        Object* object = Object::Create(name);
        object->Add<CanvasScaler>();
        object->Add<InputRaycaster>();
        auto* added = object->Add<Canvas>();
        added->camera = camera;
        added->SetSortingOrder(order);
        added->FitToScreen();
        return added;
    }

    /// `centre` is relative to the parent's centre.
    static Object* Box(Object* parent, Vec2 centre, Vec2 size) {
        Object* object = Object::Create("box", parent);
        object->AddBox()->SetSizeDelta(size);
        object->Box()->SetAnchoredPosition(centre);
        return object;
    }
    static Image* Tile(Object* parent, Vec2 centre, Vec2 size, Colour colour = kWhite) {
        auto* image = Box(parent, centre, size)->Add<Image>();
        image->SetColour(colour);
        image->SetReceivesHits(true);
        return image;
    }

    Object* Root() const { return canvas->Owner(); }
    static const DrawList& Frame() {
        Loop::Step(1 / 30.0f);
        return CurrentDrawList();
    }

    Camera* camera;
    Canvas* canvas;
};

}  // namespace engine
