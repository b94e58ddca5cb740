/*
 * Turns what happens in the battle logic into effects, sounds, camera moves and windows. OnInit()
 * takes the battle and builds the managers, OnStart() replays the battle's current state into
 * them, and the update methods drive them until OnUninit() takes them down in a fixed order.
 * Events from the battle go either to a manager or, as messages, to the windows. The end of a
 * battle passes through OnBattleResult(), OnBattleFinishing() and OnBattleFinished(), and fills
 * settlement data shared with UIBattleContext. Callbacks that may run late check the static m_Inst
 * to learn whether a display still exists.
 */
#include "display/scene/BattleSceneDisplay.h"

#include "audio/AudioMgr.h"
#include "audio/AudioPath.h"
#include "battle/actors/ActorTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleTeamExport.h"
#include "battle/core/export/BuffExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/core/export/SkillFieldExport.h"
#include "battle/map/GroundTypes.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/protocol/Statistics.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/batch/DynMeshRenderMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/EffectMgr.h"
#include "display/flow/DisplayFlowMgr.h"
#include "display/flow/RTFlowDisplayNode.h"
#include "display/flow/RuntimeFlowDisplayMgr.h"
#include "display/input/BattleIndicator.h"
#include "display/lod/LODMgr.h"
#include "display/scene/BattleDisplayLOD.h"
#include "display/scene/BattleSceneAudio.h"
#include "display/scene/BattleSceneTowerDisplay.h"
#include "display/scene/BattleSettleParam.h"
#include "display/scene/BattleSpawnWarning.h"
#include "display/scene/BattleUIHelper.h"
#include "display/scene/DeadBodyDisplay.h"
#include "display/scene/GameSpeedManager.h"
#include "display/scene/ProfilerBattleHelper.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Random.h"
#include "net/NetMgr.h"
#include "net_messages/BattleHistory.h"
#include "player/MatchDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/Stages.h"
#include "texts/Battle.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/LoadFailureDialog.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UIBattleShopData.h"
#include "ui_framework/messages/UICommonFloatingInfo.h"
#include "ui_framework/messages/UIMessager.h"
#include "ui_framework/messages/Units.h"
#include "ui_framework/texts/TextOf.h"

using engine::Guarded;
using SurrenderHandler = UIMessage<int32_t>::Handler;

// Constructor and destructor are defined here because the managers held in unique_ptr can only be
// destroyed where their types are complete.
BattleSceneDisplay::BattleSceneDisplay() = default;
BattleSceneDisplay::~BattleSceneDisplay() = default;

void BattleSceneDisplay::OnInit(std::shared_ptr<BattleExport> battle) {
    // Without a battle nothing is created or registered, and m_Inst keeps its former value.
    if (!battle) return;
    Guarded([&] {
        m_BattleExport = std::move(battle);
        m_Inst = this;
        m_BattleSettleParam = std::make_shared<BattleSettleParam>();
        // The context shares this very object, so what later methods write into the settlement
        // data is seen there too.
        UIBattleContext::battleSettleParam = m_BattleSettleParam;
        mDisplayFlowMgr = std::make_unique<DisplayFlowMgr>();
        m_RuntimeFlowDisplayMgr = std::make_unique<RuntimeFlowDisplayMgr>();
        m_RuntimeFlowDisplayMgr->OnInit();
        m_ActorDisplayMgr = std::make_unique<ActorDisplayMgr>();
        // The manager gets a plain pointer and does not own the battle, which is why OnUninit()
        // releases the battle after this manager.
        m_ActorDisplayMgr->OnInit(m_BattleExport.get());
        m_BattleDisplayLOD = std::make_unique<BattleDisplayLOD>();
        m_BattleSceneAudio = std::make_unique<BattleSceneAudio>();
        m_BattleExportSceneTowerDisplay = std::make_unique<BattleSceneTowerDisplay>();
        m_BattleDeadBodyDisplayMgr = std::make_unique<BattleDeadBodyDisplayMgr>();
        m_BattleSpawnWarning = std::make_unique<BattleSpawnWarning>();
        // Comes after the managers are created, since it hands out plain pointers to the actor
        // manager and this object. OnUninitExt() replaces them with null before either is gone.
        BattleDisplayUtils::Register(m_ActorDisplayMgr.get(), this);
        m_GCFinish = false;
    });
    // The handler is bound to this object, so OnUninit() must remove it with the same method and
    // the same pointer.
    UI::UIMessager::AddListener(UILogicMsgIDDef::LOGIC_SURRENDER_RESULT,
                                SurrenderHandler::Of<&BattleSceneDisplay::OnSurrenderResult>(this));
}

