#include <unistd.h>

#include <cstdio>
#include <fstream>

#include "base/StateVisitor.h"
#include "battle/core/Battle.h"
#include "battle/protocol/BattleCreation.h"
#include "battlerun/Options.h"
#include "foundation/LogEngine.h"
#include "tables/GameDataMgr.h"
#include "tables/battle/BattleTypes.h"

namespace {

constexpr int kBadInput = 2;

int Complain(const char* text, const std::string& name) {
    std::fprintf(stderr, "battlerun: %s %s\n", text, name.c_str());
    return kBadInput;
}

void Print(const BattleRun::Result& run) {
    const char* result = run.result == BattleRusult::JUSTICE_WIN ? "won" : "lost";
    std::printf("%s  frame %d  wall %d  kills %d  gold %d  draws %d  hash %016llx\n", result,
                run.frame, run.wallHealth, run.kills, run.gold, run.draws,
                static_cast<unsigned long long>(run.hash));
}

void PrintState(const Battle& battle) {
    MOBA::StateText text;
    battle.State(text);
    std::fputs(text.Value().c_str(), stdout);
}

/// What several runs have in common.
struct Sum {
    int runs = 0, wins = 0;
    int64_t frames = 0, wall = 0, kills = 0, gold = 0;

    void Add(const BattleRun::Result& run) {
        ++runs;
        wins += run.result == BattleRusult::JUSTICE_WIN;
        frames += run.frame;
        wall += run.wallHealth;
        kills += run.kills;
        gold += run.gold;
    }
    void Print() const {
        std::printf("%d of %d won; on average frame %.0f  wall %.0f  kills %.1f  gold %.1f\n", wins,
                    runs, Mean(frames), Mean(wall), Mean(kills), Mean(gold));
    }
    double Mean(int64_t sum) const { return static_cast<double>(sum) / runs; }
};

/// None when the record makes no battle.
std::optional<BattleRun::Result> Fight(const Options& options, const BattleCreateParams& record,
                                       std::ostream* digests) {
    BattleRun run(record, options.shopping);
    if (!run.IsReady()) return std::nullopt;
    for (bool isOn = true; isOn;) {
        isOn = run.Step();
        if (digests) {
            const BattleRun::Result now = run.Outcome();
            *digests << now.frame << " " << now.draws << " " << std::hex << now.hash << std::dec
                     << "\n";
        }
        if (run.GetBattle().GetCurrentFrame() == options.stateFrame) {
            PrintState(run.GetBattle());
            break;
        }
    }
    return run.Outcome();
}

int Run(Options options) {
    std::ofstream digests;
    if (!options.digests.empty()) {
        digests.open(options.digests);
        if (!digests) return Complain("cannot write", options.digests);
    }
    Sum sum;
    for (int i = 0; i < options.runs; ++i, ++options.choice.seed) {
        const auto record = MakeStageRecord(options.choice);
        const auto result =
            record ? Fight(options, *record, digests.is_open() ? &digests : nullptr) : std::nullopt;
        if (!result) return Complain("there is no stage", std::to_string(options.choice.stage));
        if (options.stateFrame < 0) Print(*result);
        sum.Add(*result);
    }
    if (options.runs > 1) sum.Print();
    return 0;
}

}  // namespace

int main(int count, char** arguments) {
    const auto options = Options::Parse({arguments + 1, static_cast<size_t>(count - 1)});
    if (!options) {
        std::fputs(Options::kHelp, stderr);
        return kBadInput;
    }
    LogEngine::Instance().Init(fdopen(dup(STDERR_FILENO), "w"));
    GameDataMgr tables;
    tables.OnInit();
    return Run(*options);
}
