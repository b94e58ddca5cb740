/*
 * Takes accounts to the largest amounts they can hold and checks that logins still fit into a
 * packet, that gains neither overflow nor get lost, and that long lists are cut. Tests write
 * prepared players and their server data directly into server.accounts, and only then log in
 * through a Client, so that the server works from the stored state. PlayerWithEverything builds
 * the common worst case from the game's own tables and therefore grows with them.
 */
#include <gmock/gmock.h>

#include <limits>
#include <tuple>

#include "TemporaryFolder.h"
#include "net_messages/Account.h"
#include "net_messages/Equipment.h"
#include "net_messages/Items.h"
#include "net_messages/Rank.h"
#include "net_messages/Social.h"
#include "net_messages/Stage.h"
#include "standin-server/Client.h"
#include "standin-server/EquipmentSets.h"
#include "standin-server/Gems.h"
#include "standin-server/StartingItems.h"
#include "tables/Enumerations.h"
#include "tables/Ids.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Economy.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/Items.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/SkillUpgrades.h"
#include "tables/growth/Turntable.h"
#include "tables/lobby/MonsterBook.h"
#include "tables/lobby/PassCards.h"

using namespace proto::client;
using namespace proto::server;
using standin::FindOrAdd;

namespace {

constexpr int32_t kMaxNumber = std::numeric_limits<int32_t>::max();
constexpr int32_t kGem = 8601;

// Object IDs count down from the maximum: gem 0 gets 2147483647, gem 1 gets 2147483646. They stay
// unique and are as long as IDs can be, like the other values that are set here to make the gem
// large.
proto::ItemData Gem(int32_t number) {
    proto::ItemData gem;
    gem.tid = kGem;
    gem.num = 1;
    gem.obj_id = kMaxNumber - number;
    gem.sub_type = 21;
    gem.gemstone_attrib_id = 7001;
    gem.create_time = kMaxNumber;
    gem.lock = true;
    return gem;
}

/// A player with every item, and as many of each as a number can hold.
proto::PlayerData PlayerWithEverything() {
    const standin::Tables tables;
    proto::PlayerData player;
    player.name = std::string(63, 'W');
    // Has to come first: the loops over the wallet, quests, activities, pass cards and equipment
    // below only raise entries that already exist, and game_level[0] must be there as well.
    standin::AddStartingItems(player, tables);
    for (MoneyData& money : player.wallet) money.num = kMaxNumber;
    // Items with a relation ID are left out of this list. FindOrAdd reuses an entry that the
    // player already has, so no item appears twice.
    for (const auto* item : tables.GetGameDataList<ResSystemItemDescExport>())
        if (!item->iItemRelationID())
            FindOrAdd(player.items, &ItemData::tid, item->iResID()).num = kMaxNumber;
    for (const auto* skill : tables.GetGameDataList<ResSkillUpgradeDescExport>())
        FindOrAdd(player.skills_up_info, &SkillUpInfo::skill_group_id, skill->iSkillGroupID())
            .level = kMaxNumber;
    // Every stage goes into the first group of levels, won with three stars and with all three
    // rewards claimed.
    for (const auto* stage : tables.GetGameDataList<ResLevelDataDescExport>()) {
        level_info& won = FindOrAdd(player.game_level[0].level_info, &level_info::cur_level_id,
                                    stage->iLevelID());
        won.starts_num = 3;
        won.reward_request_index_flag.assign(3, true);
    }
    for (Quest& task : player.quest.Mutable().accepted) task.counter = task.reward_num = kMaxNumber;
    for (Activity& activity : player.activitys)
        for (ActivityQuest& quest : activity.quests)
            quest.counter_val = quest.quest_state = kMaxNumber;
    for (const auto* goods : tables.GetGameDataList<ResRechargeDescExport>())
        FindOrAdd(player.pay, &PayGoodsInfo::id, goods->iID()).num = kMaxNumber;
    // Marks each level as claimed in every column, but only the levels that belong to the pass
    // card's own type.
    for (PassCard& pass : player.pass_card)
        for (PassCardLevelData& column : pass.level_data)
            for (const auto* level : tables.GetGameDataList<ResPassCardLvRewardExport>())
                if (level->iPassCardType() == pass.type)
                    column.award_index.push_back(level->iLevel());
    for (const auto* find : tables.GetGameDataList<ResCollectionBaseDescExport>())
        FindOrAdd(player.collection, &CollectionData::collection_id, find->iID()).level =
            kMaxNumber;
    for (const auto* skin : tables.GetGameDataList<ResSystemHeroSkinDescExport>())
        FindOrAdd(player.skin_data, &SkinData::skin_id, skin->iResID()).level = kMaxNumber;
    for (const auto* monster : tables.GetGameDataList<ResTuJianDescExport>())
        player.handbook.Mutable().monster_ids.push_back(monster->iID());
    for (const auto* field : tables.GetGameDataList<ResZhuanpanAwardDescExport>())
        FindOrAdd(player.active_wheel.Mutable().wheel_data, &ActivityWheel::item_id, field->iID())
            .award_times = kMaxNumber;
    // Starting gems are removed so that the bag holds exactly kMaxGems, with the IDs made by Gem.
    player.gem_bag.clear();
    for (int32_t number = 0; number < standin::kMaxGems; ++number)
        player.gem_bag.push_back(Gem(number));
    // The last gems are in use, one in each slot of each set.
    auto equipped = player.gem_bag.rbegin();
    // Walks backwards from the end of the bag and uses one gem per piece, set and slot. The bag
    // must hold at least pieces * kSets * 6 gems, or the iterator would run past its front.
    for (EquipInfo& piece : player.equip)
        for (int32_t set = 0; set < standin::kSets; ++set)
            for (int32_t slot = 0; slot < 6; ++slot, ++equipped) {
                // The link is stored on both sides: the gem names its set and slot, and the slot
                // names the gem's obj_id. The two have to agree.
                GemPageInfo& info = equipped->page_info.emplace_back();
                info.page_index = set;
                info.slot = slot;
                SlotInfo& filled =
                    FindOrAdd(piece.page_info, &EquipPageInfo::page_index, set).slot.emplace_back();
                filled.slot = slot;
                filled.gem_obj_id = equipped->obj_id;
            }
    return player;
}

struct LimitsTest : testing::Test {
    // The order matters: the server keeps its database in the folder, and the client connects to
    // the server. Destruction runs the other way round.
    TemporaryFolder folder;
    standin::Server server{folder / "players.db"};
    Client client{server};
};

TEST_F(LimitsTest, LoginOfAPlayerWithEveryItemFitsIntoAPacket) {
    constexpr int32_t kLetters = 100;  // requested by a client at once
    proto::PlayerData player = PlayerWithEverything();
    server.accounts.Add("all", player);
    standin::ServerData serverData;
    for (int32_t id = 1; id <= kLetters; ++id) {
        standin::Letter& letter = serverData.letters.emplace_back();
        // lastLetter follows the highest ID in use, so a letter sent later does not get the ID of
        // one of these.
        letter.id = serverData.lastLetter = id;
        letter.time = kMaxNumber;
        // Ten things in each of 100 letters, so the reply to the letters request below has to
        // carry 1000 attachments.
        letter.things.assign(10, {kGem, kMaxNumber});
    }
    server.accounts.Save(player, serverData);
    std::string packet;
    // Encodes the received reply again to measure it, since the client does not keep the size of
    // the packet.
    proto::Encode(client.LogIn("all"), packet);
    EXPECT_LT(packet.size(), 25000u) << "of 32767, which leaves room for new things";
    C2sHallCommandReq command;
    // The bag is already full, so even one more gem must be refused.
    command.params = "add_item 8601 1";
    EXPECT_FALSE(client.SendRequest<S2cHallCommandRsp>(command).ok);
    C2sViewMailReq letters;
    letters.cnt = kLetters;
    EXPECT_EQ(client.SendRequest<S2cViewMailRsp>(letters).mails.size(), 100u);
}

TEST_F(LimitsTest, SendsWonGemsByMailWhenTheBagIsFull) {
    proto::PlayerData player = PlayerWithEverything();
    server.accounts.Add("all", player);
    standin::ServerData serverData;
    // Stands for a finished stage that paid one Glass and two gems. Doubling it pays the same
    // again, and the gems have no room in the bag.
    serverData.last = {{1, 1, true}, false, {{Ids::Items::Glass, 1}, {kGem, 2}}};
    server.accounts.Save(player, serverData);
    client.LogIn("all");
    EXPECT_TRUE(client.SendRequest<S2cDoubleStageAwardResp>(C2sDoubleStageAwardReq()).ok);
    C2sViewMailReq letters;
    // Asks for one letter after letter 1.
    letters.last_mail_id = letters.cnt = 1;  // after the welcome
    const auto gems = client.SendRequest<S2cViewMailRsp>(letters).mails.at(0).attachments;
    // Just the gems are in the letter, as one attachment with both of them; the Glass is not
    // mailed.
    ASSERT_EQ(gems.size(), 1u);
    EXPECT_EQ(gems[0].item_tid, kGem);
    EXPECT_EQ(gems[0].item_num, 2);
}

TEST_F(LimitsTest, ClaimingAllLettersLeavesGemsThatDoNotFit) {
    proto::PlayerData player = PlayerWithEverything();
    // Makes room for exactly one gem. The first gem is taken because the equipped ones are at the
    // end of the bag, and their slots would otherwise point to a missing gem.
    player.gem_bag.erase(player.gem_bag.begin());
    server.accounts.Add("all", player);
    standin::ServerData serverData;
    C2sOneKeyFetchMailReq all;
    // With one free place, letter 1 does not fit with its two gems and is passed over, letter 2
    // takes the place, letter 3 finds none left, and letter 4 needs none. That leaves 2 and 4 as
    // claimed.
    for (const auto& [id, thing, count] :
         {std::tuple(1, kGem, 2), {2, kGem, 1}, {3, kGem, 1}, {4, Ids::Items::Glass, 1}}) {
        standin::Letter& letter = serverData.letters.emplace_back();
        letter.id = serverData.lastLetter = id;
        letter.things = {{thing, count}};
        all.mail_list.push_back(id);
    }
    server.accounts.Save(player, serverData);
    client.LogIn("all");
    const auto claimed = client.SendRequest<S2cOneKeyFetchMailRsp>(all).succ_list;
    EXPECT_THAT(claimed, testing::ElementsAre(testing::Field(&MailTakenList::id, 2),
                                              testing::Field(&MailTakenList::id, 4)));
    // Letters 1 and 3 are still there but neither fits now, so a request that can claim nothing
    // gives an error instead of an empty list.
    EXPECT_EQ(client.SendRequest<S2cOneKeyFetchMailRsp>(all).reason, "ErrGemsFull");
}

TEST_F(LimitsTest, ClaimingAllLettersFillsAmountsUpToTheirLimit) {
    constexpr int32_t kRoom = 100;
    proto::PlayerData player = PlayerWithEverything();
    // Leaves the gold 100 below its maximum, while each of the two letters brings 2147483647. A
    // plain sum would overflow with the first letter already.
    FindOrAdd(player.wallet, &MoneyData::money_type,
              static_cast<int32_t>(MobaResDBMeta::MoneyType::MONEYTYPE_GOLD))
        .num -= kRoom;
    server.accounts.Add("all", player);
    standin::ServerData serverData;
    C2sOneKeyFetchMailReq all;
    for (int32_t id = 1; id <= 2; ++id) {
        standin::Letter& letter = serverData.letters.emplace_back();
        letter.id = serverData.lastLetter = id;
        letter.things = {{Ids::Items::Gold, kMaxNumber}};
        all.mail_list.push_back(id);
    }
    server.accounts.Save(player, serverData);
    client.LogIn("all");
    // Not SendRequest, which would throw away the item message if that came before the reply.
    client.Send(all);
    const auto gains = client.Receive<S2cSyncItemsData>().items;
    // Both letters together give a single entry with the 100 that fitted, not the amounts written
    // in the letters.
    ASSERT_EQ(gains.size(), 1u);
    EXPECT_EQ(gains[0].num, kRoom) << "the client adds it to its own count";
}

TEST_F(LimitsTest, RankingListsOnlyTheFirstHundredPlayers) {
    // One transaction covers all 1000 players, so they are not committed one by one. It is
    // committed before the client creates its own player.
    standin::Accounts::Transaction all(server.accounts);
    for (int32_t position = 1; position <= 1000; ++position) {
        proto::PlayerData player;
        // The number makes each name unique, and the name is also used as the account.
        player.name = std::string(60, 'W') + std::to_string(position);
        level_info& won =
            FindOrAdd(player.game_level, &all_level_info::stage_type, 1).level_info.emplace_back();
        won.cur_level_id = won.starts_num = 1;
        server.accounts.Add(player.name, player);
    }
    all.Commit();
    client.Create("mira", "Mira");
    // This list arrives without being asked for. It has to be taken out first, or SendRequest
    // below would accept it as the answer to its own request.
    client.Receive<S2cFetchRankListRsp>();  // she is rewarded for the others' progress
    C2sFetchRankListReq request;
    request.rank_type = static_cast<int32_t>(MobaResDBMeta::RankType::LEVEL_PASS);
    // There are 1001 players with Mira, and names of over 60 letters, so an uncut list would be
    // very long.
    EXPECT_EQ(client.SendRequest<S2cFetchRankListRsp>(request).list.size(), 100u);
}

}  // namespace
