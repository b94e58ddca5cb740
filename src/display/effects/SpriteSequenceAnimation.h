#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Classes.h"

/// One clip of a SpriteSequenceAnimation. Its name is that of its object.
class SpriteSequenceAction : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    std::vector<std::shared_ptr<engine::Sprite>> frames;
    float framesPerSecond = 10;
    float playbackSpeed = 1;
    bool isLoop = false;

    const std::string& GetActionName() const;
};

/// Plays sequences of sprites on the sprite renderer of its object. While disabled, it keeps
/// showing the current sprite.
class SpriteSequenceAnimation : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    std::vector<engine::Ref<SpriteSequenceAction>> m_Actions;
    engine::Ref<SpriteSequenceAction> m_Action;  // the current one
    float playSpeed = 1;                         // for all actions; 0 stops

    /// Shows the first sprite of an action at once, and plays the rest. Ignores unknown names.
    void Play(std::string_view actionName);
    bool IsContainAni(std::string_view actionName) const { return Find(actionName); }
    /// True when the last sprite of an action that does not loop is showing.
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
    size_t currentFrameIndex = 0;  // of the next sprite
    float timeBetweenFrames = 0;   // seconds until it is shown
    bool isPaused = false;
    bool m_bPlayFinish = false;
};
