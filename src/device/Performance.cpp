/*
 * Turns the GPU's name into a speed rank. The name is put in lower case, the first matching word
 * of a table selects the GPU family, and the number after that word is taken as the model. With
 * the game's tables at hand, the rank comes from their rows for the family; without them, it comes
 * from built-in lists and a few special rules. getRank() chooses between the two and keeps only a
 * result that came from the tables.
 */
#include "device/Performance.h"

#include <algorithm>
#include <span>

#include "engine/device/Application.h"
#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "tables/GameDataMgr.h"
#include "tables/lobby/Devices.h"

using engine::Lowered;

namespace {

constexpr int kBestRank = 10000;

/// A GPU model and its fill rate. The order matters: see EstimateVersion().
struct Version {
    int version, fillRate;
};
// 6300 is not listed, but 6200 is followed by 6430, so it gets the 4000 of 6200. 8000 is above all
// entries and gets kBestRank.
constexpr Version kPowervr[] = {{7900, 10000}, {7800, 10000}, {7600, 10000}, {7400, 4000},
                                {7200, 4000},  {6850, 4000},  {6250, 4000},  {6200, 4000},
                                {6430, 4000},  {6230, 4000},  {554, 2500},   {544, 2500},
                                {543, 2500},   {545, 2500},   {540, 2500},   {535, 1500},
                                {531, 1500},   {530, 1500},   {520, 1000}};
constexpr Version kNvidia[] = {{4, 6400}, {3, 1600}, {2, 1200}, {416, 1000}, {300, 1000}};
// Apart from 418 before 420, the versions fall from entry to entry. So 419 gets 2500, and every
// other unlisted model, such as 410, gets kBestRank.
constexpr Version kAdreno[] = {{640, 10000}, {630, 10000}, {618, 10000}, {616, 10000}, {615, 10000},
                               {612, 10000}, {610, 10000}, {540, 10000}, {530, 10000}, {512, 8000},
                               {510, 6000},  {509, 5000},  {508, 5000},  {506, 4000},  {505, 5000},
                               {504, 5000},  {430, 6000},  {418, 2500},  {420, 5000},  {405, 2700},
                               {330, 5000},  {320, 1000},  {305, 1000},  {304, 1000},  {302, 1000},
                               {230, 1000},  {225, 1000},  {220, 1000},  {205, 1000},  {203, 1000},
                               {200, 1000}};
// The step from 71 up to 880 catches the unlisted models between them: 610 gets the 8000 of 71.
constexpr Version kMali[] = {
    {76, 10000}, {77, 10000}, {72, 10000}, {71, 8000},  {880, 4000}, {860, 2500}, {760, 4000},
    {830, 2500}, {820, 2500}, {760, 4000}, {720, 2500}, {678, 4000}, {658, 2500}, {628, 2500},
    {624, 2500}, {622, 2500}, {604, 2500}, {450, 2500}, {400, 1000}, {300, 1000}, {200, 50}};
// The versions only fall, so no model lies in a rising gap, and an unlisted one, such as 7000,
// gets kBestRank.
constexpr Version kGc[] = {{4000, 4000}, {2000, 2500}, {1000, 2500}, {800, 1000}, {400, 50}};
// The versions only rise here, so a model in a gap takes the rate of the entry below it: 63 gets
// the 2500 of 62. Numbers above 110 get kBestRank.
constexpr Version kIphone[] = {{31, 2500},   {32, 2500},   {33, 2500},   {41, 2500},   {51, 2500},
                               {52, 2500},   {53, 2500},   {54, 2500},   {61, 2500},   {62, 2500},
                               {71, 5000},   {72, 5000},   {81, 5000},   {82, 5000},   {84, 5000},
                               {91, 10000},  {92, 10000},  {93, 10000},  {94, 10000},  {101, 10000},
                               {102, 10000}, {103, 10000}, {104, 10000}, {105, 10000}, {106, 10000},
                               {107, 10000}, {108, 10000}, {109, 10000}, {110, 10000}};
constexpr Version kIpod[] = {{11, 2500}, {21, 2500}, {31, 2500},
                             {41, 2500}, {51, 3000}, {71, 3000}};
constexpr Version kIpad[] = {
    {11, 2500},  {21, 2500},  {22, 2500},  {23, 2500},   {24, 2500},   {25, 2500},  {26, 2500},
    {27, 2500},  {31, 2500},  {32, 2500},  {33, 2500},   {34, 2500},   {35, 2500},  {36, 2500},
    {41, 2500},  {42, 2500},  {43, 2500},  {44, 2500},   {45, 2500},   {46, 2500},  {47, 2500},
    {48, 2500},  {49, 2500},  {51, 5000},  {52, 5000},   {53, 5000},   {54, 5000},  {63, 10000},
    {64, 10000}, {67, 10000}, {68, 10000}, {611, 10000}, {612, 10000}, {73, 10000}, {74, 10000}};

struct Family {
    std::string_view word;  // in the GPU's name, before the model number
    std::string_view name;
    std::span<const Version> versions;
};

/// The first family whose word occurs in a name is used.
constexpr Family kFamilies[] = {
    {"powervr", "powervr", kPowervr},
    {"power vr", "powervr", kPowervr},
    {"adreno", "adreno", kAdreno},
    {"geforce", "geforce", {}},
    {"tegra", "tegra", kNvidia},
    {"mali", "mali", kMali},
    {"gc", "gc", kGc},
    {"iphone", "iphone", kIphone},
    {"ipod", "ipod", kIpod},
    {"ipad", "ipad", kIpad},
};

/// Returns the first number in the text, or 0 without one.
int FirstNumber(std::string_view text) {
    constexpr std::string_view kDigits = "0123456789";
    // Without a digit, find_first_of() gives npos; the minimum turns this into removing the whole
    // text, so nothing is left to parse.
    text.remove_prefix(std::min(text.find_first_of(kDigits), text.size()));
    return engine::ParseInt(text.substr(0, text.find_first_not_of(kDigits))).value_or(0);
}

/// Returns the first number after `word`, which the text must contain.
int NumberAfter(std::string_view text, std::string_view word) {
    return FirstNumber(text.substr(text.find(word) + word.size()));
}

// Words are tried in the order of the table, not of the name, so "tegra geforce" also yields
// geforce. The name must already be in lower case.
const Family* FindFamily(std::string_view name) {
    const auto found = std::ranges::find_if(
        kFamilies, [&](auto& family) { return name.find(family.word) != std::string_view::npos; });
    return found == std::end(kFamilies) ? nullptr : found;
}

/// For an unknown model, returns the fill rate of the first entry whose version is lower while that
/// of the next entry is higher; kBestRank if there is none.
int EstimateVersion(std::span<const Version> versions, int version) {
    for (const Version& row : versions)
        if (row.version == version) return row.fillRate;
    // Adding 1 on the left covers an empty list, where `size() - 1` would wrap around to a huge
    // number.
    for (size_t i = 0; i + 1 < versions.size(); ++i)
        if (versions[i].version < version && version < versions[i + 1].version)
            return versions[i].fillRate;
    return kBestRank;
}

// Without a number in the name the version is 0 and the result 1200. Only 13 to 15 give 0.
int EstimateGeforce(int version) {
    if (version >= 16) return 1600;
    return version <= 12 ? 1200 : 0;
}

int EstimateVivante(std::string_view name, int version) {
    const int rank = EstimateVersion(kGc, version);
    // The suffix must end the whole name. An 800 is listed with 1000, so "g+" gives 1250 and "lp"
    // gives 990, while a 1000 with "t" gets 2800 instead of 2500.
    if (version == 1000 && name.ends_with("t")) return 2800;
    if (version == 800 && name.ends_with("g+")) return rank + 250;
    if (version == 800 && name.ends_with("lp")) return rank - 10;
    return rank;
}

}  // namespace

