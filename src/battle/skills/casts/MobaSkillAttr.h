#pragma once

#include "battle/actors/AttrBase.h"

/// The attributes of one skill, or of all of a unit's skills of one kind, by ResSkillAttrType.
class MobaSkillAttr final : public AttrBase {
  public:
    MobaSkillAttr();

    /// Sets the base value of all attributes to 0, and keeps what was added to it.
    void OnInit();
};
