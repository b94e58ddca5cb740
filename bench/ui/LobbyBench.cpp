/*
 * Times screens of the client while it runs in this process. Lobby brings the client into the
 * lobby, and its helpers open and close windows by stepping the engine loop with zero time. Work
 * that a benchmark should not measure happens before its loop or while timing is paused. To show
 * that a window reuses its objects, two benchmarks remember its object tree before the loop and
 * count the unknown objects in it afterwards.
 */
#include <benchmark/benchmark.h>

#include <unordered_set>

#include "app/PlayingClient.h"
#include "codec/TableFiles.h"
#include "engine/controls/ScrollView.h"
#include "player/EquipDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Gems.h"
#include "tables/lobby/PassCards.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Items.h"

// Screens of the running client. Money that arrives in the open shop creates no objects and takes
// at most half as long as showing the shop; a pass with 500 levels opens in at most twice the time
// of one with 10. The gems of the equipment page take at most three times as long with 1,000 as
// with 40, and scrolling through them creates no objects. Ten rewards in one frame take the lobby
// hardly longer than one.

namespace {

using Objects = std::unordered_set<const engine::Object*>;

// Adds the object and, recursively, its whole subtree.
void Collect(const engine::Object& object, Objects& found) {
    found.insert(&object);
    for (int i = 0; i < object.ChildCount(); ++i) Collect(*object.Child(i), found);
}

// A client that has entered the lobby and unlocked levels. The order in the constructor matters: a
// replaced pass table has to be written before the lobby is entered.
class Lobby : public PlayingClient {
  public:
    /// Writes this many levels into the oil pass; 0 keeps those that the game ships with.
    explicit Lobby(int levels = 0) {
        if (levels) WriteLevels(levels);
        EnterLobby();
        Command("unlock_game_level 4");
    }
    void TestBody() override {}

    // Steps frames until the window is shown, then one more, so the measured time covers the
    // opening and the frame after it.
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
    // Counts the objects of the window that were not in the earlier set; vanished ones do not
    // lower the result. If the set held A and B and the window now has B and C, the result is 1.
    // The old pointers are compared, not followed, so their objects may be gone.
    static int CountNew(UIWindowName window, const Objects& before) {
        int count = 0;
        for (const engine::Object* object : ObjectsOf(window)) count += !before.contains(object);
        return count;
    }
    // The condition never holds, so the wait runs for its full limit instead of ending early.
    void Settle() {
        WaitUntil([] { return false; }, 0.5f);
    }

  private:
    // Replaces the pass table by one with rows 1 to the given number, whose other fields keep
    // their defaults. TableFiles encodes the rows, and the bytes are then written below the first
    // of the text asset roots.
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
        // Comes last, when the roots are set and the table is in its place.
        Begin();
    }
};

// The shop is opened once before the loop, so waiting for the goods is not measured. Each
// iteration closes it untimed and times the opening.
void ShowingTheShop(benchmark::State& state) {
    Lobby lobby;
    lobby.Show("UIShopMain");
    lobby.Settle();  // the server has sent its goods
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
    // Taken after settling, so that objects made for the server's goods do not count as new.
    const Objects before = Lobby::ObjectsOf("UIShopMain");
    int amount = 0;
    for (auto _ : state) {
        // The amount rises with each message, so no two messages carry the same value.
        UIManager::PostMessage(UIMsgIDDef::SyncMoneyNotify,
                               MobaResDBMeta::MoneyType::MONEYTYPE_GOLD, ++amount);
        engine::Loop::Step(0);
    }
    // The total for the whole run, not an average per message; 0 means that the window kept its
    // objects.
    state.counters["objects"] = Lobby::CountNew("UIShopMain", before);
}
BENCHMARK(MoneyInTheOpenShop)->Unit(benchmark::kMicrosecond);

// Unlike the shop, the window is not opened beforehand, so the first iteration times its first
// opening too.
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

/// Adds gems of all kinds and effects.
void AddGems(int count) {
    const GameDataMgr& tables = *GameDataMgr::Instance();
    const auto kinds = tables.GetGameDataList<ResGemDescExport>();
    const auto effects = tables.GetGameDataList<ResGemRandomGroupDescExport>();
    for (int i = 0; i < count; ++i) {
        proto::ItemData gem;
        // The kind changes with each gem and the effect after each full round of kinds. With 3
        // kinds and 2 effects, gems 0 to 2 get the first effect, 3 to 5 the second, and gem 6
        // starts again with the first. Neither list may be empty, because both sizes are divisors.
        gem.tid = kinds[i % kinds.size()]->iGemID();
        gem.obj_id = 1000 + i;
        gem.gemstone_attrib_id = effects[i / kinds.size() % effects.size()]->iRandomID();
        PlayerDataMgr::GetDataMgr<EquipDataMgr>()->AddGem(gem, false);
    }
}

// The gems are added before the window first opens. That first opening is not timed; the loop
// times showing the window again after it was disabled.
void ShowingGems(benchmark::State& state) {
    Lobby lobby;
    AddGems(static_cast<int>(state.range(0)));
    lobby.Show("UIEquipMain");
    for (auto _ : state) {
        state.PauseTiming();
        UIManager::Instance()->DisableWindow("UIEquipMain");
        engine::Loop::Step(0);
        state.ResumeTiming();
        lobby.Show("UIEquipMain");
    }
}
BENCHMARK(ShowingGems)->Arg(40)->Arg(1000)->Unit(benchmark::kMicrosecond);

void ScrollingThroughGems(benchmark::State& state) {
    Lobby lobby;
    AddGems(1000);
    lobby.Show("UIEquipMain");
    // Finds the scroll view upwards from its content, which must be active, so the window has to
    // be shown first.
    auto* view =
        engine::Object::FindActive("m_InfinityGemItemContent")->GetInParents<engine::ScrollView>();
    const Objects before = Lobby::ObjectsOf("UIEquipMain");
    int step = 0;
    for (auto _ : state) {
        constexpr int kSteps = 100;
        // Moves through 0.01, 0.02 and so on to 0.99, then jumps back to 0 and repeats.
        view->SetVerticalPosition(static_cast<float>(++step % kSteps) / kSteps);
        engine::Loop::Step(0);
    }
    state.counters["objects"] = Lobby::CountNew("UIEquipMain", before);
}
BENCHMARK(ScrollingThroughGems)->Unit(benchmark::kMicrosecond);

void RewardsInAFrame(benchmark::State& state) {
    Lobby lobby;
    lobby.Settle();
    for (auto _ : state) {
        // Posts the whole batch before a single step, so the time is that of one frame, whatever
        // the number of rewards.
        for (int reward = 0; reward < state.range(0); ++reward)
            UIManager::PostMessage(UIMsgIDDef::UI_BAG_ITEM_CHANG, Ids::Items::Glass);
        engine::Loop::Step(0);
    }
}
BENCHMARK(RewardsInAFrame)->Arg(1)->Arg(10)->Unit(benchmark::kMicrosecond);

}  // namespace
