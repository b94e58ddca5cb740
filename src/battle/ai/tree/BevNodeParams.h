#pragma once

#include "battle/Fwd.h"

/// The unit or group that a tree runs for. The unit's AI holds the parameters of its nodes.
struct BevNodeInputParam {
    BattleActor* owner = nullptr;
    BattleTeamGroup* m_BattleTeamGroup = nullptr;  ///< null in the trees of units

    AINodeInputParam* GetAINodeInputParam() const;
    AINodeOutputParam* GetAINodeOutputParam() const;
    BattleTeamGroup* GetCurrentTeamGroup() const { return m_BattleTeamGroup; }
};

/// Trees have no output yet.
struct BevNodeOutputParam {};
