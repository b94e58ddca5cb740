#pragma once

#include <cstdint>
#include <span>

#include "base/LogicVector3.h"

namespace MOBA {

/// The geometry of navigation meshes in integers, so that every device finds the same path. "2D"
/// means seen from above. Polygons are convex; edge i runs from corner i to the next one.
/// Parameters `s` and `t` are positions along a segment: 10000 is its end.
struct NavMeshMath {
    static int Distance(const LogicVector3& a, const LogicVector3& b) {
        return (a - b).magnitudeD4();
    }
    static int NavVdist2D(const LogicVector3& a, const LogicVector3& b);
    static void Vmin(LogicVector3& mn, const LogicVector3& v);
    static void Vmax(LogicVector3& mx, const LogicVector3& v);
    static void Vmad(LogicVector3& dest, const LogicVector3& v1, const LogicVector3& v2, int s_d4);
    static bool NavOverlapBounds(const LogicVector3& amin, const LogicVector3& amax,
                                 const LogicVector3& bmin, const LogicVector3& bmax);

    /// The nearest position is truncated to whole numbers, so distances in cells are coarse.
    static int64_t NavDistancePtSegSqr2D(const LogicVector3& pt, const LogicVector3& p,
                                         const LogicVector3& q, int& t);
    static int64_t NavDistancePtSegSqr2D(int x, int z, int px, int pz, int qx, int qz);
    /// True when `pt` is inside. `ed` and `et` receive the squared distance to each edge and the
    /// nearest position on it.
    static bool NavDistancePtPolyEdgesSqr(const LogicVector3& pt,
                                          std::span<const LogicVector3> verts, int64_t* ed,
                                          int* et);
    static bool NavPointInPolygon(const LogicVector3& pt, std::span<const LogicVector3> verts);

    /// Returns twice the area, with a sign that tells on which side of a-b `c` lies.
    static int64_t NavTriArea2D(const LogicVector3& a, const LogicVector3& b,
                                const LogicVector3& c);
    /// True for the same position, seen from above.
    static bool NavVequal(const LogicVector3& p0, const LogicVector3& p1) {
        return p0.x == p1.x && p0.z == p1.z;
    }
    static int64_t Vperp2D(const LogicVector3& u, const LogicVector3& v) {
        return int64_t{u.z} * v.x - int64_t{u.x} * v.z;
    }
    /// Finds where two lines cross, also beyond the segments. False for parallel lines.
    static bool NavIntersectSegSeg2D(const LogicVector3& ap, const LogicVector3& aq,
                                     const LogicVector3& bp, const LogicVector3& bq, int& s,
                                     int& t);
    /// Cuts a segment down to the part inside a polygon. `segMin` and `segMax` are the edges
    /// through which it enters and leaves; -1 when an end lies inside.
    static bool NavIntersectSegmentPoly2D(const LogicVector3& p0, const LogicVector3& p1,
                                          std::span<const LogicVector3> verts, int& tmin, int& tmax,
                                          int& segMin, int& segMax);
    /// Sets `h` to the height of a triangle at `p`; false when `p` is beside it.
    static bool NavClosestHeightPointTriangle(const LogicVector3& p, const LogicVector3& a,
                                              const LogicVector3& b, const LogicVector3& c, int& h);
};

}  // namespace MOBA
