/*
 * Decides whether a player may use a name and shows a tip if not. CheckNameIsLegal() passes the
 * name to FindNameError(), whose result is both the verdict and the language key of the tip. The
 * checks run in a fixed order and the first failure wins, so a name with several problems is
 * reported for one of them.
 */
#include "ui/widgets/UICreateNameHelper.h"

#include "engine/canvas/Text.h"
#include "platform/EnvironmentSDKMgr.h"
#include "texts/Login.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/texts/UIMaskWorldConfig.h"

namespace {

/// Returns the language key of what is wrong with a name; 0 for a valid name.
int FindNameError(std::string_view name) {
    const auto contains = [name](std::string_view part) { return name.find(part) != name.npos; };
    if (name.empty()) return Texts::NameIsEmpty;
    const bool couldBeTag = name.find_first_of("<>/\\") != name.npos;
    if (couldBeTag || !engine::HasGlyphs(name)) return Texts::NameHasOddCharacters;
    // Only these two spellings are refused; "Error" passes this line.
    if (contains("error") || contains("ERROR")) return Texts::NameHasOddCharacters;
    if (UIManager::GetStringLength(name) > UICreateNameHelper::m_MaxInputLen)
        return Texts::NameIsTooLong;
    if (UIManager::Instance()->GetMaskWorldConfig()->IsWordMask(name)) return Texts::NameIsRude;
    using Answer = EnvironmentSDKMgr::kRRetValue;
    const Answer answer = EnvironmentSDKMgr::Instance().CheckNickName(name);
    // Only the answer "not match" lets the name through; every other answer counts as rude.
    return answer == Answer::kRRetNotMatch ? 0 : Texts::NameIsRude;
}

}  // namespace

bool UICreateNameHelper::CheckNameIsLegal(std::string_view str) {
    const int error = FindNameError(str);
    if (error) UICommonTips::Show(error);
    return !error;
}
