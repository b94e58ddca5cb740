/*
 * Computes laser beams that span the screen, turns them and adds their reflections. ExtendBeam()
 * does the basic step of stretching a beam to the edges and noting which ones it met; Turn() and
 * the reflections build on it. refractedId counts the bounces, and 0 marks an original beam.
 */
#include "battle/skills/nodes/LaserBeams.h"

#include "base/QuaternionD4.h"

namespace {

using Edge = ScreenRect::Edge;

// The end point just gives the direction until ExtendBeam() replaces it. The edge the beam starts
// on is excluded, or it could be found as the exit at once.
void Reflect(const ScreenRect& screen, LaserBeams::List& beams, const LogicVector3& dir,
             const LogicVector3& at, int edge, int refractedId) {
    const Edge from = static_cast<Edge>(edge);
    SegmentLaserInfo beam;
    beam.startPos = at;
    beam.endPos = at + ScreenRect::Reflect(dir, from);
    beam.refractedId = refractedId + 1;
    if (LaserBeams::ExtendBeam(screen, beam, false, from)) beams.push_back(beam);
}

}  // namespace

bool LaserBeams::ExtendBeam(const ScreenRect& screen, SegmentLaserInfo& beam, bool backwards,
                            Edge except) {
    constexpr int kProbe = 100;  // m, longer than any screen
    const LogicVector3 far = Direction(beam.startPos, beam.endPos) * kProbe;
    LogicVector3 end;
    const Edge ahead = screen.FindExit(beam.startPos, beam.startPos + far, except, end);
    if (ahead == ScreenRect::None) return false;
    beam.IntersectionIdOne = ahead;
    if (backwards) {
        // Searches back from the old end point, which is why the new one waits in `end` until this
        // is done.
        const LogicVector3 from = beam.endPos;
        const Edge behind = screen.FindExit(from, from - far, except, beam.startPos);
        if (behind == ScreenRect::None) return false;
        beam.IntersectionIdTwo = behind;
    }
    beam.endPos = end;
    beam.center = (beam.startPos + beam.endPos) / 2;
    return true;
}

bool LaserBeams::Turn(const ScreenRect& screen, List& beams, int angle) {
    MOBA::QuaternionD4 turn;
    turn.FromAngleAxis(angle, LogicVector3::up);
    for (SegmentLaserInfo& beam : beams) {
        // Works on a copy, since ExtendBeam() can fail after changing the beam. Beams earlier in
        // the list stay turned.
        SegmentLaserInfo turned = beam;
        turned.startPos = beam.center;
        turned.endPos = beam.center + turn * Direction(beam.startPos, beam.endPos);
        if (!ExtendBeam(screen, turned, true)) return false;
        beam = turned;
    }
    return true;
}

// Appended beams are visited by the same loop, which builds the chains: with a count of 2, one
// beam grows to three, or to five with `alsoAtStart`. That option needs beams extended backwards,
// which sets IntersectionIdTwo. Call RemoveReflections() before adding again, or the originals are
// reflected twice.
void LaserBeams::AddReflections(const ScreenRect& screen, List& beams, int count,
                                bool alsoAtStart) {
    for (size_t i = 0; i < beams.size(); ++i) {
        const SegmentLaserInfo beam = beams[i];  // copy: the list grows
        if (beam.refractedId >= count) continue;
        const LogicVector3 dir = Direction(beam.startPos, beam.endPos);
        Reflect(screen, beams, dir, beam.endPos, beam.IntersectionIdOne, beam.refractedId);
        if (alsoAtStart && beam.refractedId == 0)
            Reflect(screen, beams, LogicVector3() - dir, beam.startPos, beam.IntersectionIdTwo, 0);
    }
}

void LaserBeams::RemoveReflections(List& beams) {
    std::erase_if(beams, [](const SegmentLaserInfo& beam) { return beam.refractedId > 0; });
}
