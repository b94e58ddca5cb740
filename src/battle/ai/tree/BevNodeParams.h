#pragma once

#include "battle/Names.h"

/// For whom a tree runs. What its conditions and actions share lies in the unit's mind.
struct BevNodeInputParam {
    BattleActor* owner = nullptr;
    BattleTeamGroup* m_BattleTeamGroup = nullptr;  ///< null in the trees of units

    AINodeInputParam* GetAINodeInputParam() const;
    AINodeOutputParam* GetAINodeOutputParam() const;
    BattleTeamGroup* GetCurrentTeamGroup() const { return m_BattleTeamGroup; }
};

/// Trees answer nothing yet.
struct BevNodeOutputParam {};
