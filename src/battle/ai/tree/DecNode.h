#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "battle/ai/tree/BevNodeParams.h"

/// Possible decisions for a group of units.
enum class E_DecisionResult : int {
    e_DR_None = 0,
    e_DR_Idle,
    e_DR_ContendAltar,
    e_DR_ContendAltar_Retreat,
    e_DR_ContendAltar_Capture,
    e_DR_ContendEnergyTower,
    e_DR_ContendEnergyTower_Retreat,
    e_DR_ContendEnergyTower_Capture,
    e_DR_ContendWatchTower,
    e_DR_ContendWatchTower_Retreat,
    e_DR_ContendWatchTower_Capture,
    e_DR_Skirmish,
    e_DR_Skirmish_Attack,
    e_DR_Skirmish_Retreat,
    e_DR_AttackBuiding,
    e_DR_AttackBuilding_Base_NewBee,
    e_DR_AttackBuildingBase_NewBee_Retreat,
    e_DR_AttackBuiding_Base,
    e_DR_AttackBuiding_Base_Retreat,
    e_DR_AttackBuiding_GoldMine,
    e_DR_AttackBuiding_Barracks,
    e_DR_AttackBuiding_Tower,
    e_DR_DefendBuilding,
    e_DR_DefendBuilding_Base,
    e_DR_DefendBuilding_GoldMine,
    e_DR_DefendBuilding_Barracks,
    e_DR_DefendBuilding_Tower,
    e_DR_DefendBuilding_BuildGate,
    e_DR_Ming,
    e_DR_CounterAttack,
    e_DR_CounterAttack_Base,
    e_DR_Harass,
    e_DR_Harass_Fammer,
    e_DR_BuildTowerAroundMine,
    e_DR_AirshipSneakAttack,
    e_DR_FollowPlayer,
    e_DR_PickDropItem,
    e_DR_MF_Attack,
    e_DR_SpringWaterAddBloor,
    e_DR_Gank_Attack,
    e_DR_MinMapEventResponse,
};

/// A node of a decision tree. Its score says how well its decision fits the situation. The game has
/// no decision trees yet, nor any nodes with a decision.
class DecNode {
  public:
    static constexpr size_t kMaxChildren = 20;

    DecNode() = default;
    DecNode(const DecNode&) = delete;
    DecNode& operator=(const DecNode&) = delete;
    virtual ~DecNode() = default;

    virtual void Clear();
    /// Returns the score.
    virtual int _DoCaculate(const BevNodeInputParam& input, BevNodeOutputParam& output);
    virtual E_DecisionResult GetDecisionResult() { return E_DecisionResult::e_DR_None; }

    /// Ignores children after the 20th.
    void AddChildNode(std::unique_ptr<DecNode> child);
    void SetDebugName(std::string name) { mz_DebugName = std::move(name); }
    const std::string& GetDebugName() const { return mz_DebugName; }
    /// The chosen node at or below this one.
    DecNode* GetActiveNode() const { return m_ActiveNode; }
    DecNode* GetLastActiveNode() const { return m_LastActiveNode; }
    /// For this node and its ancestors.
    void SetActiveNode(DecNode* node);

  protected:
    std::vector<std::unique_ptr<DecNode>> m_ChildNodeList;

  private:
    DecNode* m_ParentNode = nullptr;
    DecNode* m_ActiveNode = nullptr;
    DecNode* m_LastActiveNode = nullptr;
    std::string mz_DebugName = "Empty";
};

/// Takes the decision of the child with the highest score; the first of several. None when all
/// scores are below 0.
class DecNodePrioritySelector : public DecNode {
  public:
    void Clear() override;
    int _DoCaculate(const BevNodeInputParam& input, BevNodeOutputParam& output) override;
    E_DecisionResult GetDecisionResult() override;

  private:
    std::array<int, kMaxChildren> m_Socre{};  ///< 0 where there is no child
    size_t m_CurrentSelectIndex = kMaxChildren;
};
