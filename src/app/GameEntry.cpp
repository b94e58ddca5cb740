/*
 * Finds the framework's services by type, so that callers need not hold pointers to them. Each
 * accessor asks FrameworkComponent::Find() anew and keeps nothing here, so no result is remembered
 * from one call to the next. GameEntry.h only declares the service classes, while the full
 * definitions are included here; a caller that uses a returned service needs that service's own
 * header too.
 */
#include "app/GameEntry.h"

#include "app/BuiltinDataComponent.h"
#include "engine/framework/DialogComponent.h"
#include "engine/framework/EventComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/ProcedureComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/framework/SceneComponent.h"
#include "engine/framework/SettingComponent.h"
#include "engine/framework/SoundComponent.h"
#include "engine/framework/WebRequestComponent.h"
#include "ui/lobby/UIVersionCheckComponent.h"

using namespace engine;

Ref<DialogComponent> GameEntry::Dialog() {
    return FrameworkComponent::Find<DialogComponent>();
}
Ref<EventComponent> GameEntry::Event() {
    return FrameworkComponent::Find<EventComponent>();
}
Ref<LocalizationComponent> GameEntry::Localization() {
    return FrameworkComponent::Find<LocalizationComponent>();
}
Ref<ProcedureComponent> GameEntry::Procedure() {
    return FrameworkComponent::Find<ProcedureComponent>();
}
Ref<ResourceComponent> GameEntry::Resource() {
    return FrameworkComponent::Find<ResourceComponent>();
}
Ref<SceneComponent> GameEntry::Scene() {
    return FrameworkComponent::Find<SceneComponent>();
}
Ref<SettingComponent> GameEntry::Setting() {
    return FrameworkComponent::Find<SettingComponent>();
}
Ref<SoundComponent> GameEntry::Sound() {
    return FrameworkComponent::Find<SoundComponent>();
}
Ref<WebRequestComponent> GameEntry::WebRequest() {
    return FrameworkComponent::Find<WebRequestComponent>();
}
// The client's own two services are found in the same way as the engine's.
Ref<BuiltinDataComponent> GameEntry::BuiltinData() {
    return FrameworkComponent::Find<BuiltinDataComponent>();
}
Ref<UIVersionCheckComponent> GameEntry::UIVersionCheck() {
    return FrameworkComponent::Find<UIVersionCheckComponent>();
}
