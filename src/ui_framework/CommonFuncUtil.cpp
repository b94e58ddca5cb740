/*
 * Collects stateless helpers for the user interface: number and time texts, language lookups,
 * calendar sums, drawing orders, camera conversions, plane geometry, battle queries and file
 * lists. The functions keep no data of their own, but many read shared objects such as UIManager
 * and BattleExport. Missing cameras, battles or objects mostly give a zero, empty or null result
 * instead of an error. Calendar functions share SecondsOf(), canvas functions share SetOrder(),
 * and rays into the world go through FindHitPoint().
 */
#include "ui_framework/CommonFuncUtil.h"

#include <fnmatch.h>

#include <algorithm>
#include <bitset>
#include <chrono>
#include <cmath>
#include <iomanip>
#include <sstream>

#include "battle/core/export/BattleActorGateExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleGodMineExport.h"
#include "battle/map/PopulationTypes.h"
#include "codec/ResourceMgrExport.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/MeshBuilder.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/device/Rays.h"
#include "engine/drawing/ParticleRenderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine/window/Fonts.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "engine_core/Utf8.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/SkillTypes.h"
#include "tables/growth/GiftBags.h"
#include "texts/General.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/texts/UITimeUtils.h"

using engine::Vec3;

namespace {

// Each canvas layer owns a block of 100 sorting orders. Layer 3 with detail 5 gets 305; a detail
// outside 0 to 99 would land in the block of another layer.
constexpr int kThousand = 1000, kOrdersPerLayer = 100;

std::string TextOf(int key) {
    // Key 0 stands for "no text", which lets the key tables below leave an entry blank.
    return key ? UIManager::Instance()->GetLanguageByKey(key) : "";
}

/// Returns the seconds from 1970 to a date and time, ignoring time zones.
int64_t SecondsOf(const engine::DateTime& time) {
    const std::chrono::year_month_day date{std::chrono::year(time.year),
                                           std::chrono::month(static_cast<unsigned>(time.month)),
                                           std::chrono::day(static_cast<unsigned>(time.day))};
    constexpr int64_t kDay = 86400, kHour = 3600, kMinute = 60;
    // A day beyond the end of its month runs on into the next month. ConvertTime() relies on this
    // to detect such days.
    return std::chrono::sys_days(date).time_since_epoch().count() * kDay + time.hour * kHour +
           time.minute * kMinute + time.second;
}

void SetOrder(engine::Canvas& canvas, UICanvasLayer layer, int detail) {
    canvas.overrideSorting = true;
    canvas.SetSortingOrder(static_cast<int>(layer) * kOrdersPerLayer + detail);
}

Vec3 FindHitPoint(const engine::Camera* camera, Vec3 screen, uint32_t layers) {
    if (!camera) return {};
    const auto hit = engine::CastRay(camera->ScreenToRay(screen), camera->farPlane, layers);
    // A ray that hits nothing gives the zero vector, just like a missing camera, so callers can't
    // tell these cases from a hit at the origin.
    return hit ? hit->point : Vec3();
}

const engine::Camera* CameraOfBattle() {
    return UIManager::battleCamera;
}

}  // namespace

// --- numbers and durations ---

std::string CommonFuncUtil::ToStringW(int64_t num) {
    // Negative numbers also leave here, so they are never shortened.
    if (num < 10000) return std::to_string(num);
    const auto amount = static_cast<float>(num);
    // Other languages count in units of ten thousand: 12345 becomes "1.2万", where English gets
    // "12.3K".
    if (ResourceMgrExport::Instance().GetLanguage() != LanguageDefine::ENGLISH)
        return engine::Format("{0:N1}万", amount / 10000);
    constexpr int kMillion = kThousand * kThousand;
    constexpr int kRoundedUp = 50;  // closer to a million the text would be "1,000.0K"
    return num < kMillion - kRoundedUp ? engine::Format("{0:N1}K", amount / kThousand)
                                       : engine::Format("{0:N1}M", amount / kMillion);
}

std::string CommonFuncUtil::ToStringK(int num) {
    if (num < kThousand) return std::to_string(num);
    // Divides as a float and so keeps the fraction: 1500 becomes "1.5K". The overload for strings
    // divides whole numbers and gives "1K".
    return engine::Format("{0}K", static_cast<float>(num) / kThousand);
}

