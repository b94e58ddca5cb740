#include "battle/skills/buffs/BuffChain.h"

#include <set>
#include <string>

#include "foundation/LogUtils.h"

namespace {

/// A buff that infects neighbours runs through a whole crowd, one link after the other. More than
/// this would be too much for the stack.
constexpr int kMostLinks = 128;

int s_Chain[kMostLinks];
int s_Links = 0;
bool s_IsCut = false;

void LogChain() {
    const std::set<int> buffIDs(std::begin(s_Chain), std::end(s_Chain));
    std::string names;
    for (const int buffID : buffIDs) names += " " + std::to_string(buffID);
    LogUtils::LogError("Buffs set each other off without end:{0}", names);
}

}  // namespace

BuffChain::BuffChain(int buffID) {
    if (s_Links < kMostLinks) {
        s_Chain[s_Links] = buffID;
    } else if (!s_IsCut) {
        s_IsCut = true;
        LogChain();
    }
    ++s_Links;
}

BuffChain::~BuffChain() {
    if (--s_Links == 0) s_IsCut = false;
}

bool BuffChain::IsCut() const {
    return s_IsCut;
}
