/*
 * Brings heroes back after a wait. OnAddRevivalEvent puts a hero into the list for deaths or the
 * one for skills, and OnFixedUpdate moves each entry from state to state until Revive removes it
 * and calls the hero. Deaths queue for a limited number of places per team, while skill revivals
 * skip the queue and use the time they are given. The getters read the same two lists, the one for
 * deaths first.
 */
#include "battle/map/spawn/BattleRevivalMgr.h"

#include <algorithm>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/protocol/ServerStates.h"

namespace {

constexpr int kMinWait = 10;  ///< this and the next four in ms
constexpr int kWaitPerLevel = 3000;
constexpr int kMaxWait = 60000;
constexpr int kLongBattle = 600000;  ///< after this time, each minute makes the wait longer
constexpr int kMinute = 60000;
constexpr int kAddPerMinute = 500;      ///< 1/10000
constexpr int kMaxRevivalsPerTeam = 1;  ///< heroes per team that revive at the same time

const RevivaInfo* FindInfo(const TList<RevivaInfo>& list, const BattleActor* actor) {
    for (const RevivaInfo& info : list)
        if (info.target == actor) return &info;
    return nullptr;
}

}  // namespace

void BattleRevivalMgr::OnUnInit() {
    m_DeadRevivaList.Release();
    m_SkillRevivaList.Release();
    m_Battle = nullptr;
}

void BattleRevivalMgr::OnAddRevivalEvent(BattleActor* actor, BattleActorRevivalType revivalType,
                                         int time, int reHmp) {
    if (!actor) return;
    // A death ignores `time` and works out its own delay. A skill entry begins in the start state,
    // so it never waits for a place.
    const bool isDeath = revivalType == BattleActorRevivalType::EN_ACTORREVIVALTYPE_DEAD;
    (isDeath ? m_DeadRevivaList : m_SkillRevivaList)
        .Add({.target = actor,
              .revivalCDTime = isDeath ? RevivalDelay(*actor) : time,
              .teamType = actor->GetTeamType(),
              .m_RevivaState = isDeath ? RevivaState::REVIVA_WAIT : RevivaState::REVIVA_START,
              .revivalType = revivalType,
              .reHmpPrecent = reHmp});
}

int BattleRevivalMgr::RevivalDelay(const BattleActor& actor) const {
    // Level 5 gives 10 + 5 * 3000 = 15010 ms.
    int64_t wait = kMinWait + actor.GetLevel() * kWaitPerLevel;
    const int now = m_Battle->GetBattleAccuTime();
    // Only whole minutes count. At 810000 ms, 3 full minutes past the mark, level 5 waits 15010 *
    // 11500 / 10000 = 17261 ms.
    if (now > kLongBattle)
        wait = wait * (10000 + kAddPerMinute * ((now - kLongBattle) / kMinute)) / 10000;
    // The cap comes last, after the addition for long battles. Level 20 reaches it without any:
    // 60010 becomes 60000.
    return static_cast<int>(std::min<int64_t>(wait, kMaxWait));
}

void BattleRevivalMgr::OnFixedUpdate(int /*elapsedTime*/) {
    Step(m_DeadRevivaList);
    Step(m_SkillRevivaList);
}

/// Each hero takes at most one step in a frame.
void BattleRevivalMgr::Step(TList<RevivaInfo>& list) {
    const int now = m_Battle->GetBattleAccuTime();
    for (int i = 0; i < list.Count();) {
        RevivaInfo& info = list[i];
        switch (info.m_RevivaState) {
            case RevivaState::REVIVA_WAIT:
                // Counted anew for each entry: if two heroes of a team wait, the first in the list
                // takes the place, and the second finds it taken in the same frame.
                if (GetRevivalingActorNum(info.teamType) >= kMaxRevivalsPerTeam) break;
                info.m_RevivaState = RevivaState::REVIVA_START;
                // The delay of a death starts here, when a place is free, and not at the death
                // itself.
                info.revivalStartTime = now;
                break;
            case RevivaState::REVIVA_START:
                // Skill entries never pass through the wait state, so their start time is set
                // here. For a death it is already set and must not be moved.
                if (info.revivalType == BattleActorRevivalType::EN_ACTORREVIVALTYPE_SKILL)
                    info.revivalStartTime = now;
                info.m_RevivaState = RevivaState::REVIVA_ING;
                break;
            case RevivaState::REVIVA_ING:
                if (now - info.revivalStartTime >= info.revivalCDTime)
                    info.m_RevivaState = RevivaState::REVIVA_FINISHED;
                break;
            case RevivaState::REVIVA_FINISHED:
                // Revive takes entry i out, so `info` must not be used after it. The index stays,
                // because the next entry has moved to i.
                Revive(list, i);
                continue;
        }
        ++i;
    }
}

