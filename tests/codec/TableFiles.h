#pragma once

#include <optional>
#include <string>
#include <vector>

#include "TemporaryFolder.h"
#include "codec/RecordInfo.h"
#include "codec/TableFile.h"
#include "codec/VornWriteBuf.h"
#include "engine_core/TextAssets.h"

/// Writes table files from rows. While the object exists, tables are loaded from these files:
///
///     ResSkillDescExport skill;
///     skill.m_iSkillID = 1001;
///     files.Write<ResSkillDescExport>({skill});
class TableFiles {
  public:
    /// Where assets that are not written here come from.
    enum Fallback { Nothing, GameFiles };

    explicit TableFiles(Fallback fallback = Nothing) : m_Path(m_Folder.emplace().Path()) {
        std::vector<std::string> roots{m_Path};
        if (fallback == GameFiles) {
            roots.push_back(engine::Files::DataFolder());
            roots.push_back(engine::Files::ProgramFolder() + "/content");
        }
        engine::TextAssets::SetRoots(std::move(roots));
    }
    /// Writes to a folder from which assets are loaded already.
    explicit TableFiles(std::string folder) : m_Path(std::move(folder)) {}
    ~TableFiles() {
        if (m_Folder) engine::TextAssets::SetRoots({});
    }
    TableFiles(const TableFiles&) = delete;

    template <class Row>
    void Write(const std::vector<Row>& rows) {
        constexpr int32_t kHeaderSize = 136;
        const int32_t rowSize = Row::Info.rowSize;
        VornWriteBuf writer(kHeaderSize + rowSize * static_cast<int32_t>(rows.size()));
        writer.writeInt32(rowSize, 8);
        writer.reserve(kHeaderSize);
        for (const Row& row : rows) row.save(writer);
        WriteBytes(Row::Info.table, {reinterpret_cast<const char*>(writer.getBeginPtr()),
                                     static_cast<size_t>(writer.getUsedSize())});
    }
    /// Changes rows of the current table: `change` is called for each of them.
    template <class Row, class Change>
    void Edit(Change change) {
        codec::TableFile table(Row::Info);
        std::vector<Row> rows(static_cast<size_t>(table.Count()));
        for (Row& row : rows) {
            table.ReadRow(&row);
            change(row);
        }
        Write(rows);
    }
    void WriteBytes(const std::string& table, std::string_view bytes) {
        WriteAsset("Assets/Res/data/bin/" + table + ".bytes", bytes);
    }
    /// Writes any other asset, by its path in the game.
    void WriteAsset(const std::string& path, std::string_view bytes) {
        engine::Files::Write(m_Path + "/" + path, bytes);
    }
    std::string Read(const std::string& table) const {
        return engine::Files::Read(m_Path + "/Assets/Res/data/bin/" + table + ".bytes").value();
    }

  private:
    std::optional<TemporaryFolder> m_Folder;
    const std::string m_Path;
};
