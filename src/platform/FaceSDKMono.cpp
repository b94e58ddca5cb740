/*
 * Reports an e-mail address to an account service as flagged, or takes the flag back. Both
 * routines build the same JSON body and differ in the HTTP method and the age range, 1 for setting
 * and 0 for deleting. The component starts the first one when its button is clicked. Results are
 * only logged.
 */
#include "platform/FaceSDKMono.h"

#include <nlohmann/json.hpp>

#include "engine/controls/Selectable.h"
#include "engine/framework/Web.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Console.h"
#include "engine_core/Settings.h"

using engine::Console;
using engine::Web;

namespace {

const Web::Headers kHeaders = {"Content-Type: application/json"};

// Invalid UTF-8 in the address is replaced, as dump() would throw by default. The ordered type
// keeps the keys in the sequence written here.
std::string Json(const std::string& email, int ageRange) {
    return nlohmann::ordered_json{{"gameid", "all"},
                                  {"tarnel", email},
                                  {"login_channel", "vellune"},
                                  {"as_age_range_v2", ageRange}}
        .dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

/// Empty, with a line in the log, when the setting is missing.
std::string Url() {
    std::string url = engine::Settings::GetText("FaceSDK.Url");
    if (url.empty()) Console::Warning("The setting FaceSDK.Url names no account service.");
    return url;
}

}  // namespace

// "anna@host" becomes "a***@host", "anna" becomes "a***", and "@host" becomes "***@host".
std::string FaceSDKUtil::Masked(std::string_view email) {
    const size_t at = email.find('@');
    const std::string_view host = at == email.npos ? "" : email.substr(at);
    return std::string(email.substr(0, at == 0 ? 0 : 1)) + "***" + std::string(host);
}

// Takes the address by value: the routine is suspended during the request and needs its own copy.
// The log gets the masked form, the service the full one.
engine::Routine FaceSDKUtil::FlagSuspectedUnAdult(std::string email) {
    const std::string url = Url();
    if (url.empty()) co_return;
    Console::Warning("json:{0}", Json(Masked(email), 1));
    const engine::WebRequest request = Web::Post(url, Json(email, 1), kHeaders);
    co_await request.Done();
    if (request->error.empty())
        Console::Warning("content:{0}", request->body);
    else
        Console::Warning("failed,msg:{0}", request->error);
}

engine::Routine FaceSDKUtil::DeleteUnAdultFlag(std::string email) {
    const std::string url = Url();
    if (url.empty()) co_return;
    const engine::WebRequest request = Web::Delete(url, Json(email, 0), kHeaders);
    co_await request.Done();
    if (request->error.empty())
        Console::Info("{0}", request->body);
    else
        Console::Error("{0}", request->error);
}

void FaceSDKMono::Describe(engine::Fields& f) {
    f("m_EmailAddr", &FaceSDKMono::m_EmailAddr);
}

void FaceSDKMono::Created() {
    // Without a button on the same owner, nothing is connected.
    if (auto* button = Owner()->Get<engine::Button>())
        button->onClick.Add([this] { FlagSuspectUnAdult(); });
}

void FaceSDKMono::FlagSuspectUnAdult() {
    Console::Warning("FlagSuspectUnAdult email = {0}", FaceSDKUtil::Masked(m_EmailAddr));
    Start(FaceSDKUtil::FlagSuspectedUnAdult(m_EmailAddr));
}