Performance Performance::defaultPerformance;

int Performance::getRank() {
    if (_devicePerformanceRank) return *_devicePerformanceRank;
    const std::string renderer = engine::Application::GraphicsName();
    if (!GameDataMgr::Instance()) {
        LogUtils::LogError("getRank GameDataMgr is null");
        // Not stored, so that a later call can still use the tables once they exist.
        return estimateRankForRenderer(renderer);
    }
    LogUtils::LogWarning("PerformanceestimateRankFromConfigdeviceName={0}", renderer);
    return _devicePerformanceRank.emplace(estimateRankFromConfigForRenderer(renderer));
}

int Performance::estimateRankFromConfigForRenderer(std::string_view renderer) {
    constexpr int kDefaultRank = 8000;
    const std::string name = Lowered(renderer);
    const Family* family = FindFamily(name);
    if (!family) return kDefaultRank;

    std::vector<const ResDevicesScoreDescExport*> rows;
    GameDataMgr::Instance()->GetResDevicesCustomList(family->name, rows);
    const int version = NumberAfter(name, family->word);
    for (const auto* row : rows)
        if (row->iGpuVersion() == version) return row->iGpuRank();
    // The last row only applies to its own model.
    int rank = 0;
    // Takes the highest rank among the lower models. With ranks 3000, 6000 and 9000 for 500, 600
    // and 700, a 650 gets 6000; so does an 800, as the row for 700 is the last. Below 500, or with
    // no rows, the result is 0.
    for (size_t i = 0; i + 1 < rows.size(); ++i)
        if (rows[i]->iGpuVersion() < version) rank = std::max(rank, rows[i]->iGpuRank());
    return rank;
}

int Performance::estimateRankForRenderer(std::string_view renderer) {
    constexpr int kRankOfUnnumberedTegra = 5000;
    const std::string name = Lowered(renderer);
    const Family* family = FindFamily(name);
    if (!family) return kBestRank;
    const bool isTegra = name.find("tegra") != std::string::npos;  // may follow "GeForce"
    // Must come before the number is read, which has to follow the right word. "geforce tegra 3"
    // then gives version 3 and 1600 from the list; as a GeForce it would get 1200.
    if (family->name == "geforce" && isTegra) family = FindFamily("tegra");
    const int version = NumberAfter(name, family->word);
    if (family->name == "geforce") return EstimateGeforce(version);
    if (family->name == "gc") return EstimateVivante(name, version);
    // 0 means that no number follows. It is below every entry, so the list would give kBestRank.
    if (family->name == "tegra" && version == 0) return kRankOfUnnumberedTegra;
    return EstimateVersion(family->versions, version);
}

Performance::Gpu Performance::getGpuNameAndCore() {
    const std::string renderer = engine::Application::GraphicsName(), name = Lowered(renderer);
    const Family* family = FindFamily(name);
    // NumberAfter() needs the word to be present, hence this check. "Mali-T860 MP2" gives
    // "mali860" and 2 cores; "mp" without a number counts as 1 core.
    const bool hasCores = name.find("mp") != std::string::npos;
    return {family ? Format("{0}{1}", family->name, NumberAfter(name, family->word))
                   : Format("{0}{1}", renderer, FirstNumber(name)),
            hasCores ? std::max(NumberAfter(name, "mp"), 1) : 1};
}
