#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Where the game keeps its own files. Nothing throws: a failure is none or false.
class IFile {
  public:
    virtual ~IFile() = default;
    virtual bool FileExit(const std::string& filePath) const = 0;
    /// True when there is no such file afterwards.
    virtual bool DelFile(const std::string& filePath) = 0;
    /// An empty one, unless it exists.
    virtual bool CreateFile(const std::string& filePath) = 0;
    /// The file then holds exactly these bytes, or what it held before.
    virtual bool WriteFile(const std::string& filePath, std::string_view data) = 0;
    virtual std::optional<std::string> ReadFile(const std::string& filePath) const = 0;
    virtual bool DirExit(const std::string& dirPath) const = 0;
    /// Refuses a folder that is not empty.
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
