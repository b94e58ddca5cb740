/*
 * A developer window that turns buttons and input fields into text commands and hands them to
 * AccountDataMgr. It doesn't change the player's data itself; the data managers are read only to
 * work out which commands are needed. OnOpen fills the filters, then the lists of goods and gems
 * that depend on them, then the list of scripts. The choices in the goods and script dropdowns are
 * indexes into m_goodInfoList and m_GMConfigList, so options and list have to be built in the same
 * order.
 */
#include "ui/lobby/developer/UIMainGm.h"

#include <algorithm>

#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "engine_core/TextAssets.h"
#include "foundation/LogUtils.h"
#include "player/AccountDataMgr.h"
#include "player/EquipDataMgr.h"
#include "player/LevelDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/SkillUpgradeDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/GenKeywordStr.h"
#include "tables/growth/Items.h"
#include "texts/Developer.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"

namespace {

// Ends in a slash because file names are appended directly.
constexpr char kScripts[] = "Assets/Res/GM/";
constexpr int kWicks = 10000;

// Fills {0}, {1} and so on with the arguments in order and sends the result as one command.
template <class... Args>
void Send(std::string_view command, const Args&... args) {
    PlayerDataMgr::GetDataMgr<AccountDataMgr>()->OnGMReq(engine::Format(command, args...));
}

void AddItem(int item, int count) {
    Send("add_item {0} {1}", item, count);
}

/// Adds red and orange gems, and the wicks that refine them.
void AddGems() {
    AddItem(Ids::Items::Wick, kWicks);
    for (const auto* gem : GameDataMgr::Instance()->GetGameDataList<ResGemDescExport>()) {
        // Sends one command for each red or orange gem in the table, 2 of a red one and 4 of an
        // orange one. Other qualities are passed over.
        const MobaResDBMeta::CommonQualityType quality{gem->chGemQuality()};
        if (quality == MobaResDBMeta::CommonQualityType::QUALITY_RED) AddItem(gem->iGemID(), 2);
        if (quality == MobaResDBMeta::CommonQualityType::QUALITY_ORANGE) AddItem(gem->iGemID(), 4);
    }
}

int NumberIn(const engine::InputField& field) {
    // Text that doesn't parse counts as 0. Callers rely on this: a count of 0 adds nothing, and an
    // item id of 0 is refused.
    return engine::ParseInt(field.GetText()).value_or(0);
}

std::vector<std::string> Lines(std::string_view text) {
    std::vector<std::string> lines;
    for (std::string_view line : engine::Split(text, '\n')) {
        // The carriage return goes before the test for an empty line, so a blank line of a file
        // with Windows line ends is dropped too. The lines are copied into strings because the
        // views point into the text.
        if (line.ends_with('\r')) line.remove_suffix(1);
        if (!line.empty()) lines.emplace_back(line);
    }
    return lines;
}

std::vector<std::string> ReadLines(const std::string& path) {
    const auto text = engine::TextAssets::Read(path);
    if (!text) LogUtils::LogError("gmFullPath. gmFullPath is fail gmFullPath:{0}", path);
    // A file that can't be read is logged and gives an empty list, so the callers' loops simply do
    // nothing.
    return text ? Lines(*text) : std::vector<std::string>();
}

}  // namespace

