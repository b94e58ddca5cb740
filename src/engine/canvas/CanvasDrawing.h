#pragma once

#include "engine/canvas/BatchMerger.h"
#include "engine/canvas/CanvasVisitor.h"

namespace engine {

class Graphic;

/// Adds the triangles of all canvases to the frame's DrawQueue.
class CanvasDrawing : public CanvasVisitor {
  public:
    static void DrawAll();

  private:
    void Visit(Graphic& graphic, const CanvasState& state) override;
    void AddPart(const Graphic& graphic, size_t part, const CanvasState& state, const Matrix& map,
                 Rect area);
    BatchMerger m_Batches;
};

}  // namespace engine