void BattleSceneDisplay::OnStart() {
    OnLoadBattleActorDisplay();
    m_BattleSpawnWarning->OnStartBattle();
}

/// Shows the current state, as the battle may have been running for a long time.
void BattleSceneDisplay::OnLoadBattleActorDisplay() {
    // Dead actors are skipped unless they are heroes; ShowActor() then shows a dead hero as dead.
    for (const BattleTeamExport* team : m_BattleExport->GetTeamList())
        for (BattleActorExport* actor : team->GetAcotrList())
            if (actor->IsALive() || actor->IsHero()) ShowActor(*actor);
    for (SkillFieldExport* field : m_BattleExport->GetAllSkillField()) field->PlayStartFlow();
    const NightDayType now = m_BattleExport->GetCurNightDayType();
    // The time of day goes out on both channels, as each has its own message ids, so listeners on
    // either start from the right state.
    UI::UIMessager::Broadcast(UILogicMsgIDDef::ON_BATTLE_NIGHTDAY_CHANGE, now);
    UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_NIGHTDAY_CHANGE, now);
}

void BattleSceneDisplay::ShowActor(BattleActorExport& actor) {
    // Must be the last behaviour type, as the loop below runs from 0 up to and including it. A
    // type added after it would not be replayed for an actor that is already in that state.
    constexpr auto kLast = ActorBehaviorType::Frozen;
    // Comes before the other calls, which report the death, buffs and states of an actor that has
    // already entered.
    m_ActorDisplayMgr->OnEnterBattle(&actor);
    if (actor.IsHero() && actor.IsDead()) m_ActorDisplayMgr->OnDie(&actor, nullptr);
    for (MobaSkillExport* skill : actor.GetAllSkillsList())
        if (!skill->IsInCDing()) skill->PlayCDSkillFlow();
    for (BuffExport* buff : actor.GetBuffList()) {
        buff->PlayAttachSkillFlow();
        m_ActorDisplayMgr->OnAttachBuff(&actor, buff);
    }
    for (int type = 0; type <= static_cast<int>(kLast); ++type) {
        const auto status = static_cast<ActorBehaviorType>(type);
        if (actor.HasBehaviorStatuRun(status)) m_ActorDisplayMgr->OnEnterStatus(&actor, status);
    }
}

void BattleSceneDisplay::OnUninit() {
    // The managers are tested before their OnUnInit() calls, so this also works when OnInit() had
    // no battle or stopped halfway.
    Guarded([this] {
        m_BattleDeadBodyDisplayMgr.reset();
        mDisplayFlowMgr.reset();
        if (m_RuntimeFlowDisplayMgr) m_RuntimeFlowDisplayMgr->OnUnInit();
        if (m_ActorDisplayMgr) m_ActorDisplayMgr->OnUnInit();
        // Must run while m_Inst still points here, as it closes the battle windows through it, and
        // before the actor manager is destroyed, as it withdraws the registered pointers.
        OnUninitExt();
        m_RuntimeFlowDisplayMgr.reset();
        m_ActorDisplayMgr.reset();
        m_BattleDisplayLOD.reset();
        m_BattleSceneAudio.reset();
        m_BattleExportSceneTowerDisplay.reset();
        m_BattleSpawnWarning.reset();
        // Released after the managers, which may still refer to the battle while they shut down.
        m_BattleExport.reset();
        if (m_BattleSettleParam) m_BattleSettleParam->Release();
        m_BattleSettleParam.reset();
    });
    // Leaves the pointer alone if another display has already taken over as the current one.
    if (m_Inst == this) m_Inst = nullptr;
    UI::UIMessager::RemoveListener(
        UILogicMsgIDDef::LOGIC_SURRENDER_RESULT,
        SurrenderHandler::Of<&BattleSceneDisplay::OnSurrenderResult>(this));
}