std::string CommonFuncUtil::ToStringK(const std::string& numStr) {
    const auto number = engine::ParseInt(numStr);
    // Text that is not a number comes back unchanged.
    if (!number) return numStr;
    if (*number < kThousand) return std::to_string(*number);
    return std::to_string(*number / kThousand) + "K";
}

void CommonFuncUtil::CaculateTime(int time, int& day, int& hour, int& minite, int& seconds) {
    UITimeUtils::GetTime(time, day, hour, minite, seconds);
}

std::string CommonFuncUtil::ShowTime(int64_t value) {
    if (value < 1) return "";
    // Hours are not wrapped at a day: 90061 seconds read "25:01:01".
    return engine::Format("{0:D2}:{1:D2}:{2:D2}", value / 3600, value % 3600 / 60, value % 60);
}

std::string CommonFuncUtil::ShowTimeIncludeDay(int64_t value) {
    if (value < 1) return "";
    const auto write = [](int key, int64_t number) {
        return UIManager::Instance()->GetLanguageByKey(key, number);
    };
    using namespace Texts;
    const int64_t days = value / 86400, hours = value / 3600 % 24, minutes = value % 3600 / 60;
    // At most two neighbouring units are written, and a second unit of zero is dropped. One day
    // and five minutes therefore shows the day alone, as the hours are zero.
    if (days > 0) return write(Days, days) + (hours > 0 ? write(Hours, hours) : "");
    if (hours > 0) return write(Hours, hours) + (minutes > 0 ? write(Minutes, minutes) : "");
    // Seconds are written even when zero, so 120 gives two minutes and zero seconds.
    return (minutes > 0 ? write(Minutes, minutes) : "") + write(Seconds, value % 60);
}

float CommonFuncUtil::AdujustCDTime(float cost) {
    const int truncated = static_cast<int>(cost);
    // Both branches cut off and never round up. Above 1000 only whole thousands remain, so 2700
    // gives 2; up to 1000 one decimal is kept, so 950 gives 0.9.
    return cost > kThousand ? static_cast<float>(truncated / kThousand)
                            : static_cast<float>(truncated / 100) / 10;
}

std::string CommonFuncUtil::ConvertString2(int num) {
    const std::string digits = std::bitset<32>(static_cast<uint32_t>(num)).to_string();
    // Drops the leading zeros, so 5 gives "101". For 0 no '1' is found, and the limit keeps the
    // last digit, giving "0". Negative numbers show all 32 digits of their two's complement.
    return digits.substr(std::min(digits.find('1'), digits.size() - 1));
}

int CommonFuncUtil::GetValInBinaryByIndex(int val, int index) {
    // The mask keeps the shift within 0 to 31, since a shift by 32 or more is undefined; index 33
    // reads bit 1. The unsigned cast makes negative values shift in zeros.
    return static_cast<int>(static_cast<uint32_t>(val) >> (index & 31) & 1);
}

std::string CommonFuncUtil::AddSpaceBeforeString(std::string_view str, int spaceNum) {
    std::string text;
    // This is the ideographic space, as wide as a Chinese character. A count of zero or less adds
    // nothing.
    for (int i = 0; i < spaceNum; ++i) text += "\u3000";
    return text.append(str);
}

// --- names and pictures ---

std::string CommonFuncUtil::GetCardPathByQuality(CardQualityType quality) {
    const std::string folder = "UITexture/systemtexture/Item/";
    switch (quality) {
        case CardQualityType::CARDQUALITYTYPE_WHITE:
            return folder + "T_ICON_Card01_S";
        case CardQualityType::CARDQUALITYTYPE_BLUE:
            return folder + "T_ICON_Card02_S";
        case CardQualityType::CARDQUALITYTYPE_PURPLE:
            return folder + "T_ICON_Card_S";
        case CardQualityType::CARDQUALITYTYPE_ORANGE:
            return folder + "T_ICON_Card03_S";
        default:
            return "";
    }
}

