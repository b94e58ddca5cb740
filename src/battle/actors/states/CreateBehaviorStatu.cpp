/*
 * Creates the state object for a behaviour type. Types that depend on a buff effect are looked up
 * in a table, which also supplies the effect; three more types have a class of their own, and the
 * rest share the plain state.
 */
#include "battle/actors/ActorTypes.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/actors/states/BehaviorStatusStand.h"
#include "battle/actors/states/PushStatuses.h"
#include "tables/battle/Buffs.h"

using enum ActorBehaviorType;
using enum BuffEffectType;

namespace {

// Gives all buff states one function signature, whatever their class, so that the table can hold
// plain function pointers.
template <class T>
std::unique_ptr<BehaviorStatuBase> ByBuff(BattleActor* owner, ActorBehaviorType type,
                                          BuffEffectType effect) {
    return std::make_unique<T>(owner, type, effect);
}

// One table row: the type to match, the effect that keeps the state alive, and the function that
// builds it.
struct BuffState {
    ActorBehaviorType type;
    BuffEffectType effect;
    std::unique_ptr<BehaviorStatuBase> (*make)(BattleActor*, ActorBehaviorType, BuffEffectType);
};

/// States that depend on a buff effect.
constexpr BuffState kBuffStates[] = {
    {SWim, BUFFEFFECTTYPE_SWIM, &ByBuff<BehaviorStatusByBuff>},
    {BeatBack, BUFFEFFECTTYPE_BEATBACK, &ByBuff<BehaviorStatusBeatBack>},
    {Drag, BUFFEFFECTTYPE_DRAG, &ByBuff<BehaviorStatusDrag>},
    {Sneer, BUFFEFFECTTYPE_SNEER, &ByBuff<BehaviorStatusSneer>},
    {XSpace, BUFFEFFECTTYPE_XSPACE, &ByBuff<BehaviorStatusByBuff>},
    {NetTrap, BUFFEFFECTTYPE_NETTRAP, &ByBuff<BehaviorStatusNetTrap>},
    {Stealth, BUFFEFFECTTYPE_STEALTH, &ByBuff<BehaviorStatusStealth>},
    {Antistealth, BUFFEFFECTTYPE_ANTISTEALTH, &ByBuff<BehaviorStatusAntistealth>},
    {Fear, BUFFEFFECTTYPE_FEAR, &ByBuff<BehaviorStatusFear>},
    {Cyclone, BUFFEFFECTTYPE_CYCLONE, &ByBuff<BehaviorStatusCyclone>},
    {PolyMorph, BUFFEFFECTTYPE_POLYMORPH, &ByBuff<BehaviorStatusPolyMorph>},
    {Avatar, BUFFEFFECTTYPE_CHANGEAVATAR, &ByBuff<BehaviorStatusAvatar>},
    {Imprison, BUFFEFFECTTYPE_IMPRISON, &ByBuff<BehaviorStatusByBuff>},
    {Frozen, BUFFEFFECTTYPE_FROZEN, &ByBuff<BehaviorStatusByBuff>},
};

}  // namespace

// The first matching row wins, so a type should have one row only. Frozen, for example, gives a
// BehaviorStatusByBuff that watches BUFFEFFECTTYPE_FROZEN. The caller owns the result.
std::unique_ptr<BehaviorStatuBase> CreateBehaviorStatu(BattleActor* owner, ActorBehaviorType type) {
    for (const BuffState& state : kBuffStates)
        if (state.type == type) return state.make(owner, type, state.effect);
    if (type == Stand) return std::make_unique<BehaviorStatusStand>(owner);
    if (type == Moving) return std::make_unique<BehaviorStatusMoving>(owner);
    if (type == AtkBackFormation) return std::make_unique<BehaviorStatusAtkBackFormation>(owner);
    // A type without a row or a class still gets an object, never null.
    return std::make_unique<BehaviorStatusPlain>(owner, type);
}
