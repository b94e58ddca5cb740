#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "battle/Names.h"
#include "engine_core/Clock.h"
#include "engine_core/Vector.h"
#include "ui_framework/UIWindowName.h"

namespace engine {
class Object;
class Text;
}  // namespace engine

/// What the rewards of a season were won with.
enum class SeasonReward : int32_t {
    S1_1V1 = 1,
    S9_1V1 = 9,
    S10_1V1 = 10,
    S12_2V2 = 24,  // those of all seasons lie between the first and this one
    First_Recharge,
    MEDAL_EXCHANGE,
    SkillTECHNIC_REWARD,
    HERO_FRAGMENT,
    SKIN_FRAGMENT,
    SCORE_UNLOCK,
    RACE_TASK_UNLOCK,
};

enum class DropItemSubType : int32_t {
    DROP_EQUIP_WEAPON = 1,
    DROP_EQUIP_HEAD,
    DROP_EQUIP_BREASTPLATE,
    DROP_EQUIP_GLOVE,
    DROP_EQUIP_TROUSER,
    DROP_EQUIP_RING,
};

/// Small things that many screens and tools need.
class CommonFuncUtil {
  public:
    /// Keeps the words at its sides on one line.
    static constexpr std::string_view Non_BreakingSpace = "\u00A0";

    // --- numbers and durations, in seconds ---
    /// An amount that is to be short: "9999", then "1.2万" or, in English, "12.3K".
    static std::string ToStringW(int64_t num);
    /// "999", "1.5K", "1.234K".
    static std::string ToStringK(int num);
    /// A whole number of 1000 or more in whole thousands: "1500" is "1K". Other texts stay.
    static std::string ToStringK(const std::string& numStr);
    static void CaculateTime(int time, int& day, int& hour, int& minite, int& seconds);
    static std::string ShowTime(int64_t value);  // 01:02:05, 100:00:00; empty below 1
    /// Its two largest units in words; empty below 1.
    static std::string ShowTimeIncludeDay(int64_t value);
    /// A cooldown from ms: whole seconds above one, tenths below.
    static float AdujustCDTime(float cost);
    static std::string ConvertString2(int num);  // in base 2
    static int GetValInBinaryByIndex(int val, int index);
    /// As wide as Chinese characters.
    static std::string AddSpaceBeforeString(std::string_view str, int spaceNum);

    // --- names and pictures; empty for what has none ---
    static std::string GetCardPathByQuality(CardQualityType quality);
    static std::string GetSkillDescType(SkillDescType) { return {}; }
    static std::string GetSeasonRewardBySeasonType(SeasonReward seasonType);
    static std::string GetPlayerStateDes(int state);
    static std::string GetEquipPartDesc(DropItemSubType dropItemSub);
    static std::string GetSkillElementType(SkillElementType skillElementType);

    // --- the calendar ---
    /// Seconds from 1970 to a date as it is written, "2024-05-06 07:08:09"; 0 when it is none.
    static int64_t ConvertTime(const std::string& strTime);
    static engine::DateTime ChangeUnixTimestampToDateTime(int64_t timestamp);
    static int64_t ChangeDateTimeToUnixTimestamp(const engine::DateTime& dt);
    static int CaculateWeekDay(int y, int m, int d);  // 0: Sunday
    /// The week of the year. They begin on Mondays, the first one holds 1 January.
    static int GetWeek(const engine::DateTime& dt);

    // --- what lies over what on a canvas; nothing happens without the object ---
    static void SetEffectOrderLayer(engine::Object* effectGo, int orderLayer);
    static void AddCanvasForObj(engine::Object* obj, UICanvasLayer orderLayer, int detailLayer);
    static void RemoveCanvasForObj(engine::Object* obj, UICanvasLayer originLayer);
    static void DirectRemoveCanvasForObj(engine::Object* obj);

    // --- cameras; the zero vector where nothing is hit ---
    static engine::Vec3 MakeWorldPos(engine::Vec2 eventPosition);
    static engine::Vec3 MakeWorldPos(engine::Vec2 eventPosition, uint32_t layer);
    static engine::Vec3 MakeWorldPosByViewPortPos(engine::Vec2 viewPortPos, uint32_t layer);
    static engine::Vec2 GetScreenPosFromWorldPos(engine::Vec3 worldPos);

    /// Moves `node`, in the middle of `window`, so that the `box` in it stands to the right of a
    /// point of the world and so far above it, but never outside of the window.
    static void PlaceBeside(engine::Object& window, engine::Object& node, engine::Object& box,
                            engine::Vec2 worldPos, float above = 0);

    // --- texts on a canvas ---
    /// The middle of a character, relative to the text's pivot.
    static engine::Vec3 CalculateCharPos(engine::Text* targetText, int targetCharIndex);
    static float CalculateLengthOfStr(std::string_view str, const engine::Text* text);

    // --- shapes ---
    /// Lower left, upper left, upper right, lower right.
    using Corners = std::array<engine::Vec3, 4>;
    /// Strictly inside.
    static bool CheckPointInView(const Corners& viewportPoints, engine::Vec3 point);
    /// Where what both cover ends within the first one: at most two of its corners, the others are
    /// zero. False, and none, when they don't overlap.
    static bool GetIntersectionPoint(const Corners& rect1, const Corners& rect2,
                                     std::vector<engine::Vec3>& intersects);
    /// How a line of that length must be turned, in degrees, and stretched to reach from one point
    /// to the other.
    static void GetLineEffectIndicatorDir(engine::Vec3 start, engine::Vec3 end, float standardSize,
                                          float& angle, float& scaleX);
    static bool LinePlaneIntersection(engine::Vec3& intersection, engine::Vec3 linePoint,
                                      engine::Vec3 lineVec, engine::Vec3 planeNormal,
                                      engine::Vec3 planePoint);
    static engine::Vec3 SetVectorLength(engine::Vec3 vector, float size);
    /// On the ground: a line from point to point and a circle.
    static bool LineInterCircle(engine::Vec3 ptStart, engine::Vec3 ptEnd, engine::Vec3 ptCenter,
                                float Radius);
    static float GetDistanceSqrPointToPoint(engine::Vec3 point1, engine::Vec3 point2);

    // --- the running battle ---
    /// A tower follows the finger in steps of five cells.
    static LogicVector3 GetBuildTowerPos(const LogicVector3& oldLogicPos,
                                         const LogicVector3& newLogicPos);
    /// A gold mine that no team holds; may be none.
    static BattleActorExport* GetNeturalGoldMine(int index);
    /// One of the team's gates that nobody holds yet; may be none.
    static BattleActorExport* GetOriginalGate(BattleTeamType battleTeamType, int index);
    static LogicVector3 GetBuildingDir(BattleTeamType battleTeamType);

    /// Adds the files of a folder and of those in it whose names match, such as "*.xml", from
    /// "Assets" on.
    static void GetFiles(const std::string& directory, std::string_view pattern,
                         std::vector<std::string>& fileList);
};
