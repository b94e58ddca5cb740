/*
 * Shows a scrolling list of stages below three balances and a total of stars. OnShowLevels fetches
 * the stages from LevelDataMgr into m_LevelDataInfoList and tells the list how many there are; the
 * list then calls OnUpdateInfinity with an index and a node, and the row widget draws itself from
 * that entry. The vector must therefore be filled before the amount is set. Messages redraw
 * stages, balances and red point separately, so a change of money does not touch the rows.
 */
#include "ui/lobby/stages/UIGuanqiaxuanze.h"

#include <algorithm>
#include <utility>

#include "player/PlayerDataMgr.h"
#include "player/SystemMgr.h"
#include "session/UIMainContext.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Systems.h"
#include "texts/Lobby.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/stages/UILevelBoxWidget.h"
#include "ui/lobby/stages/UILevelHelper.h"
#include "ui_framework/CommonFuncUtil.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Stages.h"
#include "ui_framework/messages/Tasks.h"

using enum MobaResDBMeta::ResSystemType;
using MobaResDBMeta::MoneyType;

void UIGuanqiaxuanze::Bind(UIBinder& ui) {
    const auto toShop = [this] {
        UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_SHOP, [this] { Close(); });
    };
    for (size_t i = 0; i < m_Money.size(); ++i) {
        const std::string number = std::to_string(i + 1), bar = "top/gr/Money" + number + "/";
        ui(m_Money[i].icon, bar + "m_ImgMoneyIcon" + number);
        ui(m_Money[i].num, bar + "m_TxtMoneyNum" + number);
        // The third entry is the oil, which has a shop window of its own; this index must agree
        // with the order of kShown in OnShowMoney. The lambda holds a copy of toShop, since the
        // local one is gone when Bind returns.
        ui(m_Money[i].add, bar + "m_BtnAddMoney" + number, [toShop, isOil = i == 2] {
            isOil ? UIManager::Instance()->ShowWindow("UIVirgorShop") : toShop();
        });
    }
    ui(m_TxtBoxNum, "leiji/m_TxtBoxNum");
    ui(m_Infinity, "sc/m_Infinity");
    ui(m_BtnClose, "down/m_BtnClose", [this] { Close(); });
    ui(m_BtnAward, "down/gr/bt1/m_BtnAward",
       [] { UIManager::Instance()->ShowWindow("UIGuanqiaxuanzeJiangli"); });
    ui(m_TransLevelRedPoint, "down/gr/bt1/m_TransLevelRedPoint");
}

void UIGuanqiaxuanze::Created() {
    constexpr int kCells = 8;
    m_Infinity->InitPool(kCells);
    m_Infinity->updateChildrenCallback = [this](int index, engine::Object* node) {
        OnUpdateInfinity(index, node);
    };
    m_Infinity->SetAmount(0, true);
    RegisterMessage(UIMsgIDDef::ON_FRESH_LEVEL_REWARD, [this] { OnShowLevels(false); });
    RegisterMessage(UIMsgIDDef::ON_TASKSDATACHANGE_NOTIFY, [this] { OnShowRedPoint(); });
    RegisterMessage(UIMsgIDDef::SyncMoneyNotify, [this](MoneyType, int) { OnShowMoney(); });
}

void UIGuanqiaxuanze::OnShow() {
    OnShowMoney();
    OnShowLevels(m_IsNew);
    // The flag is read and cleared in one step, so the list jumps to FirstRow once per opening and
    // later calls of OnShow leave the position to the player. OnShowLevels has to run first, as it
    // fills the list that FirstRow searches.
    if (std::exchange(m_IsNew, false)) m_Infinity->ReFreshIndex(FirstRow(m_LevelDataInfoList));
    OnShowRedPoint();
}

void UIGuanqiaxuanze::OnShowMoney() {
    constexpr struct {
        int item;
        MoneyType kind;
    } kShown[] = {{Ids::Items::Gold, MoneyType::MONEYTYPE_GOLD},
                  {Ids::Items::Pearl, MoneyType::MONEYTYPE_DIAMOND},
                  {Ids::Items::Oil, MoneyType::MONEYTYPE_PASSCARD_VIGOR}};
    for (size_t i = 0; i < m_Money.size(); ++i) {
        UISpriteUtils::SetGoodsIconSprite(m_Money[i].icon, kShown[i].item);
        m_Money[i].num->SetText(CommonFuncUtil::ToStringW(UIMainContext::GetMoney(kShown[i].kind)));
    }
}

