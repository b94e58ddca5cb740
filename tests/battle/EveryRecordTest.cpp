/*
 * Feeds random bytes to every record class and checks that reading and writing stay within their
 * buffers, and that packed data survives a round trip. AllClasses() turns the compile-time list of
 * records into a table of descriptions and factories, so both tests can loop over types they don't
 * know. The random seeds are fixed, so a failure occurs again in the next run.
 */
#include <gtest/gtest.h>

#include <random>

#include "AllRecords.h"
#include "codec/RecordInfo.h"
#include "codec/VornReadBuf.h"
#include "codec/VornWriteBuf.h"

namespace {

using Bytes = std::vector<uint8_t>;
using Owner = std::unique_ptr<void, void (*)(void*)>;

struct RecordClass {
    const codec::RecordInfo* info;
    Owner (*make)();
};

std::vector<RecordClass> AllClasses() {
    std::vector<RecordClass> all;
    ForEachRecord([&]<class Record>() {
        const auto make = [] {
            // The owner holds a void pointer, so the deleter must carry the type. Neither lambda
            // captures anything, which lets both convert to plain function pointers.
            return Owner(new Record(), [](void* record) { delete static_cast<Record*>(record); });
        };
        all.push_back({&Record::Info, make});
    });
    return all;
}

/// Returns random bytes for all fields of a record: mostly small numbers, so that lengths and
/// counts are often valid, and sometimes any value.
Bytes RandomBytes(std::mt19937& random, size_t size) {
    Bytes bytes(size);
    for (uint8_t& byte : bytes) {
        const uint32_t draw = random();
        // Three quarters of the draws give 0, three sixteenths give 0 to 3, and the rest any byte.
        // For example, 0x0704 gives 7 & 3 = 3, and 0x0710 gives 7.
        byte = static_cast<uint8_t>(draw % 4 ? 0 : draw % 16 ? draw >> 8 & 3 : draw >> 8);
    }
    return bytes;
}

/// The array ends with the last byte, so that sanitizers detect every access beyond it.
void ReadAll(VornRecordInterface record, const Bytes& bytes) {
    const std::unique_ptr<uint8_t[]> exact(new uint8_t[bytes.size()]);
    std::ranges::copy(bytes, exact.get());
    const std::span<const uint8_t> span(exact.get(), bytes.size());
    const auto size = static_cast<int32_t>(bytes.size());
    // Starts outside the valid range, so a call that doesn't set it fails the check.
    int32_t used = -1;
    // Random data may be rejected, so the result is ignored and only the number of used bytes
    // counts.
    record.load(span, size, used, 0);
    EXPECT_TRUE(used >= 0 && used <= size);
    record.unpack(span, size, used, 0);
    EXPECT_TRUE(used >= 0 && used <= size);
}

TEST(EveryRecord, StaysWithinItsBuffersForRandomData) {
    std::mt19937 random(12345);
    for (const RecordClass& type : AllClasses()) {
        SCOPED_TRACE(type.info->name);
        const Owner owner = type.make();
        const VornRecordInterface record(*type.info, owner.get());
        const auto size = static_cast<size_t>(type.info->size);
        for (int round = 0; round < (size > 10'000 ? 3 : 40); ++round) {
            // Lengths run from 1 to 16 more than the record's size, so input can be cut short or
            // too long.
            ReadAll(record, RandomBytes(random, 1 + random() % (size + 16)));
            // The capacity is below the record's size and can be 0, which makes the writers run
            // into the end of the buffer.
            VornWriteBuf writer(static_cast<int32_t>(random() % size));
            record.pack(writer, 0);
            record.save(writer);
            std::string dump;
            if (round % 10 == 0) record.visualize(dump, 0, '\n');
        }
    }
}

TEST(EveryRecord, RoundTripsThroughPackAndUnpack) {
    std::mt19937 random(54321);
    const std::vector<RecordClass> all = AllClasses();
    size_t packed = 0;
    for (const RecordClass& type : all) {
        SCOPED_TRACE(type.info->name);
        const Owner owners[] = {type.make(), type.make()};
        VornRecordInterface first(*type.info, owners[0].get());
        VornRecordInterface second(*type.info, owners[1].get());
        const int32_t capacity = 4 * type.info->size + 64;
        VornWriteBuf written(capacity);
        VornWriteBuf rewritten(capacity);
        ReadAll(first, RandomBytes(random, static_cast<size_t>(capacity)));
        // Random bytes can leave a count that can't be packed. Such records are skipped, and the
        // check after the loop ensures that more than half weren't.
        if (first.pack(written, 0) != VornError::VORN_NO_ERROR) continue;  // noise in a count
        ++packed;
        VornReadBuf reader(written);
        EXPECT_EQ(second.unpack(reader, 0), VornError::VORN_NO_ERROR);
        // Unpacking must consume exactly what packing wrote.
        EXPECT_EQ(reader.getLeftSize(), 0);
        EXPECT_EQ(second.pack(rewritten, 0), VornError::VORN_NO_ERROR);
        // The packed bytes are compared instead of the records, so no record needs an equality
        // operator.
        EXPECT_EQ(VornReadBuf(written).Left(), VornReadBuf(rewritten).Left());
    }
    EXPECT_GT(packed, all.size() / 2);
}

}  // namespace
