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

/// How strong the keeper is outside of battles. A login sets the base; whatever he wears and owns
/// adds its part, and takes the same part away again: see EquipAttrCaculator.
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
    void AttrOpeMove(ResAttrType type, int value, ATTRADDTYPE calcType);
    int GetAttr(ResAttrType type) const;
    int GetBaseAttr(ResAttrType type) const;
    /// What is added to the base.
    int GetUpAttr(ResAttrType type) const;

    // --- of all skills of a kind; NONE has none ---
    void AttrOpeSet(SkillDescType type, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeAdd(SkillDescType type, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    void AttrOpeMove(SkillDescType type, ResSkillAttrType attr, int value, ATTRADDTYPE calcType);
    int GetAttr(SkillDescType type, ResSkillAttrType attr) const;
    int GetAttr_UpAdd(SkillDescType type, ResSkillAttrType attr) const;
    int GetAttr_UpMul(SkillDescType type, ResSkillAttrType attr) const;  // in 1/10000

    /// Tells the server the attack, after each login and whatever may have changed it.
    void OnC2sSyncAttrAttackReq() const;
    static void ReportAttack();  ///< the same, for whoever may have changed it

  private:
    void OnInitPlayerBaseAttr();
    MobaSkillAttr* Of(SkillDescType type) const;

    std::unique_ptr<ActorAttrBase> m_ActorAttr;
    std::vector<std::unique_ptr<MobaSkillAttr>> m_SkillAttrs;  // by SkillDescType
};
