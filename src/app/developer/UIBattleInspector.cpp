/*
 * Provides debug views for a battle: the properties of a tapped unit, frame rate and timings, an
 * editor for one animated number, a start form for test battles and a tip over neutral monsters.
 * The components work independently and read the battle through BattleExport::GetInstance, which
 * can be null, so they test it before use. The unit view and the timings poll each frame, while
 * the number field and the start form react to input. Describe ties their members and some methods
 * to names, which must stay in step with the members.
 */
#include "app/developer/UIBattleInspector.h"

#include <algorithm>

#include "battle/actors/ActorTypes.h"
#include "battle/core/BattleCore.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/core/export/MobaSkillExport.h"
#include "battle/map/MapConfig.h"
#include "display/batch/DynMeshRenderMgr.h"
#include "display/camera/BattleCamera.h"
#include "display/effects/EffectMgr.h"
#include "display/lod/LODMgr.h"
#include "display/scene/BattleSceneDisplay.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"
#include "engine_core/Parse.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/BattleAutoTestDebug.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIMainContext.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"
#include "tables/lobby/LevelOfDetail.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIManager.h"

// --- a unit ---

void UIBattleInspector::Describe(engine::Fields& f) {
    f("m_ActorNameText", &UIBattleInspector::m_ActorNameText);
    f("m_ActorIcon", &UIBattleInspector::m_ActorIcon);
    f("m_PropertyContent", &UIBattleInspector::m_PropertyContent);
}

// The list has a pool of 16 cells for all attributes, and the callback asks PropertyOf for the
// text of whichever row a cell shows.
void UIBattleInspector::Created() {
    constexpr int kRows = 16;
    m_PropertyContent->InitPool(kRows);
    m_PropertyContent->updateChildrenCallback = [this](int index, engine::Object* cell) {
        EngineUtils::SetText(cell->GetInChildren<engine::Text>(), PropertyOf(index));
    };
}

// Starts empty each time the view is enabled, so that no unit from an earlier use is read again.
void UIBattleInspector::Enabled() {
    m_DisplayedActor = nullptr;
    m_PropertyContent->SetAmount(0, true);
    EngineUtils::SetActive(m_ActorIcon, false);
    EngineUtils::SetActive(m_ActorNameText, false);
}

void UIBattleInspector::Frame() {
    constexpr int kTapRadius = 6000;  // tolerance of a tap
    // Attributes change during the battle without telling this view, so the rows are filled again
    // each frame.
    if (m_DisplayedActor) m_PropertyContent->RefeshAll();
    const BattleExport* battle = BattleExport::GetInstance();
    const BattleCamera* camera = BattleCamera::Ins();
    if (!battle || !camera || !engine::Input::PointerPressed()) return;
    TList<BattleActorExport*> touched;
    // Searches around the tapped point instead of requiring an exact hit. At the 10000 units per
    // metre that UIBattleGM uses, the radius is 0.6 m. When several units are in range, the first
    // in the list is shown, and a tap on empty ground keeps the current one.
    battle->GetFindRangeActors(
        touched, camera->ScreenPointToWorldLogicPos(engine::Input::PointerPosition()), kTapRadius,
        true, static_cast<int>(BattleCore::GetControlBattleTeamType()),
        static_cast<int>(TeamLegionType::LEGION_FRIEND));
    if (touched.Count() > 0) ShowProperty(touched[0]);
}

void UIBattleInspector::ShowProperty(BattleActorExport* actor) {
    if (!actor) return;
    // Set before SetAmount, because PropertyOf reads the unit as soon as a row is filled.
    m_DisplayedActor = actor;
    // A dogface is shown by the icon and any other unit by its name, so exactly one of the two is
    // visible.
    EngineUtils::SetActive(m_ActorIcon, actor->IsDogface());
    EngineUtils::SetActive(m_ActorNameText, !actor->IsDogface());
    m_ActorNameText->SetText(GetActorName(*actor));
    // One row per attribute value below EN_ATTR_MAX. Row 0 does not show an attribute but the
    // attack distance.
    m_PropertyContent->SetAmount(static_cast<int>(ResAttrType::EN_ATTR_MAX), true);
}

