/*
 * Plays through the growth of a character with equipment, gems, relics, skins, the wall,
 * collections, skills and the bestiary, and checks that client and server agree. Most tests send
 * requests through the data managers, call Settle so that the answers arrive, and then compare
 * attributes. Logging in again rebuilds the client from the server's data, which shows whether a
 * change was stored and whether step by step updates match a full calculation. Other tests deliver
 * handmade replies instead, to check that refused, repeated or invalid ones do no harm.
 */
#include "Amounts.h"
#include "net_messages/Equipment.h"
#include "net_messages/Heroes.h"
#include "net_messages/Stage.h"
#include "net_messages/Tasks.h"
#include "player/CollectionDataMgr.h"
#include "player/HalidomDataMgr.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerAttrDataMgr.h"
#include "player/ServedPlayer.h"
#include "player/SkillUpgradeDataMgr.h"
#include "player/SkinDataMgr.h"
#include "player/TujianDataMgr.h"
#include "session/UIBattleContext.h"
#include "tables/Ids.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Relics.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/texts/UILanguageConfig.h"

namespace {

using enum EquipCaseType;
using MobaResDBMeta::EquipType;
using MobaResDBMeta::MoneyType;
using MobaResDBMeta::ResAttrType;

struct GrowthTest : ServedPlayer {
    int Attack() const { return attributes.GetAttr(ResAttrType::EN_ATTR_ATK); }
    // Reads the attributes from 1 up to, but not including, EN_ATTR_MAX, so that a single
    // comparison also catches a change in an attribute that a test did not expect to move.
    std::vector<int> AttributeValues() const {
        std::vector<int> all;
        for (int id = 1; id < static_cast<int>(ResAttrType::EN_ATTR_MAX); ++id)
            all.push_back(attributes.GetAttr(ResAttrType{id}));
        return all;
    }
    /// The server's data on the player, except for the items, as Command() adds some.
    std::string EncodePlayer() const {
        // This is a copy, so clearing the items does not touch the server's account. The account
        // must exist, as the result of Find is dereferenced directly.
        proto::PlayerData player = *server.accounts.Find("mira");
        player.items.clear();
        std::string bytes;
        proto::Encode(player, bytes);
        return bytes;
    }

