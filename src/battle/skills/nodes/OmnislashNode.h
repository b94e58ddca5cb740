#pragma once

#include "battle/skills/flow/BaseNode.h"

class OmnislashNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);           // skill phase that finds the next target near the last one
    NODE_KEY(int, mTimeout, 0);         // ms; extended by the time of the current flight
    NODE_KEY(int, mDoTimes, 0);         // maximum number of strikes
    NODE_KEY(int, mStopRange, 0);       // if the first target moved farther, lands at its old place
    NODE_KEY(int, mEffectTimeLen, 0);   // unused, but present in files
    NODE_KEY(std::string, mAnchor);     // display only: where the first flight starts
    NODE_KEY(std::string, mEndAnchor);  // display only: where flights end and later ones start
    NODE_KEY(std::string, mFirstName);  // the first target
    NODE_KEY(std::string, mHitTargetName);   // receives the struck unit
    NODE_KEY(float, mEffectLength, 6);       // unused, but present in files
    NODE_KEY(int, mEffectFlySpeed, 200000);  // per second
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutputHit);
    NODE_OUTPUT(mOutputFinish);  // only on timeout
};

/// The caster vanishes, strikes several units, each once, and appears behind the first.
class OmnislashNode final : public NodeOf<OmnislashNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    /// A flight that is still displayed.
    struct ChainInfo {
        InstHandle<BattleActor> source;
        InstHandle<BattleActor> target;
        int effectInsId = 0;
        int maxDistance = 0;  // removed when longer than this; below 1: no limit
    };

    void FlyToTarget(BattleActor* target);
    void ShowFlight(BattleActor* source, BattleActor* target, bool isFirst);
    void Strike();
    void FlyToNext();
    void CheckAlive();
    void OnBackFristActor();

    SkillRuntime* m_SkillRuntime = nullptr;
    InstHandle<BattleActor> m_CasterActor;  // hidden while this is set
    int m_HitTimeTick = 0;                  // ms since the current flight started
    int m_TimeCounter = 0;                  // ms
    int64_t m_FlyTime = 0;                  // of the current flight; 0 for none
    int m_HitCnt = 0;
    InstHandle<BattleActor> m_LastSrc;  // target of the last flight
    LogicVector3 m_LastPos;             // its last known position, as it may be gone
    LogicVector3 m_LastDir;
    InstHandle<BattleActor> m_FristTargetActor;
    LogicVector3 m_FristTargetPos;  // at the start
    int m_MaxDistance = 0;
    TList<ChainInfo> m_ChainInfo;
    TList<int> m_AudioInsId;
    TList<BattleActor*> m_TargetList;
};
