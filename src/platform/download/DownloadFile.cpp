/*
 * Downloads a file into temporary files beside its target and renames the result at the end, so an
 * old file stays until the new one is complete. Load() does this at once in the calling thread.
 * AsyncLoad() queues the file at HttpDownload, whose threads use GetSize(), Cut(), Load() of each
 * block and OnLoadBlock(). Cut() needs the size to divide the file, and the last block to finish
 * triggers the merge. Blocks add their bytes to the total in DownloadFile, so both counters must
 * change together.
 */
#include "platform/download/DownloadFile.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <utility>

#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "platform/download/HttpDownload.h"
#include "platform/download/LargeFile.h"

using engine::Clock;
using engine::Files;
using engine::Format;

// --- blocks ---

HttpDownloadFileBlock::HttpDownloadFileBlock(DownloadFile& file, int64_t begin, int64_t end,
                                             int64_t loadedSize, std::string tmpPath)
    : downloadFile(file),
      tmpPath(std::move(tmpPath)),
      begin(begin),
      end(end),
      loadedSize(loadedSize) {
    // Bytes kept from an earlier attempt count towards the total, which Cut() has set to 0 before.
    file.loadedSize += loadedSize;
}

bool HttpDownloadFileBlock::IsComplete() const {
    // The end is inclusive: block 0 to 99 is complete at 100 bytes, since 0 + 100 > 99. A
    // whole-file block has no known end and relies on the flag.
    return _isComplete || (!IsWholeFile() && begin + loadedSize > end);
}

float HttpDownloadFileBlock::progress() const {
    return end - begin < 1 ? 0.0f
                           : static_cast<float>(loadedSize) / static_cast<float>(end - begin);
}

void HttpDownloadFileBlock::ResetLoadedSize() {
    // The exchange subtracts exactly what this block had counted, so the total keeps the bytes of
    // the other blocks.
    downloadFile.loadedSize -= loadedSize.exchange(0);
}

void HttpDownloadFileBlock::Load(engine::WebTransfer& transfer) {
    _isComplete = false;
    if (IsComplete()) return;
    // Without a known size there is no range to continue from, so the transfer starts again at
    // byte 0.
    if (IsWholeFile()) ResetLoadedSize();

    std::ofstream part;
    const auto open = [&](bool isWhole) {
        // The server may send the whole file although a part was requested.
        if (isWhole && (begin > 0 || end + 1 < downloadFile.size)) return false;
        // This block covers the whole file, but the server starts at byte 0, so the bytes of an
        // earlier attempt are dropped.
        if (isWhole) ResetLoadedSize();
        // Continue after the counted bytes: if the disk was full, part of the next piece may have
        // been written behind them.
        part.open(tmpPath, std::ios::binary | (loadedSize > 0 ? std::ios::in : std::ios::trunc));
        // Opening with ios::in keeps the existing bytes, which output mode alone would erase. A
        // failed open shows up here too, because the stream stays in its failed state.
        return !!part.seekp(loadedSize.load());
    };
    const auto receive = [&](std::string_view bytes) {
        const auto count = static_cast<int64_t>(bytes.size());
        // Refuse bytes beyond the block, which would end up in front of the next block after the
        // merge.
        if (!IsWholeFile() && begin + loadedSize + count > end + 1) return false;
        // Flush before counting: once all bytes are counted, another thread may join the parts.
        if (!part.write(bytes.data(), count).flush()) return false;
        loadedSize += count;
        downloadFile.loadedSize += count;
        return true;
    };
    engine::WebTransfer::Request request{
        .address = downloadFile.url, .begin = open, .receive = receive};
    // Ask only for what is lacking: a block from 262144 with 1000 bytes loaded requests from
    // 263144.
    if (!IsWholeFile()) request.range = {begin + loadedSize, end};
    const bool succeeded = transfer.Run(request);
    part.close();
    // Closing a file that was never opened sets the fail state, so a transfer that never reached
    // `open` does not count as success.
    if (!succeeded || part.fail()) return;
    if (IsWholeFile()) downloadFile.size = loadedSize.load();
    _isComplete = IsWholeFile() || begin + loadedSize > end;
}

