#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "TemporaryFolder.h"
#include "net_messages/Account.h"
#include "standin-server/Client.h"
#include "standin-server/ServerProcess.h"

// How long players wait for answers when many send requests at the same time, each of which must be
// saved: 200 players wait at most twenty times as long as one, on any disk.

namespace {

void Answer(benchmark::State& state) {
    const TemporaryFolder folder;
    const ServerProcess server(folder / "players.db");
    std::vector<std::unique_ptr<Client>> clients;
    for (int64_t i = 0; i < state.range(0); ++i) {
        clients.push_back(std::make_unique<Client>(server.Port(), [] {}));
        clients.back()->Create(std::to_string(i), std::to_string(i));
    }
    proto::client::C2sModifyHallModelReq change;
    for (auto _ : state) {
        ++change.model_id;
        for (const auto& client : clients) client->Send(change);
        for (const auto& client : clients) client->Receive<proto::server::S2cModifyHallModelRsp>();
    }
}
BENCHMARK(Answer)->Arg(1)->Arg(200)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
