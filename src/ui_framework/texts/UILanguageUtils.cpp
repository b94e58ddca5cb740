/*
 * Supplies short display texts in two ways: pairs of literals, from which Choose picks by the
 * current language, and language keys, which TextOf looks up. The language is read again on each
 * call, so a change shows in the next text that is requested.
 */
#include "ui_framework/texts/UILanguageUtils.h"

#include "codec/ResourceMgrExport.h"
#include "engine_core/Format.h"
#include "tables/Enumerations.h"
#include "tables/growth/Economy.h"
#include "tables/growth/MoneyTypeAtlasIndexCfg.h"
#include "texts/Equipment.h"
#include "ui_framework/texts/TextOf.h"

using MobaResDBMeta::MoneyType;

// Every language except ENGLISH gets the Chinese text. The result is a view of the argument, so
// the argument has to outlive it; the literals passed in this file do.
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
    return {};
}

std::string UILanguageUtils::GetUISkipType(MobaResDBMeta::UIInterfaceSkipType skipType) {
    using enum MobaResDBMeta::UIInterfaceSkipType;
    // The key is computed from the value, so values outside the range would lead to unrelated
    // texts.
    if (skipType < UIINTERFACESKIPTYPE_SHOP || skipType > UIINTERFACESKIPTYPE_DAILYTASK) return {};
    // SHOP gives the key FromShop, the next value FromShop + 1, and so on. The keys must therefore
    // stay consecutive and in the order of the enum.
    return TextOf(Texts::FromShop + static_cast<int>(skipType) -
                  static_cast<int>(UIINTERFACESKIPTYPE_SHOP));
}

std::string UILanguageUtils::GetMoneyTypePrice(MoneyType moneyType, int price) {
    if (moneyType == MoneyType::MONEYTYPE_FREE) return std::string(Choose("免费", "Free"));
    // With atlas index 3 and price 250 this gives "<sprite=3>250".
    return engine::Format("<sprite={0}>{1}",
                          MoneyTypeAtlasIndexCfg::GetMoneyTypeAtlasIndex(moneyType), price);
}
