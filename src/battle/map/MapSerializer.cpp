/*
 * Converts map cells and fog between packed bytes and structs. The Load functions fetch an asset
 * and pass its bytes to the Read functions, which fill a local struct through Reader and move it
 * to the caller's struct only once everything has been read. The Write functions emit the same
 * fields in the same order, and the Save functions store that string as a new file. A failure in
 * Reader sticks, so it is checked only where a list gets its size and at the end. Reading cells
 * also thins the walls, so writing a loaded map does not give back its original bytes.
 */
#include "battle/map/MapSerializer.h"

#include <algorithm>

#include "battle/map/MapBaseInfo.h"
#include "codec/ResourceMgrExport.h"
#include "codec/VornReadBuf.h"
#include "foundation/FileMgr.h"
#include "foundation/LogUtils.h"

namespace {

constexpr int kErosion = 2;  ///< cells that a wall loses on each side

std::string AssetPath(const std::string& file) {
    return "Assets/Res/" + file + ".bytes";
}

/// Reads numbers. Past the end of the bytes, all numbers are 0 and Failed() is true.
class Reader {
  public:
    explicit Reader(std::string_view bytes)
        : m_Buffer({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()},
                   static_cast<int32_t>(bytes.size())) {}

    // The fold reads from left to right, so the order of the arguments is the order in the file.
    template <class... Numbers>
    void operator()(Numbers&... numbers) {
        (Read(numbers), ...);
    }
    template <class Number>
    Number Get() {
        // After a failed read this gives 0. A count taken from it would look valid, but HasRoom
        // still refuses it because m_Failed sticks.
        Number number{};
        Read(number);
        return number;
    }
    /// True when `count` entries of at least `size` bytes can follow.
    bool HasRoom(int64_t count, int64_t size) {
        // Dividing avoids the overflow that count * size could have: with 10 bytes left and a size
        // of 4, 10 / 4 = 2, so a count of 3 fails. The check comes before any allocation, so a
        // damaged count cannot ask for more entries than the bytes left could hold.
        if (count < 0 || count > m_Buffer.getLeftSize() / size) m_Failed = true;
        return !m_Failed;
    }
    /// Resizes a list for entries of at least `size` bytes, or fails.
    template <class Entry>
    bool Resize(std::vector<Entry>& list, int64_t count, int64_t size) {
        if (HasRoom(count, size)) list.resize(static_cast<size_t>(count));
        return !m_Failed;
    }
    bool Failed() const { return m_Failed; }

  private:
    template <class Number>
    void Read(Number& number) {
        // The type of the variable sets the width in the file, so changing the type of a field
        // changes the format.
        if (m_Buffer.read(&number, sizeof(number)) == VornError::VORN_NO_ERROR) return;
        number = {};
        m_Failed = true;
    }

    VornReadBuf m_Buffer;
    bool m_Failed = false;
};

// Counterpart of Reader: appends the raw bytes of each number without padding. Arguments need
// their exact type, which is why counts are cast at the call.
class Writer {
  public:
    template <class... Numbers>
    void operator()(const Numbers&... numbers) {
        (m_Bytes.append(reinterpret_cast<const char*>(&numbers), sizeof(numbers)), ...);
    }
    std::string Take() { return std::move(m_Bytes); }

  private:
    std::string m_Bytes;
};

int64_t CellCount(int rowNum, int columnNum) {
    // The product is made in 64 bits, so 65536 x 65536 gives 4294967296. The signs are tested
    // first because two negative sides would give a positive count; -1 makes HasRoom fail.
    return rowNum < 0 || columnNum < 0 ? -1 : int64_t{rowNum} * columnNum;
}

/// Frees every static cell that has a free one within two cells along an axis, judged by the cells
/// as they were read. The outermost cells stay.
void Erode(MapBaseInfo& info) {
    // Cells are collected first and freed afterwards. Freed on the spot, each would expose its
    // neighbour, and the wall would be eaten away as the scan moves on.
    std::vector<size_t> freed;
    const auto isDeepInside = [&](int x, int z) {
        // In a long wall from x = 10 to 14, only x = 12 stays: its neighbours at distance 1 and 2
        // are all static, while 13 already finds a free cell at 15.
        for (int i = 1; i <= kErosion; ++i)
            if (!MapSerializer::IsStaticBlock(info, x - i, z) ||
                !MapSerializer::IsStaticBlock(info, x + i, z) ||
                !MapSerializer::IsStaticBlock(info, x, z - i) ||
                !MapSerializer::IsStaticBlock(info, x, z + i))
                return false;
        return true;
    };
    for (int z = 1; z < info.ColumnNum - 1; ++z)
        for (int x = 1; x < info.RowNum - 1; ++x)
            if (MapSerializer::IsStaticBlock(info, x, z) && !isDeepInside(x, z))
                freed.push_back(static_cast<size_t>(x + z * info.RowNum));
    for (const size_t index : freed) info.cellInfo[index].block = 0;
}

bool WriteNewFile(const std::string& file, const std::string& bytes) {
    const std::string path = AssetPath(file);
    IFile& files = FileMgr::Instance();
    // The test for an existing file comes first, so WriteFile is never reached for one. False can
    // therefore mean either an existing file or a failed write.
    return !files.FileExit(path) && files.WriteFile(path, bytes);
}

}  // namespace

