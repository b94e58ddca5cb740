/*
 * Opens nearly every registered lobby window with real start parameters and checks how they behave
 * through lost connections, refused requests, taps on titles and templates stripped of labels.
 * WindowNames gives the windows, Open shows one, and then either ReadScreens turns everything
 * visible into text that snapshots can be compared by, or PressAll works the buttons. The
 * reconnect tests depend on an order: BreakLink remembers the session token, and WaitForLink waits
 * until a different one has arrived. Several tests also count what they met, so that they cannot
 * pass by doing nothing.
 */
#include <gmock/gmock.h>

#include <any>
#include <map>
#include <regex>

#include "app/PlayingClient.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/controls/Selectable.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Callbacks.h"
#include "engine_core/Parse.h"
#include "player/ActivityDataMgr.h"
#include "player/CollectionDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/HalidomDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/PassCardDataMgr.h"
#include "player/ShopDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "player/SkinDataMgr.h"
#include "player/TaskDataMgr.h"
#include "player/TujianDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/battle/BattleTypes.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/lobby/Activities.h"
#include "ui/lobby/book/UITujian.h"
#include "ui/lobby/equip/UIEquipGemTips.h"
#include "ui/lobby/skills/UISkillUpgradeDetails.h"
#include "ui/lobby/stages/UIHallLevelTips.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/USystemItemTips.h"

using namespace MobaResDBMeta;

namespace {

/// Names, or their beginnings, of windows that players cannot open in the lobby, and of windows
/// that only report an event.
constexpr char kNotTested[] =
    "UIAccLevelUpTips UIBattle UIBlackView UICommon UIExceptionDialog UIFightAttr UILevelUp "
    "UILoading UILogin UIMainGm UIMessageBox UISelectServerMain UIShopBuyCardShowTips UIUnlock "
    "UIUpdateMainView UIVelluneHarlunLive UIVersionUpdate UIWaitTips prefab/";

/// Breaks the connection while windows are open; the client reconnects and logs in again.
class EveryWindowTest : public PlayingClient {
  protected:
    // The ids are shared by the account, by the window parameters and by PlayElsewhere. kFind and
    // kCoat are owned from the start, while kLockedFind is not given to the player.
    static constexpr int kFind = 8801, kLockedFind = 8802, kCoat = 9002, kSpark = 11011,
                         kWallSkill = 12011, kLetter = 1, kCrumb = 20001;

    // Logs in with an account that owns one collection piece and one skin. PlayElsewhere later
    // changes both by index 0, so they have to stay the first entries.
    void EnterLobbyAsOwner() {
        proto::PlayerData player;
        proto::CollectionData& find = player.collection.emplace_back();
        find.collection_id = kFind;
        find.level = find.star = 1;
        proto::SkinData& coat = player.skin_data.emplace_back();
        coat.skin_id = kCoat;
        coat.level = coat.star = 1;
        proto::all_level_info& abyss = player.game_level.emplace_back();
        abyss.stage_type = static_cast<int32_t>(BattleLevelType::LEVEL_ABYSS);
        abyss.unlock_max_level_id = 3;
        player.abyss_hangup_time = 1;  // long ago
        EnterLobby(player);
        CloseAnnouncements();
    }
    /// What the player does on another device while this one is offline.
    void PlayElsewhere() {
        // This is a copy of the stored account. Nothing below counts until Save writes it back,
        // and the client learns of it only by logging in again.
        proto::PlayerData player = *server.accounts.Find(UIMainContext::AccountID);
        // Each change should be visible in some window: other equipment, more money, higher
        // levels, a new skill and one gem fewer.
        for (proto::EquipInfo& piece : player.equip) ++piece.equip_id;
        for (proto::MoneyData& money : player.wallet) money.num += 1000;
        player.collection[0].level = player.skin_data[0].level = player.wall_level = 2;
        proto::SkillUpInfo& skill = player.skills_up_info.emplace_back();
        skill.skill_group_id = kSpark;
        skill.level = 3;
        // Needs at least one gem in the bag, since pop_back on an empty vector is undefined. Open
        // still looks up gem object 1 afterwards, so that gem must not be the last one.
        player.gem_bag.pop_back();
        server.accounts.Save(player, server.accounts.FindServerData(player.uuid));
    }

