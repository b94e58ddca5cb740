/*
 * Turns a unit and the name of a bind point into a place where a skill effect can be shown. The
 * GetPosRot overloads find the unit's display, ask it for the anchor and read position and
 * rotation from that. GetFirstPosRot and GetSecondPosRot feed node data through Find into the
 * first overload and return the outcome as one struct. GetNodeEffectInfo instead describes the
 * anchor by unit id and name, without working out a position.
 */
#include "display/effects/RunTimeFlowDisplayUtils.h"

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "engine/objects/Object.h"

using engine::Rotation;
using engine::Vec3;

bool RunTimeFlowDisplayUtils::GetPosRot(BattleActorExport* actorExport,
                                        const std::string& graphicObjParent,
                                        const std::string& graphicObjVirtualParent,
                                        const std::string& bindPointName, Vec3 posOffset,
                                        Vec3& newPos, Rotation& newRot, engine::Object*& outParent,
                                        ActorDisplayEffect*& actorDisplayEffect) {
    // Clears all outputs first, so that a caller never sees values of an earlier query after a
    // failure.
    newPos = {};
    newRot = {};
    outParent = nullptr;
    actorDisplayEffect = nullptr;
    // The two parent strings are only tested for being empty; the anchor itself is found through
    // bindPointName.
    if (graphicObjParent.empty() && graphicObjVirtualParent.empty()) return false;
    const ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(actorExport);
    if (!display) return false;
    engine::Object* anchor = display->GetAnchor(bindPointName);
    // The offset is in the anchor's own space, so it turns with the anchor.
    newPos = anchor->PointToWorld(posOffset);
    newRot = anchor->WorldRotation();
    actorDisplayEffect = display->GetActorDisplayEffect();
    // A virtual parent alone gives the position but no object to follow. If both are given, the
    // real parent decides.
    if (!graphicObjParent.empty()) outParent = anchor;
    return true;
}

// Takes a display directly and has no offset. Unlike the overload above, it hands out the display
// effect only when attaching; otherwise actorDisplayEffect stays null even though the result is
// true.
bool RunTimeFlowDisplayUtils::GetPosRot(ActorDisplay* actorDisplay, bool isAttach,
                                        const std::string& bindPointName, Vec3& newPos,
                                        Rotation& newRot, engine::Object*& outParent,
                                        ActorDisplayEffect*& actorDisplayEffect) {
    newPos = {};
    newRot = {};
    outParent = nullptr;
    actorDisplayEffect = nullptr;
    if (!actorDisplay) return false;
    engine::Object* anchor = actorDisplay->GetAnchor(bindPointName);
    newPos = anchor->Position();
    newRot = anchor->WorldRotation();
    if (!isAttach) return true;
    outParent = anchor;
    actorDisplayEffect = actorDisplay->GetActorDisplayEffect();
    return true;
}

static POS_ROT_INFO Find(BattleActorExport* actor, const std::string& parent,
                         const std::string& virtualParent, const std::string& bindPoint,
                         Vec3 offset) {
    POS_ROT_INFO info;
    // GetPosRot writes to a raw pointer, while info.parent is a Ref, so the result passes through
    // this local.
    engine::Object* outParent = nullptr;
    info.queryResult =
        RunTimeFlowDisplayUtils::GetPosRot(actor, parent, virtualParent, bindPoint, offset,
                                           info.pos, info.rot, outParent, info.actorDisplayEffect);
    info.parent = outParent;
    return info;
}

POS_ROT_INFO RunTimeFlowDisplayUtils::GetFirstPosRot(const OnePointNodeInfo& nodeInfo) {
    return Find(nodeInfo.actorExport, nodeInfo.graphicObjParent, nodeInfo.graphicObjVirtualParent,
                nodeInfo.bindPointName, nodeInfo.posOffset);
}

// Reads the parents and bind point of the far end, but the same actorExport and posOffset fields
// as the node's other data.
POS_ROT_INFO RunTimeFlowDisplayUtils::GetSecondPosRot(const TwoPointNodeInfo& nodeInfo) {
    return Find(nodeInfo.actorExport, nodeInfo.graphicObjParentTo,
                nodeInfo.graphicObjVirtualParentTo, nodeInfo.bindPointNameTo, nodeInfo.posOffset);
}

bool RunTimeFlowDisplayUtils::GetNodeEffectInfo(const OnePointNodeInfo& nodeInfo,
                                                SkillNodeEffectInfo& effectInfo) {
    effectInfo = {};
    // True only when no real parent is given, so a real parent wins over a virtual one.
    effectInfo.bVirtualParent = nodeInfo.graphicObjParent.empty();
    if (effectInfo.bVirtualParent && nodeInfo.graphicObjVirtualParent.empty()) return false;
    if (!ActorDisplayMgr::GetActorDisplay(nodeInfo.actorExport)) return false;
    effectInfo.actorDisplayId = nodeInfo.actorExport->GetActorDisplayObjID();
    effectInfo.anchor = nodeInfo.bindPointName;
    // Drops the height: an offset of (1, 2, 3) is passed on as (1, 0, 3).
    effectInfo.posOffset = {nodeInfo.posOffset.x, 0, nodeInfo.posOffset.z};
    // Set last, so each early return above leaves queryResult false.
    return effectInfo.queryResult = true;
}
