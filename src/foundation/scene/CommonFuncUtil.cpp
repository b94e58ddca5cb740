#include "foundation/scene/CommonFuncUtil.h"

#include "codec/ResourceMgrExport.h"
#include "engine/core/Format.h"

std::string CommonFuncUtil::ToStringW(int64_t num) {
    if (num < 10000) return std::to_string(num);
    const auto amount = static_cast<float>(num);
    if (ResourceMgrExport::Instance().GetLanguage() == LanguageDefine::ENGLISH)
        return engine::Format("{0:N1}K", amount / 1000);
    return engine::Format("{0:N1}万", amount / 10000);
}
