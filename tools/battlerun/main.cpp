/*
 * Runs battles from the command line and prints their outcomes, a chosen frame's state, or the
 * states of a dump. Options pick one of three paths: PrintDump, which needs no tables, the replay
 * of a recording, or a series of battles of one stage with rising seeds. Both kinds of battle go
 * through Fight, which steps to the end and can write a digest for each frame. In a series, Totals
 * gathers the outcomes. Errors go to stderr and results to stdout.
 */
#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <map>

#include "Arguments.h"
#include "base/StateVisitor.h"
#include "battle/core/Battle.h"
#include "battle/protocol/BattleCreation.h"
#include "battle/protocol/StateDump.h"
#include "battlerun/Drill.h"
#include "battlerun/Growth.h"
#include "battlerun/Options.h"
#include "engine_core/Files.h"
#include "foundation/LogEngine.h"
#include "foundation/LogUtils.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"

namespace {

constexpr int kBadInput = 2;

int ReportError(const char* text, const std::string& name) {
    std::fprintf(stderr, "battlerun: %s %s\n", text, name.c_str());
    return kBadInput;
}

/// A recording that was cut off has no winner.
const char* NameOf(BattleRusult result) {
    if (result == BattleRusult::JUSTICE_WIN) return "won";
    return result == BattleRusult::EVIL_WIN ? "lost" : "undecided";
}

/// A drill has neither a winner nor gains to print.
void Print(const BattleRun::Result& run, bool isDrill = false) {
    if (!isDrill) std::printf("%s  ", NameOf(run.result));
    std::printf("frame %d  ", run.frame);
    if (!isDrill) std::printf("wall %d  kills %d  gold %d  ", run.wallHealth, run.kills, run.gold);
    std::printf("draws %d  hash %016llx\n", run.randomDraws,
                static_cast<unsigned long long>(run.hash));
}

void PrintState(const Battle& battle) {
    MOBA::StateText text;
    battle.State(text);
    std::fputs(text.Value().c_str(), stdout);
}

/// Totals of several runs.
struct Totals {
    // The shortest and longest times cover won battles only; the other totals include lost ones.
    int runs = 0, wins = 0, shortest = 0, longest = 0, maxFramesWithoutEnemy = 0;
    int64_t frames = 0, framesWithEnemyNear = 0, wall = 0, kills = 0, gold = 0;

    struct Skill {
        int runs = 0, wins = 0;
        int64_t damage = 0;
    };
    std::map<std::string, Skill> skills;  // by name

    void Add(const BattleRun& battle) {
        const BattleRun::Result run = battle.Outcome();
        const bool isWon = run.result == BattleRusult::JUSTICE_WIN;
        // A skill counts once for each battle that lists it, so its share of wins is relative to
        // those battles and not to all runs.
        for (const BattleRun::Skill& learned : battle.Skills()) {
            Skill& skill = skills[learned.name];
            ++skill.runs;
            skill.wins += isWon;
            skill.damage += learned.damagePerSecond;
        }
        ++runs;
        if (isWon) {
            // The first win sets the value, since a minimum with the initial 0 would stay 0. Wins
            // at frames 900 and 700 give 900, then 700, and are printed as 70 to 90 s.
            shortest = wins++ ? std::min(shortest, run.frame) : run.frame;
            longest = std::max(longest, run.frame);
        }
        maxFramesWithoutEnemy = std::max(maxFramesWithoutEnemy, run.maxFramesWithoutEnemy);
        framesWithEnemyNear += run.framesWithEnemyNear;
        frames += run.frame;
        wall += run.wallHealth;
        kills += run.kills;
        gold += run.gold;
    }
    void Print() const {
        std::printf("%d of %d won", wins, runs);
        if (wins) std::printf(", in %.0f to %.0f s", shortest * kSecond, longest * kSecond);
        // The number of runs cancels out in the percentage, so long battles weigh more: 300 of
        // 1000 frames and 100 of 200 give 400 of 1200, or 33 %.
        std::printf(
            "; no enemy for %.1f s at most, one on the near half of the beach %.0f %% of the time; "
            "on average wall %.0f  kills %.1f  gold %.1f\n",
            maxFramesWithoutEnemy * kSecond, 100 * Mean(framesWithEnemyNear) / Mean(frames),
            Mean(wall), Mean(kills), Mean(gold));
        // Add creates an entry and counts its first run together, so skill.runs is at least 1
        // here. The percentage is cut off: 2 wins in 3 runs print as 66.
        for (const auto& [name, skill] : skills)
            std::printf("%3d %% won with %s, which did %.0f damage a second in %d battles\n",
                        100 * skill.wins / skill.runs, name.c_str(),
                        static_cast<double>(skill.damage) / skill.runs, skill.runs);
    }
    double Mean(int64_t total) const { return static_cast<double>(total) / runs; }