bool MapSerializer::IsStaticBlock(const MapBaseInfo& mapBaseInfo, int row, int line) {
    const int index = row + line * mapBaseInfo.RowNum;
    // Only a block value of 1 is static. Other values count as free here, and Erode leaves them as
    // they are.
    return index < 0 || index >= static_cast<int>(mapBaseInfo.cellInfo.size()) ||
           mapBaseInfo.cellInfo[static_cast<size_t>(index)].block == 1;
}

void MapSerializer::LoadMapCell(const std::string& mapFile, MapBaseInfo& mapBaseInfo) {
    // The name is used as given, whereas LoadMapFog and SaveMapCell wrap theirs with AssetPath.
    const auto bytes = ResourceMgrExport::Instance().GetResBytes(mapFile);
    if (!bytes) {
        LogUtils::LogError("ReadBin()加载地图文件出错file:{0}", mapFile);
        return;
    }
    // An empty asset is no error: nothing is logged and the map keeps its data.
    if (!bytes->empty() && !ReadMapCell(*bytes, mapBaseInfo))
        LogUtils::LogError("MapSerializer:failed!damagedpath:{0}", mapFile);
}

bool MapSerializer::ReadMapCell(std::string_view bytes, MapBaseInfo& mapBaseInfo) {
    Reader read(bytes);
    MapBaseInfo info;
    read(info.Version, info.MapID, info.LeftBottomPointX, info.LeftBottomPointZ, info.RowNum,
         info.ColumnNum, info.CellSize);
    if (!read.Resize(info.cellInfo, CellCount(info.RowNum, info.ColumnNum), 2)) return false;
    for (MapOneCell& cell : info.cellInfo) {
        read(cell.block, cell.grassAreaId);
        // Collects each grass id once, in order of first appearance: cells with 0, 3, 3, 1, 3 add
        // 3 and then 1.
        const bool isListed =
            std::ranges::find(info.grassIDs, cell.grassAreaId) != info.grassIDs.end();
        if (cell.grassAreaId != 0 && !isListed) info.grassIDs.push_back(cell.grassAreaId);
    }
    // Heights belong to the corners of cells, so 10 x 20 cells have 11 x 21 = 231 of them.
    // Widening before the + 1 keeps the largest int from overflowing.
    const int64_t corners = (int64_t{info.RowNum} + 1) * (int64_t{info.ColumnNum} + 1);
    if (!read.Resize(info.heights, corners, 4)) return false;
    for (int& height : info.heights) read(height);
    if (read.Failed()) return false;
    // Runs on every read, so a map that is loaded, written and loaded again loses its border
    // twice.
    Erode(info);
    mapBaseInfo = std::move(info);
    return true;
}

// Writes no counts. ReadMapCell derives them from RowNum and ColumnNum, so cellInfo and heights
// must have exactly the matching sizes.
std::string MapSerializer::WriteMapCell(const MapBaseInfo& mapBaseInfo) {
    Writer write;
    write(mapBaseInfo.Version, mapBaseInfo.MapID, mapBaseInfo.LeftBottomPointX,
          mapBaseInfo.LeftBottomPointZ, mapBaseInfo.RowNum, mapBaseInfo.ColumnNum,
          mapBaseInfo.CellSize);
    for (const MapOneCell& cell : mapBaseInfo.cellInfo) write(cell.block, cell.grassAreaId);
    for (const int height : mapBaseInfo.heights) write(height);
    return write.Take();
}

bool MapSerializer::SaveMapCell(const std::string& mapFile, const MapBaseInfo& mapBaseInfo) {
    return WriteNewFile(mapFile, WriteMapCell(mapBaseInfo));
}

