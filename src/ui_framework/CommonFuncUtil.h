#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "battle/Fwd.h"
#include "engine_core/Clock.h"
#include "engine_core/Vector.h"
#include "ui_framework/UIWindowName.h"

namespace engine {
class Object;
class Text;
}  // namespace engine

/// Where a season reward comes from.
enum class SeasonReward : int32_t {
    S1_1V1 = 1,
    S9_1V1 = 9,
    S10_1V1 = 10,
    S12_2V2 = 24,  // 1 to 24 are the modes of the seasons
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

/// Helpers shared by many screens and tools.
class CommonFuncUtil {
  public:
    /// Prevents a line break between the words on both sides.
    static constexpr std::string_view Non_BreakingSpace = "\u00A0";

    // --- numbers and durations, in seconds ---
    /// Shortens an amount: "9999", then "1.2万" or, in English, "12.3K".
    static std::string ToStringW(int64_t num);
    /// "999", "1.5K", "1.234K".
    static std::string ToStringK(int num);
    /// Turns "1500" into "1K". Smaller numbers and other texts are unchanged.
    static std::string ToStringK(const std::string& numStr);
    static void CaculateTime(int time, int& day, int& hour, int& minite, int& seconds);
    static std::string ShowTime(int64_t value);  // 01:02:05, 100:00:00; empty below 1
    /// The two largest units in words, such as days and hours; empty below 1.
    static std::string ShowTimeIncludeDay(int64_t value);
    /// Converts a cooldown from ms to seconds: whole seconds above one, tenths below.
    static float AdujustCDTime(float cost);
    static std::string ConvertString2(int num);  // in base 2
    static int GetValInBinaryByIndex(int val, int index);
    /// Puts `spaceNum` spaces, each as wide as a Chinese character, before the text.
    static std::string AddSpaceBeforeString(std::string_view str, int spaceNum);

    // --- names and pictures; empty for unknown values ---
    static std::string GetCardPathByQuality(CardQualityType quality);
    static std::string GetSkillDescType(SkillDescType) { return {}; }
    static std::string GetSeasonRewardBySeasonType(SeasonReward seasonType);
    static std::string GetPlayerStateDes(int state);
    static std::string GetEquipPartDesc(DropItemSubType dropItemSub);
    static std::string GetSkillElementType(SkillElementType skillElementType);

    // --- the calendar ---
    /// Seconds from 1970 to a date in UTC, such as "2024-05-06 07:08:09"; 0 for an invalid date.
    static int64_t ConvertTime(const std::string& strTime);
    // These two use the device's time zone.
    static engine::DateTime ChangeUnixTimestampToDateTime(int64_t timestamp);
    static int64_t ChangeDateTimeToUnixTimestamp(const engine::DateTime& dt);
    static int CaculateWeekDay(int y, int m, int d);  // 0: Sunday
    /// The week of the year. Weeks begin on Monday; week 1 contains 1 January.
    static int GetWeek(const engine::DateTime& dt);

    // --- drawing order on a canvas; null objects are ignored ---
    static void SetEffectOrderLayer(engine::Object* effectGo, int orderLayer);
    static void AddCanvasForObj(engine::Object* obj, UICanvasLayer orderLayer, int detailLayer);
    static void RemoveCanvasForObj(engine::Object* obj, UICanvasLayer originLayer);
    static void DirectRemoveCanvasForObj(engine::Object* obj);

    // --- cameras; the zero vector when a ray hits nothing ---
    static engine::Vec3 MakeWorldPos(engine::Vec2 eventPosition);
    static engine::Vec3 MakeWorldPos(engine::Vec2 eventPosition, uint32_t layer);
    static engine::Vec3 MakeWorldPosByViewPortPos(engine::Vec2 viewPortPos, uint32_t layer);
    static engine::Vec2 GetScreenPosFromWorldPos(engine::Vec3 worldPos);

    /// Moves `node`, a centred child of `window`, so that the `box` in it stands to the right of a
    /// world point and `above` units over it, but stays inside the window.
    static void PositionBeside(engine::Object& window, engine::Object& node, engine::Object& box,
                               engine::Vec2 worldPos, float above = 0);

    // --- texts on a canvas ---
    /// The middle of a character, relative to the text's pivot.
    static engine::Vec3 CalculateCharPos(engine::Text* targetText, int targetCharIndex);
    static float CalculateLengthOfStr(std::string_view str, const engine::Text* text);

    // --- shapes ---
    /// Lower left, upper left, upper right, lower right.
    using Corners = std::array<engine::Vec3, 4>;
    /// True when the point is strictly inside.
    static bool CheckPointInView(const Corners& viewportPoints, engine::Vec3 point);
    /// Finds the corners of the overlap that lie on an edge of `rect1` and are none of its corners:
    /// always two points, zero where there are fewer. False, and no points, without an overlap.
    static bool GetIntersectionPoint(const Corners& rect1, const Corners& rect2,
                                     std::vector<engine::Vec3>& intersects);
    /// Calculates by how many degrees to rotate and how far to stretch a line of length
    /// `standardSize` so that it reaches from `start` to `end`.
    static void GetLineEffectIndicatorDir(engine::Vec3 start, engine::Vec3 end, float standardSize,
                                          float& angle, float& scaleX);
    /// Returns false when the line is parallel to the plane. `lineVec` must have length 1.
    static bool LinePlaneIntersection(engine::Vec3& intersection, engine::Vec3 linePoint,
                                      engine::Vec3 lineVec, engine::Vec3 planeNormal,
                                      engine::Vec3 planePoint);
    static engine::Vec3 SetVectorLength(engine::Vec3 vector, float size);
    /// True when the line between two points crosses the circle. Both lie on the ground.
    static bool LineInterCircle(engine::Vec3 ptStart, engine::Vec3 ptEnd, engine::Vec3 ptCenter,
                                float Radius);
    static float GetDistanceSqrPointToPoint(engine::Vec3 point1, engine::Vec3 point2);

    // --- the running battle ---
    /// Where a dragged tower stands: it follows the finger in steps of at least five cells.
    static LogicVector3 GetBuildTowerPos(const LogicVector3& oldLogicPos,
                                         const LogicVector3& newLogicPos);
    /// Returns a gold mine that no team holds, or null.
    static BattleActorExport* GetNeturalGoldMine(int index);
    /// Returns a gate of the team that has not been captured yet, or null.
    static BattleActorExport* GetOriginalGate(BattleTeamType battleTeamType, int index);
    static LogicVector3 GetBuildingDir(BattleTeamType battleTeamType);

    /// Adds all files below a folder whose names match a pattern, such as "*.xml". Their paths
    /// begin at "Assets".
    static void GetFiles(const std::string& directory, std::string_view pattern,
                         std::vector<std::string>& fileList);
};
