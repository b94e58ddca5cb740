#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "tables/lobby/LevelOfDetail.h"

/// Battles for developers: one call leads from any scene into a stage of their choice, and the
/// switches leave out what stands in their way.
class BattleDebug : public engine::Component {
  public:
    /// None outside development.
    static inline engine::Ref<BattleDebug> Ins;
    // What battles do without.
    static inline bool bNoBattle = false;
    static inline bool bNoBattleCore = false;
    static inline bool bCloseEffect = false;
    static inline bool bNoModel = false;  ///< units fight unseen
    static inline bool bNoUseUI = false;  ///< no window opens but the login
    /// How much such a battle shows, whatever the device's settings say.
    static inline auto lodLevel = MobaResDBMeta::LODType::LODTYPE_HIGHT;

    /// A developer has entered a battle here. No versus battle warns him of an idle team any more.
    bool debugMode = false;
    int baseId = 10001001;
    int levelId = 1;
    int heroResId = 10000003;
    int initSkillId = 1101101;
    std::vector<int> chooseSkillIds;
    std::vector<int> gemAttrIds;
    bool showDebugDrawLine = false;

    void Created() override { Ins = this; }

    void EnterBattle();

  private:
    void SetBattleSelectTeamInfos() const;
};
