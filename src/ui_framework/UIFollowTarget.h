#pragma once

// Ready for use: nothing in the game needs it yet.

#include <unordered_map>

#include "engine/drawing/Camera.h"
#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// Hides objects by their size, so that they stay active.
class UIVisibleHelper {
  public:
    void SetVisible(engine::Object* obj, bool visible);

  private:
    /// As each object was when it first came here.
    std::unordered_map<engine::Ref<engine::Object>, engine::Vec3> infos;
};

/// Keeps a part of the screen over an object of the world.
class UIFollowTarget : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    engine::Ref<engine::Object> target;
    engine::Ref<engine::Camera> gameCamera;  // none: the main one
    engine::Ref<engine::Camera> uiCamera;    // none: the one that looks at this object's layer
    bool disableIfInvisible = false;         // hidden while the target is out of view
    bool visControl = true;
    engine::Vec3 offset;
    /// What is hidden and shown besides the children.
    UIVisibleHelper* visibleHelper = nullptr;
    engine::Ref<engine::Object> visObject;

    void FirstFrame() override;
    void LateFrame() override;

  protected:
    /// Every frame in which there is a target.
    virtual void OnUpdate(bool /*isVisible*/) {}

  private:
    void SetVisible(bool visible);
    bool mIsVisible = false;
};
