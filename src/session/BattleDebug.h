#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "tables/Ids.h"
#include "tables/lobby/LevelOfDetail.h"

/// Starts any stage from any scene, for developers. Its switches turn off parts of a battle.
class BattleDebug : public engine::Component {
  public:
    /// Null outside development.
    static inline engine::Ref<BattleDebug> Ins;
    // Parts of battles to leave out.
    static inline bool bNoBattle = false;
    static inline bool bNoBattleCore = false;
    static inline bool bCloseEffect = false;
    static inline bool bNoModel = false;  ///< units are invisible
    static inline bool bNoUseUI = false;  ///< no windows except the login
    /// The level of detail for battles that developers start, whatever the device's settings say.
    static inline auto lodLevel = MobaResDBMeta::LODType::LODTYPE_HIGHT;

    /// True once a developer has started a battle here. Turns off the warning about an idle team in
    /// player-versus-player battles.
    bool debugMode = false;
    int baseId = Ids::Units::SeaWall;
    int levelId = 1;
    int heroResId = Ids::Units::Keeper;
    int initSkillId = 1101101;
    std::vector<int> chooseSkillIds;
    std::vector<int> gemAttrIds;
    bool showDebugDrawLine = false;

    void Created() override { Ins = this; }

    void EnterBattle();

  private:
    void SetBattleSelectTeamInfos() const;
};
