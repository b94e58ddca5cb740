/*
 * Turns the death of a unit other than a hero into rewards for the killer's side.
 * OnBattleActorDead walks the events of the dead unit's row in order; each either gives buffs,
 * with AttachBuffs choosing who gets them, or triggers a spawn for the team that FirstTeamOf
 * picks. Nothing is kept from one death to the next, but the battle pointer must be set before the
 * first call.
 */
#include "battle/map/spawn/BattleDeadEventMgr.h"

#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamBuffStorage.h"
#include "battle/actors/teams/TeamTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

constexpr int kEvents = 4;

/// Recipients of a buff for a kill.
enum KillerBuff {
    kKiller = 1,
    kHeroesOfTeam = 2,
    kHeroesOfLegion = 3,
    kHeroesAndSoldiersOfLegion = 4,
    kTeamsOfLegion = 5,
    kCastersOfLegion = 6
};

template <class Give>
void ForEachAlive(const BattleTeam& team, BattleActorType kind, Give&& give) {
    for (BattleActor* actor : team.GetMember(kind))
        if (actor->IsALive()) give(*actor);
}

// The meaning of p1 and p2 depends on `to`. For casters, p1 is the resource id to look for and p2
// the buff; otherwise p1 is the hero buff and p2 the normal one.
void AttachBuffs(Battle& battle, BattleActor& killer, int to, int p1, int p2) {
    BuffInParam buff;
    buff.normalBuffId = p2;
    buff.heroBuffId = to == kCastersOfLegion ? p2 : p1;
    buff.giver = &killer;
    buff.dura = -1;
    const auto give = [&](BattleActor& actor) { actor.GetBuffMgr()->AttachBuff(buff); };
    if (to == kKiller) return give(killer);
    if (to == kHeroesOfTeam)
        return ForEachAlive(*killer.GetBattleTeam(), BattleActorType::HERO, give);

    const auto* teams = BattleUtils::GetTeamListByLegionType(&battle, killer.GetLegionType());
    if (!teams) return;
    for (BattleTeam* team : *teams) {
        if (to == kHeroesOfLegion || to == kHeroesAndSoldiersOfLegion)
            ForEachAlive(*team, BattleActorType::HERO, give);
        if (to == kHeroesAndSoldiersOfLegion) ForEachAlive(*team, BattleActorType::DOGFACE, give);
        // This goes to the team's storage and not to single units, so no check for living members
        // is made here.
        if (to == kTeamsOfLegion)
            team->GetBattleTeamBuffStorage()->AddTeamBuff(
                p1, p2, BattleTeamBuffTargetType::HER0ANDDOGFACE, 0);
        if (to == kCastersOfLegion)
            ForEachAlive(*team, BattleActorType::CASTER, [&](BattleActor& caster) {
                if (caster.GetResID() == p1) give(caster);
            });
    }
}

BattleTeamType FirstTeamOf(LegionType legion) {
    if (legion == LegionType::LEGION_JUSTICE) return BattleTeamType::BLUE;
    if (legion == LegionType::LEGION_EVIL) return BattleTeamType::RED;
    // Any legion but the two above ends up here.
    return BattleTeamType::WHITE;
}

}  // namespace

void BattleDeadEventMgr::OnBattleActorDead(BattleActor* actor, BattleActor* killer) {
    if (!killer || actor->IsHero()) return;
    for (int i = 0; i < kEvents; ++i) {
        const MonsterDeadEventDescExport* event =
            actor->GetActorResData()->GetMonsterDeadEventDesc(i);
        // The first empty slot ends the run: with slot 1 empty, an event in slot 2 is never
        // reached, so rows must be filled without gaps.
        if (!event || event->chType() < 1) return;
        // Chooses the recipients in a buff event, but names what to spawn in a spawn event.
        const int first = event->GetParams(0);
        switch (ActorDeadTrigEventType{event->chType()}) {
            case ActorDeadTrigEventType::ACTORDEADTRIGEVENT_KILLERADDBUFF:
                AttachBuffs(*m_Battle, *killer, first, event->GetParams(1), event->GetParams(2));
                break;
            case ActorDeadTrigEventType::ACTORDEADTRIGEVENT_MAPSPAWNGROUP:
                m_Battle->GetBattleSpawnMgr()->OnEventTrigSpawn(
                    FirstTeamOf(killer->GetLegionType()), first);
                break;
            // An unknown type is skipped, and the slots after it still run.
            default:
                break;
        }
    }
}