void UIMainGm::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    for (size_t i = 0; i < m_Pages.size(); ++i) {
        // Page 0 is Toggle and any other is Toggle (1), so this naming fits two pages.
        const std::string toggle = i ? "Toggle (1)" : "Toggle";
        // The index is captured by value because the callback runs long after the loop has ended.
        ui(m_Pages[i].button, toggle + "/m_BtnPage", [this, i] { OnShowPage(i); });
        ui(m_Pages[i].selected, toggle + "/m_BtnPage/m_GoSelect");
        ui(m_Pages[i].content, toggle + "/content");
    }
    // Binds a button that has no member of its own; m_Buttons holds the reference.
    const auto button = [&](const std::string& path, engine::Callback<void()> action) {
        ui(m_Buttons.emplace_back(), path, std::move(action));
    };
    const std::string growth = "Toggle/content/", goods = "Toggle (1)/content/";
    button(growth + "m_BtnOneKeyAddGold", [] { AddItem(Ids::Items::Gold, 100000); });
    button(growth + "m_BtnOneKeyAddDiamond", [] { AddItem(Ids::Items::Pearl, 100000); });
    button(growth + "m_BtnOneKeyAddExp", [] { AddItem(Ids::Items::Experience, 100000); });
    button(growth + "m_BtnOneKeyAddRefiningCoin", [] { AddItem(Ids::Items::Wick, kWicks); });
    button(growth + "m_BtnOneKeyAddGem", &AddGems);
    ui(m_InputFieldEquipLevel, growth + "m_InputFieldEquipLevel");
    // With true the number is added to the present level of each piece; with false, as for the
    // typed number below, it is the level to reach.
    button(growth + "m_BtnOneKeyAddEquipLevel5", [this] { LevelUpAllEquip(5, true); });
    button(growth + "m_BtnOneKeyAddEquipLevel100", [this] { LevelUpAllEquip(100, true); });
    button(growth + "m_BtnOneKeyAddEquipLevel",
           [this] { LevelUpAllEquip(NumberIn(*m_InputFieldEquipLevel), false); });
    ui(m_InputFieldSkillLevel, growth + "m_InputFieldSkillLevel");
    button(growth + "m_BtnOneKeyAddSkillLevel5", [this] { LevelUpAllSkill(5, true); });
    button(growth + "m_BtnOneKeyAddSkillLevel26", [this] { LevelUpAllSkill(26, true); });
    button(growth + "m_BtnOneKeyAddSkillLevel",
           [this] { LevelUpAllSkill(NumberIn(*m_InputFieldSkillLevel), false); });
    ui(m_DropDownGMConfig, growth + "m_DropDownGMConfig");
    button(growth + "m_BtnOneKeyExcute", [this] { OnClickBtnOneKeyExcute(); });

    ui(m_TxtPlayerUID, goods + "PlayerInfo/m_TxtPlayerUID");
    button(goods + "UnLockLevel/m_BtnUnLockLevel", [this] { OnClickBtnUnLockLevel(); });
    ui(m_InputFieldLockID, goods + "UnLockLevelToID/m_InputFieldLockID");
    button(goods + "UnLockLevelToID/m_BtnUnLockLevelByID", [this] { OnClickBtnUnLockLevelByID(); });
    ui(m_DropDownAddGoods, goods + "AddGoods/m_DropDownAddGoods");
    ui(m_InputFieldGoodNum, goods + "AddGoods/m_InputFieldGoodNum");
    button(goods + "AddGoods/m_BtnAddGoods", [this] {
        const auto chosen = static_cast<size_t>(m_DropDownAddGoods->Chosen());
        const int count = NumberIn(*m_InputFieldGoodNum);
        // A negative choice turns into a huge size_t and fails the range test, as does any choice
        // in an empty list. Any count but 0 is sent, whereas adding by id below asks for at least
        // 1.
        if (chosen < m_goodInfoList.size() && count)
            AddItem(m_goodInfoList[chosen]->iResID(), count);
    });
    ui(m_InputFieldGoodByIDNum, goods + "AddGoodByID/m_InputFieldGoodByIDNum");
    ui(m_InputFieldGoodID, goods + "AddGoodByID/m_InputFieldGoodID");
    button(goods + "AddGoodByID/m_BtnAddGoodByID", [this] {
        const int item = NumberIn(*m_InputFieldGoodID), count = NumberIn(*m_InputFieldGoodByIDNum);
        if (item >= 1 && count >= 1) AddItem(item, count);
    });
    ui(m_InfinityGemGrid, goods + "AddGem/Scroll View/Viewport/m_InfinityGemGrid");
    // Either filter rebuilds the lists, as a gem has to match both.
    ui(m_DropDownEquipType, goods + "AddGem/m_DropDownEquipType",
       [this](int) { OnInitGoodsInfo(); });
    ui(m_DropDownQualityType, goods + "AddGem/m_DropDownQualityType",
       [this](int) { OnInitGoodsInfo(); });
    button(goods + "m_BtnAllAddGoods", [this] {
        // Goes through the list of goods, which leaves out gems, and sends a command for 100 of
        // each.
        for (const Item item : m_goodInfoList) AddItem(item->iResID(), 100);
    });
}

