/*
 * Turns two kinds of announcement JSON into plain structs. Both parsers catch the JSON library's
 * exceptions and return an empty result, so callers need no handler for malformed documents.
 */
#include "player/GonggaoInfo.h"

#include "codec/ResourceMgrExport.h"
#include "engine_core/Json.h"
#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"

std::optional<GonggaoInfo> GonggaoInfo::Parse(std::string_view json) try {
    const auto document = engine::ReadJson(json);
    // A missing key and an explicit null both give an empty text.
    const auto textOf = [&document](const char* key) {
        const auto text = document.value(key, engine::Json());
        return text.is_null() ? std::string() : text.get<std::string>();
    };
    return GonggaoInfo{textOf("biaoti"), textOf("neirong")};
} catch (const engine::Json::exception& error) {
    LogUtils::LogError("Parse VersionInfo failure. {0}", error.what());
    return {};
}

std::vector<NoticeData> NoticeData::Parse(std::string_view json) try {
    const bool isEnglish = ResourceMgrExport::Instance().GetLanguage() == LanguageDefine::ENGLISH;
    // Appended to the keys: "title" is read as "title_en" in English.
    const std::string ending = isEnglish ? "_en" : "";
    const auto document = engine::ReadJson(json);
    std::vector<NoticeData> notices;
    for (const auto& notice : document.at("notice")) {
        // A notice without this key throws, which discards the whole list. A string that is not a
        // number becomes 0.
        const auto& id = notice.at("templateid");  // a number or a string
        notices.push_back(
            {id.is_string() ? engine::ParseInt(id.get<std::string>()).value_or(0) : id.get<int>(),
             notice.value("title" + ending, ""), notice.value("content" + ending, "")});
    }
    return notices;
} catch (const engine::Json::exception&) {
    LogUtils::LogError("解析系统公告配置json文件失败!,content:{0}", json);
    return {};
}