std::string CommonFuncUtil::GetSeasonRewardBySeasonType(SeasonReward seasonType) {
    using enum SeasonReward;
    // Tested before the season range, so that its own text wins over the shared one.
    if (seasonType == S9_1V1) return TextOf(5098);
    if (seasonType >= S1_1V1 && seasonType <= S12_2V2) return TextOf(81006);
    // The entries follow the order of the enum from First_Recharge to RACE_TASK_UNLOCK, so the
    // third one, 80049, belongs to First_Recharge + 2. A value added between these two needs a key
    // at the same place.
    constexpr int kKeys[] = {1052, 1013, 80049, 1030, 1031, 94042, 98341};
    const int other = static_cast<int>(seasonType) - static_cast<int>(First_Recharge);
    return other >= 0 && seasonType <= RACE_TASK_UNLOCK ? TextOf(kKeys[other]) : "";
}

std::string CommonFuncUtil::GetPlayerStateDes(int state) {
    constexpr int kOffline = 20312, kInTeam = 20320, kOthers = 20322;
    // States 0 to 6 have consecutive keys right after the offline one: state 2 gives 20315. States
    // not named in this function fall back to the offline text.
    if (state >= 0 && state <= 6) return TextOf(kOffline + 1 + state);
    if (state == 7 || state == 11) return TextOf(kInTeam);
    return TextOf(state == 9 ? kOthers : kOffline);
}

std::string CommonFuncUtil::GetEquipPartDesc(DropItemSubType dropItemSub) {
    constexpr int kWeapon = 100002;
    const int part = static_cast<int>(dropItemSub) - 1;
    // Relies on the parts being numbered without gaps from 1 up to the ring, in the order of their
    // keys: part 3 gives 100004.
    return part >= 0 && dropItemSub <= DropItemSubType::DROP_EQUIP_RING ? TextOf(kWeapon + part)
                                                                        : "";
}

std::string CommonFuncUtil::GetSkillElementType(SkillElementType skillElementType) {
    constexpr int kKeys[] = {0,      100457, 100464, 100461, 100462,
                             100463, 100458, 100459, 100460, 100456};
    // A negative value turns into a huge unsigned one, so the single comparison below rejects both
    // ends. Element 0 is within the table, but its key 0 yields an empty text.
    const auto element = static_cast<size_t>(skillElementType);
    return element < std::size(kKeys) ? TextOf(kKeys[element]) : "";
}

// --- the calendar ---

int64_t CommonFuncUtil::ConvertTime(const std::string& strTime) {
    std::string text = strTime;
    // Brings the accepted spellings to one form, so "2024/05/01T10:30" is read as "2024-05-01
    // 10:30".
    std::ranges::replace(text, '/', '-');
    std::ranges::replace(text, 'T', ' ');
    for (const char* form : {"%Y-%m-%d %H:%M:%S", "%Y-%m-%d %H:%M", "%Y-%m-%d"}) {
        // Each form starts with empty parts and a new stream, because a failed attempt leaves both
        // changed. Parts that a form lacks stay zero, so a bare date means midnight.
        std::tm parts{};
        std::istringstream stream(text);
        stream >> std::get_time(&parts, form);
        // The form must use up the whole text apart from trailing spaces. Otherwise the bare date
        // form would accept any text that begins with a date and drop the time.
        if (stream.fail() || !(stream >> std::ws).eof()) continue;
        // std::tm counts years from 1900 and months from 0.
        const engine::DateTime time{parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday,
                                    parts.tm_hour,        parts.tm_min,     parts.tm_sec};
        const int64_t seconds = SecondsOf(time);
        // Reject days that the month does not have: 30 February would become 2 March.
        const std::chrono::year_month_day date(std::chrono::floor<std::chrono::days>(
            std::chrono::sys_seconds(std::chrono::seconds(seconds))));
        if (static_cast<unsigned>(date.day()) == static_cast<unsigned>(time.day)) return seconds;
    }
    LogUtils::LogError("CommonFuncUtil:ConvertTime,TimeFormateisWrong!strTime={0}", strTime);
    // Failure shares its value with midnight on 1 January 1970; only the log tells them apart.
    return 0;
}

engine::DateTime CommonFuncUtil::ChangeUnixTimestampToDateTime(int64_t timestamp) {
    return UITimeUtils::ConvertIntToDateTime(timestamp);
}

