#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Classes.h"

/// One of the things that a SpriteSequenceAnimation can show. Its name is that of its object.
class SpriteSequenceAction : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    std::vector<std::shared_ptr<engine::Sprite>> frames;
    float framesPerSecond = 10;
    float playbackSpeed = 1;
    bool isLoop = false;

    const std::string& GetActionName() const;
};

/// A figure that is drawn picture by picture, on the sprite renderer of its object. While it is
/// switched off, the present picture stays.
class SpriteSequenceAnimation : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    std::vector<engine::Ref<SpriteSequenceAction>> m_Actions;
    engine::Ref<SpriteSequenceAction> m_Action;  // the present one
    float playSpeed = 1;                         // of all actions; 0 stands still

    /// From its first picture, which is shown at once. Nothing happens when there is none of that
    /// name.
    void Play(std::string_view actionName);
    bool IsContainAni(std::string_view actionName) const { return Find(actionName); }
    /// Played once, and its last picture is shown.
    bool IsFinish() const { return m_bPlayFinish; }
    void Pause() { isPaused = true; }
    void Resume() { isPaused = false; }
    void SetOrderLayer(int layer);
    engine::SpriteRenderer* GetSpriteRenderer() const;
    const std::string& GetCurActionName() const { return m_CurActionName; }

    void Frame() override;

  private:
    SpriteSequenceAction* Find(std::string_view actionName) const;
    float SecondsPerFrame() const;

    std::string m_CurActionName;
    size_t currentFrameIndex = 0;  // of the next picture
    float timeBetweenFrames = 0;   // until it is shown, seconds
    bool isPaused = false;
    bool m_bPlayFinish = false;
};
