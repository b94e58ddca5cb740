/*
 * Checks the version texts and the start-up panel that reports an update and asks before
 * downloading. The panel is built from a small template around the shipped Version prefab, with
 * its component's fields bound to nodes by path. Tests call the panel as an updater would, step
 * the engine loop and read the nodes. The version text, the tap setting and the loop are global,
 * so the fixture resets what it needs.
 */
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/assets/TemplateReader.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "engine/device/Application.h"
#include "engine/framework/GameVersion.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/TextAssets.h"
#include "platform/UIVersionConfig.h"
#include "platform/VersionUpdateMgr.h"
#include "ui/lobby/Components.h"
#include "ui/lobby/UIVersionCheckComponent.h"
#include "ui_framework/controls/UITap.h"

namespace {

TEST(UIVersionConfig, FormatsClientAndResourceVersion) {
    engine::GameVersion::text = "2.3.1.7";
    UIVersionConfig alone;
    alone.OnCreate();
    // The client version drops the fourth part of 2.3.1.7. Without a manager the resource version
    // is 1, which is appended to it.
    EXPECT_EQ(alone.GetClient3Version(), "2.3.1");
    EXPECT_EQ(alone.Get_3Version_1Res(), "2.3.1.1");

    VersionUpdateMgr versions;
    versions.OnCreate();
    // With the manager the resource version is 2.3.1 itself, so it follows the client version in
    // full.
    EXPECT_EQ(versions.GetUIVersionConfig()->Get_3Version_1Res(), "2.3.1.2.3.1");
    versions.OnDestory();
}

TEST(UIVersionCheck, FormatsDownloadSizes) {
    const struct {
        int64_t bytes;
        const char* text;
    } cases[] = {{0, "0B"},           {999, "999B"},      {1000, "0.98KB"}, {1048575, "1024.00KB"},
                 {1048576, "1.00MB"}, {1 << 30, "1.00GB"}};
    for (const auto& [bytes, text] : cases)
        EXPECT_EQ(UIVersionCheckComponent::TransDownloadLeght(bytes), text) << bytes;
}

/// The panel as it stands in the start-up scene.
class UIVersionCheckPanel : public testing::Test {
  protected:
    UIVersionCheckPanel() {
        engine::Start({.headless = true});
        engine::Loop::Reset();
        UITap::ignoreDuration = 0;
        // Must come before the template is read, which names components of the lobby.
        RegisterLobbyComponents(engine::Classes::Get());
        std::string error;
        const auto roots = engine::TemplateReader::Read("panel", R"(
            <node name="root" rect="fill">
              <LocalizationComponent/>
              <UIVersionCheckComponent m_Root="@version" m_Text="@version/m_Text"
                  m_Slider="@version/m_Slider" querenKuang="@version/querenKuang"
                  m_TextNeirong="@version/querenKuang/m_TextNeirong"
                  quxiaoxiazai="@version/querenKuang/quxiaoxiazai"
                  querenxiazai="@version/querenKuang/querenxiazai"/>
              <use template="Assets/Res/Start/Version.prefab"/>
            </node>)",
                                                        error);
        EXPECT_EQ(error, "");
        // The tests work on a copy of the template, so the pointers to the panel and its version
        // node are taken from this copy.
        engine::Object* root = engine::Copy(roots.at(0));
        auto* texts = root->Get<engine::LocalizationComponent>();
        texts->language = engine::Language::ChineseSimplified;
        // The panel's messages come from this dictionary, so it has to be loaded before a test
        // reads any text.
        EXPECT_TRUE(texts->ParseDictionary(
            engine::TextAssets::Read("Assets/Res/Start/DefaultDictionary.txt").value_or("")));
        panel = root->Get<UIVersionCheckComponent>();
        version = root->Child("version");
    }
    ~UIVersionCheckPanel() override { engine::Loop::Reset(); }

    std::string Status() const { return version->Find("m_Text")->Get<engine::Text>()->GetText(); }
    const engine::Object* Bar() const { return version->Find("m_Slider"); }
    // Raises the event directly, without a pointer, so it also works for a button that is hidden
    // at the time.
    void Click(const char* button) const {
        version->Find(button)->Get<engine::Button>()->onClick.Raise();
    }

    UIVersionCheckComponent* panel = nullptr;
    engine::Object* version = nullptr;
};

TEST_F(UIVersionCheckPanel, ShowsProgressAndDownloadSpeed) {
    panel->OnShow("正在校验资源", 50, 200, false);
    engine::Loop::Step(0.1f);
    // 50 of 200 is a quarter, shown both as 25% and as 0.25 on the bar.
    EXPECT_EQ(Status(), "正在校验资源 25%");
    EXPECT_TRUE(Bar()->IsActive());
    EXPECT_EQ(Bar()->Get<engine::Slider>()->Value(), 0.25f);

    panel->OnShow("更新资源...", 0, 1048576, true);
    EXPECT_FALSE(Bar()->IsActive()) << "it shows the progress of the last attempt";
    for (int i = 0; i < 4; ++i) {
        panel->OnShow("更新资源...", 524288, 1048576, true);
        engine::Loop::Step(0.25f);
    }
    panel->OnShow("更新资源...", 524288, 1048576, true);  // downloads call this in every frame
    // 524288 bytes are 512KB, half of 1MB. The speed is 512KB over 1.1 seconds: the step of 0.1
    // above and four of 0.25.
    EXPECT_EQ(Status(), "当前热更新进度:512.00KB/1.00MB,下载进度:50.00%,速度:465.45KB/S");

    // With a total of zero there is no percentage to compute, so the text stands alone and the bar
    // is hidden.
    panel->OnShow("正在检查版本...", 0, 0, false);
    engine::Loop::Step(0.1f);
    EXPECT_EQ(Status(), "正在检查版本...");
    EXPECT_FALSE(Bar()->IsActive());

    panel->OnHide();
    EXPECT_FALSE(version->IsActive());
}

TEST_F(UIVersionCheckPanel, AsksBeforeItDownloads) {
    const engine::Object* question = version->Find("querenKuang");
    int downloads = 0;
    panel->querenHuidiao = [&] { ++downloads; };
    EXPECT_FALSE(question->IsActive());
    panel->ShowQuerenKuang(true, 3, 2097152);
    EXPECT_TRUE(question->IsActive());
    // 2097152 bytes are 2 * 1048576, hence 2.00MB.
    EXPECT_EQ(question->Find("m_TextNeirong")->Get<engine::Text>()->GetText(),
              "有新的更新包需要下载\n 文件个数：3,下载大小为：2.00MB \n点击确定下载");

    Click("querenKuang/querenxiazai");
    EXPECT_EQ(downloads, 1);
    EXPECT_FALSE(question->IsActive());
    // The question is already closed, but the handler of its cancel button can still be called;
    // declining the download quits the application.
    Click("querenKuang/quxiaoxiazai");
    EXPECT_TRUE(engine::Application::IsQuitting());
}

}  // namespace
