#pragma once

#include <cstdint>
#include <string>

#include "display/Fwd.h"
#include "engine_core/EnumNames.h"

/// Size class of a unit, for scaling effects to fit it.
enum class ActorDisplaySizeType : int32_t {
    ACTORDISPLAYSIZETYPE_1 = 0,
    ACTORDISPLAYSIZETYPE_2 = 1,
    ACTORDISPLAYSIZETYPE_3 = 2
};
const engine::EnumNames& NamesOf(ActorDisplaySizeType);

/// Parts of a unit's display that can be shown or hidden separately.
enum class ActorDisplayCompentType : int32_t {
    MODEL,
    UI_BLOOD,
    MODEL_EFFECT,
    SHADOW,
    MINIMAP,
    PLAYERSELECT,
    BEATTACKED,
    STEALVIEW,
    UI_LEVEL,
    BUILDING_EFFECT,
    SUMMONED_PROGRESS,
    SKILL_PROGRESS,
    ENERGY_TOWER_SLIDER,
    CARRY_DEAD_BODY,
    WATCH_TOWER_SLIDER,
    MAGIC_TOWER_EFFECT,
    BARRIER,
    CARRY_ACTOR_NUM,
    CALL_ENERGY_POINT,
    CALL_ENERGY_PROGRESS,
    BUFF_TIME_PROGRESS,
    SKILL_CD,
    GOLDMINER_NUM,
    BASE_SHIELD,
    DEADBODYSKILLPOINT,
    WOODWORKING_NUM,
    GOLDMINE_REMAINNUM,
    CONSTRUCT_CHANGED,
    PLAYER_CONSTROLL_STATE_SWITCH,
    BEPRATROL_INFOG,
    MAX
};

/// The requested visibility of one part.
struct DisplayCompentInfo {
    /// Explicitly hidden: level of detail must leave the part alone.
    bool bUpdateLock = false;
    bool bVisableFlag = false;
    bool bLastVisableFlag = false;  // as last applied
    bool bForceUpdate = false;
    bool bShowGodEffectFlag = false;
};

/// What determines a unit's visibility, and the times of its last fights.
struct DisplayCompentData {
    bool bLogicVisble = false;
    bool bCameraVisable = false;
    bool bInMapFog = false;
    bool bHasStealBuff = false;
    bool bStealthVisble = false;
    bool bLastHasStealBuff = false;
    bool bPratrolInFogBuff = false;
    bool bAvatar = false;
    std::string avatarRes;
    bool bPolyMorph = false;
    std::string polyMorphRes;
    bool bAtkEenmy = false;
    int lastAtkEnmeyTime = 0;  // battle time in ms, like the next two
    int lastBeAtkTime = 0;
    int lastPetHideTime = 0;
    LegionType m_LegionType{};  // of the last enemy it attacked

    void OnClear();
};

struct UISkillProgress {
    bool bShow = false;
    int iStartTime = 0;            // battle time, ms
    int iAllTime = 0;              // ms
    double iStartDisplayTime = 0;  // game time, seconds
};

enum class HitEffectType : int32_t {
    NONE = 0,
    SWIM = 1,
    SILENT = 2,
    DRAG = 3,
    BEATBACK = 4,
    SNEER = 5,
    PHYIMM = 6,
    MGCIMM = 7,
    GOD = 8,
    ADDMOVESPEED = 9,
    SUBMOVESPEED = 10,
    RESET_HP = 11,
    RESET_MP = 12,
    SUPERARMOR = 13,
    Divine_Shield = 14
};

/// A hit, heal or tip, to be shown as floating text.
struct ActorDisplayHitInfo {
    BattleActorExport* attaker = nullptr;
    BattleActorExport* behit = nullptr;
    int iDamage = 0;
    bool bCrit = false;
    HitEffectType hitEffectType = HitEffectType::NONE;
    SkillDmgType hitDamgeType{};
    bool lastHit = false;
    bool bIsHero = false;
    int iSkilliD = 0;
    int iSkillPhaseID = 0;
    bool bUseAttackPos = false;
    float attackOffectX = 0;
};