    // --- the connection ---
    void BreakLink() {
        // Has to be read before the error is raised; otherwise the token of the new session could
        // be stored, and WaitForLink would wait for yet another one.
        m_Token = UIMainContext::ServerToken;
        NetMgr::Instance()->ProcessLogicSocketError(0);
        Wait(0.1f);
    }
    void WaitForLink(double seconds = 5) {
        // Moves the clock instead of sleeping, so the client's waiting time before a new attempt
        // passes at once. A larger value also simulates a long absence.
        engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
        // A token that differs from the remembered one proves that a new login has gone through,
        // not merely that a socket is open.
        ASSERT_TRUE(WaitUntil([this] { return UIMainContext::ServerToken != m_Token; }));
        Wait(0.3f);
    }

    // --- the windows ---
    static std::vector<std::string> WindowNames() {
        // Takes the registry and removes each name that starts with an entry of kNotTested.
        // "UICommon" therefore also drops UICommonAwardTips. An empty entry would drop everything,
        // as every string starts with the empty one.
        std::vector<std::string> names;
        for (const UIWindowRow& row : kUIWindows) names.emplace_back(row.name);
        for (const std::string_view left : engine::Split(kNotTested, ' '))
            std::erase_if(names, [=](const std::string& name) { return name.starts_with(left); });
        return names;
    }
    // Shows a window with the parameter that it expects. The map is built anew on every call, so
    // gem object 1 must exist even when the window asked for has nothing to do with gems.
    static void Open(const std::string& name) {
        const auto gem = PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetGemDataByObjID(1);
        proto::PlayerBasicInfo ownEntry;
        ownEntry.uuid = std::stoi(UIMainContext::playerUID);
        // std::any does not convert: a window gets a value out only by naming exactly the type
        // stored here, so an int must stay an int and a struct must be the window's own parameter
        // type. The skill tip takes a combined id, 11011 * 100 + 1 = 1101101. A new window that
        // needs a parameter needs an entry here.
        const std::map<std::string, std::any> parameters{
            {"UICangpinDesc", kFind},
            {"UICangpinDetails", kFind},
            {"UICangpinUnlock", kLockedFind},
            {"UICastleWallLevelUp", kWallSkill},
            {"UICastleWallSkillChoose", 0},
            {"UIEquipDesc", EquipData{.equipType = EquipType::EQUIPTYPE_WEAPON}},
            {"UIEquipGemDescTips",
             UIEquipGemTipsParam{.gemID = gem->gemID, .gemObjID = gem->gemObjId}},
            {"UIEquipGemTips", UIEquipGemTips::GemTipsParam{gem->gemID, gem->effectID}},
            {"UIEquipShengji", kCoat},
            {"UIEquipShengxing", kCoat},
            {"UIHallMastersTips", 1},
            {"UIMailTips", kLetter},
            {"UIMonsterTips", UIMonsterTipsParam{kCrumb, {}}},
            {"UIRanKWanjiaXinxi", ownEntry},
            {"UISkillUpgradeDetails",
             UISkillUpgradeDetails::UISkillUpgradeDetailsParam{.skillGroupID = kSpark}},
            {"UISkillUpgradeTips",
             UISkillUpgradeTips::UISkillUpgradeTipsParam{kSpark * 100 + 1, nullptr, {}}},
            {"UITujianD", UITujianParam{TuJianType::TUJIAN_LITTLE, kCrumb}},
            {"UIXilianTips", gem->gemObjId},
            {"USystemItemTips", USystemItemTipsInfo{.itemID = 1}}};
        // Windows without an entry get an empty std::any, the same as being opened without a
        // parameter.
        const auto param = parameters.find(name);
        UIManager::Instance()->ShowWindow(name,
                                          param == parameters.end() ? std::any() : param->second);
    }