/// Removes the hero from the list first, as code that its revival calls may read the list.
void BattleRevivalMgr::Revive(TList<RevivaInfo>& list, int index) {
    const RevivaInfo info = list[index];
    list.RemoveAt(index);
    info.target->OnActorRevival(info.revivalType, info.reHmpPrecent);
}

// Ignores the state and the time that is left, and does nothing for a hero in neither list. It
// returns after the first match, since the removal shifts the entries being walked.
void BattleRevivalMgr::RevivalActorAtOnce(BattleActor* actor) {
    for (TList<RevivaInfo>* list : {&m_DeadRevivaList, &m_SkillRevivaList})
        for (int i = 0; i < list->Count(); ++i)
            if ((*list)[i].target == actor) return Revive(*list, i);
}

const RevivaInfo* BattleRevivalMgr::Find(const BattleActor* actor) const {
    const RevivaInfo* info = FindInfo(m_DeadRevivaList, actor);
    return info ? info : FindInfo(m_SkillRevivaList, actor);
}

int BattleRevivalMgr::GetRemainRevivalTime(const BattleActor* actor) const {
    const RevivaInfo* info = Find(actor);
    if (!info) return 0;
    // The start time is not set yet in this state, so the whole delay is still to come.
    if (info->m_RevivaState == RevivaState::REVIVA_WAIT) return info->revivalCDTime;
    // A finished entry stays until the next step revives it, and the difference can be below 0 by
    // then.
    return std::max(0,
                    info->revivalCDTime + info->revivalStartTime - m_Battle->GetBattleAccuTime());
}

int BattleRevivalMgr::GetRevivalState(const BattleActor* actor) const {
    const RevivaInfo* info = Find(actor);
    return info ? static_cast<int>(info->m_RevivaState) : 0;
}

int BattleRevivalMgr::GetRevivalNeedTime(const BattleActor* actor) const {
    const RevivaInfo* info = Find(actor);
    // This is the full delay set when the entry was added, not what is left of it.
    return info ? info->revivalCDTime : 0;
}

int BattleRevivalMgr::GetRevivalActureRemainTime(const BattleActor* actor) const {
    const auto state = static_cast<RevivaState>(GetRevivalState(actor));
    if (state == RevivaState::REVIVA_ING) return GetRemainRevivalTime(actor);
    // Only deaths can be in the wait state, which is why the queue below is read from their list
    // alone.
    if (state != RevivaState::REVIVA_WAIT) return 0;
    int time = GetRemainRevivalTime(actor);
    for (const RevivaInfo& before : m_DeadRevivaList) {
        if (before.target == actor) break;
        if (before.m_RevivaState == RevivaState::REVIVA_WAIT ||
            before.m_RevivaState == RevivaState::REVIVA_ING)
            time += GetRemainRevivalTime(before.target);
    }
    return time;
}

int BattleRevivalMgr::GetRevivalingActorNum(BattleTeamType teamType) const {
    int count = 0;
    for (const RevivaInfo& info : m_DeadRevivaList)
        count += info.teamType == teamType && info.m_RevivaState != RevivaState::REVIVA_WAIT;
    return count;
}

void RevivaInfo::State(StateVisitor& visit) const {
    visit("target", target);
    visit("revivalCDTime", revivalCDTime);
    visit("revivalStartTime", revivalStartTime);
    visit("teamType", teamType);
    visit("m_RevivaState", m_RevivaState);
    visit("revivalType", revivalType);
    visit("reHmpPrecent", reHmpPrecent);
}

void BattleRevivalMgr::State(StateVisitor& visit) const {
    visit("m_DeadRevivaList", m_DeadRevivaList);
    visit("m_SkillRevivaList", m_SkillRevivaList);
}
