# Sources that run in every frame, for hundreds of units and casts, are compiled as two joined
# pieces. That makes frames faster: small functions of units are defined in sources, as the battle's
# headers do not include those of table rows, and the compiler can only inline them within a piece.
# Two sources of a piece must not define different helpers of the same name.
set(units
  actors/BattleActor.cpp
  actors/BattleActorAuxSystem.cpp
  actors/BattleActorCarrier.cpp
  actors/BattleActorCombat.cpp
  actors/BattleActorEvents.cpp
  actors/BattleActorMove.cpp
  actors/BattleActorResData.cpp
  actors/BattleActorSummonedAttr.cpp
  actors/BattleActorUtils.cpp
  actors/attributes/BattleActorAttrMgr.cpp
  actors/orders/BattleActorEventMgr.cpp
  actors/states/ActorBehaviorMgr.cpp
  ai/ActorAISkillFilter.cpp
  ai/ActorAISystem.cpp
  ai/ActorAIUtils.cpp
  ai/ActorAIVision.cpp
  ai/nodes/AIContext.cpp
  ai/nodes/Action.cpp
  ai/nodes/SoldierConditions.cpp
  ai/tree/BevComposites.cpp
  ai/tree/BevNode.cpp
  ai/tree/BevNodePrecondition.cpp
  core/BattleUtils.cpp
  skills/buffs/ActorBuffMgr.cpp
  skills/buffs/BuffFlags.cpp
  skills/casts/BattleActorSkillMgr.cpp
  skills/casts/MobaSkill.cpp
  skills/casts/MobaSkillData.cpp
)
set(casts
  skills/casts/SkillDataCopy.cpp
  skills/casts/SkillMgr.cpp
  skills/casts/SkillRuntime.cpp
  skills/damage/ActorHealth.cpp
  skills/damage/DamageCalculator.cpp
  skills/damage/DamageCoef.cpp
  skills/damage/DamageFormula.cpp
  skills/flow/BaseNode.cpp
  skills/flow/BattleObjectPoolMgr.cpp
  skills/flow/FlowVariables.cpp
  skills/flow/NodeTemplate.cpp
  skills/flow/RuntimeFlow.cpp
  skills/flow/SkillRunTimeFlow.cpp
  skills/nodes/AttackNode.cpp
  skills/nodes/HitNode.cpp
  skills/nodes/NodeUtils.cpp
  skills/perks/BattleEffect.cpp
  skills/phases/SkillDamagePhaseMgr.cpp
  skills/phases/SkillUtils.cpp
)
foreach(piece units casts)
  list(TRANSFORM ${piece} PREPEND ${CMAKE_SOURCE_DIR}/src/battle/)
  foreach(source ${${piece}})
    if(NOT EXISTS ${source})
      message(FATAL_ERROR "There is no ${source}. If it was renamed, change this list, too: otherwise battles run slower.")
    endif()
  endforeach()
  set_source_files_properties(${${piece}} PROPERTIES UNITY_GROUP ${piece})
endforeach()

# The other sources that do not include BattleActor.h get pieces of their own, so that changes to
# that header do not recompile them.
file(GLOB_RECURSE others CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/battle/*.cpp)
list(REMOVE_ITEM others ${units} ${casts})
foreach(source ${others})
  file(STRINGS ${source} includes_units REGEX "^#include \"battle/actors/(BattleActor\\.h|kinds/)")
  if(NOT includes_units)
    list(APPEND without_units ${source})
  endif()
endforeach()
list(REMOVE_ITEM others ${without_units})
tidewall_join_sources(battle "${others}")
tidewall_join_sources(battle "${without_units}" _without_units)
