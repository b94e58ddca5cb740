#pragma once

#include "battle/Names.h"
#include "battle/actors/orders/CmdParams.h"
#include "battle/ai/AITypes.h"

// What conditions and actions of a unit's tree, and whoever commands the unit, tell each other. A
// trigger says that a behaviour is wanted; the action that carries it out clears it. Units, groups
// and skills in them may be gone: ask before use. Clear() keeps what it does not name.

/// A teleport has just moved the unit, so its mind starts anew.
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

/// The skill for which the unit walks into range.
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

/// A step to the side, out of somebody's way.
struct MoveOutParam {
    bool trigger = false;
    LogicVector3 targetPos;

    void Clear() { trigger = false; }
};

struct KeepAtkDistanceParam {
    bool bTrigger = false;
    LogicVector3 targetPos;  ///< where the attacker stood
    int triggerTime = 0;

    void Clear();
};

struct MoveToBuildingParam {
    bool bTrigger = false;
    LogicVector3 targetPos;
    int buildingObjID = 0;

    void Clear() { *this = {}; }
};

/// The place in the formation around an attacked unit, to which the attacker slides back.
struct AtkBackFormationParam {
    bool bTrigger = false;
    LogicVector3 targetPos;
    int targetObjID = 0;

    void Clear() { bTrigger = false; }
};

/// The gate to break.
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

/// When hits stop a unit that builds. Nothing asks yet.
struct AIBuildAutoCancelParam {
    int maxHitCount = 5;
    int hitIntervalTime = 2000;     ///< ms
    int cancelProgress = 8000;      ///< 10000: all
    int cancelHpPercentage = 5000;  ///< 10000: all
    int curHitCount = 0;
    int lastHitTime = 0;

    void Clear() { curHitCount = lastHitTime = 0; }
};

/// All of these of one unit, and the orders of its commander.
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
    /// The record of whoever posted the last cast: conditions write into it, and posters use it
    /// again.
    CmdCastSkillParam* cmdCastSkillParam = &m_OwnCastSkillParam;
    CmdCastNormalSkillParam* cmdCastNormalSkillParam = &m_OwnCastNormalSkillParam;

    AINodeInputParam() = default;
    AINodeInputParam(const AINodeInputParam&) = delete;
    AINodeInputParam& operator=(const AINodeInputParam&) = delete;

    void Clear();
    void State(StateVisitor& visit) const;

  private:
    CmdCastNormalSkillParam m_OwnCastNormalSkillParam;  ///< until somebody posts one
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
    bool bSkillChatCanCmdMove = true;  ///< an order to move breaks the channelling

    void Clear() { *this = {}; }
    /// True before any cast, too.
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
