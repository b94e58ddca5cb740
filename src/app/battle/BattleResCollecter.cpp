/*
 * Follows the battle tables from the chosen teams and the level to a list of what the battle has
 * to load. Skills lead to phases, buffs and skill fields, whose paths go into the flow list of the
 * unit that led there, and to summoned units, which get an entry of their own. Both sides share
 * the visited sets, so a row is expanded once per run, for the first unit that reaches it. A
 * unit's own list may therefore lack paths it shares with an earlier unit; the lists merged at the
 * end still contain them.
 */
#include "app/battle/BattleResCollecter.h"

#include <algorithm>

#include "display/actor/ActorDisplayMgr.h"
#include "display/input/BattleIndicator.h"
#include "display/lod/LODMgr.h"
#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/Buffs.h"
#include "tables/battle/Heroes.h"
#include "tables/battle/MonsterDisplay.h"
#include "tables/battle/Monsters.h"
#include "tables/battle/SkillFields.h"
#include "tables/battle/SkillPhases.h"
#include "tables/battle/Skills.h"
#include "tables/battle/Stages.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/lobby/Abyss.h"

using Context = UIBattleContext;

namespace {

template <class Row>
auto All() {
    return GameDataMgr::Instance()->GetGameDataList<Row>();
}

// Skips the default value, an empty path or the number 0, so callers can pass optional columns
// unchecked. The linear search keeps the order of discovery: adding "a", "b", "a" leaves "a", "b".
template <class T>
void Add(const T& value, std::vector<T>& list) {
    if (value != T() && std::ranges::find(list, value) == list.end()) list.push_back(value);
}

/// Returns the path of the model that ActorDisplayMgr will load. Treats every unit as a hero:
/// others would be looked up in the battle's own tables, which are loaded with the battle.
std::string ModelOf(const std::string& path) {
    // Without an LODMgr there is no detail level to choose by, so the table's path is used
    // unchanged.
    const LODMgr* detail = LODMgr::Ins();
    return detail ? ActorDisplayMgr::GetLodModeName(false, 0, path, detail->GetLOD(), true) : path;
}

}  // namespace

// Resets the object first, so that the visited sets of an earlier call can't suppress rows in this
// one. The result is moved out, which leaves no usable list in the object.
BattleResCollecter::CollectResList BattleResCollecter::GetBattleLoadResList() {
    *this = {};
    // A row that both sides reach is expanded for the justice side, which goes first, and skipped
    // for the evil side.
    CollectTeamResList(Context::justiceSelectTeamInfo, Context::justicePlayerCnt,
                       m_JusticeTeamResCollecter);
    CollectDogfaceResList(true, m_JusticeTeamResCollecter);
    CollectTeamResList(Context::evilSelectTeamInfo, Context::evilPlayerCnt, m_EvilTeamResCollecter);
    CollectDogfaceResList(false, m_EvilTeamResCollecter);
    CollectAllResources();
    CollectBattleSceneRes();
    return std::move(m_CollectResList);
}

// --- heroes ---

void BattleResCollecter::CollectTeamResList(const TeamInfos& infos, int count,
                                            TeamResCollecter& team) {
    // The count may exceed the list, so the smaller value limits the loop: a count of 3 with 2
    // entries reads 2.
    const int used = std::min(count, static_cast<int>(infos.size()));
    for (int i = 0; i < used; ++i) {
        team.bControlTeam |= infos[i].playerID == UIMainContext::playerID;
        ActorResCollecter hero;
        CollectHeroResList(infos[i], hero);
        // A hero whose rows are missing still takes its place here, with empty lists.
        if (i == 0)
            team.heroResCollecter = std::move(hero);
        else
            team.actorResCollecter.push_back(std::move(hero));
    }
}

