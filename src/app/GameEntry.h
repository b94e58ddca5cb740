#pragma once

#include "engine/objects/Ref.h"

namespace engine {
class DialogComponent;
class EventComponent;
class LocalizationComponent;
class ProcedureComponent;
class ResourceComponent;
class SceneComponent;
class SettingComponent;
class SoundComponent;
class WebRequestComponent;
}  // namespace engine
class BuiltinDataComponent;
class UIVersionCheckComponent;

/// The services of the application framework, which live in the start-up scene. Using a missing
/// service throws, which ends the current callback:
///
///     GameEntry::Resource()->LoadAsset(path, ...);
class GameEntry {
  public:
    static engine::Ref<engine::DialogComponent> Dialog();
    static engine::Ref<engine::EventComponent> Event();
    static engine::Ref<engine::LocalizationComponent> Localization();
    static engine::Ref<engine::ProcedureComponent> Procedure();
    static engine::Ref<engine::ResourceComponent> Resource();
    static engine::Ref<engine::SceneComponent> Scene();
    static engine::Ref<engine::SettingComponent> Setting();
    static engine::Ref<engine::SoundComponent> Sound();
    static engine::Ref<engine::WebRequestComponent> WebRequest();

    static engine::Ref<BuiltinDataComponent> BuiltinData();
    static engine::Ref<UIVersionCheckComponent> UIVersionCheck();
};
