#pragma once

#include <string>
#include <vector>

#include "display/Fwd.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

enum class RecordStapType : int32_t {
    ChangeCamera = 0,
    RecoverCamera = 1,
    Anima = 2,
    LockCamra = 3,
    FollowCamra = 4
};
const engine::EnumNames& NamesOf(RecordStapType);

/// Runs scripted shots of a battle: at battle frames that the scene sets, it switches cameras,
/// plays their clips, and makes them look at units or follow them.
class CameraRecord : public engine::Component {
  public:
    struct RecordStap {
        static void Describe(engine::Fields& f);
        RecordStapType Typ = RecordStapType::ChangeCamera;
        int WaitFrament = 0;      // battle frame of the step
        int DurationFrament = 0;  // battle frames for which a camera looks or follows
        std::string Para1;        // the clip
        engine::Ref<engine::Object> Obj;
        int ActorId = 0;  // object id of a unit
    };

    static void Describe(engine::Fields& f);
    /// Null in scenes without one.
    static CameraRecord* Ins() { return ins; }

    /// Runs the steps of the current battle frame, once.
    void OnFixedUpdate();
    void Play(const RecordStap& stap);
    static int GetCurFrament();
    /// Hides the camera `obj`. Called by events of clips.
    void Hade();

    void FirstFrame() override;
    void LateFrame() override;

    std::vector<RecordStap> lstRecordStap;
    RecordStapType type = RecordStapType::ChangeCamera;
    engine::Ref<engine::Object> obj;

  private:
    /// Returns the unit of the step, or null when the step is over.
    static const BattleActorExport* FindActiveUnit(const RecordStap& stap, RecordStapType kind);

    static inline engine::Ref<CameraRecord> ins;

    int m_LastFrament = -1;
    RecordStap m_StapLockCamera, m_StapFollowCamera;
    engine::Vec3 m_vPos;              // smoothed point to look at
    engine::Vec3 m_vFollowPos;        // smoothed position of the unit
    engine::Vec3 m_vFollowPosDvalue;  // offset from the unit to the camera
};
