#include "battle/skills/EffectChain.h"

#include <algorithm>
#include <set>
#include <string>
#include <utility>

#include "foundation/LogUtils.h"

namespace {

/// Maximum depth. A buff that spreads to neighbours runs through a whole crowd recursively; a
/// deeper chain could overflow the stack.
constexpr int kMaxLinks = 128;
/// Maximum number of steps over all branches: many times what a buff needs to infect a crowd.
constexpr int kMaxTotalLinks = 10000;

constexpr const char* kNames[] = {"buff", "skill", "field"};  // indexed by EffectChain::Kind

std::pair<EffectChain::Kind, int> s_Chain[kMaxLinks];
int s_Links = 0;
int s_TotalLinks = 0;
bool s_IsCut = false;

void LogChain() {
    std::string names;
    for (const auto& [kind, id] : std::set(s_Chain, s_Chain + std::min(s_Links + 1, kMaxLinks)))
        names += std::string(" ") + kNames[static_cast<int>(kind)] + " " + std::to_string(id);
    LogUtils::LogError("These trigger each other without end:{0}", names);
}

}  // namespace

EffectChain::EffectChain(Kind kind, int id) {
    if (s_Links < kMaxLinks) s_Chain[s_Links] = {kind, id};
    if (!s_IsCut && (s_Links >= kMaxLinks || s_TotalLinks >= kMaxTotalLinks)) {
        s_IsCut = true;
        LogChain();
    }
    ++s_Links;
    ++s_TotalLinks;
}

EffectChain::~EffectChain() {
    if (--s_Links > 0) return;
    s_TotalLinks = 0;
    s_IsCut = false;
}

bool EffectChain::IsCut() const {
    return s_IsCut;
}
