/*
 * Looks up device methods by name in one shared table of callbacks and runs them. Every kind of
 * call ends in CallText(); the typed ones then convert its text. Scripted methods live in the same
 * table as the built-in one, so they are called in the same way.
 */
#include "engine/device/Activity.h"

#include <map>
#include <optional>

#include "engine/device/Application.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"

namespace engine {
namespace {

using Methods = std::map<std::string, Activity::Method, std::less<>>;

std::string Restart(const Activity::Arguments&) {
    // Quit() only records the request and tells its listeners, so the caller still gets its empty
    // answer.
    Application::Quit(Application::kRestart);
    return {};
}

Methods& TheMethods() {
    static auto* const methods = new Methods{{"ReStartApp", &Restart}};
    return *methods;
}

// Turns an answer that the parser rejects into an ActivityError that quotes it, so callers handle
// one type of exception.
template <class Value>
Value Parsed(std::optional<Value> (*parse)(std::string_view), std::string_view method,
             const std::string& text) {
    if (const auto value = parse(text)) return *value;
    throw ActivityError(Format("{0} returned \"{1}\", which is of another type", method, text));
}

}  // namespace

std::string Activity::CallText(std::string_view method, const Arguments& arguments) {
    const auto found = TheMethods().find(method);
    if (found == TheMethods().end())
        throw ActivityError(Format("this device has no method {0}", method));
    return found->second(arguments);
}

void Activity::Call(std::string_view method, const Arguments& arguments) {
    CallText(method, arguments);
}

int Activity::CallInt(std::string_view method, const Arguments& arguments) {
    return Parsed(&ParseInt, method, CallText(method, arguments));
}

float Activity::CallFloat(std::string_view method, const Arguments& arguments) {
    return Parsed(&ParseFloat, method, CallText(method, arguments));
}

bool Activity::CallBool(std::string_view method, const Arguments& arguments) {
    return Parsed(&ParseBool, method, CallText(method, arguments));
}

void Activity::Script(std::string_view method, Method answer) {
    // This may also replace "ReStartApp", until Reset() restores it.
    TheMethods().insert_or_assign(std::string(method), std::move(answer));
}

void Activity::Reset() {
    TheMethods() = {{"ReStartApp", &Restart}};
}

}  // namespace engine