int64_t CommonFuncUtil::ChangeDateTimeToUnixTimestamp(const engine::DateTime& dt) {
    // The local reading of timestamp 0 shows the offset of the time zone. Eight hours ahead it is
    // 08:00, or 28800 seconds, which are taken off; west of Greenwich the value is negative and
    // the difference grows.
    return SecondsOf(dt) - SecondsOf(engine::Clock::ToLocal(0));
}

int CommonFuncUtil::CaculateWeekDay(int y, int m, int d) {
    constexpr int kDay = 86400, kThursday = 4;  // 1 January 1970 was a Thursday
    const int64_t days = SecondsOf({y, m, d}) / kDay;
    // Sunday is 0. Dates before 1970 have negative day counts, whose remainder can be negative
    // too; adding 7 corrects that. For 27 December 1969, day -5, the remainder is -1 and the
    // result 6, a Saturday.
    return static_cast<int>(((days + kThursday) % 7 + 7) % 7);
}

int CommonFuncUtil::GetWeek(const engine::DateTime& dt) {
    constexpr double kDay = 86400;
    const int weekday = CaculateWeekDay(dt.year, 1, 1);
    const double seconds = static_cast<double>(SecondsOf(dt) - SecondsOf({dt.year, 1, 1}));
    const int days = static_cast<int>(std::round(seconds / kDay));
    // Weeks begin on Monday and week 1 holds 1 January, however short it is. In 2024, which began
    // on a Monday, 7 January gives (6 + 1 - 7 + 6) / 7 + 1 = 1 and 8 January gives 2. A year that
    // begins on Sunday has a first week of one day.
    return ((weekday == 0 ? days : days + weekday - 7) + 6) / 7 + 1;
}

// --- drawing order ---

void CommonFuncUtil::SetEffectOrderLayer(engine::Object* effectGo, int orderLayer) {
    if (!effectGo) return;
    int order = orderLayer * kOrdersPerLayer;
    // Each renderer gets an order of its own, which fixes how they overlap: in layer 3 they get
    // 300, 301 and so on. More than 100 of them would reach into the next layer's block.
    for (auto* particles : effectGo->GetAllInChildren<engine::ParticleRenderer>(true))
        particles->SetSortingOrder(order++);
    effectGo->SetLayerRecursively(engine::LayerByName("UI"));
}

void CommonFuncUtil::AddCanvasForObj(engine::Object* obj, UICanvasLayer orderLayer,
                                     int detailLayer) {
    if (!obj) return;
    // A canvas left by an earlier call is used again, as RemoveCanvasForObj() keeps the component.
    // It is switched on in case something has disabled it.
    if (auto* canvas = obj->Get<engine::Canvas>()) {
        SetOrder(*canvas, orderLayer, detailLayer);
        canvas->SetOn(true);
        if (auto* raycaster = obj->Get<engine::InputRaycaster>()) raycaster->SetOn(true);
    } else {
        SetOrder(*obj->Add<engine::Canvas>(), orderLayer, detailLayer);
        obj->Add<engine::InputRaycaster>();
    }
}

void CommonFuncUtil::RemoveCanvasForObj(engine::Object* obj, UICanvasLayer originLayer) {
    auto* canvas = obj ? obj->Get<engine::Canvas>() : nullptr;
    if (!canvas) return;
    // The canvas stays on the object and merely stops overriding the order of its parents.
    canvas->overrideSorting = false;
    // Only a hidden object of the main menu layer also goes back to the base order of that layer,
    // which drops its former detail.
    if (originLayer == UICanvasLayer::Mainmenu && !obj->IsActive())
        canvas->SetSortingOrder(static_cast<int>(UICanvasLayer::Mainmenu) * kOrdersPerLayer);
}

void CommonFuncUtil::DirectRemoveCanvasForObj(engine::Object* obj) {
    if (auto* canvas = obj ? obj->Get<engine::Canvas>() : nullptr) canvas->overrideSorting = false;
}

// --- cameras ---

Vec3 CommonFuncUtil::MakeWorldPos(engine::Vec2 eventPosition) {
    return MakeWorldPos(eventPosition, engine::kDefaultRayLayers);
}

