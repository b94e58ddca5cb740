#pragma once

#include <array>

#include "battle/skills/nodes/NodeUtils.h"

class HexagonJailNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);                 // whom its walls may meet
    NODE_KEY(int, mTimeout, 0);               // ms, as the next two
    NODE_KEY(int, mPassiveCheckInterval, 0);  // between looks at whether the caster is inside
    NODE_KEY(int, mCollideCheckInterval, 0);  // between looks at the walls
    NODE_KEY(int, mIsFlashThreshold, 0);      // who moved farther in between did not walk
    NODE_KEY(int, mInnerRadius, 0);           // from the centre to each corner
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(std::string, mCenterPosVarName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mVertexOutput);        // for each corner, at the start
    NODE_OUTPUT(mCenterVertexOutput);  // for the middle of each wall, before its corner
    NODE_OUTPUT(mPassiveOnOutput);     // at each look at the caster, one of these two
    NODE_OUTPUT(mPassiveOffOutput);
    NODE_OUTPUT(mCollideOutput);  // for each unit that meets a wall
    NODE_OUTPUT(mOutputFinish);
};

/// Six walls around the caster. A hero who meets one breaks it.
class HexagonJailNode final : public NodeOf<HexagonJailNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    static constexpr int kWalls = 6;  // each from its corner to the next

    struct ActorPosInfo {
        InstHandle<BattleActor> actor;
        LogicVector3 Pos;  // at the last look that counted
        bool bIsIn = false;

        bool operator==(const ActorPosInfo&) const = default;
        void State(StateVisitor& visit) const;
    };

    void Raise();
    LogicVector3 MiddleOf(int wall) const;
    void TrackFound();
    bool PointInPolygon(const LogicVector3& point) const;
    void CheckPassive();
    void CheckCollide();
    /// The wall that the unit touches or has walked through since the last look; -1 for none.
    int FindMetWall(ActorPosInfo& last, bool isInside) const;
    template <class Test>
    int FindWall(Test isMet) const;
    void PlayEffect();
    void PlayDestoryEffect(int wall);
    int ShowWall(int wall, const std::string& path) const;
    void PlayAudio();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms, as the next two
    int m_LastPassiveCheckTime = 0;
    int m_LastCollideCheckTime = 0;
    InstHandle<BattleActor> m_CasterActor;
    LogicVector3 m_HexagonCenter;
    std::array<LogicVector3, kWalls> m_HexagonPointList;  // its corners
    std::array<bool, kWalls> m_DestoryLine{};             // which walls are broken
    TList<ActorPosInfo> m_ActorPosInfo;
    TList<BattleActor*> m_TargetList;

    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
    std::array<int, kWalls> m_HexagonEffectInfo{};  // what shows each wall
    int m_AudioId = 0;
    bool m_bPlayEffect = false;
    bool m_bPlayAudio = false;
};
