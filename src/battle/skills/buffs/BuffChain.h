#pragma once

/// One link in a chain of buffs that set each other off: it lasts as long as what the buff does.
/// A chain without end, or one that branches beyond all measure, is cut, together with all that
/// hangs on it, at the same link on every device.
class BuffChain {
  public:
    explicit BuffChain(int buffID);
    ~BuffChain();
    BuffChain(const BuffChain&) = delete;
    BuffChain& operator=(const BuffChain&) = delete;

    bool IsCut() const;
};
