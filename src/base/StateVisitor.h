#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/Inst.h"
#include "base/LogicTransform.h"
#include "base/TList.h"
#include "base/TMap.h"

namespace MOBA {

/// Visits everything that a battle keeps from one logic frame to the next, each value with its
/// name. Two devices that play the same battle report the same values. If they do not, the first
/// value that differs points to the bug.
///
///     void Buff::State(StateVisitor& visit) const {
///         visit("m_Layer", m_Layer);      // numbers, enumerations, texts, vectors, lists, maps
///         visit("m_Target", m_Target);    // an InstHandle, or a pointer to an Inst: by its id
///         visit("m_Effects", m_Effects);  // anything with a State() of its own, also by pointer
///     }
///
/// A pointer to something with a State() is followed, so only the owner visits the pointer; others
/// visit the id. Leave out what may differ between devices: results of the display, the server's
/// newest frame, which player uses this device. State() only runs when states are compared.
class StateVisitor {
  public:
    virtual ~StateVisitor() = default;

    virtual void Number(std::string_view name, int64_t value) = 0;
    virtual void Text(std::string_view name, std::string_view value) = 0;
    /// All values up to the matching End() belong to this name; to its entry `index` unless -1.
    virtual void Begin(std::string_view name, int index = -1) = 0;
    virtual void End() = 0;

    template <class T>
    void operator()(std::string_view name, const T& value) {
        if constexpr (std::is_enum_v<T> || std::is_integral_v<T>) {
            Number(name, static_cast<int64_t>(value));
        } else if constexpr (std::is_floating_point_v<T>) {
            Real(name, value);
        } else if constexpr (std::is_convertible_v<const T&, std::string_view>) {
            Text(name, value);
        } else if constexpr (std::is_same_v<T, LogicVector3>) {
            Vector(name, value);
        } else if constexpr (std::is_same_v<T, LogicTransform>) {
            Vector(name, value.position);
            Vector(name, value.faceToD4);
        } else if constexpr (std::is_array_v<T>) {
            Entries(name, value);
        } else if constexpr (requires { value.State(*this); }) {
            Begin(name);
            value.State(*this);
            End();
        } else if constexpr (requires { value.ins->GetInsId(); }) {
            Number(name, value.IsVaild() ? value.ins->GetInsId() : 0);
        } else if constexpr (requires { value->GetInsId(); }) {
            Number(name, value ? value->GetInsId() : 0);
        } else if constexpr (requires { value->State(*this); }) {
            if (value)
                (*this)(name, *value);
            else
                Number(name, 0);
        } else {
            Entries(name, value);
        }
    }

    /// Visits an Inst that this object owns with all its state, and not just its id.
    template <class T>
    void Owned(std::string_view name, const T& value) {
        if (!value) return Number(name, 0);
        Begin(name, value->GetInsId());
        value->State(*this);
        End();
    }

  private:
    void Real(std::string_view name, double value);
    void Vector(std::string_view name, const LogicVector3& value);

    template <class K, class V>
    void Entries(std::string_view name, const TMap<K, V>& map) {
        Number(name, map.Size());
        int index = 0;
        for (auto [key, value] : map) {
            Begin(name, index++);
            (*this)("key", key);
            (*this)("value", value);
            End();
        }
    }
    template <class List>
    void Entries(std::string_view name, const List& list) {
        int index = 0;
        for (const auto& value : list) {
            Begin(name, index++);
            (*this)("", value);
            End();
        }
        Number(name, index);
    }
};

/// Hashes a whole state into one number.
class StateHash : public StateVisitor {
  public:
    uint64_t Value() const { return m_Hash; }

    void Number(std::string_view name, int64_t value) override;
    void Text(std::string_view name, std::string_view value) override;
    void Begin(std::string_view name, int index) override;
    void End() override {}

  private:
    uint64_t m_Hash = 0x9e3779b97f4a7c15u;
};

/// Writes a line for each value, "m_Legions[1].m_Teams[0].m_Gold = 40", to read or compare.
class StateText : public StateVisitor {
  public:
    const std::string& Value() const { return m_Text; }

    void Number(std::string_view name, int64_t value) override;
    void Text(std::string_view name, std::string_view value) override;
    void Begin(std::string_view name, int index) override;
    void End() override;

  private:
    void Name(std::string_view name);

    std::string m_Text;
    std::string m_Path;
    std::vector<size_t> m_Ends;
};

}  // namespace MOBA
