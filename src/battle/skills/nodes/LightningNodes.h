#pragma once

#include "battle/skills/nodes/NodeUtils.h"

class LightingBoltNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, m_InParam);  // a unit or a position; positions face up the field
    NODE_KEY(std::string, m_OutParam);

    // One bolt per direction (tenths of a degree from the start's facing), with its length.
    NODE_KEY(TList<int>, mBoltDirList);
    NODE_KEY(TList<int>, mBoltDirLen);
    NODE_KEY(int, m_BoltSpeed, 0);       // per second
    NODE_KEY(int, m_BoltRadius, 0);      // hit radius around its tip
    NODE_KEY(bool, m_bLinkBolt, false);  // links each tip to the previous one
    NODE_KEY(int, mHitBoxH, 0);          // hit width of a link

    // Display only.
    NODE_KEY(int, mLinkYHight, 0);
    NODE_KEY(int, mBoltYHight, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mHitOutput);      // with units hit by links, each once
    NODE_OUTPUT(mBoltHitOutput);  // with units hit by tips, each once
    NODE_OUTPUT(mSuccessOutput);
};

/// Bolts that spread from one position, with lightning between their tips. A single one hits
/// nothing.
class LightingBoltNode final : public NodeOf<LightingBoltNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    struct Bolt {
        LogicVector3 end;
        LogicVector3 tip;
        int64_t time = 0;  // flight time in ms
    };

    void AddBolts(const LogicVector3& faceDir);
    void OnCheckOneHit();
    void FindAtTips();
    /// Fires the output with the units in `found` that are not in `reported` yet, and remembers
    /// them.
    void Report(TList<BattleActor*>& found, ActorSet& reported, const SocketOutput& output);
    void LoadEffect();

    LogicVector3 m_StartPoint;
    TList<Bolt> m_Bolts;
    int64_t m_MaxTotalTime = 0;  // ms, like all times here
    int m_TimeTicker = 0;
    int m_LastCheckHitTime = 0;
    ActorSet m_LineHitActorList;
    ActorSet m_BoltHitActorList;
    TList<BattleActor*> m_LineHitOutActorList;
    TList<BattleActor*> m_BoltHitOutputActorList;
    TList<BattleActor*> m_TargetList;  // result of one search
    int m_EffectID = 0;
};

class LightningNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);    // without effect, as is mEffectTimeLen
    NODE_KEY(int, mTimeout, 0);  // ms
    NODE_KEY(int, mEffectTimeLen, 0);
    NODE_KEY(std::string, mHitTargetName);   // the target, also handed on to the outputs
    NODE_KEY(int, mEffectFlySpeed, 200000);  // per second

    // Display only.
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);
    NODE_KEY(std::string, mAnchor);
    NODE_KEY(std::string, mEndAnchor);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);

    NODE_OUTPUT(mOutputHit);  // at the start
    NODE_OUTPUT(mOutputFinish);
};

/// Lightning from the caster that strikes one unit.
class LightningNode final : public NodeOf<LightningNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    void ShowStrike(const BattleActor& attacker, const BattleActor& target);

    int64_t m_FlyTime = 0;  // ms
    int m_TimeCounter = 0;  // ms
    int m_EffectID = 0;
};