void BattleSceneDisplay::OnUninitExt() {
    BattleIndicator::UnLoadIndicator();
    if (BattleUIHelper* helper = BattleUIHelper::Ins()) helper->OnUnInit();
    if (m_Inst) m_Inst->OnDestoryAllBattleWindow();
    UIManager::Instance()->DestroyAllWindowsByLayer(UICanvasLayer::BK);
    // From here on the battle logic has no display to call, so the objects registered in OnInit()
    // can be destroyed.
    BattleDisplayUtils::Register(nullptr, nullptr);
}

void BattleSceneDisplay::OnDestoryAllBattleWindow() {
    const GameCoreDataMgr* tables = GameCoreDataMgr::Instance();  // null when the client quits
    // The name of the minimap window comes from the table row of the current scene. With no
    // tables, no row or an empty path there is nothing to destroy.
    const auto* scene =
        tables ? tables->GetGameData<ResMobaSceneDescExport>(UIBattleContext::sceneID) : nullptr;
    if (scene && !scene->GetMiniMapPath().empty())
        UIManager::Instance()->DestroyWindow(scene->GetMiniMapPath());
}

// --- frames ---

/// Calls `work`, guarded against exceptions, and records its duration while profiling.
template <class Work>
static void Profiled(std::string_view name, Work&& work) {
    ProfilerBattleHelper::BeginSample(name);
    // The guard sits inside the sample, so an exception in the work does not skip EndSample() and
    // leave the sample open.
    Guarded(std::forward<Work>(work));
    ProfilerBattleHelper::EndSample();
}

void BattleSceneDisplay::OnFixedUpdate(int delayTime) {
    // These flows advance in the whole-number steps of the fixed update, while those of
    // m_RuntimeFlowDisplayMgr advance with the frame time in OnUpdate().
    if (mDisplayFlowMgr)
        Profiled("mDisplayFlowMgr.OnUpdate 111111111111111",
                 [&] { mDisplayFlowMgr->FrameTick(delayTime); });
    const BattleCore* core = BattleCore::Ins();
    // Waits until the battle core exists and runs normally, then applies the player's settings
    // once. The flag is set before the call, so later ticks do not repeat it.
    if (!m_bInitPlayerSetttingFinish && core &&
        core->GetRunStatus() == BattleCoreRunStatus::NORMAL) {
        m_bInitPlayerSetttingFinish = true;
        OnInitPlayerSettings();
    }
    UpdateBattleFinishUI();
}

void BattleSceneDisplay::OnUpdate(float elaspedTime) {
    // Measures the real duration of this method's own work, which ends up in m_LastElaspedTime; it
    // is not the time between frames.
    const double start = engine::Clock::RealTime();
    // Each manager is guarded separately, so a failure in one does not keep the following ones
    // from updating in this frame.
    if (m_ActorDisplayMgr)
        Profiled("m_ActorDisplayMgr.OnUpdate 111111111111111",
                 [&] { m_ActorDisplayMgr->OnUpdate(elaspedTime); });
    if (m_RuntimeFlowDisplayMgr)
        Profiled("m_RuntimeFlowDisplayMgr.OnUpdate 111111111111111",
                 [&] { m_RuntimeFlowDisplayMgr->OnUpdate(elaspedTime); });
    if (m_BattleDisplayLOD)
        Profiled("m_BattleDisplayLOD.OnUpdate 111111111111111",
                 [this] { m_BattleDisplayLOD->OnUpdate(); });
    if (m_BattleDeadBodyDisplayMgr)
        Profiled("m_DeadBodyDisplayMgr.OnUpdate 111111111111111",
                 [this] { m_BattleDeadBodyDisplayMgr->OnUpdate(); });
    if (m_BattleSpawnWarning)
        Profiled("m_battleSpawnWarning.OnUpdate 111111111111111",
                 [this] { m_BattleSpawnWarning->OnUpdate(); });
    UpdateBattleFinishUI();
    m_LastElaspedTime = static_cast<float>(engine::Clock::RealTime() - start);
}