Vec3 CommonFuncUtil::MakeWorldPos(engine::Vec2 eventPosition, uint32_t layer) {
    return FindHitPoint(CameraOfBattle(), eventPosition, layer);
}

Vec3 CommonFuncUtil::MakeWorldPosByViewPortPos(engine::Vec2 viewPortPos, uint32_t layer) {
    const engine::Camera* camera = CameraOfBattle();
    if (!camera) return {};
    const engine::Vec2 pixels = camera->PixelSize();
    // Viewport positions are fractions of the picture, while the ray needs pixels: (0.5, 0.5) on
    // 1920 by 1080 becomes (960, 540).
    return FindHitPoint(camera, Vec3(viewPortPos.x * pixels.x, viewPortPos.y * pixels.y), layer);
}

engine::Vec2 CommonFuncUtil::GetScreenPosFromWorldPos(Vec3 worldPos) {
    // This is the camera of the UI manager, not the battle camera that the MakeWorldPos functions
    // use, so the two directions are not inverses of each other.
    const engine::Camera* camera = UIManager::Instance()->GetCamera();
    return camera ? engine::Vec2(camera->WorldToScreen(worldPos)) : engine::Vec2();
}

void CommonFuncUtil::PositionBeside(engine::Object& window, engine::Object& node,
                                    engine::Object& box, engine::Vec2 worldPos, float above) {
    const engine::Camera* camera = UIManager::Instance()->GetCamera();
    // The UI manager must have a camera by now.
    const engine::Vec3 screen = camera->WorldToScreen({worldPos.x, worldPos.y, 0});
    const auto point = window.Box()->ScreenToLocal({screen.x, screen.y}, camera);
    if (!point) return;
    // The room is how far the centre of the box may move from the centre of the window without
    // crossing its edge. A window 1000 wide and a box 200 wide leave 400 to either side.
    const engine::Vec2 half = box.Box()->Size() / 2, room = window.Box()->Size() / 2 - half;
    const auto clampTo = [](float value, float max) {
        // A box larger than the window has negative room. Raising it to 0 centres the box and
        // keeps the lower limit from exceeding the upper one, which std::clamp does not allow.
        return std::clamp(value, -std::max(max, 0.0f), std::max(max, 0.0f));
    };
    // Adding half the size puts the box to the upper right of the point, raised further by
    // "above". With the sizes from before, a point at x = 350 asks for 450 and gets 400.
    node.SetLocalPosition(
        {clampTo(point->x + half.x, room.x), clampTo(point->y + half.y + above, room.y), 0});
}

// --- texts on a canvas ---

Vec3 CommonFuncUtil::CalculateCharPos(engine::Text* targetText, int targetCharIndex) {
    if (!targetText || targetCharIndex < 0) return {};
    engine::MeshBuilder mesh;
    targetText->BuildMesh(mesh);
    // The mesh is taken to hold four vertices per character, so character 2 uses vertices 8 to 11.
    // Their average is its centre.
    const size_t first = static_cast<size_t>(targetCharIndex) * 4;
    if (first + 4 > mesh.vertices.size()) return {};
    Vec3 sum;
    for (size_t i = first; i < first + 4; ++i) sum += mesh.vertices[i].position;
    return sum / 4;
}

float CommonFuncUtil::CalculateLengthOfStr(std::string_view str, const engine::Text* text) {
    if (!text) return 0;
    const auto font = text->GetFont();
    float length = 0;
    // NextCharacter() moves "at" past the character it reads, which may be several bytes long; the
    // loop has no other step.
    for (size_t at = 0; at < str.size();)
        length += font->Advance(engine::NextCharacter(str, at), false) * text->FontSize();
    return length;
}

// --- shapes ---

bool CommonFuncUtil::CheckPointInView(const Corners& viewportPoints, Vec3 point) {
    // The corners run clockwise from the bottom left, and callers must keep this order. For
    // slanted sides the inner one of the two x or y values counts. Points on an edge are outside.
    const auto& [bottomLeft, topLeft, topRight, bottomRight] = viewportPoints;
    return point.x > std::max(bottomLeft.x, topLeft.x) &&
           point.x < std::min(topRight.x, bottomRight.x) &&
           point.y > std::max(bottomLeft.y, bottomRight.y) &&
           point.y < std::min(topLeft.y, topRight.y);
}