void BattleResCollecter::CollectHeroResList(const UIBattleSelectTeamInfo& info,
                                            ActorResCollecter& hero) {
    // IDs below 1 count as an empty slot and aren't logged. Both rows are looked up before the
    // first field is written, so a hero that can't be resolved keeps its defaults throughout.
    if (info.heroID < 1 || info.mainSkinInfo.skinID < 1) return;
    const auto* row = RowOf<ResHeroDescExport>(info.heroID);
    if (!row) return LogUtils::LogError("CollectHeroResListheroDescisnull,{0}", info.heroID);
    const auto* skin = RowOf<ResSystemHeroSkinDescExport>(info.mainSkinInfo.skinID);
    if (!skin)
        return LogUtils::LogError("CollectHeroResListresSystemHeroSkinDescisnull,{0}",
                                  info.mainSkinInfo.skinID);
    hero.iResID = info.heroID;
    hero.modelSkinID = info.mainSkinInfo.skinID;
    hero.iAIID = row->GetMobaAIId();
    CollectHeroModelRes(*skin, hero);
    // Base skills and gems come from the context, not from info, so each resolved hero gets the
    // same ones. For a second hero CollectSkill adds just the skill's own path, since the rows
    // behind it are already visited.
    CollectHeroBaseSkillRes(hero.actorSkillFlowList);
    CollectHeroGemRes(hero.actorSkillFlowList);
    CollectHeroSkinSkillRes(info, hero.actorSkillFlowList);
    CollectWallSkinSkillRes(info, hero);
}

void BattleResCollecter::CollectHeroModelRes(const ResSystemHeroSkinDescExport& skin,
                                             ActorResCollecter& hero) {
    Add(ModelOf(skin.GetModePath()), hero.modelList);
    Add(skin.GetHightModeBirthVoicePath(), hero.actorSoundList);
    Add(skin.GetHightModeDeathVoicePath(), hero.actorSoundList);
}

// Looks up the rows itself instead of calling CollectSkill by ID, so an ID without a row is
// skipped rather than logged.
void BattleResCollecter::CollectHeroBaseSkillRes(Paths& flows) {
    const auto collect = [&](int id) {
        if (const auto* skill = RowOf<ResSkillDescExport>(id)) CollectSkill(*skill, flows);
    };
    collect(Context::default_skill_id);
    std::ranges::for_each(Context::choose_skill_list, collect);
    std::ranges::for_each(Context::variant_skill_list, collect);
}

void BattleResCollecter::CollectHeroGemRes(Paths& flows) {
    for (const int id : Context::gemAttr_list) {
        const auto* gem = RowOf<ResGemRandomGroupDescExport>(id);
        if (!gem) continue;
        // Target type 1 keeps the ID in parameter 1, other types in parameter 0. Whether it names
        // a buff, a skill field or a skill depends on the effect type.
        const int named = gem->GetEffectParams(gem->GetTargetType() == 1 ? 1 : 0)->GetValue();
        switch (BattleEffectType{gem->GetEffectType()}) {
            case BattleEffectType::SKILLDESCTYPE_SELF_PROBABILITYADDBUFF_EFFECT:
            case BattleEffectType::SKILLDESCTYPE_TARGET_PROBABILITYADDBUFF_EFFECT:
                CollectBuff(named, flows);
                break;
            case BattleEffectType::SKILLDESCTYPE_HIT_CREATESKILLFIELD_EFFECT:
                CollectSkillField(named, flows);
                break;
            case BattleEffectType::SKILLDESCTYPE_EQUIPSKILL_EFFECT:
                // The equipped skill is in parameter 0 whatever the target type is.
                CollectSkill(gem->GetEffectParams(0)->GetValue(), flows);
                break;
            case BattleEffectType::SKILLDESCTYPE_CAST_SKILL_EFFECT:
                CollectSkill(named, flows);
                break;
            default:
                break;
        }
    }
}

void BattleResCollecter::CollectHeroSkinSkillRes(const UIBattleSelectTeamInfo& info, Paths& flows) {
    const auto* star = RowOf<ResSystemHeroSkinUpStarLvDescExport>(info.mainSkinInfo.skinID,
                                                                  info.mainSkinInfo.skinStarLv);
    if (!star) return;
    if (const auto* skill = RowOf<ResSkillDescExport>(star->GetCarrySkillID()))
        CollectSkill(*skill, flows);
}