std::string HttpDownloadFileBlock::ToString() const {
    return Format("[HttpDownloadFileBlock: IsComplete={0}, progress={1}, tmpPath={2}]",
                  IsComplete(), progress(), tmpPath);
}

// --- files ---

DownloadFile::DownloadFile(std::string url, std::string localPath, int64_t size,
                           CompleteCallback completeCallback)
    : url(std::move(url)),
      localPath(std::move(localPath)),
      size(size),
      completeCallback(std::move(completeCallback)) {}

bool DownloadFile::Load() {
    constexpr std::string_view kHttp = "http";
    // Compares without regard to case and also accepts https. Every other address is treated as a
    // local file.
    const bool isHttp =
        std::ranges::equal(url.substr(0, kHttp.size()), kHttp,
                           [](unsigned char a, unsigned char b) { return std::tolower(a) == b; });
    return isHttp ? LoadHttp() : LoadFile();
}

bool DownloadFile::LoadHttp() {
    const std::string tmpPath = GetTmpPath(0);
    std::ofstream file;
    engine::WebTransfer transfer;
    bool succeeded =
        LargeFile::MakeFolderOf(localPath) &&
        transfer.Run({.address = url,
                      .begin =
                          [&](bool) {
                              file.open(tmpPath, std::ios::binary);
                              return file.is_open();
                          },
                      .receive =
                          [&](std::string_view bytes) {
                              return !!file.write(bytes.data(), static_cast<int64_t>(bytes.size()));
                          }});
    // Close before renaming: the last buffered bytes are written now, and an error in doing so
    // appears in fail().
    file.close();
    succeeded = succeeded && !file.fail() && LargeFile::Rename(tmpPath, localPath);
    if (!succeeded) {
        engine::Console::Error("{0}: {1}", url, transfer.Reason());
        Files::Delete(tmpPath);
    }
    return succeeded;
}

bool DownloadFile::LoadFile() {
    constexpr std::string_view kFourSlashes = "file:////", kScheme = "file://";
    if (const size_t at = url.find(kFourSlashes); at != std::string::npos)
        url.erase(at + kFourSlashes.size() - 1, 1);
    const std::string source = url.starts_with(kScheme) ? url.substr(kScheme.size()) : url;
    const std::string tmpPath = GetTmpPath(0);
    // The temporary file is emptied first because Append() would add to the remains of an earlier
    // attempt.
    if (Files::Exists(source) && Files::Write(tmpPath, "") && LargeFile::Append(source, tmpPath) &&
        LargeFile::Rename(tmpPath, localPath))
        return true;
    engine::Console::Error("{0} cannot be copied.", url);
    return false;
}

void DownloadFile::AsyncLoad() {
    // In other states a known size is kept, so Cut() makes the same blocks and can continue their
    // files.
    if (state == StateType::End) size = 0;  // the file on the server may have changed since
    state = StateType::Wait;
    HttpDownload::Install().Add(shared_from_this());
}

void DownloadFile::AsyncPause() {
    HttpDownload::Install().Remove(*this);
    state = StateType::Pause;
}

void DownloadFile::AsyncRemove() {
    // Like AsyncPause(), this leaves the temporary files in place; only the final state differs.
    HttpDownload::Install().Remove(*this);
    state = StateType::None;
}

float DownloadFile::progress() const {
    return size < 1 ? 0.0f : static_cast<float>(loadedSize) / static_cast<float>(size);
}

void DownloadFile::GetSize(engine::WebTransfer& transfer) {
    // The callback stops the transfer on purpose, so the result of Run() cannot tell success. This
    // flag records that the server answered.
    bool succeeded = false;
    transfer.Run({.address = url, .begin = [&](bool) {
                      succeeded = true;
                      return false;  // only the length is needed
                  }});
    if (succeeded)
        size = transfer.Length();
    else
        engine::Console::Error("{0}: {1}", url, transfer.Reason());
}

