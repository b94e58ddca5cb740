#pragma once

#include <set>
#include <string>
#include <vector>

#include "battle/Names.h"
#include "tables/battle/BattleTypes.h"

struct UIBattleSelectTeamInfo;

/// What the tables name for the battle of UIBattleContext: models, graphs, minds and sounds of all
/// who fight in it, with the skills they bring along and the units and buffs that come of these.
class BattleResCollecter {
  public:
    using Paths = std::vector<std::string>;

    /// A hero with his wall, or one kind of unit.
    struct ActorResCollecter {
        BattleActorType actorType = BattleActorType::HERO;
        int iResID = 0;
        int modelSkinID = 0;
        int iAIID = 0;  // behaviour tree
        std::vector<int> skillGroupIdList;
        Paths modelList;  // also its head bars and what is left of it
        Paths iconList;
        Paths actorSkillFlowList;
        Paths actorSoundList;
    };
    /// A side.
    struct TeamResCollecter {
        bool bControlTeam = false;  // the player's
        ActorResCollecter heroResCollecter;
        std::vector<ActorResCollecter> actorResCollecter;  // kinds of units, and further heroes
    };
    /// Each path once, in the order in which they were found.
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
    // Rows may name each other in circles.
    std::set<int> m_Skills, m_SkillPhases, m_Buffs, m_SkillFields, m_Monsters;
};
