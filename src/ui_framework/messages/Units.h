/*
 * Ties each battle message about a unit to a distinct number and, through the template arguments,
 * to the types of the values that go with it. The constants are inline, so the files that include
 * the header share one object per message instead of each having its own. Classes are just
 * declared by name, because pointers to them need no definition.
 */
#pragma once

#include "engine_core/Vector.h"
#include "ui_framework/messages/UIMessage.h"

class BattleActorExport;
class BuffExport;
class EffectPlayer;
class MobaSkillExport;

namespace BattleProtocol {
// An enum can be declared without its values because the underlying type is given. It has to stay
// the same type as in the full definition, or the two declarations conflict.
enum class EquipOpType : int32_t;
}

namespace MobaResDBMeta {
enum class BattleTeamType : int32_t;
enum class EquipBarType : int32_t;
}  // namespace MobaResDBMeta

namespace engine {
class Sprite;
}

/// Messages about units in a battle.
namespace UIMsgIDDef {

inline constexpr UIMessage<BuffExport*> ATTLE_ACTOR_BUFF_CHANGE{127};
inline constexpr UIMessage<> ATTLE_ACTOR_SKILL_CHANGE{128};
inline constexpr UIMessage<MobaResDBMeta::EquipBarType, MobaResDBMeta::EquipBarType,
                           BattleProtocol::EquipOpType>
    UI_BAG_UPDATE{134};
// The raw EffectPlayer pointer comes first here and in the update and hide messages below. It owns
// nothing, while the shared pointer keeps the sprite alive.
inline constexpr UIMessage<EffectPlayer*, std::shared_ptr<engine::Sprite>, engine::Vec3,
                           engine::Vec3>
    UI_SkillShowMiniMap{137};
inline constexpr UIMessage<EffectPlayer*, engine::Vec3> UI_SkillUpdateMiniMap{138};
inline constexpr UIMessage<EffectPlayer*> UI_SkillHideMiniMap{139};
inline constexpr UIMessage<BattleActorExport*, bool> UI_BATTLE_ACTOR_REFUGE_CHANGE{159};
inline constexpr UIMessage<BattleActorExport*, bool> BATTLE_ACTOR_DEAD{5003};
inline constexpr UIMessage<MobaResDBMeta::BattleTeamType> BATTLE_HERO_LEVELUP{5006};
inline constexpr UIMessage<MobaResDBMeta::BattleTeamType> BATTLE_HERO_ATTR_CHANGE{5007};
inline constexpr UIMessage<bool, int32_t, int32_t, int32_t, int32_t, bool>
    BATTLE_ACTOR_PROGRESS_SKILL{5008};
inline constexpr UIMessage<int32_t, int32_t, bool> BATTLE_ACTOR_PROGRESS_PICKDROP{5009};
inline constexpr UIMessage<int32_t, int32_t, bool, bool> BATTLE_SKILL_DURATION_CHANGE{5010};
inline constexpr UIMessage<int32_t, int32_t> BATTLE_ACTOR_CAST_SKILL{5011};
inline constexpr UIMessage<MobaSkillExport*> ACTOR_EQUIP_SKILL{5013};
inline constexpr UIMessage<> ON_FRESH_SKILLPASSIVE{5015};
inline constexpr UIMessage<> ON_PLAYER_HERO_HP_CHANGE{5063};
inline constexpr UIMessage<> ON_PLAYER_HERO_DEAD{5064};

}  // namespace UIMsgIDDef
