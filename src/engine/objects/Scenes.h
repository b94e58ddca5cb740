#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine_core/Callback.h"

namespace engine {

class Object;

class Scene {
  public:
    const std::string& Path() const { return m_Path; }
    const std::vector<Object*>& Roots() const { return m_Roots; }

  private:
    friend class Scenes;
    friend class Object;
    std::string m_Path;
    std::vector<Object*> m_Roots;
};

/// The loaded scenes. The start-up scene always exists, and is not part of Loaded().
class Scenes {
  public:
    /// Creates the objects of a scene file (".scene"). Calls `loaded` one frame later, after their
    /// FirstFrame, or `failed` with the reason when the scene cannot be loaded.
    static void Load(std::string_view path, Callback<void()> loaded,
                     Callback<void(const std::string&)> failed = {});
    /// Takes effect at the end of the frame.
    static void Unload(std::string_view path, Callback<void()> unloaded = {});
    static const std::vector<Scene*>& Loaded();
    static Scene* Newest();  // the start-up scene when no other is loaded
    static Scene* StartUpScene();
    /// Adds the objects of a scene file to the start-up scene, at once. False, with the reason in
    /// `error`, when the file is missing or damaged.
    static bool LoadIntoStartUp(std::string_view path, std::string& error);

  private:
    friend class Loop;
    static void DeliverAnswers();  // opens scenes and calls callbacks, at the start of a frame
    static void EndFrame();        // unloads
    static void Reset();
    static bool Open(const std::string& path, const Callback<void(const std::string&)>& failed);
    static void Close(Scene* scene);
    static void DestroyRoots(Scene& scene);
    static bool LoadInto(Scene& scene, std::string_view path, std::string& error);
};

}  // namespace engine
