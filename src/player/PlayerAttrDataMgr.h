#pragma once

#include <memory>
#include <vector>

#include "player/IPlayerData.h"

class ActorAttrBase;
class MobaSkillAttr;

namespace MobaResDBMeta {
enum class ATTRADDTYPE : int32_t;
enum class ResAttrType : int32_t;
enum class ResSkillAttrType : int32_t;
enum class SkillDescType : int32_t;
}  // namespace MobaResDBMeta

/// The keeper's attributes outside battles. A login sets the base values; equipment and possessions
/// add to them and subtract the same amount when removed: see EquipAttrCaculator.
class PlayerAttrDataMgr : public IPlayerData {
  public:
    using ATTRADDTYPE = MobaResDBMeta::ATTRADDTYPE;
    using ResAttrType = MobaResDBMeta::ResAttrType;
    using ResSkillAttrType = MobaResDBMeta::ResSkillAttrType;
    using SkillDescType = MobaResDBMeta::SkillDescType;

    PlayerAttrDataMgr();
    ~PlayerAttrDataMgr() override;

    void OnInit(const proto::S2cLoginRsp& rsp) override;
    void OnClean() override;

    void AttrOpeSet(ResAttrType type, int value, ATTRADDTYPE calcType);
    void AttrOpeAdd(ResAttrType type, int value, ATTRADDTYPE calcType);
    /// Subtracts what AttrOpeAdd() has added.
    void AttrOpeMove(ResAttrType type, int value, ATTRADDTYPE calcType);
    int GetAttr(ResAttrType type) const;
    int GetBaseAttr(ResAttrType type) const;
    /// The total added to the base value.
    int GetUpAttr(ResAttrType type) const;

    // --- attributes of all skills of one kind; SkillDescType NONE has none ---
    void AttrOpeSet(SkillDescType type, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeAdd(SkillDescType type, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeMove(SkillDescType type, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    int GetAttr(SkillDescType type, ResSkillAttrType attr) const;
    int GetAttr_UpAdd(SkillDescType type, ResSkillAttrType attr) const;
    int GetAttr_UpMul(SkillDescType type, ResSkillAttrType attr) const;  // in 1/10000

    /// Reports the attack to the server, after each login and after every possible change.
    void OnC2sSyncAttrAttackReq() const;
    static void ReportAttack();  ///< shortcut for OnC2sSyncAttrAttackReq()

  private:
    void OnInitPlayerBaseAttr();
    MobaSkillAttr* GetSkillAttr(SkillDescType type) const;

    std::unique_ptr<ActorAttrBase> m_ActorAttr;
    std::vector<std::unique_ptr<MobaSkillAttr>> m_SkillAttrs;  // by SkillDescType
};
