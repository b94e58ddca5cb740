#pragma once

#include <string>

#include "display/Fwd.h"

/// Pools unit displays by the path of their template, for the duration of one battle.
class ActorDisplayPool {
  public:
    static void Init() { InstantiatePool(); }
    static void InstantiatePool();
    /// Destroys all displays, including those in use.
    static void Uninit();
    static ActorDisplay* GetActorDisplay(const std::string& resName);
    static void FreeActorDisplay(ActorDisplay* display);
    static void PreLoad(const std::string& resNum, int num);
    static int GetFreeResNum(const std::string& res);
};

/// Pools figures by the path of their template. Not used by the game yet: the figures of units come
/// with their displays.
class ActorDisplayUnitPool {
  public:
    static void Init() { InstantiatePool(); }
    static void InstantiatePool();
    static void Uninit();
    static ActorDisplayUnit* GetActorDisplay(const std::string& resName);
    static void FreeActorDisplay(ActorDisplayUnit* display);
    static void PreLoad(const std::string& resName, int num);
    static int GetFreeResNum(const std::string& resName);
};
