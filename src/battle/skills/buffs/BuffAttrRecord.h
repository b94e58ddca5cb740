#pragma once

#include "battle/Fwd.h"

/// Records what a buff has added to attributes, so that exactly this is removed when the buff ends.
/// Has room for four attributes of the unit and four of its skills.
class BuffAttrRecord {
  public:
    void AttrRecordAdd(ResAttrType attrID, int value, ATTRADDTYPE addType) {
        Add(m_Attrs, 0, static_cast<int>(attrID), value, addType);
    }
    void AttrRecordRemove(ResAttrType attrID, int value, ATTRADDTYPE addType) {
        Remove(m_Attrs, 0, static_cast<int>(attrID), value, addType);
    }
    int GetRecordAttr(ResAttrType attrID, ATTRADDTYPE addType) const {
        return Get(m_Attrs, 0, static_cast<int>(attrID), addType);
    }

    // For all skills of one kind
    void AttrRecordAdd(SkillDescType type, ResSkillAttrType attrID, int value,
                       ATTRADDTYPE addType) {
        Add(m_SkillDescAttr, static_cast<int>(type), static_cast<int>(attrID), value, addType);
    }
    void AttrRecordRemove(SkillDescType type, ResSkillAttrType attrID, int value,
                          ATTRADDTYPE addType) {
        Remove(m_SkillDescAttr, static_cast<int>(type), static_cast<int>(attrID), value, addType);
    }
    int GetRecordAttr(SkillDescType type, ResSkillAttrType attrID, ATTRADDTYPE addType) const {
        return Get(m_SkillDescAttr, static_cast<int>(type), static_cast<int>(attrID), addType);
    }

    void OnClear() { *this = {}; }
    void State(StateVisitor& visit) const;

  private:
    struct Record {
        int owner = 0;   // kind of skills; 0 for the unit itself
        int attrID = 0;  // 0: free entry
        int parts[5] = {};

        void State(StateVisitor& visit) const;
    };
    using Records = Record[4];

    static void Add(Records& records, int owner, int attrID, int value, ATTRADDTYPE addType);
    static void Remove(Records& records, int owner, int attrID, int value, ATTRADDTYPE addType);
    static int Get(const Records& records, int owner, int attrID, ATTRADDTYPE addType);

    Records m_Attrs;
    Records m_SkillDescAttr;
};
