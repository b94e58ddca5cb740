#pragma once

#include "base/ILogic.h"
#include "battle/Fwd.h"
#include "battle/core/export/SkillFieldExport.h"
#include "tables/battle/SkillFields.h"

/// Creation parameters of a field.
struct SkillFieldCastParam {
    int iObjectID = 0;
    int iSkillFieldID = 0;
    int iCastSkillGroupID = 0;
    int iCastSkillIndex = 0;
    BattleActor* castActor = nullptr;
    LogicVector3 castPosition;
    BattleActor* targetActor = nullptr;
    SkillDescType castSkillDescType{};
    int extTime = -1;  // ms; above 0, replaces the row's lifetime
};

/// Changes the size of a field's area over time.
class SkillFieldShapeControl {
  public:
    void Start(const ResMobaSkillFieldExport* desc);
    void Stop() { m_TimeCnt = 0; }
    void OnFixedUpdate(int escapeTime) { m_TimeCnt += escapeTime; }
    void GetRectShapeParam(LogicVector3& center, const LogicVector3& dir, int& width,
                           int& height) const;
    void GetCrileShapeRadisu(int& radius) const;
    void State(StateVisitor& visit) const;

  private:
    const ResMobaSkillFieldExport* m_ResMobaSkillField = nullptr;
    int m_TimeCnt = 0;
};

/// An area that a skill leaves on the ground and that affects the units inside.
///
/// Its effects can end the field itself. Stop() then undoes everything at once; the manager returns
/// the field to its pool later.
class SkillField : public ILogic {
  public:
    explicit SkillField(SkillFieldType type = {}) : m_SkillFieldType(type) {}

    void OnCreate() override {}
    void OnDestory() override {}
    virtual void ReleaseNode() = 0;
    virtual void Start(const ResMobaSkillFieldExport* resSkillField,
                       const SkillFieldCastParam& castParam);
    virtual void Stop();
    void OnFixedUpdate(int escapeTime);
    /// Finds units and applies the field's effects.
    virtual void DoFrame() = 0;
    /// True when the unit is inside the field. Always false for fields that trigger once.
    virtual bool IsHitContainActor(const BattleActor* /*actor*/) const { return false; }
    virtual void State(StateVisitor& visit) const;

    /// Ends the field if its row names this event, such as a cast of its caster.
    void OnBeRemoveEvent(const BattleActor* target, SkillFieldRemoveEventType type);

    void SetFinished() { m_IsFinished = true; }
    bool IsFinished() const { return m_IsFinished; }
    bool IsActive() const { return m_IsActive; }
    int GetObjectID() const { return m_CastParam.iObjectID; }
    SkillFieldType GetSkillFieldType() const { return m_SkillFieldType; }
    const ResMobaSkillFieldExport* GetDesc() const { return m_SkillFieldDesc; }
    /// Null when the caster has returned to its pool.
    BattleActor* GetCaster() const;
    SkillDescType GetCasterSkillDescType() const { return m_CastParam.castSkillDescType; }
    const LogicVector3& GetFaceDir() const { return m_FaceDir; }
    const LogicVector3& GetStartPos() const { return m_StartPos; }
    BattleActor* GetTarget() const;
    int GetSkillGroupID() const { return m_CastParam.iCastSkillGroupID; }
    int GetSkillIndex() const { return m_CastParam.iCastSkillIndex; }
    int GetSkillFieldID() const { return m_CastParam.iSkillFieldID; }
    int GetSkillFieldGroupID() const;
    const SkillFieldShapeControl& GetSkillFieldShapeControl() const {
        return m_SkillFieldShapeControl;
    }
    int GetEffectTime() const { return iTimeLength; }
    SkillFieldExport* GetSkillFieldExport() { return &m_SkillFieldExport; }

  protected:
    int Now() const;

    const SkillFieldType m_SkillFieldType;
    const ResMobaSkillFieldExport* m_SkillFieldDesc = nullptr;
    bool m_IsFinished = true;
    bool m_IsActive = false;

