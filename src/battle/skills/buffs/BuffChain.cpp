#include "battle/skills/buffs/BuffChain.h"

#include <algorithm>
#include <set>
#include <string>

#include "foundation/LogUtils.h"

namespace {

/// A buff that infects neighbours runs through a whole crowd, one link after the other. More than
/// this would be too much for the stack.
constexpr int kMostLinks = 128;
/// With all branches: many times what a crowd needs to infect itself.
constexpr int kMostInAll = 10000;

int s_Chain[kMostLinks];
int s_Links = 0;
int s_LinksInAll = 0;
bool s_IsCut = false;

void LogChain() {
    const std::set<int> buffIDs(s_Chain, s_Chain + std::min(s_Links + 1, kMostLinks));
    std::string names;
    for (const int buffID : buffIDs) names += " " + std::to_string(buffID);
    LogUtils::LogError("Buffs set each other off without end:{0}", names);
}

}  // namespace

BuffChain::BuffChain(int buffID) {
    if (s_Links < kMostLinks) s_Chain[s_Links] = buffID;
    if (!s_IsCut && (s_Links >= kMostLinks || s_LinksInAll >= kMostInAll)) {
        s_IsCut = true;
        LogChain();
    }
    ++s_Links;
    ++s_LinksInAll;
}

BuffChain::~BuffChain() {
    if (--s_Links > 0) return;
    s_LinksInAll = 0;
    s_IsCut = false;
}

bool BuffChain::IsCut() const {
    return s_IsCut;
}
