#include "app/ProcedureCheckVersion.h"

#include <limits>
#include <nlohmann/json.hpp>

#include "app/BuiltinDataComponent.h"
#include "app/GameEntry.h"
#include "app/UpdateProcedures.h"
#include "engine/core/Console.h"
#include "engine/device/Application.h"
#include "engine/framework/DialogComponent.h"
#include "engine/framework/GameVersion.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "ui/framework/LoadQuestion.h"
#include "ui/lobby/UIVersionCheckComponent.h"

using engine::Console;

namespace {

/// Takes over what is there. False when it is of another kind.
struct Reader {
    const nlohmann::json& object;
    bool isFine = true;

    template <class Value, class IsOne>
    void Take(const char* key, Value& value, IsOne isOne) {
        const auto found = object.find(key);
        if (found == object.end()) return;
        if (isOne(*found))
            value = found->template get<Value>();
        else
            isFine = false;
    }
    void operator()(const char* key, bool& value) {
        Take(key, value, [](const auto& json) { return json.is_boolean(); });
    }
    void operator()(const char* key, std::string& value) {
        Take(key, value, [](const auto& json) { return json.is_string(); });
    }
    void operator()(const char* key, int32_t& value) {
        Take(key, value, [](const auto& json) {
            using Limits = std::numeric_limits<int32_t>;
            return json.is_number_integer() && json >= Limits::min() && json <= Limits::max();
        });
    }
};

}  // namespace

std::optional<VersionInfo> VersionInfo::Parse(std::string_view json) {
    const auto object = nlohmann::json::parse(json, nullptr, false);
    if (!object.is_object()) return std::nullopt;
    VersionInfo info;
    Reader read{object};
    read("ForceUpdateGame", info.ForceUpdateGame);
    read("LatestGameVersion", info.LatestGameVersion);
    read("InternalGameVersion", info.InternalGameVersion);
    read("InternalResourceVersion", info.InternalResourceVersion);
    read("UpdatePrefixUri", info.UpdatePrefixUri);
    read("VersionListLength", info.VersionListLength);
    read("VersionListHashCode", info.VersionListHashCode);
    read("VersionListCompressedLength", info.VersionListCompressedLength);
    read("VersionListCompressedHashCode", info.VersionListCompressedHashCode);
    read("Gov", info.Gov);
    read("GonggaoUri", info.GonggaoUri);
    return read.isFine ? std::optional(info) : std::nullopt;
}

void ProcedureCheckVersion::Enter() {
    constexpr std::string_view kPlatformFolder = "Linux";
    GameEntry::UIVersionCheck()->OnShow(GameEntry::Localization()->Text("Update.CheckingVersion"),
                                        0, 0, false);
    GameEntry::Resource()->Start(Ask(
        engine::Format(GameEntry::BuiltinData()->GetBuildInfo().CheckVersionUrl, kPlatformFolder)));
}

engine::Routine ProcedureCheckVersion::Ask(std::string address) {
    const engine::WebRequest request = engine::Web::Get(address);
    co_await request.Done();
    if (!request->error.empty()) {
        Console::Error("Check version failure, error message is '{0}'.", request->error);
        AskAgain(address);
        co_return;
    }
    m_VersionInfo = VersionInfo::Parse(request->body);
    if (m_VersionInfo && (m_VersionInfo->ForceUpdateGame ||
                          engine::ResourceUpdater::MayUse(m_VersionInfo->UpdatePrefixUri))) {
        OnVersionInfo(*m_VersionInfo);
    } else {
        Console::Error("Parse VersionInfo failure.");
        AskAgain(address);
    }
}

void ProcedureCheckVersion::AskAgain(std::string_view missing) {
    AskAfterFailedLoad(
        missing, [this] { Enter(); }, WithoutIt::Quit, [] { engine::Application::Quit(); });
}

void ProcedureCheckVersion::OnVersionInfo(const VersionInfo& info) {
    Console::Info("The notice is at '{0}'.", info.GonggaoUri);
    Console::Info("Latest game version is '{0} ({1})', local game version is '{2} ({3})'.",
                  info.LatestGameVersion, info.InternalGameVersion, engine::GameVersion::text,
                  engine::GameVersion::internal);
    if (info.ForceUpdateGame) return AskForNewClient();

    bGov = info.Gov == 1;
    engine::ResourceUpdater& updater = GameEntry::Resource()->Updater();
    updater.SetPrefix(info.UpdatePrefixUri);
    if (!updater.NeedsList(info.InternalResourceVersion))
        return ChangeTo<ProcedureVerifyResources>();
    Machine().SetData("VersionListLength", info.VersionListLength);
    Machine().SetData("VersionListHashCode", info.VersionListHashCode);
    Machine().SetData("VersionListCompressedLength", info.VersionListCompressedLength);
    Machine().SetData("VersionListCompressedHashCode", info.VersionListCompressedHashCode);
    ChangeTo<ProcedureUpdateVersion>();
}

void ProcedureCheckVersion::AskForNewClient() {
    const auto texts = GameEntry::Localization();
    GameEntry::Dialog()->Open(
        {texts->Text("ForceUpdate.Title"), texts->Text("ForceUpdate.Message"),
         texts->Text("ForceUpdate.UpdateButton"), texts->Text("ForceUpdate.QuitButton"),
         [this] {
             const std::string& page = GameEntry::BuiltinData()->GetBuildInfo().AndroidAppUrl;
             if (!page.empty()) engine::Application::OpenLink(page);
             AskForNewClient();  // the tap has closed the question
         },
         [] { engine::Application::Quit(); }});
}
