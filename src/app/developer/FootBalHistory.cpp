/*
 * Downloads one page of results and saves it under a path made from the date and the request type.
 * The component counts frames and starts Request once. Request ends early without a host or when
 * the file exists; otherwise it waits for the answer as a coroutine, then checks and saves the
 * page. requestType is part of the path and also a marker: it becomes MAX when the file exists
 * already or the page holds no match time.
 */
#include "app/developer/FootBalHistory.h"

#include "engine/framework/Web.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/Settings.h"

using engine::Console;
using engine::Files;
using engine::Format;
using engine::Settings;

namespace {

// CalNextDayData moves to the next month after day 9, so the day keeps one digit and the period
// has seven characters.
constexpr int maxMonth = 12, maxDay = 9;
constexpr std::string_view kMatchTime = "比赛时间";  // appears in every page of results

std::string WithScheme(const std::string& host) {
    return host.find("://") == host.npos ? "https://" + host : host;
}

/// Returns the time in steps of 100 ns since the year 1.
int64_t UtcTicks() {
    // 62135596800 is the number of seconds from the start of the year 1 to 1970.
    constexpr int64_t kTicksPerSecond = 10000000, kUnixEpochTicks = 62135596800 * kTicksPerSecond;
    return kUnixEpochTicks + static_cast<int64_t>(engine::Clock::UnixTime() * kTicksPerSecond);
}

/// Returns the headers of a desktop browser.
engine::Web::Headers HeadersFor(const std::string& address) {
    engine::Web::Headers headers = {
        "Referer: " + address,
        "Accept: text/html,application/xhtml+xml,application/xml;q=0.9,image/avif,image/webp,"
        "image/apng,*/*;q=0.8,application/signed-exchange;v=b3;q=0.9",
        "Accept-Language: zh-CN,zh;q=0.9",
        "Cache-Control: max-age=0",
        "Connection: keep-alive",
        "Upgrade-Insecure-Requests: 1",
        "User-Agent: Mozilla/5.0 (Windows NT 10.0; WOW64) AppleWebKit/537.36 (KHTML, like Gecko) "
        "Chrome/86.0.4240.198 Safari/537.36"};
    const std::string cookie = Settings::GetText("FootBal.Cookie");
    // A line break would end the header early and turn the rest of the cookie into further header
    // lines, so such a cookie is not sent.
    if (!cookie.empty() && cookie.find_first_of("\r\n") == cookie.npos)
        headers.push_back("Cookie: " + cookie);
    return headers;
}

}  // namespace

std::string FootBalHistory::GetCurPeriod() const {
    // 1 January 2024 gives "2024011", and 3 October gives "2024103".
    return Format("{0}{1}{2}{3}", year, month < 10 ? "0" : "", month, day);
}

std::string FootBalHistory::GetFullSaveStr() const {
    // Indexed by RequestType, so the order must match that of the enum.
    constexpr const char* kNames[] = {"spf", "bqc", "bf", "MAX"};
    const std::string folder = Settings::GetText("FootBal.Folder");
    return Format("{0}/{1}/{2}", folder.empty() ? Files::PersistentFolder() + "/Footbal" : folder,
                  GetCurPeriod(), kNames[static_cast<int>(requestType)]);
}

engine::Routine FootBalHistory::Request() {
    const std::string host = Settings::GetText("FootBal.Host");
    if (host.empty()) {
        Console::Info("The setting FootBal.Host names no site.");
        co_return;
    }
    // The path depends on the date and on requestType. It is taken once before the wait, so the
    // page goes to the file that was tested even if these change meanwhile.
    const std::string file = GetFullSaveStr();
    if (Files::Exists(file)) {
        requestType = RequestType::MAX;
        co_return;
    }
    requestStateType = RequestStateType::doing;
    const std::string address =
        Format("{0}/lottery/bdplayvsforJsp.action?lotteryId=200&issue={1}?timestamp={2}",
               WithScheme(host), GetCurPeriod(), UtcTicks());
    const engine::WebRequest request = engine::Web::Get(address, HeadersFor(address));
    // The code below still uses this object, so it must exist when the routine resumes.
    co_await request.Done();
    if (!request->error.empty())
        Console::Warning("Check version failure, error message is '{0}'.", request->error);
    else if (request->body.find(kMatchTime) == std::string::npos)
        requestType = RequestType::MAX;
    else if (!Files::Write(file, request->body))
        Console::Warning("{0} cannot be written.", file);
}

void FootBalHistory::CalNextDayData() {
    requestType = RequestType::spf;
    // Day 9 of January is followed by 1 February, and 9 December 2024 by 1 January 2025.
    if (++day <= maxDay) return;
    day = 1;
    if (++month <= maxMonth) return;
    month = 1;
    ++year;
}

void FootBalEntry::Frame() {
    constexpr int kStart = 5;
    // The test is for equality, so later frames do not start the request again.
    if (++passTime == kStart) Start(m_FootBalHistory.Request());
}
