/*
 * Reads typed values out of one small XML document and checks what remains when a value is absent
 * or unusable. The fixture parses the document once per test, and Key() passes a default in and
 * returns whatever the reader left there, so a single comparison shows whether the value was read,
 * kept or cleared. The last tests need no fixture: they cover documents that Load refuses and the
 * plain text conversions.
 */
#include "foundation/XmlUtils.h"

#include <gtest/gtest.h>

#include <array>
#include <pugixml.hpp>

#include "LogCapture.h"
#include "base/LogicVector3.h"
#include "foundation/TypeHelper.h"

namespace {

enum class Phase : int32_t { None, Cast = 2 };
// The argument only selects the overload by its type; its value is ignored. The table is static,
// so the returned reference stays valid.
const engine::EnumNames& NamesOf(Phase) {
    static const engine::EnumNames names{{{"None", 0}, {"Cast", 2}}};
    return names;
}

class XmlFields : public testing::Test {
  protected:
    explicit XmlFields() {
        EXPECT_TRUE(XmlUtils::Load(R"(<?xml version="1.0"?>
            <Node ID="7">
              <A name="int" val=" 5 "/> <A name="empty" val=""/> <A name="bad" val="5x"/>
              <A name="float" val="2.5"/> <A name="bool" val="TRUE"/> <A name="byte" val="256"/>
              <A name="text" val="潮 墙"/> <A name="vector" val="100,0,-200"/>
              <A name="two" val="1,2"/> <A name="hole" val="1,x,3"/>
              <A name="enum" val="Cast"/> <A name="number" val="2"/> <A name="list" val="1,2,x"/>
              <src node_id="3"/>
              <Skins name="skins"><S id="10"/><!-- none here --><S id="12"/><S id="13"/></Skins>
              <!-- the search ends here -->
              <A name="after" val="1"/>
            </Node>)",
                                   document));
        node = document.document_element();
    }

    // `value` is both the default and the result: Key("int", 1) gives 5 from the document, while
    // Key("bad", 1) gives back the 1.
    template <class T>
    T Key(const char* name, T value) {
        XmlUtils::XmlKeyToValue(node, name, "val", value);
        return value;
    }

    // Owns the parsed tree. `node` is only a handle into it and must not be used after the
    // document is gone.
    pugi::xml_document document;
    pugi::xml_node node;
};

TEST_F(XmlFields, AreReadByTheirType) {
    EXPECT_EQ(Key("int", 1), 5);
    EXPECT_EQ(Key("float", 1.0f), 2.5f);
    EXPECT_EQ(Key("bool", false), true);
    EXPECT_EQ(Key("text", std::string("old")), "潮 墙");
    EXPECT_EQ(Key("vector", MOBA::LogicVector3::one), MOBA::LogicVector3(100, 0, -200));
    // A part that is no number becomes 0 while its neighbours are kept, unlike "two", where a
    // missing part makes the whole vector zero.
    EXPECT_EQ(Key("hole", MOBA::LogicVector3::one), MOBA::LogicVector3(1, 0, 3));
    EXPECT_EQ(Key("enum", Phase::None), Phase::Cast);

    MOBA::TList<int> list;
    list.Add(9);
    XmlUtils::XmlKeyToValue(node, "list", "val", list);
    ASSERT_EQ(list.Count(), 3);
    // The 9 added before is replaced, not kept in front, and the unreadable "x" still takes a
    // place as 0: 1 * 100 + 2 * 10 + 0 = 120.
    EXPECT_EQ(list[0] * 100 + list[1] * 10 + list[2], 120);

    int id = 0, link = 0;
    XmlUtils::XmlToValue(node, "ID", id);
    XmlUtils::XmlToValue(node, "src", "node_id", link);
    EXPECT_EQ(id, 7);
    EXPECT_EQ(link, 3);
}

TEST_F(XmlFields, MissingValueKeepsNumbersButClearsTextsAndLists) {
    // "after" does exist, but it stands behind a comment among the node's children, where the
    // search by name stops.
    for (const char* name : {"empty", "bad", "missing", "after"})
        EXPECT_EQ(Key(name, 1), 1) << name;
    // 256 does not fit into a byte, so the default stays instead of a value wrapped round to 0.
    EXPECT_EQ(Key("byte", uint8_t{1}), 1);
    const LogCapture log;
    // Enum values are matched by name only. "2" is the number of Cast, yet it is not accepted, and
    // the log names the key.
    EXPECT_EQ(Key("number", Phase::None), Phase::None);
    EXPECT_NE(log.Text().find("number"), std::string::npos);
    EXPECT_EQ(Key("missing", std::string("old")), "");
    EXPECT_EQ(Key("two", MOBA::LogicVector3::one), MOBA::LogicVector3::zero);

    MOBA::TList<bool> list;
    list.Add(true);
    XmlUtils::XmlKeyToValue(node, "empty", "val", list);
    EXPECT_EQ(list.Count(), 0);

    int value = 1;
    XmlUtils::XmlKeyToValue(pugi::xml_node(), "int", "val", value);
    // A null node and a null name both leave the value as it was.
    XmlUtils::XmlKeyToValue(node, nullptr, "val", value);
    EXPECT_EQ(value, 1);
}

struct Skin {
    int id = 0;
    void ParseXmlNode(const pugi::xml_node& element, const int&) {
        XmlUtils::XmlToValue(element, "id", id);
    }
};

TEST_F(XmlFields, FillSkinSlotsByNodePosition) {
    struct {
        std::array<Skin, 3> m_AvatarSpecRess;
    } skins;
    const int nodeTemplate = 0;
    // Children are counted by position, comments included: 10 goes to slot 0, the comment uses up
    // slot 1, 12 goes to slot 2, and 13 finds no slot left.
    XmlUtils::XmlKeyToValue(node, "skins", "val", nodeTemplate, skins);
    const auto& slots = skins.m_AvatarSpecRess;
    EXPECT_EQ(slots[0].id, 10);
    EXPECT_EQ(slots[1].id, 0);
    EXPECT_EQ(slots[2].id, 12);
}

TEST(XmlUtils, RejectsInvalidOrTooDeeplyNestedXml) {
    pugi::xml_document document;
    EXPECT_FALSE(XmlUtils::Load("<a><b></a>", document));
    EXPECT_FALSE(XmlUtils::Load("", document));
    // All opening tags come first, then all closing ones, so the text is well-formed and only its
    // depth of 200000 can be the reason for the refusal.
    std::string deep;
    for (const char* tag : {"<a>", "</a>"})
        for (int i = 0; i < 200000; ++i) deep += tag;
    EXPECT_FALSE(XmlUtils::Load(deep, document)) << "recursive readers would overflow the stack";
}

TEST(TypeHelper, ConvertsInvalidTextToZeroOrFalse) {
    EXPECT_EQ(TypeHelper::StrToIntValue("x"), 0);
    EXPECT_EQ(TypeHelper::StrToByteValue("256"), 0);
    EXPECT_EQ(TypeHelper::StrToByteValue("255"), 255);
    EXPECT_TRUE(TypeHelper::StrToBoolValue(" true "));
    EXPECT_FALSE(TypeHelper::StrToBoolValue("1"));
    EXPECT_EQ(TypeHelper::ToEnumType<Phase>("Cast"), Phase::Cast);
}

}  // namespace
