#pragma once

namespace engine {

class LayoutPart;
class Object;
class RectTransform;

/// What has to be laid out before the next drawing. A change marks the topmost group or fitter
/// that could be moved by it; in a canvas at rest nothing is marked and nothing runs.
class LayoutQueue {
  public:
    static void Mark(RectTransform& box);
    static void Remove(RectTransform& box);
    static void Run();

    static void Enter(LayoutPart& part);
    static void Leave(LayoutPart& part);

    /// While one exists, the tree is being laid out: what changes in it is no news.
    class Work {
      public:
        explicit Work(Object& root);
        ~Work();
        Work(const Work&) = delete;

      private:
        Object* m_Outer;
    };
};

}  // namespace engine
