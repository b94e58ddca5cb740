/*
 * Reads and changes a unit's health through its attribute manager, and derives the values that
 * effects scale with. No state is kept here, so each call sees the unit's current attributes.
 */
#include "battle/skills/damage/ActorHealth.h"

#include "base/SafeMath.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "tables/battle/Attributes.h"

int GetActorAttr(const BattleActor* actor, ResAttrType type) {
    return actor->GetActorAttrMgr()->GetAttr(type);
}

int GetHP(const BattleActor* actor) {
    return GetActorAttr(actor, ResAttrType::EN_ATTR_HP);
}

int GetHPMax(const BattleActor* actor) {
    return GetActorAttr(actor, ResAttrType::EN_ATTR_MAX_HP);
}

void AddHP(BattleActor* actor, int value) {
    actor->GetActorAttrMgr()->AttrOpeAdd(ResAttrType::EN_ATTR_HP, value, ATTRADDTYPE::ATTRADD_BASE);
}

void SetHP(BattleActor* actor, int value) {
    actor->GetActorAttrMgr()->AttrOpeSet(ResAttrType::EN_ATTR_HP, value, ATTRADDTYPE::ATTRADD_BASE);
}

int GetHealthValue(const BattleActor* actor, int kind) {
    const int max = GetHPMax(actor);
    const int lost = max - GetHP(actor);
    switch (kind) {
        case 1:
            return max;
        case 2:
            return max - lost;
        case 3:
            return lost;
        case 4:
            // The product is formed in 64 bits because lost health above 214748 would overflow an
            // int. With 500 of 2000 lost, the result is 2500.
            return max > 0 ? static_cast<int>(int64_t{lost} * 10000 / max) : 0;
        default:
            return 0;
    }
}

int GetHealthRatio(const BattleActor* actor) {
    // Div covers a maximum of 0, so no check is needed here.
    return static_cast<int>(Div(int64_t{GetHP(actor)} * 10000, GetHPMax(actor)));
}
