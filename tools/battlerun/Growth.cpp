/*
 * Translates a player's progress between text and the record of a battle. ReadGrowth cuts one
 * section out of a file, and ApplyGrowth writes such a section into a record line by line. The
 * names allowed in the text are those in FieldsOf, which ties each to the numbers it fills.
 */
#include "battlerun/Growth.h"

#include <algorithm>
#include <span>
#include <sstream>
#include <vector>

#include "battle/protocol/BattleCreation.h"
#include "engine_core/Files.h"
#include "foundation/LogUtils.h"

namespace {

// The span points into the record itself, so writing to it changes the record, which must outlive
// the field.
struct Field {
    std::string_view name;
    std::span<int> numbers;
};

std::vector<Field> FieldsOf(BattleCreateParams& record) {
    // The player's team is the first with a wall; the record must contain one.
    BattleTeamCreateParams* keeper = std::begin(record.astTeamStateParams);
    while (!keeper->stWallParams.iResID) ++keeper;
    BattleSceneParams& scene = record.stSceneParams;
    auto& coat = keeper->stHeroParams.stMainHero;
    return {
        {"level", {&keeper->iPlayerLevel, 1}},
        {"gear", scene.InitEquipIDs},
        {"gems", scene.InitGemAttrs},
        {"relics", scene.InitHalidomIDs},
        {"finds", scene.InitCollectionIDs},
        {"find-levels", scene.InitCollectionLvs},
        {"find-stars", scene.InitCollectionStars},
        {"skills", scene.ChoseSkillIDs},  // a battle begins with the first
        {"coat", {&coat.iSkinID, 1}},
        {"coat-star", {&coat.iSkinStarLv, 1}},
        {"coat-level", {&keeper->stHeroParams.astUnLockHeros[0].iSkinLv, 1}},
        {"wall-level", {&keeper->stWallParams.iLv, 1}},
        {"wall-skills", keeper->stWallParams.iCarrySkill},
    };
}

bool Fill(const std::vector<Field>& fields, const std::string& line) {
    std::istringstream words(line.substr(0, line.find('#')));
    std::string name;
    if (!(words >> name)) return true;
    const auto field = std::ranges::find(fields, name, &Field::name);
    if (field == fields.end()) return false;
    // Clearing first means that a short line leaves zeros behind: "gear 8004 8104" empties all
    // further slots.
    std::ranges::fill(field->numbers, 0);
    auto next = field->numbers.begin();
    for (int number = 0; words >> number; *next++ = number)
        if (next == field->numbers.end()) return false;
    // Reading stops at the end of the line or at something that is no number, as in "level 4x";
    // only the former is valid.
    return words.eof();
}

}  // namespace

bool ApplyGrowth(BattleCreateParams& record, std::string_view growth) {
    const std::vector<Field> fields = FieldsOf(record);
    std::istringstream lines{std::string(growth)};
    for (std::string line; std::getline(lines, line);) {
        if (Fill(fields, line)) continue;
        LogUtils::LogError("Invalid progress: {0}", line);
        // Lines before the invalid one have already changed the record.
        return false;
    }
    record.stSceneParams.iInitSkillID = record.stSceneParams.ChoseSkillIDs[0];
    return true;
}

std::optional<std::string> ReadGrowth(const std::string& file, std::string_view heading) {
    std::istringstream lines(engine::Files::Read(file).value_or(""));
    std::optional<std::string> growth;
    for (std::string line; std::getline(lines, line);) {
        if (line.ends_with('\r')) line.pop_back();
        const bool isHeading = line.starts_with("day ") || line.starts_with("night ");
        // Tested before the heading is compared, so the wanted heading does not end its own
        // section. An empty section gives an empty text rather than none.
        if (isHeading && growth) break;
        if (line == heading) growth.emplace();
        if (!isHeading && growth) *growth += line + "\n";
    }
    return growth;
}
