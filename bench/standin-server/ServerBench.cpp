#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "TemporaryFolder.h"
#include "net/messages/Account.h"
#include "standin-server/Client.h"

// How long a player waits for his answer when so many ask at the same time, each for something that
// has to be saved: 200 of them at most ten times as long as one alone.

namespace {

void EachBuysSomething(benchmark::State& state) {
    const TemporaryFolder folder;
    standin::Server server(folder / "players.db");
    std::vector<std::unique_ptr<Client>> clients;
    for (int64_t i = 0; i < state.range(0); ++i) {
        clients.push_back(std::make_unique<Client>(server));
        clients.back()->Create(std::to_string(i), std::to_string(i));
    }
    proto::client::C2sHallCommandReq request;
    request.params = "add_item 3 1";
    for (auto _ : state) {
        for (const auto& client : clients) client->Send(request);
        for (const auto& client : clients) client->Hear<proto::server::S2cHallCommandRsp>();
    }
}
BENCHMARK(EachBuysSomething)->Arg(1)->Arg(200)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
