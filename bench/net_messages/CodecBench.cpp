/*
 * Measures decoding and encoding of a synthetic bag, by this program's codec and by the
 * protocol-buffer library. FullBag() encodes the bag once; the decoders read its bytes and the
 * encoders write a message decoded from them, so the speeds refer to the same content.
 */
#include <benchmark/benchmark.h>

#include "bag.pb.h"
#include "net_messages/Codec.h"
#include "net_messages/Items.h"

// The contents of a full bag, compared with the classes that the protocol-buffer compiler generates
// for the same message.

namespace proto {
namespace {

const std::string& FullBag() {
    static const std::string bytes = [] {
        S2cSyncItemsData bag;
        // Makes 500 entries, a plain item and a gem in turn. The gems repeat 30 values of tid,
        // while obj_id is different for each; 63 of them (i = 0, 4, ... 248) carry two default
        // pages.
        for (int i = 0; i < 250; ++i) {
            ItemData& item = bag.items.emplace_back();
            item.tid = 10001 + i;
            item.num = 1 + i * i;
            item.create_time = 1766500000;
            ItemData& gem = bag.items.emplace_back();
            gem.tid = 20001 + i % 30;
            gem.num = 1;
            gem.sub_type = 21;
            gem.obj_id = 500000 + i;
            gem.gemstone_attrib_id = 300 + i;
            if (i % 4 == 0) gem.page_info.resize(2);
        }
        std::string encoded;
        Encode(bag, encoded);
        return encoded;
    }();
    return bytes;
}

// The bag is new in each iteration, so its allocations and destruction count towards the time.
void Decode(benchmark::State& state) {
    for (auto _ : state) {
        S2cSyncItemsData bag;
        benchmark::DoNotOptimize(Decode(FullBag(), bag));
    }
    state.SetBytesProcessed(state.iterations() * FullBag().size());
}
void Decode_library(benchmark::State& state) {
    for (auto _ : state) {
        reference::S2cSyncItemsData bag;
        benchmark::DoNotOptimize(bag.ParseFromString(FullBag()));
    }
    state.SetBytesProcessed(state.iterations() * FullBag().size());
}

// Runs either encoder with one output string that is kept between iterations, so the encoder must
// replace what the string holds.
template <class Message, class Encoder>
void EncodeWith(benchmark::State& state, const Message& message, Encoder encode) {
    std::string bytes;
    for (auto _ : state) {
        encode(message, bytes);
        benchmark::DoNotOptimize(bytes.data());
    }
    // Compares the last output after timing has ended; a difference in a single byte marks the run
    // as failed.
    if (bytes != FullBag()) state.SkipWithError("the encoded bytes differ");
    state.SetBytesProcessed(state.iterations() * bytes.size());
}
void Encode(benchmark::State& state) {
    S2cSyncItemsData bag;
    Decode(FullBag(), bag);
    EncodeWith(state, bag, [](const auto& from, std::string& to) { Encode(from, to); });
}
void Encode_library(benchmark::State& state) {
    reference::S2cSyncItemsData bag;
    bag.ParseFromString(FullBag());
    EncodeWith(state, bag, [](const auto& from, std::string& to) { from.SerializeToString(&to); });
}

BENCHMARK(Decode);
BENCHMARK(Decode_library);
BENCHMARK(Encode);
BENCHMARK(Encode_library);

}  // namespace
}  // namespace proto