void BattleResCollecter::CollectWallSkinSkillRes(const UIBattleSelectTeamInfo& info,
                                                 ActorResCollecter& hero) {
    const auto* skin = RowOf<ResSystemHeroSkinDescExport>(info.wallInfo.skinID);
    if (!skin) return;
    // The wall has no entry of its own in the team: its model and skills join the hero's lists.
    Add(skin->GetModePath(), hero.modelList);
    for (const int id : info.wallInfo.iCarrySkill)
        if (const auto* skill = RowOf<ResSkillDescExport>(id))
            CollectSkill(*skill, hero.actorSkillFlowList);
}

// --- other units ---

void BattleResCollecter::CollectDogfaceResList(bool isJustice, TeamResCollecter& team) {
    const auto* level = Context::FindGround();
    if (!level)
        return LogUtils::LogError("CollectDogfaceResList.resLevelBaseDesc is null LevelId:{0}",
                                  Context::levelID);
    // The waves below belong to the evil side; the justice side gets its base alone.
    if (isJustice) return CollectDogfaceRes(Context::baseID, team);
    const bool isAbyss = Context::levelType != BattleLevelType::LEVEL_MAIN;
    const auto* floor = isAbyss ? RowOf<ResAbyssDescExport>(Context::abyssID) : nullptr;
    // Outside main levels the abyss floor adds its own group to the level's: with level group 10
    // and floor group 25, waves of both are taken. CollectDogfaceRes drops repeated monsters.
    for (const auto* wave : All<MonsterRefreshDescExport>())
        if (wave->GetGroupID() == level->GetFreshMonsterCfgID() ||
            (floor && wave->GetGroupID() == floor->GetRefreshID()))
            CollectDogfaceRes(wave->GetMonsterId(), team);
}

void BattleResCollecter::CollectDogfaceRes(int monsterId, TeamResCollecter& team) {
    const auto* row = RowOf<ResMobaMonsterDescExport>(monsterId);
    // Marks the kind before its skills are followed, as a monster that summons its own kind would
    // otherwise recurse without end.
    if (!row || !m_Monsters.insert(monsterId).second) return;
    // Built as a local and appended last, because following the skills can append summoned units
    // to the same vector and move its elements.
    ActorResCollecter actor;
    actor.actorType = BattleActorType{row->GetActorType()};
    // Display data is found by this resource ID and skin data by the first skin ID, not by
    // monsterId. Either row may be absent without stopping the rest.
    actor.iResID = row->GetResID();
    actor.modelSkinID = row->GetSkinIDs(0);
    actor.iAIID = row->GetMobaAIId();
    if (const auto* look = RowOf<ResMonsterDisplayDescExport>(actor.iResID)) {
        for (const std::string& path :
             {look->GetMyHeadUI(), look->GetFriendHeadUI(), look->GetEnemyHeadUI(),
              look->GetDeathBodyModelPath(), look->GetSpecialDeathBodyModelPath()})
            Add(path, actor.modelList);
        Add(look->GetWinDeathEffectPath(), actor.actorSkillFlowList);
        Add(look->GetBuildEffectPath(), actor.actorSkillFlowList);
        Add(look->GetSpawnSoundPath(), actor.actorSoundList);
        Add(look->GetDeathSoundPath(), actor.actorSoundList);
    }
    if (const auto* skin = RowOf<ResMobaMonsterSkinDescExport>(actor.modelSkinID)) {
        Add(ModelOf(skin->GetModePath()), actor.modelList);
        Add(skin->GetSpawnEffectPath(), actor.actorSkillFlowList);
        Add(skin->GetDeathEffectPath(), actor.actorSkillFlowList);
        Add(skin->GetCircleIcon(), actor.iconList);
        Add(skin->GetSquareIcon(), actor.iconList);
    }
    // Parameters 1 and 2 of a killer event hold buff IDs. CollectBuff ignores values without a
    // row, so an unused parameter adds nothing.
    for (int i = 0; i < row->GetDeadEvents_Length(); ++i) {
        const auto& event = *row->GetDeadEvents(i);
        if (event.GetType() != ActorDeadTrigEventType::ACTORDEADTRIGEVENT_KILLERADDBUFF) continue;
        CollectBuff(event.GetParams(1), actor.actorSkillFlowList);
        CollectBuff(event.GetParams(2), actor.actorSkillFlowList);
    }
    CollectDogfaceSkillRes(*row, actor);
    team.actorResCollecter.push_back(std::move(actor));
}

