/*
 * Brings the asset files to the state that a version list describes. NeedsList() compares the
 * stored list with the wanted version, and UpdateList() replaces it if necessary. Verify() then
 * collects intact downloads in m_Downloaded, Check() puts what is still lacking into m_Missing,
 * and Download() fetches that. m_Missing points into m_List, so the list must not be replaced
 * between Check() and the end of Download(). TextAssets gets the download folder once nothing is
 * missing.
 */
#include "engine/framework/ResourceUpdater.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Assets.h"
#include "engine/framework/WebOptions.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

std::string ListFile() {
    return Files::PersistentFolder() + "/Updates.list";
}

/// Updates, Updates-2 and so on: one for each client that runs at the same time.
std::string FolderOf(int client) {
    const std::string first = Files::PersistentFolder() + "/Updates";
    return client == 1 ? first : Format("{0}-{1}", first, client);
}

bool IsIntact(const std::string& file, const VersionFile& expected) {
    // An empty path counts as a missing file. The length is compared first, so that a file of the
    // wrong size is not hashed.
    const auto bytes = file.empty() ? std::nullopt : Files::Read(file);
    return bytes && std::cmp_equal(bytes->size(), expected.length) &&
           Packing::Sha256(*bytes) == expected.sha256;
}

/// Deletes files that are not in `filesToKeep`: old ones would hide files that were installed
/// later.
void DeleteOtherFiles(const std::string& folder, const std::string& path,
                      const std::set<std::string>& filesToKeep) {
    for (const std::string& name : Files::List(folder))
        if (!filesToKeep.contains(path + name)) Files::Delete(folder + "/" + name);
    for (const std::string& name : Files::ListFolders(folder)) {
        const std::string inner = path + name + "/";
        // The set is sorted, so the first path not less than "Tables/" shows whether anything in
        // that folder is kept. With "Tables/Item.txt" in the set, the folder is searched further;
        // without such a path it is deleted whole.
        const auto first = filesToKeep.lower_bound(inner);
        if (first != filesToKeep.end() && first->starts_with(inner))
            DeleteOtherFiles(folder + "/" + name, inner, filesToKeep);
        else
            Files::Delete(folder + "/" + name);  // deletes a link, but not its target
    }
}

/// Limits the work per frame, so that the screen keeps moving.
class FrameBudget {
  public:
    // Callers ask before each file, so a single large file can still take longer than these 5 ms.
    // Assigning {} starts the time anew.
    bool IsSpent() const {
        constexpr double kSeconds = 0.005;
        return Clock::RealTime() - m_Begin >= kSeconds;
    }

  private:
    double m_Begin = Clock::RealTime();
};

}  // namespace

const std::string& ResourceUpdater::Folder() {
    // Tries Updates, Updates-2 and so on until a lock is ours. Later calls return at once, as
    // m_Lock keeps it. The folder must exist before it can be locked.
    for (int i = 1; !m_Lock || !m_Lock->IsOurs(); ++i) {
        m_Folder = FolderOf(i);
        Files::MakeFolder(m_Folder);
        m_Lock.emplace(m_Folder);
    }
    return m_Folder;
}

std::vector<std::string> ResourceUpdater::OtherFolders() {
    std::vector<std::string> others;
    // Stops at the first number without a folder. If this client uses Updates-2, and Updates and
    // Updates-3 exist, it returns those two.
    for (int i = 1; Files::FolderExists(FolderOf(i)); ++i)
        if (FolderOf(i) != Folder()) others.push_back(FolderOf(i));
    return others;
}

bool ResourceUpdater::Has(const VersionFile& file, const std::vector<std::string>& others) {
    const std::string ownFile = FileOf(file);
    // The linked file has to pass the same check as an own one; if it fails, the next folder is
    // tried.
    return IsIntact(ownFile, file) || std::ranges::any_of(others, [&](const std::string& other) {
               return Files::Link(ownFile, other + "/" + file.path) && IsIntact(ownFile, file);
           });
}

std::string ResourceUpdater::NameOfList(int32_t compressedHashCode) {
    // Unsigned, so that the name has no minus sign: -1 becomes "lists/4294967295".
    return Format("lists/{0}", static_cast<uint32_t>(compressedHashCode));
}

bool ResourceUpdater::IsTrusted(std::string_view server) {
    if (server.find('@') != server.npos) return false;  // the text before '@' is not the server
    return server.starts_with("https://") || IsOnThisMachine(server);
}

