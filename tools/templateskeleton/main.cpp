// Writes a template that holds everything the Bind() table of a window or widget names:
//
//     templateskeleton UIMailTips >content/Assets/Res/UI/Prefab/UIMailTips.prefab

#include <iostream>
#include <memory>
#include <vector>

#include "Arguments.h"
#include "app/Components.h"
#include "engine/Engine.h"
#include "ui/battle/Components.h"
#include "ui/lobby/Components.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIBinder.h"

namespace {

constexpr char kHelp[] = "templateskeleton CLASS >template\n";

}  // namespace

int main(int count, char** arguments) {
    if (PrintHelpIfAsked(count, arguments, kHelp)) return 0;
    if (count != 2 || *arguments[1] == '-') {
        std::cerr << kHelp;
        return 2;
    }
    // The engine starts without a screen, and the classes are registered before the lookup below,
    // which finds only registered ones.
    engine::Start({.headless = true});
    engine::Classes& classes = engine::Classes::Get();
    RegisterAppComponents(classes);
    RegisterFrameworkComponents(classes);
    RegisterLobbyComponents(classes);
    RegisterBattleUIComponents(classes);

    const engine::ClassInfo* info = classes.Find(arguments[1]);
    // Owns the new object until main ends. It is null if the name is unknown or its class has no
    // function to make one; the cast below turns both cases, and components that are not a UIBase,
    // into the same error.
    const std::unique_ptr<engine::Component> component(info && info->make ? info->make() : nullptr);
    auto* screen = dynamic_cast<UIBase*>(component.get());
    if (!screen) {
        std::cerr << "Unknown window or widget: " << arguments[1]
                  << ". It must be listed in the Components.cpp of its folder, and compiled.\n";
        return 1;
    }
    // Bind() names its nodes to the binder, which collects them here, so the skeleton needs no
    // existing template.
    std::vector<engine::TemplateBinding> bindings;
    UIBinder binder(*screen, bindings);
    screen->Bind(binder);
    std::cout << engine::TemplateSkeleton(info->name, bindings);
}
