/*
 * Sends map cells and fog data through MapSerializer and back, and checks what survives, what
 * reading changes and which input is refused. The cell tests start from Cells(), which gives a
 * small map with a known header. They write it to a string, read that into a second object and
 * compare the two. The truncation tests cut complete output at each length, so they follow the
 * format without knowing its fields.
 */
#include "battle/map/MapSerializer.h"

#include <gmock/gmock.h>

#include "battle/map/MapBaseInfo.h"

namespace {

using testing::ElementsAre;

MapBaseInfo Cells(int rowNum, int columnNum) {
    MapBaseInfo info;
    info.InitCells(-200, 300, 4000, rowNum, columnNum);
    info.Version = 2;
    info.MapID = 7;
    return info;
}

TEST(MapSerializer, PreservesCellsAndListsGrassAreas) {
    MapBaseInfo info = Cells(2, 2);
    // Two cells share id 3 and cell 1 keeps its default, so the expected list {3, 5} shows that an
    // id appears once and an unset cell adds none.
    info.cellInfo[0].grassAreaId = info.cellInfo[3].grassAreaId = 3;
    info.cellInfo[2].grassAreaId = 5;
    // Index 8 on a map of four cells: there are more heights than cells, and they must survive
    // too.
    info.heights[8] = -70;
    MapBaseInfo read;
    ASSERT_TRUE(MapSerializer::ReadMapCell(MapSerializer::WriteMapCell(info), read));
    EXPECT_THAT((std::array{read.MapID, read.LeftBottomPointX, read.CellSize, read.heights[8]}),
                ElementsAre(7, -200, 4000, -70));
    EXPECT_THAT(read.grassIDs, ElementsAre(3, 5));
    EXPECT_EQ(MapSerializer::WriteMapCell(Cells(1, 1)).size(), 46u);
}

TEST(MapSerializer, RemovesBorderCellsOfBlockedAreas) {
    MapBaseInfo info = Cells(13, 13), read;
    // Cells lie row by row, so x = 5, z = 5 is index 5 + 5 * 13 = 70. The returned reference
    // serves both for setting and for checking.
    const auto cell = [&](MapBaseInfo& in, int x, int z) -> uint8_t& {
        return in.cellInfo[static_cast<size_t>(x + z * 13)].block;
    };
    cell(info, 0, 5) = 1;  // on the outermost ring
    // A block of 5 by 5 loses two layers, 25 to 9 to 1 cells, which leaves only (5, 5).
    for (int x = 3; x < 8; ++x)
        for (int z = 3; z < 8; ++z) cell(info, x, z) = 1;
    ASSERT_TRUE(MapSerializer::ReadMapCell(MapSerializer::WriteMapCell(info), read));
    for (int x = 0; x < 13; ++x)
        for (int z = 0; z < 13; ++z) {
            const bool isKept = (x == 0 && z == 5) || (x == 5 && z == 5);
            EXPECT_EQ(cell(read, x, z), isKept) << x << ' ' << z;
        }
}

TEST(MapSerializer, RejectsTruncatedCellData) {
    const std::string complete = MapSerializer::WriteMapCell(Cells(3, 2));
    MapBaseInfo info = Cells(1, 1);
    for (size_t length = 0; length < complete.size(); ++length)
        EXPECT_FALSE(MapSerializer::ReadMapCell(complete.substr(0, length), info)) << length;
    std::string wide = complete;
    // Two little-endian values of 2147483647, whose product no longer fits in 32 bits. The literal
    // holds no zero byte, so its full eight bytes are copied.
    wide.replace(16, 8, "\xff\xff\xff\x7f\xff\xff\xff\x7f");
    EXPECT_FALSE(MapSerializer::ReadMapCell(wide, info));
    EXPECT_EQ(info.cellInfo.size(), 1u);  // the old data is kept
}

TEST(MapSerializer, PreservesFogAndRejectsTruncatedFogData) {
    MapFogBaseInfo fog, read;
    fog.RowNum = fog.ColumnNum = 1;
    fog.cellInfo = {{.block = 1, .height = -5, .slopType = SlopType::Slop_C}};
    fog.circlePoints.resize(2);
    fog.circlePoints[0] = {{{.pointArr = {1, -2}}, {}}};
    fog.airCirclePoints = {{}, {.cellOffsetXArr = {3}, .cellOffsetZArr = {-4}}};
    const std::string complete = MapSerializer::WriteMapFog(fog);
    ASSERT_TRUE(MapSerializer::ReadMapFog(complete, read));
    EXPECT_EQ(read.cellInfo[0].height, -5);
    // Two entries were written, but reading fills the list up to ten. Writing those ten again must
    // still give the same bytes.
    ASSERT_EQ(read.circlePoints.size(), 10u);
    ASSERT_TRUE(read.circlePoints[0]);
    EXPECT_THAT((*read.circlePoints[0])[0].pointArr, ElementsAre(1, -2));
    EXPECT_FALSE(read.circlePoints[1]);
    EXPECT_THAT(read.airCirclePoints[1].cellOffsetZArr, ElementsAre(-4));
    EXPECT_EQ(MapSerializer::WriteMapFog(read), complete);
    for (size_t length = 0; length < complete.size(); ++length)
        EXPECT_FALSE(MapSerializer::ReadMapFog(complete.substr(0, length), read)) << length;
}

}  // namespace
