#include "platform/download/DownloadManager.h"

#include "DownloadScene.h"
#include "FullDisk.h"
#include "engine/Engine.h"
#include "engine/framework/Web.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "platform/download/VersionDownUtils.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum DownLoadErrorCode;

struct DownloadManagerTest : DownloadScene {
    static constexpr size_t kSmall = 512000, kLarge = 512001;

    DownloadManagerTest() { manager.OnInit(); }
    ~DownloadManagerTest() override { manager.OnUnInit(); }

    static std::string Md5(const std::string& bytes) {
        TemporaryFolder folder;
        engine::Files::Write(folder / "file", bytes);
        return VersionDownUtils::GetMD5(folder / "file");
    }
    void Add(const std::string& md5, VersionDownType type = VersionDownType::HTTPREQUREST) {
        manager.StartDownLoad(
            url, target, !md5.empty(), md5, "a", type,
            [this](DownloadFileItem&, DownLoadErrorCode code) { results.push_back(code); });
    }
    void Run(double secondsPerStep = 0) {
        EXPECT_TRUE(WaitUntil(
            [this] {
                manager.UpdateThradDownLoad();
                return manager.GetDownloadFileItemList().empty();
            },
            secondsPerStep));
    }
    void RunUntilStarted() {
        EXPECT_TRUE(WaitUntil([this] {
            manager.UpdateThradDownLoad();
            return !results.empty();
        }));
    }
    /// Runs until the server has received this many more requests.
    void RunUntilRequests(size_t times) {
        EXPECT_TRUE(WaitUntil([&, requests = size_t{0}]() mutable {
            manager.UpdateThradDownLoad();
            return (requests += server.TakeRequests().size()) >= times;
        }));
    }
    /// Simulates closing and restarting the client.
    void Restart() {
        manager.OnUnInit();
        manager.OnInit();
        results.clear();
        TakeRanges();
    }

    DownloadManager manager;
    std::vector<DownLoadErrorCode> results;
};

TEST_F(DownloadManagerTest, LargeFilesAreDownloadedInFourRanges) {
    const std::string small = ServeFile(kSmall);
    Add(Md5(small));
    Run();
    EXPECT_THAT(TakeRanges(), ElementsAre("0-511999", "HEAD"));
    EXPECT_EQ(Read(target), small);

    const std::string large = ServeFile(kLarge);
    Add(Md5(large));
    Run();
    EXPECT_THAT(TakeRanges(),
                ElementsAre("0-127999", "128000-255999", "256000-383999", "384000-512000", "HEAD"));
    EXPECT_EQ(Read(target), large);
    EXPECT_THAT(results, ElementsAre(SUCC, SUCC, SUCC, SUCC));

    Add(Md5(large));
    Run();
    EXPECT_THAT(TakeRanges(), ElementsAre("HEAD")) << "it is there already";
    EXPECT_EQ(results.size(), 5u);
}

TEST_F(DownloadManagerTest, ResumesPartialDownloadAfterRestart) {
    const std::string large = ServeFile(kLarge);
    server.SetFaults([](const FileServer::Request& request) -> FileServer::SimulatedFault {
        if (request.range == "bytes=128000-255999") return {WebFault::Cut, 100000};
        if (request.range == "bytes=384000-512000") return {WebFault::Silence};
        return {};
    });
    Add(Md5(large));
    size_t requests = 0;
    EXPECT_TRUE(WaitUntil([&] {
        manager.UpdateThradDownLoad();
        requests += TakeRanges().size();
        return requests == 5 &&
               manager.GetDownloadFileItemList().front()->m_HasDownSize == 128000 * 2 + 100000;
    }));
    Restart();
    server.SetFaults({});
    Add(Md5(large));
    Run();
    EXPECT_THAT(TakeRanges(), ElementsAre("228000-255999", "384000-512000", "HEAD"));
    EXPECT_EQ(Read(target), large);
}

TEST_F(DownloadManagerTest, PartialDataOfAnotherVersionIsDiscarded) {
    ServeFile(kSmall);
    server.SetFaults([](const FileServer::Request& request) -> FileServer::SimulatedFault {
        return {request.range.empty() ? WebFault::None : WebFault::Cut, 1000};
    });
    Add("0123456789abcdef0123456789abcdef");
    EXPECT_TRUE(WaitUntil([this] {
        manager.UpdateThradDownLoad();
        return manager.GetDownloadFileItemList().front()->m_HasDownSize == 1000;
    }));
    Restart();
    server.SetFaults({});
    server.Put("a.pak", "new");
    Add(Md5("new"));
    Run();
    EXPECT_THAT(TakeRanges(), ElementsAre("0-2", "HEAD"));
    EXPECT_EQ(Read(target), "new");
}