    static constexpr double kSecond = 0.1;  // seconds per frame
};

void PrintHex(std::ostream& out, const Md5Digest& digest) {
    char text[3];
    for (const uint8_t byte : digest) {
        // Two digits and the terminating zero fill the buffer. Formatting here keeps the leading
        // zero of a byte such as 0a, whatever the state of the stream.
        std::snprintf(text, sizeof(text), "%02x", byte);
        out << text;
    }
}

/// None when there is no battle.
std::optional<BattleRun::Result> Fight(const Options& options, BattleRun& run,
                                       std::ostream* digests) {
    // Must come before GetBattle, which the drill and the loop use.
    if (!run.IsReady()) return std::nullopt;
    std::optional<Drill> drill;
    if (options.drillUnits > 0) drill.emplace(run.GetBattle(), options.drillUnits);
    for (bool isOn = true; isOn;) {
        // After the last step the drill gets no further order, but the rest of the body still
        // runs, so the final frame also gets its digest.
        isOn = run.Step() && (!drill || drill->GiveNextOrder());
        if (digests) {
            // The hash is in hexadecimal. The switch back to decimal is needed because the setting
            // persists in the stream and would change the next line's frame number.
            const BattleRun::Result now = run.Outcome();
            *digests << now.frame << " " << now.randomDraws << " " << std::hex << now.hash
                     << std::dec;
            if (!options.recording.empty()) PrintHex(*digests << " ", run.Digest());
            *digests << "\n";
        }
        // Compared after the step, so the state is the one that the step has produced. The battle
        // ends here, without its remaining frames.
        if (run.GetBattle().GetCurrentFrame() == options.stateFrame) {
            PrintState(run.GetBattle());
            return run.Outcome();
        }
    }
    if (options.stateFrame >= 0)
        ReportError("the frame does not exist; the last one is",
                    std::to_string(run.Outcome().frame));
    return run.Outcome();
}

/// Prints the states of a dump. The length of each precedes it.
int PrintDump(const std::string& file) {
    const auto bytes = engine::Files::Read(file);
    if (!bytes) return ReportError("cannot read", file);
    const auto state = std::make_unique<CSDumpBattleFrameInfo>();
    std::span left(reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size());
    while (!left.empty()) {
        // With fewer than four bytes left, size stays 0 and is refused below. The copy is needed
        // because a length can start at any address.
        int32_t size = 0, used = 0;
        if (left.size() >= sizeof(size)) std::memcpy(&size, left.data(), sizeof(size));
        // The sign is tested first: as an unsigned number, a size of -4 would make the sum with
        // the four bytes of the length 0 and pass. A size of 10 needs 14 bytes, and the next
        // length starts right after them.
        if (size <= 0 || left.size() < sizeof(size) + static_cast<size_t>(size) ||
            state->unpack(left.subspan(sizeof(size)), size, used, 1) != VornError::VORN_NO_ERROR)
            return ReportError("no valid state in", file);
        left = left.subspan(sizeof(size) + static_cast<size_t>(size));
        std::string text;
        state->visualize(text, 0, '\n');
        std::fputs(text.c_str(), stdout);
    }
    return 0;
}

/// Reports digests that could not be written, as on a full disk.
int Finish(std::ofstream& digests, const std::string& file) {
    // A stream that was never opened means that no digests were asked for. The flush brings out
    // write errors that would otherwise go unnoticed when the stream is destroyed.
    return !digests.is_open() || digests.flush() ? 0 : ReportError("cannot write", file);
}

// Takes a copy of the options because it fills in the growth and counts up the seed.
int Run(Options options) {
    std::ofstream digests;
    if (!options.digests.empty()) {
        digests.open(options.digests);
        if (!digests) return ReportError("cannot write", options.digests);
    }
    std::ostream* const digestStream = digests.is_open() ? &digests : nullptr;
    // A recording needs neither stage nor player file, and is fought once, whatever the number of
    // runs.
    if (!options.recording.empty()) {
        BattleRun run(options.recording);
        const auto result = Fight(options, run, digestStream);
        if (!result) return ReportError("no valid recording in", options.recording);
        if (options.stateFrame < 0) Print(*result);
        return Finish(digests, options.digests);
    }
    // Tested here so that a missing record in the loop below can be blamed on the progress.
    if (!RowOf<ResLevelBaseDescExport>(options.stageParams.stage))
        return ReportError("there is no stage", std::to_string(options.stageParams.stage));
    if (!engine::Files::Exists(options.player)) return ReportError("cannot read", options.player);
    // A day takes precedence over the stage: day 3 looks for "day 3", and without a day stage 5
    // looks for "night 5".
    const std::string heading = options.day > 0
                                    ? "day " + std::to_string(options.day)
                                    : "night " + std::to_string(options.stageParams.stage);
    const auto growth = ReadGrowth(options.player, heading);
    if (!growth) return ReportError(("no section '" + heading + "' in").c_str(), options.player);
    options.stageParams.growth = *growth;
    Totals total;
    // Each run has its own seed: three runs from seed 5 use 5, 6 and 7. Their digests follow one
    // another in the same file.
    for (int i = 0; i < options.runs; ++i, ++options.stageParams.seed) {
        const auto record = MakeStageRecord(options.stageParams);
        if (!record) return ReportError("invalid progress in", options.player);
        // Has to happen before the battle is created from the record.
        if (options.drillUnits > 0) record->stSceneParams.iFreshMonsterCfgGroupID = 0;
        BattleRun run(*record, options.shopping);
        const auto result = Fight(options, run, digestStream);
        if (!result)
            return ReportError("cannot create the battle of stage",
                               std::to_string(options.stageParams.stage));
        if (options.stateFrame < 0) Print(*result, options.drillUnits > 0);
        total.Add(run);
    }
    if (options.runs > 1 && options.drillUnits == 0) total.Print();
    return Finish(digests, options.digests);
}

}  // namespace

int main(int count, char** arguments) {
    if (PrintHelpIfAsked(count, arguments, Options::kHelp)) return 0;
    const auto options = Options::Parse({arguments + 1, static_cast<size_t>(count - 1)});
    if (!options) {
        std::fputs(Options::kHelp, stderr);
        return kBadInput;
    }
    LogUtils::SetLogLevel(LogUtils::LogLevel::Lvl_Verbose);  // includes hits without a target
    // The log gets its own copy of the descriptor, so closing the log's stream would leave stderr
    // open for error messages.
    LogEngine::Instance().Init(fdopen(dup(STDERR_FILENO), "w"));
    if (!options->dump.empty()) return PrintDump(options->dump);
    // Loaded before Run, which looks up the stage and builds records from the tables.
    GameDataMgr tables;
    tables.OnInit();
    return Run(*options);
}