    // The session token at the time of the last BreakLink; WaitForLink compares the current one
    // with it.
    std::string m_Token;
};

// --- what the windows show ---

using Screens = std::map<std::string, std::string>;

// Appends one line for each visible label or picture, then descends into the children. A label
// "Gold" on a child m_TxtName becomes /m_TxtName "Gold", and a picture gives its path, a space and
// the file of its sprite. Unfilled parses this format, so both must change together.
void Describe(const engine::Object& object, const std::string& path, std::string& text) {
    // Leaves out the whole branch, because children of an inactive object are not visible either.
    if (!object.IsActive()) return;
    if (const auto* label = object.Get<engine::Text>())
        text += path + " \"" + label->GetText() + "\"\n";
    // Without a sprite the line ends right after the space, which is how Unfilled recognises an
    // empty picture.
    if (const auto* image = object.Get<engine::Image>())
        text += path + " " + (image->GetSprite() ? image->GetSprite()->Path() : "") +
                (image->GetMaterial() ? " in grey\n" : "\n");
    for (const engine::Object* child : object.Children())
        Describe(*child, path + "/" + child->Name(), text);
}

// Each active window gets an entry, even if it shows no text or picture, so contains(name) tells
// whether a window is open.
Screens ReadScreens() {
    Screens screens;
    for (const std::string& name : UIManager::Instance()->GetAllActiveWindow())
        Describe(*UIManager::Instance()->GetInterface(name), "", screens[name]);
    return screens;
}

/// Pictures and labels that, by their names, the code should have filled, but has not.
std::vector<std::string> Unfilled(const Screens& screens) {
    // Must match the whole line. "/m_ImgIcon " with nothing after the space and /m_TxtName "" are
    // reported; "/m_ImgIcon a.png" and /m_TxtName "5" are not.
    static const std::regex unfilled(R"([^ ]*/m_(Img\w* |Txt\w* ""))");
    std::vector<std::string> left;
    for (const auto& [name, text] : screens)
        for (const std::string_view line : engine::Split(text, '\n'))
            if (std::regex_match(line.begin(), line.end(), unfilled))
                left.push_back(name + std::string(line));
    return left;
}

// Compares three snapshots: before the break, after the reconnect with the same windows still
// open, and from a restarted client. The second must differ from the first where data changed, and
// equal the third everywhere.
TEST_F(EveryWindowTest, OpenWindowsShowCurrentDataAfterReconnect) {
    const auto openAll = [this] {
        for (const std::string& name : WindowNames()) Open(name);
        Wait(1);
        return ReadScreens();
    };
    EnterLobbyAsOwner();
    Command("unlock_game_level 10\nadd_item 8653 2");
    PlayerDataMgr::GetDataMgr<LevelDataMgr>()->OnC2sStateQuickPassReq(false, 1,
                                                                      BattleLevelType::LEVEL_MAIN);
    CloseAnnouncements();
    Screens before = openAll();
    for (const std::string& name : WindowNames()) EXPECT_TRUE(before.contains(name)) << name;
    EXPECT_THAT(Unfilled(before), testing::IsEmpty());
    EXPECT_EQ(CountInLog("a destroyed object was used"), 0) << Log();

    // The link goes first, so that the client is offline while its account changes and has to take
    // the news from the login.
    BreakLink();
    PlayElsewhere();
    // The clock jumps by a whole day instead of the usual 5 seconds, so the open windows also have
    // to cope with a change of date.
    constexpr double kDay = 86400;
    WaitForLink(kDay);
    Wait(1);
    EXPECT_EQ(CountInLog(" is null"), 0) << Log();
    // The windows are read without being opened again, so whatever is new in them comes from their
    // own refresh.
    Screens after = ReadScreens();
    // Shows that the changes really reach the screen. Without this, the comparison with the fresh
    // client could succeed although nothing had changed at all.
    for (const char* name : {"UICangpinDetails", "UICastleWall", "UIDailyTasks", "UIEquipDesc",
                             "UIEquipMain", "UIEquipShengji", "UIMainEnter", "UIMopupMain",
                             "UIQiriMain", "UISkillUpgradeDetails", "UIShopMain"})
        EXPECT_NE(after[name], before[name]) << name;

    // The new client has nothing left in memory, so its windows show only what the saved account
    // holds.
    RestartClientAndServer();
    EnterLobby();
    CloseAnnouncements();
    Screens fresh = openAll();
    // A window that the reconnect closed has no entry in after; the lookup then yields an empty
    // text, which differs from a fresh window that shows anything.
    for (const std::string& name : WindowNames()) EXPECT_EQ(after[name], fresh[name]) << name;
}

// --- what the windows keep ---

using Records = std::vector<std::pair<const char*, std::weak_ptr<const void>>>;

/// The records that the data managers hand out and that a login replaces.
Records AllRecords() {
    // Holds weak pointers only, so the list itself keeps nothing alive. The local vectors that do
    // own records are gone when the function returns; after that, a record expires as soon as its
    // last owner lets go.
    Records all;
    const auto add = [&all](const char* kind, const auto& records) {
        for (const auto& record : records) all.emplace_back(kind, record);
    };
    EquipDataMgr::Gems gems;
    PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetAllGemDatas(gems);
    add("gem", gems);
    const auto& skins = *PlayerDataMgr::GetDataMgr<SkinDataMgr>();
    add("skin", skins.GetSkinDatas(UIMainContext::heroResId));
    add("wall skin", skins.GetWallSkinDatas(UIMainContext::baseResId));
    // The bound is included, so the highest quality is covered as well; the same goes for the shop
    // sheets below.
    for (int quality = 0; quality <= static_cast<int>(CommonQualityType::QUALITY_COLOUR); ++quality)
        add("collection",
            PlayerDataMgr::GetDataMgr<CollectionDataMgr>()->GetCollectionDatas(quality));
    for (const auto& [id, relic] :
         PlayerDataMgr::GetDataMgr<HalidomDataMgr>()->GetHalidomGroupUpgradeDic())
        all.emplace_back("relic", relic);
    for (const auto& [id, skill] :
         PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->GetSkillGroupUpgradeDic())
        all.emplace_back("skill", skill);
    // Sheets without offers give null and are skipped.
    for (int sheet = 0; sheet <= static_cast<int>(ShopSheet::SHOPSHEET_COLLECTIONBOX); ++sheet)
        if (const auto* offers =
                PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetShopDataByShopType(ShopSheet{sheet}))
            add("offer", *offers);
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResActivityDescExport>())
        if (const auto* event =
                PlayerDataMgr::GetDataMgr<ActivityDataMgr>()->GetActivityData(row->iID()))
            add("event task", event->activityTasks);
    std::vector<TaskDataMgr::Task> tasks;
    for (const auto type :
         {SystemTaskType::SYSYTEMTASKTYPE_DAY, SystemTaskType::SYSYTEMTASKTYPE_LEVELBOX})
        PlayerDataMgr::GetDataMgr<TaskDataMgr>()->GetTaskDatas(type, tasks);
    add("task", tasks);
    for (const auto type :
         {TuJianType::TUJIAN_LITTLE, TuJianType::TUJIAN_ELITE, TuJianType::TUJIAN_BOSS})
        add("monster", PlayerDataMgr::GetDataMgr<TujianDataMgr>()->GetTujianDatas(type));
    std::vector<PassCardDataMgr::Level> levels;
    PlayerDataMgr::GetDataMgr<PassCardDataMgr>()->GetPasscardRunTimeData(
        PassCardType::PASSCARD_VIRGER, levels);
    add("level of a pass", levels);
    return all;
}

