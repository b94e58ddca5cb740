/*
 * Gives units their displays, takes them back and keeps them updated and sorted while the battle
 * runs. Attaching runs from AttachActorDisplay() through AllocActor(), which adapts the model name
 * to the level of detail, takes a display from ActorDisplayPool and puts it in a free slot. The
 * slot number stored in the unit is the only link back from unit to display, so code that changes
 * a slot must also change that number. OnInit() has to come first, as it prepares the pool and the
 * instance behind the static lookup.
 */
#include "display/actor/ActorDisplayMgr.h"

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayPool.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/camera/BattleCamera.h"
#include "display/input/SelectEnemyMgr.h"
#include "display/lod/LODMgr.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/lobby/LevelOfDetail.h"

using engine::SortLayer;

namespace {

// The search resumes behind the inserted text, so a replacement is not searched again. Matches
// cannot overlap: with "_M_" to "_L_", "A_M_M_B" becomes "A_L_M_B", as the first match uses up the
// middle underscore. The text searched for must not be empty, or the loop would not end.
std::string Replaced(std::string text, std::string_view from, std::string_view to) {
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

SortLayer LayerOf(const BattleActorExport& actor) {
    // Heroes are tested first, so the actor type matters only for other units.
    if (actor.IsHero()) return SortLayer::Hero;
    return actor.GetBattleActorType() == BattleActorType::BASE ? SortLayer::Fence
                                                               : SortLayer::Actor;
}

/// Elites and bosses are drawn in front of normal units, and flying units in front of all.
int RankOf(const BattleActorExport& actor) {
    // Movement is tested before the monster level, so a flying boss gets 2 and not 1.
    if (actor.GetActorMoveType() == ResActorMoveType::ACTORMOVETYPE_AIR) return 2;
    return actor.GetMonsterLevel() == MonsterLevel::NORMAL ? 0 : 1;
}

}  // namespace

// The middle level given here stays in force if OnInit() finds no LODMgr.
ActorDisplayMgr::ActorDisplayMgr() : m_LodType(LODType::LODTYPE_MID) {}

ActorDisplayMgr::~ActorDisplayMgr() {
    // OnUnInit() clears m_Inst, so a manager that was already shut down does not tear down the
    // shared pool a second time.
    if (m_Inst == this) OnUnInit();
}

void ActorDisplayMgr::OnInit(BattleExport* /*battleExport*/) {
    m_Inst = this;
    if (LODMgr* mgr = LODMgr::Ins()) {
        m_LodType = mgr->GetLOD();
        mgr->AddListener(LODMgr::OnLoadChanged::Of<&ActorDisplayMgr::OnLODChanged>(this));
    }
    ActorDisplayPool::Init();
}

void ActorDisplayMgr::OnUnInit() {
    if (LODMgr* mgr = LODMgr::Ins())
        mgr->RemoveListener(LODMgr::OnLoadChanged::Of<&ActorDisplayMgr::OnLODChanged>(this));
    ActorDisplayPool::Uninit();
    ActorSelect::Uninit();
    // The slots are emptied in one go, without the OnExitBattle() and DetachFromActor() calls that
    // UnitActorDisplay() makes for a single unit. Slot numbers still stored in units are not reset
    // here.
    m_ActorDisplayPool.fill(nullptr);
    m_tempList.Release();
    m_Inst = nullptr;
}

void ActorDisplayMgr::OnUpdate(float elaspedTime) {
    for (const auto& display : m_ActorDisplayPool)
        if (display) display->OnUpdate(elaspedTime);
    // Sorting comes after the updates, so that it uses the anchor positions they leave behind.
    SortUnits();
}

/// Sorts the units for drawing, as there is no depth buffer: lower on the screen is in front.
void ActorDisplayMgr::SortUnits() {
    m_Depths.clear();
    for (int slot = 0; slot < m_MaxActorCnt; ++slot) {
        ActorDisplay* display = m_ActorDisplayPool[slot];
        // A display without an owner has no rank and is left out, so it keeps the sorting order it
        // had.
        const BattleActorExport* actor = display ? display->GetOwner() : nullptr;
        if (actor)
            m_Depths.push_back(
                {display, RankOf(*actor), display->GetAnchor("e_top")->Position().z, slot});
    }
    // Compares rank first, then z from high to low, then slot. Two units of rank 0 at z 5 and z 2
    // have the keys -5 and -2, so the one at z 5 comes first and lies behind. The slot makes the
    // order definite for equal positions, so that such units do not change places between frames.
    std::ranges::sort(m_Depths, [](const Depth& a, const Depth& b) {
        return std::tuple(a.rank, -a.z, a.slot) < std::tuple(b.rank, -b.z, b.slot);
    });
    int order = 0;
    for (const Depth& depth : m_Depths) {
        depth.display->GetCurActorDisplayUnit()->SetSortingOrder(order);
        // Each unit gets a block of kSortingOrders numbers, which keeps the parts of one unit from
        // mixing with those of the next.
        order += ActorDisplayUnit::kSortingOrders;
    }
}

// --- assigning displays ---

ActorDisplay* ActorDisplayMgr::GetInst(int index) const {
    return index >= 0 && index < m_MaxActorCnt ? m_ActorDisplayPool[index].Get() : nullptr;
}

ActorDisplay* ActorDisplayMgr::GetActorDisplay(const BattleActorExport* actor) {
    return m_Inst && actor ? m_Inst->GetInst(actor->GetActorDisplayObjID()) : nullptr;
}

std::string ActorDisplayMgr::GetLodLowName(std::string actorResName) {
    return Replaced(std::move(actorResName), "_M_", "_L_");
}

std::string ActorDisplayMgr::GetLodMiddleName(std::string actorResName) {
    return Replaced(std::move(actorResName), "_L_", "_M_");
}

std::string ActorDisplayMgr::GetLodModeName(bool /*bControlPlayer*/, int resId,
                                            const std::string& strModelName, LODType lodType,
                                            bool bHero) {
    // Only heroes and units with a monster row have their names adapted.
    if (!bHero && !BattleRowOf<ResMobaMonsterDescExport>(resId)) return strModelName;
    // The low and middle levels both use the "_L_" template, and only the high level uses "_M_".
    // For example, "X_M_Y" becomes "X_L_Y" at LODTYPE_MID and stays as it is at LODTYPE_HIGHT.
    switch (lodType) {
        case LODType::LODTYPE_LOW:
        case LODType::LODTYPE_MID:
            return GetLodLowName(strModelName);
        case LODType::LODTYPE_HIGHT:
            return GetLodMiddleName(strModelName);
        default:
            return strModelName;
    }
}

ActorDisplay* ActorDisplayMgr::AllocActor(BattleActorExport* actor, const std::string& actorResName,
                                          int& poolIndex) {
    poolIndex = -1;
    const auto free =
        std::ranges::find_if(m_ActorDisplayPool, [](const auto& display) { return !display; });
    if (free == m_ActorDisplayPool.end()) return nullptr;
    const std::string model =
        GetLodModeName(false, actor->GetResID(), actorResName, m_LodType, actor->IsHero());
    ActorDisplay* display = ActorDisplayPool::GetActorDisplay(model);
    // The slot is filled only after this check, so a failed load does not use one up.
    if (!display) return nullptr;
    display->m_strPrefabPath = model;
    display->GetCurActorDisplayUnit()->SetSortingLayer(static_cast<int>(LayerOf(*actor)));
    *free = display;
    poolIndex = static_cast<int>(free - m_ActorDisplayPool.begin());
    return display;
}

ActorDisplay* ActorDisplayMgr::AttachActorDisplay(BattleActorExport* actor,
                                                  const std::string& strResName) {
    if (strResName.empty()) return nullptr;  // invisible on purpose
    int slot = -1;
    ActorDisplay* display = AllocActor(actor, strResName, slot);
    if (!display) {
        LogErrorOnce("actordisplay未初始化，resid:{0}", actor->GetResID());
        return nullptr;
    }
    // The number is stored before attaching, so that GetActorDisplay() already finds the display
    // while the calls below run.
    actor->SetActorDisplayObjID(slot);
    display->AttachToActor(actor);
    display->OnEnterBattle();
    return display;
}

void ActorDisplayMgr::LogErrorOnce(std::string_view text, int resID) {
    if (m_LoggedResIDs.insert(resID).second) LogUtils::LogError(text, resID);
}

void ActorDisplayMgr::UnitActorDisplay(BattleActorExport* actor) {
    ActorDisplay* display = GetInst(actor->GetActorDisplayObjID());
    if (!display) return;
    display->OnExitBattle();
    display->DetachFromActor();
    ActorDisplayPool::FreeActorDisplay(display);
    // The slot is looked up through the unit's number, so it must be emptied before that number is
    // reset.
    m_ActorDisplayPool[actor->GetActorDisplayObjID()] = nullptr;
    actor->SetActorDisplayObjID(-1);
}

void ActorDisplayMgr::FollowWithCamera(const BattleActorExport* actor,
                                       const ActorDisplay& display) {
    BattleCamera* camera = BattleCamera::Ins();
    if (camera && BattleExport::IsPlayerControl(actor))
        camera->SetCameraParam_Follow(display.GetTransform());
}

void ActorDisplayMgr::AttachNewDisplay(BattleActorExport* actor,
                                       const std::string& newDisplayPrefab) {
    engine::Guarded([&] {
        // The old display has to go first, because attaching overwrites the slot number through
        // which it is found.
        OnExitBattle(actor);
        if (const ActorDisplay* display = AttachActorDisplay(actor, newDisplayPrefab))
            FollowWithCamera(actor, *display);
    });
}

/// The new display gets a slot of its own, as the old one still occupies the unit's.
void ActorDisplayMgr::OnChangeDisplay(BattleActorExport* actor, int iResID) {
    engine::Guarded([&] {
        std::string model;
        if (!actor->IsHero()) {
            const auto* row = BattleRowOf<ResMobaMonsterDescExport>(iResID);
            if (!row)
                return LogUtils::LogError("OnChangeDisplayresMobaMonsterDescisnull,{0}", iResID);
            const auto* skin = BattleRowOf<ResMobaMonsterSkinDescExport>(row->GetSkinIDs(0));
            if (!skin) return;
            model = skin->GetModePath();
        }
        // Up to the check of the new display nothing about the unit has changed, so each early
        // return leaves it with its old display. The swap needs one free slot besides the one in
        // use.
        const int oldSlot = actor->GetActorDisplayObjID();
        ActorDisplay* old = GetInst(oldSlot);
        if (!old) return;
        int slot = -1;
        ActorDisplay* display = AllocActor(actor, model, slot);
        if (!display)
            return LogUtils::LogError("OnChangeDisplayactordisplay未初始化，resid:{0}", iResID);
        // Only the slot is given up here. The old display itself is still needed as the source of
        // the copy and goes back to the pool afterwards.
        m_ActorDisplayPool[oldSlot] = nullptr;
        actor->SetActorDisplayObjID(slot);
        display->AttachToActor(actor);
        display->CopyFromActorDisplay(*old);
        old->DetachFromActor();
        ActorDisplayPool::FreeActorDisplay(old);
        // Entering battle comes last, when the new display has already taken over the state of the
        // old one.
        display->OnEnterBattle();
        if (BattleCore::DecisionDisplay(false, false)) FollowWithCamera(actor, *display);
    });
}

// --- all units ---

void ActorDisplayMgr::OnLODChanged(LODType level) {
    // m_LodType is not updated, so displays allocated later still load the model for the level
    // read in OnInit().
    for (const auto& display : m_ActorDisplayPool)
        if (display) display->OnLODChanged(level);
}

void ActorDisplayMgr::OnChangeAudienceViewForPlayer(BattleTeamType teamType) {
    for (const auto& display : m_ActorDisplayPool)
        if (display) display->OnChangeAudienceViewForPlayer(teamType);
}

void ActorDisplayMgr::HideAllActorDisplay(bool visible) {
    for (const auto& display : m_ActorDisplayPool)
        if (display) display->Owner()->SetActive(visible);
}

void ActorDisplayMgr::HideAllActorMineDisplay(bool visible) {
    for (const auto& display : m_ActorDisplayPool) {
        const BattleActorExport* actor = display ? display->GetOwner() : nullptr;
        // Empty slots and displays without an owner count as COMMON, which fails the test below.
        // The display is therefore never null where it is used.
        const BattleActorType type = actor ? actor->GetBattleActorType() : BattleActorType::COMMON;
        if (type == BattleActorType::GOLDMINE || type == BattleActorType::SCENEOBJECT)
            display->Owner()->SetActive(visible);
    }
}

int ActorDisplayMgr::GetVisibleActorNum() const {
    return static_cast<int>(std::ranges::count_if(
        m_ActorDisplayPool, [](const auto& display) { return display && display->GetVisiable(); }));
}

const TList<BattleActorExport*>& ActorDisplayMgr::GetVisibleActor() {
    m_tempList.Clear();
    // This also requires an active object, which GetVisibleActorNum() does not, so the list can be
    // shorter than that count.
    for (const auto& display : m_ActorDisplayPool)
        if (display && display->Owner()->IsActive() && display->GetVisiable())
            m_tempList.Add(display->GetOwner());
    return m_tempList;
}
