#include "app/Client.h"

#include "app/Components.h"
#include "app/ExceptionMgr.h"
#include "app/GameEntry.h"
#include "app/LaunchProcedures.h"
#include "display/RegisterDisplayComponents.h"
#include "engine/core/Console.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Scenes.h"
#include "platform/Components.h"
#include "ui/battle/Components.h"
#include "ui/framework/Components.h"
#include "ui/lobby/Components.h"

bool StartClient() {
    engine::Classes& classes = engine::Classes::Get();
    RegisterAppComponents(classes);
    RegisterDisplayComponents(classes);
    RegisterFrameworkComponents(classes);
    RegisterLobbyComponents(classes);
    RegisterBattleUIComponents(classes);
    RegisterPlatformComponents(classes);
    engine::Loop::SetExceptionHandler(&ExceptionMgr::ThrowException);

    std::string error;
    if (!engine::Scenes::FillStartUp("Assets/Res/Scene/start.scene", error)) {
        engine::Console::Error("The client cannot start: {0}", error);
        return false;
    }
    GameEntry::Procedure()->Begin<ProcedureLaunch>();
    return true;
}
