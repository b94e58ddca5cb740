/*
 * Blends the curves of several clips into one pose and writes it to a tree of objects. Bind()
 * turns the tracks of a clip into indices into m_Values, which clips share when they animate the
 * same field. Blend() collects weighted samples in each value's mean, EndLayer() lays that mean
 * over the result of the lower layers, and Show() moves the shown numbers towards the result and
 * writes them. Bit masks record which of a value's numbers take part, so that originals are saved
 * on first use and can be restored after the last.
 */
#include "engine/animation/ClipBlender.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "engine/animation/RelativePosition.h"
#include "engine/canvas/Graphic.h"
#include "engine/objects/Object.h"
#include "engine_core/Console.h"

namespace engine {
namespace {

constexpr float kFullTurn = 360;

uint32_t Bit(int number) {
    return 1u << number;
}

Component* FindComponent(const Object& object, const ClassInfo* type) {
    for (const auto& component : object.Components())
        if (component->IsAlive() && type->includes(*component)) return component.get();
    return nullptr;
}

/// Interpolates, and returns exactly `to` for a fraction of 1. Angles take the shorter way round.
float Mixed(float from, float to, float fraction, bool isAngle) {
    if (fraction >= 1) return to;
    const float difference = to - from;
    // From 350 to 10 degrees the difference of -340 becomes 20, so half the way is 360 rather than
    // 180.
    return from + fraction * (isAngle ? std::remainder(difference, kFullTurn) : difference);
}

/// Warns once per clip and path, as hundreds of objects may play the same clip.
void WarnOnce(const Object& root, const Clip& clip, const std::string& path) {
    static auto& warned = *new std::set<std::pair<std::string, std::string>>;
    if (warned.emplace(clip.name, path).second)
        Console::Warning(
            "the clip {0} animates a component or object that \"{1}\" lacks at \"{2}\"", clip.name,
            root.Name(), path);
}

}  // namespace

ClipTarget::ClipTarget(Object& object, const ClipField& field)
    : m_Alive(&object), m_Object(&object), m_Kind(field.GetKind()) {
    if (m_Kind != ClipField::Kind::Component) return;
    Component* component = FindComponent(object, field.Class());
    // Follows the component rather than the object, as m_Field points into it and must not be used
    // once it is destroyed.
    m_Alive = AnyRef(component);
    if (!component) return;
    m_Type = field.Field()->type;
    m_Field = field.Field()->AddressIn(component);
    m_Graphic = dynamic_cast<Graphic*>(component);
}

void ClipTarget::Read(Numbers& numbers) const {
    const auto take = [&](Vec3 value) { numbers = {value.x, value.y, value.z}; };
    switch (m_Kind) {
        case ClipField::Kind::None:
            break;
        case ClipField::Kind::Position:
            take(RelativePosition(*m_Object));
            break;
        case ClipField::Kind::Euler:
            take(m_Object->LocalEuler());
            break;
        case ClipField::Kind::Scale:
            take(m_Object->LocalScale());
            break;
        case ClipField::Kind::Size:
            if (m_Object->Box()) take(m_Object->Box()->SizeDelta());
            break;
        case ClipField::Kind::Active:
            numbers[0] = m_Object->IsOn();
            break;
        case ClipField::Kind::Component:
            for (int i = 0; i < m_Type->channels; ++i)
                numbers[static_cast<size_t>(i)] = m_Type->get(m_Field, i);
            break;
    }
}

void ClipTarget::Write(const Numbers& numbers, uint32_t mask) const {
    const auto changed = [&](Vec3 value) {
        return Vec3(mask & 1 ? numbers[0] : value.x, mask & 2 ? numbers[1] : value.y,
                    mask & 4 ? numbers[2] : value.z);
    };
    switch (m_Kind) {
        case ClipField::Kind::None:
            break;
        case ClipField::Kind::Position:
            SetRelativePosition(*m_Object, changed(RelativePosition(*m_Object)));
            break;
        case ClipField::Kind::Euler:
            // The mask is not used here, so all three numbers must be valid; SaveOriginal() sees
            // to that.
            m_Object->SetLocalEuler({numbers[0], numbers[1], numbers[2]});
            break;
        case ClipField::Kind::Scale:
            m_Object->SetLocalScale(changed(m_Object->LocalScale()));
            break;
        case ClipField::Kind::Size:
            if (m_Object->Box())
                m_Object->Box()->SetSizeDelta(changed(m_Object->Box()->SizeDelta()));
            break;
        case ClipField::Kind::Active:
            m_Object->SetActive(numbers[0] >= 0.5f);
            break;
        case ClipField::Kind::Component:
            WriteField(numbers, mask);
            break;
    }
}

void ClipTarget::WriteField(const Numbers& numbers, uint32_t mask) const {
    bool isNew = false;
    for (int i = 0; i < m_Type->channels; ++i) {
        const float number = numbers[static_cast<size_t>(i)];
        // Equal numbers are skipped, so a curve that holds its value does not mark the mesh dirty
        // in every frame.
        if (!(mask & Bit(i)) || m_Type->get(m_Field, i) == number) continue;
        m_Type->set(m_Field, i, number);
        isNew = true;
    }
    if (isNew && m_Graphic) m_Graphic->SetMeshDirty();
}

int ClipBlender::Bind(Object& root, const std::shared_ptr<const Clip>& clip) {
    auto bound = std::ranges::find(m_Bound, clip, &Bound::clip);
    if (bound == m_Bound.end()) {
        // Entries are only added at the end, so indices handed out earlier stay valid.
        bound = m_Bound.insert(bound, Bound{clip, {}});
        for (const Clip::Track& track : clip->tracks) bound->values.push_back(ValueOf(track));
    }
    for (const size_t index : bound->values) {
        Value& value = m_Values[index];
        if (value.target.IsAlive()) continue;
        Object* object = value.path.empty() ? &root : root.Find(value.path);
        value.target = object ? ClipTarget(*object, value.field) : ClipTarget();
        // A new target has its own original values, so Push() must save them again.
        value.lastAnimated = 0;
        if (!value.target.IsAlive()) WarnOnce(root, *clip, value.path);
    }
    return static_cast<int>(bound - m_Bound.begin());
}

size_t ClipBlender::ValueOf(const Clip::Track& track) {
    const auto found = std::ranges::find_if(m_Values, [&](const Value& value) {
        return value.path == track.path && value.field.IsSameValue(track.field);
    });
    const auto index = static_cast<size_t>(found - m_Values.begin());
    // Growing the vector may move its elements, so callers get an index and not a pointer.
    if (found == m_Values.end()) m_Values.push_back({track.path, track.field});
    return index;
}

void ClipBlender::SaveOriginal(Value& value, uint32_t mask) {
    // One animated angle means that all of them were saved, as the mask is widened below.
    const bool isKnown = value.target.IsRotation() && (value.lastAnimated | value.animated) != 0;
    if (isKnown) return;
    ClipTarget::Numbers now{};
    value.target.Read(now);
    if (value.target.IsRotation()) mask = ~0u;
    for (int i = 0; i < ClipTarget::kMaxNumbers; ++i)
        if (const auto at = static_cast<size_t>(i); mask & Bit(i))
            value.before[at] = value.shown[at] = now[at];
}

void ClipBlender::Push(Value& value, int number, float sample, float weight) {
    const auto at = static_cast<size_t>(number);
    if (!(value.animated & Bit(number))) {
        if (!(value.lastAnimated & Bit(number))) SaveOriginal(value, Bit(number));
        value.animated |= Bit(number);
        // Starts from the original value, which shows through where the weights of the layers add
        // up to less than 1.
        value.result[at] = value.before[at];
        value.weight[at] = 0;
    }
    // The number is now marked as animated even with a weight of 0, so Show() does not release it.
    if (weight <= 0) return;
    value.weight[at] += weight;
    // Keeps a running mean: 10 with weight 1 gives 10, and 20 with weight 3 then moves it by 3/4
    // to 17.5. The first fraction is 1, so the mean left by an earlier layer has no effect.
    const float fraction = weight / value.weight[at];
    value.mean[at] = Mixed(value.mean[at], sample, fraction, value.target.IsRotation());
}

void ClipBlender::Blend(int clip, float time, float weight) {
    const Bound& bound = m_Bound[static_cast<size_t>(clip)];
    for (size_t i = 0; i < bound.values.size(); ++i) {
        Value& value = m_Values[bound.values[i]];
        if (!value.target.IsAlive()) continue;
        const auto& [path, field, curve] = bound.clip->tracks[i];
        const float sample = curve.At(time);
        for (int number = field.First(), end = number + field.Count(); number < end; ++number)
            Push(value, number, sample, weight);
    }
}

void ClipBlender::EndLayer() {
    for (Value& value : m_Values) {
        for (size_t i = 0; i < value.result.size(); ++i) {
            if (value.weight[i] <= 0) continue;
            // A mean of 8 with weight 0.25 over a result of 4 gives 5. From a weight of 1 on, the
            // mean replaces the result.
            value.result[i] =
                Mixed(value.result[i], value.mean[i], value.weight[i], value.target.IsRotation());
            value.weight[i] = 0;
        }
    }
}

void ClipBlender::ReadCurrentValues() {
    // Only numbers that were already animated need this; new ones are read by SaveOriginal() when
    // first pushed.
    for (Value& value : m_Values)
        if (value.lastAnimated && !value.target.IsRotation() && value.target.IsAlive())
            value.target.Read(value.shown);
}

void ClipBlender::Show(float fraction) {
    const int generation = ++m_Generation;
    for (size_t i = 0; i < m_Values.size(); ++i) {
        Value& value = m_Values[i];
        const uint32_t animated = std::exchange(value.animated, 0);
        // Numbers that were animated last time but not now go back to their originals.
        const uint32_t released = returnsValues ? value.lastAnimated & ~animated : 0;
        const uint32_t changed = animated | released;
        // During a cross-fade, released numbers stay recorded so that later calls move them the
        // rest of the way. A fraction of 1 gets them there at once, and they are forgotten.
        value.lastAnimated = fraction < 1 ? changed : animated;
        if (!changed || !value.target.IsAlive()) continue;
        for (int number = 0; number < ClipTarget::kMaxNumbers; ++number) {
            const auto at = static_cast<size_t>(number);
            if (!(changed & Bit(number))) continue;
            const float goal = animated & Bit(number) ? value.result[at] : value.before[at];
            value.shown[at] = Mixed(value.shown[at], goal, fraction, value.target.IsRotation());
        }
        // Copies, as activating an object may start clips that change m_Values.
        const ClipTarget target = value.target;
        const ClipTarget::Numbers shown = value.shown;
        target.Write(shown, changed);
        // Writing may have activated an object whose code called Show() again. That pose is newer,
        // so the rest of this one must not overwrite it.
        if (m_Generation != generation) return;
    }
}

}  // namespace engine
