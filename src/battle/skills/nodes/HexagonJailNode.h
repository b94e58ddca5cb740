#pragma once

#include <array>

#include "battle/skills/nodes/NodeUtils.h"

class HexagonJailNodeTemplate : public OnePointNode {
  public:
    NODE_KEY(int, mPhase, 0);                 // skill phase that finds units for the wall checks
    NODE_KEY(int, mTimeout, 0);               // ms, like the next two
    NODE_KEY(int, mPassiveCheckInterval, 0);  // interval of the check whether the caster is inside
    NODE_KEY(int, mCollideCheckInterval, 0);  // interval of the wall checks
    NODE_KEY(int, mIsFlashThreshold, 0);      // moving farther between checks counts as a teleport
    NODE_KEY(int, mInnerRadius, 0);           // from the centre to each corner
    NODE_KEY(std::string, mOutOneName);
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(std::string, mCenterPosVarName);
    NODE_KEY(uint8_t, mEffectPlayLodType, 0);
    NODE_KEY(uint8_t, mEffectLodType, 0);
    NODE_KEY(AvatarCustomResNodeTemplates, mAvatarCustomResTemplates);

    NODE_OUTPUT(mVertexOutput);        // for each corner, at the start
    NODE_OUTPUT(mCenterVertexOutput);  // for the middle of each wall, before the corner's output
    NODE_OUTPUT(mPassiveOnOutput);     // caster inside; one of these two fires at each check
    NODE_OUTPUT(mPassiveOffOutput);
    NODE_OUTPUT(mCollideOutput);  // for each unit that touches a wall
    NODE_OUTPUT(mOutputFinish);
};

/// Six walls around the caster. A hero that touches a wall breaks it.
class HexagonJailNode final : public NodeOf<HexagonJailNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnEnd() override;
    void State(StateVisitor& visit) const override;

  private:
    static constexpr int kWalls = 6;  // each from one corner to the next

    struct ActorPosInfo {
        InstHandle<BattleActor> actor;
        LogicVector3 Pos;  // at the last check, unless it has passed a broken wall since
        bool bIsIn = false;

        bool operator==(const ActorPosInfo&) const = default;
        void State(StateVisitor& visit) const;
    };

    void BuildWalls();
    LogicVector3 MiddleOf(int wall) const;
    void TrackFound();
    bool PointInPolygon(const LogicVector3& point) const;
    void CheckPassive();
    void CheckCollide();
    /// Returns the wall that the unit touches or has walked through since the last check; -1 for
    /// none.
    int FindHitWall(ActorPosInfo& last, bool isInside) const;
    template <class Test>
    int FindWall(Test test) const;
    void PlayEffect();
    void PlayDestoryEffect(int wall);
    int ShowWall(int wall, const std::string& path) const;
    void PlayAudio();

    SkillRuntime* m_SkillRuntime = nullptr;
    int m_TimeCounter = 0;  // ms, like the next two
    int m_LastPassiveCheckTime = 0;
    int m_LastCollideCheckTime = 0;
    InstHandle<BattleActor> m_CasterActor;
    LogicVector3 m_HexagonCenter;
    std::array<LogicVector3, kWalls> m_HexagonPointList;  // corners
    std::array<bool, kWalls> m_DestoryLine{};             // which walls are broken
    TList<ActorPosInfo> m_ActorPosInfo;
    TList<BattleActor*> m_TargetList;

    const AvatarCustomResNodeTemplate* m_AvatarCustomRes = nullptr;
    std::array<int, kWalls> m_HexagonEffectInfo{};  // display command of each wall
    int m_AudioId = 0;
    bool m_bPlayEffect = false;
    bool m_bPlayAudio = false;
};
