#include "app/ExceptionMgr.h"

#include <set>
#include <string>

#include "engine_core/Console.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void ExceptionMgr::ThrowException(const std::exception& e) {
    const std::string text = e.what();
    engine::Console::Error("{0}", text);
    LogUtils::LogError("{0}", text);
    // Show each message once: an error in every frame would reopen the dialog for ever.
    static std::set<std::string> shown;
    if (shown.insert(text).second) UIManager::Instance()->ShowWindow("UIExceptionDialog", text);
}
