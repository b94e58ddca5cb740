#pragma once

#include "battle/skills/flow/BaseNode.h"

class OmnislashNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);      // whose area, around who was struck, finds the next one
    NODE_KEY(int, mTimeout, 0);    // ms, to which the running flight adds its time
    NODE_KEY(int, mDoTimes, 0);    // strikes at most
    NODE_KEY(int, mStopRange, 0);  // has the first target gone farther, he returns to its old place
    NODE_KEY(int, mEffectTimeLen, 0);        // files have it, nobody asks
    NODE_KEY(std::string, mAnchor);          // for the display: where the first flight leaves
    NODE_KEY(std::string, mEndAnchor);       // and where all others leave and arrive
    NODE_KEY(std::string, mFirstName);       // the first target
    NODE_KEY(std::string, mHitTargetName);   // whom he strikes
    NODE_KEY(float, mEffectLength, 6);       // files have it, no display asks for it
    NODE_KEY(int, mEffectFlySpeed, 200000);  // per second
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mOutputHit);
    NODE_OUTPUT(mOutputFinish);  // only when the time is over
};

/// The caster vanishes, strikes one unit after the other, each once, and reappears behind the
/// first.
class OmnislashNode final : public NodeOf<OmnislashNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    /// One flight, as long as it is drawn.
    struct ChainInfo {
        InstHandle<BattleActor> source;
        InstHandle<BattleActor> target;
        int effectInsId = 0;
        int maxDistance = 0;  // it breaks when it grows longer; below 1 it does not
    };

    void FlyToTarget(BattleActor* target);
    void ShowFlight(BattleActor* source, BattleActor* target, bool isFirst);
    void Strike();
    void FlyToNext();
    void CheckAlive();
    void OnBackFristActor();

    SkillRuntime* m_SkillRuntime = nullptr;
    InstHandle<BattleActor> m_CasterActor;  // hidden as long as he is known here
    int m_HitTimeTick = 0;                  // ms of the running flight
    int m_TimeCounter = 0;                  // ms
    int64_t m_FlyTime = 0;                  // of the running flight; 0 for none
    int m_HitCnt = 0;
    InstHandle<BattleActor> m_LastSrc;  // whom the last flight went to
    LogicVector3 m_LastPos;             // where it was then, as it may be gone by now
    LogicVector3 m_LastDir;
    InstHandle<BattleActor> m_FristTargetActor;
    LogicVector3 m_FristTargetPos;  // as it began
    int m_MaxDistance = 0;
    TList<ChainInfo> m_ChainInfo;
    TList<int> m_AudioInsId;
    TList<BattleActor*> m_TargetList;
};