void DownloadFile::AddBlock(int64_t begin, int64_t end, int tmpFile) {
    const std::string path = GetTmpPath(tmpFile);
    int64_t loaded = LargeFile::Size(path);
    if (loaded > end - begin + 1) {  // belongs to another file or another division into blocks
        Files::Delete(path);
        loaded = 0;
    }
    blockList.push_back(std::make_unique<HttpDownloadFileBlock>(*this, begin, end, loaded, path));
}

void DownloadFile::Cut() {
    // Blocks refer to this object and add to loadedSize when constructed, so both start from
    // nothing.
    blockList.clear();
    loadedSize = 0;
    LargeFile::MakeFolderOf(localPath);
    int first = 0;  // the first partial file of an earlier attempt
    while (first < ProcessorCount && !Files::Exists(GetTmpPath(first))) ++first;
    const bool isNew = first == ProcessorCount;

    // With an unknown size nothing can be continued: a leftover file is removed and one block
    // takes the whole file.
    if (size < 1) {
        if (!isNew) Files::Delete(GetTmpPath(first));
        blockList.push_back(std::make_unique<HttpDownloadFileBlock>(*this, 0, 0, 0, GetTmpPath(0)));
    } else if (size < singleTmpFileSize) {
        AddBlock(0, size - 1, isNew ? 0 : first);
    } else {
        // The last block also takes the remainder: 1048579 bytes give a length of 262144, three
        // blocks of that size and a last one from 786432 to 1048578, which is 262147 bytes.
        const int64_t length = size / ProcessorCount;
        for (int i = 0; i < ProcessorCount; ++i)
            AddBlock(length * i, i == ProcessorCount - 1 ? size - 1 : length * (i + 1) - 1, i);
    }
}

bool DownloadFile::OnLoadBlock() {
    // Blocks may finish on several threads at once. The lock and the test for End let only one of
    // them merge and return true.
    const std::lock_guard lock(m_Merging);
    if (state == StateType::End ||
        !std::ranges::all_of(blockList, [](const auto& block) { return block->IsComplete(); }))
        return false;
    state = MergeFile() ? StateType::End : StateType::Pause;
    return state == StateType::End;
}

/// Replaces the old file only when the new one is complete.
bool DownloadFile::MergeFile() {
    // The blocks are in file order, so appending the others to the first temporary file yields the
    // complete file.
    const std::string& merged = blockList.front()->TmpPath();
    bool isWhole = true;
    for (size_t i = 1; i < blockList.size() && isWhole; ++i)
        isWhole = LargeFile::Append(blockList[i]->TmpPath(), merged);
    isWhole = isWhole && LargeFile::Rename(merged, localPath);
    if (!isWhole) engine::Console::Error("{0} cannot be written.", localPath);
    // Also after a failure, because the first file may already contain other blocks and could not
    // be continued correctly.
    ClearTmp();
    return isWhole;
}

void DownloadFile::ClearTmp() const {
    for (int i = 0; i < ProcessorCount; ++i) Files::Delete(GetTmpPath(i));
}

std::string DownloadFile::GetTmpPath(int i) const {
    return DownloadUtil::GetTmpPath(localPath, i);
}

void DownloadFile::Update() {
    const double now = Clock::RealTime(), seconds = now - preDownloadTime;
    const int64_t loaded = loadedSize;
    // While no bytes arrive, a speed other than 0 is kept and the interval grows. With 3000000 new
    // bytes after 2 seconds the speed is 1500000.
    if (seconds < 1 || (loaded == preLoadedSize && downloadSpeed != 0)) return;
    downloadSpeed = static_cast<float>(static_cast<double>(loaded - preLoadedSize) / seconds);
    preLoadedSize = loaded;
    preDownloadTime = now;
}

void DownloadFile::Reset() {
    preDownloadTime = Clock::RealTime();
    preLoadedSize = 0;
}

std::string DownloadFile::ToString() const {
    return Format("[DownloadFile: url={0}, localPath={1}, size={2}, loadSize={3}, blockCount={4}]",
                  url, localPath, size.load(), loadedSize.load(), blockList.size());
}
