#include "battle/map/navmesh/NavMeshMath.h"

namespace MOBA {

namespace {

/// Products of areas do not fit into 64 bits.
__extension__ typedef __int128 Wide;

int64_t Dot(const LogicVector3& a, const LogicVector3& b) {
    return int64_t{a.x} * b.x + int64_t{a.z} * b.z;
}

/// True when a ray from `pt` crosses the edge a-b. From inside it crosses an odd number of edges.
bool Crosses(const LogicVector3& pt, const LogicVector3& a, const LogicVector3& b) {
    return (pt.z < a.z) != (pt.z < b.z) &&
           pt.x < Div(int64_t{a.x - b.x} * (pt.z - b.z), a.z - b.z) + b.x;
}

}  // namespace

int NavMeshMath::NavVdist2D(const LogicVector3& a, const LogicVector3& b) {
    const LogicVector3 segment = b - a;
    const int64_t square = Dot(segment, segment);
    return square < 10000 ? 0 : static_cast<int>(MathUtils::SqrtD4(square / 10000));
}

void NavMeshMath::Vmin(LogicVector3& mn, const LogicVector3& v) {
    mn = {std::min(mn.x, v.x), std::min(mn.y, v.y), std::min(mn.z, v.z)};
}

void NavMeshMath::Vmax(LogicVector3& mx, const LogicVector3& v) {
    mx = {std::max(mx.x, v.x), std::max(mx.y, v.y), std::max(mx.z, v.z)};
}

void NavMeshMath::Vmad(LogicVector3& dest, const LogicVector3& v1, const LogicVector3& v2,
                       int s_d4) {
    dest = v1 + LogicVector3(v2).ProductD4(s_d4);
}

bool NavMeshMath::NavOverlapBounds(const LogicVector3& amin, const LogicVector3& amax,
                                   const LogicVector3& bmin, const LogicVector3& bmax) {
    return amin.x <= bmax.x && amax.x >= bmin.x && amin.y <= bmax.y && amax.y >= bmin.y &&
           amin.z <= bmax.z && amax.z >= bmin.z;
}

int64_t NavMeshMath::NavDistancePtSegSqr2D(const LogicVector3& pt, const LogicVector3& p,
                                           const LogicVector3& q, int& t) {
    const LogicVector3 segment = q - p;
    const int64_t along = Div(Dot(segment, pt - p) * 10000, Dot(segment, segment));
    t = static_cast<int>(std::clamp<int64_t>(along, 0, 10000));
    LogicVector3 nearest;
    Vmad(nearest, p, segment, t);
    const LogicVector3 rest = nearest - pt;
    return Dot(rest, rest);
}

int64_t NavMeshMath::NavDistancePtSegSqr2D(int x, int z, int px, int pz, int qx, int qz) {
    int t;
    return NavDistancePtSegSqr2D({x, 0, z}, {px, 0, pz}, {qx, 0, qz}, t);
}

bool NavMeshMath::NavDistancePtPolyEdgesSqr(const LogicVector3& pt,
                                            std::span<const LogicVector3> verts, int64_t* ed,
                                            int* et) {
    for (size_t i = 0; i < verts.size(); ++i)
        ed[i] = NavDistancePtSegSqr2D(pt, verts[i], verts[(i + 1) % verts.size()], et[i]);
    return NavPointInPolygon(pt, verts);
}

bool NavMeshMath::NavPointInPolygon(const LogicVector3& pt, std::span<const LogicVector3> verts) {
    bool isInside = false;
    for (size_t i = 0; i < verts.size(); ++i)
        isInside ^= Crosses(pt, verts[i], verts[(i + 1) % verts.size()]);
    return isInside;
}

int64_t NavMeshMath::NavTriArea2D(const LogicVector3& a, const LogicVector3& b,
                                  const LogicVector3& c) {
    return int64_t{c.x - a.x} * (b.z - a.z) - int64_t{c.z - a.z} * (b.x - a.x);
}

bool NavMeshMath::NavIntersectSegSeg2D(const LogicVector3& ap, const LogicVector3& aq,
                                       const LogicVector3& bp, const LogicVector3& bq, int& s,
                                       int& t) {
    const LogicVector3 u = aq - ap, v = bq - bp, w = ap - bp;
    const int64_t d = Vperp2D(v, u);
    if (d == 0) return false;
    s = static_cast<int>(Vperp2D(w, v) * 10000 / d);
    t = static_cast<int>(Vperp2D(w, u) * 10000 / d);
    return true;
}

bool NavMeshMath::NavIntersectSegmentPoly2D(const LogicVector3& p0, const LogicVector3& p1,
                                            std::span<const LogicVector3> verts, int& tmin,
                                            int& tmax, int& segMin, int& segMax) {
    tmin = 0;
    tmax = 10000;
    segMin = segMax = -1;
    const LogicVector3 dir = p1 - p0;
    const int count = static_cast<int>(verts.size());
    // starts with the last edge: of several edges cut at one position, the first counts
    for (int i = 0, j = count - 1; i < count; j = i++) {
        const LogicVector3& from = verts[static_cast<size_t>(j)];
        const LogicVector3 edge = verts[static_cast<size_t>(i)] - from;
        const int64_t n = Vperp2D(edge, p0 - from) / 10000;
        const int64_t d = Vperp2D(dir, edge) / 10000;
        if (d == 0) {
            if (n < 0) return false;
            continue;
        }
        const int64_t t = n * 10000 / d;
        if (d < 0 ? t > tmax : t < tmin) return false;
        if (d < 0 && t > tmin) {
            tmin = static_cast<int>(t);
            segMin = j;
        } else if (d > 0 && t < tmax) {
            tmax = static_cast<int>(t);
            segMax = j;
        }
    }
    return true;
}

bool NavMeshMath::NavClosestHeightPointTriangle(const LogicVector3& p, const LogicVector3& a,
                                                const LogicVector3& b, const LogicVector3& c,
                                                int& h) {
    const LogicVector3 ac = c - a, ab = b - a, ap = p - a;
    const Wide cc = Dot(ac, ac) / 10000, cb = Dot(ac, ab) / 10000, cp = Dot(ac, ap) / 10000;
    const Wide bb = Dot(ab, ab) / 10000, bp = Dot(ab, ap) / 10000;
    const Wide denominator = cc * bb - cb * cb;
    if (denominator == 0) return false;
    const auto u = static_cast<int64_t>((bb * cp - cb * bp) * 10000 / denominator);
    const auto v = static_cast<int64_t>((cc * bp - cb * cp) * 10000 / denominator);
    if (u < -1 || v < -1 || u + v > 10001) return false;
    h = a.y + static_cast<int>((u * ac.y + v * ab.y) / 10000);
    return true;
}

}  // namespace MOBA
