#pragma once

#include "battle/skills/buffs/BuffParams.h"

/// How a buff reacts to events of its owner: by ending, changing its layers, attaching further
/// buffs, reflecting damage, casting a skill or spreading.
class BuffEvent {
  public:
    static void OnEvent(Buff* buff, const ResBuffEventExport& eventRow, BuffEventTrigType trigType,
                        const BuffEventInParam& param);
};
