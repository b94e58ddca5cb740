/*
 * Plain data that describes a team at its creation: who plays it, its cards, skins, runes,
 * equipment and bonuses. The small structs are the building blocks of TeamCreateDataParam and have
 * no behaviour. Default values make a fresh object usable before it is filled.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/Fwd.h"
#include "battle/protocol/BattleCreation.h"

// One change to an attribute: how to add, and how much. Six of them form a RuneAttr.
struct RuneAttrOp {
    ATTRADDTYPE attrAddType{};
    int value = 0;
};
using RuneAttr = std::array<RuneAttrOp, 6>;

struct EquipAttr {
    int attrID = 0;
    int attrType = 0;
    ATTRADDTYPE attrAddType{};
    int value = 0;
    int attrParam = 0;
};

struct HeroAvatarData {
    int heroModelSkin = 0;
    int heroSkinLv = 0;
    int heroSkinStarLv = 0;
};

struct WallAvatarData {
    int wallResID = 0;
    int wallSkinID = 0;
    int wallLv = 0;
    std::vector<int> wallICarrySkills;
};

/// What a team was created from, kept for the whole battle. Ratios are in 1/10000.
struct TeamCreateDataParam {
    struct EquipData {  // nested, as the player's data has another one
        int dropObjectID = 0;
        int dropItemResID = 0;
        int dropType = 0;
        // The fixed attribute is a single entry, while main and random ones have ten slots each;
        // unused slots keep their zeros.
        EquipAttr fixedAttrOps;
        std::array<EquipAttr, 10> mainAttrOps;
        std::array<EquipAttr, 10> randomAttrOps;
    };

    BattleTeamType teamType{};
    RaceType raceType{};
    bool bPlayer = false;  ///< played by a person
    int playerID = 0;
    std::string playerName;
    int playerRank = 0;
    int playerLevel = 0;
    int playerHeadIcon = 0;
    int playerRankScore = 0;
    int spawnIndex = 0;
    bool bOpenAssist = false;
    int aiCardsID = 0, aiAIBevID = 0, aiDecisionID = 0, iAIRandomIndex = 0;
    std::array<CardParams, 8> cardParams;
    std::string guildName;
    int8_t playerGuideScoreType = 0;
    std::array<BattleTeamCreateAavtar, 8> avatars;
    int64_t carryAvailableHeros = 0;
    // Starts at 1, unlike the other numbers here, which start at 0.
    int rankType = 1;
    int iExtDataID = 0, iExpExtAdd = 0, iGoldExtAdd = 0;
    int iHpExtAdd = 0, iAtkExtAdd = 0, iArmorAdd = 0, iCDAdd = 0, iSkillRangeAdd = 0;
    int iMonsterAtkExtAdd = 0, iMonsterHpExtAdd = 0, iMonsterArmorAdd = 0;
    std::array<RuneAttr, 66> stHeroRuneAttrs;
    std::array<RuneAttr, 66> stDogfaceRuneAttrs;
    std::array<RuneAttr, 42> stTeamRuneAttrs;
    // The braces matter: without them the two ints of a default-initialised object would be
    // indeterminate.
    std::array<int, 2> raceSkills{};
    std::array<EquipData, 6> stHeroEquipDatas;
    HeroAvatarData mainHeroAvatarData;
    // Starts with 12 default entries, so indices 0 to 11 are valid at once. A push_back() would
    // add a thirteenth instead of filling the first.
    std::vector<HeroAvatarData> unLockHeroAvatarData = std::vector<HeroAvatarData>(12);
    WallAvatarData wallAvatarData;
    int initGold = 0;
};