/// The lobby requests them, too, but this test only opens single windows.
void RequestOffers() {
    ShopDataMgr& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    shop.OnC2sFetchMainShopListReq();
    shop.OnC2sFetchActivityShopListReq();
    shop.OnC2sFetchActivityWheelShopListReq();
    shop.OnC2sFetchVirgorShopListReq();
}

/// Presses the last button first: in most windows the first ones close it.
void PressAll(const std::string& name, engine::Callback<void()> then = {}) {
    // Collects the buttons before the first press, since a press may destroy some of them or the
    // whole window. Buttons that appear only later are not pressed. The window must exist when
    // this is called.
    std::vector<engine::Ref<engine::Button>> buttons;
    for (auto* button :
         UIManager::Instance()->GetInterface(name)->GetAllInChildren<engine::Button>())
        buttons.push_back(button);
    for (auto button = buttons.rbegin(); button != buttons.rend(); ++button) {
        // Checked just before each press, because an earlier one may have destroyed, hidden or
        // disabled this button.
        if (!*button || !(*button)->IsActiveAndOn()) continue;
        // Raises the click directly rather than through the pointer, so a button is reached even
        // if something lies over it.
        engine::Guarded([&] { (*button)->onClick.Raise(); });
        if (then) then();
    }
}

// Runs a full cycle for each window: open it, list the records, reconnect, and expect all of them
// to be gone. Then the buttons are pressed, to see that the window works with the new records.
TEST_F(EveryWindowTest, NoWindowKeepsOldRecordsAfterReconnect) {
    EnterLobbyAsOwner();
    Command("unlock_game_level 10\nadd_item 8653 2");
    for (const std::string& name : WindowNames()) {
        SCOPED_TRACE(name);
        Open(name);
        Wait(0.3f);
        const Records old = AllRecords();
        BreakLink();
        WaitForLink();
        RequestOffers();
        // Gives the answers time to arrive, as old offers can only go once new ones replace them.
        Wait(0.3f);
        // A record that is still alive has an owner left over from before the login, and the
        // message names its kind.
        for (const auto& [kind, record] : old) EXPECT_TRUE(record.expired()) << "an old " << kind;
        // A window that had closed would have dropped its records and proved nothing, and PressAll
        // needs it to be there.
        ASSERT_TRUE(IsShown(name));
        PressAll(name);
        BreakLink();  // the server never gets what the buttons sent
        WaitForLink();
        EXPECT_FALSE(IsShown("UIExceptionDialog")) << Log();
        UIManager::Instance()->DestroyAllWindowsExcept({});
    }
}

