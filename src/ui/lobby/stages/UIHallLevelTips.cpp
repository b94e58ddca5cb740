/*
 * Draws three windows about a stage: the contents of a reward box, a monster's description, and a
 * list of the stage's monsters and rewards. Each window takes its parameter in OnShow and stops
 * there if it is absent. UIHallMastersTips picks the monsters and hands each to a
 * UIHallMastersTipsItem, whose tap opens UIMonsterTips with the monster's id and world position.
 * The two popups anchored to a point share one recipe: fill, rebuild the layout, measure, convert
 * the world position to window coordinates, then clamp it horizontally.
 */
#include "ui/lobby/stages/UIHallLevelTips.h"

#include <algorithm>

#include "engine/canvas/Layout.h"
#include "engine/drawing/Camera.h"
#include "tables/RowOf.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/Stages.h"
#include "texts/Lobby.h"
#include "ui/lobby/stages/UILevelHelper.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UIRenderSortOrderTools.h"

using MobaResDBMeta::MonsterLevel;

namespace {

/// Converts a point of the world to the coordinates of the window.
engine::Vec2 WorldToWindow(const UIIWindow& window, engine::Vec3 world) {
    // The same camera projects the point to the screen and back into the window. With two
    // different cameras the popup would drift away from the tapped object.
    const engine::Camera* camera = UIManager::Instance()->GetCamera();
    const engine::Vec3 screen = camera->WorldToScreen(world);
    // If the screen point can't be mapped to the window, the result is {0, 0}, the local origin.
    return window.Owner()
        ->Box()
        ->ScreenToLocal({screen.x, screen.y}, camera)
        .value_or(engine::Vec2{});
}

/// Returns `middle`, moved so that an element of this width stays on a canvas `screen` wide.
float ClampToScreen(float middle, float width, float screen) {
    // Coordinates count from the middle of the canvas. On a canvas 1080 wide, an element 400 wide
    // may move (1080 - 400) / 2 = 340 either way, so 500 becomes 340. An element wider than the
    // canvas gets an offset of 0 and stays centred; without the max, std::clamp would receive a
    // lower bound above its upper one, which is undefined.
    const float maxOffset = std::max((screen - width) / 2, 0.0f);
    return std::clamp(middle, -maxOffset, maxOffset);
}

}  // namespace

void UIHallLevelAward::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [] { UIManager::Instance()->DestroyWindow("UIHallLevelAward"); });
    ui(m_TransAward, "m_TransAward");
    ui(m_RectAwardList, "m_TransAward/m_RectAwardList");
}

void UIHallLevelAward::OnShow() {
    const auto* param = Param<UIHallLevelAwardParam>();
    if (!param) return;
    UICommonRewardItem::Fill(*this, m_RectAwardList, UILevelHelper::ToAwards(param->awardList),
                             m_Items);
    // The rewards just added change the size of the panel, so the layout has to be rebuilt before
    // Size() is read.
    engine::RebuildLayout(m_TransAward);
    const engine::Vec2 size = m_TransAward->Box()->Size(),
                       at = WorldToWindow(*this, param->clickPos);
    const float screen = UIManager::Instance()->GetCurScreenSize().x;
    // Half the height plus 20 keeps a gap of 20 between the point and the panel's nearer edge.
    // Only x is clamped.
    m_TransAward->SetLocalPosition(
        {ClampToScreen(at.x, size.x, screen), at.y + size.y / 2 + 20, 0});
}

void UIMonsterTips::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_TransNode, "m_TransNode");
    ui(m_TxtName, "m_TransNode/m_TxtName");
    ui(m_TxtDesc, "m_TransNode/miaoshu/m_TxtDesc");
}

void UIMonsterTips::Created() {
    // Has to stay above the 410 that UIHallMastersTipsItem gives its models, or they would be
    // drawn over the description.
    constexpr int kAboveTheMonsters = 450;
    UIRenderSortOrderTools::OverrideSortOrder(*Owner(), kAboveTheMonsters);
}

void UIMonsterTips::OnShow() {
    const auto* param = Param<UIMonsterTipsParam>();
    // A null parameter and an id without a display row end the same way: the texts and the
    // position stay as they were.
    const auto* monster = param ? RowOf<ResMonsterDisplayDescExport>(param->monsterId) : nullptr;
    if (!monster) return;
    m_TxtName->SetText(monster->GetName());
    m_TxtDesc->SetText(monster->GetDesc());
    engine::RebuildLayout(Owner());
    const engine::Vec2 size = m_TransNode->Box()->Size();
    const engine::Vec2 at = WorldToWindow(*this, {param->worldPos.x, param->worldPos.y, 0});
    const float screen = UIManager::Instance()->GetCurScreenSize().x;
    // Adding half the width makes the panel begin at the monster and extend to the right. With
    // at.x = 300, a width of 400 and a screen of 1080, the middle would be 500 and is pulled back
    // to 340.
    m_TransNode->SetLocalPosition(
        {ClampToScreen(at.x + size.x / 2, size.x, screen), at.y + size.y / 2 + 50, 0});
}

