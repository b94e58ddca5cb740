#pragma once

#include <cstdint>

namespace MobaResDBMeta {
enum class ResAttrType : int32_t;
}

/// The parameter of the window "UIFightAttrUpTips".
struct UIFightAttrUpTipsParam {
    int oldAttr = 0;
    int curFight = 0;
    MobaResDBMeta::ResAttrType resAttrType{};
};

/// Remembers the value of an attribute, to show the player afterwards how it has changed:
///
///     const FightValue attack(ResAttrType::EN_ATTR_ATK);
///     ...
///     attack.ShowChange();
class FightValue {
  public:
    explicit FightValue(MobaResDBMeta::ResAttrType type);

    bool HasChanged() const { return CurrentValue() != m_OldValue; }
    /// Replaces an earlier pop-up that is still open.
    void ShowChange() const;

  private:
    int CurrentValue() const;

    MobaResDBMeta::ResAttrType m_Type;
    int m_OldValue;
};
