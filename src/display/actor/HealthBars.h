#pragma once

#include "display/actor/ActorHeadDisplay.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

/// The health bar of the wall: along its lower edge, as wide as the screen, with a number.
class HPMyTeam_Wall : public ActorHeadDisplay {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(BattleActorExport* actor, ActorDisplay* actorDisplay) override;
    void SetHP(int cur, int max, int shieldProtectNum, int magicShieldProtectNum,
               int grid) override;
    void Created() override;
    void Destroyed() override;

  private:
    void FitToScreen();
    void OnScreenChanged();

    engine::Ref<engine::Image> m_ImgHp, m_ImgShield;
    engine::Ref<engine::Text> m_TxtHpNum;
    float m_hpBarTotleLen = 0;
    /// Left and right ends as in the template, for a screen that is 750 wide.
    float m_Left = 0, m_Right = 0;
};

/// The bar over elites and bosses.
class HPWhite_MonsterBoss : public ActorHeadDisplay {
  public:
    static void Describe(engine::Fields& f);

    void OnInit(BattleActorExport* actor, ActorDisplay* actorDisplay) override;
    void SetHP(int cur, int max, int shieldProtectNum, int magicShieldProtectNum,
               int grid) override;
    int GetOneBlockHPNum(int /*maxValue*/) const override { return 3000; }
    void Created() override;

  private:
    engine::Ref<engine::Image> m_ImgHp;
};
