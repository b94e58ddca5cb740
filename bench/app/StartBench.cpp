#include <benchmark/benchmark.h>

#include "app/BuiltinDataComponent.h"
#include "app/RunningClient.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/framework/Web.h"
#include "version-server/VersionServer.h"

// From the start to the login screen. With a version server that has no update, this takes at most
// 1.5 times as long as without one.

namespace {

class Client : public RunningClient {
  public:
    ~Client() override { engine::Web::Reset(); }
    void TestBody() override {}

    /// Serves a folder without files.
    VersionServer ServeNoUpdates() const { return VersionServer({.folder = content}); }
    void StartWith(const VersionServer* server) {
        engine::Loop::Reset();
        engine::Web::Reset();
        engine::Assets::Reset();
        StartClient();
        if (server) {
            GameEntry::BuiltinData()->SetVersionServer(server->Address());
            GameEntry::Resource()->SetMode(engine::ResourceMode::Updatable);
        }
        while (!IsAtLogin()) engine::Loop::Step(1 / 60.0f);
    }
};

void StartWithoutUpdates(benchmark::State& state) {
    Client client;
    for (auto _ : state) client.StartWith(nullptr);
}
BENCHMARK(StartWithoutUpdates)->UseRealTime()->Unit(benchmark::kMillisecond);

void StartWithNothingNew(benchmark::State& state) {
    Client client;
    const VersionServer server = client.ServeNoUpdates();
    client.StartWith(&server);
    for (auto _ : state) client.StartWith(&server);
}
BENCHMARK(StartWithNothingNew)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
