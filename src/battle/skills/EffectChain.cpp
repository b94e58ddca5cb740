#include "battle/skills/EffectChain.h"

#include <algorithm>
#include <set>
#include <string>
#include <utility>

#include "foundation/LogUtils.h"

namespace {

/// Maximum depth. A buff that spreads to neighbours runs through a whole crowd recursively; a
/// deeper chain could overflow the stack.
constexpr int kMostLinks = 128;
/// Maximum number of steps over all branches: many times what a buff needs to infect a crowd.
constexpr int kMostInAll = 10000;

constexpr const char* kNames[] = {"buff", "skill", "field"};  // indexed by EffectChain::Kind

std::pair<EffectChain::Kind, int> s_Chain[kMostLinks];
int s_Links = 0;
int s_LinksInAll = 0;
bool s_IsCut = false;

void LogChain() {
    std::string names;
    for (const auto& [kind, id] : std::set(s_Chain, s_Chain + std::min(s_Links + 1, kMostLinks)))
        names += std::string(" ") + kNames[static_cast<int>(kind)] + " " + std::to_string(id);
    LogUtils::LogError("These trigger each other without end:{0}", names);
}

}  // namespace

EffectChain::EffectChain(Kind kind, int id) {
    if (s_Links < kMostLinks) s_Chain[s_Links] = {kind, id};
    if (!s_IsCut && (s_Links >= kMostLinks || s_LinksInAll >= kMostInAll)) {
        s_IsCut = true;
        LogChain();
    }
    ++s_Links;
    ++s_LinksInAll;
}

EffectChain::~EffectChain() {
    if (--s_Links > 0) return;
    s_LinksInAll = 0;
    s_IsCut = false;
}

bool EffectChain::IsCut() const {
    return s_IsCut;
}
