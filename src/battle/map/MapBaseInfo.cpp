/*
 * Builds and empties the grid data of a map and reports its blocked cells to a state visitor.
 */
#include "battle/map/MapBaseInfo.h"

#include "base/StateVisitor.h"

void MapBaseInfo::InitCells(int leftBottomX, int leftBottomZ, int cellSize, int rowNum,
                            int columnNum) {
    // Needed because resize keeps existing cells: without it, a second call would leave old blocks
    // and grass in place.
    Release();
    LeftBottomPointX = leftBottomX;
    LeftBottomPointZ = leftBottomZ;
    CellSize = cellSize;
    RowNum = rowNum;
    ColumnNum = columnNum;
    cellInfo.resize(static_cast<size_t>(rowNum) * columnNum);
    // A grid of 2 by 3 cells has 3 * 4 = 12 corners.
    heights.assign(static_cast<size_t>(rowNum + 1) * (columnNum + 1), kGroundY);
}

void MapBaseInfo::Release() {
    cellInfo = {};
    grassIDs = {};
    heights = {};
}

void MapBaseInfo::State(StateVisitor& visit) const {
    for (size_t i = 0; i < cellInfo.size(); ++i) {
        const MapOneCell& cell = cellInfo[i];
        if (!cell.block && !cell.actor_block) continue;
        visit("cell", i);
        visit("block", cell.block);
        visit("actor_block", cell.actor_block);
    }
}
