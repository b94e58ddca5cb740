#pragma once

#include "base/ILogic.h"
#include "battle/Names.h"
#include "battle/core/export/SkillFieldExport.h"
#include "tables/battle/SkillFields.h"

/// Where a field comes from.
struct SkillFieldCastParam {
    int iObjectID = 0;
    int iSkillFieldID = 0;
    int iCastSkillGroupID = 0;
    int iCastSkillIndex = 0;
    BattleActor* castActor = nullptr;
    LogicVector3 castPosition;
    BattleActor* targetActor = nullptr;
    SkillDescType castSkillDescType{};
    int extTime = -1;  // ms; from 1 on it replaces the row's lifetime
};

/// Lets the area of a field grow while it lives.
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

/// An area that a skill leaves on the ground and that does something to who is in it.
///
/// It can end itself by what it does. Stop() then takes everything back at once; the manager
/// returns the field to its pool later.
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
    /// Looks for units and acts on them.
    virtual void DoFrame() = 0;
    /// Whether the field still holds this unit.
    virtual bool IsHitContainActor(const BattleActor* /*actor*/) const { return false; }
    virtual void State(StateVisitor& visit) const;

    /// Some fields end when their caster casts or is hit.
    void OnBeRemoveEvent(const BattleActor* target, SkillFieldRemoveEventType type);

    void SetFinished() { m_IsFinished = true; }
    bool IsFinished() const { return m_IsFinished; }
    bool IsActive() const { return m_IsActive; }
    int GetObjectID() const { return m_CastParam.iObjectID; }
    SkillFieldType GetSkillFieldType() const { return m_SkillFieldType; }
    const ResMobaSkillFieldExport* GetDesc() const { return m_SkillFieldDesc; }
    /// Null when he has gone back to his pool.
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
    /// False when the field has nothing to do in this frame.
    bool Follow();

    SkillFieldCastParam m_CastParam;
    int iTimeLength = 0;  // ms
    InstHandle<BattleActor> m_Caster;
    LogicVector3 m_StartPos;
    LogicVector3 m_FaceDir;
    InstHandle<BattleActor> m_Target;
    int m_TimeCnt = 0;  // ms toward the next look
    int m_TotalTimeCnt = 0;
    SkillFieldShapeControl m_SkillFieldShapeControl;
    TList<BattleActor*> m_RemoveActorList;
    SkillFieldExport m_SkillFieldExport{this};
};

/// Fires once, when it finds somebody.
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
    /// At least one of those found must be so.
    virtual bool IsActorVaild(const BattleActor* /*actor*/) const { return true; }
    virtual bool IsTimeToFire(bool foundValid) { return foundValid; }

  private:
    TList<BattleActor*> m_TargetList;
};

/// Fires once, when it finds somebody who lacks health.
class SkillField_TiggerHP final : public SkillField_TirggerOnce {
  public:
    SkillField_TiggerHP() : SkillField_TirggerOnce(SkillFieldType::SKILLFIELD_TRIGGER_HP) {}
    void ReleaseNode() override;

  protected:
    bool IsActorVaild(const BattleActor* actor) const override;
};

/// Fires once, a while after it found somebody first, at whoever is there then.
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
    int m_StartTriggerTime = 0;  // ms of the battle's clock
    bool m_bTriggerStart = false;
};

/// Acts on who comes, stays and goes.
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
    /// Whom a shield protects from the field now enters anew when it is gone.
    void KeepInside(const TList<BattleActor*>& reached);

    TList<InstHandle<BattleActor>> m_ActiveList;  // those inside
    TList<BattleActor*> m_TempList;
    TList<BattleActor*> m_EnterTemp;
    TList<BattleActor*> m_ExitTemp;
};

/// Leaves its effects on those who go.
class SkillField_OnlyAdd final : public SkillField_Common {
  public:
    SkillField_OnlyAdd() : SkillField_Common(SkillFieldType::SKILLFIELD_ONLY_ADD) {}
    void ReleaseNode() override;

  protected:
    void OnExit(TList<BattleActor*>&) override {}
};
