#pragma once

#include <set>
#include <string>
#include <vector>

#include "battle/Fwd.h"
#include "tables/battle/BattleTypes.h"

struct UIBattleSelectTeamInfo;

/// Collects the assets that the tables name for the battle in UIBattleContext: models, graphs,
/// behaviour trees and sounds of all units, including units that skills and buffs create.
class BattleResCollecter {
  public:
    using Paths = std::vector<std::string>;

    /// Assets of a hero and its wall, or of one kind of unit.
    struct ActorResCollecter {
        BattleActorType actorType = BattleActorType::HERO;
        int iResID = 0;
        int modelSkinID = 0;
        int iAIID = 0;  // behaviour tree
        std::vector<int> skillGroupIdList;
        Paths modelList;  // including its head bars and remains
        Paths iconList;
        Paths actorSkillFlowList;
        Paths actorSoundList;
    };
    /// Assets of one side.
    struct TeamResCollecter {
        bool bControlTeam = false;  // the player's side
        ActorResCollecter heroResCollecter;
        std::vector<ActorResCollecter> actorResCollecter;  // kinds of units, and any further heroes
    };
    /// The collected assets. Each path appears once, in the order of discovery.
    struct CollectResList {
        Paths skillflow;
        Paths effectList;
        Paths soundList;
        Paths modelList;
        Paths sceneResList;
        std::vector<int> allAIIdList;
        Paths allAIPathList;
        std::vector<TeamResCollecter> teamResCollecter;
    };

    CollectResList GetBattleLoadResList();

  private:
    using TeamInfos = std::vector<UIBattleSelectTeamInfo>;

    void CollectTeamResList(const TeamInfos& infos, int count, TeamResCollecter& team);
    void CollectHeroResList(const UIBattleSelectTeamInfo& info, ActorResCollecter& hero);
    void CollectHeroModelRes(const ResSystemHeroSkinDescExport& skin, ActorResCollecter& hero);
    void CollectHeroBaseSkillRes(Paths& flows);
    void CollectHeroGemRes(Paths& flows);
    void CollectHeroSkinSkillRes(const UIBattleSelectTeamInfo& info, Paths& flows);
    void CollectWallSkinSkillRes(const UIBattleSelectTeamInfo& info, ActorResCollecter& hero);
    void CollectDogfaceResList(bool isJustice, TeamResCollecter& team);
    void CollectDogfaceRes(int monsterId, TeamResCollecter& team);
    void CollectDogfaceSkillRes(const ResMobaMonsterDescExport& row, ActorResCollecter& actor);
    void CollectSkill(int id, Paths& flows);
    void CollectSkill(const ResSkillDescExport& row, Paths& flows);
    void CollectSkillPhase(int id, Paths& flows);
    void CollectBuff(int id, Paths& flows);
    void CollectSkillField(int id, Paths& flows);
    void CollectAllResources();
    void CollectResources(const ActorResCollecter& actor);
    void CollectBattleSceneRes();

    CollectResList m_CollectResList;
    TeamResCollecter m_JusticeTeamResCollecter, m_EvilTeamResCollecter;
    // Visited rows: rows may refer to each other in cycles.
    std::set<int> m_Skills, m_SkillPhases, m_Buffs, m_SkillFields, m_Monsters;
};
