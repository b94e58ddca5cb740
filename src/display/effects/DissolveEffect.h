#pragma once

// Not used by the game yet.

#include <string>

#include "engine/animation/Curve.h"
#include "engine/drawing/Material.h"
#include "engine/objects/Classes.h"

/// Dissolves its object after a delay, and with `IsReShow` starts over after another delay.
/// Restarts whenever it is enabled.
class DissolveEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    float DissolveSpeed = 0.3f;  // dissolved share per second
    bool IsReShow = false;
    float FirstStayTime = 5, EndStayTime = 5;  // seconds
    std::string DissolveName = "_BurnAmount";
    int StartValue = 0;  // below 1 the object dissolves, otherwise it reappears

    void Reset();

    void Enabled() override;
    void Frame() override;

  private:
    enum class DissolveEnum : int32_t { Stay_State = 1, Dissol_State = 2, End_State = 3 };

    void Burn(float seconds);
    void Show();

    DissolveEnum state = DissolveEnum::Stay_State;
    float burnAmount = 0;
    float usingTime = 0;  // seconds waited so far
    std::shared_ptr<engine::Material> dissMaterial;
};

/// Dissolves its object from one end to the other: the dissolved height follows a curve. Affects
/// everything that shares the object's material.
class DissolveHeightEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    engine::Curve m_passoffCurve;
    float m_delayTime = 0;  // seconds

    void Enabled() override;
    void Frame() override;

  private:
    double m_starTime = 0;
    std::shared_ptr<engine::Material> dissMaterial;
};