/// Uses the same name as OnUpdate(), so the profile only keeps this later time.
void BattleSceneDisplay::OnLateUpdate() {
    if (m_RuntimeFlowDisplayMgr)
        Profiled("m_RuntimeFlowDisplayMgr.OnUpdate 111111111111111",
                 [this] { m_RuntimeFlowDisplayMgr->OnLateUpdate(); });
}

// --- the end ---

void BattleSceneDisplay::OnBattleResult(BattleRusult result, bool bTimeOver) {
    constexpr float kDecidedDelay = 8, kDefaultDelay = 6;  // seconds
    // A win for either side gives the finale 8 seconds, other results 6. OnBattleFinishing() later
    // applies its lower limit to this value.
    const bool isDecided = result == BattleRusult::JUSTICE_WIN || result == BattleRusult::EVIL_WIN;
    m_BattleFinishingWaitTime = isDecided ? kDecidedDelay : kDefaultDelay;
    // With no winner there is no lost base to show, so only the time-over flag is stored and the
    // back canvas hidden.
    if (result == BattleRusult::NO_WIN) {
        m_BattleSettleParam->m_bTimeOver = bTimeOver;
        return UIManager::Instance()->HideBackCavas();
    }
    const LostBases bases = FindLostBases(result);
    // If exactly one base of the losers still stands, that is the one to show. With none or
    // several standing, the choice falls on the one picked from the dead times or teams.
    BattleActorExport* const lost = bases.alive == 1 ? bases.standing : bases.fallen;
    ShowLostBase(lost, bTimeOver);
    HideGround();
    // With a single standing base only that one may fall to the surrender; otherwise null lifts
    // the restriction.
    ShowSurrender(bases.alive == 1 ? lost : nullptr);
}

void BattleSceneDisplay::ShowLostBase(BattleActorExport* lost, bool bTimeOver) {
    constexpr float kFlight = 2;  // seconds
    // Without a lost base, a display for it or a camera, the whole scene is skipped, including the
    // death below.
    const ActorDisplay* shown = lost ? ActorDisplayMgr::GetActorDisplay(lost) : nullptr;
    BattleCamera* const camera = BattleCamera::Ins();
    if (!shown || !camera) return;
    camera->SetCameraHigh();
    m_BattleSettleParam->m_bTimeOver = bTimeOver;
    // The flight to the base takes 2 seconds, and the turn set below has the same length, so both
    // end together.
    camera->SetCameraParam_GodMove(shown->Owner()->Position(), kFlight);
    camera->StartCameraState(static_cast<int>(CameraPhaseType::God));
    camera->SetCameraParam_GodRotate1V1(0, kFlight);
    // When time ran out, the death is played from here, with no killer to pass on.
    if (bTimeOver) m_ActorDisplayMgr->OnDie(lost, nullptr);
}

void BattleSceneDisplay::HideGround() {
    if (DynGroundRenderMgr* ground = DynGroundRenderMgr::Instance())
        ground->HideDynGroundRenderMesh();
    UIManager::Instance()->HideBackCavas();
}

void BattleSceneDisplay::ShowSurrender(const BattleActorExport* only) {
    BattleUIHelper* const helper = BattleUIHelper::Ins();
    // Reads the surrendered legion and clears it in one step, so the same surrender is not shown
    // twice. 0 stands for no surrender, and also results when there is no helper.
    const int surrendered = helper ? std::exchange(helper->m_SurrendlegionType, 0) : 0;
    if (!surrendered) return;
    for (const BattleTeamExport* team : m_BattleExport->GetTeamList())
        for (BattleActorExport* base : team->GetMember(BattleActorType::BASE))
            if (static_cast<int>(base->GetLegionType()) == surrendered && (!only || base == only))
                m_ActorDisplayMgr->OnDie(base, nullptr);
}

