#pragma once

#include "battle/Fwd.h"

/// Bonuses that a team brings into the battle: attributes of its heroes and soldiers, and values of
/// the team. All come from the record that it was created from.
class BattleTeamRuneMgr {
  public:
    void OnInit(const TeamCreateDataParam* createDataParam);
    void OnUnInit();

    void OnBattleActorSpawn(BattleActor* actor);
    int GetTeamRuneAttr(ResTeamRuneAttrType type) const;
    /// Six additions; null unless `type` is 0 to 65.
    const RuneAttrOp* GetDogfaceRuneAttr(int type) const;

  private:
    const TeamCreateDataParam* m_CreateDataParam = nullptr;
};
