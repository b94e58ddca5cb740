/*
 * Checks the text form of a list of files and the packing of their contents. A list must survive
 * being written and parsed, and one bad line must invalidate it as a whole. Unpacking must return
 * nothing unless the data yields exactly the expected number of bytes.
 */
#include "engine/framework/VersionList.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

const std::string kSha(64, 'a');

TEST(VersionListTest, ReadsWhatItWrites) {
    // The blank in the path must not split the line wrongly, and the size of 5000000000 needs more
    // than 32 bits.
    const VersionList list{{{"Assets/Res/a b.txt", kSha, 5000000000, 7}, {"Assets/c", kSha, 0, 8}}};
    const auto read = VersionList::Parse(list.Write());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->files, list.files);
}

TEST(VersionListTest, RejectsWholeListIfOneLineIsInvalid) {
    const std::string good = kSha + " 1 1 Assets/a\n";
    ASSERT_TRUE(VersionList::Parse(good));
    // The good line parses alone, so the appended one causes the failure. The cases include a
    // repeated path, paths that leave the folder or have empty or "." parts, negative numbers, a
    // lacking field and a malformed hash.
    for (const std::string& line :
         {kSha + " 1 1 Assets/a", kSha + " 1 1 Assets/../../b", kSha + " 1 1 /etc/passwd",
          kSha + " 1 1 other/b", kSha + " 1 1 Assets/Res//Start/x",
          kSha + " 1 1 Assets/./Res/Start/x", kSha + " -1 1 Assets/b", kSha + " 1 -1 Assets/b",
          kSha + " 1 Assets/b", std::string("../../b 1 1 Assets/b"),
          kSha + " 1 1 Assets/Res/Start/BuildInfo.txt", kSha + " 1 1 Assets/Res/Scene/start.scene"})
        EXPECT_FALSE(VersionList::Parse(good + line)) << line;
}

TEST(PackingTest, UnpackFailsUnlessSizeMatches) {
    const std::string bytes(100000, 'x'), packed = Packing::Pack(bytes);
    EXPECT_EQ(Packing::Unpack(packed, 100000), bytes);
    EXPECT_FALSE(Packing::Unpack(packed, 99999));
    EXPECT_FALSE(Packing::Unpack(packed, 100001));
    EXPECT_FALSE(Packing::Unpack(packed, -1));
    // Memory for 2^60 bytes cannot be had, so this must end as an ordinary failure and not as an
    // exception.
    EXPECT_FALSE(Packing::Unpack(packed, int64_t{1} << 60));
    EXPECT_FALSE(Packing::Unpack(packed.substr(0, packed.size() / 2), 100000));
    EXPECT_EQ(Packing::Unpack(Packing::Pack(""), 0), "");
    // This is the well-known check value of CRC-32. Its top bit is set, so as a signed number it
    // is -873187034.
    EXPECT_EQ(Packing::Crc("123456789"), static_cast<int32_t>(0xcbf43926));
}

}  // namespace
}  // namespace engine
