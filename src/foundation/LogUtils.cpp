/*
 * Hands the text to the one LogEngine without checking the log level.
 */
#include "foundation/LogUtils.h"

#include "foundation/LogEngine.h"

void LogUtils::LogFile(std::string_view text) {
    LogEngine::Instance().Log(text);
}
