/*
 * Declares the registration functions of the lobby, one for the folder and one for each subfolder.
 * Callers from outside need only RegisterLobbyComponents(), which passes its argument on to the
 * others.
 */
#pragma once

namespace engine {
// Enough for the references below, so that including this header doesn't pull in the engine's.
class Classes;
}

/// Registers the components of this folder, so that templates can name them.
void RegisterLobbyComponents(engine::Classes& classes);
// Called by RegisterLobbyComponents(), one for each subfolder.
void RegisterBookScreens(engine::Classes& classes);
void RegisterCastleScreens(engine::Classes& classes);
void RegisterCollectionScreens(engine::Classes& classes);
void RegisterDeveloperScreens(engine::Classes& classes);
void RegisterEventScreens(engine::Classes& classes);
void RegisterLetterScreens(engine::Classes& classes);
void RegisterNoticeScreens(engine::Classes& classes);
void RegisterPaymentScreens(engine::Classes& classes);
void RegisterProfileScreens(engine::Classes& classes);
void RegisterRankScreens(engine::Classes& classes);
void RegisterShopScreens(engine::Classes& classes);
void RegisterEquipScreens(engine::Classes& classes);
void RegisterSkillScreens(engine::Classes& classes);
void RegisterStageScreens(engine::Classes& classes);
void RegisterTaskScreens(engine::Classes& classes);
void RegisterWheelScreens(engine::Classes& classes);
