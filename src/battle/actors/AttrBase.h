#pragma once

#include <vector>

#include "battle/Names.h"

/// One attribute, kept in parts, so that buffs, equipment and runes can each take back exactly what
/// they added. Multipliers count in 1/10000.
struct ST_ATTR {
    int iBaseAdd = 0;
    int iUpAdd = 0;
    int iBaseMulti = 0;
    int iUpMulti = 0;
    int iAllMulti = 0;
    int iTeamGroupBaseAdd = 0;
    bool iFlag = false;  // iLastVal holds the result of the parts
    int iLastVal = 0;

    /// Leaves what the team's group adds.
    void Clear();
    void State(StateVisitor& visit) const;
};

/// A set of attributes, found by their number. One outside of the set is logged and reads as 0.
class AttrBase {
  public:
    explicit AttrBase(int attributes) : m_Attrs(attributes) {}
    virtual ~AttrBase() = default;

    virtual void Clear();
    virtual int GetAttr(int id) = 0;
    int GetBaseAttr(int id) const { return Slot(id).iBaseAdd; }
    int GetUpAttr(int id) { return GetAttr(id) - GetBaseAttr(id); }
    int GetAttr_UpAdd(int id) const { return Slot(id).iUpAdd; }
    int GetAttr_BaseMul(int id) const { return Slot(id).iBaseMulti; }
    int GetAttr_UpMul(int id) const { return Slot(id).iUpMulti; }
    int GetAttr_AllMul(int id) const { return Slot(id).iAllMulti; }
    int GetAttr_TeamBaseAdd(int id) const { return Slot(id).iTeamGroupBaseAdd; }

    void AttrOpeAdd(int id, int value, ATTRADDTYPE addType);
    void AttrOpeMove(int id, int value, ATTRADDTYPE addType) { AttrOpeAdd(id, -value, addType); }
    /// Nothing changes, and nobody is told, when the part has that value already.
    void AttrOpeSet(int id, int value, ATTRADDTYPE addType);

    void State(StateVisitor& visit) const;

  protected:
    /// Around each change of a part.
    virtual void ModifiedAttrStart(int /*id*/) {}
    virtual void ModifiedAttrEnd(int /*id*/) {}

    bool Has(int id) const;
    ST_ATTR& Slot(int id);
    const ST_ATTR& Slot(int id) const;
    /// What the parts of an attribute come to.
    static int Sum(const ST_ATTR& attr);

  private:
    static int* Part(ST_ATTR& attr, ATTRADDTYPE addType);

    std::vector<ST_ATTR> m_Attrs;
};
