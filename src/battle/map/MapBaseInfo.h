#pragma once

#include <cstdint>
#include <vector>

#include "battle/Fwd.h"

struct MapOneCell {
    uint8_t block = 0;                   ///< 1: static block. Gates write their legion type + 1.
    uint8_t grassAreaId = 0;             ///< 0: no grass
    uint8_t actor_block = 0;             ///< CellActorBlockType
    uint8_t gate_block_legion_type = 0;  ///< never set: gates write `block`
};

/// The grid of square cells that a map consists of. Cell (x, z) is cellInfo[x + z * RowNum].
struct MapBaseInfo {
    int Version = 0;
    int MapID = 0;
    int LeftBottomPointX = 0;
    int LeftBottomPointZ = 0;
    int RowNum = 0;     ///< cells along x
    int ColumnNum = 0;  ///< cells along z
    int CellSize = 0;
    std::vector<MapOneCell> cellInfo;
    std::vector<uint8_t> grassIDs;  ///< each id in the cells once, in order of appearance
    std::vector<int> heights;       ///< of the (RowNum + 1) * (ColumnNum + 1) corners of the cells

    /// Creates free cells without grass, with all corners at ground level.
    void InitCells(int leftBottomX, int leftBottomZ, int cellSize, int rowNum, int columnNum);
    void Release();
    /// The ground is flat: the heights only affect the normals.
    int GetPosY(const LogicVector3& /*pos*/) const { return kGroundY; }

    void State(StateVisitor& visit) const;

    static constexpr int kGroundY = 2000;
};