BattleSceneDisplay::LostBases BattleSceneDisplay::FindLostBases(BattleRusult result) const {
    // Any result other than JUSTICE_WIN makes LEGION_JUSTICE the loser, so callers must sort out
    // NO_WIN first, as OnBattleResult() does.
    const LegionType loser =
        result == BattleRusult::JUSTICE_WIN ? LegionType::LEGION_EVIL : LegionType::LEGION_JUSTICE;
    TList<BattleActorExport*> bases;
    for (const BattleTeamExport* team : m_BattleExport->GetTeamList())
        for (BattleActorExport* member : team->GetMember(BattleActorType::BASE))
            if (member->GetLegionType() == loser && member->GetTeamType() != BattleTeamType::WHITE)
                bases.Add(member);
    LostBases found;
    BattleActorExport *last = nullptr, *byTeam = nullptr;
    bool fellTogether = true;
    for (BattleActorExport* base : bases) {
        if (base->IsALive()) {
            // With several standing bases, `standing` ends up as the last of them, so it is only
            // meaningful together with a count of 1.
            ++found.alive;
            found.standing = base;
        }
        // Stays true only while every base has the same dead time as the first; one different
        // value settles the matter for good.
        fellTogether = fellTogether && base->GetDeadTime() == bases[0]->GetDeadTime();
        // On equal times the earlier base in the list is kept. With dead times of 5000 and 9000,
        // the base with 9000 is chosen.
        if (!last || base->GetDeadTime() > last->GetDeadTime()) last = base;
        const auto isOneOf = [](const BattleActorExport* actor, BattleTeamType a,
                                BattleTeamType b) {
            return actor->GetTeamType() == a || actor->GetTeamType() == b;
        };
        // PINK or YELLOW wins over GREEN or PURPLE in either order: GREEN then PINK gives PINK,
        // and PINK then GREEN keeps PINK. Within one of these pairs the later base wins, so GREEN
        // then PURPLE gives PURPLE.
        if (!byTeam || isOneOf(byTeam, BattleTeamType::GREEN, BattleTeamType::PURPLE) ||
            isOneOf(base, BattleTeamType::PINK, BattleTeamType::YELLOW))
            byTeam = base;
    }
    // Equal dead times cannot tell which base fell last, so the team decides then. With no bases
    // at all both candidates are null, and so is the result.
    found.fallen = fellTogether ? byTeam : last;
    return found;
}

void BattleSceneDisplay::OnSurrenderResult(int legionType) {
    // The flag is only set when the core accepts the decision; a refused one leaves it as it was.
    if (BattleCore::DecisionDisplay(static_cast<LegionType>(legionType), false, false))
        surrender_flag = 1;
}

void BattleSceneDisplay::OnBattleFinishing() {
    constexpr float kMinWaitTime = 0.5f;
    Guarded([this] {
        // Sent before the windows are destroyed, so that those that listen can still react.
        UI::UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_GAME_FINISHING, *m_BattleSettleParam);
        UIBattleContext::ResetGuideSetting();
        AudioMgr::Ins()->StopAudio(AudioMgr::AudioType::AUDIO_MUSIC);
        UIManager::Instance()->HideAllWindow();
        UIManager::Instance()->DestroyAllWindows();
    });
    // Stands outside the guard, so the countdown begins even if closing the windows or stopping
    // the music failed.
    m_BattleFinishingStartTime = engine::Clock::RealTime();
    // Keeps a short pause when no longer one was set: 8 stays 8, while 0 becomes 0.5.
    m_BattleFinishingWaitTime = std::max(m_BattleFinishingWaitTime, kMinWaitTime);
}

void BattleSceneDisplay::OnBattleFinished() {
    // Must come first: ClearPool() resets the counters that the running effects still decrement.
    if (m_RuntimeFlowDisplayMgr) m_RuntimeFlowDisplayMgr->StopAll();
    EffectMgr::ClearPool();
    engine::Assets::UnloadUnreferenced();
    // Set last, so that it marks the pools as cleared and the unused assets as unloaded.
    m_GCFinish = true;
}

void BattleSceneDisplay::OnBattleFinishReq() {
    PlayerDataMgr::GetDataMgr<MatchDataMgr>()->OnC2sZelvoOverGameReq();
}