TEST_F(DownloadManagerTest, KeepsTheOldFileWhenTheDownloadIsInvalid) {
    struct Case {
        const char* name;
        size_t size;
        WebFault fault;
        DownLoadErrorCode code;
        double secondsPerStep = 0;  // until the download fails
    };
    for (const Case& one :
         {Case{"damaged", kSmall, WebFault::Damage, MD5_NOTMATCH},
          Case{"damaged in a range", kLarge, WebFault::Damage, MD5_NOTMATCH},
          Case{"no ranges", kLarge, WebFault::IgnoredRange, DOWNCONTENT_ERROR, 0.1},
          Case{"error page", kSmall, WebFault::ErrorPage, DOWNCONTENT_ERROR, 0.1}}) {
        SCOPED_TRACE(one.name);
        const std::string old(one.size, 'o');  // appending cannot turn this into the new file
        engine::Files::Write(target, old);
        const std::string bytes = ServeFile(one.size);
        server.SetFaults([&one](const FileServer::Request& request) -> FileServer::SimulatedFault {
            return {request.range.empty() ? WebFault::None : one.fault, 5};
        });
        results.clear();
        Add(Md5(bytes));
        Add(Md5(bytes));
        RunUntilStarted();
        Run(one.secondsPerStep);
        EXPECT_THAT(results, ElementsAre(SUCC, one.code)) << "the second request is dropped";
        EXPECT_TRUE(Read(target) == old);
    }
}

TEST_F(DownloadManagerTest, DownloaderCanBeRestartedAfterShutdown) {
    const std::string small = ServeFile(kSmall);
    DownloadFileItem item;
    item.m_DownUrl = url;
    item.m_LocalFile = target;
    item.m_bCheckMd5 = false;
    HttpDownloader downloader;
    downloader.OnInit();
    server.SetFaults([](const FileServer::Request&) -> FileServer::SimulatedFault {
        return {WebFault::Silence};
    });
    EXPECT_EQ(downloader.StartDownload(item), GETINGHEAD);
    downloader.UnOnInit();
    server.SetFaults({});
    downloader.OnInit();
    EXPECT_TRUE(WaitUntil([&] { return downloader.StartDownload(item) == SUCC; }));
    EXPECT_TRUE(WaitUntil([&] {
        downloader.Update();
        return downloader.IsFinished();
    }));
    EXPECT_TRUE(Read(target) == small);
}

TEST_F(DownloadManagerTest, DownItemByHttpReportsMd5Mismatch) {
    ServeFile(kSmall);
    Add("another");
    const auto& queue = manager.GetDownloadFileItemList();
    EXPECT_TRUE(WaitUntil([&] {
        manager.DownItemByHttp(*queue.front());
        return queue.empty();
    }));
    EXPECT_THAT(results, ElementsAre(SUCC, MD5_NOTMATCH));
}

TEST_F(DownloadManagerTest, KeepsTheOldFileWhenTheDiskIsFull) {
    engine::Files::Write(target, "old");
    ServeFile(100);
    Add("");
    const FullDisk disk;
    RunUntilStarted();
    Run(0.1);
    EXPECT_THAT(results, ElementsAre(SUCC, DOWNCONTENT_ERROR));
    EXPECT_EQ(Read(target), "old");
}

TEST_F(DownloadManagerTest, RestartsSmallFileIfServerIgnoresRanges) {
    const std::string small = ServeFile(kSmall);
    server.SetFaults([](const FileServer::Request& request) -> FileServer::SimulatedFault {
        return {request.range.empty() ? WebFault::None : WebFault::Cut, 1000};
    });
    Add(Md5(small));
    EXPECT_TRUE(WaitUntil([this] {
        manager.UpdateThradDownLoad();
        return manager.GetDownloadFileItemList().front()->m_HasDownSize == 1000;
    }));
    server.SetFaults([](const FileServer::Request&) -> FileServer::SimulatedFault {
        return {WebFault::IgnoredRange};
    });
    for (int i = 0; i < 2; ++i) {  // data arrived in the first three seconds
        engine::Clock::BeginFrame(3.1);
        manager.UpdateThradDownLoad();
    }
    Run();
    EXPECT_EQ(Read(target), small);
}

