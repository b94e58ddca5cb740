/*
 * Adds a player's progress to the hero and the wall when a battle is set up, and applies gem rows
 * on request. GrantGrowth picks the two actors once, then runs collections, skins and equipment in
 * turn over the same AttrTargets. Those steps look up table rows by ID and level and skip a row
 * that is not found. AttachEffectAttr is a separate entry for gem rows; unlike the other steps, it
 * also notifies the actor after changing its attributes.
 */
#include "battle/actors/BattleActor.h"
#include "battle/actors/attributes/BattleActorAttrMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/TeamCreateDataParam.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/perks/BattlePerks.h"
#include "tables/Enumerations.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Attributes.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"

// The attributes and skills that the player's progress outside battles adds to a battle.

namespace {

constexpr int kHeroSkins = 1;
constexpr int kWallSkins = 2;

// Add skips an attribute whose actor comes back null, and GrantSkins accepts a null hero.
struct AttrTargets {
    BattleActor* hero;
    BattleActor* wall;

    /// Adds an attribute to the wall or to the hero, whichever it applies to.
    void Add(int attr, int value, int addType) const {
        const auto type = static_cast<ResAttrType>(attr);
        // Both bounds are exclusive, so a row whose attribute type is unset or out of range adds
        // nothing.
        if (type <= ResAttrType::EN_ATTR_MIN || type >= ResAttrType::EN_ATTR_MAX) return;
        if (BattleActor* actor = BattleUtils::GetAttrEffectTarget(type, hero, wall))
            actor->GetActorAttrMgr()->AttrOpeAdd(type, value, static_cast<ATTRADDTYPE>(addType));
    }
};

void GrantCollections(const BattleSceneParams& scene, const AttrTargets& targets,
                      void (*onPerk)(int id)) {
    // The slot count comes from the type of the ID array. The level and star arrays are read with
    // the same index, so they need at least as many slots.
    constexpr size_t kSlots = std::size(decltype(scene.InitCollectionIDs){});
    for (size_t i = 0; i < kSlots; ++i)
        if (const auto* row = BattleRowOf<ResCollectionUpLevelDescExport>(
                scene.InitCollectionIDs[i], scene.InitCollectionLvs[i]))
            targets.Add(row->chAttrType(), row->iAttrParam(), row->chAttrOpType());
    // A second pass, so the attributes of the collections are in place before the first perk
    // callback runs. Levels and stars are looked up separately: a collection may have a row for
    // one and not for the other.
    for (size_t i = 0; i < kSlots; ++i)
        if (const auto* row = BattleRowOf<ResCollectionUpStarDescExport>(
                scene.InitCollectionIDs[i], scene.InitCollectionStars[i]))
            onPerk(row->iEffectID());
}

void GrantSkinLevel(const AttrTargets& targets, int skinType, int level) {
    const auto* row = BattleRowOf<ResSystemHeroSkinUpLvDescExport>(skinType, level);
    if (!row) return;
    for (int i = 0; i < row->GetSkinAttrs_Length(); ++i) {
        const SkinAttrExport& attr = *row->GetSkinAttrs(i);
        targets.Add(attr.chAttrType(), attr.iAttrParam(), attr.chAttrOpType());
    }
}

// The skin data is reached through the hero's team, so without a hero the wall skins add nothing
// either.
void GrantSkins(const AttrTargets& targets) {
    const TeamCreateDataParam* team =
        targets.hero ? targets.hero->GetBattleTeam()->GetCreateDataParam() : nullptr;
    if (!team) return;
    BattleActorSkillMgr* skills = targets.hero->GetActorSkillMgr();
    // Unlocked skins count whether worn or not, and the row depends only on the level: two skins
    // at level 3 add the level 3 row twice. The skill below comes from the worn skin alone.
    for (const HeroAvatarData& skin : team->unLockHeroAvatarData)
        GrantSkinLevel(targets, kHeroSkins, skin.heroSkinLv);
    const HeroAvatarData& worn = team->mainHeroAvatarData;
    const auto* star =
        BattleRowOf<ResSystemHeroSkinUpStarLvDescExport>(worn.heroModelSkin, worn.heroSkinStarLv);
    if (star && star->iCarrySkillID() > 0) skills->OnAddEquipSkill(star->iCarrySkillID());
    GrantSkinLevel(targets, kWallSkins, team->wallAvatarData.wallLv);
    // The wall's skills are given to the hero's skill manager. An ID of 0 is an empty slot.
    for (const int skillID : team->wallAvatarData.wallICarrySkills)
        if (skillID != 0) skills->OnAddEquipSkill(skillID);
}

void GrantEquipment(const BattleSceneParams& scene, const AttrTargets& targets) {
    for (const int equipID : scene.InitEquipIDs)
        if (const auto* row = equipID == 0 ? nullptr : BattleRowOf<ResEquipDescExport>(equipID))
            targets.Add(row->chEquipAttrType(), row->iEquipAttrValue(),
                        static_cast<int>(ATTRADDTYPE::ATTRADD_BASE));
}

void AttachToSkills(const GemAttrExport& attr, BattleActor* hero) {
    // For skill attributes, parameter 0 is the kind of skill and parameter 1 the attribute.
    // AttachToActor reads parameter 0 as the attribute itself.
    const auto kind = static_cast<SkillDescType>(attr.GetAttrTypeParam(0));
    const auto type = static_cast<ResSkillAttrType>(attr.GetAttrTypeParam(1));
    if (!hero || kind <= SkillDescType::SKILL_DESCATTRTYPE_NONE ||
        kind >= SkillDescType::SKILL_DESCATTRTYPE_MAX)
        return;
    BattleActorAttrMgr* attrs = hero->GetActorAttrMgr();
    attrs->AttrOpeAdd(kind, type, attr.iAttrValue(), ATTRADDTYPE::ATTRADD_UPADD);
    attrs->AttrOpeAdd(kind, type, attr.iAttrPercent(), ATTRADDTYPE::ATTRADD_UPADDMUL);
    // Sent once, after both additions, so that whatever reacts to it finds the amount and the
    // percentage in place.
    hero->OnSkillAttrChange(type, ResDataSet::RESDATASET_ADD);
}

void AttachToActor(const GemAttrExport& attr, const AttrTargets& targets) {
    const auto type = static_cast<ResAttrType>(attr.GetAttrTypeParam(0));
    if (type <= ResAttrType::EN_ATTR_MIN || type >= ResAttrType::EN_ATTR_MAX) return;
    BattleActor* actor = BattleUtils::GetAttrEffectTarget(type, targets.hero, targets.wall);
    if (!actor) return;
    BattleActorAttrMgr* attrs = actor->GetActorAttrMgr();
    attrs->AttrOpeAdd(type, attr.iAttrValue(), ATTRADDTYPE::ATTRADD_UPADD);
    attrs->AttrOpeAdd(type, attr.iAttrPercent(), ATTRADDTYPE::ATTRADD_BASEMUL);
    actor->OnAttrChange(type, ResDataSet::RESDATASET_ADD);
}

}  // namespace

void GrantGrowth(Battle* battle, void (*onCollectionPerk)(int id)) {
    const BattleSceneParams& scene = battle->GetCreateParams()->stSceneParams;
    const AttrTargets targets{GetJusticeHero(battle), GetJusticeBase(battle)};
    GrantCollections(scene, targets, onCollectionPerk);
    GrantSkins(targets);
    GrantEquipment(scene, targets);
}

// A row may mix both kinds of attribute. Whatever is not marked GEM_ATTR_SKILL is treated as an
// actor attribute.
void AttachEffectAttr(const ResGemRandomGroupDescExport& row, BattleActor* hero,
                      BattleActor* wall) {
    for (int i = 0; i < row.GetAttrs_Length(); ++i) {
        const GemAttrExport& attr = *row.GetAttrs(i);
        if (static_cast<GemUseTargetType>(attr.chUseTargetType()) ==
            GemUseTargetType::GEM_ATTR_SKILL)
            AttachToSkills(attr, hero);
        else
            AttachToActor(attr, {hero, wall});
    }
}