void BattleSceneDisplay::OnBattleNotMatch(bool IsBattleNotMatch) {
    if (!IsBattleNotMatch) return;
    // Otherwise the client would reconnect, and leave while the player still reads this.
    if (NetMgr* net = NetMgr::Instance()) net->CloseBattleServers();
    UI::UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_GAME_FINISHING, *m_BattleSettleParam);
    UIBattleContext::ResetGuideSetting();
    AudioMgr::Ins()->StopAudio(AudioMgr::AudioType::AUDIO_MUSIC);
    // Runs only once the player confirms. The windows stay until then, because destroying them
    // earlier would take the message box with them.
    const auto leave = [] {
        UIManager::Instance()->HideAllWindow();
        UIManager::Instance()->DestroyAllWindows();
        // The display may be gone by the time of the answer. If it is not, its effects are stopped
        // before the scene changes.
        if (m_Inst) m_Inst->OnBattleFinished();
        GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
    };
    UIMessageBox::Show({.content = TextOf(Texts::BattlesDiffer),
                        .confirmCallback = leave,
                        .m_SureStr = TextOf(Texts::BackToLobby)});
}

void BattleSceneDisplay::ShowBattleMain(BattleTeamExport* team) {
    ShowRequiredWindow("UIBattleMain", team);
}

void BattleSceneDisplay::ShowRequiredWindow(UIWindowName name, const std::any& param) {
    constexpr auto kRequester = GameSpeedCtlType::WelCome;
    // The callback and both answers can run after this call has returned, so the name and the
    // parameter are captured as copies.
    UIManager::Instance()->ShowWindow(name, param, {}, [name, param](const std::string& path) {
        UIManager& ui = *UIManager::Instance();
        ui.DisableWindow("UICommonLoading");
        // The callback does not itself tell success from failure; the presence of the window does.
        // Nothing is asked if the battle has ended meanwhile.
        if (!m_Inst || ui.GetUIWindow(name)) return;
        // The battle stands still while the question is open. Both answers must resume it with the
        // same requester, or it would stay paused.
        GameSpeedManager::Instance().Pause(kRequester);
        const auto retry = [name, param] {
            GameSpeedManager::Instance().Resume(kRequester);
            // Starts over from the beginning, so another failed load pauses the battle and asks
            // again.
            if (m_Inst) ShowRequiredWindow(name, param);
        };
        const auto goToLobby = [] {
            GameSpeedManager::Instance().Resume(kRequester);
            if (m_Inst) GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
        };
        AskAfterFailedLoad(path, retry, LoadFallback::ToLobby, goToLobby);
    });
}

void BattleSceneDisplay::SetBattleStatistics() {
    // Writes into the object shared with UIBattleContext, so OnInit() must have run.
    m_BattleSettleParam->bNetBattle = m_BattleExport->IsNetMode();
    m_BattleSettleParam->battleResult = m_BattleExport->GetBattleRusult();
    m_BattleSettleParam->myLegionType = BattleCore::GetSrcControlLegionType();
    m_BattleSettleParam->myTeamType = BattleCore::GetSrcControlBattleTeamType();
    // Copied, as the result may outlive the battle.
    if (const CSStatisticsBattle* statistics = m_BattleExport->GetCSStatisticsBattle())
        m_BattleSettleParam->statisticsBattle =
            std::make_shared<const CSStatisticsBattle>(*statistics);
}

void BattleSceneDisplay::SetEmptyBattleResultNotify() {
    constexpr int kAgainstTheComputer = 2;
    auto notify = std::make_shared<proto::S2cBattleResultNotify>();
    notify->result = static_cast<int32_t>(m_BattleExport->GetBattleRusult());
    // Only these four members are filled in, from the battle and the local clock; the others keep
    // their defaults. A notification stored earlier is replaced.
    notify->battle_time = m_BattleExport->GetBattleAccuTime();
    notify->multi_mode = kAgainstTheComputer;
    notify->battle_end_time = static_cast<int32_t>(engine::Clock::UnixTime());
    m_BattleSettleParam->battleResultNotify = std::move(notify);
}

// --- teams ---

void BattleSceneDisplay::OnTeamGoldChange(BattleTeamType /*teamType*/, int /*curGold*/) {
    // The message carries neither team nor amount, so a window that shows gold has to look up the
    // current value.
    UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_GOLD_CHANGE);
}

void BattleSceneDisplay::ShowSkillChooseUI(const TList<SkillSlotParam>& skillSlotParams,
                                           bool bBossReward) {
    // A boss reward is not a choice: only the first offer is announced, an empty list shows
    // nothing, and CanShop() is not asked.
    if (bBossReward) {
        if (skillSlotParams.Count() > 0) AnnounceDrop(skillSlotParams[0].shopDescExport);
        return;
    }
    if (!m_BattleExport->CanShop()) return;
    UIBattleShopData shop;
    for (const SkillSlotParam& offer : skillSlotParams) shop.skillSlotParams.push_back(offer);
    UIManager::Instance()->ShowWindow("UIBattleShop", shop);
}

