#pragma once

#include <memory>
#include <vector>

#include "battle/actors/attributes/MobaActorAttr.h"

class MobaSkillAttr;

/// What a unit is good at, and how much better its skills of each kind are.
///
/// The skills' part is large and hardly read by soldiers, so it stands apart from what
/// each frame reads.
class BattleActorAttrMgr {
  public:
    explicit BattleActorAttrMgr(BattleActor* owner);
    ~BattleActorAttrMgr();

    void State(StateVisitor& visit) const;

    void Init();
    void Clear();

    void AttrOpeAdd(ResAttrType type, int value, ATTRADDTYPE calcType);
    void AttrOpeMove(ResAttrType type, int value, ATTRADDTYPE calcType);
    void AttrOpeSet(ResAttrType type, int value, ATTRADDTYPE calcType);
    int GetAttr(ResAttrType type) { return m_MobaActorAttr.GetAttr(type); }
    int GetBaseAttr(ResAttrType type) const;
    /// What is added to the base.
    int GetUpAttr(ResAttrType type);
    int GetAttr_UpAdd(ResAttrType type) const;

    int GetHP() { return m_MobaActorAttr.GetHP(); }
    int GetHPMax() { return m_MobaActorAttr.GetHPMax(); }
    bool IsHPFull() { return GetHP() == GetHPMax(); }
    int GetMoveSpeed();
    int GetBaseMoveSpeed() const;
    int GetRealBaseMoveSpeed() const { return GetBaseMoveSpeed(); }
    int MoveSpeedUtils(int speed) const { return speed; }
    int GetEvasionRate() { return m_MobaActorAttr.GetEvasionRate(); }
    void FillHpMpMax() { m_MobaActorAttr.FillHpMpMax(); }
    void FillHpPrecent(int precent) { m_MobaActorAttr.FillHpPrecent(precent); }
    void FillHpMpPrecent(int precent) { m_MobaActorAttr.FillHpPrecent(precent); }
    void OnRevival(int precent) { m_MobaActorAttr.FillHpPrecent(precent); }
    void OnLevelUp() { m_MobaActorAttr.OnLevelUp(); }
    int GetMP() const { return 0; }
    int GetMPMax() const { return 0; }
    bool IsMPFull() const { return true; }
    int GetHPShield() const { return 0; }
    int GetHPShieldMax() const { return 0; }
    bool IsHPShieldFull() const { return true; }
    bool IsMagicValAttr() const { return false; }

    // --- of all skills of a kind; NONE has none ---
    void AttrOpeAdd(SkillDescType kind, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeMove(SkillDescType kind, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeSet(SkillDescType kind, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    int GetAttr(SkillDescType kind, ResSkillAttrType attr);
    int GetAttr_UpAdd(SkillDescType kind, ResSkillAttrType attr);
    int GetAttr_UpMul(SkillDescType kind, ResSkillAttrType attr);

  private:
    MobaSkillAttr* Of(SkillDescType kind) const;

    MobaActorAttr m_MobaActorAttr;
    std::vector<std::unique_ptr<MobaSkillAttr>> m_MobaSkillAttr;  // by SkillDescType
};

/// What depends on several units, or on their skills as well.
class AttrAuxUtils {
  public:
    /// Of the learned skill and of its kind together.
    static int GetSkillAttr(BattleActor* owner, int skillGroupID, ResSkillAttrType type);
    /// EN_SKILLELE_MAX without such a skill.
    static SkillElementType GetSkillElementType(BattleActor* owner, int skillGroupID);
    /// The damage bonus of an element, or the resistance to it; 0 for those that have none.
    static int GetActorAttrByElement(BattleActor* owner, SkillElementType element, bool bAddEle);
    /// A summoned unit shares its caller's element.
    static void OnMotifySommorAttr(BattleActor* summoned, int callSkillGroupID);
};