void UIHallMastersTipsItem::Bind(UIBinder& ui) {
    ui(m_TxtMonsterName, "m_TxtMonsterName");
    ui(m_GoBossMonsterFlag, "m_GoBossMonsterFlag");
    ui(m_GoEliteMonsterFlag, "m_GoEliteMonsterFlag");
    ui(m_GoNormalMonsterFlag, "m_GoNormalMonsterFlag");
    ui(m_TransAniRoot, "m_TransAniRoot");
    ui(m_BtnMonster, "m_BtnMonster", &UIHallMastersTipsItem::OnClickBtnMonster);
}

void UIHallMastersTipsItem::OnShow(int monsterId, int scale) {
    constexpr int kOrder = 410;
    // A redraw with the same monster keeps the model that is already loaded. The id starts at 0,
    // so a call with 0 does nothing either.
    if (monsterId == m_MonsterId) return;
    const auto* monster = RowOf<ResMobaMonsterDescExport>(monsterId);
    const auto* display = RowOf<ResMonsterDisplayDescExport>(monsterId);
    if (!monster || !display) return;
    // Stored only after both rows are found, so an id that failed can be tried again and a tap
    // keeps describing the monster on display.
    m_MonsterId = monsterId;
    // The scale arrives in ten-thousandths: 15000 gives 1.5.
    m_Model.LoadMonster(monsterId, {.parent = m_TransAniRoot.Get(),
                                    .scale = static_cast<float>(scale) / 10000,
                                    .sortOrder = kOrder,
                                    .isOnGround = true});
    m_TxtMonsterName->SetText(display->GetName());
    const auto level = static_cast<MonsterLevel>(monster->GetMonsterLevel());
    EngineUtils::SetActive(m_GoBossMonsterFlag, level == MonsterLevel::BOSS);
    EngineUtils::SetActive(m_GoEliteMonsterFlag, level == MonsterLevel::ELITE);
    EngineUtils::SetActive(m_GoNormalMonsterFlag, level == MonsterLevel::NORMAL);
}

void UIHallMastersTipsItem::OnClickBtnMonster() {
    const engine::Vec3 at = m_BtnMonster->Position();
    // Only x and y are passed on; UIMonsterTips sets z to 0 before it converts the position.
    UIManager::Instance()->ShowWindow("UIMonsterTips",
                                      UIMonsterTipsParam{m_MonsterId, {at.x, at.y}});
}

void UIHallMastersTips::Bind(UIBinder& ui) {
    ui(m_BtnBlackBg, "m_BtnBlackBg", [this] { Close(); });
    ui(m_BtnQuit, "gr/biaoti1/di/m_BtnQuit", [this] { Close(); });
    ui(m_TxtTitle, "gr/biaoti1/di/m_TxtTitle");
    ui(m_TransBossRoot, "gr/m_TransBossRoot");
    ui(m_TransMonsterRoot, "gr/m_TransMonsterRoot");
    ui(m_TransRewardContent, "gr/RewardScrollView/Viewport/m_TransRewardContent");
}

void UIHallMastersTips::OnShow() {
    const int* level = Param<int>();
    if (!level) return;
    m_TxtTitle->SetText(UIManager::Instance()->GetLanguageByKey(Texts::Stage, *level));
    OnShowMonsters(*level);
    UICommonRewardItem::Fill(*this, m_TransRewardContent, UILevelHelper::GetLevelAwardData(*level),
                             m_Items);
}

// Sorts the stage's monsters into two rows in table order and drops those beyond the limits. An
// elite, a normal monster and two bosses give a first row of the elite and one boss, because
// elites and bosses share its two places.
void UIHallMastersTips::OnShowMonsters(int levelId) {
    constexpr size_t kMaxBosses = 2, kMaxOthers = 3;
    const auto* level = RowOf<ResLevelBaseDescExport>(levelId);
    if (!level) return;
    std::vector<const LevelMonsterDisplayExport*> bosses, others;
    for (const LevelMonsterDisplayExport& shown : level->m_LevelMonsterDisplayss) {
        const auto* monster = RowOf<ResMobaMonsterDescExport>(shown.iID());
        // UIHallMastersTipsItem::OnShow needs both rows. Skipping the monster here keeps it from
        // taking up a place with a widget that would stay unfilled.
        if (!monster || !RowOf<ResMonsterDisplayDescExport>(shown.iID())) continue;
        const bool isEliteOrBoss = monster->GetMonsterLevel() == MonsterLevel::ELITE ||
                                   monster->GetMonsterLevel() == MonsterLevel::BOSS;
        auto& group = isEliteOrBoss ? bosses : others;
        if (group.size() < (isEliteOrBoss ? kMaxBosses : kMaxOthers)) group.push_back(&shown);
    }
    const auto fill = [this](engine::Object* root, const auto& group, auto& items) {
        CreateWidget(root, static_cast<int>(group.size()), items);
        // The index runs over the widgets but also reads the group, so CreateWidget must leave no
        // more items than the group has entries.
        for (size_t i = 0; i < items.size(); ++i)
            items[i]->OnShow(group[i]->iID(), group[i]->iScale());
    };
    fill(m_TransBossRoot, bosses, m_Bosses);
    fill(m_TransMonsterRoot, others, m_Monsters);
    EngineUtils::SetActive(m_TransBossRoot, !bosses.empty());
}
