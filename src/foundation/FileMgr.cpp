/*
 * Passes file access on to the engine's Files, behind an interface that callers get from
 * FileMgr::Instance(). Deleting what is absent and creating a file that exists both count as
 * success.
 */
#include "foundation/FileMgr.h"

#include "engine_core/Files.h"

using engine::Files;

bool LocalFile::FileExit(const std::string& filePath) const {
    return Files::Exists(filePath);
}

bool LocalFile::DelFile(const std::string& filePath) {
    return !Files::Exists(filePath) || Files::Delete(filePath);
}

bool LocalFile::CreateFile(const std::string& filePath) {
    // An existing file keeps its content; only a missing one is written.
    return Files::Exists(filePath) || Files::Write(filePath, {});
}

bool LocalFile::WriteFile(const std::string& filePath, std::string_view data) {
    return Files::Write(filePath, data);
}

std::optional<std::string> LocalFile::ReadFile(const std::string& filePath) const {
    return Files::Read(filePath);
}

bool LocalFile::DirExit(const std::string& dirPath) const {
    return Files::FolderExists(dirPath);
}

bool LocalFile::DelDir(const std::string& dirPath) {
    if (!Files::FolderExists(dirPath)) return true;
    // Both lists are needed: a folder that holds only other folders has no files to list.
    const bool isEmpty = Files::List(dirPath).empty() && Files::ListFolders(dirPath).empty();
    return isEmpty && Files::Delete(dirPath);
}

bool LocalFile::CreateDir(const std::string& dirPath) {
    return Files::MakeFolder(dirPath);
}

IFile& FileMgr::Instance() {
    // Never destroyed, so the reference stays valid during shutdown.
    static auto* const file = new LocalFile;
    return *file;
}
