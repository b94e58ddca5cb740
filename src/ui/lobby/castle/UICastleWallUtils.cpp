/*
 * Turns a skin's quality number into a localized name and a background sprite path for the wall
 * screens; a number without an entry gives an empty result.
 */
#include "ui/lobby/castle/UICastleWallUtils.h"

#include "tables/growth/Economy.h"
#include "texts/Items.h"
#include "ui_framework/UIManager.h"

using MobaResDBMeta::CommonQualityType;

std::string UICastleWallUtils::GetWallQuality(int quality) {
    // The names lie at consecutive keys, so quality 2 reads FirstQuality + 2. The range check
    // keeps other numbers from reading an unrelated text.
    const bool isKnown =
        quality >= 0 && quality <= static_cast<int>(CommonQualityType::QUALITY_COLOUR);
    return isKnown ? UIManager::Instance()->GetLanguageByKey(Texts::FirstQuality + quality)
                   : std::string();
}

std::string_view UICastleWallUtils::GetWallQualityTitle(int quality) {
    switch (quality) {
        case 0:
            return "Assets/Res/UI/Raw/CastleGuis/chengbao_chengqiang_hengfu1.png";
        case 2:
            return "Assets/Res/UI/Raw/CastleGuis/chengbao_chengqiang_hengfu2.png";
        case 4:
            return "Assets/Res/UI/Raw/CastleGuis/chengbao_chengqiang_hengfu3.png";
        case 5:
            return "Assets/Res/UI/Raw/CastleGuis/chengbao_chengqiang_hengfu4.png";
        default:
            return {};
    }
}
