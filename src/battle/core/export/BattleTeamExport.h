#pragma once

#include <array>

#include "battle/Names.h"

/// How screens see a team. The team tells it who comes, who goes and who changes his group, so the
/// lists are live: the dead are in them until the team removes them.
class BattleTeamExport {
  public:
    static constexpr int kActorTypes = 28;
    static constexpr int kGroups = 3;

    void OnInit(BattleTeam* team) { m_Team = team; }
    void OnUnInit();

    void AddMember(const BattleActor* actor);
    void RemoveActor(const BattleActor* actor);
    void OnJoinActorToTeamGroup(BattleTeamGroupType type, const BattleActor* actor);
    void OnSwitchMemberTeamGroup(BattleTeamGroupType fromType, BattleTeamGroupType toType,
                                 const BattleActor* actor);

    BattleTeam* GetOwner() const { return m_Team; }
    BattleTeamType GetBattleTeamType() const;
    LegionType GetLegionType() const;
    BattleActorExport* GetControlHero() const;  ///< none when there is no hero
    int GetGold() const;                        ///< whole gold
    /// Nothing in networked play, replays included, where gold comes by the battle's own rules.
    void AddGold(int goldNum);
    const TList<BattleActorExport*>& GetAcotrList() const { return m_BattleActorList; }
    const TList<BattleActorExport*>& GetMember(BattleActorType type) const;
    const TList<BattleActorExport*>& GetMember(BattleTeamGroupType type) const;

  private:
    TList<BattleActorExport*>& TypeList(const BattleActor* actor);

    BattleTeam* m_Team = nullptr;
    TList<BattleActorExport*> m_BattleActorList;
    std::array<TList<BattleActorExport*>, kActorTypes> m_BattleActorTypeList;
    std::array<TList<BattleActorExport*>, kGroups> m_BattleActorTeamGroupList;
};

/// How screens see one of its groups.
class BattleTeamGroupExport {
  public:
    void OnInit(BattleTeamGroup* teamGroup) { m_Owner = teamGroup; }
    void OnUnInit() { m_Owner = nullptr; }
    BattleTeamGroup* GetOwner() const { return m_Owner; }

  private:
    BattleTeamGroup* m_Owner = nullptr;
};

/// How screens see its buffs.
class BattleTeamBuffStorageExport {
  public:
    void OnInit(BattleTeam* battleTeam, BattleTeamBuffStorage* storage) {
        m_BattleTeam = battleTeam;
        m_Storage = storage;
    }
    void OnUnInit() { OnInit(nullptr, nullptr); }
    BattleTeam* GetBattleTeam() const { return m_BattleTeam; }
    BattleTeamBuffStorage* GetStorage() const { return m_Storage; }

  private:
    BattleTeam* m_BattleTeam = nullptr;
    BattleTeamBuffStorage* m_Storage = nullptr;
};
