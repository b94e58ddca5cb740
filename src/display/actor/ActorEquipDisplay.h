#pragma once

#include <array>
#include <string>

#include "display/Fwd.h"

/// The effects of a unit's equipment, one flow for each equipment bar. Nothing plays them yet.
class ActorEquipDisplay {
  public:
    void OnCreate(ActorDisplay* actorDisplay);
    void OnDestory();
    void OnInit();
    void OnClear();

    void PlayEquipEffect(int barType, const std::string& strFlowPath);
    void StopEquipEffect(int barType);
    void OnUpdateAllEquipDisplay();  // stops all effects of a hero
    void OnEquipDataChange(EquipBarType /*barType*/, EquipOpType /*opType*/) {}
    void OnEquipCDChange(EquipBarType /*barType*/, bool /*bInCd*/) {}

  private:
    struct EquipBarDisplay {
        int iEquipID = 0;
        int Equipflow = 0;  // flow number; 0: not running
    };
    engine::Ref<ActorDisplay> m_ActorDisplay;
    std::array<EquipBarDisplay, 6> m_EquipBarDisplay;
};
