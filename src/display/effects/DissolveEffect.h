#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>

#include "engine/animation/Curve.h"
#include "engine/drawing/Material.h"
#include "engine/objects/Classes.h"

/// Waits, burns what its object shows away, and with `IsReShow` begins again after another wait.
/// Starts anew whenever it is switched on.
class DissolveEffect : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    float DissolveSpeed = 0.3f;  // of the burnt share, a second
    bool IsReShow = false;
    float FirstStayTime = 5, EndStayTime = 5;  // seconds
    std::string DissolveName = "_BurnAmount";
    int StartValue = 0;  // below 1 the burnt share rises from it, otherwise it falls

    void Reset();

    void Enabled() override;
    void Frame() override;

  private:
    enum class DissolveEnum : int32_t { Stay_State = 1, Dissol_State = 2, End_State = 3 };

    void Burn(float seconds);
    void Show();

    DissolveEnum state = DissolveEnum::Stay_State;
    float burnAmount = 0;
    float usingTime = 0;  // waited so far
    std::shared_ptr<engine::Material> dissMaterial;
};

/// Lets it vanish from one end on: the height up to which it has gone follows a curve. All that
/// shares its material vanishes with it.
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
