#pragma once

#include <memory>
#include <vector>

#include "battle/actors/attributes/MobaActorAttr.h"

class MobaSkillAttr;

/// The attributes of a unit, and its bonuses for each kind of skill.
///
/// The bonuses are large and rarely read for soldiers, so they are stored apart from what each
/// frame reads.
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
    /// The value without its base part.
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
    // Shares of the full health are in 1/10000.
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

    // --- for all skills of a kind; 0 for NONE ---
    void AttrOpeAdd(SkillDescType kind, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeMove(SkillDescType kind, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeSet(SkillDescType kind, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    int GetAttr(SkillDescType kind, ResSkillAttrType attr);
    int GetAttr_UpAdd(SkillDescType kind, ResSkillAttrType attr);
    int GetAttr_UpMul(SkillDescType kind, ResSkillAttrType attr);

  private:
    MobaSkillAttr* FindSkillAttr(SkillDescType kind) const;

    MobaActorAttr m_MobaActorAttr;
    std::vector<std::unique_ptr<MobaSkillAttr>> m_MobaSkillAttr;  // by SkillDescType
};

/// Attribute queries that involve skills or several units.
class AttrAuxUtils {
  public:
    /// The skill's own attribute plus the bonus of its kind.
    static int GetSkillAttr(BattleActor* owner, int skillGroupID, ResSkillAttrType type);
    /// EN_SKILLELE_MAX when the unit lacks the skill.
    static SkillElementType GetSkillElementType(BattleActor* owner, int skillGroupID);
    /// The damage bonus of an element (`bAddEle`) or the resistance to it; 0 if there is none.
    static int GetActorAttrByElement(BattleActor* owner, SkillElementType element, bool bAddEle);
    /// Gives a summoned unit the element of the skill that summoned it, if it has that skill, too.
    static void OnMotifySommorAttr(BattleActor* summoned, int callSkillGroupID);
};
