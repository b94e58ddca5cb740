/*
 * Reads rune bonuses from a borrowed creation record, which must stay alive from OnInit() to
 * OnUnInit(), and applies those for heroes and soldiers when a unit spawns.
 */
#include "battle/actors/teams/BattleTeamRuneMgr.h"

#include <span>

#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/core/TeamCreateDataParam.h"

void BattleTeamRuneMgr::OnInit(const TeamCreateDataParam* createDataParam) {
    m_CreateDataParam = createDataParam;
}

void BattleTeamRuneMgr::OnUnInit() {
    m_CreateDataParam = nullptr;
}

int BattleTeamRuneMgr::GetTeamRuneAttr(ResTeamRuneAttrType type) const {
    const std::span<const RuneAttr> runes = m_CreateDataParam->stTeamRuneAttrs;
    // A negative type turns into a huge unsigned number, so one comparison rejects both ends of
    // the range.
    const auto index = static_cast<uint32_t>(type);
    if (index >= runes.size()) return 0;
    // Returns the first value that is not zero, not a sum: 0, 30, 20 gives 30.
    for (const RuneAttrOp& add : runes[index])
        if (add.value != 0) return add.value;
    return 0;
}

const RuneAttrOp* BattleTeamRuneMgr::GetDogfaceRuneAttr(int type) const {
    const std::span<const RuneAttr> runes = m_CreateDataParam->stDogfaceRuneAttrs;
    return static_cast<uint32_t>(type) < runes.size() ? runes[type].data() : nullptr;
}

void BattleTeamRuneMgr::OnBattleActorSpawn(BattleActor* actor) {
    std::span<const RuneAttr> runes;
    if (actor->IsHero())
        runes = m_CreateDataParam->stHeroRuneAttrs;
    else if (actor->IsDogface())
        runes = m_CreateDataParam->stDogfaceRuneAttrs;
    // The index is the attribute type. Other units have an empty span and get nothing.
    for (size_t i = 0; i < runes.size(); ++i)
        for (const RuneAttrOp& add : runes[i])
            if (add.value != 0)
                actor->GetActorAttrMgr()->AttrOpeAdd(static_cast<ResAttrType>(i), add.value,
                                                     add.attrAddType);
}
