/*
 * Lets developers change a running battle from a panel: gold, invulnerable teams, monsters, buffs,
 * goods, skills, speed and result. Most controls turn their input into arguments for
 * GMCmd::ExecuteCmd, while skills go directly to the hero and speeds to UIBattleMain. Created
 * builds the monster list once, and OnOpen reads skills and speed again because they can change
 * while the panel is hidden. Opening the skill list pauses the battle, and closing it or hiding
 * the panel resumes it.
 */
#include "app/developer/UIBattleGM.h"

#include <algorithm>
#include <map>

#include "app/developer/BattleDebugTools.h"
#include "app/developer/GMCmd.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "display/scene/GameSpeedManager.h"
#include "engine/objects/Object.h"
#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillTypes.h"
#include "tables/battle/Skills.h"
#include "tables/growth/SkillUpgrades.h"
#include "texts/General.h"
#include "ui/battle/Hero.h"
#include "ui/battle/UIBattleMain.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"

namespace {

// Pause and Resume have to name the same requester, so each call in the panel uses this one.
constexpr auto kRequester = GameSpeedCtlType::BattleGM;
// Entry i belongs to switch i + 1, so the length has to match kSpeeds. OnInitGameSpeed compares
// these values for equality, which works because a float holds each of them exactly.
constexpr float kToggleSpeeds[] = {1.5f, 2, 3, 4, 5};

/// Returns the level of each of the hero's skills, by skill group.
std::map<int, int> SkillLevelsOf(const BattleActorExport& hero) {
    // Combines the hero's attack skills with the automatic ones. When two skills belong to one
    // group, the later one sets the level, so an automatic skill wins over an attack.
    std::vector<int> skills;
    for (const MobaSkillExport* skill : hero.GetAllSkillsList())
        if (skill->GetSkillSubType() == SkillSubType::SKILLSUBTYPE_ATTACK)
            skills.push_back(skill->GetSkillID());
    for (const int skill : hero.GetAutoSkillList_GM()) skills.push_back(skill);
    std::map<int, int> levels;
    for (const int skill : skills) {
        const auto* row = RowOf<ResSkillDescExport>(skill);
        if (!row) {
            LogUtils::LogError("UIBattleGM ResSkillDesc is null,skillid:{0}", skill);
            break;
        }
        levels[row->iGroupID()] = row->iLevel();
    }
    return levels;
}

}  // namespace

// --- a skill ---

void UISkillUpgradeItem_GM::Bind(UIBinder& ui) {
    ui(m_ImgSkillIcon, "m_ImgSkillIcon");
    ui(m_TxtSkillName, "m_TxtSkillName");
    ui(m_TxtSkillLv, "m_TxtSkillLv");
    ui(m_BtnSkillUpgrade, "m_BtnSkillUpgrade", &UISkillUpgradeItem_GM::OnClickBtnSkillUpgrade);
}

void UISkillUpgradeItem_GM::OnInitData(Levels levels, int curSkillLevel) {
    m_Levels = std::move(levels);
    m_CurSkillLevel = curSkillLevel;
    OnInitView();
}

void UISkillUpgradeItem_GM::OnInitView() {
    // Level 3 shows entry 2, and level 0 shows the first entry, so that a skill the hero does not
    // carry still has an icon and a name. The list must not be empty. OnInitSkillView guarantees
    // that, since it creates a group only by adding a row to it.
    const size_t shown = std::clamp<size_t>(m_CurSkillLevel, 1, m_Levels.size()) - 1;
    const int skill = m_Levels[shown]->iSkillID();
    const auto* display = RowOf<ResSkillDisplayDescExport>(skill);
    if (!display) return;
    UISpriteUtils::SetSkillIconSprite(m_ImgSkillIcon, skill);
    m_TxtSkillName->SetText(display->GetName());
    // Level 0 shows a text for "not carried" in place of a level number.
    m_TxtSkillLv->SetText(
        m_CurSkillLevel ? UIManager::Instance()->GetLanguageByKey(Texts::Level, m_CurSkillLevel)
                        : "未携带");
}

