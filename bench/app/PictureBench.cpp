#include <benchmark/benchmark.h>

#include "app/Client.h"
#include "app/PlayingClient.h"
#include "app/developer/GMCmd.h"
#include "battle/core/BattleCore.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Rasteriser.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"

// Rendered frames of the client without a graphics card. 60 a second must leave part of one core
// free, even in the densest wave. Behind a dialog nothing moves, so nothing is drawn.

namespace {

constexpr float kFrame = 1 / 60.0f;

class Client : public PlayingClient {
  public:
    void TestBody() override {}
    void GoToHarbour(const char* dialog = nullptr) {
        EnterLobby();
        if (dialog) UIManager::Instance()->ShowWindow(dialog);
        Wait(3);
    }
    /// Spawns the last two waves of the last night at once, on the sand and in front of the wall.
    void GoToThickestWave() {
        constexpr int kStage = 10;
        TryStage(kStage);
        WaitUntil([] { return BattleCore::CurBattle() && IsShown("UIBattleMain"); });
        GMCmd::ExecuteCmd("EnableTeamGod", {{static_cast<int>(BattleTeamType::BLUE)}, {true}});
        const std::pair<int, int> wave[] = {{Ids::Units::Crumb, 24},
                                            {Ids::Units::Skitter, 20},
                                            {Ids::Units::Flake, 8},
                                            {Ids::Units::Slab, 4},
                                            {Ids::Units::LowTide, 1}};
        int place = 0;
        for (const auto& [unit, count] : wave)
            for (int i = 0; i < count; ++i, ++place)
                GMCmd::ExecuteCmd(
                    "SpwanOneTestMonster",
                    {{unit},
                     {GMArgs{{place % 10 * 6000 - 27000}, {0}, {place / 10 * 8000 - 20000}}}});
        Wait(5);
    }
};

void Draw(benchmark::State& state) {
    engine::Rasteriser rasteriser;
    const auto draw = [&] {
        engine::Loop::Step(kFrame);
        rasteriser.Draw(engine::CurrentDrawList(), engine::Screen::Width(),
                        engine::Screen::Height());
    };
    for (int i = 0; i < 30; ++i) draw();
    for (auto _ : state) draw();
}

void PictureOfTheThickestWave(benchmark::State& state) {
    Client client;
    client.GoToThickestWave();
    Draw(state);
}
BENCHMARK(PictureOfTheThickestWave)->Unit(benchmark::kMillisecond);

void PictureOfTheHarbour(benchmark::State& state) {
    Client client;
    client.GoToHarbour();
    Draw(state);
}
BENCHMARK(PictureOfTheHarbour)->Unit(benchmark::kMillisecond);

void PictureOfADialog(benchmark::State& state) {
    Client client;
    client.GoToHarbour("UIMailMain");
    Draw(state);
}
BENCHMARK(PictureOfADialog)->Unit(benchmark::kMillisecond);

}  // namespace