void UIGuanqiaxuanze::OnShowLevels(bool bRetPos) {
    PlayerDataMgr::GetDataMgr<LevelDataMgr>()->GetMainLevelDataList(m_LevelDataInfoList);
    int stars = 0;
    // Stages with 3, 2 and 0 stars add up to "x5" on the label.
    for (const LevelDataInfo& level : m_LevelDataInfoList) stars += level.starNum;
    m_TxtBoxNum->SetText("x" + std::to_string(stars));
    m_Infinity->SetAmount(static_cast<int>(m_LevelDataInfoList.size()), bRetPos);
}

void UIGuanqiaxuanze::OnShowRedPoint() {
    m_RedPoint.CreateWidget(this, m_TransLevelRedPoint,
                            SystemMgr::Inst().IsRedPointSystem(SYSTEMTYPE_LEVELSELECT));
}

void UIGuanqiaxuanze::OnUpdateInfinity(int index, engine::Object* node) {
    // An index past the end would read outside the vector, so such a node is left as it is.
    if (index < std::ssize(m_LevelDataInfoList))
        CreateWidgetWithRoot<UILevelTasklitemWidget>(node)->OnShow(m_LevelDataInfoList[index]);
}

// A search without a match returns the size, which is not below last and so falls through to the
// next choice. With 10 stages and the first box at index 4 the result is 3, one row earlier. For
// an empty list last is -1, the target becomes -1 and the result is 0.
int UIGuanqiaxuanze::FirstRow(const std::vector<LevelDataInfo>& levels) {
    const auto indexOf = [&levels](auto predicate) {
        return static_cast<int>(std::ranges::find_if(levels, predicate) - levels.begin());
    };
    const int last = static_cast<int>(levels.size()) - 1;
    const int closed = indexOf([](const LevelDataInfo& level) { return level.starNum == 0; });
    const int box = indexOf([](const LevelDataInfo& level) {
        return std::ranges::count(level.levelAwardInfo, AwardState::can_get,
                                  &LevelAwardInfo::awardState) > 0;
    });
    const int unfinished = indexOf([](const LevelDataInfo& level) {
        return level.starNum > 0 && level.starNum < std::ssize(level.levelAwardInfo);
    });
    const int target = box < last ? box : unfinished < last ? unfinished : std::min(closed, last);
    return std::max(target - 1, 0);
}

void UILevelTasklitemWidget::Bind(UIBinder& ui) {
    ui(m_TxtLevel, "m_TxtLevel");
    // The handlers read m_LevelInfo when tapped, so a row that has been reused acts on the stage
    // it shows at that moment.
    ui(m_BtnStartLevel, "m_BtnStartLevel", [this] { UILevelHelper::StartLevel(m_LevelInfo); });
    ui(m_TxtItemNum, "m_BtnStartLevel/xiaohao/m_TxtItemNum");
    ui(m_BtnDesc, "m_BtnDesc",
       [this] { UIManager::Instance()->ShowWindow("UIHallMastersTips", m_LevelInfo.levelId); });
    ui(m_SliderPassLevelAward, "PassLevelAward/m_SliderPassLevelAward");
    ui(m_Boxes, "PassLevelAward/UILevelBoxWidgetArray");
}

void UILevelTasklitemWidget::OnShow(const LevelDataInfo& levelInfo) {
    // The row keeps its own copy because the window refills its vector, which could leave a
    // pointer into it dangling.
    m_LevelInfo = levelInfo;
    m_TxtLevel->SetText(UIManager::Instance()->GetLanguageByKey(Texts::Stage, levelInfo.levelId));
    m_TxtItemNum->SetText(std::to_string(LevelDataMgr::GetResumeVigorByLevel(levelInfo.levelId)));
    EngineUtils::SetGray(m_BtnStartLevel->Get<engine::Image>(), !levelInfo.bUnLock);
    for (size_t i = 0; i < m_Boxes.size(); ++i)
        m_Boxes[i]->OnShow(levelInfo.levelId, levelInfo.levelAwardInfo[i]);
    // Three boxes have two gaps between them: 0 or 1 star gives 0, 2 stars give 0.5 and 3 give 1.
    // Without the max below, a stage without stars would give -0.5.
    const float steps = static_cast<float>(m_Boxes.size() - 1);
    const int passed = std::max(levelInfo.starNum - 1, 0);
    m_SliderPassLevelAward->SetValue(static_cast<float>(passed) / steps);
}