  private:
    LogicVector3 CalSkillFieldCenterPos(const LogicVector3& center) const;
    /// Moves the field with its target. Returns false when it does nothing in this frame.
    bool Follow();

    SkillFieldCastParam m_CastParam;
    int iTimeLength = 0;  // ms
    InstHandle<BattleActor> m_Caster;
    LogicVector3 m_StartPos;
    LogicVector3 m_FaceDir;
    InstHandle<BattleActor> m_Target;
    int m_TimeCnt = 0;  // ms; above the row's iCheckPeriod, the next search is due
    int m_TotalTimeCnt = 0;
    SkillFieldShapeControl m_SkillFieldShapeControl;
    TList<BattleActor*> m_RemoveActorList;
    SkillFieldExport m_SkillFieldExport{this};
};

/// Triggers once, when it finds a unit.
class SkillField_TirggerOnce : public SkillField {
  public:
    explicit SkillField_TirggerOnce(
        SkillFieldType type = SkillFieldType::SKILLFIELD_TYPE_TRIGGER_ONCE)
        : SkillField(type) {}

    void ReleaseNode() override;
    void Start(const ResMobaSkillFieldExport* resSkillField,
               const SkillFieldCastParam& castParam) override;
    void DoFrame() override;

  protected:
    /// At least one found unit must pass this check.
    virtual bool IsActorVaild(const BattleActor* /*actor*/) const { return true; }
    virtual bool IsTimeToFire(bool foundValid) { return foundValid; }

  private:
    TList<BattleActor*> m_TargetList;
};

/// Triggers once, when it finds a unit that lacks health or mana.
class SkillField_TiggerHP final : public SkillField_TirggerOnce {
  public:
    SkillField_TiggerHP() : SkillField_TirggerOnce(SkillFieldType::SKILLFIELD_TRIGGER_HP) {}
    void ReleaseNode() override;

  protected:
    bool IsActorVaild(const BattleActor* actor) const override;
};

/// Triggers once, some time after it first found a unit, and affects the units that are then
/// inside.
class SkillField_TriggerOnce_DelayEffect final : public SkillField_TirggerOnce {
  public:
    SkillField_TriggerOnce_DelayEffect()
        : SkillField_TirggerOnce(SkillFieldType::SKILLFIELD_TRIGGER_DELAY_ONCE) {}
    void ReleaseNode() override;
    void Start(const ResMobaSkillFieldExport* resSkillField,
               const SkillFieldCastParam& castParam) override;
    void State(StateVisitor& visit) const override;

  protected:
    bool IsTimeToFire(bool foundValid) override;

  private:
    int m_StartTriggerTime = 0;  // ms of battle time
    bool m_bTriggerStart = false;
};

/// Affects units when they enter, stay and leave.
class SkillField_Common : public SkillField {
  public:
    explicit SkillField_Common(SkillFieldType type = SkillFieldType::SKILLFIELD_TYPE_COMMON_FIELD)
        : SkillField(type) {}

    void ReleaseNode() override;
    void Start(const ResMobaSkillFieldExport* resSkillField,
               const SkillFieldCastParam& castParam) override;
    void Stop() override;
    void DoFrame() override;
    bool IsHitContainActor(const BattleActor* actor) const override;
    void State(StateVisitor& visit) const override;

  protected:
    virtual void OnExit(TList<BattleActor*>& actors);

  private:
    void OnEnter(TList<BattleActor*>& actors);
    void OnFrame();
    /// Drops units that were not reached: one with a shield enters again when the shield is gone.
    void KeepOnly(const TList<BattleActor*>& reached);

    TList<InstHandle<BattleActor>> m_ActiveList;  // the units inside
    TList<BattleActor*> m_TempList;
    TList<BattleActor*> m_EnterTemp;
    TList<BattleActor*> m_ExitTemp;
};

/// Does not remove its effects from units that leave.
class SkillField_OnlyAdd final : public SkillField_Common {
  public:
    SkillField_OnlyAdd() : SkillField_Common(SkillFieldType::SKILLFIELD_ONLY_ADD) {}
    void ReleaseNode() override;

  protected:
    void OnExit(TList<BattleActor*>&) override {}
};
