/*
 * Registers the framework's component classes by name and hooks one function into the loop's
 * Answers phase. In that phase, web answers are delivered first, then events, and the current
 * procedure is updated last.
 */
#include "engine/Engine.h"
#include "engine/framework/DialogComponent.h"
#include "engine/framework/EventComponent.h"
#include "engine/framework/LocalizationComponent.h"
#include "engine/framework/PaymentDialog.h"
#include "engine/framework/PrivacyDialog.h"
#include "engine/framework/ProcedureComponent.h"
#include "engine/framework/ResourceComponent.h"
#include "engine/framework/SceneComponent.h"
#include "engine/framework/SettingComponent.h"
#include "engine/framework/SoundComponent.h"
#include "engine/framework/WebRequestComponent.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"

namespace engine {
namespace {

/// Procedures come last, so that all answers and events have arrived when they decide.
void DeliverAnswers() {
    Web::DeliverAnswers();
    // Find() gives null while no such component exists, so a scene without events or procedures
    // just skips that step.
    if (auto* events = FrameworkComponent::Find<EventComponent>()) events->Deliver();
    if (auto* procedures = FrameworkComponent::Find<ProcedureComponent>()) procedures->Update();
}

}  // namespace

void InstallFramework() {
    Classes& classes = Classes::Get();
    classes.Add<DialogComponent>("DialogComponent");
    classes.Add<EventComponent>("EventComponent");
    classes.Add<LocalizationComponent>("LocalizationComponent");
    // Here and on the next line the registered name differs from the class name, PaymentDialog
    // being "PaymentQuestion". A search for the class name alone does not find what refers to that
    // string.
    classes.Add<PaymentDialog>("PaymentQuestion");
    classes.Add<PrivacyDialog>("PrivacyQuestion");
    classes.Add<ProcedureComponent>("ProcedureComponent");
    classes.Add<ResourceComponent>("ResourceComponent");
    classes.Add<SceneComponent>("SceneComponent");
    classes.Add<SettingComponent>("SettingComponent");
    classes.Add<SoundComponent>("SoundComponent");
    classes.Add<WebRequestComponent>("WebRequestComponent");
    Loop::Add(Phase::Answers, &DeliverAnswers);
}

}  // namespace engine
