/*
 * Runs the client against a version server in the same process and follows an update from the
 * check through the offer and the download to the login screen. A test adds files to the folder
 * "new", and Start publishes them and launches a fresh client, which the test then drives with
 * taps and waits in real time. The files below m_Folder outlive each Start, so a later start in
 * the same test meets what earlier ones downloaded or left unfinished. Faults of single requests
 * come from a function given to the server, while wrong content is put over the published files
 * after Start.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <optional>
#include <random>
#include <thread>

#include "app/BuiltinDataComponent.h"
#include "app/RunningClient.h"
#include "engine/device/Application.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/framework/VersionList.h"
#include "engine/framework/Web.h"
#include "engine_core/FolderLock.h"
#include "version-server/VersionServer.h"

using engine::Files;
using engine::Pointer;

namespace {

constexpr char kTexts[] = "Assets/Res/data/UI/LanguageKey_SimChinese.txt";

/// A client that is restarted several times, with a server that offers the folder "new".
class UpdateTest : public RunningClient {
  protected:
    // This body runs before m_Server is destroyed, so the client's web state is reset while the
    // server still exists.
    ~UpdateTest() override { engine::Web::Reset(); }

    void AddServerFile(const std::string& path, const std::string& bytes) {
        Files::Write(m_Folder / "new/" + path, bytes);
    }
    // Acts like closing and reopening the program: the state in memory is reset, the files on disk
    // stay. Publishing comes first, so files added before the call are on offer, and anything put
    // on the server by hand must follow the call. A failed assertion in here ends Start, not the
    // calling test.
    void Start() {
        engine::Loop::Reset();
        engine::Web::Reset();
        engine::Assets::Reset();
        engine::TextAssets::SetUpdates("");
        m_Server.Publish();
        ASSERT_TRUE(StartClient());
        GameEntry::BuiltinData()->SetVersionServer(m_Server.Address());
        GameEntry::Resource()->SetMode(engine::ResourceMode::Updatable);
    }
    /// Waits in real time, as the server does not use the test's clock.
    static bool WaitInRealTime(const std::function<bool()>& condition) {
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        // Each step advances the game by 1/30 s, however long it really takes. The condition is
        // evaluated once more after the loop, even if it has just succeeded, so one with side
        // effects must bear a further call.
        while (!condition() && std::chrono::steady_clock::now() < deadline)
            engine::Loop::Step(1 / 30.0f);
        return condition();
    }
    static const engine::Object* Panel(const char* part) {
        return engine::Object::FindActive(part);
    }
    static bool IsOffered() { return Panel("querenKuang") != nullptr; }
    static std::string Offered() { return Panel("m_TextNeirong")->Get<engine::Text>()->GetText(); }
    static std::string Read(const std::string& path) {
        return engine::TextAssets::Read(path).value_or("none");
    }
    /// The path at which the server offers a file with this content.
    static std::string PathOf(std::string_view bytes) {
        // The hash is that of the unpacked bytes, although the server sends them packed. Files
        // with equal content share one path.
        return "/files/" + engine::Packing::Sha256(bytes);
    }
    // Counts the file downloads requested since the last call, as taking the requests also removes
    // them. Requests for the version or the file list do not count, but repeated attempts at one
    // file do.
    int CountFiles() {
        int count = 0;
        for (const FileServer::Request& request : m_Server.Files().TakeRequests())
            count += request.path.starts_with("/files/");
        return count;
    }

    // The folder comes from the base class, which is constructed before this member.
    VersionServer m_Server{{.folder = m_Folder / "new"}};
};

TEST_F(UpdateTest, DownloadsChangedFilesOnceAndUsesThem) {
    const std::string old = Read(kTexts);
    AddServerFile(kTexts, old + "\n");
    AddServerFile("Assets/Res/data/news.txt", "news");
    AddServerFile("Assets/Res/Start/BuildInfo.txt", "belongs to the program");
    Start();
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    // Three files were added, but the one below Start is left out of the offer and of the
    // downloads.
    EXPECT_THAT(Offered(), testing::HasSubstr("2"));
    EXPECT_EQ(Read(kTexts), old);
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();
    EXPECT_EQ(Read(kTexts), old + "\n");
    EXPECT_EQ(Read("Assets/Res/data/news.txt"), "news");
    EXPECT_EQ(CountFiles(), 2);

    Start();
    ASSERT_TRUE(WaitInRealTime([] { return IsAtLogin() || IsOffered(); }));
    EXPECT_FALSE(IsOffered());
    EXPECT_EQ(Read(kTexts), old + "\n");

    const std::string news = "Assets/Res/data/news.txt";
    // The installed copy now equals the offered one, which makes the downloaded copy redundant.
    // The text file still differs from its installed copy, so its update has to stay in use.
    Files::Write(content + "/" + news, "news");  // shipped with a newer program
    Start();
    ASSERT_TRUE(WaitInRealTime([] { return IsAtLogin() || IsOffered(); }));
    EXPECT_FALSE(Files::Exists(m_Folder / "Updates/" + news)) << "it would hide newer versions";
    EXPECT_EQ(Read(kTexts), old + "\n");

    Files::Delete(m_Folder / "new/Assets");
    Files::Write(m_Folder / "elsewhere/letter.txt", "dear");
    // With nothing left on the server, the start clears the update folder. It has to remove this
    // link itself and not follow it, or the letter would be lost.
    std::filesystem::create_directory_symlink(m_Folder / "elsewhere", m_Folder / "Updates/link");
    Start();
    ASSERT_TRUE(WaitInRealTime([] { return IsAtLogin() || IsOffered(); }));
    EXPECT_FALSE(IsOffered());
    EXPECT_EQ(Read(kTexts), old);
    EXPECT_THAT(Files::ListFolders(m_Folder / "Updates"), testing::IsEmpty());
    EXPECT_TRUE(Files::Exists(m_Folder / "elsewhere/letter.txt")) << "only a link led there";
}

TEST_F(UpdateTest, UsesAnInterruptedUpdateOnlyWhenComplete) {
    for (const char* name : {"a", "b", "c"})
        AddServerFile(engine::Format("Assets/Res/data/{0}.txt", name), name);
    m_Server.Files().SetFaults(
        [](const FileServer::Request& request) -> FileServer::SimulatedFault {
            return {request.path == PathOf("b") ? WebFault::Cut : WebFault::None, 3};
        });
    Start();
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
    // The intact files of an incomplete update stay out of use, so the client never runs on a
    // mixture of old and new files.
    EXPECT_EQ(Read("Assets/Res/data/a.txt"), "none");

    Start();  // instead of answering
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    EXPECT_EQ(Read("Assets/Res/data/a.txt"), "none");
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
    m_Server.Files().SetFaults({});
    ASSERT_TRUE(Pointer::Tap("confirm"));
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();
    // The count covers all attempts, since the requests are taken here for the first time. Of the
    // 8 requests, a and c make up one each, and b the other six.
    EXPECT_EQ(CountFiles(), 3 + 2 + 2 + 1) << "only b was missing after the first attempt";
    EXPECT_EQ(Read("Assets/Res/data/a.txt") + Read("Assets/Res/data/c.txt"), "ac");
}

TEST_F(UpdateTest, FinishesWithoutAQuestionWhenSomeRequestsFail) {
    for (int i = 0; i < 20; ++i)
        AddServerFile(engine::Format("Assets/Res/data/{0}.txt", i), std::to_string(i));
    m_Server.Files().SetFaults(
        [count = 0](const FileServer::Request& request) mutable -> FileServer::SimulatedFault {
            // The counter moves only for file requests, because the left side of && is tested
            // first. Every second one fails, so 10 of the first 20 do, and the client has to
            // repeat them on its own.
            const bool fails = request.path.starts_with("/files/") && ++count % 2 == 0;
            return {fails ? WebFault::ErrorPage : WebFault::None, 0};
        });
    Start();
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime([] { return IsAtLogin() || IsDialogOpen(); }));
    EXPECT_FALSE(IsDialogOpen());
}

TEST_F(UpdateTest, RequestsSmallFilesTogetherAndLargeOnesAlone) {
    std::string noise(2 << 20, ' ');
    // Random bytes hardly shrink when packed, so the file of 2 MiB also stays large on its way.
    // The generator's default seed gives the same bytes in each run.
    std::ranges::generate(noise, std::mt19937());
    AddServerFile("Assets/Res/data/1.txt", "small");
    AddServerFile("Assets/Res/data/2.txt", "small, too");
    AddServerFile("Assets/Res/data/3.bytes", noise);
    m_Server.Files().SetFaults(
        [](const FileServer::Request& request) -> FileServer::SimulatedFault {
            return {request.path == PathOf("small") ? WebFault::Silence : WebFault::None, 0};
        });
    Start();
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    int count = 0;
    // The first small file never gets its answer, so the large one has to keep waiting and the
    // count stops at 2. The extra call at the end of WaitInRealTime adds 0, as the earlier
    // requests have been taken.
    EXPECT_TRUE(WaitInRealTime([&] { return (count += CountFiles()) == 2; }));
    engine::Loop::Run(1);
    EXPECT_EQ(CountFiles(), 0);
}

TEST_F(UpdateTest, LeavesTheFilesOfAnotherRunningClientAlone) {
    const std::string old = "Assets/Res/data/old.txt", news = "Assets/Res/data/news.txt";
    const auto update = [this] {
        Start();
        ASSERT_TRUE(WaitInRealTime(&IsOffered));
        ASSERT_TRUE(Pointer::Tap("querenxiazai"));
        ASSERT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();
    };
    AddServerFile(old, "old");
    AddServerFile(news, "news");
    update();
    // The client holds the lock on its update folder while it runs, so a second lock must fail.
    EXPECT_FALSE(engine::FolderLock(m_Folder / "Updates").IsOurs());
    engine::Loop::Reset();
    // The reset has ended the client, and the test now holds the lock in the role of another one.
    // The next update has to go to "Updates-2".
    std::optional<engine::FolderLock> running(m_Folder / "Updates");
    AddServerFile(news, "later news");
    // Discards the requests of the first update, so that the later count covers the second one
    // alone.
    CountFiles();
    update();
    EXPECT_EQ(Read(old) + Read(news), "oldlater news");
    EXPECT_EQ(CountFiles(), 1) << "the other client has already downloaded the old one";
    EXPECT_EQ(Files::Read(m_Folder / ("Updates/" + news)), "news");

    running.reset();
    // With the lock free, this start uses "Updates" again. The later news must be there without a
    // tap on the download button, taken over from "Updates-2".
    Start();
    ASSERT_TRUE(WaitInRealTime([] { return IsAtLogin() || IsOffered(); }));
    EXPECT_EQ(Read(old) + Read(news), "oldlater news");
    EXPECT_FALSE(Files::Exists(m_Folder / ("Updates-2/" + news))) << "would never be used again";
}

TEST_F(UpdateTest, EmptiesUnusedFoldersBeforeAnotherClientCanTakeThem) {
    constexpr size_t kCount = 1000;
    const std::string unused = m_Folder / "Updates-2";
    Files::MakeFolder(unused);
    for (size_t i = 0; i < kCount; ++i) std::ofstream(unused + "/" + std::to_string(i)) << "old";
    const std::jthread other([&unused](const std::stop_token& end) {
        // While all 1000 files are there, the lock is not even tried, so this thread does not keep
        // the client from taking the folder. Once some are gone, it gets the lock only when the
        // client lets go, and by then the folder must be empty.
        while (Files::List(unused).size() == kCount || !engine::FolderLock(unused).IsOurs())
            if (end.stop_requested()) return;
        EXPECT_THAT(Files::List(unused), testing::IsEmpty());
    });
    Start();
    EXPECT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();
}

TEST_F(UpdateTest, ChecksManyInstalledFilesInEachFrame) {
    const std::string prefabs = "Assets/Res/UI/Prefab", pictures = "Assets/Res/UI/Raw";
    // The server offers exact copies of the installed files, so each has to be checked but none
    // downloaded.
    for (const std::string& folder : {prefabs, pictures}) {
        std::filesystem::create_directories(m_Folder / ("new/" + folder));
        std::filesystem::copy("content/" + folder, m_Folder / ("new/" + folder),
                              std::filesystem::copy_options::recursive);
    }
    engine::Clock::Reset();  // time also passes within a frame
    Start();
    const std::string checking = GameEntry::Localization()->Text("Update.Checking");
    int frames = 0;
    ASSERT_TRUE(WaitInRealTime([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(6));  // time to render
        frames += Panel("m_Text") && Panel("m_Text")->Get<engine::Text>()->GetText() == checking;
        return IsAtLogin() || IsOffered();
    }));
    EXPECT_FALSE(IsOffered());
    EXPECT_GT(frames, 0);
    // More than 500 files in fewer than 100 frames means over five files a frame on average. The
    // check above makes sure that the text was seen at all, as 0 frames would pass here too.
    EXPECT_LT(frames, 100) << "of more than 500 files";
}

TEST_F(UpdateTest, RejectsFilesWithAWrongChecksumAndCanContinueWithANewerVersion) {
    constexpr char kNews[] = "Assets/Res/data/news.txt";
    AddServerFile(kNews, "news");
    Start();
    // Replaces the published file after Start, under the path for "news". It unpacks without
    // trouble, so only the checksum gives it away.
    m_Server.Files().Put("files/" + engine::Packing::Sha256("news"), engine::Packing::Pack("lies"));
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
    EXPECT_EQ(Read(kNews), "none");
    // The newer version appears while the dialog is open. Confirming therefore has to fetch the
    // version again and not just repeat the failed download.
    AddServerFile(kNews, "later news");
    m_Server.Publish();
    ASSERT_TRUE(Pointer::Tap("confirm"));
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();
    EXPECT_EQ(Read(kNews), "later news");

    Files::Write(m_Folder / "Updates/" + kNews, "lies");  // damaged on disk
    Start();
    EXPECT_TRUE(WaitInRealTime(&IsOffered));
}

TEST_F(UpdateTest, OffersARetryAfterAnInvalidVersionFile) {
    // In the last address, the part before the @ is user information, so the host is the name
    // behind it and not localhost.
    for (const char* version : {"no json", R"({"UpdatePrefixUri": "http://example.com"})",
                                R"({"UpdatePrefixUri": "http://localhost:80@example.com"})"}) {
        SCOPED_TRACE(version);
        Start();
        m_Server.Files().Put("Linux/version.json", version);
        ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
        m_Server.Publish();
        ASSERT_TRUE(Pointer::Tap("confirm"));
        ASSERT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();
    }
    // A number in quotes is not taken for a number, and 3000000000 exceeds 2147483647, the largest
    // signed 32-bit value. Either makes the whole version invalid, whereas null is accepted for
    // the notice below.
    for (const char* wrong : {R"({"Gov": "1"})", R"({"VersionListLength": 3000000000})"})
        EXPECT_FALSE(VersionInfo::Parse(wrong)) << wrong;
    EXPECT_EQ(VersionInfo::Parse(R"({"Gov": 1, "GonggaoUri": null})")->Gov, 1) << "no notice";
}

TEST_F(UpdateTest, OffersARetryWhenVersionOrFileListFailsToDownload) {
    AddServerFile("Assets/Res/data/news.txt", "news");
    for (const auto& [place, fault] : {std::pair("/Linux/", WebFault::ErrorPage),
                                       {"/lists/", WebFault::Cut},
                                       {"/lists/", WebFault::Damage}}) {
        SCOPED_TRACE(place);
        m_Server.Files().SetFaults(
            [place = place,
             fault = fault](const FileServer::Request& request) -> FileServer::SimulatedFault {
                return {request.path.starts_with(place) ? fault : WebFault::None, 30};
            });
        Start();
        ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
        m_Server.Files().SetFaults({});
        ASSERT_TRUE(Pointer::Tap("confirm"));
        ASSERT_TRUE(WaitInRealTime(&IsOffered)) << Log();
        // Without the stored list, the next start has to download it again and so runs into the
        // fault set for "/lists/".
        Files::Delete(m_Folder / "Updates.list");
    }
}

TEST_F(UpdateTest, NeedsAWritableDiskOnlyForMissingFiles) {
    AddServerFile(kTexts, Read(kTexts));
    // A folder where the list belongs and a file where the folder belongs make both impossible to
    // write. The first start needs neither, as the offered text equals the installed one.
    Files::MakeFolder(m_Folder / "Updates.list");
    Files::Write(m_Folder / "Updates", "not a folder");
    Start();
    EXPECT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();

    AddServerFile("Assets/Res/data/news.txt", "news");
    Start();
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
    EXPECT_THAT(DialogText(), testing::HasSubstr("disk"));
}

TEST_F(UpdateTest, AsksBeforeDownloadingOverMobileData) {
    AddServerFile("Assets/Res/data/news.txt", "news");
    Start();
    engine::Application::SetNetwork(engine::Reachability::MobileData);
    UITap::ignoreDuration = 1;
    ASSERT_TRUE(WaitInRealTime(&IsOffered));
    // Both buttons must do nothing in the first second of the question: one would start the
    // download, the other would quit. Running the loop afterwards lets that second pass.
    for (const char* button : {"querenxiazai", "quxiaoxiazai"}) {
        ASSERT_TRUE(Pointer::Tap(button));
        EXPECT_TRUE(IsOffered() && !engine::Application::IsQuitting()) << "the question is new";
    }
    engine::Loop::Run(1);
    ASSERT_TRUE(Pointer::Tap("querenxiazai"));
    ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
    // The tap on download has only led to a second question, and no file may be requested before
    // it is confirmed.
    EXPECT_EQ(CountFiles(), 0);
    ASSERT_TRUE(Pointer::Tap("confirm"));
    EXPECT_TRUE(WaitInRealTime(&IsAtLogin)) << Log();
    engine::Application::Reset();
}

TEST_F(UpdateTest, ForcedUpdateCannotBeSkipped) {
    VersionServer strict({.folder = m_Folder / "new", .isForced = true});
    Start();
    // Start has entered the address of m_Server, so the strict server takes its place before the
    // wait runs the client.
    GameEntry::BuiltinData()->SetVersionServer(strict.Address());
    ASSERT_TRUE(WaitInRealTime(&IsDialogOpen));
    ASSERT_TRUE(Pointer::Tap("confirm"));
    // Confirming leads back to a dialog and not on to the login screen, which leaves cancel as the
    // way out, and that quits the program.
    EXPECT_TRUE(IsDialogOpen());
    ASSERT_TRUE(Pointer::Tap("cancel"));
    EXPECT_TRUE(engine::Application::IsQuitting());
}

}  // namespace
