/*
 * Connects the drawing code to the rest of the engine: it registers component classes by name,
 * readers by file extension, and functions for phases of the frame loop.
 */
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/AssetReaders.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DebugLines.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/Outline.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/ParticleRenderer.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/SceneDrawing.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TrailRenderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"

namespace engine {

void InstallDrawing() {
    Classes& classes = Classes::Get();
    // The registered name is a separate string, so renaming the C++ class does not change it.
    classes.Add<Camera>("Camera");
    classes.Add<SpriteRenderer>("SpriteRenderer");
    classes.Add<MeshFilter>("MeshFilter");
    classes.Add<MeshRenderer>("MeshRenderer");
    classes.Add<SkinnedMeshRenderer>("SkinnedMeshRenderer");
    classes.Add<LineRenderer>("LineRenderer");
    classes.Add<TrailRenderer>("TrailRenderer");
    classes.Add<Outline>("Outline");
    classes.Add<ParticleSystem>("ParticleSystem");
    classes.Add<ParticleRenderer>("ParticleRenderer");
    Assets::AddReader(".mat", ReadMaterial);
    Assets::AddReader(".obj", ReadMesh);
    Loop::Add(Phase::Animation, &ParticleSystem::StepAll);
    // Three functions share the drawing phase, added in the sequence painters, debug lines, scene.
    // Keep it unless the loop is known not to depend on it.
    Loop::Add(Phase::Drawing, &Painter::PaintAll);
    Loop::Add(Phase::Drawing, &DebugLines::Paint);
    Loop::Add(Phase::Drawing, &SceneDrawing::Run);
}

}  // namespace engine
