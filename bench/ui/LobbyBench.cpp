#include <benchmark/benchmark.h>

#include <unordered_set>

#include "app/PlayingClient.h"
#include "codec/TableFiles.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/PassCards.h"
#include "ui/framework/UIMsgIDDef.h"

// Screens of the running client. Money that arrives in the open shop makes no objects and takes at
// most half as long as showing the shop; a pass with 500 levels opens in at most twice the time of
// one with 10.

namespace {

using Objects = std::unordered_set<const engine::Object*>;

void Collect(const engine::Object& object, Objects& found) {
    found.insert(&object);
    for (int i = 0; i < object.ChildCount(); ++i) Collect(*object.Child(i), found);
}

class Lobby : public PlayingClient {
  public:
    /// With so many levels in the oil pass, or those that the game ships with.
    explicit Lobby(int levels = 0) {
        if (levels) WriteLevels(levels);
        EnterLobby();
        Command("unlock_game_level 4");
    }
    void TestBody() override {}

    void Show(UIWindowName window) {
        UIManager::Instance()->ShowWindow(window);
        while (!IsShown(window)) engine::Loop::Step(0);
        engine::Loop::Step(0);
    }
    static void Close(UIWindowName window) {
        UIManager::Instance()->DestroyWindow(window);
        engine::Loop::Step(0);
    }
    static Objects ObjectsOf(UIWindowName window) {
        Objects all;
        Collect(*UIManager::Instance()->GetInterface(window), all);
        return all;
    }
    void Settle() {
        Until([] { return false; }, 0.5f);
    }

  private:
    void WriteLevels(int levels) {
        using Row = ResPassCardLvRewardExport;
        std::vector<Row> rows;
        for (int level = 1; level <= levels; ++level) {
            Row& row = rows.emplace_back();
            row.m_iID = level;
            row.m_iLevel = level;
        }
        const std::string path = "/Assets/Res/data/bin/" + std::string(Row::Info.table) + ".bytes";
        std::string bytes;
        {
            TableFiles files;
            files.Write(rows);
            bytes = files.Read(Row::Info.table);
        }
        engine::TextAssets::SetRoots(
            {content, "content", engine::Files::ProgramFolder() + "/content"});
        engine::Files::Write(content + path, bytes);
        Begin();
    }
};

void ShowingTheShop(benchmark::State& state) {
    Lobby lobby;
    lobby.Show("UIShopMain");
    lobby.Settle();  // the server has told what it sells
    for (auto _ : state) {
        state.PauseTiming();
        Lobby::Close("UIShopMain");
        state.ResumeTiming();
        lobby.Show("UIShopMain");
    }
}
BENCHMARK(ShowingTheShop)->Unit(benchmark::kMicrosecond);

void MoneyInTheOpenShop(benchmark::State& state) {
    Lobby lobby;
    lobby.Show("UIShopMain");
    lobby.Settle();
    const Objects before = Lobby::ObjectsOf("UIShopMain");
    int amount = 0;
    for (auto _ : state) {
        UIManager::PostMessage(UIMsgIDDef::SyncMoneyNotify,
                               MobaResDBMeta::MoneyType::MONEYTYPE_GOLD, ++amount);
        engine::Loop::Step(0);
    }
    int made = 0;
    for (const engine::Object* object : Lobby::ObjectsOf("UIShopMain"))
        made += !before.contains(object);
    state.counters["objects"] = made;
}
BENCHMARK(MoneyInTheOpenShop)->Unit(benchmark::kMicrosecond);

void ShowingThePasses(benchmark::State& state) {
    Lobby lobby(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        lobby.Show("UIBPMain");
        state.PauseTiming();
        Lobby::Close("UIBPMain");
        state.ResumeTiming();
    }
}
BENCHMARK(ShowingThePasses)->Arg(10)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
