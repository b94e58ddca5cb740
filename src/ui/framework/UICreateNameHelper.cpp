/*
 * Tests a typed name against one rule after another and shows a tip for the first one it breaks,
 * so the order of the tests decides which message the player reads.
 */
#include "ui/framework/UICreateNameHelper.h"

#include "engine/canvas/Text.h"
#include "platform/EnvironmentSDKMgr.h"
#include "ui/framework/UICommonTips.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIMaskWorldConfig.h"

namespace {

/// The language key of what is wrong with a name; 0 for a good one.
int FaultOf(std::string_view name) {
    constexpr int kIsEmpty = 10030, kHasOddCharacters = 10031, kIsTooLong = 10032, kIsRude = 10033;
    const auto has = [name](std::string_view part) { return name.find(part) != name.npos; };
    if (name.empty()) return kIsEmpty;
    const bool couldBeTag = name.find_first_of("<>/\\") != name.npos;
    if (couldBeTag || !engine::HasGlyphs(name)) return kHasOddCharacters;
    // Matches inside longer words too: "terror" is refused, while "Error" passes this test.
    if (has("error") || has("ERROR")) return kHasOddCharacters;
    // A name of exactly m_MaxInputLen passes.
    if (UIManager::GetStringLength(name) > UICreateNameHelper::m_MaxInputLen) return kIsTooLong;
    if (UIManager::Instance()->GetMaskWorldConfig()->IsWordMask(name)) return kIsRude;
    using Answer = EnvironmentSDKMgr::kRRetValue;
    // Any answer but kRRetNotMatch, whatever its cause, refuses the name as rude.
    const Answer answer = EnvironmentSDKMgr::Instance().CheckNickName(name);
    return answer == Answer::kRRetNotMatch ? 0 : kIsRude;
}

}  // namespace

bool UICreateNameHelper::CheckNameIsLegal(std::string_view str) {
    const int fault = FaultOf(str);
    if (fault) UICommonTips::Show(fault);
    return !fault;
}
