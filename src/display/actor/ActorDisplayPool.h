#pragma once

#include <string>

#include "display/Names.h"

/// The displays of units, by the path of their template. It lasts as long as one battle is shown.
class ActorDisplayPool {
  public:
    static void Init() { InstantiatePool(); }
    static void InstantiatePool();
    /// Ends all that it ever made, those on the field too.
    static void Uninit();
    static ActorDisplay* GetActorDisplay(const std::string& resName);
    static void FreeActorDisplay(ActorDisplay* display);
    static void PreLoad(const std::string& resNum, int num);
    static int GetFreeResNum(const std::string& res);
};

/// Figures alone, by the path of their template. Ready for use: those of units come with their
/// displays.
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
