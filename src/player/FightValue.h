#pragma once

#include <cstdint>

namespace MobaResDBMeta {
enum class ResAttrType : int32_t;
}

/// What "UIFightAttrUpTips" shows.
struct UIFightAttrUpTipsParam {
    int oldAttr = 0;
    int curFight = 0;
    MobaResDBMeta::ResAttrType resAttrType{};
};

/// Remembers an attribute, to show the player afterwards what a change has brought:
///
///     const FightValue attack(ResAttrType::EN_ATTR_ATK);
///     ...
///     attack.ShowRise();
class FightValue {
  public:
    explicit FightValue(MobaResDBMeta::ResAttrType type);

    bool HasChanged() const { return Now() != m_Old; }
    /// In place of the pop-up that is open.
    void ShowRise() const;

  private:
    int Now() const;

    MobaResDBMeta::ResAttrType m_Type;
    int m_Old;
};
