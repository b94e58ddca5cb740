#pragma once

// Not used yet.

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "battle/Fwd.h"
#include "battle/map/GroundTypes.h"

struct MapFogCellInfo {
    uint8_t block = 0;
    int height = 0;
    SlopType slopType{};
};

/// Cells on a line of sight.
struct MapFogLinePointIdxAssemble {
    std::vector<int16_t> pointArr;
};

/// Cells within sight of a flyer, relative to its own cell.
struct MapFogLinePointOffsetXZAssemble {
    std::vector<int16_t> cellOffsetXArr;
    std::vector<int16_t> cellOffsetZArr;
};

struct MapFogBaseInfo {
    static constexpr int maxCircleCnt = 10;
    using Lines = std::vector<MapFogLinePointIdxAssemble>;

    int Version = 0;
    int LeftBottomPointX = 0;
    int LeftBottomPointZ = 0;
    int RowNum = 0;
    int ColumnNum = 0;
    int CellSize = 0;
    std::vector<MapFogCellInfo> cellInfo;
    std::vector<std::optional<Lines>> circlePoints;  ///< lines of sight, by the size of the circle
    std::vector<MapFogLinePointOffsetXZAssemble> airCirclePoints;
};

/// Reads and writes the two files that describe a map's cells and its fog. Numbers are
/// little-endian. A damaged file is logged, and the map keeps its old data.
class MapSerializer {
  public:
    /// Static blocks lose a border of two cells: walls of less than five cells vanish.
    static void LoadMapCell(const std::string& mapFile, MapBaseInfo& mapBaseInfo);
    /// Also true outside the cells.
    static bool IsStaticBlock(const MapBaseInfo& mapBaseInfo, int row, int line);
    static bool LoadMapFog(const std::string& filePath, MapFogBaseInfo& config);
    /// Both fail when the file exists already.
    static bool SaveMapCell(const std::string& mapFile, const MapBaseInfo& mapBaseInfo);
    static bool SaveMapFog(const std::string& filePath, const MapFogBaseInfo& config);

    /// The contents of the files.
    static bool ReadMapCell(std::string_view bytes, MapBaseInfo& mapBaseInfo);
    static bool ReadMapFog(std::string_view bytes, MapFogBaseInfo& config);
    static std::string WriteMapCell(const MapBaseInfo& mapBaseInfo);
    static std::string WriteMapFog(const MapFogBaseInfo& config);
};