void UISkillUpgradeItem_GM::OnClickBtnSkillUpgrade() {
    // Levels count from 1, so a level equal to the number of entries is the highest. Beyond it the
    // lookup below would leave the list.
    if (m_CurSkillLevel >= std::ssize(m_Levels)) return UICommonTips::Show("技能已经达到最高等级");
    ++m_CurSkillLevel;
    // The level is already raised here, so the new skill is at level - 1. A skill that was not
    // carried goes from 0 to 1 and takes entry 0.
    if (BattleActorExport* hero = Hero())
        hero->ReplaceAutoSkillId_GM(m_Levels[static_cast<size_t>(m_CurSkillLevel) - 1]->iSkillID());
    OnInitView();
}

// --- the panel ---

void UIBattleGM::Bind(UIBinder& ui) {
    // Hide the window instead of closing it, so that its switches keep their state.
    ui(m_BtnColse, "m_BtnColse", [this] { UIManager::Instance()->HideWindow(Name()); });
    ui(m_BtnAddGold, "m_BtnAddGold", [] {
        constexpr int kGold = 5000;
        GMCmd::ExecuteCmd("AddGold", {{}, {kGold}});
        UICommonTips::Show("操作成功");
    });
    // The switch sends its new state as the argument, so one command serves for turning on and
    // off.
    ui(m_ToggleStopSpawnMonster, "StopSpawnMonster/m_ToggleStopSpawnMonster",
       [](bool isOn) { GMCmd::ExecuteCmd("StopSpawnMonster", {{isOn}}); });
    // Reaches just the controlled team. OnToggleEnmyGod goes through the teams of the other
    // legions.
    ui(m_ToggleSelfGod, "grid/selfGod/m_ToggleSelfGod", [](bool isOn) {
        GMCmd::ExecuteCmd("EnableTeamGod",
                          {{static_cast<int>(BattleCore::GetControlBattleTeamType())}, {isOn}});
    });
    ui(m_ToggleEnmyGod, "grid/enmyGod/m_ToggleEnmyGod", &UIBattleGM::OnToggleEnmyGod);
    // The hero is looked up at each switch and not kept, because there may be none at that moment.
    // Nothing is sent then.
    ui(m_ToggleAddAttackValue, "grid/addAttack/m_ToggleAddAttackValue", [](bool isOn) {
        if (const BattleActorExport* hero = Hero())
            GMCmd::ExecuteCmd("SetAddAtk", {{hero->GetBattleActor()}, {isOn}});
    });
    ui(m_BtnWin, "grid/gmResult/m_BtnWin", [this] { OnResult(true); });
    ui(m_BtnFail, "grid/gmResult/m_BtnFail", [this] { OnResult(false); });
    ui(m_InputMonsterPos, "grid/freshTestMonster/m_InputMonsterPos");
    ui(m_DropFreshMonster, "grid/freshTestMonster/m_DropFreshMonster");
    ui(m_BtnFreshMonster, "grid/freshTestMonster/m_BtnFreshMonster",
       &UIBattleGM::OnClickBtnFreshMonster);
    ui(m_InputBuffId, "addBuff/m_InputBuffId");
    ui(m_BtnAddBuff, "addBuff/m_BtnAddBuff", [this] { RunWithId("AddBuff", *m_InputBuffId); });
    ui(m_BtnSkillOp, "m_BtnSkillOp", &UIBattleGM::OnClickBtnSkillOp);
    ui(m_TransSkillContainer, "m_TransSkillContainer");
    ui(m_TransSkillUpItemParent,
       "m_TransSkillContainer/m_TransSkillBg/Scroll View/Viewport/m_TransSkillUpItemParent");
    ui(m_BtnTeamAI, "m_BtnTeamAI", &UIBattleGM::OnClickBtnTeamAI);
    ui(m_GoTeamAI, "m_GoTeamAI");
    ui(m_TxtTeamAI, "m_GoTeamAI/view/m_TxtTeamAI");
    for (size_t i = 0; i < kSpeeds; ++i)
        ui(m_ToggleSpeed[i], Format("GameSpeedGroup/m_ToggleSpeed{0}", i + 1),
           [this, i](bool isOn) {
               // Choosing a speed can also switch another toggle off. Only the one that goes on
               // may set the speed.
               if (!isOn) return;
               UIBattleMain::SetGameSpeedGm(static_cast<int>(i), kToggleSpeeds[i]);
               // Reads the speed back, so that the text and all five switches show what is really
               // in force.
               OnInitGameSpeed();
           });
    ui(m_TxtGameSpeed, "m_TxtGameSpeed");
    ui(m_InputGoodsId, "AddGoods/m_InputGoodsId");
    ui(m_BtnAddGoods, "AddGoods/m_BtnAddGoods",
       [this] { RunWithId("AddGoolds", *m_InputGoodsId); });
}

