/*
 * Measures how fast records are loaded, packed and unpacked, for two record types that are passed
 * as the template parameter What. Sample builds one filled record per type, and Saved and Packed
 * turn it into the two byte formats that the benchmarks read. Copy carries the same content into a
 * protocol-buffer message with the help of the field descriptions. Since the sample is made from a
 * fixed seed, all variants of a type handle equal data.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "BattleCreateParams.pb.h"
#include "ResSkillDesc.pb.h"
#include "battle/protocol/BattleCreation.h"
#include "codec/RecordInfo.h"
#include "codec/VornReadBuf.h"
#include "codec/VornWriteBuf.h"
#include "tables/battle/Skills.h"

// Two wide records: a row of the skill table and what a battle is created from. Each is compared
// with a plain copy of its bytes, and with the protocol-buffer library on the same content.

namespace {

using Bytes = std::vector<uint8_t>;
using google::protobuf::Message;

// Pairs a record with the message that mirrors it. Both need the same field names, because Copy
// matches fields by name.
struct Skill {
    using Record = ResSkillDescExport;
    using Proto = reference::ResSkillDesc;
};
struct Creation {
    using Record = BattleProtocol::BattleCreateParams;
    using Proto = reference::BattleCreateParams;
};

/// Fills a record like a table row: short texts, small numbers, and zero in half of the fields.
void Fill(const codec::RecordInfo& info, char* record, std::mt19937& random) {
    // Works on raw memory through the offsets in the field list, and calls itself for nested
    // records. The record must be constructed already, as strings are assigned and not created.
    for (const codec::Field& field : info.fields) {
        char* at = record + field.offset;
        // A Text field lies in the record itself and must have room for 20 bytes: 19 letters and
        // spaces and the closing zero. Numbers get only the first byte of each element, a value
        // from 0 to 99, and the other bytes keep what they had.
        if (field.kind == codec::Kind::String)
            *reinterpret_cast<std::string*>(at) = "Skill/Hero/Kestrel/Strike.xml";
        else if (field.kind == codec::Kind::Text)
            std::memcpy(at, "Kestrel of the Tide", 20);
        else if (field.record)
            for (int i = 0; i < field.count; ++i)
                Fill(*field.record, at + i * field.stride, random);
        else
            for (int i = 0; i < field.count; ++i)
                at[i * field.ElementSize()] = random() % 2 ? static_cast<char>(random() % 100) : 0;
    }
}

void Copy(const codec::RecordInfo& info, const char* record, Message& message) {
    const auto* reflection = message.GetReflection();
    for (const codec::Field& field : info.fields) {
        const char* at = record + field.offset;
        // Null if the message has no field of this name, and the calls below need a valid one.
        const auto* target = message.GetDescriptor()->FindFieldByName(field.name);
        if (field.kind == codec::Kind::String) {
            reflection->SetString(&message, target, *reinterpret_cast<const std::string*>(at));
        } else if (field.kind == codec::Kind::Text) {
            // Read as a C string, so it ends at the first zero byte and not at the size of the
            // field.
            reflection->SetString(&message, target, at);
        } else if (field.record) {
            // An array adds one message per element, while a single record is written into the one
            // message of that field.
            for (int i = 0; i < field.count; ++i)
                Copy(*field.record, at + i * field.stride,
                     field.isArray ? *reflection->AddMessage(&message, target)
                                   : *reflection->MutableMessage(&message, target));
        } else {
            for (int i = 0; i < field.count; ++i) {
                // One byte is enough, because Fill sets only the first byte of a number and keeps
                // it below 100.
                const int value = at[i * field.ElementSize()];
                // Reflection checks types and aborts on a mismatch, so the setter must fit the
                // declared type. Elements of arrays are expected to be int32, and single values
                // uint64 or int32.
                if (field.isArray)
                    reflection->AddInt32(&message, target, value);
                else if (target->cpp_type() == target->CPPTYPE_UINT64)
                    reflection->SetUInt64(&message, target, static_cast<uint64_t>(value));
                else
                    reflection->SetInt32(&message, target, value);
            }
        }
    }
}

template <class What>
const typename What::Record& Sample() {
    // One record per type, filled on first use and then shared by Packed, Saved and the library
    // variants.
    static const typename What::Record record = [] {
        typename What::Record filled;
        std::mt19937 random(1);
        Fill(What::Record::Info, reinterpret_cast<char*>(&filled), random);
        return filled;
    }();
    return record;
}

template <class What>
Bytes Packed() {
    // Packs into a buffer that is larger than needed and then cuts it to the bytes used, so that
    // the benchmarks read and count only real content.
    Bytes bytes(10'000);
    int32_t used = 0;
    Sample<What>().pack(bytes, 10'000, used, 0);
    bytes.resize(static_cast<size_t>(used));
    return bytes;
}

template <class What>
Bytes Saved() {
    VornWriteBuf writer(What::Record::Info.rowSize);
    Sample<What>().save(writer);
    // Copies the bytes out, since the writer and its buffer end with this function.
    return {writer.getBeginPtr(), writer.getBeginPtr() + writer.getUsedSize()};
}

void CopyBytes(benchmark::State& state, const Bytes& from) {
    Bytes to(from.size());
    for (auto _ : state) {
        // Together with ClobberMemory this keeps the copy alive: without them the compiler could
        // drop a memcpy whose result nobody reads.
        benchmark::DoNotOptimize(from.data());
        std::memcpy(to.data(), from.data(), from.size());
        benchmark::ClobberMemory();
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(from.size()));
}

template <class What>
void Load(benchmark::State& state) {
    const Bytes bytes = Saved<What>();
    // Reused by all iterations, so strings can keep their memory. This is the cost of loading into
    // a used record, not into a new one.
    typename What::Record record;
    for (auto _ : state) {
        // A new reader for each iteration, so that reading starts at the first byte again.
        VornReadBuf reader(bytes, static_cast<int32_t>(bytes.size()));
        benchmark::DoNotOptimize(record.load(reader, 0));
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(bytes.size()));
}
template <class What>
void Load_memcpy(benchmark::State& state) {
    CopyBytes(state, Saved<What>());
}

template <class What>
void Unpack(benchmark::State& state) {
    const Bytes bytes = Packed<What>();
    typename What::Record record;
    for (auto _ : state) {
        VornReadBuf reader(bytes, static_cast<int32_t>(bytes.size()));
        benchmark::DoNotOptimize(record.unpack(reader, 0));
    }
    state.SetBytesProcessed(state.iterations() * static_cast<int64_t>(bytes.size()));
}
template <class What>
void Pack(benchmark::State& state) {
    const auto& record = Sample<What>();
    Bytes bytes(10'000);
    int32_t used = 0;
    for (auto _ : state) benchmark::DoNotOptimize(record.pack(bytes, 10'000, used, 0));
    // Uses the size that the last call of pack reported. The record doesn't change, so it is the
    // same for each iteration.
    state.SetBytesProcessed(state.iterations() * used);
}
template <class What>
void Pack_memcpy(benchmark::State& state) {
    CopyBytes(state, Packed<What>());
}

template <class What>
void Unpack_library(benchmark::State& state) {
    typename What::Proto message;
    const auto& record = Sample<What>();
    Copy(What::Record::Info, reinterpret_cast<const char*>(&record), message);
    // Serialised once before the loop, so only parsing is timed. No byte rate is reported: the
    // encodings differ in size, so compare the time per record.
    const std::string bytes = message.SerializeAsString();
    // ParseFromString clears the message first, so the fields don't pile up over the iterations.
    for (auto _ : state) benchmark::DoNotOptimize(message.ParseFromString(bytes));
}
template <class What>
void Pack_library(benchmark::State& state) {
    typename What::Proto message;
    const auto& record = Sample<What>();
    Copy(What::Record::Info, reinterpret_cast<const char*>(&record), message);
    Bytes bytes(10'000);
    for (auto _ : state) benchmark::DoNotOptimize(message.SerializeToArray(bytes.data(), 10'000));
}

// Load_memcpy copies the saved bytes and belongs to Load. Pack_memcpy copies the packed bytes and
// is the yardstick for both Pack and Unpack.
BENCHMARK(Load<Skill>);
BENCHMARK(Load_memcpy<Skill>);
BENCHMARK(Unpack<Skill>);
BENCHMARK(Unpack_library<Skill>);
BENCHMARK(Pack<Skill>);
BENCHMARK(Pack_library<Skill>);
BENCHMARK(Pack_memcpy<Skill>);

BENCHMARK(Load<Creation>);
BENCHMARK(Load_memcpy<Creation>);
BENCHMARK(Unpack<Creation>);
BENCHMARK(Unpack_library<Creation>);
BENCHMARK(Pack<Creation>);
BENCHMARK(Pack_library<Creation>);
BENCHMARK(Pack_memcpy<Creation>);

}  // namespace