WebRequest ResourceUpdater::Request(const std::string& address, int64_t maxBytes) {
    return Web::Get(address, {}, {}, {maxBytes, &IsTrusted});
}

void ResourceUpdater::SetPrefix(std::string prefix) {
    // Backslashes are replaced first, so that those at the end are removed as well. Addresses are
    // built as prefix, "/" and name.
    std::ranges::replace(prefix, '\\', '/');
    while (prefix.ends_with('/')) prefix.pop_back();
    m_Prefix = std::move(prefix);
}

bool ResourceUpdater::ReadList() {
    return UseList(Files::Read(ListFile()).value_or(""));
}

bool ResourceUpdater::UseList(std::string text) {
    m_ListText = std::move(text);
    auto list = VersionList::Parse(m_ListText);
    m_List = std::move(list).value_or(VersionList{});
    // An empty text is valid and means no files. A text that yields no files is damaged; m_List is
    // then empty, not the previous list.
    return !m_List.files.empty() || m_ListText.empty();
}

bool ResourceUpdater::NeedsList(int32_t version) {
    // The order matters: ReadList() fills m_ListText, whose checksum is then compared. When this
    // returns false, m_List is therefore loaded and ready for Verify().
    return !Files::Exists(ListFile()) || !ReadList() || Packing::Crc(m_ListText) != version;
}

Routine ResourceUpdater::UpdateList(FileListInfo info, ListDone done) {
    const std::string address = m_Prefix + "/" + NameOfList(info.compressedHashCode);
    const WebRequest request = Request(address, info.compressedLength);
    co_await request.Done();
    std::string error = request->error;
    if (error.empty()) {
        // Checks the compressed bytes before unpacking them, and the unpacked text before
        // UseList() replaces the current list.
        const bool isIntact = std::cmp_equal(request->body.size(), info.compressedLength) &&
                              Packing::Crc(request->body) == info.compressedHashCode;
        const auto text = isIntact ? Packing::Unpack(request->body, info.length) : std::nullopt;
        if (!text || Packing::Crc(*text) != info.hashCode || !UseList(*text))
            error = "The list is damaged.";
        else if (!Files::Write(ListFile(), *text))  // not fatal if all files are there
            Console::Warning("{0} cannot be written.", ListFile());
    }
    done(address, error);
}

Routine ResourceUpdater::Verify(VerifyCallbacks callbacks) {
    m_Downloaded.clear();
    std::vector<const VersionFile*> existing;
    int64_t length = 0;
    const std::vector<std::string> others = OtherFolders();
    for (const VersionFile& file : m_List.files) {
        const auto isIn = [&file](const std::string& folder) {
            return Files::Exists(folder + "/" + file.path);
        };
        // Looks just for existence, which is quick, so that the count and length for `started` are
        // known before the slow hashing begins.
        if (!isIn(Folder()) && std::ranges::none_of(others, isIn)) continue;
        existing.push_back(&file);
        length += file.length;
    }
    callbacks.started(static_cast<int32_t>(existing.size()), length);
    FrameBudget budget;
    for (const VersionFile* file : existing) {
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = {};
        }
        // This may link the file from another client's folder, after which it counts as downloaded
        // here.
        const bool isIntact = Has(*file, others);
        if (isIntact)
            m_Downloaded.insert(file->path);
        else
            Files::Delete(FileOf(*file));
        callbacks.verified(file->path, isIntact);
    }
    callbacks.done();
}

Routine ResourceUpdater::Check(Callback<void(const MissingFiles&)> done) {
    m_Missing.clear();
    m_Fetched = 0;
    m_CanSave = true;
    MissingFiles missing;
    FrameBudget budget;
    for (const VersionFile& file : m_List.files) {
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = {};
        }
        if (IsIntact(TextAssets::InstalledFileOf(file.path), file)) {
            // The installed file is already the right one, so a download of it is dropped from the
            // set, and DeleteOtherFiles() removes it below.
            m_Downloaded.erase(file.path);
        } else if (!m_Downloaded.contains(file.path)) {
            m_Missing.push_back(&file);
            ++missing.count;
            missing.compressedLength += file.packedLength;
            missing.length += file.length;
        }
    }
    // Must follow the loop, as only then m_Downloaded is exactly what has to stay.
    DeleteOtherFiles(Folder(), "", m_Downloaded);
    for (const std::string& other : OtherFolders()) {
        const FolderLock lock(other);  // a client that is just starting must not choose this folder
        // With nothing to keep, this empties the folder of a client that no longer runs. The
        // folders of running clients are left alone.
        if (lock.IsOurs()) DeleteOtherFiles(other, "", {});
    }
    if (m_Missing.empty()) UseDownloads();
    done(missing);
}

