#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class ExorcismNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);    // skill phase that finds the targets
    NODE_KEY(int, mTimeout, 0);  // ms, like the next two; no more seekers are released after it
    NODE_KEY(int, mOneDura, 0);  // from then on all seekers fly back
    NODE_KEY(int, mSpawnInterVal, 0);
    NODE_KEY(int, mSpeed, 0);        // per second
    NODE_KEY(int, mSpeedReturn, 0);  // per second, on the flight back
    NODE_KEY(int, mMaxCnt, 0);
    NODE_KEY(int, mMinRange, 0);
    NODE_KEY(int, mRange, 0);       // maximum distance of targets from the caster
    NODE_KEY(int, mChaseRange, 0);  // a leg that ends farther from the caster is abandoned
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputFinish);
    NODE_OUTPUT(mOutputFinish2);  // never fired
    NODE_OUTPUT(mOutputOneAttack);
    NODE_OUTPUT(mOutputOneReturn);
};

/// Releases seekers one by one. Each flies to a target, away from it, and then to the next target,
/// until all are called back.
class ExorcismNode final : public NodeOf<ExorcismNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    enum class RunMode : int32_t { GO, RETURN };

    struct Leg {
        int iStartTime = 0;  // ms since the node started
        LogicVector3 targetPos;
        int inc = 0;      // curvature for the display; it lengthens the flight
        int flyTime = 0;  // ms

        bool operator==(const Leg&) const = default;
        void State(StateVisitor& visit) const;
    };
    struct ExorcismInfo {
        InstHandle<BattleActor> targetActor;
        int flyCnt = 0;  // number of flights so far
        LogicVector3 startPos;
        Leg go;    // to the target
        Leg back;  // away from it
        RunMode mode = RunMode::GO;
        LogicVector3 curPos;
        int iEffectID = 0;

        bool operator==(const ExorcismInfo&) const = default;
        void State(StateVisitor& visit) const;
    };

    void SpawnExorcism();
    void UpdateData(ExorcismInfo& seeker);
    void SearchTarget(ExorcismInfo& seeker);
    LogicVector3 RandomPos(const LogicVector3& center, bool inner) const;
    Leg PlanLeg(const LogicVector3& from, const LogicVector3& to, int inc) const;
    void UpdateTrack();
    void Advance(ExorcismInfo& seeker);
    void Flyback(int tick);
    void PlayEffect(ExorcismInfo& seeker) const;
    static void RefreshEffect(const ExorcismInfo& seeker, bool isFlyingBack);
    bool IsWithin(const LogicVector3& position, int range) const;

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms, like the next
    int m_LastSpawnTime = 0;
    int m_ExorcismNum = 0;  // number released so far
    InstHandle<BattleActor> m_CasterActor;
    TList<ExorcismInfo> m_ExorcismInfoList;
    TList<BattleActor*> m_TargetList;
};