std::string UIBattleInspector::GetActorName(const BattleActorExport& actor) {
    using enum BattleActorType;
    using enum BattleActorSubType;
    switch (actor.GetBattleActorType()) {
        case DOGFACE:
            return "DOGFACE";
        case TOWER:
            return "防御塔";
        case GOLDMINE:
            return "晶矿";
        case BASE:
            return "基地";
        case MINER:
            return "矿工";
        case GATE:
            return "城门";
        // A camp gets its name from its subtype in the switch below. Other unknown types return an
        // empty name at once.
        case CAMP:
            break;
        default:
            return "";
    }
    switch (actor.GetActorSubType()) {
        case SUBTYPE_LIGHTBARRACKS:
            return "轻兵营";
        case SUBTYPE_HEAVYBARRACKS:
            return "重兵营";
        case SUBTYPE_FLIGHTBARRACKS:
            return "飞行兵营";
        case SUBTYPE_MAGICTOWER:
            return "法术塔";
        default:
            return "";
    }
}

std::string UIBattleInspector::PropertyOf(int index) const {
    if (!m_DisplayedActor) return "";
    // The row index is itself the attribute type, so the order of ResAttrType decides the order of
    // the rows.
    if (index > 0) {
        const auto type = static_cast<ResAttrType>(index);
        return Format("{0}:{1}", type, m_DisplayedActor->GetAttr(type));
    }
    // Row 0 shows the distance of the first skill in the list, or a text for "none" when the unit
    // has no skills.
    const TList<MobaSkillExport*>& skills = m_DisplayedActor->GetAllSkillsList();
    return skills.Count() > 0 ? Format("攻击距离:{0}", skills[0]->GetAttackDistance())
                              : "攻击距离:无";
}

// --- frame rate and timings ---

void UIBattleProfile::Describe(engine::Fields& f) {
    f("m_DebugText", &UIBattleProfile::m_DebugText);
    f("m_FpsText", &UIBattleProfile::m_FpsText);
    f("m_FpsControlText", &UIBattleProfile::m_FpsControlText);
    f.Method("StartFpsRecord", &UIBattleProfile::StartFpsRecord);
    f.Method("Close", &UIBattleProfile::Close);
}

void UIBattleProfile::Frame() {
    constexpr float kMilliseconds = 1000;
    constexpr int kSlowStep = 15;
    const BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return;
    const int logic = BattleCore::m_LastLogicElaspedTime;
    // The highest values are kept for as long as this component lives; starting a recording does
    // not reset them.
    m_LogicElaspedTimeMax = std::max(m_LogicElaspedTimeMax, logic);
    // Keeps the last step that took longer than 15, so that a short stall stays readable. After
    // steps of 12, 20 and 9 the text shows 9 as current and 20 as both highest and last.
    if (logic > kSlowStep) m_LastLogicElaspedTime = logic;
    // The cast drops fractions: 0.0049 is shown as 4.
    const int shown = static_cast<int>(BattleSceneDisplay::m_LastElaspedTime * kMilliseconds);
    m_BattleDisplayElaspedTimeMax = std::max(m_BattleDisplayElaspedTimeMax, shown);
    const int ground = static_cast<int>(DynGroundRenderMgr::m_LastElaspedTime * kMilliseconds);
    m_DynGroundElaspedTimeMax = std::max(m_DynGroundElaspedTimeMax, ground);
    const int fps = LogicCoreBehavior::instance->GetFps();
    m_DebugText->SetText(
        Format("帧率:{0},运行帧:{1},帧号:{2}\n", fps, BattleCore::m_LastLogicRunFrame,
               battle->GetCurrentFrame()) +
        Format("逻辑耗时:{0}, 最高:{1},上次:{2}\n战斗显示耗时:{3}, 最高:{4}\n", logic,
               m_LogicElaspedTimeMax, m_LastLogicElaspedTime, shown,
               m_BattleDisplayElaspedTimeMax) +
        Format("DynGround耗时::{0}, 最高:{1}\n", ground, m_DynGroundElaspedTimeMax) +
        Format("屏幕:{0} * {1},垂直同步:{2} (1=60;2=30)\n", engine::Screen::Width(),
               engine::Screen::Height(), engine::Screen::vsyncCount) +
        GetEffectStr());
    m_FpsControlText->SetText(m_RecordingFps ? "停止录制" : "开始录制");
    // Samples are taken only while a battle exists, because Frame returns early without one.
    if (m_RecordingFps) Record(fps);
}