// Lets the server refuse requests while every button is pressed, and looks in all open windows for
// raw error keys after each press.
TEST_F(EveryWindowTest, ServerErrorsAreShownAsReadableText) {
    EnterLobbyAsOwner();
    Command("unlock_game_level 10\nadd_item 8653 2");
    using Ids::Items;
    // Enough of each currency that buttons with a price can get as far as the server.
    for (const int money : {Items::Gold, Items::Pearl, Items::Glass, Items::Wick})
        SetCount(money, 10000);
    server.faults.refusal = "ErrServerTrouble";
    const std::string refusalText = UIManager::Instance()->GetErrorMsgByKey(server.faults.refusal);
    int refusals = 0;
    for (const std::string& name : WindowNames()) {
        SCOPED_TRACE(name);
        Open(name);
        Wait(0.3f);
        PressAll(name, [&] {
            Wait(0.1f);
            for (const auto& [window, text] : ReadScreens()) {
                // Describe puts a quotation mark directly before a label, so this finds labels
                // that begin with Err, not ones that contain it further on.
                EXPECT_EQ(text.find("\"Err"), text.npos) << text;
                EXPECT_EQ(text.find("_UnConfigedMsg"), text.npos) << text;
                // Adds 1 for each window that shows the message after a press, so a message that
                // stays visible is counted again.
                refusals += text.find(refusalText) != text.npos;
            }
        });
        UIManager::Instance()->DestroyAllWindowsExcept({});
    }
    // Proves that refusals did reach the screen; otherwise the checks above would have had nothing
    // to look at.
    EXPECT_GT(refusals, 50);
}

TEST_F(EveryWindowTest, WindowsStayOpenWhenTheirTitleIsTapped) {
    EnterLobbyAsOwner();
    Command("unlock_game_level 10\nadd_item 8653 2");
    int titles = 0;
    for (const std::string& name : WindowNames()) {
        Open(name);
        Wait(0.3f);
        for (const auto* image :
             UIManager::Instance()->GetInterface(name)->GetAllInChildren<engine::Image>()) {
            if (!image->GetSprite() || !image->GetSprite()->Path().ends_with("/title.png"))
                continue;
            // Most titles extend beyond the upper edge of their window.
            const engine::Rect area = image->Box()->GetRect();
            // Takes the point in the middle of the title, 12 units below its upper edge, from the
            // picture's own coordinates to the world and then to the screen, where taps are
            // placed. With a top of 40, that is a height of 28.
            const engine::Vec3 top = UIManager::Instance()->GetCamera()->WorldToScreen(
                image->Owner()->PointToWorld({area.Centre().x, area.Top() - 12}));
            engine::Pointer::Reset();
            engine::Pointer::Tap(engine::Vec2{top.x, top.y});
            EXPECT_TRUE(IsShown(name)) << name;
            ++titles;
            // One title per window is enough, and the tap may have destroyed the remaining
            // pictures in the list.
            break;
        }
        UIManager::Instance()->DestroyAllWindowsExcept({});
    }
    EXPECT_GT(titles, 30);
}

// Passes if the client gets through windows whose labels are missing. A window may fail to open
// here, and only those that do open have their buttons pressed.
TEST_F(EveryWindowTest, WindowsSurviveTemplatesWithoutLabels) {
    const std::string folder = "content/Assets/Res/UI/Prefab/";
    // Matches only elements that close themselves, up to the first ">".
    const std::regex label("<Text [^>]*/>");
    EnterLobbyAsOwner();
    Command("unlock_game_level 10");
    // The lobby is already loaded with complete templates. The changed copies go below m_Folder,
    // and the originals are only read.
    for (const std::string& file : engine::Files::List(folder))
        if (const auto text = engine::Files::Read(folder + file))
            engine::Files::Write(m_Folder / folder + file, std::regex_replace(*text, label, ""));
    // Templates loaded earlier would otherwise be reused with their labels.
    engine::Assets::ClearCache();
    server.faults.refusal = "ErrServerTrouble";  // no button leads out of the lobby
    int shown = 0;
    for (const std::string& name : WindowNames()) {
        Open(name);
        Wait(0.1f);
        if (IsShown(name)) {
            ++shown;
            PressAll(name);
        }
        UIManager::Instance()->DestroyAllWindowsExcept({});
    }
    EXPECT_GT(shown, 50);
}

}  // namespace