bool CommonFuncUtil::GetIntersectionPoint(const Corners& rect1, const Corners& rect2,
                                          std::vector<Vec3>& intersects) {
    constexpr size_t kMaxPoints = 2;
    intersects.clear();
    const float left = std::max(rect1[1].x, rect2[1].x), right = std::min(rect1[2].x, rect2[2].x);
    const float bottom = std::max(rect1[0].y, rect2[0].y), top = std::min(rect1[2].y, rect2[2].y);
    // Rectangles that merely touch do not overlap; the list then stays empty.
    if (left >= right || bottom >= top) return false;
    for (const Vec3 corner :
         {Vec3(left, top), Vec3(left, bottom), Vec3(right, top), Vec3(right, bottom)}) {
        const bool isOfFirst = std::ranges::any_of(
            rect1, [&](Vec3 vertex) { return vertex.x == corner.x && vertex.y == corner.y; });
        // Keeps the corners of the overlap that lie on an edge of the first rectangle but are none
        // of its vertices. For squares from (0, 0) to (4, 4) and from (2, 2) to (6, 6) these are
        // (2, 4) and (4, 2).
        if (!isOfFirst && !CheckPointInView(rect1, corner) && intersects.size() < kMaxPoints)
            intersects.push_back(corner);
    }
    // Callers always get two points after a true result; absent ones are filled with zero vectors.
    intersects.resize(kMaxPoints);
    return true;
}

void CommonFuncUtil::GetLineEffectIndicatorDir(Vec3 start, Vec3 end, float standardSize,
                                               float& angle, float& scaleX) {
    constexpr float kMinLength = 0.0001f;
    const Vec3 offset = end - start;
    // The tiny length for equal points avoids a division by zero.
    const float length = offset.Length() == 0 ? kMinLength : offset.Length();
    angle = std::acos(offset.x / length) * engine::kRadiansToDegrees;
    // The arc cosine gives 0 to 180 degrees and can't tell up from down, so the sign comes from y.
    // A line straight up gets -90, one straight down 90.
    if (start.y <= end.y) angle = -angle;
    scaleX = length / standardSize;
}

bool CommonFuncUtil::LinePlaneIntersection(Vec3& intersection, Vec3 linePoint, Vec3 lineVec,
                                           Vec3 planeNormal, Vec3 planePoint) {
    intersection = {};
    const float slope = Dot(lineVec, planeNormal);
    // The line runs parallel to the plane. That includes a line within it, and the intersection
    // stays zero.
    if (slope == 0) return false;
    intersection = linePoint +
                   engine::Normalized(lineVec) * (Dot(planePoint - linePoint, planeNormal) / slope);
    return true;
}

Vec3 CommonFuncUtil::SetVectorLength(Vec3 vector, float size) {
    return engine::Normalized(vector) * size;
}

bool CommonFuncUtil::LineInterCircle(Vec3 ptStart, Vec3 ptEnd, Vec3 ptCenter, float Radius) {
    constexpr float kMargin = 0.00001f;
    // Works on the ground, in x and z, with the start as origin. The ends must differ, since the
    // direction is divided by the length.
    const engine::Vec2 line(ptEnd.x - ptStart.x, ptEnd.z - ptStart.z);
    const engine::Vec2 centre(ptCenter.x - ptStart.x, ptCenter.z - ptStart.z);
    const float length = line.Length(), along = Dot(centre, line / length);
    // By Pythagoras this is the square of half the chord that the circle cuts from the endless
    // line; a negative value means a miss. A line from (0, 0) to (10, 0) and a circle of radius 5
    // around (5, 3) give 25 - 34 + 25 = 16, so the crossings lie at 5 - 4 = 1 and 5 + 4 = 9.
    const float square = Radius * Radius - centre.SquaredLength() + along * along;
    if (square < 0) return false;
    const auto isOnLine = [length](float at) { return at > -kMargin && at < length + kMargin; };
    // One crossing between the ends is enough. A line wholly inside the circle meets no border and
    // gives false.
    return isOnLine(along - std::sqrt(square)) || isOnLine(along + std::sqrt(square));
}

