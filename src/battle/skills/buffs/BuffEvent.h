#pragma once

#include "battle/skills/buffs/BuffParams.h"

/// How a buff answers what happens to its owner: by ending, changing its layers, attaching further
/// buffs, throwing damage back, casting or spreading.
class BuffEvent {
  public:
    static void OnEvent(Buff* buff, const ResBuffEventExport& eventRow, BuffEventTrigType trigType,
                        const BuffEventInParam& param);
};
