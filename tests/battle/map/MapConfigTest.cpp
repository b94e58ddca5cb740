/*
 * Checks that a map configuration packed to a fixed size reads back with its values, and that a
 * buffer one byte shorter is refused.
 */
#include "battle/map/MapConfig.h"

#include "battle/Wire.h"

namespace MobaConfigDBMeta {
namespace {

TEST(MapConfig, IsReadFromAFileOfOneExactSize) {
    constexpr int32_t kFileSize = 2141282;
    // The packed form takes over two million bytes, so the structures live on the heap and not on
    // the stack.
    const auto map = std::make_unique<MobaPvpConfig>();
    map->stNeutralConfig.chGourpCnt = 1;
    map->stNeutralConfig.astGourpList[49].iBrithTime = 5;
    map->astPlayerConfigs[7].stAIMiningDIsAnchor.Z = -1;
    Bytes file = Packed(*map, kFileSize);
    ASSERT_EQ(file.size(), static_cast<size_t>(kFileSize));

    const auto read = std::make_unique<MobaPvpConfig>();
    ASSERT_EQ(Unpack(*read, file), VornError::VORN_NO_ERROR);
    EXPECT_EQ(read->stNeutralConfig.astGourpList[49].iBrithTime, 5) << "also behind the count";
    EXPECT_EQ(read->astPlayerConfigs[7].stAIMiningDIsAnchor.Z, -1);

    file.pop_back();
    EXPECT_EQ(Unpack(*read, file), VornError::VORN_ERR_SHORT_BUF_FOR_READ);
}

}  // namespace
}  // namespace MobaConfigDBMeta