void BattleSceneDisplay::AnnounceDrop(const BattleShopDescExport* goods) {
    // Posted from the window's callback, as the window may not be there yet when ShowWindow()
    // returns. The goods are captured as a plain pointer and must stay valid until then.
    UIManager::Instance()->ShowWindow("UIBattleDrop", {}, {}, [goods](const std::string&) {
        UIManager::PostMessage(UIMsgIDDef::ON_BOSS_DROP, goods);
    });
}

void BattleSceneDisplay::DropGold(int goldCount, const LogicVector3& pos) {
    if (goldCount < 1) return;
    AudioMgr::Ins()->PlayAudio(AudioPath::DropCoin, AudioMgr::AudioType::AUDIO_EFFECT);
    const BattleCamera* camera = BattleCamera::Ins();
    engine::Vec3 onScreen;
    // Without a camera the position keeps its default value, but the message is still sent so that
    // the gold is counted.
    if (camera && camera->mCamera) onScreen = camera->WorldLogicPosToScreenPoint(pos);
    UIManager::PostMessage(
        UIMsgIDDef::ON_BATTLE_DIE_DROP_GOLD,
        UCommonFloatingInfo{.startPos = UIManager::Instance()->SceenPosToWorldPos(onScreen),
                            .endPos = {},
                            .count = goldCount});
}

void BattleSceneDisplay::ObtainGoods(const BattleShopDescExport* shopDescExport) {
    UIManager::PostMessage(UIMsgIDDef::ACTOR_BUY_BATTLE_SHOP_ITEM, shopDescExport);
}

void BattleSceneDisplay::OnBattleLevelUp(int level) {
    UIManager::PostMessage(UIMsgIDDef::UI_BATTLE_LEVELUP, level);
}

void BattleSceneDisplay::OnSkillDurationChange(int skillId, int duation, bool bStartCast,
                                               bool bEnd) {
    UIManager::PostMessage(UIMsgIDDef::BATTLE_SKILL_DURATION_CHANGE, skillId, duation, bStartCast,
                           bEnd);
}

void BattleSceneDisplay::SyncPlayerSetting(BattleTeamType teamType,
                                           const BattleEventArgs_TeamSetting& evt) {
    // Settings of other teams are dropped, as the windows show those of the controlled team.
    if (teamType == BattleCore::GetControlBattleTeamType())
        UIManager::PostMessage(UIMsgIDDef::ON_SYNCPLAYERSETTING, evt);
}

void BattleSceneDisplay::SetRefugeTrigger(BattleActorExport* actor, bool trigger) {
    if (actor && actor->GetTeamType() == BattleCore::GetControlBattleTeamType())
        UIManager::PostMessage(UIMsgIDDef::UI_BATTLE_ACTOR_REFUGE_CHANGE, actor, trigger);
}

// --- effects of skills, buffs and deaths ---

int BattleSceneDisplay::ExecuteBattleDispayFlow(const std::string& flow,
                                                const RuntimeFlowParam& param) {
    int index = 0;
    // The index is assigned only if the flow starts, so a missing manager or an exception yields
    // 0.
    Guarded([&] { index = mDisplayFlowMgr ? mDisplayFlowMgr->ExecuteFlow(flow, param) : 0; });
    return index;
}

void BattleSceneDisplay::StopBattleDispayFlow(int seqIndex) {
    if (mDisplayFlowMgr) Guarded([&] { mDisplayFlowMgr->StopFlow(seqIndex); });
}

int BattleSceneDisplay::ExecuteDisplayFlow(const RTFlowDisplayCmdInput& input) {
    int id = 0;
    // Returns the id that StopDisplayFlow() and the methods sending parameters expect, or 0 after
    // an exception. Call these between OnInit() and OnUninit(), while the manager exists.
    Guarded([&] { id = m_RuntimeFlowDisplayMgr->ExecuteDisplayFlow(input); });
    return id;
}