std::string UIBattleProfile::GetEffectStr() {
    // The position of a name is the value of its LODEffectType, so both have to keep the same
    // order.
    constexpr const char* kKinds[] = {"近战", "飞行", "受击",   "技能圈", "技能辅助",
                                      "BUFF", "道具", "法术场", "角色",   "场景"};
    const LODMgr* lod = LODMgr::Ins();
    // Without a LODMgr the text reports high quality.
    const LODType level = lod ? lod->GetLOD() : LODType::LODTYPE_HIGHT;
    const char* quality = level == LODType::LODTYPE_LOW   ? "低"
                          : level == LODType::LODTYPE_MID ? "中"
                                                          : "高";
    std::string text = Format("画质: {0} ,显示特效数目:{1}\n特效细节:\n", quality,
                              EffectMgr::GetTotalEffectAliveNum());
    // Line breaks follow entries 3 and 6, which gives lines of four, three and three kinds.
    for (size_t i = 0; i < std::size(kKinds); ++i)
        text += Format("{0}:{1}  {2}", kKinds[i],
                       EffectMgr::GetRefEffect(static_cast<LODEffectType>(i)),
                       i == 3 || i == 6 ? "\n" : "");
    return text;
}

// One button starts and stops. Stopping keeps the totals, so the last result stays on screen until
// the next start clears them.
void UIBattleProfile::StartFpsRecord() {
    m_RecordingFps = !m_RecordingFps;
    if (m_RecordingFps) m_RecordFpsTimes = m_TotalFps = 0;
}

// Makes these four layers of the interface visible again. The component itself stays as it is.
void UIBattleProfile::Close() {
    using enum UICanvasLayer;
    for (const UICanvasLayer layer : {BK, Mainmenu, Info, Loading})
        EngineUtils::SetActive(UIManager::Instance()->GetLayerRoot(layer), true);
}

void UIBattleProfile::Record(int fps) {
    // The first sample replaces the lowest value of the previous recording, which is why
    // StartFpsRecord need not reset it.
    m_LowestFps = m_RecordFpsTimes ? std::min(m_LowestFps, fps) : fps;
    ++m_RecordFpsTimes;
    m_TotalFps += fps;
    // The counter is raised before this, so the divisor is at least 1. Samples of 60, 45 and 50
    // give 155 / 3 = 51 as a whole number, with 45 as the lowest.
    m_FpsText->SetText(
        Format("平均帧率：{0}　最低帧率：{1}", m_TotalFps / m_RecordFpsTimes, m_LowestFps));
}

// --- number field ---

void UICameraTransEditor::Describe(engine::Fields& f) {
    f("Title", &UICameraTransEditor::Title);
    f("InputField", &UICameraTransEditor::InputField);
    f("Step", &UICameraTransEditor::Step);
    f("receiver", &UICameraTransEditor::receiver);
    f("field", &UICameraTransEditor::field);
    f.Method("OnSub", &UICameraTransEditor::OnSub);
    f.Method("OnAdd", &UICameraTransEditor::OnAdd);
    f.Method("ResetValue", &UICameraTransEditor::ResetValue);
}

void UICameraTransEditor::Created() {
    InputField->onChanged.Add([this](const std::string&) { OnValueChanged(); });
}

// Takes the current number of the target as the start value. Without a receiver, or when the
// target is gone, the field keeps its text and the editor still reports changes through OnEdit.
void UICameraTransEditor::FirstFrame() {
    if (const engine::Object* title = Owner()->Child("Title"))
        EngineUtils::SetText(title->Get<engine::Text>(), Title);
    if (receiver) m_Edited = engine::ClipTarget(*receiver, field);
    if (!m_Edited.IsAlive()) return;
    engine::ClipTarget::Numbers numbers{};
    m_Edited.Read(numbers);
    SetOrgValue(numbers[static_cast<size_t>(field.First())]);
}

// Listeners hear of the change even when there is no target to write to.
void UICameraTransEditor::OnValueChanged() {
    OnEdit.Raise(Value());
    if (!m_Edited.IsAlive()) return;
    engine::ClipTarget::Numbers numbers{};
    // Reads all numbers first and replaces one, so the rest of the array holds current values. The
    // mask has one bit for the edited number: index 2 gives 1 << 2 = 4.
    m_Edited.Read(numbers);
    numbers[static_cast<size_t>(field.First())] = Value();
    m_Edited.Write(numbers, 1u << field.First());
}

// Text that is not a number counts as 0, and OnValueChanged then writes that 0 to the target.
float UICameraTransEditor::Value() const {
    return engine::ParseFloat(InputField->GetText()).value_or(0);
}

void UICameraTransEditor::Set(float value) {
    InputField->SetText(Format("{0}", value));
}

// Keeps the value as the origin as well as showing it, whereas Set changes just the text.
void UICameraTransEditor::SetOrgValue(float value) {
    mOriginValue = value;
    Set(value);
}

// --- automatic test battles ---

