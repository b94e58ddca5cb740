/*
 * Turns the quality setting into one of three levels of detail and answers, for the current level,
 * whether an effect is shown and whether its kind has reached its limit. OnInit copies flags and
 * limits from the tables into arrays indexed by level, so these queries are plain array reads.
 * SetLOD stores the new level before it tells the listeners, so a listener that asks back gets
 * answers for the new level. The level for figures is kept apart: it comes from another setting
 * and does not follow SetLOD.
 */
#include "display/lod/LODMgr.h"

#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "display/effects/EffectMgr.h"
#include "foundation/LogUtils.h"
#include "session/AppSettings.h"
#include "tables/GameDataMgr.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

LODType LevelFor(GameQualitySettings quality) {
    switch (quality) {
        case GameQualitySettings::LOWST_QUALITY:
        case GameQualitySettings::LOW_QUALITY:
            return LODType::LODTYPE_LOW;
        case GameQualitySettings::HIGHT_QUALITY:
            return LODType::LODTYPE_HIGHT;
        default:
            return LODType::LODTYPE_MID;
    }
}

bool IsRedSide(BattleTeamType team) {
    return team == BattleTeamType::RED || team == BattleTeamType::PURPLE ||
           team == BattleTeamType::PINK;
}

/// Returns the relation of a team to the player's own. Only teams of the red side can be friends.
LODTargetType RelationOf(BattleTeamType team) {
    const BattleTeamType ownTeam = BattleCore::GetControlBattleTeamType();
    // The own team is tested first, because on the red side it would also pass the test for
    // friends below.
    if (team == ownTeam) return LODTargetType::LODTARGETTYPE_SELF;
    return IsRedSide(ownTeam) && IsRedSide(team) ? LODTargetType::LODTARGETTYPE_FRIENDD
                                                 : LODTargetType::LODTARGETTYPE_ENEMY;
}

template <class Enum>
constexpr size_t At(Enum value) {
    return static_cast<size_t>(value);
}

}  // namespace

LODMgr::LODMgr()
    : m_CurLODType(LODType::LODTYPE_MID), m_ActorVisableLODType(LODType::LODTYPE_MID) {}

void LODMgr::OnCreate() {
    ins = this;
}

void LODMgr::OnDestory() {
    // The destructor comes here too, and by then another manager may have taken the place, so only
    // the current one clears it.
    if (ins == this) ins = nullptr;
}

void LODMgr::OnInit() {
    m_ActorVisableLODType = static_cast<LODType>(AppSettings::screenPeople);
    ReadFlags();
    ReadLimits();
    for (int level = 0; level < kLevels; ++level)
        m_ResLODSetDescs[level] = RowOf<ResLODSetDescExport>(level);
    // Comes last, so that listeners are told when flags and limits are already filled.
    SyncAppSettings();
}

void LODMgr::ReadFlags() {
    const auto isIn = [](int value, int count) { return value >= 0 && value < count; };
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResLODEffectDescExport>()) {
        const int kind = row->GetEffectType(), by = row->GetCastType(), on = row->GetTargetType();
        // Rows that would fall outside the array are skipped. A combination without a row keeps
        // its initial 0, which hides the effect.
        if (!isIn(kind, kEffectTypes) || !isIn(by, kTargetTypes) || !isIn(on, kTargetTypes))
            continue;
        auto& flags = m_EffectLodFlag[kind][by][on];
        flags[At(LODType::LODTYPE_LOW)] = row->GetLowFlag();
        flags[At(LODType::LODTYPE_MID)] = row->GetMidFlag();
        flags[At(LODType::LODTYPE_HIGHT)] = row->GetHighFlag();
    }
}

void LODMgr::ReadLimits() {
    constexpr int kLowDefault = 10, kDefault = 30;
    for (int kind = 0; kind < kEffectTypes; ++kind) {
        const auto* row = RowOf<ResLODEffectNumDescExport>(kind);
        if (!row)
            LogUtils::LogError("ResLODEffectNumDescisnull:{0}", static_cast<LODEffectType>(kind));
        auto& limits = m_EffectMaxNum[kind];
        // A kind without a row may have 10 live effects at the low level and 30 at the two others.
        limits[At(LODType::LODTYPE_LOW)] = row ? row->GetLowParam() : kLowDefault;
        limits[At(LODType::LODTYPE_MID)] = row ? row->GetMidParam() : kDefault;
        limits[At(LODType::LODTYPE_HIGHT)] = row ? row->GetHighParam() : kDefault;
    }
}

// --- level ---

void LODMgr::SyncAppSettings() {
    SetLOD(LevelFor(AppSettings::gameQuality));
}

void LODMgr::SetLOD(LODType level) {
    m_CurLODType = level;
    LodChanged();
}

void LODMgr::LodChanged() {
    m_LodChanged.Raise(m_CurLODType);
}

// --- visibility and limits ---

bool LODMgr::GetEffectVisable(LODEffectType effectType, BattleActorExport* caster,
                              BattleActorExport* target) const {
    // Effects without a caster, of heroes and of the white team are shown at every level. The
    // table decides only about the rest.
    if (!caster || caster->IsHero() || caster->GetTeamType() == BattleTeamType::WHITE) return true;
    // A missing target counts as the white team, which RelationOf rates as an enemy unless the
    // player is on that team.
    return GetEffectVisable(effectType, RelationOf(caster->GetTeamType()),
                            RelationOf(target ? target->GetTeamType() : BattleTeamType::WHITE));
}

bool LODMgr::GetEffectVisable(LODEffectType effectType, LODTargetType castType,
                              LODTargetType targetType) const {
    return m_EffectLodFlag[At(effectType)][At(castType)][At(targetType)][At(m_CurLODType)] > 0;
}

bool LODMgr::IsEffectAliveMax(LODEffectType type) const {
    // The limit itself already counts as reached: with a limit of 30, 29 live effects give false
    // and 30 give true.
    return EffectMgr::GetRefEffect(type) >= m_EffectMaxNum[At(type)][At(m_CurLODType)];
}

const ResLODSetDescExport* LODMgr::GetCurrentResLODSetDesc() const {
    const size_t level = At(m_ActorVisableLODType);  // the setting may hold any value
    // A negative setting turns into a huge index in the cast, so this one comparison rejects it as
    // well.
    return level < m_ResLODSetDescs.size() ? m_ResLODSetDescs[level] : nullptr;
}