    CollectionDataMgr& collections = *PlayerDataMgr::GetDataMgr<CollectionDataMgr>();
    HalidomDataMgr& relics = *PlayerDataMgr::GetDataMgr<HalidomDataMgr>();
    PlayerAttrDataMgr& attributes = *PlayerDataMgr::GetDataMgr<PlayerAttrDataMgr>();
    SkillUpgradeDataMgr& skills = *PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>();
    SkinDataMgr& skins = *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
    TujianDataMgr& book = *PlayerDataMgr::GetDataMgr<TujianDataMgr>();
};

constexpr int kHook = static_cast<int>(EquipType::EQUIPTYPE_WEAPON);
constexpr int kHookRow = 8501;  // of its first level
constexpr int kHookBead = 8651, kCoat = 9002, kWallSkin = 9012, kCurio = 8802;
constexpr int kBells = 8710, kRelic = 8711;  // a relic, and the row of its first level

TEST_F(GrowthTest, UpgradesApplyAtOnceAndSurviveALogin) {
    const int plain = Attack(), gold = UIMainContext::GetMoney(MoneyType::MONEYTYPE_GOLD);
    equip.OnC2sEquipUpReq(kHook);
    // Sent before the first answer is in. It must not buy a second level, which would show in both
    // the attack and the gold below.
    equip.OnC2sEquipUpReq(kHook);  // second tap
    Settle();
    const auto &first = *RowOf<ResEquipDescExport>(kHookRow),
               &second = *RowOf<ResEquipDescExport>(kHookRow + 1);
    // Only the hook changed, so its old value is swapped for the value of the next row.
    const int raised = plain + second.iEquipAttrValue() - first.iEquipAttrValue();
    EXPECT_EQ(Attack(), raised);
    EXPECT_EQ(UIMainContext::GetMoney(MoneyType::MONEYTYPE_GOLD), gold - first.iUpResumeGold());
    equip.OnC2sUseGemReq(0, 0, 1);
    Command("add_item 1 100");  // player level 2, which unlocks the first relic
    const int gem = AttackBonusOf(equip.GetGemDataByObjID(1)->effectID);
    // Bonuses are in ten-thousandths, and the division drops the fraction: an attack of 210 with a
    // bonus of 500 gives 210 * 10500 / 10000 = 220.
    EXPECT_EQ(Attack(), raised * (10000 + gem) / 10000);
    relics.OnC2sHalidomEquipReq(EquipCaseType_One, 8711);
    Settle();
    const auto bell = relics.GetHalidomGroupUpgradeByGroupId(kBells);
    // The bonuses of gem and relic are added first and applied once, not multiplied one after the
    // other.
    const int bonus =
        gem + AttackBonusOf(bell->curHalidomUpgradeDesc->GetEffectIDs(0)->iEffectId());
    EXPECT_EQ(Attack(), raised * (10000 + bonus) / 10000);

    // Upgrade everything by two levels, using two equipment sets.
    for (const char* gift : {"add_item 3 9000", "add_item 4 9000", "add_item 101 9000",
                             "add_item 8652 2", "add_item 8802 5", "add_item 8801 5"})
        Command(gift);
    // A relic is addressed by the row of its current level, so the id moves along from 8711 to
    // 8712. Skins and collections keep their id. Star-ups are settled before the level-ups,
    // because the first star unlocks the skin or collection.
    for (int step = 0; step < 2; ++step) {
        relics.OnC2sHalidomLevelUpReq(8711 + step);
        skins.OnC2sSkinStarReq(9002);
        skins.OnC2sWallLevelUpReq();
        collections.OnC2sCollectionStarUpReq(8802);
        collections.OnC2sCollectionStarUpReq(8801);
        Settle();
        skins.OnC2sSkinLevelUpReq(9002);
        collections.OnC2sCollectionLevelUpReq(8802);
        Settle();
    }
    equip.OnC2sEquipUpReq();
    equip.OnC2sEquipIndexReq(1);
    Settle();
    equip.OnC2sUseGemReq(1, 3, equip.GetGemDatas(8652)[0]->gemObjId);
    Settle();
    EXPECT_EQ(skins.GetWallLv(), 3);
    EXPECT_EQ(skins.GetSkinData(9002)->curLv, 3);
    EXPECT_EQ(collections.GetCollectionData(8802)->level, 3);
    // This object was fetched before the upgrades and is updated in place: two steps took it from
    // row 8711 to 8713.
    EXPECT_EQ(bell->curHalidomUpgradeDesc->iHalidomID(), 8713);

    // Switches to a set and returns the attributes that result from it.
    const auto wear = [this](int set) {
        equip.OnC2sEquipIndexReq(set);
        Settle();
        return AttributeValues();
    };
    // The elements of a braced list are evaluated from left to right, so set 1 is the one in use
    // afterwards.
    const std::vector<int> grown[] = {wear(0), wear(1)};
    // Goes back and forth between the sets, because a bonus that is not fully taken off would add
    // up with each change. The login after each change compares the running values with freshly
    // calculated ones.
    for (const int set : {1, 0, 1}) {
        EXPECT_EQ(wear(set), grown[set]) << "set " << set;
        LogInAs("mira");
        EXPECT_EQ(AttributeValues(), grown[set]) << "set " << set;
    }
    // Set index 1 in the requests is EquipCaseType_Two here.
    EXPECT_TRUE(equip.GetGemData(EquipCaseType_Two, EquipType::EQUIPTYPE_WEAPON, 3));

    // A new player must not inherit anything from the one before, neither bonuses nor unlocked
    // skins.
    LogInAs("ole");
    EXPECT_EQ(Attack(), plain);
    EXPECT_FALSE(skins.GetSkinData(9002)->bUnLock);
}

TEST_F(GrowthTest, ShowsAllGemsOfAnOverfullBag) {
    // This is 667 groups of three, so all gems count as combinable. One request uses no more than
    // 1500 of them, though, which makes 500 new gems and leaves 2001 - 1500 = 501.
    constexpr int kGems = 2001;
    proto::PlayerData hoarder;
    hoarder.name = "una";
    hoarder.level = 1;
    for (int number = 1; number <= kGems; ++number) {
        proto::ItemData& gem = hoarder.gem_bag.emplace_back();
        gem.tid = kHookBead;
        gem.num = 1;
        gem.obj_id = number;
        gem.sub_type = 21;
    }
    server.accounts.Add("una", hoarder);
    LogInAs("una");
    Settle();
    EquipDataMgr::Gems gems;
    EXPECT_EQ(equip.GetCanComposeGems(kHookBead, gems), kGems);
    std::vector<int> ids;
    for (const auto& gem : gems) ids.push_back(gem->gemObjId);
    equip.OnC2sGemUpOfAllReq(ids);
    Settle();
    EXPECT_EQ(equip.GetGemDatas(kHookBead).size(), 501u) << "the first 1500 were used";
    EXPECT_EQ(equip.GetGemDatas(kHookBead + 1).size(), 500u);
}

TEST_F(GrowthTest, CombinesOnlyGemsThatAreNeitherWornNorLocked) {
    Command("add_item 8651 9");  // ten, including the first one
    equip.OnC2sUseGemReq(0, 0, 1);
    // Gem 1 is worn and gem 2 is locked, which leaves eight. Three gems make one of the next
    // level, so two groups, or six gems, can be used.
    equip.OnC2sLockGemReq(2, true);
    Settle();
    EquipDataMgr::Gems gems;
    ASSERT_EQ(equip.GetCanComposeGems(8651, gems), 6) << "of the eight remaining gems";
    std::vector<int> ids;
    for (const auto& gem : gems) ids.push_back(gem->gemObjId);
    equip.OnC2sGemUpOfAllReq(ids);
    Settle();
    // Two left over, one worn and one locked make four, and the six used ones became two.
    EXPECT_EQ(equip.GetGemDatas(8651).size(), 4u);
    EXPECT_EQ(equip.GetGemDatas(8652).size(), 2u);
    LogInAs("mira");
    EXPECT_EQ(equip.GetGemDatas(8651).size(), 4u);
    EXPECT_EQ(equip.GetGemDatas(8652).size(), 2u);
    // The two loose gems that remain are too few for a group.
    EXPECT_EQ(equip.GetCanComposeGems(8651, gems), 0) << "one is worn, one is locked";
}

TEST_F(GrowthTest, RefiningAWornGemChangesItsEffect) {
    Command("add_item 8654 1");
    Command("add_item 102 100");  // wicks are the price
    const auto gem = equip.GetGemDatas(8654).at(0);
    equip.OnC2sUseGemReq(0, 2, gem->gemObjId);
    Settle();
    // Refining must not draw the effect that the gem already has. Several draws make it unlikely
    // that a repeat goes unnoticed by luck. The gem object stays the same and is updated in place.
    for (int draw = 0; draw < 3; ++draw) {
        const int old = gem->effectID;
        equip.OnC2sGemWashReq(gem->gemObjId);
        Settle();
        EXPECT_NE(gem->effectID, old);
    }
    const auto refined = AttributeValues();
    // Recalculates from the server's data, which shows that the worn gem's new effect was stored
    // and that the old one left nothing behind.
    LogInAs("mira");
    EXPECT_EQ(AttributeValues(), refined);
}

TEST_F(GrowthTest, GemBonusEndsWhenTheGemIsRemovedOrReplaced) {
    proto::PlayerData player;
    player.name = "una";
    proto::ItemData& second = player.gem_bag.emplace_back();  // all players start with the first
    second.tid = 8651;
    second.num = 1;
    second.obj_id = 2;
    second.gemstone_attrib_id = 7002;  // increases the health of the wall
    server.accounts.Add("una", player);
    LogInAs("una");
    const auto plain = AttributeValues();
    // Both gems go into the same slot, so the second one replaces the first without an unload
    // request.
    for (const int gem : {2, 1}) {
        equip.OnC2sUseGemReq(0, 0, gem);
        Settle();
        EXPECT_NE(AttributeValues(), plain) << gem;
    }
    // Being replaced has to free the gem, or it could not be worn or combined again.
    EXPECT_FALSE(equip.GetGemDataByObjID(2)->IsSocketedInAny());
    // The order here is equipment type, set, slot, while the request to use a gem takes set, slot,
    // gem.
    equip.OnC2sUnloadGemReq(kHook, 0, 0);
    Settle();
    EXPECT_EQ(AttributeValues(), plain);
    EXPECT_FALSE(equip.GetGemDataByObjID(1)->IsSocketedInAny());

    equip.OnC2sUseGemReq(1, 0, 1);  // in a set that is not in use
    Settle();
    EXPECT_EQ(AttributeValues(), plain);
    // The gem's bonus was not applied, as its set is not in use, so removing the gem must not
    // subtract it either.
    equip.OnC2sUnloadGemReq(kHook, 1, 0);
    Settle();
    EXPECT_EQ(AttributeValues(), plain);
}

TEST_F(GrowthTest, WallSkinSkillCountsOnlyWhileEquipped) {
    constexpr int kSkin = 9012;
    for (const char* gift : {"add_item 4 9000", "add_item 101 9000"}) Command(gift);
    skins.OnC2sSkinStarReq(kSkin);
    Settle();
    // Owning the skin is not enough; its skill has to be put into a slot of the wall.
    EXPECT_TRUE(skins.GetWallCarrySkills().empty());
    skins.OnC2sWallChooseSkillReq(0, 1, kSkin);
    Settle();
    // A skill with its level is written as the skill's id times 100 plus the level, here level 1.
    EXPECT_EQ(skins.GetWallCarrySkills(), std::vector{Ids::Skills::CoralWard * 100 + 1});
    // Skin 0 empties the slot.
    skins.OnC2sWallChooseSkillReq(0, 1, 0);
    Settle();
    EXPECT_TRUE(skins.GetWallCarrySkills().empty());
}

TEST_F(GrowthTest, WearsDefaultSkinsUntilOthersAreChosen) {
    constexpr int kRemovedSkin = 9999;
    // The first pass sends empty lists and the second a skin that cannot be found. Both must lead
    // to the default skins, for the keeper as well as the wall.
    for (const auto& worn : {std::vector<int32_t>(), {kRemovedSkin}}) {
        proto::S2cLoginRsp reply = LoginReply();
        reply.Data.Mutable().page_skin = reply.Data.Mutable().page_wall_skin = worn;
        Deliver(reply);
        const auto coat = skins.GetUsingHeroSkinData(EquipCaseType_One);
        const auto wallSkin = skins.GetUsingWallSkinData(EquipCaseType_One);
        ASSERT_TRUE(coat && wallSkin) << "both would be invisible";
        EXPECT_TRUE(coat->bDefaultSkin && wallSkin->bDefaultSkin);
    }
}

TEST_F(GrowthTest, UnknownRelicDoesNotPreventEquippingAnother) {
    constexpr int kForgotten = 1;
    proto::PlayerData player;
    player.name = "una";
    player.level = 2;
    // The unknown id comes first, so that stopping at it would lose the valid relic behind it.
    player.halidom = {kForgotten, kRelic};
    server.accounts.Add("una", player);
    LogInAs("una");
    relics.OnC2sHalidomEquipReq(EquipCaseType_One, kRelic);
    Settle();
    EXPECT_EQ(relics.GetCurEquipedHalidomGroupID(), kBells);
}

TEST_F(GrowthTest, BestiaryShowsWhichRewardsCanBeClaimed) {
    using enum TujianDataMgr::AwardState;
    proto::PlayerData player;
    player.name = "una";
    proto::HandbookData& handbook = player.handbook.Mutable();
    // The furthest stage decides which monsters count as met, and monster_ids lists the ones whose
    // reward has been taken.
    handbook.max_stage_id = 1;
    handbook.monster_ids = {Ids::Units::Crumb};
    server.accounts.Add("una", player);
    LogInAs("una");
    const auto state = [this](int monster) {
        return book.GetAwardState(MobaResDBMeta::TuJianType::TUJIAN_LITTLE, monster);
    };
    EXPECT_EQ(state(Ids::Units::Crumb), HAVE_AWARD);
    EXPECT_EQ(state(Ids::Units::Skitter), CAN_AWARD);
    EXPECT_EQ(state(Ids::Units::Spitter), LOCK) << "of a later stage";
}

TEST_F(GrowthTest, StageStartsWithThePlayersWholeLoadout) {
    using Context = UIBattleContext;
    for (const char* gift : {"add_item 1 100", "add_item 3 9000", "add_item 4 9000",
                             "add_item 101 9000", "add_item 8802 9"})
        Command(gift);
    equip.OnC2sUseGemReq(0, 0, 1);
    relics.OnC2sHalidomEquipReq(EquipCaseType_One, kRelic);
    skins.OnC2sSkinStarReq(kCoat);
    skins.OnC2sSkinStarReq(kWallSkin);
    skins.OnC2sWallLevelUpReq();
    collections.OnC2sCollectionStarUpReq(kCurio);
    // The level-up of the wall must be answered before its skill can be raised further down, and
    // the star-ups before the skins can be worn.
    Settle();
    for (const int skin : {kCoat, kWallSkin}) {
        skins.OnC2sSkinEquipReq(EquipCaseType_One, skin);
        Settle();
    }
    skins.OnC2sWallChooseSkillReq(0, 1, kWallSkin);
    skills.OnC2sSkillUpReq(Ids::Skills::WallBreath);
    collections.OnC2sCollectionLevelUpReq(kCurio);
    Settle();
    // The loadout has to come from the server's data after a login, not from what the requests
    // above left in the client.
    LogInAs("mira");
    Context::OnInit();
    // The context is static and may hold the level of an earlier test. Resetting it makes the wait
    // below see the new stage start.
    Context::levelID = 0;
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoStartGameReq(
        1, MobaResDBMeta::BattleLevelType::LEVEL_MAIN);
    ASSERT_TRUE(WaitUntil([] { return Context::levelID == 1; }));
    EXPECT_EQ(Context::default_skill_id, Ids::Skills::Spark * 100 + 1);
    EXPECT_FALSE(Context::choose_skill_list.empty());
    EXPECT_EQ(Context::equipid_List.size(), 6u);
    EXPECT_EQ(Context::gemAttr_list, std::vector{equip.GetGemDataByObjID(1)->effectID});
    EXPECT_EQ(Context::halidomid_List.size(), 1u);
    EXPECT_EQ(Context::collectionid_List, std::vector{kCurio});
    // The three collection lists belong together by index: the first entry is the curio at level 2
    // with 1 star.
    EXPECT_EQ(Context::collectionLv_List, std::vector{2});
    EXPECT_EQ(Context::collectionStar_List, std::vector{1});
    const UIBattleSelectTeamInfo& keeper = Context::justiceSelectTeamInfo.front();
    EXPECT_EQ(keeper.mainSkinInfo.skinID, kCoat);
    EXPECT_EQ(keeper.unLockSkinInfo.size(), 2u) << "including the default coat";
    EXPECT_EQ(keeper.wallInfo.skinID, kWallSkin);
    EXPECT_EQ(keeper.wallInfo.lv, 2);
    // CoralWard comes from the skin at level 1. WallBreath was raised once and is at level 2.
    EXPECT_EQ(keeper.wallInfo.iCarrySkill,
              (std::vector{Ids::Skills::CoralWard * 100 + 1, Ids::Skills::WallBreath * 100 + 2}))
        << "the wall skin's skill, then the wall's own";
}

// Reaching player level 2 unlocks the skill and the relic, while the wall's own skill waits for
// the wall's level. The three references are taken once, so the later checks also show that the
// managers update these objects in place.
TEST_F(GrowthTest, PlayerAndWallLevelsUnlockSkills) {
    const auto& lob = *skills.GetSkillGroupUpgradeByGroupId(Ids::Skills::FrostLob);
    const auto& breath = *skills.GetSkillGroupUpgradeByGroupId(Ids::Skills::WallBreath);
    const auto& relic = *relics.GetHalidomGroupUpgradeByGroupId(relics.GetHalidomGroupIDByID(8711));
    EXPECT_FALSE(lob.bUnLock || relic.bUnLock || breath.bUnLock);
    Command("add_item 1 100");
    EXPECT_TRUE(lob.bUnLock && relic.bUnLock);
    EXPECT_FALSE(breath.bUnLock);
    Command("add_item 101 9000");
    skins.OnC2sWallLevelUpReq();
    Settle();
    EXPECT_TRUE(breath.bUnLock);
}

TEST_F(GrowthTest, InvalidRequestsAreRefusedAndChangeNothing) {
    // These become gems 2 to 4 next to the gem 1 that each player starts with. Gem 1 is then worn
    // and gem 2 locked, so only 3 and 4 are free for the requests below.
    Command("add_item 8651 3");
    Command("add_item 3 -200");
    equip.OnC2sUseGemReq(0, 0, 1);
    equip.OnC2sLockGemReq(2, true);
    Settle();
    // Taken once the setup has settled, so that a difference later can only come from a refused
    // request.
    const std::string before = EncodePlayer();
    const std::function<void()> refusedRequests[] = {
        [&] { equip.OnC2sEquipIndexReq(7); },
        [&] { equip.OnC2sEquipUpReq(kHook); },  // not enough gold
        [&] { equip.OnC2sEquipUpReq(9); },
        [&] { equip.OnC2sEquipUpReq(); },
        [&] { equip.OnC2sUseGemReq(0, 0, 99); },
        [&] { equip.OnC2sUseGemReq(-1, 0, 3); },
        [&] { equip.OnC2sUseGemReq(0, 6, 3); },
        [&] { equip.OnC2sUseGemReq(0, 1, 1); },         // already in another slot
        [&] { equip.OnC2sUnloadGemReq(kHook, 0, 5); },  // the slot is empty
        [&] { equip.OnC2sUnloadGemReq(8, 0, 0); },
        [&] {
            equip.OnC2sGemUpOfAllReq({1, 3, 4});
        },  // one of them is worn
        [&] {
            equip.OnC2sGemUpOfAllReq({2, 3, 4});
        },  // one of them is locked
        [&] {
            // One gem short of a group of three.
            equip.OnC2sGemUpOfAllReq({3, 4});
        },
        [&] {
            // Three entries, but gem 3 is named twice, so there are only two gems behind them.
            equip.OnC2sGemUpOfAllReq({3, 3, 4});
        },
        [&] { equip.OnC2sGemWashReq(3); },                              // quality too low
        [&] { relics.OnC2sHalidomEquipReq(EquipCaseType_One, 8731); },  // locked
        [&] { relics.OnC2sHalidomLevelUpReq(1); },
        [&] { skills.OnC2sSkillUpReq(99); },
        [&] { skins.OnC2sSkinStarReq(9002); },
        [&] { skins.OnC2sSkinLevelUpReq(9001); },
        [&] { skins.OnC2sSkinEquipReq(EquipCaseType_One, 9002); },
        [&] { collections.OnC2sCollectionLevelUpReq(8801); },
        [&] { collections.OnC2sCollectionStarUpReq(8801); },
        [&] { book.OnC2sHandbookReq(20001); },  // the monster has not been met yet
        // Refusals of wall requests are only logged.
        [&] { skins.OnC2sWallLevelUpReq(); },
        [&] { skins.OnC2sWallChooseSkillReq(0, 3, 0); },
        [&] { skins.OnC2sWallChooseSkillReq(0, 0, 9012); },
    };
    // The requests without a tip must stay at the end of the list, as they are found by position:
    // with 27 entries, the indexes 24 to 26 expect no window.
    constexpr size_t kOfTheWall = 3;
    for (size_t i = 0; i < std::size(refusedRequests); ++i) {
        // A tip left open by the previous request would otherwise pass for the answer to this one.
        scene.ui.DestroyWindow("UICommonTips");
        refusedRequests[i]();
        Settle();
        EXPECT_EQ(scene.ui.IsWindowVisable("UICommonTips"),
                  i + kOfTheWall < std::size(refusedRequests))
            << i;
        // Checked after each request, so the printed index names the one that changed something.
        EXPECT_EQ(EncodePlayer(), before) << i;
    }
}

TEST_F(GrowthTest, TranslatesErrorCodesButNotPlainServerTexts) {
    files.WriteAsset("Assets/Res/data/UI/LanguageKey_SimChinese.txt",
                     "[ErrorCode]\nErrFull=满了\n");
    // Comes after the file is written, so that the new texts are there when the language is
    // switched.
    scene.ui.GetLanguageConfig()->ChangeLanguage(LanguageDefine::SIM_CHINESE);
    // Delivers a reply without ok and returns the text of the tip that it caused.
    const auto tip = [&](auto refusal, const char* reason) {
        refusal.reason = reason;
        Deliver(refusal);
        const std::any shown = scene.ui.GetParam("UICommonTips");
        return std::any_cast<UICommonTipsParam>(shown).tipsStr;
    };
    EXPECT_EQ(tip(proto::S2cStageQuickPassResp(), "ErrFull"), "满了");
    // A code without a translation is shown with a suffix that marks it, while the plain text
    // below passes unchanged.
    EXPECT_EQ(tip(proto::S2cStageQuickPassResp(), "ErrNew"), "ErrNew_UnConfigedMsg");
    EXPECT_EQ(tip(proto::S2cEquipUpResp(), "金币不足"), "金币不足");
}

TEST_F(GrowthTest, AppliesOnlyChangesThatTheServerAccepts) {
    using namespace UIMsgIDDef;
    engine::Classes::Get().Add<UIWindowEmpty>("UIWindowEmpty");
    files.WriteAsset(UIManager::PathOf("UIPersonRename"),
                     "<node name='UIPersonRename'><UIWindowEmpty/></node>");
    scene.ui.ShowWindow("UIPersonRename");
    scene.Settle();
    UIIWindow* window = scene.ui.GetUIWindow("UIPersonRename");  // any window with these messages
    static int redraws;                                          // outlives the test
    // Collects the state that the replies below can change. Each kind of reply needs a value in
    // this list, because some of them, such as locking a gem, move no attribute and would
    // otherwise fail the check that something changed.
    const auto progress = [this] {
        const EquipCaseType set = equip.GetCurEquipCaseType();
        std::vector<int> all = AttributeValues();
        EquipDataMgr::Gems gems;
        equip.GetAllGemDatas(gems);
        for (const auto& gem : gems)
            all.insert(all.end(), {gem->gemObjId, gem->effectID, gem->bLock, gem->slotIndexArr[0]});
        all.insert(
            all.end(),
            {static_cast<int>(set), relics.GetCurEquipedHalidomGroupID(),
             relics.GetHalidomGroupUpgradeByGroupId(kBells)->curHalidomLevel,
             skills.GetSkillGroupUpgradeByGroupId(Ids::Skills::Spark)->curSkillLevel,
             skins.IsHaveEquipSkin(set, kCoat), skins.GetWallLv(), skins.GetSkinData(kCoat)->curLv,
             skins.GetSkinData(kCoat)->curStarLv, skins.GetWallEquipSkillSkinData(set, 1),
             collections.GetCollectionData(kCurio)->level,
             collections.GetCollectionData(kCurio)->starlevel,
             book.GetTujianDatas(Ids::Units::Crumb)->bGetReward});
        return all;
    };
    // Delivers the same reply three times. Without ok it must change nothing and cause no redraw;
    // with ok it must change something and cause one redraw; repeated, it must not count twice.
    const auto checkReply = [&](auto reply, const auto& news, auto fill) {
        fill(reply);
        window->RedrawOn([] { ++redraws; }, news);
        // Reset after registering, so that only redraws caused by the deliveries are counted.
        redraws = 0;
        const std::vector<int> before = progress();
        Deliver(reply);  // refused
        EXPECT_EQ(progress(), before) << news.id;
        EXPECT_EQ(redraws, 0) << news.id;
        reply.ok = true;
        Deliver(reply);
        const std::vector<int> after = progress();
        EXPECT_NE(after, before) << news.id;
        EXPECT_EQ(redraws, 1) << news.id;
        Deliver(reply);  // repeated
        EXPECT_EQ(progress(), after) << news.id;
    };
    // The checks from here on build on each other. Gem 1 is worn, refined while worn so that the
    // attributes move, locked, taken off, and finally used up in a combination, after which it no
    // longer exists.
    checkReply(proto::S2cEquipUpResp(), ON_EQUIP_UPGRADE, [this](auto& reply) {
        proto::EquipLevelInfo& piece = reply.equip_info.Mutable();
        piece.equip_type = kHook;
        // The rows of consecutive levels have consecutive ids, so this is the next level of the
        // worn piece.
        piece.equip_id = equip.GetEquipedData(EquipCaseType_One, EquipType{kHook})->equipID + 1;
    });
    checkReply(proto::S2cUseGemResp(), ON_LOAD_GEM_INFO, [](auto& reply) {
        reply.gem_obj_id = 1;
        reply.equip_type = kHook;
    });
    checkReply(proto::S2cGemWashResp(), ON_WASH_GEMDATA, [](auto& reply) {
        proto::ItemData& gem = reply.gem.Mutable();
        gem.obj_id = 1;
        gem.gemstone_attrib_id = 7002;  // increases health instead of attack
    });
    const auto fillFirstBead = [](auto& reply) {
        reply.gem_id = kHookBead;
        reply.gem_obj_id = 1;
    };
    checkReply(proto::S2cLockGemResp(), ON_FRESH_GEM_LOCKSTATE, [&](auto& reply) {
        fillFirstBead(reply);
        reply.gem_lock_state = true;
    });
    checkReply(proto::S2cUnloadGemResp(), ON_UNLOAD_GEM_INFO, fillFirstBead);
    checkReply(proto::S2cGemUpOfAllResp(), ON_FRESH_ALL_EQUIPABLEGEM, [](auto& reply) {
        reply.gem_ids = {1};
        proto::ItemData& gem = reply.gem_info.emplace_back();
        gem.tid = kHookBead + 1;
        gem.obj_id = 100;
    });
    checkReply(proto::S2cHalidomEquipResp(), ON_EQUIPED_HALIDOM,
               [](auto& reply) { reply.halidom_id = kRelic; });
    checkReply(proto::S2cHalidomLevelUpResp(), ON_UPGRADE_HALIDOM,
               [](auto& reply) { reply.halidom_id = kRelic + 1; });
    checkReply(proto::S2cSkillUpResp(), ON_UPGRADE_SKILLGROUP, [](auto& reply) {
        reply.skill_group_id = Ids::Skills::Spark;
        reply.level = 2;
    });
    // Returns the function that fills the reply. The level is captured by value, as it is used
    // after this call has ended.
    const auto fillCoat = [](int level) {
        return [level](auto& reply) {
            proto::SkinData& coat = reply.skin.Mutable();
            coat.skin_id = kCoat;
            coat.level = level;
            coat.star = 1;
        };
    };
    // The star-up unlocks the coat at level 1, so it comes before the level-up and before wearing
    // it.
    checkReply(proto::S2cSkinStarUpRsp(), ON_UPSTAR_HERO_SKIN, fillCoat(1));
    checkReply(proto::S2cSkinLevelUpRsp(), ON_UPLEVEL_HERO_SKIN, fillCoat(2));
    checkReply(proto::S2cSkinEquipRsp(), ON_EQUIP_HERO_SKIN,
               [](auto& reply) { reply.skin_id = kCoat; });
    checkReply(proto::S2cWallLevelUpRsp(), UI_WALL_LEVELUP, [](auto& reply) { reply.level = 2; });
    checkReply(proto::S2cWallSkillEquipRsp(), UI_WALL_EQUIPSKILL, [](auto& reply) {
        reply.page_slot = 1;
        reply.skin_id = kWallSkin;
    });
    checkReply(proto::S2cCollectionStarUpRsp(), UI_COLLECTION_STAR_CHANGGE, [](auto& reply) {
        reply.collection_id = kCurio;
        reply.star = 1;
    });
    checkReply(proto::S2cCollectionLevelUpRsp(), UI_COLLECTION_LEVEL_CHANGGE, [](auto& reply) {
        reply.collection_id = kCurio;
        reply.level = 2;
    });
    checkReply(proto::S2cGetHandbookAwardRsp(), ON_TUJIANG_ETREWARD,
               [](auto& reply) { reply.monster_id = Ids::Units::Crumb; });
    // Comes last, because it changes the set in use. The replies above leave their set at 0, and
    // the relic or skin put there would no longer show in the collected state.
    checkReply(proto::S2cEquipIndexResp(), ON_SELECT_CUREQUIPCASE,
               [](auto& reply) { reply.equip_page = 1; });
}

// With nothing else filled in, ids stay at 0, so the reply claims success without naming what it
// is about.
template <class T>
T OkReply() {
    T reply;
    reply.ok = true;
    return reply;
}

// The server's ok does not make the contents valid. Sets and slots are used as positions, so
// values outside their range must be turned away before they are used.
TEST_F(GrowthTest, IgnoresInvalidServerReplies) {
    const auto values = AttributeValues();
    auto use = OkReply<proto::S2cUseGemResp>();
    use.gem_obj_id = 1;
    use.equip_page = 7;
    Deliver(use);
    // Back to a valid set, so that the slot alone is wrong in the second delivery.
    use.equip_page = 0;
    use.equip_slot = -1;
    Deliver(use);
    auto set = OkReply<proto::S2cEquipIndexResp>();
    set.equip_page = 3;
    Deliver(set);
    auto raised = OkReply<proto::S2cEquipUpOfAllResp>();
    raised.equip_info.emplace_back().equip_type = 6;
    Deliver(raised);
    auto piece = OkReply<proto::S2cEquipUpResp>();
    piece.equip_info.Mutable().equip_type = kHook;  // without a level
    Deliver(piece);
    auto relic = OkReply<proto::S2cHalidomEquipResp>();
    relic.equip_page = -1;
    Deliver(relic);
    // Neither this reply nor the next names a relic or skin, so the lookup must cope with finding
    // nothing.
    Deliver(OkReply<proto::S2cHalidomLevelUpResp>());
    Deliver(OkReply<proto::S2cSkinStarUpRsp>());
    auto worn = OkReply<proto::S2cSkinEquipRsp>();
    worn.page_index = 5;
    Deliver(worn);
    auto carried = OkReply<proto::S2cWallSkillEquipRsp>();
    carried.page_slot = 3;
    Deliver(carried);
    Deliver(OkReply<proto::S2cCollectionStarUpRsp>());
    Deliver(OkReply<proto::S2cSkillUpResp>());
    // Compared once after all replies, so a failure here does not tell which of them was applied.
    EXPECT_EQ(AttributeValues(), values);
}

}  // namespace
