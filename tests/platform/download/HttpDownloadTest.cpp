#include "platform/download/HttpDownload.h"

#include "DownloadScene.h"
#include "FullDisk.h"
#include "WebServer.h"

namespace {

using testing::ElementsAre;
using StateType = DownloadFile::StateType;

struct HttpDownloadTest : DownloadScene {
    static constexpr size_t kSmall = 1048575, kLarge = 1048579;

    ~HttpDownloadTest() override { downloads.Exit(); }

    std::shared_ptr<DownloadFile> Add(int64_t size = 0) {
        return downloads.Add(url, target, size, [this](DownloadFile&) { ++callbacks; });
    }
    bool WaitForCallbacks(int count) {
        return WaitUntil([&] {
            downloads.Update();
            return callbacks == count;
        });
    }
    bool WaitForState(const DownloadFile& file, StateType state) {
        return WaitUntil([&] {
            downloads.Update();
            return file.State() == state;
        });
    }
    void SetFault(const std::string& range, WebFault fault, size_t atByte = 0) {
        server.SetFaults([=](const FileServer::Request& request) -> FileServer::SimulatedFault {
            if (request.range == "bytes=" + range) return {fault, atByte};
            return {};
        });
    }

    HttpDownload& downloads = HttpDownload::Install();
    int callbacks = 0;
};

TEST_F(HttpDownloadTest, LargeFilesAreDownloadedInFourBlocks) {
    const std::string small = ServeFile(kSmall);
    Add();
    ASSERT_TRUE(WaitForCallbacks(1));
    EXPECT_THAT(TakeRanges(), ElementsAre("0-1048574", "GET"));
    EXPECT_EQ(Read(target), small);

    const std::string large = ServeFile(kLarge);
    Add(kLarge);
    ASSERT_TRUE(WaitForCallbacks(2));
    EXPECT_THAT(TakeRanges(),
                ElementsAre("0-262143", "262144-524287", "524288-786431", "786432-1048578"));
    EXPECT_EQ(Read(target), large);
    EXPECT_THAT(engine::Files::List(folder / "new"), ElementsAre("a.pak"));
}

TEST_F(HttpDownloadTest, DownloadsFilesOfUnknownSize) {
    for (const size_t size : {0, 1, 70000}) {
        const std::string bytes = ServeFile(size);
        const auto file = Add();
        ASSERT_TRUE(WaitForState(*file, StateType::End)) << size;
        EXPECT_EQ(Read(target), bytes);
    }
}

TEST_F(HttpDownloadTest, DownloadsAChangedFileAgain) {
    ServeFile(1000);
    const auto file = Add();
    ASSERT_TRUE(WaitForState(*file, StateType::End));
    for (const size_t size : {3000, 500}) {
        const std::string bytes = ServeFile(size);
        file->AsyncLoad();
        ASSERT_TRUE(WaitForState(*file, StateType::End)) << size;
        EXPECT_EQ(Read(target), bytes);
    }
}

TEST_F(HttpDownloadTest, ResumesOnlyMissingBlocksAfterPause) {
    const std::string large = ServeFile(kLarge);
    SetFault("262144-524287", WebFault::Silence);
    const auto file = Add(kLarge);
    size_t requests = 0;
    ASSERT_TRUE(WaitUntil([&] {
        downloads.Update();
        requests += TakeRanges().size();
        return requests == 4 && file->LoadedSize() == static_cast<int64_t>(kLarge) - 262144;
    }));
    file->AsyncPause();
    EXPECT_EQ(file->State(), StateType::Pause);
    server.SetFaults({});
    file->AsyncContinue();
    ASSERT_TRUE(WaitForCallbacks(1));
    EXPECT_THAT(TakeRanges(), ElementsAre("262144-524287"));
    EXPECT_EQ(Read(target), large);
}

TEST_F(HttpDownloadTest, JoinsAlreadyCompleteBlocksOnce) {
    const std::string large = Bytes(kLarge);
    for (int i = 0; i < 4; ++i)
        engine::Files::Write(DownloadUtil::GetTmpPath(target, i),
                             large.substr(262144 * i, i == 3 ? kLarge : 262144));
    const auto file = Add(kLarge);
    ASSERT_TRUE(WaitForCallbacks(1));
    downloads.Exit();  // waits for all threads to end
    EXPECT_EQ(file->State(), StateType::End);
    EXPECT_EQ(Read(target), large);
}

TEST_F(HttpDownloadTest, JoinsCompleteBlocksOfAPausedFile) {
    const std::string small = Bytes(kSmall);
    engine::Files::Write(DownloadUtil::GetTmpPath(target, 0), small);
    const auto file = std::make_shared<DownloadFile>(url, target, kSmall);
    file->AsyncPause();
    downloads.Add(file);
    EXPECT_TRUE(WaitForState(*file, StateType::End));
    EXPECT_TRUE(Read(target) == small);
}

TEST_F(HttpDownloadTest, KeepsPartialDataWhenPausedBeforeSizeIsKnown) {
    const std::string large = ServeFile(kLarge);
    engine::Files::Write(DownloadUtil::GetTmpPath(target, 0), large.substr(0, 100000));
    server.SetFaults([](const FileServer::Request&) -> FileServer::SimulatedFault {
        return {WebFault::Silence};
    });
    const auto file = Add();
    ASSERT_TRUE(WaitUntil([this] { return !TakeRanges().empty(); }));
    file->AsyncPause();
    server.SetFaults({});
    file->AsyncContinue();
    ASSERT_TRUE(WaitForCallbacks(1));
    EXPECT_THAT(TakeRanges(), testing::Contains("100000-262143"));
    EXPECT_TRUE(Read(target) == large);
}

TEST_F(HttpDownloadTest, CompletesABlockThatWasCutOff) {
    const std::string large = ServeFile(kLarge);
    SetFault("0-262143", WebFault::Cut, 100000);
    Add(kLarge);
    ASSERT_TRUE(WaitForCallbacks(1));
    EXPECT_EQ(Read(target), large);
}

TEST_F(HttpDownloadTest, ResumesAfterAFullDiskHasSpaceAgain) {
    const std::string small = ServeFile(kSmall);
    DownloadFile file(url, target, kSmall);
    file.Cut();
    for (const rlim_t room : {1000, 500000, 2000000}) {
        const FullDisk disk(room);
        engine::WebTransfer transfer;
        file.BlockList().front()->Load(transfer);
    }
    EXPECT_TRUE(file.OnLoadBlock());
    EXPECT_TRUE(Read(target) == small);
}

TEST_F(HttpDownloadTest, PausesFailedDownloadAndKeepsTheOldFile) {
    engine::Files::Write(target, "old");
    ServeFile(kLarge);
    for (const WebFault fault : {WebFault::ErrorPage, WebFault::IgnoredRange}) {
        SetFault("262144-524287", fault);
        const auto file = Add(kLarge);
        ASSERT_TRUE(WaitForState(*file, StateType::Pause));
        EXPECT_EQ(Read(target), "old");
        server.SetFaults({});
        if (fault != WebFault::IgnoredRange) continue;
        file->AsyncContinue();
        ASSERT_TRUE(WaitForCallbacks(1));
    }
    engine::Files::Delete(target);
    engine::Files::Write(target + "/in the way", "");
    ASSERT_TRUE(WaitForState(*Add(kLarge), StateType::Pause)) << "it cannot be written";
}

TEST_F(HttpDownloadTest, CallbackMayAddAnotherDownload) {
    constexpr int kFiles = 30;
    server.Put("a.pak", "some");
    std::function<void(DownloadFile&)> next = [&](DownloadFile&) {
        if (++callbacks < kFiles) downloads.Add(url, folder / std::to_string(callbacks), 0, next);
    };
    downloads.Add(url, folder / "0", 0, next);
    ASSERT_TRUE(WaitForCallbacks(kFiles));
    EXPECT_EQ(Read(folder / "29"), "some");
}

TEST_F(HttpDownloadTest, CallbackMayStopAllDownloads) {
    std::vector<std::shared_ptr<DownloadFile>> files;
    for (const char* name : {"a", "b", "c"}) {
        engine::Files::Write(DownloadUtil::GetTmpPath(folder / name, 0), "all");
        files.push_back(downloads.Add(url, folder / name, 3, [this](DownloadFile&) {
            ++callbacks;
            downloads.Exit();
        }));
    }
    ASSERT_TRUE(WaitUntil([&] { return files[2]->LoadedSize() == 3; }));  // the last one
    downloads.Update();
    ASSERT_TRUE(WaitUntil([&] {
        if (callbacks > 0) return true;  // one thread was faster than the others
        return files[0]->State() == StateType::End && files[1]->State() == StateType::End;
    }));
    ASSERT_TRUE(WaitUntil([&] {
        downloads.Update();
        return callbacks > 0;
    }));
    EXPECT_EQ(callbacks, 1);
}

TEST_F(HttpDownloadTest, LoadsSynchronouslyFromHttpOrLocalFile) {
    server.Put("a.pak", "web");
    EXPECT_TRUE(DownloadFile(url, target).Load());
    EXPECT_EQ(Read(target), "web");
    EXPECT_FALSE(DownloadFile(server / "none", target).Load());
    const WebServer notModified(
        [](const std::string&) { return WebServer::MakeResponse("", "304 Same"); });
    EXPECT_FALSE(DownloadFile(notModified / "a.pak", target).Load());
    EXPECT_EQ(Read(target), "web");

    engine::Files::Write(folder / "source", "disk");
    EXPECT_TRUE(DownloadFile("file:///" + (folder / "source"), target).Load());
    EXPECT_EQ(Read(target), "disk");
}

}  // namespace
