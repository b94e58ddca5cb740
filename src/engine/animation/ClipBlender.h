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

/// One value in a tree that clips animate: a position, angles, or a field of a component.
class ClipTarget {
  public:
    static constexpr int kMaxNumbers = 4;
    using Numbers = std::array<float, kMaxNumbers>;

    ClipTarget() = default;
    /// IsAlive() is false when the object lacks the component.
    ClipTarget(Object& object, const ClipField& field);
    bool IsAlive() const { return static_cast<bool>(m_Alive); }

    void Read(Numbers& numbers) const;
    /// Writes only the numbers whose bit is set in `mask`.
    void Write(const Numbers& numbers, uint32_t mask) const;
    /// True for angles, which must be written together. They must not be read back either, as a
    /// rotation can return other angles than were written.
    bool IsRotation() const { return m_Kind == ClipField::Kind::Euler; }

  private:
    void WriteField(const Numbers& numbers, uint32_t mask) const;

    AnyRef m_Alive;  // the object or the component
    Object* m_Object = nullptr;
    ClipField::Kind m_Kind = ClipField::Kind::None;
    const ValueType* m_Type = nullptr;
    void* m_Field = nullptr;
    Graphic* m_Graphic = nullptr;
};

/// The remaining time of a cross-fade between two poses.
struct Fade {
    float left = 0;
    /// Subtracts `seconds` and returns their share of the remaining time, for ClipBlender::Show().
    float Pass(float seconds) {
        constexpr float kRoundingError = 1e-4f;
        if (seconds < left - kRoundingError) return seconds / std::exchange(left, left - seconds);
        left = 0;
        return 1;
    }
};

/// The values of a tree that clips animate, and the blending of several clips. In every frame, from
/// the lowest layer to the highest, call Blend() for each playing clip and then EndLayer(). Finally
/// call Show().
class ClipBlender {
  public:
    /// Finds the values below `root` that the clip animates. Returns the clip's index for Blend().
    int Bind(Object& root, const std::shared_ptr<const Clip>& clip);
    /// Clips of one layer are blended by weight. If the weights add up to less than 1, the layers
    /// below supply the rest.
    void Blend(int clip, float time, float weight = 1);
    void EndLayer();
    /// Reads the current values again, as code may have changed them. Call it before a cross-fade.
    void ReadCurrentValues();
    /// Applies the blended values. With a fraction below 1, moves only that part of the way from
    /// the values shown now. For an even cross-fade, pass each frame's share of the remaining time.
    void Show(float fraction = 1);

    /// Whether values that are no longer animated return to what they were before, or stay.
    bool returnsValues = true;

  private:
    struct Value {
        std::string path;
        ClipField field;
        ClipTarget target = {};                 // looked up again when destroyed
        uint32_t lastAnimated = 0;              // bits of the numbers animated last time
        uint32_t animated = 0;                  // bits of the numbers animated this time
        ClipTarget::Numbers before{}, shown{};  // original and current value
        ClipTarget::Numbers result{};           // result of the layers so far
        ClipTarget::Numbers mean{}, weight{};   // of the current layer
    };
    struct Bound {
        std::shared_ptr<const Clip> clip;
        std::vector<size_t> values;  // one for each track
    };
    size_t ValueOf(const Clip::Track& track);
    static void SaveOriginal(Value& value, uint32_t mask);
    static void Push(Value& value, int number, float sample, float weight);

    std::vector<Bound> m_Bound;
    std::vector<Value> m_Values;
    int m_Generation = 0;
};

}  // namespace engine