void ResourceUpdater::UseDownloads() {
    // Without downloads the installed files are in use already, and the cache can stay.
    if (m_Downloaded.empty()) return;
    TextAssets::SetUpdates(Folder());
    Assets::ClearCache();  // the first screen has already loaded installed ones
}

/// Requests several small files at once: an answer takes a few frames, however small it is. Large
/// files come one by one: if a server answers only one request at a time, others would time out.
void ResourceUpdater::RequestNext(std::deque<WebRequest>& requests) {
    constexpr size_t kMaxRequests = 6;
    constexpr int64_t kMaxLength = 1 << 20;
    int64_t length = 0;
    for (size_t i = 0; i < std::min(kMaxRequests, m_Missing.size()); ++i) {
        const VersionFile& file = *m_Missing[i];
        // Counts requests that are already under way too. With files of 400,000, 500,000 and
        // 300,000 bytes, the first two are requested together; the third would make 1,200,000,
        // above the limit of 1,048,576. The first file is exempt from the limit, or a larger one
        // could not be loaded at all.
        length += file.packedLength;
        if (i < requests.size()) continue;
        if (i > 0 && length > kMaxLength) return;
        requests.push_back(Request(m_Prefix + "/" + NameOf(file), file.packedLength));
    }
}

Routine ResourceUpdater::Download(DownloadCallbacks callbacks) {
    constexpr int kMaxFailedAttempts = 2;
    int failedAttempts = 0;  // in a row, without saving any file
    while (!m_Missing.empty() && m_CanSave && failedAttempts < kMaxFailedAttempts) {
        if (failedAttempts > 0) co_await Seconds(1);  // the server may be busy
        const size_t missing = m_Missing.size();
        co_await DownloadUntilFailure(callbacks.progress);
        // Any saved file resets the count. If 10 missing files become 3, it is 0; if two more
        // rounds leave 3, it reaches 2 and the loop ends.
        failedAttempts = m_Missing.size() < missing ? 0 : failedAttempts + 1;
    }
    if (m_Missing.empty()) UseDownloads();
    callbacks.done(m_Missing.empty());
}

Routine ResourceUpdater::DownloadUntilFailure(Callback<void(int64_t compressedBytes)> progress) {
    std::deque<WebRequest> requests;  // for the first of the missing files
    bool hasFailed = false;
    for (;;) {
        // requests[i] belongs to m_Missing[i]. Both queues therefore lose their front together,
        // and a failed file goes to the end, behind those still being requested.
        if (!hasFailed) RequestNext(requests);  // after a failure, only finishes the others
        int64_t received = m_Fetched;
        // Includes the parts received so far. The bytes of a failed file drop out again, so
        // progress can go back.
        for (const WebRequest& request : requests) received += std::ssize(request->body);
        progress(received);
        // Reached when all files are saved, or when the requests left after a failure are
        // finished.
        if (requests.empty()) co_return;
        // Answers are handled in order: a later one that is done waits for the first.
        if (!requests.front()->isDone) {
            co_await NextFrame();
            continue;
        }
        const VersionFile* const file = m_Missing.front();
        // Must come before pop_front(), which removes the response it reads.
        const std::string error = SaveFile(*file, *requests.front().operator->());
        requests.pop_front();
        m_Missing.pop_front();
        if (error.empty()) {
            m_Fetched += file->packedLength;
        } else {
            Console::Error("{0} was not downloaded: {1}", file->path, error);
            m_Missing.push_back(file);
            hasFailed = true;
        }
    }
}

std::string ResourceUpdater::SaveFile(const VersionFile& file, const WebResponse& response) {
    if (!response.error.empty()) return response.error;
    const auto bytes = Packing::Unpack(response.body, file.length);
    // The hash is that of the unpacked content, the same one that IsIntact() checks on disk.
    if (!bytes || Packing::Sha256(*bytes) != file.sha256) return "it is damaged";
    m_CanSave = Files::Write(FileOf(file), *bytes);
    if (!m_CanSave) return "it cannot be written";
    // Inserted after the file is written, so the set names complete files and a failed one stays
    // missing.
    m_Downloaded.insert(file.path);
    return "";
}

}  // namespace engine
