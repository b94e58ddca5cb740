#pragma once

namespace engine {

class LayoutComponent;
class Object;
class RectTransform;

/// The rectangles to lay out before the next drawing. A change marks the topmost group or fitter
/// that it can affect; while nothing changes, nothing runs.
class LayoutQueue {
  public:
    static void Mark(RectTransform& box);
    static void Remove(RectTransform& box);
    static void Run();

    static void Enter(LayoutComponent& part);
    static void Leave(LayoutComponent& part);

    /// While it exists, `root` is being laid out: changes below it mark nothing.
    class Scope {
      public:
        explicit Scope(Object& root);
        ~Scope();
        Scope(const Scope&) = delete;

      private:
        Object* m_Outer;
    };
};

}  // namespace engine
