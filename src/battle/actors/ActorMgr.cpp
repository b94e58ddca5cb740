/*
 * Creates units by kind, finds them through a list sorted by id, and reuses deleted ones.
 * CreateActor takes a unit from the pool of its kind or has CreateActorObj make one, then
 * initializes and lists it; DeleteActor unlists, pools and clears it. The list and the pools only
 * borrow pointers, while m_OwnedActors and m_OwnedNodes keep the objects alive until teardown.
 * BevNode trees are pooled by their id in a similar way, but DecNode trees belong to the caller.
 */
#include "battle/actors/ActorMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/kinds/BattleActorGate.h"
#include "battle/actors/kinds/BattleActorHero.h"
#include "battle/actors/kinds/BattleActorRecoverPoint.h"
#include "battle/actors/kinds/BattleActorTransferDoor.h"
#include "battle/actors/kinds/Buildings.h"
#include "battle/actors/kinds/Companions.h"
#include "battle/actors/kinds/GoldMine.h"
#include "battle/actors/kinds/Soldiers.h"
#include "battle/ai/tree/BevNode.h"
#include "battle/ai/tree/BevTreeSerializer.h"
#include "battle/ai/tree/DecTreeSerializer.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

using enum BattleActorType;

namespace {

using Factory = std::unique_ptr<BattleActor> (*)(Battle* battle, BattleActorType type);

template <class Kind>
std::unique_ptr<BattleActor> Make(Battle* battle, BattleActorType type) {
    return std::make_unique<Kind>(battle, type);
}

Factory FindFactory(BattleActorType type) {
    static constexpr std::pair<BattleActorType, Factory> kFactories[] = {
        {COMMON, Make<BattleActorCommon>},
        {HERO, Make<BattleActorHero>},
        {DOGFACE, Make<BattleActorDogface>},
        {MONSTER, Make<BattleActorMonster>},
        {TOWER, Make<BattleActorTower>},
        {BASE, Make<BattleActorBase>},
        {STASISTRAP, Make<BattleActorStasisTrap>},
        {SCENEOBJECT, Make<BattleActorSceneObject>},
        {MECHINE, Make<BattleActorMechine>},
        {CAMP, Make<BattleActorBarracks>},
        {CASTER, Make<BattleActorCaster>},
        {ENEGYTOWER, Make<BattleActorEnegyTower>},
        {SHOWOBJ, Make<BattleActorSceneShowObj>},
        {CAPTUREBOSS, Make<BattleActorCaptureBoss>},
        {WATCHTOWER, Make<BattleActorWatchTower>},
        {PATROLDRAGON, Make<BattleActorPatrolDragon>},
        {SCOUT, Make<BattleActorScout>},
        {SUMMONER, Make<BattleActorSummoner>},
        {SHADOW, Make<BattleActorShadow>},
        {ACTORPET, Make<BattleActorPet>},
        {GATE, Make<BattleActorGate>},
        {GOLDMINE, Make<BattleActorGoldMine>},
        {MINER, Make<BattleActorMiner>},
        {TRANSFERDOOR, Make<BattleActorTransferDoor>},
        {RECOVERPOINT, Make<BattleActorRecoverPoint>},
    };
    for (const auto& [kind, factory] : kFactories)
        if (kind == type) return factory;
    return nullptr;
}

}  // namespace

ActorMgr::ActorMgr() = default;
// Defined here, where the unit and tree classes are complete, because the owning vectors delete
// their elements.
ActorMgr::~ActorMgr() = default;

void ActorMgr::State(StateVisitor& visit) const {
    for (const auto& [id, actor] : m_ActorList) visit("m_ActorList", id);
}

void ActorMgr::OnInit(Battle* battle) {
    m_Battle = battle;
}

/// Also tears down units that are still in a team: screens may keep their facades.
void ActorMgr::UnInit() {
    // Covers pooled units too. All units still exist and the list still finds them while
    // OnDestroy() runs, but it must not create units, as that could reallocate the vector being
    // iterated.
    for (const auto& actor : m_OwnedActors) actor->OnDestroy();
    m_ActorList.clear();
    for (auto& pool : m_ActorPool) pool.Clear();
    m_OwnedActors.clear();
    m_BevNodePool.Clear();
    m_OwnedNodes.clear();
    m_Battle = nullptr;
}