bool MapSerializer::LoadMapFog(const std::string& filePath, MapFogBaseInfo& config) {
    const std::string path = AssetPath(filePath);
    const auto bytes = ResourceMgrExport::Instance().GetResBytes(path);
    if (!bytes) {
        LogUtils::LogError("MapSerializer:failed!assetnotfoundpath:{0}", path);
        return false;
    }
    // An empty asset counts as success and leaves `config` unchanged.
    if (bytes->empty() || ReadMapFog(*bytes, config)) return true;
    LogUtils::LogError("MapSerializer:failed!damagedpath:{0}", path);
    return false;
}

bool MapSerializer::ReadMapFog(std::string_view bytes, MapFogBaseInfo& config) {
    Reader read(bytes);
    MapFogBaseInfo fog;
    read(fog.Version, fog.LeftBottomPointX, fog.LeftBottomPointZ, fog.RowNum, fog.ColumnNum,
         fog.CellSize);
    // A cell takes 6 bytes: 1 for block, 4 for height and 1 for the slope type.
    if (!read.Resize(fog.cellInfo, CellCount(fog.RowNum, fog.ColumnNum), 6)) return false;
    for (MapFogCellInfo& cell : fog.cellInfo) {
        read(cell.block, cell.height);
        cell.slopType = static_cast<SlopType>(read.Get<uint8_t>());
    }
    if (!read.Resize(fog.circlePoints, read.Get<uint8_t>(), 4)) return false;
    for (auto& circle : fog.circlePoints) {
        // A marker of 0 leaves the slot without a value, which differs from a slot that is present
        // with 0 lines. The marker is the 4 bytes that the Resize above demands per slot.
        if (read.Get<int32_t>() == 0) continue;
        circle.emplace();
        if (!read.Resize(*circle, read.Get<int32_t>(), 2)) return false;
        for (MapFogLinePointIdxAssemble& line : *circle) {
            if (!read.Resize(line.pointArr, read.Get<int16_t>(), 2)) return false;
            for (int16_t& point : line.pointArr) read(point);
        }
    }
    if (!read.Resize(fog.airCirclePoints, read.Get<int32_t>(), 2)) return false;
    for (MapFogLinePointOffsetXZAssemble& air : fog.airCirclePoints) {
        // A negative count is read as an empty entry, while a negative count of lines or points
        // fails the whole file.
        const int count = std::max<int>(read.Get<int16_t>(), 0);
        // An X and a Z offset take 4 bytes together, so this one check also covers the Z list.
        if (!read.Resize(air.cellOffsetXArr, count, 4)) return false;
        air.cellOffsetZArr.resize(air.cellOffsetXArr.size());
        for (size_t i = 0; i < air.cellOffsetXArr.size(); ++i)
            read(air.cellOffsetXArr[i], air.cellOffsetZArr[i]);
    }
    if (read.Failed()) return false;
    config = std::move(fog);
    return true;
}

std::string MapSerializer::WriteMapFog(const MapFogBaseInfo& config) {
    Writer write;
    write(config.Version, config.LeftBottomPointX, config.LeftBottomPointZ, config.RowNum,
          config.ColumnNum, config.CellSize);
    for (const MapFogCellInfo& cell : config.cellInfo)
        write(cell.block, cell.height, static_cast<uint8_t>(cell.slopType));
    // The file has a fixed 10 slots: those absent from `config` get a marker of 0, and those past
    // the tenth are not written.
    write(uint8_t{MapFogBaseInfo::maxCircleCnt});
    for (int slot = 0; slot < MapFogBaseInfo::maxCircleCnt; ++slot) {
        const auto index = static_cast<size_t>(slot);
        if (index >= config.circlePoints.size() || !config.circlePoints[index]) {
            write(int32_t{0});
            continue;
        }
        const MapFogBaseInfo::Lines& lines = *config.circlePoints[index];
        write(int32_t{slot + 1}, static_cast<int32_t>(lines.size()));  // any value but 0
        for (const MapFogLinePointIdxAssemble& line : lines) {
            // The count has 16 bits, which limits a line to 32767 points.
            write(static_cast<int16_t>(line.pointArr.size()));
            for (const int16_t point : line.pointArr) write(point);
        }
    }
    write(static_cast<int32_t>(config.airCirclePoints.size()));
    for (const MapFogLinePointOffsetXZAssemble& air : config.airCirclePoints) {
        write(static_cast<int16_t>(air.cellOffsetXArr.size()));
        // The X list sets the count for both, so the Z list must be at least as long.
        for (size_t i = 0; i < air.cellOffsetXArr.size(); ++i)
            write(air.cellOffsetXArr[i], air.cellOffsetZArr[i]);
    }
    return write.Take();
}

bool MapSerializer::SaveMapFog(const std::string& filePath, const MapFogBaseInfo& config) {
    return WriteNewFile(filePath, WriteMapFog(config));
}
