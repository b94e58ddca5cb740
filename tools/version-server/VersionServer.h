#pragma once

#include <string>

#include "engine/framework/VersionList.h"
#include "version-server/FileServer.h"

/// Serves the files of a folder, such as "Assets/Res/...", to clients as the newest version.
class VersionServer {
  public:
    struct Options {
        std::string folder;
        bool isForced = false;  // clients must install a newer program before playing
        bool isReview = false;
    };
    explicit VersionServer(Options options, int port = 0);

    /// The address at which clients look for new versions.
    std::string Address() const;
    /// Reads the folder again.
    void Publish();

    FileServer& Files() { return m_Files; }

  private:
    /// Adds the files below a path, which is empty or ends in a "/".
    void Put(const std::string& path, engine::VersionList& versions);

    const Options m_Options;
    FileServer m_Files;
};
