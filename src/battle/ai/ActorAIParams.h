#pragma once

#include "battle/Fwd.h"
#include "battle/actors/orders/CmdParams.h"
#include "battle/ai/AITypes.h"

// Parameters shared by orders, conditions and actions. A trigger requests a behaviour; the action
// that carries it out resets it. Check units, groups and skills before use, as they may be gone.
// Clear() keeps some fields.

/// The unit was teleported, so its AI restarts.
struct TpParam {
    bool bTrigger = false;

    void Clear() { bTrigger = false; }
};

struct EscapeParam {
    bool bTrigger = false;
    Bev_EscapeType escapeType{};
    LogicVector3 attackerPos;
    ResWeaponType weaponType{};
    int triggerTime = 0;
    int beHitTime = 0;
    int64_t beHitDamage = 0;

    void Clear();
    void RestHit();
};

struct BackSpwanParam {
    bool trigger = false;
    int64_t totalMoveDistance = 0;  ///< since the last return

    void Clear() { *this = {}; }
};

struct FollowTargetParam {
    BattleActor* target = nullptr;

    void Clear() { target = nullptr; }
};

struct FollowSelfTeamGroupParam {
    bool trigger = false;

    void Clear() { trigger = false; }
};

struct FollowOneTeamGroupParam {
    bool trigger = false;
    BattleTeamGroup* teamGroup = nullptr;
    int followDisMin = 0;
    int followDisMax = 0;

    void Clear() { *this = {}; }
};

struct BackFormationParam {
    bool bTrigger = false;
    LogicVector3 targetPos;

    void Clear() { bTrigger = false; }
};

/// The skill that the unit moves into range for.
struct SkillSeekTargetParam {
    bool bTrigger = false;
    BattleActor* targetActor = nullptr;
    MobaSkill* mobaSkill = nullptr;

    void Clear() { *this = {}; }
};

struct SeekTargetPosParam {
    bool bTrigger = false;
    LogicVector3 targetPos;

    void Clear() { bTrigger = false; }
};

/// A step aside to make room.
struct MoveOutParam {
    bool trigger = false;
    LogicVector3 targetPos;

    void Clear() { trigger = false; }
};

struct KeepAtkDistanceParam {
    bool bTrigger = false;
    LogicVector3 targetPos;  ///< the enemy's position
    int triggerTime = 0;

    void Clear();
};

struct MoveToBuildingParam {
    bool bTrigger = false;
    LogicVector3 targetPos;
    int buildingObjID = 0;

    void Clear() { *this = {}; }
};

/// The position around its target to which a unit returns between attacks.
struct AtkBackFormationParam {
    bool bTrigger = false;
    LogicVector3 targetPos;
    int targetObjID = 0;

    void Clear() { bTrigger = false; }
};

/// The gate to destroy.
struct AttackObstacleParam {
    BattleActor* targetObstacleActor = nullptr;

    void Clear() { targetObstacleActor = nullptr; }
};

/// A new unit walks to its group.
struct SpawnBackTeam {
    bool bTrigger = false;

    void Clear() { bTrigger = false; }
};

struct RefugeToSpring {
    bool bTrigger = false;

    void Clear() { bTrigger = false; }
};

/// When hits interrupt building. Not used yet.
struct AIBuildAutoCancelParam {
    int maxHitCount = 5;
    int hitIntervalTime = 2000;     ///< ms
    int cancelProgress = 8000;      ///< in 1/10000
    int cancelHpPercentage = 5000;  ///< in 1/10000
    int curHitCount = 0;
    int lastHitTime = 0;

    void Clear() { curHitCount = lastHitTime = 0; }
};

/// All of these parameters for one unit, and the orders to it.
struct AINodeInputParam {
    CmdMoveForwardParam moveForwardParam;
    CmdAttackParam attackParam;
    CmdAFloorParam afloorParam;
    TpParam tpParam;
    EscapeParam escapeParam;
    CmdRetreatParam retreatParam;
    BackSpwanParam backSpwanParam;
    FollowTargetParam followTargetParam;
    FollowSelfTeamGroupParam followSelfTeamGroupParam;
    FollowOneTeamGroupParam followOneTeamGroupParam;
    BackFormationParam backFormationParam;
    SkillSeekTargetParam skillSeekTargetParam;
    SeekTargetPosParam seekTargetPosParam;
    MoveOutParam moveOutParamParam;
    KeepAtkDistanceParam keepAtkDistanceParam;
    MoveToBuildingParam moveToBuildingParam;
    AtkBackFormationParam atkBackFormationParam;
    AttackObstacleParam attackObstacleParam;
    CmdPickItem cmdPickItem;
    SpawnBackTeam spawnBackTeam;
    RefugeToSpring refugeToSpring;
    /// Belong to the sender of the last cast order. Conditions write into them, and senders reuse
    /// them.
    CmdCastSkillParam* cmdCastSkillParam = &m_OwnCastSkillParam;
    CmdCastNormalSkillParam* cmdCastNormalSkillParam = &m_OwnCastNormalSkillParam;

    AINodeInputParam() = default;
    AINodeInputParam(const AINodeInputParam&) = delete;
    AINodeInputParam& operator=(const AINodeInputParam&) = delete;

    void Clear();
    void State(StateVisitor& visit) const;

  private:
    CmdCastNormalSkillParam m_OwnCastNormalSkillParam;  ///< until one is posted
    CmdCastSkillParam m_OwnCastSkillParam;
};

/// The skill that the unit casts, and the one that it channels.
struct AINodeOutputParam {
    int curCastSkillGroupID = 0;  ///< 0: none
    int curSkillSeqID = 0;
    SkillBeforeRollMoveFaceType moveFaceType{};
    Bev_SkillCastState curCastState{};
    int curChatSkillGroupID = 0;  ///< 0: none
    Bev_SkillChatState curSkillChatState{};
    bool bSkillChatCanCmdMove = true;  ///< orders to move are accepted while channelling

    void Clear() { *this = {}; }
    /// False only during the wind-up of a cast.
    bool IsSkillCastFinished() const {
        return curCastState != Bev_SkillCastState::BEVSKILL_CAST_BEFOREROCK;
    }
    bool IsSkillChatting() const {
        return curSkillChatState == Bev_SkillChatState::SKILLCHAT_CAST_START;
    }
    SkillBeforeRollMoveFaceType GetSkillBeforeRollMoveFaceType() const { return moveFaceType; }
    bool IsSkillChatCanCmdMove() const { return bSkillChatCanCmdMove; }

    void State(StateVisitor& visit) const;
};