void UIMainGm::Created() {
    constexpr int kCells = 8;
    m_InfinityGemGrid->InitPool(kCells);
    m_InfinityGemGrid->SetAmount(0, true);
    // Set after the amount of 0, so cells get their content once OnInitGoodsInfo sets the real
    // amount. The callback reads m_GemInfoList when it runs and so follows each new filter.
    m_InfinityGemGrid->updateChildrenCallback = [this](int index, engine::Object* node) {
        if (static_cast<size_t>(index) < m_GemInfoList.size())
            CreateWidgetWithRoot<UIMainGmGemItem>(node)->OnShow(
                *m_GemInfoList[static_cast<size_t>(index)]);
    };
}

void UIMainGm::OnOpen() {
    m_TxtPlayerUID->SetText("玩家UID:" + UIMainContext::playerUID);
    // Has to come before OnInitGoodsInfo, which reads the choices in both filter dropdowns.
    OnInitFilterGemData();
    OnInitGoodsInfo();
    OnInitGMConfigInfo();
    OnShowPage(0);
}

void UIMainGm::OnShowPage(size_t page) {
    for (size_t i = 0; i < m_Pages.size(); ++i) {
        EngineUtils::SetActive(m_Pages[i].selected, i == page);
        EngineUtils::SetActive(m_Pages[i].content, i == page);
    }
}

void UIMainGm::OnInitFilterGemData() {
    const auto fill = [](engine::Dropdown& choice, const GenKeywordStr::Names& names, int count) {
        std::vector<std::string> options;
        for (int i = 0; i < count; ++i) options.emplace_back(names[i]);
        choice.SetOptions(std::move(options));
        choice.ChooseSilently(0);
    };
    // An option's index is itself the type or quality that OnInitGoodsInfo compares with a gem, so
    // the names must start at 0 without gaps. The name tables need at least this many entries.
    constexpr int kPieces = 6, kQualities = 7;
    fill(*m_DropDownEquipType, GenKeywordStr::EquipTypeStr, kPieces);
    fill(*m_DropDownQualityType, GenKeywordStr::CommonQualityTypeStr, kQualities);
}

void UIMainGm::OnInitGoodsInfo() {
    m_goodInfoList.clear();
    m_GemInfoList.clear();
    std::vector<std::string> names;
    for (const Item item : GameDataMgr::Instance()->GetGameDataList<ResSystemItemDescExport>()) {
        const ResSystemItemEffectExport& effect = *item->GetEffects(0);
        // The first effect tells gems from other goods. For a gem, parameter 0 is matched with the
        // chosen quality and parameter 1 with the equipment type: choices 4 and 2 keep only gems
        // with the parameters 4 and 2.
        if (MobaResDBMeta::SystemItemEffectType::SYSYTEFFECTTYPE_ADD_GEM != effect.chType()) {
            m_goodInfoList.push_back(item);
            // Grows in step with m_goodInfoList, so the chosen option is also the index of its
            // item.
            names.push_back(item->GetName_CN());
        } else if (effect.GetParam(0) == m_DropDownQualityType->Chosen() &&
                   effect.GetParam(1) == m_DropDownEquipType->Chosen()) {
            m_GemInfoList.push_back(item);
        }
    }
    m_InfinityGemGrid->SetAmount(static_cast<int>(m_GemInfoList.size()), true);
    m_DropDownAddGoods->SetOptions(std::move(names));
}

void UIMainGm::OnInitGMConfigInfo() {
    m_GMConfigList.clear();
    // AllGMFile.txt lists the scripts one to a line, without folder or extension. A line reading
    // test becomes Assets/Res/GM/test.txt, at the same index as its option.
    const auto names = ReadLines(engine::Format("{0}AllGMFile.txt", kScripts));
    for (const std::string& name : names)
        m_GMConfigList.push_back(engine::Format("{0}{1}.txt", kScripts, name));
    m_DropDownGMConfig->SetOptions(names);
    m_DropDownGMConfig->ChooseSilently(0);
}

void UIMainGm::OnClickBtnOneKeyExcute() {
    const auto chosen = static_cast<size_t>(m_DropDownGMConfig->Chosen());
    // Also covers an empty list, which is what remains when AllGMFile.txt can't be read.
    if (chosen >= m_GMConfigList.size()) return;
    // Sends the script's lines one by one in file order. They go out as written and not through
    // Send, so braces in them aren't taken for placeholders.
    for (const std::string& command : ReadLines(m_GMConfigList[chosen]))
        PlayerDataMgr::GetDataMgr<AccountDataMgr>()->OnGMReq(command);
}