TEST_F(DownloadManagerTest, HeadRequestTimesOutAfterTenSeconds) {
    ServeFile(kSmall);
    server.SetFaults([](const FileServer::Request&) -> FileServer::SimulatedFault {
        return {WebFault::Silence};
    });
    Add("");
    for (int i = 0; i < 10; ++i) {
        manager.UpdateThradDownLoad();
        EXPECT_THAT(results, IsEmpty()) << i;
        engine::Clock::BeginFrame(1.01);
    }
    manager.UpdateThradDownLoad();
    EXPECT_THAT(results, ElementsAre(GETHEAD_ERROR));
}

TEST_F(DownloadManagerTest, SilentRangeIsRetriedWithIncreasingDelay) {
    ServeFile(kSmall);
    server.SetFaults([](const FileServer::Request& request) -> FileServer::SimulatedFault {
        return {request.range.empty() ? WebFault::None : WebFault::Silence};
    });
    Add("");
    RunUntilStarted();
    RunUntilRequests(2);  // for the size and the range
    for (const double seconds : {3, 5, 8}) {
        SCOPED_TRACE(seconds);
        engine::Clock::BeginFrame(seconds - 0.1);
        manager.UpdateThradDownLoad();
        EXPECT_EQ(results.size(), 1u);
        engine::Clock::BeginFrame(0.2);
        RunUntilRequests(1);
    }
    engine::Clock::BeginFrame(14.1);
    Run();  // the last attempt is given up at once
    EXPECT_THAT(results, ElementsAre(SUCC, DOWNCONTENT_ERROR));
}

TEST_F(DownloadManagerTest, SilentRangeKeepsRetryingAfterOthersSucceed) {
    const std::string large = ServeFile(kLarge);
    server.SetFaults([](const FileServer::Request& request) -> FileServer::SimulatedFault {
        return {request.range == "bytes=384000-512000" ? WebFault::Silence : WebFault::None};
    });
    Add(Md5(large));
    RunUntilRequests(5);  // for the size and four ranges
    EXPECT_TRUE(WaitUntil([this] {
        manager.UpdateThradDownLoad();
        return manager.GetDownloadFileItemList().front()->m_HasDownSize == 384000;
    }));
    std::this_thread::sleep_for(std::chrono::milliseconds(100));  // their threads end
    for (const double seconds : {3, 5, 8, 14, 3, 5}) {
        SCOPED_TRACE(seconds);
        engine::Clock::BeginFrame(seconds + 0.1);
        RunUntilRequests(1);
    }
    server.SetFaults({});
    engine::Clock::BeginFrame(8.1);
    Run();
    EXPECT_THAT(results, ElementsAre(SUCC, SUCC));
    EXPECT_TRUE(Read(target) == large);
}

TEST_F(DownloadManagerTest, SequentialDownloadResumesAndChecksMd5) {
    const std::string large = ServeFile(kLarge);
    engine::Files::Write(target, large.substr(0, 400000));
    DownloadFileItem item;
    item.m_DownUrl = url;
    item.m_LocalFile = target;
    item.m_FileMD5 = Md5(large);
    bool finished = false;
    ASSERT_EQ(manager.InitHttpRequest(item), SUCC);
    while (!finished) ASSERT_EQ(manager.DownContent(item, finished), SUCC);
    EXPECT_THAT(TakeRanges(), ElementsAre("400000-512000", "HEAD"));
    EXPECT_EQ(Read(target), large);

    item.m_FileMD5 = "another";
    ASSERT_EQ(manager.InitHttpRequest(item), SUCC);
    DownLoadErrorCode code = SUCC;
    while (code == SUCC) code = manager.DownContent(item, finished);
    EXPECT_EQ(code, MD5_NOTMATCH);
    EXPECT_EQ(manager.DownContent(item, finished), MD5_NOTMATCH);
    EXPECT_FALSE(finished);
}

class Downloading : public engine::Component {};

TEST_F(DownloadManagerTest, WwwDownloadsVerifyTheirMd5) {
    engine::Start({.headless = true});
    server.Put("a.pak", "fresh");
    Add(Md5("other"), VersionDownType::WWW);
    Add(Md5("fresh"), VersionDownType::WWW);
    engine::Object::Create("downloads")->Add<Downloading>()->Start(manager.UpdateDownLoad());
    EXPECT_TRUE(WaitUntil([this] {
        engine::Loop::Step(0.01f);
        return results.size() == 2;
    }));
    EXPECT_THAT(results, ElementsAre(MD5_NOTMATCH, SUCC));
    EXPECT_EQ(Read(target), "fresh");
    engine::Web::Reset();
    engine::Loop::Reset();
}

}  // namespace
