#pragma once

#include <array>
#include <string>

#include "display/Names.h"

/// What a unit's equipment shows on it: one flow for each bar.
class ActorEquipDisplay {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit();
    void OnClear();

    void PlayEquipEffect(int barType, const std::string& strFlowPath);
    void StopEquipEffect(int barType);
    void OnUpdateAllEquipDisplay();
    void OnEquipDataChange(EquipBarType /*barType*/, EquipOpType /*opType*/) {}
    void OnEquipCDChange(EquipBarType /*barType*/, bool /*bInCd*/) {}

  private:
    struct EquipBarDisplay {
        int iEquipID = 0;
        int Equipflow = 0;  // the display's number for it; 0: none runs
    };
    engine::Ref<ActorDisplay> m_ActorDisplay;
    std::array<EquipBarDisplay, 6> m_EquipBarDisplay;
};
