#pragma once

#include <array>
#include <memory>
#include <utility>
#include <vector>

#include "engine/animation/Clip.h"
#include "engine/objects/Ref.h"

namespace engine {

class Graphic;
class Object;

/// One value of a tree that clips move: a place, angles, a field of a component.
class ClipTarget {
  public:
    static constexpr int kMostNumbers = 4;
    using Numbers = std::array<float, kMostNumbers>;

    ClipTarget() = default;
    /// None when the object lacks the component.
    ClipTarget(Object& object, const ClipField& field);
    bool IsAlive() const { return static_cast<bool>(m_Alive); }

    void Read(Numbers& numbers) const;
    /// Only those whose bit is set.
    void Write(const Numbers& numbers, uint32_t which) const;
    /// Angles are read and written together: those of a rotation are not what was written.
    bool IsWhole() const { return m_Kind == ClipField::Kind::Euler; }

  private:
    void WriteField(const Numbers& numbers, uint32_t which) const;

    AnyRef m_Alive;  // the object or the component
    Object* m_Object = nullptr;
    ClipField::Kind m_Kind = ClipField::Kind::None;
    const ValueType* m_Type = nullptr;
    void* m_Field = nullptr;
    Graphic* m_Graphic = nullptr;
};

/// The time in which one pose goes over into the next.
struct Fade {
    float left = 0;
    /// The share that these seconds have of it: for Rig::Show().
    float Pass(float seconds) {
        constexpr float kRoundingError = 1e-4f;
        if (seconds < left - kRoundingError) return seconds / std::exchange(left, left - seconds);
        left = 0;
        return 1;
    }
};

/// The values of a tree that clips have taken hold of, and how several clips agree on them. For
/// every picture: Blend() all that run, from the lowest layer to the highest with EndLayer() after
/// each, then Show().
class Rig {
  public:
    /// Finds what the clip moves below the object. Answers the clip's number for Blend().
    int Bind(Object& root, const std::shared_ptr<const Clip>& clip);
    /// Within a layer clips share a value by their weights; what a layer's weights lack of 1 is
    /// left to the layers below.
    void Blend(int clip, float time, float weight = 1);
    void EndLayer();
    /// Code may have changed what was shown last: to be called before it goes over to something
    /// else.
    void LookAgain();
    /// With a share below 1 only so far from what is shown now: called every frame with the share
    /// that the frame has of the time left, it goes over evenly.
    void Show(float share = 1);

    /// What no clip moves any longer goes back to what it was before; else it stays.
    bool returnsValues = true;

  private:
    struct Value {
        std::string path;
        ClipField field;
        ClipTarget target = {};                 // found anew when it has been replaced
        uint32_t held = 0;                      // the numbers that clips moved last time,
        uint32_t moved = 0;                     // and those of this time
        ClipTarget::Numbers before{}, shown{};  // what a held number was, and is
        ClipTarget::Numbers wanted{};           // by the layers so far
        ClipTarget::Numbers mean{}, weight{};   // of the present layer
    };
    struct Bound {
        std::shared_ptr<const Clip> clip;
        std::vector<size_t> values;  // one for each track
    };
    size_t ValueOf(const Clip::Track& track);
    static void Hold(Value& value, uint32_t which);
    static void Push(Value& value, int number, float wanted, float weight);

    std::vector<Bound> m_Bound;
    std::vector<Value> m_Values;
    int m_Shows = 0;
};

}  // namespace engine
