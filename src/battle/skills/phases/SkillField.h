#pragma once

#include <memory>

#include "base/ILogic.h"
#include "battle/Names.h"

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
class SkillField : public ILogic {
  public:
    SkillField();
    ~SkillField() override;

    void OnCreate() override;
    void OnDestory() override;
    virtual void ReleaseNode() = 0;
    virtual void Start(const ResMobaSkillFieldExport* resSkillField,
                       const SkillFieldCastParam& castParam);
    /// Takes back what it did and returns to its pool.
    virtual void Stop();
    void OnFixedUpdate(int escapeTime);
    virtual void DoFrame() = 0;
    /// Whether the field still holds this unit.
    virtual bool IsHitContainActor(const BattleActor* /*actor*/) const { return false; }
    virtual void State(StateVisitor& visit) const;

    void OnBeRemoveEvent(BattleActor* target, SkillFieldRemoveEventType type);
    LogicVector3 CalSkillFieldCenterPos(const LogicVector3& center) const;

    void SetFinished() { m_IsFinished = true; }
    bool IsFinished() const { return m_IsFinished; }
    bool IsActive() const { return m_IsActive; }
    int GetObjectID() const { return m_CastParam.iObjectID; }
    SkillFieldType GetSkillFieldType() const { return m_SkillFieldType; }
    const ResMobaSkillFieldExport* GetDesc() const { return m_SkillFieldDesc; }
    BattleActor* GetCaster() const { return m_Caster; }
    SkillDescType GetCasterSkillDescType() const { return m_CastParam.castSkillDescType; }
    const LogicVector3& GetFaceDir() const { return m_FaceDir; }
    const LogicVector3& GetStartPos() const { return m_StartPos; }
    BattleActor* GetTarget() const { return m_Target; }
    int GetSkillGroupID() const { return m_CastParam.iCastSkillGroupID; }
    int GetSkillIndex() const { return m_CastParam.iCastSkillIndex; }
    int GetSkillFieldID() const;
    int GetSkillFieldGroupID() const;
    const SkillFieldShapeControl& GetSkillFieldShapeControl() const {
        return m_SkillFieldShapeControl;
    }
    SkillFieldExport* GetSkillFieldExport() const { return m_SkillFieldExport.get(); }
    int GetEffectTime() const { return iTimeLength; }

  protected:
    std::shared_ptr<SkillFieldExport> m_SkillFieldExport;
    SkillFieldType m_SkillFieldType{};
    SkillFieldCastParam m_CastParam;
    int iTimeLength = 0;  // ms
    const ResMobaSkillFieldExport* m_SkillFieldDesc = nullptr;
    bool m_IsFinished = true;
    bool m_IsActive = false;
    BattleActor* m_Caster = nullptr;
    LogicVector3 m_StartPos;
    LogicVector3 m_FaceDir;
    BattleActor* m_Target = nullptr;
    int m_TimeCnt = 0;  // ms toward the next search
    int m_TotalTimeCnt = 0;
    SkillFieldShapeControl m_SkillFieldShapeControl;
};

/// Fires once, when it finds somebody.
class SkillField_TirggerOnce : public SkillField {
  public:
    void ReleaseNode() override;
    void Start(const ResMobaSkillFieldExport* resSkillField,
               const SkillFieldCastParam& castParam) override;
    void Stop() override;
    void DoFrame() override;

  protected:
    virtual bool IsActorVaild(const BattleActor* /*actor*/) const { return true; }

    TList<BattleActor*> m_TargetList;
};

/// Fires once, when it finds somebody who lacks health.
class SkillField_TiggerHP final : public SkillField_TirggerOnce {
  public:
    void ReleaseNode() override;

  protected:
    bool IsActorVaild(const BattleActor* actor) const override;
};

/// Fires once, a while after it found somebody first, at whoever is there then.
class SkillField_TriggerOnce_DelayEffect final : public SkillField_TirggerOnce {
  public:
    void ReleaseNode() override;
    void Start(const ResMobaSkillFieldExport* resSkillField,
               const SkillFieldCastParam& castParam) override;
    void Stop() override;
    void DoFrame() override;
    void State(StateVisitor& visit) const override;

  private:
    int m_StartTriggerTime = 0;  // ms of the battle's clock
    bool m_bTriggerStart = false;
};

/// Acts on who comes, stays and goes.
class SkillField_Common : public SkillField {
  public:
    void ReleaseNode() override;
    void Start(const ResMobaSkillFieldExport* resSkillField,
               const SkillFieldCastParam& castParam) override;
    void Stop() override;
    void DoFrame() override;
    bool IsHitContainActor(const BattleActor* actor) const override;
    void State(StateVisitor& visit) const override;

  protected:
    void OnEnter(TList<BattleActor*>& actors);
    virtual void OnExit(TList<BattleActor*>& actors);
    void OnFrame(TList<BattleActor*>& actors);

    TList<BattleActor*> m_TempList;
    TList<BattleActor*> m_ActiveList;
    TList<BattleActor*> m_EnterTemp;
    TList<BattleActor*> m_ExitTemp;
};

/// Leaves its effects on those who go.
class SkillField_OnlyAdd final : public SkillField_Common {
  public:
    void ReleaseNode() override;

  protected:
    void OnExit(TList<BattleActor*>&) override {}
};