// --- levels ---

void UIMainGm::LevelUpAllEquip(int value, bool add) {
    constexpr int kPieces = 6, kMaxLevel = 100;
    const EquipDataMgr& equipment = *PlayerDataMgr::GetDataMgr<EquipDataMgr>();
    for (int type = 0; type < kPieces; ++type) {
        const EquipData* piece = equipment.GetEquipDataInBag(EquipCaseType::EquipCaseType_One,
                                                             MobaResDBMeta::EquipType{type});
        // The level is read from the table row of the piece's id. A type with no piece, or an id
        // without a row, is skipped.
        const auto* row = piece ? RowOf<ResEquipDescExport>(piece->equipID) : nullptr;
        if (!row) continue;
        // Adding 5 to level 97 gives 102, capped to 100. A typed 40 is sent only for pieces below
        // 40, because the next line lets no level stay equal or drop.
        const int level = std::min(add ? row->chEquipLevel() + value : value, kMaxLevel);
        if (row->chEquipLevel() < level) Send("equip_level_up {0} {1}", type, level);
    }
    UICommonTips::Show(Texts::CommandIsSent);
}

void UIMainGm::LevelUpAllSkill(int value, bool add) {
    const auto& groups =
        PlayerDataMgr::GetDataMgr<SkillUpgradeDataMgr>()->GetSkillGroupUpgradeDic();
    for (const auto& [id, group] : groups) {
        // The cap is the skill's own maximum: level 24 plus 5 with a maximum of 26 gives 26. A
        // skill already there gets no command.
        const int level =
            std::min(add ? group->curSkillLevel + value : value, group->maxSkillLevel);
        if (group->curSkillLevel < level) Send("skill_level_up {0} {1}", id, level);
    }
    UICommonTips::Show(Texts::CommandIsSent);
}

void UIMainGm::OnClickBtnUnLockLevel() {
    const LevelDataMgr& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    if (stages.GetMaxUnLockLevelID() >= stages.GetMaxLevelNum())
        return UICommonTips::Show(Texts::AllStagesAreOpen);
    // Opens just the next stage: if 12 is the highest open one, 13 is sent.
    Send("unlock_game_level {0}", stages.GetMaxUnLockLevelID() + 1);
}

void UIMainGm::OnClickBtnUnLockLevelByID() {
    const LevelDataMgr& stages = *PlayerDataMgr::GetDataMgr<LevelDataMgr>();
    const int open = stages.GetMaxUnLockLevelID();
    // A number past the end means the last stage: 999 with 60 stages becomes 60.
    const int last = std::min(NumberIn(*m_InputFieldLockID), stages.GetMaxLevelNum());
    // Tested before the next line, since with all stages open a smaller number would otherwise get
    // the tip for a single open stage.
    if (open >= stages.GetMaxLevelNum()) return UICommonTips::Show(Texts::AllStagesAreOpen);
    if (last < open) return UICommonTips::Show(Texts::StageWasOpen);
    // Writes the capped number back, so the field shows the stage that was really used.
    m_InputFieldLockID->SetText(std::to_string(last));
    // Stages are opened one at a time in rising order: from 12 to 15 this sends 13, 14 and 15.
    for (int stage = open + 1; stage <= last; ++stage) Send("unlock_game_level {0}", stage);
    UICommonTips::Show(Texts::CommandIsSent);
}

// --- gems ---

void UIMainGmGemItem::Bind(UIBinder& ui) {
    ui(m_ImgIcon, "Image/m_ImgIcon");
    ui(m_TxtGemName, "Image/m_TxtGemName");
    ui(m_TxtGemDesc, "Image/m_TxtGemDesc");
    // Reads the pointer at the tap, so it adds the gem that the cell shows at that moment. OnShow
    // must have run before.
    ui(m_BtnAddGem, "Image/m_BtnAddGem", [this] { AddItem(m_systemIeamDesc->iResID(), 1); });
}

void UIMainGmGemItem::OnShow(const ResSystemItemDescExport& gem) {
    // Keeps the address of the table row and not a copy, so the row has to outlive the cell.
    m_systemIeamDesc = &gem;
    m_TxtGemName->SetText(gem.GetName_CN());
    m_TxtGemDesc->SetText(gem.GetDesc_CN());
    UISpriteUtils::SetGoodsIconSprite(m_ImgIcon, gem.iResID());
}
