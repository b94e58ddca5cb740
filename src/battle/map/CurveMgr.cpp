/*
 * Loads curves, each a key with a list of points, from an XML resource and hands out copies of the
 * points by key. PreloadCurveData() fetches the bytes and ParseCurveXml() goes through the
 * elements below the root, adding each curve that ReadCurve() accepts. A damaged curve is logged
 * and left out as a whole, while the others remain available. Until the data is loaded, a lookup
 * gives an empty list.
 */
#include "battle/map/CurveMgr.h"

#include <charconv>
#include <pugixml.hpp>

#include "codec/ResourceMgrExport.h"
#include "foundation/LogContext.h"
#include "foundation/LogUtils.h"
#include "foundation/XmlUtils.h"

namespace {

/// False when the attribute is not a number.
bool ReadNumber(const pugi::xml_node& element, const char* name, int& value) {
    const std::string_view text = element.attribute(name).value();
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The number must fill the whole text: "12" passes, while "12a", "1.5" and " 12" do not. A
    // missing attribute or a value too large for int fails as well.
    return error == std::errc() && end == text.data() + text.size();
}

bool ReadPoint(const pugi::xml_node& element, LogicVector3& point) {
    int index;  // ignored: the points keep the order of the file
    return ReadNumber(element, "CurveIndex", index) &&
           ReadNumber(element, "CurveVectorX", point.x) &&
           ReadNumber(element, "CurveVectorY", point.y) &&
           ReadNumber(element, "CurveVectorZ", point.z);
}

/// The points are below the second child. The first must be an element, and is ignored.
bool ReadCurve(const pugi::xml_node& element, Curve& curve) {
    const pugi::xml_node first = element.first_child();
    if (!ReadNumber(element, "CurveId", curve.m_CurveKey) || first.type() != pugi::node_element ||
        !first.next_sibling())
        return false;
    for (const pugi::xml_node& child : first.next_sibling()) {
        if (child.type() != pugi::node_element) continue;
        // The point is added before it is read, so a failure leaves an incomplete curve, which the
        // caller must discard.
        if (!ReadPoint(child, curve.logicPointList.emplace_back())) return false;
    }
    return true;
}

}  // namespace

void CurveMgr::PreloadCurveData() {
    // Emptied before loading, so after a failed load no old curves remain.
    m_CurveList.clear();
    if (const auto bytes = ResourceMgrExport::Instance().GetResBytes(m_CurveDataPath)) {
        const LogContext reading(m_CurveDataPath);
        return ParseCurveXml(*bytes);
    }
    LogUtils::LogError("CurveMgr.LoadAsset.txtisnull!:{0}", m_CurveDataPath);
    LogUtils::LogError("CurveMgr.PreloadCurveData.bytesisnull:{0}", m_CurveDataPath);
}

/// The root is the document's second node: the declaration comes first.
void CurveMgr::ParseCurveXml(std::string_view bytes) {
    pugi::xml_document document;
    if (!XmlUtils::Load(bytes, document)) return;
    // With a single node at the top level, `root` is a null node and the loop does not run.
    const pugi::xml_node root = document.first_child().next_sibling();
    for (const pugi::xml_node& element : root) {
        if (element.type() != pugi::node_element) return;
        Curve curve;
        if (ReadCurve(element, curve))
            m_CurveList.push_back(std::move(curve));
        else
            LogUtils::LogError("CurveMgr.ParseCurveXml: damaged curve {0}",
                               element.attribute("CurveId").value());
    }
}

void CurveMgr::GetCurvePathByKey(int key, TList<LogicVector3>& outPath) {
    outPath.Clear();
    for (const Curve& curve : m_CurveList) {
        // If a key occurs twice, the curve that comes first in the file is used.
        if (curve.m_CurveKey != key) continue;
        for (const LogicVector3& point : curve.logicPointList) outPath.Add(point);
        return;
    }
}

void CurveMgr::Clean() {
    m_CurveList = {};
}
