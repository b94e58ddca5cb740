/*
 * Picks between two built-in wordings by the language that is on, and joins a currency icon with a
 * price. The language is asked for at each call, so a text fetched before a change keeps its old
 * wording until the screen fetches it again. States and skip types without a text give an empty
 * view.
 */
#include "ui/framework/UILanguageUtils.h"

#include "codec/ResourceMgrExport.h"
#include "engine/core/Format.h"
#include "tables/Enumerations.h"
#include "tables/growth/Economy.h"
#include "tables/growth/MoneyTypeAtlasIndexCfg.h"

using MobaResDBMeta::MoneyType;

// Every language but ENGLISH gets the Chinese text. The result points at one of the arguments, so
// pass literals or text that outlives its use.
std::string_view UILanguageUtils::Choose(std::string_view chinese, std::string_view english) {
    return ResourceMgrExport::Instance().GetLanguage() == LanguageDefine::ENGLISH ? english
                                                                                  : chinese;
}

std::string_view UILanguageUtils::GetActivityQuestState(MobaResDBMeta::ActivityQuestState state) {
    using enum MobaResDBMeta::ActivityQuestState;
    switch (state) {
        case ACTIVITYQUESTSTATE_UNFINISH:
            return Choose("立即前往", "Go");
        case ACTIVITYQUESTSTATE_FINISH:
            return Choose("领取", "Claim");
        case ACTIVITYQUESTSTATE_REWARDED:
            return Choose("已领取", "Claimed");
        case ACTIVITYQUESTSTATE_PREVIEW:
            return Choose("未开启", "Not open yet");
    }
    // Reached by a value outside the enumerators, which the fixed underlying type allows.
    return {};
}

std::string_view UILanguageUtils::GetUISkipType(MobaResDBMeta::UIInterfaceSkipType skipType) {
    using enum MobaResDBMeta::UIInterfaceSkipType;
    switch (skipType) {
        case UIINTERFACESKIPTYPE_NONE:
            break;
        case UIINTERFACESKIPTYPE_SHOP:
            return Choose("商店", "Shop");
        case UIINTERFACESKIPTYPE_HALL:
            return Choose("大厅", "Harbour");
        case UIINTERFACESKIPTYPE_LEVEL:
            return Choose("关卡", "Stages");
        case UIINTERFACESKIPTYPE_ACTIVITY:
            return Choose("活动", "Events");
        case UIINTERFACESKIPTYPE_EQUIP:
            return Choose("装备", "Equipment");
        case UIINTERFACESKIPTYPE_SKILL:
            return Choose("技能", "Skills");
        case UIINTERFACESKIPTYPE_DAILYTASK:
            return Choose("每日任务", "Daily tasks");
    }
    return {};
}

// Index 3 and price 60 give a sprite tag for 3 followed by 60; a free item's price is ignored.
std::string UILanguageUtils::GetMoneyTypePrice(MoneyType moneyType, int price) {
    if (moneyType == MoneyType::MONEYTYPE_FREE) return std::string(Choose("免费", "Free"));
    return engine::Format("<sprite={0}>{1}",
                          MoneyTypeAtlasIndexCfg::GetMoneyTypeAtlasIndex(moneyType), price);
}
