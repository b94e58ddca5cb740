#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Access to the game's own files. Nothing throws: failures return none or false.
class IFile {
  public:
    virtual ~IFile() = default;
    virtual bool FileExit(const std::string& filePath) const = 0;
    /// True when the file does not exist afterwards.
    virtual bool DelFile(const std::string& filePath) = 0;
    /// Creates an empty file unless it exists.
    virtual bool CreateFile(const std::string& filePath) = 0;
    /// Replaces the whole content. On failure the old content is kept.
    virtual bool WriteFile(const std::string& filePath, std::string_view data) = 0;
    virtual std::optional<std::string> ReadFile(const std::string& filePath) const = 0;
    virtual bool DirExit(const std::string& dirPath) const = 0;
    /// Fails for a folder that is not empty.
    virtual bool DelDir(const std::string& dirPath) = 0;
    virtual bool CreateDir(const std::string& dirPath) = 0;
};

/// The device's file system.
class LocalFile : public IFile {
  public:
    bool FileExit(const std::string& filePath) const override;
    bool DelFile(const std::string& filePath) override;
    bool CreateFile(const std::string& filePath) override;
    bool WriteFile(const std::string& filePath, std::string_view data) override;
    std::optional<std::string> ReadFile(const std::string& filePath) const override;
    bool DirExit(const std::string& dirPath) const override;
    bool DelDir(const std::string& dirPath) override;
    bool CreateDir(const std::string& dirPath) override;
};

class FileMgr {
  public:
    static IFile& Instance();
};