void UIBattleAutoTestLogin::Describe(engine::Fields& f) {
    f("m_ServerText", &UIBattleAutoTestLogin::m_ServerText);
    f("m_StartBtn", &UIBattleAutoTestLogin::m_StartBtn);
    f("m_InputField", &UIBattleAutoTestLogin::m_InputField);
    f("m_InputField2", &UIBattleAutoTestLogin::m_InputField2);
}

void UIBattleAutoTestLogin::Created() {
    m_StartBtn->onClick.Add([this] { OnClickStart(); });
}

// The address is read again at each enabling, because it is shared state that can change in
// between.
void UIBattleAutoTestLogin::Enabled() {
    m_ServerText->SetText(Format("Server:{0},port:{1}", UIMainContext::LoginServerIP,
                                 UIMainContext::LoginServerPort));
}

void UIBattleAutoTestLogin::OnClickStart() {
    const std::string& account = m_InputField->GetText();
    const std::string& teammate = m_InputField2->GetText();
    // The account is required, and the check comes before the camera is changed, so a failed start
    // has no effect but the log entry.
    if (account.empty())
        return LogUtils::LogError("UIBattleAutoTestLogin m_InputField text is null!");
    // As after a normal login: otherwise the windows' camera covers the battlefield.
    UIManager::Instance()->GetCamera()->clearFlags = engine::ClearFlags::Depth;
    // The teammate is optional. An empty field passes false and -1, "12" passes true and 12, and
    // text that is not a number passes true and -1.
    if (BattleAutoTestDebug* test = BattleAutoTestDebug::Instance())
        test->StartTest(UIMainContext::LoginServerIP, UIMainContext::LoginServerPort, account,
                        !teammate.empty(), engine::ParseInt(teammate).value_or(-1));
}

// --- neutral monsters ---

void UIFightValueChecker::Describe(engine::Fields& f) {
    f("m_UITipsProty", &UIFightValueChecker::m_UITipsProty);
}

void UIFightValueChecker::FirstFrame() {
    // Only reports the missing battle. LateFrame tests for it again in each frame and can start
    // working later.
    if (!BattleExport::GetInstance())
        LogUtils::LogError("UIFightValueChecker OnInitTeamConfig BattleExport Instance is null");
}

void UIFightValueChecker::LateFrame() {
    constexpr engine::Vec3 m_Offset{0, 0.25f, 0};
    // Hidden first, so that each way out below, including a loop without a match, leaves no tip
    // from the previous frame.
    if (m_Tips) m_Tips->Hide();
    const BattleExport* battle = BattleExport::GetInstance();
    const BattleCamera* camera = BattleCamera::Ins();
    // The map is null whenever the battle is, so testing the map first in the next condition also
    // protects the call on battle.
    const MobaPvpConfig* map = battle ? battle->GetMobaPvpConfig() : nullptr;
    if (!map || !camera || battle->IsNetMode()) return;
    const MapNeutralConfig& neutral = map->stNeutralConfig;
    for (int i = 0; i < neutral.chGourpCnt; ++i) {
        const GroupConfig& group = neutral.astGourpList[i];
        BattleSpawnGroupExport groupState;
        if (group.chGroupType != 1 || !battle->GetBattleSpawnExport()->GetSpawnGroupInfo(
                                          BattleTeamType::WHITE, i, groupState))
            continue;
        const auto toVector = [](const auto& position) {
            return LogicVector3{position.X, position.Y, position.Z};
        };
        // The comparison counts as 1 for a group index other than 0, so one living monster is then
        // left out of the count. With one alive, index 0 gives 1 and goes on, while index 2 gives
        // 0 and is skipped.
        if (groupState.curLiveCnt - (groupState.iGroupIndex != 0) < 1 ||
            !BattleCamera::IsCameraVisiable(toVector(group.stCenterPos).ToFloat(), true))
            continue;
        UIManager& ui = *UIManager::Instance();
        // The tip is copied when it is first needed and reused in later frames.
        if (!m_Tips)
            m_Tips = engine::Copy(m_UITipsProty->Root(), ui.GetLayerRoot(UICanvasLayer::BK))
                         ->Get<UIAttackTips>();
        // Returns at the first group that fits, so at most one tip is visible. The position goes
        // from the battlefield to the screen and from there into the space of the interface, and
        // the offset lifts it slightly.
        return m_Tips->OnInit(
            ui.SceenPosToWorldPos(camera->WorldLogicPosToScreenPoint(toVector(group.stTagPos))) +
            m_Offset);
    }
}

// The tip hangs under a layer of the interface and not under this object, so it would remain there
// if it were not destroyed here.
void UIFightValueChecker::Destroyed() {
    if (m_Tips) engine::Destroy(m_Tips->Owner());
}
