/*
 * Maps the currencies with an icon to its line in the atlas; when lines are added or moved there,
 * the numbers here must follow.
 */
#include "tables/growth/MoneyTypeAtlasIndexCfg.h"

#include "tables/growth/Economy.h"

int MoneyTypeAtlasIndexCfg::GetMoneyTypeAtlasIndex(MobaResDBMeta::MoneyType moneyType) {
    using enum MobaResDBMeta::MoneyType;
    switch (moneyType) {
        case MONEYTYPE_EXP:
            return 7;
        case MONEYTYPE_RAREKEY:
            return 8;
        case MONEYTYPE_PREFECTKEY:
            return 9;
        case MONEYTYPE_GOLD:
            return 20;
        case MONEYTYPE_PASSCARD_VIGOR:
            return 21;
        case MONEYTYPE_DIAMOND:
            return 22;
        default:
            return 0;
    }
}
