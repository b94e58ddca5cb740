/*
 * Defines what battle skills hand to the display: an argument struct for each command, tied at
 * compile time to its command id. A sender fills one struct, then passes its address with the id
 * and the node's data in an RTFlowDisplayCmdInput. The base struct has no members and no virtual
 * functions, so the receiver can rely on the id alone to cast back to the right type. Units differ
 * between structs: floats often hold seconds and whole units, while integers often hold
 * milliseconds and 1/10000, so check the field before copying a value from one command to another.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "battle/Fwd.h"
#include "battle/skills/display/CommandTypes.h"
#include "battle/skills/flow/PointNodeInfo.h"
#include "engine_core/Vector.h"

// Commands from skills to the display, one struct per command. The display copies the arguments and
// returns an id, by which the command can be changed and stopped; 0 when nothing was started.

/// The path of an effect or a sound, referenced in its graph. Graphs outlive everything that their
/// casts show, so battles with hundreds of shots a second copy no strings.
class GraphPath {
  public:
    // Refers to the shared empty string, so a path that was not set can be read like any other.
    GraphPath() = default;
    // Keeps the address only. The string must stay alive and in place for as long as this object
    // or a copy of it is used. The constructor is implicit, so a graph's string can be assigned
    // directly.
    GraphPath(const std::string& path) : m_Path(&path) {}
    // Makes passing a temporary string a compile error; its address would be invalid as soon as
    // the statement ends.
    GraphPath(std::string&&) = delete;

    // Lets a path be passed wherever a const std::string& is expected, still without a copy.
    operator const std::string&() const { return *m_Path; }
    bool empty() const { return m_Path->empty(); }

  private:
    // Being inline, this is one object for the whole program, although many sources include the
    // header.
    static inline const std::string kNone;

    // Not null in any state, as both constructors set it; the accessors dereference it without a
    // check.
    const std::string* m_Path = &kNone;
};

/// Describes the node that sends a command.
struct BaseNodeExport {
    BattleTeamType casterTeamType{};
    LegionType castLegionType{};
    float speed = 1;
    bool bLODVisiable = true;
};

/// Base of all argument structs. The command id tells which one it is.
struct RTFlowDisplayCmdArgs {};

// Puts the id into the type. Code that knows the argument struct can read its Cmd without an
// object, so id and struct need not be matched by hand. The constant is static and adds nothing to
// the size.
template <RTFlowDisplayCmdDefine cmd>
struct DisplayCmd : RTFlowDisplayCmdArgs {
    static constexpr RTFlowDisplayCmdDefine Cmd = cmd;
};

// cmdId must equal the Cmd of the struct that args points to, since nothing else tells the
// receiver which type to cast to.
struct RTFlowDisplayCmdInput {
    RTFlowDisplayCmdDefine cmdId{};
    BaseNodeExport nodeExport;
    // Borrowed, not owned. A local struct of the sender is enough, as the display copies the
    // arguments. Do not delete through this pointer: the base has no virtual destructor, and
    // derived structs own strings and vectors.
    const RTFlowDisplayCmdArgs* args = nullptr;
};

/// One beam of a laser.
struct SegmentLaserInfo {
    LogicVector3 center;
    LogicVector3 startPos;
    LogicVector3 endPos;
    // The numbering runs against the order of the positions: One belongs to endPos, Two to
    // startPos.
    int IntersectionIdOne = 0;  // screen edge where it ends
    int IntersectionIdTwo = 0;  // screen edge where it starts
    // 0 is the beam as it was fired; 2 is the beam after its second reflection.
    int refractedId = 0;        // number of reflections so far
    bool bRefractedFailed = false;
};

struct ActorAnimationArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_ACTOR_ANIMATION> {
    BattleActorExport* actorExport = nullptr;
    // A string of its own, unlike the GraphPath fields, so the name may come from a temporary.
    std::string animName;
    bool isSpecailCast = false;
    float timeLength = 0;  // s
    bool bCrossFade = true;
};

// Names the caster and its player by id, so no unit pointer is needed.
struct ShakeCameraArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_SHAKECAMERA> {
    int iCasterObjectID = 0;
    int iCastePlayerID = 0;
    float amplitude = 0;
};

struct EffectOnActorArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTONACTOR> {
    BattleActorExport* actorExport = nullptr;
    GraphPath effectPath;
    OnePointNodeInfo one_nodeInfo;
    GraphPath materialPath;
    // A plain factor with 1 as normal size, unlike the scale of EffectOnPosArgs.
    float scale = 1;
    uint8_t effectPlayLodType = 0;
    LODEffectType lodEffectType{};
};

struct EffectOnPosArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTONPOS> {
    BattleActorExport* actorExport = nullptr;
    GraphPath effectPath;
    engine::Vec3 pos;
    LogicVector3 rot;  // facing
    // Here 10000 is normal size and 5000 is half. The default is 0, so the sender has to set it.
    float scale = 0;   // 1/10000
    uint8_t effectPlayLodType = 0;
    LODEffectType lodEffectType{};
};

struct ActorAudioArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_ACTORAUDIO> {
    BattleActorExport* actorExport = nullptr;
    GraphPath audioPath;
    OnePointNodeInfo one_nodeInfo;
    bool isStopAudioOnEnd = false;
};

struct PosAudioArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_POSAUDIO> {
    GraphPath audioPath;
    engine::Vec3 pos;
    bool isStopAudioOnEnd = false;
    uint8_t playLodType = 0;
};

struct FlyEffectArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_FLYEFFECT> {
    GraphPath effectPath;
    engine::Vec3 startPos;
    engine::Vec3 endPos;
    LogicVector3 rot;   // facing
    // In seconds, while the integer flyTime of other structs is in milliseconds: 0.5 here equals
    // 500 there.
    float flyTime = 0;  // s
    uint8_t effectPlayLodType = 0;
    bool bFlySnapGround = false;
    // A height, not a flag, in spite of its prefix.
    float bFlySnapMaxHeight = 0;
    float scale = 0;
};

struct RetraceFlyEffectArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_RETRACEFLYEFFECT> {
    GraphPath effectPath;
    BattleActorExport* startActor = nullptr;
    engine::Vec3 startPos;
    engine::Vec3 endPos;
    // Speeds are in 1/10000 but times in milliseconds, so both need converting. A start speed of
    // 50000 with an acceleration of 20000 is 5 units per s, and reaches 6 after a goForwardTime of
    // 500.
    int goForwardStartSpeed = 0;  // 1/10000 per s
    int goForwardAccSpeed = 0;    // 1/10000 per s²
    int goForwardTime = 0;        // ms
    int goBackFlyTime = 0;        // ms
    uint8_t effectPlayLodType = 0;
};

// Holds both a fixed targetPos and a unit to follow. Tracing is off by default, so a sender that
// wants it sets traceTarget as well as traceActorTarget.
struct BulletArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_BULLET> {
    GraphPath effectPath;
    engine::Vec3 startPos;
    engine::Vec3 targetPos;
    engine::Vec3 cureCenterPos;
    bool traceTarget = false;
    bool ignoreMoveX = false;
    OnePointNodeInfo one_nodeInfo;
    TwoPointNodeInfo tow_nodeInfo;
    float horizontalScale = 0;
    float verticalScale = 0;
    float time = 0;    // s
    // A float in whole units per s², not in 1/10000 like the integer accelerations.
    float gAccel = 0;  // per s²
    uint8_t effectPlayLodType = 0;
    bool effectHideInFog = false;
    bool bCure = false;
    BattleActorExport* traceActorTarget = nullptr;
    BattleActorExport* attacker = nullptr;
    float lastFlyTime = 0;  // s
    engine::Vec3 lastEndPos;
    std::string anchorName;
    std::string targetAnchorName;
};

struct EffectChainOnActorArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTCHAINONACTOR> {
    GraphPath effectPath;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    BattleActorExport* endActor = nullptr;
    std::string endAnchor;
    uint8_t effectPlayLodType = 0;
    // Off by default, so filling sourcePos alone does not announce it; set both together.
    bool bSourcePos = false;
    LogicVector3 sourcePos;
};

struct UIProgressBarArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_UIPROGRESS> {
    int iCasterObjectID = 0;
    int timeout = 0;
    int skillGroupID = 0;
    int skillID = 0;
    // The same command carries the request to close the bar, so no separate struct exists for it.
    bool bCloseUI = false;
};

struct FlyToActorEffectArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_FLYTOACTOREFFECT> {
    GraphPath effectPath;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    BattleActorExport* endActor = nullptr;
    std::string endAnchor;
    // A speed and not a duration, so the flight time follows from the distance: 10 units at speed
    // 5 take 2 s if the end unit stands still.
    float flySpeed = 0;  // per s
    uint8_t effectPlayLodType = 0;
};

// Flies for a fixed time, so the speed depends on the distance: 10 units with a flyTime of 500
// mean 20 units per s.
struct EffectFromPosFlyTargetArgs
    : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTFROMPOSFLYTARGET> {
    GraphPath effectPath;
    LogicVector3 startPos;
    BattleActorExport* endActor = nullptr;
    std::string endAnchor;
    int flyTime = 0;  // ms
    uint8_t effectPlayLodType = 0;
};

// The reverse of EffectFromPosFlyTargetArgs: the start is an anchor on a unit and the end is a
// fixed position.
struct EffectFromTargetFlyPosArgs
    : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTFROMTARGETFLYPOS> {
    GraphPath effectPath;
    LogicVector3 endPos;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    int flyTime = 0;  // ms
    uint8_t effectPlayLodType = 0;
};

struct EffectChainFlyPosArgs
    : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTCHAINFROMPOSFLYPOS> {
    GraphPath effectPath;
    // A second effect beside the main one. Left unset, it is an empty path that can be tested with
    // empty().
    GraphPath trailerEffectPath;
    LogicVector3 startPos;
    LogicVector3 endPos;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    float effectLength = 0;
    int flyTime = 0;  // ms
    uint8_t effectPlayLodType = 0;
};

struct SpeedMoveDisplayArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_ACTORSPEEDMOVE> {
    BattleActorExport* actorExport = nullptr;
    GraphPath effectPath;
    // In seconds, like flyTime below, so the two can be compared directly.
    float effectDelay = 0;  // s
    uint8_t effectPlayLodType = 0;
    OnePointNodeInfo one_nodeInfo;
    engine::Vec3 startPos;
    engine::Vec3 endPos;
    float flyTime = 0;  // s
};

// Carries one effect for each side along with a legion, so the choice between them can be made on
// the display's end. Sizes are integers: a range of 30000 is 3 units.
struct SkillRangeEffectArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_SKILLRANGEEFFECT> {
    LegionType curLegionType{};
    LogicVector3 centerPos;
    BattleActorExport* actorExport = nullptr;
    GraphPath my_effectPath;
    GraphPath enemy_effectPath;
    int height = 0;  // 1/10000
    int range = 0;   // 1/10000
};

struct RectRayEffectArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_RECTRAYEFFECT> {
    GraphPath effectPath;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    LogicVector3 effectCenter;
    LogicVector3 effectDir;
    // Whole degrees, unlike the angles of MultiSegmentLaserArgs: a quarter turn per second is 90
    // here, while 90 degrees are 900000 there.
    int rotateSpeed = 0;  // degrees per s
    uint8_t effectPlayLodType = 0;
};

// Describes two legs. The fields ending in 1 belong to the first and those ending in 2 to the
// second, each with its own start time, target, increment and duration. Times are in seconds and
// speeds in whole units.
struct ExorcismEffectArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EXORCISMEFFECT> {
    BattleActorExport* actorExport = nullptr;
    GraphPath effectPath;
    engine::Vec3 startPos;
    float speed = 0;        // per s
    float speedReturn = 0;  // per s
    float iStartTime1 = 0;  // s
    engine::Vec3 targetPos1;
    float inc1 = 0;
    float flyTime1 = 0;     // s
    float iStartTime2 = 0;  // s
    engine::Vec3 targetPos2;
    float inc2 = 0;
    float flyTime2 = 0;  // s
    uint8_t effectPlayLodType = 0;
    LODEffectType lodEffectType{};
};

struct ReboundBulletArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_REBOUNDBULLET> {
    GraphPath effectPath;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    BattleActorExport* endActor = nullptr;
    std::string endAnchor;
    int flytime = 0;  // ms
    uint8_t effectPlayLodType = 0;
};

// Gives a direction and a speed in place of an end position. A moveSpeed of 50000 over a moveTime
// of 400 is 5 units per s for 0.4 s, so 2 units.
struct MoveCameraArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_MOVECAMERA> {
    BattleActorExport* actor = nullptr;
    int playerID = 0;
    engine::Vec3 moveStartPosition;
    engine::Vec3 moveDirection;
    int moveTime = 0;   // ms
    int moveSpeed = 0;  // 1/10000 per s
};

struct CurveFlyArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_CURVEFLYNODE> {
    CurveFlyNodePointMode m_FlyStartPointMode{};
    GraphPath effectPath;
    engine::Vec3 startPos;
    engine::Vec3 targetPos;
    OnePointNodeInfo one_nodeInfo;
    TwoPointNodeInfo tow_nodeInfo;
    float time = 0;    // s
    float gAccel = 0;  // per s²
    uint8_t effectPlayLodType = 0;
};

// The first segment has horizontal and vertical scales of its own, apart from the general pair.
// Both times are in seconds.
struct MultiSegmentFlyArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_MULTISEGMENTFLYNODE> {
    GraphPath effectPath;
    engine::Vec3 startPos;
    engine::Vec3 targetPos;
    float time = 0;              // s
    float secondSementTime = 0;  // s
    uint8_t effectPlayLodType = 0;
    float horizontalScale = 0;
    float verticalScale = 0;
    float firstHorizontalScale = 0;
    float firstVerticalScale = 0;
    float screenLeftBoundry = 0;
    float screenRightBoundry = 0;
    int segmentCnt = 0;
    float segmentSecondDis = 0;
    bool bRot = false;
    // An integer in 1/10000 among floats in plain units: 5000 stands for 0.5.
    int volumeAdd = 0;  // 1/10000
};

/// The display rotates and reflects its own copies of the beams, using nodes/LaserBeams.h.
struct MultiSegmentLaserArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_MULTISEGMENTLASERNODE> {
    GraphPath effectPath;
    uint8_t effectPlayLodType = 0;
    // 900000 is a quarter turn. An int holds about 214748 degrees on this scale, so many full
    // turns still fit.
    int rotTotalAngle = 0;  // 1/10000 degrees
    int refractedCount = 0;
    bool bSingleMode = false;
    bool bRot = false;
    bool bRefracted = false;
    float width = 0;
    int duration = 0;  // ms
    std::vector<SegmentLaserInfo> laserInfos;
    // Kept apart from laserInfos, so that a rotation can start from the unrotated beams by its
    // full angle and rounding errors do not add up from step to step. Both vectors are owned, so
    // copying the struct copies the beams too.
    std::vector<SegmentLaserInfo> baseLaserInfos;  // before rotation
};

struct BeatBackAutoMoveDisplayArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_BEATBACKAUTOMOVE> {
    BattleActorExport* actorExport = nullptr;
    GraphPath effectPath;
    float effectDelay = 0;  // s
    uint8_t effectPlayLodType = 0;
    OnePointNodeInfo one_nodeInfo;
    LogicVector3 startPos;
    LogicVector3 targetPos;
    LogicVector3 faceDir;
    int moveSpeed = 0;  // 1/10000 per s
    // The change of moveSpeed per second: a speed of 60000 with -20000 here reaches 0 after 3 s.
    int accSpeed = 0;   // 1/10000 per s²
};

struct EffectArrowMarkPosArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECARROWMARKPOS> {
    BattleActorExport* actorExport = nullptr;
    LogicVector3 markPos;
    GraphPath effectPath;
    OnePointNodeInfo one_nodeInfo;
    uint8_t effectPlayLodType = 0;
    LODEffectType lodEffectType{};
    // A float, yet in 1/10000 like the integer radii: 25000 is 2.5 units.
    float radius1 = 0;  // 1/10000
    float radius2 = 0;  // 1/10000
};

struct ModelFlyPhaseArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_MODELFLYEFFECT> {
    BattleActorExport* caster = nullptr;
    GraphPath effectPath;
    LogicVector3 startPos;
    LogicVector3 endPos;
    // There are four intervals, all in milliseconds, but only three animation names, so intervals
    // and animations do not pair up one to one.
    int phaseFlyStartInterval = 0;  // ms
    int phaseFlyingInterval = 0;    // ms
    int mFlyEndDownInterval = 0;    // ms
    int phaseFlyEndInterval = 0;    // ms
    std::string mFlyStartAnimName;
    std::string mFlyingAnimName;
    std::string mFlyEndAnimName;
    std::string mFlyingEffectInModel;
    GraphPath audioPath;
    uint8_t effectPlayLodType = 0;
};

struct WolfRiderHookFlyEffectArgs
    : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_WOLFRIDERHOOKEFLYEFFECT> {
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    BattleActorExport* endActor = nullptr;
    std::string endAnchor;
    int goForwardTime = 0;  // ms
    GraphPath effectPath;
    float effectLength = 0;
    uint8_t effectPlayLodType = 0;
};

struct RandomCurveBulletArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_RANDOMCURVEBULLET> {
    GraphPath effectPath;
    LogicVector3 startPos;
    LogicVector3 targetPos;
    OnePointNodeInfo one_nodeInfo;
    TwoPointNodeInfo tow_nodeInfo;
    int totalTime = 0;   // ms
    // Part of totalTime: with a total of 800 and 300 here, 500 ms remain for the rest of the
    // flight.
    int phase1Time = 0;  // ms
    int mRange = 0;      // 1/10000
    int mAngle = 0;      // 1/10000 degrees
    uint8_t effectPlayLodType = 0;
    bool effectHideInFog = false;
};

struct EffectOnScreenArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTONSCREEN> {
    BattleActorExport* actorExport = nullptr;
    GraphPath effectPath;
    int parentLayer = 0;
    // These three flags are off by default, so the sender has to choose who sees the effect.
    bool bAllShow = false;
    bool bSameLegion = false;
    bool bSameTeam = false;
};

// One end is an anchor on a unit, the other a fixed position, so only the first can move with a
// unit.
struct EffectChainOnActorToPosArgs
    : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTCHAINONACTOR_TOPOS> {
    GraphPath effectPath;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    LogicVector3 endPos;
    uint8_t effectPlayLodType = 0;
    float effectLength = 0;
    bool effectHideInFog = false;
};

struct LightOnActorArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECTLIGHT_ACTORTOACTOR> {
    GraphPath effectPath;
    BattleActorExport* startActor = nullptr;
    std::string startAnchor;
    BattleActorExport* endActor = nullptr;
    std::string endAnchor;
    uint8_t effectPlayLodType = 0;
    SkillPointType skillPointType{};
};

// Start and end are both reported with this command, told apart by bStart.
struct ScoutEventArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_EFFECT_SCOUTCAST> {
    bool bStart = false;
    // -1 stands for not set, whereas the caster ids of the other structs begin at 0.
    int iCasterObjID = -1;
};

struct EffectCyclotronArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_CYCLOTRON> {
    GraphPath effectPath;
    LogicVector3 startPos;
    LogicVector3 dir;
    int mInitSpeed = 0;  // 1/10000 per logic frame
    // Mixes two time bases: the speed counts per logic frame, its change per second. An mInitSpeed
    // of 1000 with 500 here becomes 2000 per frame after 2 s.
    int mAddSpeed = 0;   // change of that speed per s
    int mTime1 = 0;      // ms
    int mTime2 = 0;      // ms
    BattleActorExport* startActor = nullptr;
    uint8_t effectPlayLodType = 0;
};

struct LightingBoltArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_LIGHTINGBOLT> {
    bool bLinkBolt = false;
    GraphPath linkEffectPath;
    GraphPath pointEffectPath;
    LogicVector3 startPoint;
    std::vector<LogicVector3> movPoints;
    uint8_t effectPlayLodType = 0;
    bool effectHideInFog = false;
    // The movement slows as it nears its goal. At 5000, with 10 units left, it runs at 5 units per
    // s; with 5 units left, at 2.5.
    int speed = 0;   // share of the remaining way per s, in 1/10000
    int boltYH = 0;  // 1/10000
    int linkYH = 0;  // 1/10000
};

struct RockShieldArgs : DisplayCmd<RTFlowDisplayCmdDefine::RTFD_CMD_ROCKSHIELD> {
    BattleActorExport* actorExport = nullptr;
    std::vector<LogicVector3> movPoints;
    int mRadius = 0;       // 1/10000
    // Speed along the circle, so the turning rate depends on the radius: 40000 with an mRadius of
    // 20000 is 2 radians, about 115 degrees, per s.
    int mLinearSpeed = 0;  // 1/10000 per s
    int mYHight = 0;       // 1/10000
    int mStartAngle = 0;   // degrees
    GraphPath pointEffectPath;
    uint8_t effectPlayLodType = 0;
    bool effectHideInFog = false;
};
