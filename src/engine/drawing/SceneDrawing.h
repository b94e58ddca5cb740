#pragma once

namespace engine {

class Renderer;

/// Finds the visible renderers, draws them and completes the frame's DrawList.
class SceneDrawing {
  public:
    static void Enter(Renderer& renderer);
    static void Leave(Renderer& renderer);
    /// Must be the last work of Phase::Drawing, when everything else has added its triangles.
    static void Run();

  private:
    static void PrepareViews();
    static void NotifyVisibility();
};

}  // namespace engine