void BattleSceneDisplay::StopDisplayFlow(int id) {
    Guarded([&] { m_RuntimeFlowDisplayMgr->StopDisplayFlow(id); });
}

void BattleSceneDisplay::DisplayFlowParam_Variation(int id, const RTFlowDisplayCmdArgs& arg) {
    Guarded([&] {
        // The id picks the running flow, and the member pointer picks the node method that
        // receives the arguments. The methods below work alike, so their arguments must match that
        // node method in order and type.
        m_RuntimeFlowDisplayMgr->Notify(id, &RTFlowDisplayNode::DisplayFlowParam_Variation, arg);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_RectRayNode(int id, const LogicVector3& curDir) {
    Guarded([&] {
        m_RuntimeFlowDisplayMgr->Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_RectRayNode,
                                        curDir);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_ExorcismNode(int id, const LogicVector3& startPos,
                                                           const LogicVector3& targetPos1, int inc1,
                                                           int flyTime1,
                                                           const LogicVector3& targetPos2, int inc2,
                                                           int flyTime2, bool bFlyback) {
    Guarded([&] {
        // The flight has two legs, each with its own target, increment and flying time, in that
        // order.
        m_RuntimeFlowDisplayMgr->Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_ExorcismNode,
                                        startPos, targetPos1, inc1, flyTime1, targetPos2, inc2,
                                        flyTime2, bFlyback);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_ReboundNode(int id, BattleActorExport* startActor,
                                                          BattleActorExport* endActor,
                                                          int flyTime) {
    Guarded([&] {
        m_RuntimeFlowDisplayMgr->Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_ReboundNode,
                                        startActor, endActor, flyTime);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_MoveCameraNode(int id, const MoveCameraArgs& args) {
    Guarded([&] {
        m_RuntimeFlowDisplayMgr->Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_MoveCameraNode,
                                        args);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_EmissionFlueEffectNode(
    int id, int mode, int flyTime, const LogicVector3& targetPos) {
    Guarded([&] {
        m_RuntimeFlowDisplayMgr->Notify(
            id, &RTFlowDisplayNode::SendDisplayFlowParam_EmissionFlueEffectNode, mode, flyTime,
            targetPos);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_WolfRiderHookNode(int id,
                                                                const LogicVector3& backStartPos,
                                                                const LogicVector3& backTargetPos,
                                                                int backFlyTime) {
    Guarded([&] {
        m_RuntimeFlowDisplayMgr->Notify(id,
                                        &RTFlowDisplayNode::SendDisplayFlowParam_WolfRiderHookNode,
                                        backStartPos, backTargetPos, backFlyTime);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_SpeedMoveNode(int id, const LogicVector3& startPos,
                                                            const LogicVector3& endPos) {
    Guarded([&] {
        m_RuntimeFlowDisplayMgr->Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_SpeedMoveNode,
                                        startPos, endPos);
    });
}

void BattleSceneDisplay::SendDisplayFlowParam_AreaTrapNode(int id, int scale) {
    Guarded([&] {
        m_RuntimeFlowDisplayMgr->Notify(id, &RTFlowDisplayNode::SendDisplayFlowParam_AreaTrapNode,
                                        scale);
    });
}

// --- visibility ---

bool BattleSceneDisplay::GetLodEffectVisable(LODEffectType effectType, BattleActorExport* caster,
                                             BattleActorExport* target) {
    const LODMgr* lod = LODMgr::Ins();
    // Without a LODMgr the effect counts as invisible.
    return lod && lod->GetEffectVisable(effectType, caster, target);
}

int BattleSceneDisplay::RandomForDisplay(int low, int end) {
    return engine::Random::Int(low, end);
}

void BattleSceneDisplay::MapFowViewChange(MapFogViewType type) {
    if (BattleCamera* camera = BattleCamera::Ins())
        camera->SetFOWEnable(type != MapFogViewType::ALLOPEN);
    UIManager::PostMessage(UIMsgIDDef::ON_BATTLE_MAPFOG_CHANGE, type);
}

void BattleSceneDisplay::OnDebugDump(const std::string& strLog) {
    UIManager::Instance()->ShowWindow("UIExceptionDialog", strLog);
}