float CommonFuncUtil::GetDistanceSqrPointToPoint(Vec3 point1, Vec3 point2) {
    // Ignores the height. The result is squared, so compare it with a squared range.
    return engine::Vec2(point1.x - point2.x, point1.z - point2.z).SquaredLength();
}

// --- the running battle ---

LogicVector3 CommonFuncUtil::GetBuildTowerPos(const LogicVector3& oldLogicPos,
                                              const LogicVector3& newLogicPos) {
    const BattleExport* battle = BattleExport::GetInstance();
    // The tower keeps its place until the new one is five cells away in x or z; with cells of 200
    // a move of 900 changes nothing. Without a battle the step is 0, which any move satisfies, so
    // the new place is returned.
    const int step = battle ? 5 * battle->GetFormationCellSize() : 0;
    const bool isFar = MathUtils::Abs(newLogicPos.x - oldLogicPos.x) >= step ||
                       MathUtils::Abs(newLogicPos.z - oldLogicPos.z) >= step;
    return isFar ? newLogicPos : oldLogicPos;
}

BattleActorExport* CommonFuncUtil::GetNeturalGoldMine(int index) {
    const BattleExport* battle = BattleExport::GetInstance();
    const BattleGodMineExport* mines = battle ? battle->GetBattleGodMineExport() : nullptr;
    if (!mines) return nullptr;
    for (const GoldMineRunConfigExport& mine : mines->GetGoldMineRunConfigList()) {
        const bool isNeutral = mine.captureState == GoldMineState::egmsWaitCapture ||
                               mine.captureState == GoldMineState::egmsMonsterOwn;
        // The index is the one stored in the entry, not its position in the list.
        if (isNeutral && mine.whiteGoldMineActor && mine.index == index)
            return mine.whiteGoldMineActor;
    }
    return nullptr;
}

BattleActorExport* CommonFuncUtil::GetOriginalGate(BattleTeamType battleTeamType, int index) {
    const BattleExport* battle = BattleExport::GetInstance();
    const BattleActorGateExport* gates = battle ? battle->GetBattleActorGateExport() : nullptr;
    if (!gates) return nullptr;
    for (const GateRunConfigExport& gate : gates->GetGateRunConfigList(battleTeamType))
        if (gate.captureState == GateState::egmsWaitCapture && gate.teamGateActor &&
            gate.index == index)
            return gate.teamGateActor;
    return nullptr;
}

LogicVector3 CommonFuncUtil::GetBuildingDir(BattleTeamType battleTeamType) {
    constexpr int kBlueAngle = 1350000, kRedAngle = -450000;
    if (battleTeamType == BattleTeamType::BLUE) return MathUtils::AngleD4ToDir(kBlueAngle);
    if (battleTeamType == BattleTeamType::RED) return MathUtils::AngleD4ToDir(kRedAngle);
    return LogicVector3::forward;
}

// --- files ---

void CommonFuncUtil::GetFiles(const std::string& directory, std::string_view pattern,
                              std::vector<std::string>& fileList) {
    constexpr std::string_view kRoot = "Assets";
    // Results are added to the list, which is never cleared, so the caller decides what it holds
    // at the start.
    if (engine::Trim(pattern).empty()) return;
    for (const std::string& name : engine::Files::List(directory)) {
        // The pattern is compared with the bare name, not the path. It is copied into a string
        // because a string_view need not end in the zero that fnmatch() needs.
        if (fnmatch(std::string(pattern).c_str(), name.c_str(), 0) != 0) continue;
        std::string path = directory + "/" + name;
        std::ranges::replace(path, '\\', '/');
        // Shortens the path to begin at "Assets": "C:/Game/Assets/UI/a.png" becomes
        // "Assets/UI/a.png". If the word does not occur again, the inner find gives npos and the
        // rest is kept whole. Paths without it stay complete.
        if (const size_t at = path.find(kRoot); at != path.npos)
            path = path.substr(at, path.find(kRoot, at + kRoot.size()) - at);
        fileList.push_back(std::move(path));
    }
    // Subfolders follow after the files of their parent, with the same pattern.
    for (const std::string& name : engine::Files::ListFolders(directory))
        GetFiles(directory + "/" + name, pattern, fileList);
}
