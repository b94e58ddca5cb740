/*
 * Measures how fast a synthetic login reply is decoded and encoded, by this program's codec and by
 * the classes of the protocol-buffer library. LoginReply() encodes the reply once with this codec.
 * The decoders read those bytes, and the encoders start from a message decoded from them, so the
 * four benchmarks handle the same content and report their speed in bytes of it.
 */
#include <benchmark/benchmark.h>

#include "login.pb.h"
#include "net/messages/Codec.h"
#include "net/messages/Login.h"

// The largest message there is, the reply to a login, beside the classes that the compiler of the
// protocol-buffer library makes for it.

namespace proto {
namespace {

/// The reply for a player who has been at it for a while.
const std::string& LoginReply() {
    // Built by the first call and kept until the process ends; later calls return a reference to
    // the same string.
    static const std::string bytes = [] {
        S2cLoginRsp reply;
        reply.playerID = 1000123;
        reply.NickName = "Kestrel of the Northern Tide";
        PlayerData& player = reply.Data.Make();
        player.uuid = 1000123;
        player.name = reply.NickName;
        player.level = 57;
        player.server_time = player.create_time = 1766500000;
        player.settings.Make().zoom = 120;
        for (int i = 0; i < 100; ++i) {
            ItemData& item = player.items.emplace_back();
            item.tid = 10001 + i;
            // Grows from 1 to 9801, so that the numbers differ in magnitude.
            item.num = 1 + i * i;
            item.create_time = player.server_time;
            ItemData& gem = player.gem_bag.emplace_back();
            gem.tid = 20001 + i % 30;
            gem.num = 1;
            gem.sub_type = 21;
            gem.obj_id = 500000 + i;
            gem.gemstone_attrib_id = 300 + i;
            // Gives 25 of the 100 gems (i = 0, 4, ... 96) two default entries, so gems with and
            // without this list are mixed.
            if (i % 4 == 0) gem.page_info.resize(2);
            SkinData& skin = player.skin_data.emplace_back();
            skin.skin_id = 4001 + i;
            skin.level = i % 10;
            skin.star = i % 5;
            MoneyData& money = player.wallet.emplace_back();
            money.money_type = i % 20;
            money.num = 1000 * i;
        }
        all_level_info& stages = player.game_level.emplace_back();
        for (int i = 1; i <= 100; ++i) {
            level_info& level = stages.level_info.emplace_back();
            level.cur_level_id = i;
            level.starts_num = 3;
            level.reward_request_index_flag = {true, true, false};
        }
        std::string encoded;
        Encode(reply, encoded);
        return encoded;
    }();
    return bytes;
}

// Shares its name with the codec's function; the call with two arguments in the loop means the
// codec. The reply is new in each iteration, so building and destroying it is part of the time.
void Decode(benchmark::State& state) {
    for (auto _ : state) {
        S2cLoginRsp reply;
        benchmark::DoNotOptimize(Decode(LoginReply(), reply));
    }
    state.SetBytesProcessed(state.iterations() * LoginReply().size());
}
void Decode_library(benchmark::State& state) {
    for (auto _ : state) {
        witness::S2cLoginRsp reply;
        benchmark::DoNotOptimize(reply.ParseFromString(LoginReply()));
    }
    state.SetBytesProcessed(state.iterations() * LoginReply().size());
}

// Runs either encoder over the same output string. The string outlives the iterations, so an
// encoder has to replace its contents; one that appended would fail the comparison at the end.
template <class Reply, class Encoder>
void EncodeWith(benchmark::State& state, const Reply& reply, Encoder encode) {
    std::string bytes;
    for (auto _ : state) {
        encode(reply, bytes);
        benchmark::DoNotOptimize(bytes.data());
    }
    // Checks the last result after the timed loop. The bytes must match exactly, so a different
    // order of fields counts as an error even if the message means the same.
    if (bytes != LoginReply()) state.SkipWithError("wrote something else");
    state.SetBytesProcessed(state.iterations() * bytes.size());
}
void Encode(benchmark::State& state) {
    S2cLoginRsp reply;
    Decode(LoginReply(), reply);
    // The lambda is needed because the overloaded name Encode cannot be passed as a template
    // argument for the encoder by itself.
    EncodeWith(state, reply, [](const auto& from, std::string& to) { Encode(from, to); });
}
void Encode_library(benchmark::State& state) {
    witness::S2cLoginRsp reply;
    reply.ParseFromString(LoginReply());
    EncodeWith(state, reply,
               [](const auto& from, std::string& to) { from.SerializeToString(&to); });
}

BENCHMARK(Decode);
BENCHMARK(Decode_library);
BENCHMARK(Encode);
BENCHMARK(Encode_library);

}  // namespace
}  // namespace proto
