#pragma once

#include "app/battle/GameSceneBattleEnter.h"
#include "battle/Fwd.h"
#include "engine/objects/Ref.h"

struct UIBattleSelectTeamInfo;

/// A stage that the player started from the lobby.
class GameScenePvcBattleEnter : public GameSceneBattleEnter {
  public:
    void Created() override;
    void OnSceneLoadFinished() override;
    void Destroyed() override;

  protected:
    /// Fills the parameters that the battle is created from.
    virtual void SetBattleParams(BattleCreateParams& params) const;
    virtual void SetTeam(BattleTeamCreateParams& team, const UIBattleSelectTeamInfo& player) const;
    void SetTeams(BattleCreateParams& params) const;
    void OnLoadBattleScene() override;
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;
    void CreateBattleCore();
    /// Creates the battle, or stores the name of missing required data in m_Missing.
    void CreateBattle();

  private:
    void SetTeamsOf(BattleCreateParams& params, LegionType legionType, int playerCnt,
                    const std::vector<UIBattleSelectTeamInfo>& players) const;
    void SetControlBattleTeam() const;
    void AskToRetry() const;

    std::string m_Missing;
};

/// A battle that a developer starts, with only the parts that the test needs.
class GameScenePvcTestBattleEnter : public GameScenePvcBattleEnter {
  public:
    void Created() override;

  protected:
    void SetBattleParams(BattleCreateParams& params) const override;
    void OnLoadBattleScene() override;
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;
};

/// A scripted battle. It has neither waves nor a wall, so it is lost as soon as any unit
/// dies.
class GameSceneGuidePvcBattleEnter : public GameScenePvcBattleEnter {
  public:
    void Created() override;
    void LateFrame() override;

  protected:
    void SetBattleParams(BattleCreateParams& params) const override;
    void SetTeam(BattleTeamCreateParams& team, const UIBattleSelectTeamInfo& player) const override;
    void OnLoadBattleScene() override;
    std::unique_ptr<BattleSceneDisplay> MakeDisplay() const override;

  private:
    engine::Ref<engine::Object> guideEffect;  // parent of the script's effects
    bool m_bLoadingUIClosed = false;
};
