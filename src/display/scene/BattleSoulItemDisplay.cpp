/*
 * Shows collected items as pooled figures that follow an anchor on the unit that picked them up.
 * The manager looks up an item by its kind, takes a new one from m_Items if there is none, and
 * attaches it; OnUpdate() then moves it along.
 */
#include "display/scene/BattleSoulItemDisplay.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "engine/animation/SkeletonAnimation.h"

constexpr char m_TouZiPath[] = "prefab_new/Character/item/touzi_pre";

void BattleSoulItemDisplay::AttachToItem(SoulCharacterType type, int num,
                                         const LogicVector3& position,
                                         const BattleActorExport* endActor) {
    m_SoulCharacterType = type;
    ItemDisplay::AttachToItem(GetObjectId(), GetResID(), position);
    const ActorDisplay* unit = ActorDisplayMgr::GetActorDisplay(endActor);
    // Null without a display for the unit; the item is then not moved to an anchor.
    m_TarTransform = unit ? unit->GetAnchor("e_soul_spine") : nullptr;
    // Moves the item to the anchor at once, before its clip starts.
    OnUpdate();
    PlayEffect(num);
}

/// The clips are named by numbers, starting with "1".
void BattleSoulItemDisplay::PlayEffect(int num) {
    auto* figure = Owner()->GetInChildren<engine::SkeletonAnimation>();
    // A num of 0 plays clip "1" and 2 plays "3", without looping.
    if (figure && figure->Play(engine::Format("{0}", num + 1), false)) figure->timeScale = 1;
}

void BattleSoulItemDisplay::OnUpdate() {
    FollowView();
    if (m_TarTransform) Owner()->SetPosition(m_TarTransform->Position());
}

BattleSoulItemDisplayMgr::BattleSoulItemDisplayMgr() {
    m_Inst = this;
    m_Items.PreLoad(m_TouZiPath, 1);
}

BattleSoulItemDisplayMgr::~BattleSoulItemDisplayMgr() {
    // An older manager must not clear the pointer of a newer one.
    if (m_Inst == this) m_Inst = nullptr;
}

BattleSoulItemDisplay* BattleSoulItemDisplayMgr::Find(SoulCharacterType type) const {
    return m_Items.Find(
        [=](const BattleSoulItemDisplay* item) { return item->GetSoulCharacterType() == type; });
}

BattleSoulItemDisplay* BattleSoulItemDisplayMgr::AllocItemDisplay(SoulCharacterType type, int num,
                                                                  const LogicVector3& position,
                                                                  const BattleActorExport* picker) {
    // Reusing the item keeps one per kind.
    BattleSoulItemDisplay* item = Find(type);
    if (!item) item = m_Items.Alloc(m_TouZiPath);
    if (item) item->AttachToItem(type, num, position, picker);
    return item;
}
