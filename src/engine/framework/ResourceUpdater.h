#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/framework/VersionList.h"
#include "engine/framework/Web.h"
#include "engine/objects/Routine.h"
#include "engine_core/Callback.h"
#include "engine_core/FolderLock.h"

namespace engine {

/// Updates the assets to the version that a server names. The steps are routines, to be run one
/// after the other; a failed step can be repeated. Downloaded files are only used when all are
/// complete: with tables of mixed versions, the client's battles would differ from the server's.
class ResourceUpdater {
  public:
    /// Length and checksum of the file list, plain and compressed.
    struct FileListInfo {
        int32_t length = 0, hashCode = 0, compressedLength = 0, compressedHashCode = 0;
    };
    struct MissingFiles {
        int32_t count = 0;
        int64_t compressedLength = 0, length = 0;  // bytes
    };

    /// True for https and for this machine. Other http answers could be changed on the way.
    static bool IsTrusted(std::string_view server);
    /// Requests a file that changes the client. Fails when IsTrusted() rejects the address or a
    /// redirect, or when the file is longer than `maxBytes`.
    static WebRequest Request(const std::string& address, int64_t maxBytes);
    /// Sets the base address of lists and files.
    void SetPrefix(std::string prefix);
    /// True when the stored list is missing, damaged or of another version.
    bool NeedsList(int32_t version);

    using ListDone = Callback<void(const std::string& address, const std::string& error)>;
    /// Downloads the list. The error is empty on success.
    Routine UpdateList(FileListInfo info, ListDone done);

    struct VerifyCallbacks {
        Callback<void(int32_t count, int64_t length)> started;
        Callback<void(const std::string& path, bool isIntact)> verified;
        Callback<void()> done;
    };
    /// Checks the files downloaded earlier, and deletes damaged ones. Also uses those that another
    /// running client has downloaded.
    Routine Verify(VerifyCallbacks callbacks);

    /// Finds the missing files, and deletes downloads that are no longer needed. When no file is
    /// missing, the downloads are used from then on.
    Routine Check(Callback<void(const MissingFiles&)> done);

    struct DownloadCallbacks {
        Callback<void(int64_t compressedBytes)> progress;
        Callback<void(bool isComplete)> done;
    };
    /// Downloads all missing files. Continues after failures, as long as this completes more files.
    /// Complete ones are kept even if others fail.
    Routine Download(DownloadCallbacks callbacks);
    /// False when a downloaded file could not be written, for example because the disk is full.
    bool CanSave() const { return m_CanSave; }

    /// Names of files and lists on the server. They depend on the content, so that neither a cache
    /// nor a server that is being updated can deliver a mix of versions.
    static std::string NameOf(const VersionFile& file) { return "files/" + file.sha256; }
    static std::string NameOfList(int32_t compressedHashCode);

  private:
    /// Returns the folder for downloads: the first that no other running client of this player
    /// uses. In a shared folder, an update would replace files that the other client has yet to
    /// load.
    const std::string& Folder();
    std::vector<std::string> OtherFolders();
    std::string FileOf(const VersionFile& file) { return Folder() + "/" + file.path; }
    /// True when a file exists and is intact, possibly only after linking it from one of `others`.
    bool Has(const VersionFile& file, const std::vector<std::string>& others);
    bool ReadList();
    bool UseList(std::string text);
    /// Failed files move to the end of the missing ones.
    Routine DownloadUntilFailure(Callback<void(int64_t compressedBytes)> progress);
    /// Adds to `requests`, which has one for each of the first missing files, in their order.
    void RequestNext(std::deque<WebRequest>& requests);
    /// Stores a downloaded file. Returns the reason if that fails, otherwise nothing.
    std::string SaveFile(const VersionFile& file, const WebResponse& response);
    void UseDownloads();

    std::string m_Folder;  // use Folder(): empty until first needed
    std::optional<FolderLock> m_Lock;
    std::string m_Prefix;
    std::string m_ListText;
    VersionList m_List;
    std::set<std::string> m_Downloaded;  // paths of complete files
    std::deque<const VersionFile*> m_Missing;
    int64_t m_Fetched = 0;  // compressed bytes since Check()
    bool m_CanSave = true;
};

}  // namespace engine