std::unique_ptr<BattleActor> ActorMgr::CreateActorObj(BattleActorType type) {
    const Factory factory = FindFactory(type);
    if (!factory) {
        LogUtils::LogError("CreateActorObjfailed,type={0}", static_cast<int>(type));
        return nullptr;
    }
    // OnCreate() runs once per object, as reused units do not pass through here. The caller owns
    // the result, and UnInit() does not reach it unless CreateActor() has stored it.
    auto actor = factory(m_Battle, type);
    actor->OnCreate();
    return actor;
}

BattleActor* ActorMgr::CreateActor(BattleActorType type, BattleTeam* battleTeam,
                                   const ResActorCommonData& resActorCommonData, int iObjectID,
                                   int level, const LogicVector3& pos, const LogicVector3& dir,
                                   BattleActor* callerActor) {
    if (GetInst(iObjectID)) {
        LogUtils::LogError("CreateActorfailed,id={0} is already in use", iObjectID);
        return nullptr;
    }
    BattleActor* actor = nullptr;
    // A negative kind becomes a huge index, so the range check below rejects it as well.
    const auto kind = static_cast<size_t>(type);
    if (kind < m_ActorPool.size() && m_ActorPool[kind].Count() > 0) {
        auto& pool = m_ActorPool[kind];
        // Taking the last entry means that RemoveAt() has nothing to shift.
        actor = pool[pool.Count() - 1];
        pool.RemoveAt(pool.Count() - 1);
    } else {
        auto made = CreateActorObj(type);
        if (!made) return nullptr;
        actor = m_OwnedActors.emplace_back(std::move(made)).get();
        // DeleteActor() clears units before they are reused, so Init() finds new and pooled ones
        // alike cleared.
        actor->Clear();
    }
    actor->Init(battleTeam, resActorCommonData, iObjectID, level, pos, dir, callerActor);
    // The position is looked up after Init(), so it stays right even if Init() changes the list.
    // Until this line, GetInst() does not find the new unit.
    m_ActorList.emplace(m_ActorList.begin() + IndexOf(iObjectID), iObjectID, actor);
    return actor;
}

void ActorMgr::DeleteActor(BattleActor* actor) {
    if (!actor) return;
    // The id is read before Clear() below, and the lookup keeps IndexOf() from pointing at another
    // unit's entry when this id is not listed.
    if (const int id = actor->GetObjectID(); GetInst(id))
        m_ActorList.erase(m_ActorList.begin() + IndexOf(id));
    m_ActorPool[static_cast<size_t>(actor->GetActorType())].Add(actor);
    actor->Clear();
}

size_t ActorMgr::IndexOf(int id) const {
    const auto isBefore = [](const auto& entry, int targetId) { return entry.first < targetId; };
    // Binary search for the first id that is not smaller. With ids 3, 7 and 9, looking for 7 gives
    // 1, 8 gives 2, and 10 gives 3, which is the end.
    return std::lower_bound(m_ActorList.begin(), m_ActorList.end(), id, isBefore) -
           m_ActorList.begin();
}

BattleActor* ActorMgr::GetInst(int id) const {
    const size_t index = IndexOf(id);
    // IndexOf() also returns a position for missing ids, so both the end and the id found there
    // need checking.
    const bool isFound = index < m_ActorList.size() && m_ActorList[index].first == id;
    return isFound ? m_ActorList[index].second : nullptr;
}

BevNode* ActorMgr::CreateBevNode(int bevId) {
    // Searches from the front, so among free trees with the same id the one freed first is reused
    // first, unlike units.
    for (int i = 0; i < m_BevNodePool.Count(); ++i) {
        if (m_BevNodePool[i].key != bevId) continue;
        BevNode* node = m_BevNodePool[i].node;
        m_BevNodePool.RemoveAt(i);
        return node;
    }
    auto made = BevTreeSerializer::CreateBevNodeFromXml(bevId);
    if (!made) {
        LogUtils::LogError("CreateBevNodefailed,id={0}", bevId);
        return nullptr;
    }
    made->Clear();
    return m_OwnedNodes.emplace_back(std::move(made)).get();
}

void ActorMgr::DeleteBevNode(int bevId, BevNode* node) {
    if (!node) return;
    node->Clear();
    // The caller must pass the id the tree was created with, as CreateBevNode() hands it out again
    // by this key alone.
    m_BevNodePool.Add({bevId, node});
}

std::unique_ptr<DecNode> ActorMgr::CreateDecNode(int bevId) {
    // Ids of 0 or below return null without logging an error, unlike a tree that fails to load.
    if (bevId <= 0) return nullptr;
    auto made = DecTreeSerializer::CreateBevNodeFromXml(bevId);
    if (made)
        made->Clear();
    else
        LogUtils::LogError("CreateBevNodefailed,id={0}", bevId);
    return made;
}
