/*
 * Looks up the node parameters in the owner's AI system on each call, so owner must be set first.
 */
#include "battle/ai/tree/BevNodeParams.h"

#include "battle/actors/BattleActor.h"
#include "battle/ai/ActorAISystem.h"

AINodeInputParam* BevNodeInputParam::GetAINodeInputParam() const {
    return owner->GetAISystem()->GetAINodeInputParam();
}

AINodeOutputParam* BevNodeInputParam::GetAINodeOutputParam() const {
    return owner->GetAISystem()->GetAINodeOutputParam();
}