void BattleResCollecter::CollectDogfaceSkillRes(const ResMobaMonsterDescExport& row,
                                                ActorResCollecter& actor) {
    // Takes the getter as a member pointer, so that the six skill columns share one loop. It
    // gathers group IDs only; paths follow when all columns are read.
    const auto collect = [&](auto get, int count) {
        for (int i = 0; i < count; ++i) {
            const int id = (row.*get)(i);
            if (id <= 0) continue;
            if (const auto* skill = RowOf<ResSkillDescExport>(id))
                Add(skill->GetGroupID(), actor.skillGroupIdList);
            else
                LogUtils::LogError("CollectDogfaceResListskillisnull:{0}", id);
        }
    };
    using Row = ResMobaMonsterDescExport;
    collect(&Row::GetNormalSkills, row.GetNormalSkills_Length());
    collect(&Row::GetNormalLevelUpSkills, row.GetNormalLevelUpSkills_Length());
    collect(&Row::GetSkills, row.GetSkills_Length());
    collect(&Row::GetTalentSkills, row.GetTalentSkills_Length());
    collect(&Row::GetDynsSkills, row.GetDynsSkills_Length());
    collect(&Row::GetAvatarSkill, row.GetAvatarSkill_Length());
    if (actor.skillGroupIdList.empty()) return;
    // One scan of the table serves all gathered groups. If the monster names skill 101 of group 7
    // and the table has 101, 102 and 103 in that group, all three are collected.
    for (const auto* skill : All<ResSkillDescExport>())  // all levels of the skill
        if (std::ranges::count(actor.skillGroupIdList, skill->GetGroupID()))
            CollectSkill(*skill, actor.actorSkillFlowList);
}

// --- skills, and what they create ---

void BattleResCollecter::CollectSkill(int id, Paths& flows) {
    // IDs below 1 mean no skill and pass silently; other IDs without a row are logged.
    if (id < 1) return;
    if (const auto* row = RowOf<ResSkillDescExport>(id)) return CollectSkill(*row, flows);
    LogUtils::LogError("CollectSkillskillisnull:{0}", id);
}

void BattleResCollecter::CollectSkill(const ResSkillDescExport& row, Paths& flows) {
    // Added before the visited check, so a unit that shares a skill with an earlier one still
    // lists the skill's own path.
    Add(row.GetDatePath(), flows);
    if (!m_Skills.insert(row.GetSkillID()).second) return;
    for (int i = 0; i < row.GetPassiveBuffID_Length(); ++i)
        CollectBuff(row.GetPassiveBuffID(i), flows);
    for (int i = 0; i < row.GetSkillPhaseID_Length(); ++i)
        CollectSkillPhase(row.GetSkillPhaseID(i), flows);
}

void BattleResCollecter::CollectSkillPhase(int id, Paths& flows) {
    const auto* row = RowOf<ResSkillPhaseDescExport>(id);
    // Marked before the effects are followed: a phase may add a buff that adds a skill that uses
    // this phase again.
    if (!row || !m_SkillPhases.insert(id).second) return;
    for (int i = 0; i < row->GetSkillEffect_Length(); ++i) {
        const auto& effect = *row->GetSkillEffect(i);
        switch (SkillEffectType{effect.GetEffectType()}) {
            case SkillEffectType::SET_ADD_BUFF:
                CollectBuff(effect.GetNormalBuffId(), flows);
                CollectBuff(effect.GetHeroBuffId(), flows);
                break;
            case SkillEffectType::SKILL_ADDFIELD:
                CollectSkillField(effect.GetExtParam(0), flows);
                break;
            case SkillEffectType::SPAWN_SUMMONED:
                // Summoned units go to the evil collecter even when a justice skill creates them.
                // The merged lists cover both teams, so their paths are still included.
                CollectDogfaceRes(effect.GetExtParam(0), m_EvilTeamResCollecter);
                break;
            default:
                break;
        }
    }
}

