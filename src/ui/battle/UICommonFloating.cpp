/*
 * Lets pieces fly across the canvas and pays out gold when they arrive. Float opens the window and
 * holds the gold in a PendingGold until the callback runs; FloatBattleObj then splits the amount,
 * and Launch records the share and landing time of a piece. Frame lands the pieces that are due
 * and disables the window when none is left. An amount must belong either to PendingGold or to the
 * pieces, or it would be paid twice.
 */
#include "ui/battle/UICommonFloating.h"

#include <algorithm>
#include <memory>

#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "engine/animation/Tween.h"
#include "engine/canvas/Image.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"
#include "tables/battle/BattleShop.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using engine::Clock;
using engine::Object;
using engine::Vec3;

void UICommonFloating::Bind(UIBinder& ui) {
    ui(m_TransContainer, "m_TransContainer");
    ui(m_Gold, "UIFloatingBattleGold");
    ui(m_Prop, "UIFloatingBattleProp");
    ui(m_Skill, "UIFloatingBattleSkill");
}

void UICommonFloating::Created() {
    for (Object* original : {m_Gold.Get(), m_Prop.Get(), m_Skill.Get()})
        EngineUtils::SetActiveFalse(original);
}

/// Gold that waits for the window. It is added at once if the window never opens, because it fails
/// to load or the battle ends first.
struct UICommonFloating::PendingGold {
    explicit PendingGold(int count) : gold(count) {}
    ~PendingGold() {
        engine::Guarded([this] { AddGold(gold); });
    }
    int gold;
};

void UICommonFloating::Float(const UCommonFloatingInfo& info) {
    const bool isGold = info.itemType == UICommonFloatingType::BattleGold;
    // Copies of the callback share this one amount, so it is paid once, when the last copy goes
    // away unused.
    const auto pendingGold = std::make_shared<PendingGold>(isGold ? info.count : 0);
    UIManager::Instance()->ShowWindow(
        "UICommonFloating", {}, {}, [info, pendingGold](const std::string& name) {
            auto* window = UIManager::Instance()->GetUIWindow<UICommonFloating>(name);
            if (!window) return;
            // From here the pieces carry the gold. Left in place, it would be added a second time
            // by the destructor.
            pendingGold->gold = 0;
            window->FloatBattleObj(info);
        });
}

void UICommonFloating::OnHide() {
    // Pieces still in flight pay out before the list is cleared, or their gold would be lost.
    for (Piece& piece : m_Pieces) Land(piece);
    m_Pieces.clear();
}

void UICommonFloating::FloatBattleObj(const UCommonFloatingInfo& info) {
    constexpr int kMaxPieces = 5, kPerPiece = 5, kSlots = 9;
    constexpr float kGap = 28;  // units of the canvas
    Object* original = info.itemType == UICommonFloatingType::BattleShopSkill  ? m_Skill.Get()
                       : info.itemType == UICommonFloatingType::BattleShopProp ? m_Prop.Get()
                                                                               : m_Gold.Get();
    if (!original)
        return AddGold(info.itemType == UICommonFloatingType::BattleGold ? info.count : 0);
    // One piece per 5, rounded up, from 1 to 5. A count of 23 gives 5 pieces with a share of 4,
    // and the last takes the rest, 23 - 16 = 7. A count of 0 still gives one piece.
    const int pieces = std::clamp((info.count - 1) / kPerPiece + 1, 1, kMaxPieces);
    const int share = info.count / pieces;
    std::vector<int> slots;
    for (int slot = 0; slot < kSlots; ++slot) slots.push_back(slot);
    const float gap = kGap * Owner()->WorldScale().x;
    for (int i = 0; i < pieces; ++i) {
        Vec3 start = info.startPos;
        if (pieces > 1) {
            // The slots form a grid of 3 by 3 around startPos: slot 5 is moved by 5 / 3 - 1 = 0
            // gaps in x and 5 % 3 - 1 = 1 gap in y. A used slot is removed so that no two pieces
            // start at the same place.
            const int free = engine::Random::Int(0, static_cast<int>(slots.size()) - 1);
            const int slot = slots[static_cast<size_t>(free)];
            slots.erase(slots.begin() + free);
            start +=
                Vec3(static_cast<float>(slot / 3 - 1), static_cast<float>(slot % 3 - 1), 0) * gap;
        }
        const bool isLast = i == pieces - 1;
        Launch(info, *original, start, isLast ? info.count - i * share : share);
    }
}

void UICommonFloating::Launch(const UCommonFloatingInfo& info, Object& original, Vec3 start,
                              int count) {
    Object* const piece = engine::Copy(&original, m_TransContainer);
    piece->SetActive(true);
    piece->SetLocalScale({1, 1, 1});
    start.z = 0;
    Vec3 end = info.endPos;
    end.z = 0;
    piece->SetPosition(start);
    const auto* originalTween = original.Get<engine::TweenPosition>();
    const float duration = originalTween ? originalTween->duration : 0.6f;
    auto* flight = engine::Tween::Begin<engine::TweenPosition>(piece, duration);
    flight->worldSpace = true;
    flight->from = start;
    flight->to = end;
    flight->ResetToBeginning();
    if (info.shopDescExport)
        if (Object* icon = piece->Child("Image"))
            UISpriteUtils::SetBattleShopSkillSprite(icon->Get<engine::Image>(),
                                                    info.shopDescExport->iItemID());
    const bool isGold = info.itemType == UICommonFloatingType::BattleGold;
    m_Pieces.push_back({piece, isGold ? count : 0, Clock::UnscaledTime() + duration});
}

void UICommonFloating::Land(Piece& piece) {
    // The mark is set before the payment, so a piece pays only on the first call.
    if (std::exchange(piece.hasLanded, true)) return;
    AddGold(piece.gold);
    if (piece.go) engine::Destroy(piece.go.Get());
}

// Without a battle or a team the gold is dropped. Goods arrive here with 0 and change nothing.
void UICommonFloating::AddGold(int gold) {
    const BattleExport* battle = BattleExport::GetInstance();
    BattleTeamExport* const team = battle ? battle->GetControlBattleTeam() : nullptr;
    if (team && gold > 0) team->AddGold(gold);
}

void UICommonFloating::Frame() {
    // Landing only marks the pieces; they are removed after the loop, so that no index shifts
    // during it. Unscaled time lets them land while the game is paused.
    for (size_t i = 0; i < m_Pieces.size(); ++i)
        if (Clock::UnscaledTime() >= m_Pieces[i].landsAt) Land(m_Pieces[i]);
    std::erase_if(m_Pieces, [](const Piece& piece) { return piece.hasLanded; });
    if (m_Pieces.empty()) UIManager::Instance()->DisableWindow("UICommonFloating");
}
