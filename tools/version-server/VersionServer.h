#pragma once

#include <string>

#include "engine/framework/VersionList.h"
#include "version-server/FileServer.h"

/// Offers the files of a folder, "Assets/Res/..." as the client reads them, as the newest version.
class VersionServer {
  public:
    struct Options {
        std::string folder;
        bool isForced = false;  // clients as old as this one may play no more
        bool isReview = false;
    };
    explicit VersionServer(Options options, int port = 0);

    /// Where clients look for versions.
    std::string Address() const;
    /// Reads the folder anew.
    void Offer();

    FileServer& Files() { return m_Files; }

  private:
    /// All below a path, which is empty or ends in a "/".
    void Put(const std::string& path, engine::VersionList& versions);

    const Options m_Options;
    FileServer m_Files;
};