// The monster list is built here and not in OnOpen: OnInitAllMonsterInfos appends to m_MonsterIds
// without clearing it, so a second run would double the ids.
void UIBattleGM::Created() {
    EngineUtils::SetActiveFalse(m_TransSkillContainer);
    OnInitAllMonsterInfos();
}

void UIBattleGM::OnOpen() {
    OnInitSkillView();
    OnInitGameSpeed();
}

// The skill list may have paused the battle, and a hidden panel offers no way to resume it. Hiding
// the list together with the resume also keeps OnClickBtnSkillOp right, which takes the list's
// visibility as the pause state.
void UIBattleGM::OnHide() {
    UIIWindow::OnHide();
    EngineUtils::SetActiveFalse(m_GoTeamAI);
    EngineUtils::SetActiveFalse(m_TransSkillContainer);
    GameSpeedManager::Instance().Resume(kRequester);
}

void UIBattleGM::OnInitAllMonsterInfos() {
    const GameDataMgr* tables = GameDataMgr::Instance();
    if (!tables) return;  // in a scene without the game
    std::vector<std::string> names;
    for (const auto* monster : tables->GetGameDataList<ResMobaMonsterDescExport>()) {
        const auto* display = tables->GetGameData<ResMonsterDisplayDescExport>(monster->GetResID());
        // Leaves out monsters of other types and those without a display row, which have no name
        // to show.
        if (static_cast<BattleActorType>(monster->GetActorType()) != BattleActorType::DOGFACE ||
            !display)
            continue;
        // The id and the name are added together, after the filter, so that the chosen index of
        // the dropdown is also the index of the id.
        m_MonsterIds.push_back(monster->GetResID());
        names.push_back(Format("{0}_{1}", display->GetName(), monster->GetResID()));
    }
    m_DropFreshMonster->SetOptions(std::move(names));
}

void UIBattleGM::OnInitSkillView() {
    const BattleActorExport* hero = Hero();
    if (!hero) return;
    std::map<int, UISkillUpgradeItem_GM::Levels> groups;
    // Rows keep the order of the table within their group. UISkillUpgradeItem_GM takes entry n - 1
    // as level n, so the table has to list the levels of a group in rising order.
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResSkillUpgradeDescExport>())
        groups[row->iSkillGroupID()].push_back(row);
    const auto currentLevels = SkillLevelsOf(*hero);
    ShowEntries(m_TransSkillUpItemParent, nullptr, m_UISkillUpgradeItems, groups,
                [&currentLevels](UISkillUpgradeItem_GM& item, const auto& group) {
                    // A group that the hero has no skill of gets level 0.
                    const auto level = currentLevels.find(group.first);
                    item.OnInitData(group.second, level == currentLevels.end() ? 0 : level->second);
                });
}

