/*
 * Flies dropped items to a unit or to a fixed point, and keeps a label above them. OnPlayEffect
 * sets the end and the duration, and the manager's OnUpdate then moves each item on. An item
 * returns true once when it has reached a unit, and the manager hands its id to UnitItemDisplay;
 * after a flight to a fixed point it returns false and gets no such call. The label follows its
 * item in LateFrame, at an offset measured once in OnInit.
 */
#include "display/scene/BattleDropItemDisplay.h"

#include <algorithm>

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/scene/BattleUIHelper.h"
#include "engine/objects/Classes.h"
#include "ui_framework/EngineUtils.h"

using engine::Vec3;

// --- the flight ---

bool BattleDropItemDisplay::FindAnchor() {
    engine::Object* parent = nullptr;
    m_PosInfoEnd.queryResult = RunTimeFlowDisplayUtils::GetPosRot(
        ActorDisplayMgr::GetActorDisplay(m_EndActor.get()), true, "e_drop_equip", m_PosInfoEnd.pos,
        m_PosInfoEnd.rot, parent, m_PosInfoEnd.actorDisplayEffect);
    return m_PosInfoEnd.queryResult;
}

void BattleDropItemDisplay::StartFlight() {
    m_StartPos = Owner()->Position();
    // Fixed for the whole flight: a distance of 10 at speed 5 takes 2 s. If the unit moves
    // meanwhile, the item flies faster or slower but arrives at the same time.
    mFlyTime = (m_PosInfoEnd.pos - m_StartPos).Length() / m_FlySpeed;
    m_TimeCounter = 0;
    m_CanFly = true;
}

void BattleDropItemDisplay::OnPlayEffect(BattleActorExport* endActor) {
    // Shares ownership, so the unit stays valid until the flight is over. It must already be owned
    // by a shared pointer.
    m_EndActor = endActor->shared_from_this();
    if (!FindAnchor()) m_PosInfoEnd.pos = Owner()->Position();  // the unit is not displayed
    StartFlight();
}

void BattleDropItemDisplay::OnPlayEffect(Vec3 endPos) {
    // Without a unit, OnUpdate looks for no anchor and keeps this end point.
    m_EndActor = nullptr;
    m_PosInfoEnd.Reset();
    m_PosInfoEnd.queryResult = true;
    m_PosInfoEnd.pos = endPos;
    StartFlight();
}

bool BattleDropItemDisplay::OnUpdate(float elaspedTime) {
    constexpr float kTilt = 45;  // degrees
    if (!IsVisible()) ShowRender(true);
    if (!m_CanFly) return false;
    m_TimeCounter += elaspedTime;
    // The search may overwrite the position even if it fails. The copy lets the item fly on to
    // where the unit was last found.
    const Vec3 last = m_PosInfoEnd.pos;
    if (m_EndActor && !FindAnchor()) m_PosInfoEnd.pos = last;
    // The cap stops the item at the end when the last step is too long. A flight time of 0 counts
    // as arrived, without a division by zero.
    const float progress = mFlyTime > 0 ? std::min(m_TimeCounter / mFlyTime, 1.0f) : 1;
    // Taken anew from the start point each time, so the path bends after a moving unit. After 0.5
    // s of 2 s the item is a quarter of the way to the unit's present place.
    Owner()->SetPosition(m_StartPos + (m_PosInfoEnd.pos - m_StartPos) * progress);
    Owner()->SetEuler({kTilt, 0, 0});
    if (m_TimeCounter < mFlyTime) return false;
    m_CanFly = false;
    // Lets go of the unit and tells in the same step whether there was one. As m_CanFly is now
    // false, later updates return false before they get here.
    return std::exchange(m_EndActor, nullptr) != nullptr;
}

// --- all items ---

BattleDropItemDisplayMgr::BattleDropItemDisplayMgr() {
    m_Inst = this;
    m_Items.PreLoad("prefab/item/item_zhiliaofu/item_zhiliaofu_pre", 3);
}

BattleDropItemDisplayMgr::~BattleDropItemDisplayMgr() {
    // A newer manager may have replaced this one, and its pointer must stay.
    if (m_Inst == this) m_Inst = nullptr;
}

void BattleDropItemDisplayMgr::OnUpdate(float elaspedTime) {
    // Ids are collected first, since removing items inside ForEach could change the collection
    // while it is walked.
    std::vector<int> taken;
    m_Items.ForEach([&](BattleDropItemDisplay& item) {
        if (item.OnUpdate(elaspedTime)) taken.push_back(item.GetObjectId());
    });
    for (const int id : taken) UnitItemDisplay(id);
}

BattleDropItemDisplay* BattleDropItemDisplayMgr::AllocItemDisplay(const std::string& modePath,
                                                                  int iObjectID, int iResID,
                                                                  const LogicVector3& position) {
    BattleDropItemDisplay* item = m_Items.Alloc(modePath);
    if (item) item->AttachToItem(iObjectID, iResID, position);
    return item;
}

void BattleDropItemDisplayMgr::OnPlayEffect(int iObectID, BattleActorExport* actor) {
    if (BattleDropItemDisplay* item = GetBattleDropItemDisplay(iObectID)) item->OnPlayEffect(actor);
}

// --- the label ---

void BattleDropItemHeadInfoDisplay::Describe(engine::Fields& f) {
    f("m_bk", &BattleDropItemHeadInfoDisplay::m_bk);
    f("m_TimerObj", &BattleDropItemHeadInfoDisplay::m_TimerObj);
}

void BattleDropItemHeadInfoDisplay::OnInit(int iObjectID) {
    const BattleDropItemDisplayMgr* items = BattleDropItemDisplayMgr::getInstance();
    m_battleDropItemDisplay = items ? items->GetBattleDropItemDisplay(iObjectID) : nullptr;
    if (!m_battleDropItemDisplay) return;
    Owner()->SetLocalScale({1, 1, 1});
    Owner()->SetLocalPosition({});
    Owner()->SetLocalRotation({});
    m_bVisable = true;
    // Reads the item, so it has to come after the null check above.
    mOffset = caculateHeadInfoOffset();
}

Vec3 BattleDropItemHeadInfoDisplay::caculateHeadInfoOffset() const {
    constexpr Vec3 kAbove{0, 0.5f, 0};
    const BattleDropItemDisplay& item = *m_battleDropItemDisplay;
    // If the top point is 1.2 above the item's origin, the label sits 1.7 above it.
    return item.GetETop()->Position() - item.Owner()->Position() + kAbove;
}

void BattleDropItemHeadInfoDisplay::SetVisable(bool visable) {
    m_bVisable = visable;
    EngineUtils::SetActive(m_bk, visable);
}

void BattleDropItemHeadInfoDisplay::DeAttachToItem() {
    Owner()->SetActive(false);
}

void BattleDropItemHeadInfoDisplay::LateFrame() {
    // Comes before the check of the item, so the timer of a hidden label is switched off even
    // without one.
    if (!m_bVisable) return EngineUtils::SetActiveFalse(m_TimerObj);
    if (!m_battleDropItemDisplay) return;
    const Vec3 worldPos = m_battleDropItemDisplay->Owner()->Position() + mOffset;
    // When there is no screen position for the point, the label stays at its last place.
    if (const auto onScreen = BattleUIHelper::GetUIPos(worldPos)) Owner()->SetPosition(*onScreen);
}
