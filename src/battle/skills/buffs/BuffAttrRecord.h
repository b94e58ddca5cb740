#pragma once

#include "battle/Names.h"

/// What a buff added to attributes, so that its end takes back exactly that, whatever the sums have
/// come to be meanwhile. Room for four attributes of the unit and for four of each other kind.
class BuffAttrRecord {
  public:
    void AttrRecordAdd(ResAttrType attrID, int value, ATTRADDTYPE addType);
    void AttrRecordRemove(ResAttrType attrID, int value, ATTRADDTYPE addType);
    int GetRecordAttr(ResAttrType attrID, ATTRADDTYPE addType) const;

    void AttrRecordAdd(int skillID, ResSkillAttrType attrID, int value, ATTRADDTYPE addType);
    void AttrRecordRemove(int skillID, ResSkillAttrType attrID, int value, ATTRADDTYPE addType);
    int GetRecordAttr(int skillID, ResSkillAttrType attrID, ATTRADDTYPE addType) const;

    void AttrRecordAdd(SkillDescType type, ResSkillAttrType attrID, int value, ATTRADDTYPE addType);
    void AttrRecordRemove(SkillDescType type, ResSkillAttrType attrID, int value,
                          ATTRADDTYPE addType);
    int GetRecordAttr(SkillDescType type, ResSkillAttrType attrID, ATTRADDTYPE addType) const;

    void OnClear() { *this = {}; }
    void State(StateVisitor& visit) const;

  private:
    struct Record {
        int owner = 0;   ///< a skill, or a kind of skills
        int attrID = 0;  ///< 0 while free
        int parts[5] = {};

        void State(StateVisitor& visit) const;
    };
    using Records = Record[4];

    static void Change(Records& records, int owner, int attrID, int value, ATTRADDTYPE addType);
    static void Remove(Records& records, int owner, int attrID, int value, ATTRADDTYPE addType);
    static int Get(const Records& records, int owner, int attrID, ATTRADDTYPE addType);

    Records m_Attrs;
    Records m_SkillAttrs;
    Records m_SkillDescAttr;
};
