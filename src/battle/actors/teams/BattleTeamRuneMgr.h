#pragma once

#include "battle/Names.h"

/// What a team brings into the battle from outside: attributes of its heroes and soldiers, and
/// values of its own, all from the record it was made from.
class BattleTeamRuneMgr {
  public:
    void OnInit(const TeamCreateDataParam* createDataParam);
    void OnUnInit();

    void OnBattleActorSpawn(BattleActor* actor);
    int GetTeamRuneAttr(ResTeamRuneAttrType type) const;
    /// Six additions; null outside 0 to 65.
    const RuneAttrOp* GetDogfaceRuneAttr(int type) const;

  private:
    const TeamCreateDataParam* m_CreateDataParam = nullptr;
};
