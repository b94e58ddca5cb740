#pragma once

namespace engine {

class Renderer;

/// Finds out which renderers are seen, lets them draw and ends the frame's DrawList.
class SceneDrawing {
  public:
    static void Enter(Renderer& renderer);
    static void Leave(Renderer& renderer);
    /// The last work of Phase::Drawing: by then everybody else has handed over what is to be seen.
    static void Run();

  private:
    static void LookThroughCameras();
    static void TellWhoIsSeen();
};

}  // namespace engine