// Shows the speed held for BattleMain, not a pause requested by this panel. A speed that is not in
// kToggleSpeeds, such as 1, leaves all switches off.
void UIBattleGM::OnInitGameSpeed() {
    const float speed = GameSpeedManager::Instance().GetSpeed(GameSpeedCtlType::BattleMain);
    m_TxtGameSpeed->SetText(Format("游戏倍速：{0}", speed));
    for (size_t i = 0; i < kSpeeds; ++i)
        m_ToggleSpeed[i]->SetCheckedSilently(speed == kToggleSpeeds[i]);
}

void UIBattleGM::OnToggleEnmyGod(bool isOn) {
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return;
    for (const BattleTeamExport* team : battle->GetTeamList())
        if (team->GetLegionType() != BattleExport::GetControlLegionType())
            GMCmd::ExecuteCmd("EnableTeamGod",
                              {{static_cast<int>(team->GetBattleTeamType())}, {isOn}});
}

void UIBattleGM::OnResult(bool isWon) {
    const bool isJustice = BattleExport::GetControlLegionType() == LegionType::LEGION_JUSTICE;
    // The result names the winning side, not the player's success. Justice wins when a justice
    // player wins (true == true) or when an evil player loses (false == false).
    const auto result = isWon == isJustice ? BattleRusult::JUSTICE_WIN : BattleRusult::EVIL_WIN;
    GMCmd::ExecuteCmd("BattleResult", {{static_cast<int>(result)}});
}

/// Runs a command with the typed id. Does nothing unless it is a whole number.
void UIBattleGM::RunWithId(const char* command, const engine::InputField& id) {
    const auto number = engine::ParseInt(id.GetText());
    if (!number) return;
    GMCmd::ExecuteCmd(command, {{*number}});
    UICommonTips::Show("操作成功");
}

// "1.5, 2" becomes x = 15000 and y = 20000, and z stays 0. Spaces are removed first so that each
// part is a bare number, and parts after the third are ignored.
LogicVector3 UIBattleGM::PositionOf(const std::string& text) {
    constexpr float kUnitsPerMetre = 10000;
    std::string typed = text;
    std::erase(typed, ' ');
    const auto parts = engine::Split(typed, ',');
    LogicVector3 position;
    int* const axes[] = {&position.x, &position.y, &position.z};
    for (size_t i = 0; i < std::min(parts.size(), std::size(axes)); ++i) {
        const auto metres = engine::ParseFloat(parts[i]);
        if (!metres) break;
        *axes[i] = static_cast<int>(*metres * kUnitsPerMetre);
    }
    return position;
}

void UIBattleGM::OnClickBtnFreshMonster() {
    // The list is empty when there are no tables or no monster passed the filter, and then there
    // is no id to choose.
    if (m_MonsterIds.empty()) return;
    const LogicVector3 position = PositionOf(m_InputMonsterPos->GetText());
    const int monster = m_MonsterIds[static_cast<size_t>(m_DropFreshMonster->Chosen())];
    GMCmd::ExecuteCmd("SpwanOneTestMonster",
                      {{monster}, {GMArgs{{position.x}, {position.y}, {position.z}}}});
}

// The battle stands still while the skill list is open. No separate flag records the pause, so
// code that shows or hides the list must also pause or resume.
void UIBattleGM::OnClickBtnSkillOp() {
    const bool isOpen = m_TransSkillContainer->IsActive();
    if (isOpen)
        GameSpeedManager::Instance().Resume(kRequester);
    else
        GameSpeedManager::Instance().Pause(kRequester);
    EngineUtils::SetActive(m_TransSkillContainer, !isOpen);
}

/// Shows the current state once. Also logs it, so that it can be copied.
void UIBattleGM::OnClickBtnTeamAI() {
    const bool isOpen = m_GoTeamAI->IsActive();
    EngineUtils::SetActive(m_GoTeamAI, !isOpen);
    // isOpen holds the state before the click, so the information is collected only when the view
    // opens.
    if (isOpen) return;
    std::string infos;
    for (const std::string& info : BattleDebugTools::GetTeamAIRuntimeInfo()) infos += info + "\n";
    m_TxtTeamAI->SetText(infos);
    LogUtils::Log(infos);
}
