#pragma once

#include <cstdint>
#include <deque>
#include <set>
#include <string>
#include <string_view>

#include "engine/framework/VersionList.h"
#include "engine/framework/Web.h"
#include "engine/objects/Routine.h"
#include "engine_core/Callback.h"

namespace engine {

/// Brings the installed assets to the version that a server names. Its steps are routines, to be
/// run one after the other; each may be run again when it has failed. Downloaded files count only
/// when all of them are there: with tables of two versions a client fights battles of its own.
class ResourceUpdater {
  public:
    /// Of the list of files, plain and packed.
    struct ListNumbers {
        int32_t length = 0, hashCode = 0, compressedLength = 0, compressedHashCode = 0;
    };
    struct Missing {
        int32_t count = 0;
        int64_t compressedLength = 0, length = 0;  // bytes
    };

    /// Whoever sits on the line could change what http brings. Within this machine nobody does.
    static bool MayUse(std::string_view server);
    /// Asks for what the client is changed by. Neither may it come from elsewhere after all, nor be
    /// longer than promised.
    static WebRequest Ask(const std::string& address, int64_t mostBytes);
    /// The address below which lists and files lie.
    void SetPrefix(std::string prefix);
    /// Whether another version is wanted than the one whose list is here.
    bool NeedsList(int32_t version);

    using ListDone = Callback<void(const std::string& address, const std::string& error)>;
    /// The error is empty when all went well.
    Routine UpdateList(ListNumbers numbers, ListDone done);

    struct Verifying {
        Callback<void(int32_t count, int64_t length)> started;
        Callback<void(const std::string& path, bool isWhole)> verified;
        Callback<void()> done;
    };
    /// Looks at what was downloaded before, and deletes what is damaged.
    Routine Verify(Verifying tell);

    /// Finds out what is missing, and deletes what is wanted no more. When nothing is missing, the
    /// downloads count from then on.
    Routine Check(Callback<void(const Missing&)> done);

    struct Downloading {
        Callback<void(int64_t compressedBytes)> progress;
        Callback<void(bool isComplete)> done;
    };
    /// All that is missing. What has come stays, also when others fail.
    Routine Download(Downloading tell);

    /// Where a server keeps them. The names change with the bytes, so that neither a cache nor a
    /// server that just changes versions can hand out a mix.
    static std::string NameOf(const VersionFile& file) { return "files/" + file.sha256; }
    static std::string NameOfList(int32_t compressedHashCode);

  private:
    static std::string Folder();
    static std::string FileOf(const VersionFile& file) { return Folder() + "/" + file.path; }
    bool ReadList();
    bool UseList(std::string text);
    /// Says why not, or nothing.
    std::string Keep(const VersionFile& file, const WebAnswer& answer);
    void DeleteStrangers(const std::string& folder, const std::string& path) const;
    void UseDownloads() const;

    std::string m_Prefix;
    std::string m_ListText;
    VersionList m_List;
    std::set<std::string> m_Downloaded;  // paths of files that are whole
    std::deque<const VersionFile*> m_Missing;
    int64_t m_Fetched = 0;  // packed bytes since the check
};

}  // namespace engine
