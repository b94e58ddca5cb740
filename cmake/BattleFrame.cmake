# What each frame runs for hundreds of units and casts is compiled in two pieces. Headers of the
# battle read no rows, so short answers about a unit lie in sources, and the compiler can put them
# in the place of a call only where it sees them: that spares a fifth of a frame. It is also built
# faster. Two sources of a piece must not give one name to different helpers. One that is renamed
# must be renamed here, too, or it is compiled by itself again.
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
  ai/nodes/Action.cpp
  ai/nodes/Mind.cpp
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
  set_source_files_properties(${${piece}} PROPERTIES UNITY_GROUP ${piece})
endforeach()
set_target_properties(battle PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)

# The others are compiled by folder, about ten at a time: most of what the compiler does for one of
# them is to read the headers that all of them need. The name of a file says which piece it is in, so
# that a new one seldom moves others. Those that do not include BattleActor.h are in pieces of their
# own, which a change there leaves alone. Minds have a condition and a deed of the same name for many
# things, and so are left out.
house_sources(others battle battle/ai/nodes)
list(REMOVE_ITEM others ${units} ${casts})
set(folders)
foreach(source ${others})
  cmake_path(GET source PARENT_PATH folder)
  string(REPLACE ${CMAKE_SOURCE_DIR}/src/battle "" folder "${folder}")
  file(STRINGS ${source} reads_units REGEX "^#include \"battle/actors/(BattleActor\\.h|kinds/)")
  if(NOT reads_units)
    string(REGEX REPLACE "(.)/.*" "\\1_without_units" folder "${folder}/")
  endif()
  string(MAKE_C_IDENTIFIER "battle${folder}" folder)
  list(APPEND folders ${folder})
  list(APPEND in_${folder} ${source})
endforeach()
list(REMOVE_DUPLICATES folders)
foreach(folder ${folders})
  list(LENGTH in_${folder} count)
  math(EXPR pieces "${count} / 10 + 1")
  foreach(source ${in_${folder}})
    cmake_path(GET source FILENAME name)
    string(MD5 hash ${name})
    string(SUBSTRING ${hash} 0 4 digits)
    math(EXPR piece "0x${digits} % ${pieces}")
    set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${folder}_${piece})
  endforeach()
endforeach()