void BattleResCollecter::CollectBuff(int id, Paths& flows) {
    const auto* row = RowOf<ResBuffDescExport>(id);
    // If buff 5 casts buff 6 and buff 6 casts buff 5, the second arrival at 5 finds it in the set
    // and returns. IDs without a row end here too, without a log entry.
    if (!row || !m_Buffs.insert(id).second) return;
    Add(row->GetAttachDataFile(), flows);
    Add(row->GetTrigEffectDataFile(), flows);
    for (int i = 0; i < row->GetEffectInfo_Length(); ++i)
        if (row->GetEffectInfo(i)->GetType() == BuffEffectType::BUFFEFFECTTYPE_ADDSKILL)
            CollectSkill(row->GetEffectInfo(i)->GetParams(0), flows);
    // A cast event may name a buff in each of its parameters 0 to 2.
    for (int i = 0; i < row->GetBuffEvent_Length(); ++i)
        if (row->GetBuffEvent(i)->GetType() == BuffEventType::BUFFEVENTTYPE_CASTBUFF)
            for (const int named : {0, 1, 2})
                CollectBuff(row->GetBuffEvent(i)->GetParam(named), flows);
}

void BattleResCollecter::CollectSkillField(int id, Paths& flows) {
    const auto* row = RowOf<ResMobaSkillFieldExport>(id);
    // A field leads to buffs, which can lead back to it through a skill; the set ends that circle.
    if (!row || !m_SkillFields.insert(id).second) return;
    Add(row->GetStartDisplay(), flows);
    Add(row->GetTrigDisplay(), flows);
    for (int i = 0; i < row->GetTriggerEffect_Length(); ++i) {
        const auto& effect = *row->GetTriggerEffect(i);
        if (effect.GetSkillFieldParamType() == SkillFieldParamType::SKILLFIELD_PARAM_TYPE_BUFF)
            CollectBuff(effect.GetTriggerParam(0), flows);
    }
}

// --- the whole list ---

void BattleResCollecter::CollectAllResources() {
    CollectResList& all = m_CollectResList;
    // Stores copies, so both sides must be complete by now. The loop can hold references into
    // them, as CollectResources changes only other lists of the result.
    all.teamResCollecter = {m_JusticeTeamResCollecter, m_EvilTeamResCollecter};
    for (const TeamResCollecter& team : all.teamResCollecter) {
        std::ranges::for_each(team.actorResCollecter,
                              [this](const auto& actor) { CollectResources(actor); });
        CollectResources(team.heroResCollecter);
    }
}

// Merges a unit's paths into the lists for the whole battle. Icons and skill groups stay in the
// unit's entry.
void BattleResCollecter::CollectResources(const ActorResCollecter& actor) {
    CollectResList& all = m_CollectResList;
    for (const std::string& path : actor.actorSoundList) Add(path, all.soundList);
    for (const std::string& path : actor.actorSkillFlowList) Add(path, all.skillflow);
    for (const std::string& path : actor.modelList) Add(path, all.modelList);
    // IDs below 1 mean no behaviour tree. Otherwise ID and path are added together, which keeps
    // the two lists parallel: ID 12 puts "Assets/Res/data/AI/12.xml" at the same index.
    if (actor.iAIID < 1) return;
    Add(actor.iAIID, all.allAIIdList);
    Add(engine::Format("Assets/Res/data/AI/{0}.xml", actor.iAIID), all.allAIPathList);
}

// Scene and level are looked up independently: if one is missing, that is logged and the other is
// still collected.
void BattleResCollecter::CollectBattleSceneRes() {
    CollectResList& all = m_CollectResList;
    if (const auto* scene = RowOf<ResMobaSceneDescExport>(Context::sceneID))
        Add(engine::Format("Assets/Res/{0}.bytes", scene->GetSpawnPath()), all.sceneResList);
    else
        LogUtils::LogError("ResMobaSceneDescExport,id:{0}", Context::sceneID);
    if (const auto* level = Context::FindGround())
        Add(level->GetBattleBgPath(), all.sceneResList);
    else
        LogUtils::LogError("GameSceneBattleEnter.LoadBattleMap.levelBase is null LevelId:{0}",
                           Context::levelID);
    // effectList is filled here alone; effects of units and skills are in skillflow.
    BattleIndicator::CollectEffect(all.effectList);
    Add(std::string("Assets/Res/effectPreab/tx/bs_chuansong.prefab"), all.effectList);
}
