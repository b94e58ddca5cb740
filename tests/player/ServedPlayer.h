#pragma once

#include <gmock/gmock.h>

#include "TemporaryFolder.h"
#include "TestTables.h"
#include "audio/AudioMgr.h"
#include "net/ServedClient.h"
#include "player/AccountDataMgr.h"
#include "player/BagDataMgr.h"
#include "player/EquipDataMgr.h"
#include "standin-server/Server.h"

/// A new player on the stand-in server. The client consists of its managers only.
struct ServedPlayer : testing::Test, ServedClient {
    ServedPlayer() {
        engine::Clock::SetUnixTime(1.8e9);  // a January morning: no clocks change in these weeks
        engine::Object::Create("Audio")->Add<AudioMgr>();
        tables.OnInit();
        net.ConnectLogicServers("127.0.0.1", server.Port());
        EXPECT_TRUE(WaitForUIMessage("100"));
        LogInAs("mira");
    }
    void StepClient() override {
        server.Step();
        net.OnFixedUpdate();
    }
    void LogInAs(const std::string& account) {
        proto::PlayerData player;
        player.name = account;
        if (!server.accounts.Find(account)) server.accounts.Add(account, player);
        UIMainContext::AccountID = account;
        net.GetSendMsgHandler()->OnLogicLoginReq();
        EXPECT_TRUE(WaitForUIMessage("102"));
    }
    /// Sends a game master command and waits for its answer and all earlier ones.
    void Command(const std::string& command) {
        constexpr int kCopperBox = 201;
        const int boxes = bag.GetBagItemNum(kCopperBox);
        accounts.OnGMReq(command);
        accounts.OnGMReq("add_item 201 1");
        EXPECT_TRUE(WaitUntil([&] { return bag.GetBagItemNum(kCopperBox) == boxes + 1; }))
            << command;
    }
    void Settle() { Command("add_item 3 0"); }

    TemporaryFolder folder;
    TestTables files{TestTables::OfLobby};
    standin::Server server{folder / "players.db"};
    AccountDataMgr& accounts = *PlayerDataMgr::GetDataMgr<AccountDataMgr>();
    BagDataMgr& bag = *PlayerDataMgr::GetDataMgr<BagDataMgr>();
    EquipDataMgr& equip = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
};
