#include "ui_framework/controls/HerfText.h"

#include <algorithm>
#include <array>

#include "engine/controls/PointerEvent.h"
#include "engine/objects/Classes.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "texts/General.h"
#include "ui_framework/UIManager.h"

namespace {

using std::string_view;

/// The visible text of a link and its address. Links without a visible text are left out.
struct Link {
    std::string name, address;
    size_t begin = string_view::npos, end = string_view::npos;  // in the markup
};

/// Finds the first text between the two marks, searching from `at`.
Link FindBetween(string_view text, size_t at, string_view opening, string_view closing) {
    const size_t begin = text.find(opening, at);
    if (begin == text.npos) return {};
    const size_t inside = begin + opening.size(), end = text.find(closing, inside);
    if (end == text.npos) return {};
    return {{}, std::string(text.substr(inside, end - inside)), begin, end + closing.size()};
}

Link FindPage(string_view text, size_t at) {
    Link link = FindBetween(text, at, "#G<openurl url=", "</openurl>#n");
    link.address = link.address.substr(0, link.address.find(" inner=0>"));
    link.name = UIManager::Instance()->GetLanguageByKey(Texts::ReadMore);
    return link;
}

Link FindNamed(string_view text, size_t at) {
    Link link = FindBetween(text, at, "<sprite_url>", "</sprite_url>");
    const auto parts = engine::Split(link.address, '|');
    if (parts.size() > 1) link.name = parts[1];
    return link;
}

/// Returns the position of the next white space, Unicode included, or the end of the text.
size_t FindSpace(string_view text, size_t at) {
    size_t end = std::min(text.find_first_of(" \t\r\n\v\f", at), text.size());
    for (const string_view space :
         {"\u0085", "\u00a0", "\u1680", "\u2000", "\u2001", "\u2002", "\u2003", "\u2004", "\u2005",
          "\u2006", "\u2007", "\u2008", "\u2009", "\u200a", "\u2028", "\u2029", "\u202f", "\u205f",
          "\u3000"})
        end = std::min(end, text.find(space, at));
    return end;
}

Link FindAddress(string_view text, size_t at) {
    const auto isLetter = [](char c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; };
    for (size_t colon = text.find("://", at); colon != text.npos;
         colon = text.find("://", colon + 3)) {
        size_t begin = colon;
        while (begin > at && isLetter(text[begin - 1])) --begin;
        if (begin == colon) continue;
        const size_t end = FindSpace(text, colon);
        const std::string address(text.substr(begin, end - begin));
        return {address, address, begin, end};
    }
    return {};
}

Link FindFirst(string_view text, size_t at) {
    const std::array found{FindPage(text, at), FindNamed(text, at), FindAddress(text, at)};
    return *std::ranges::min_element(found, {}, &Link::begin);
}

}  // namespace

void HerfText::Describe(engine::Fields& f) {
    f.Base<engine::Text>();
}

void HerfText::Created() {
    Text::Created();
    SetReceivesHits(true);
    SetRich(true);
    // Use the template's text, unless SetText() was called before.
    SetText(std::string(m_Markup.empty() ? GetText() : m_Markup));
}

void HerfText::SetText(string_view text) {
    const std::string colour = UIManager::Instance()->GetLanguageByKey(Texts::ColourOfLinks);
    std::string shown;
    m_Markup = text;
    m_Links.clear();
    size_t at = 0;
    for (Link link = FindFirst(text, at); link.begin != text.npos; link = FindFirst(text, at)) {
        shown += text.substr(at, link.begin - at);
        at = link.end;
        if (link.name.empty()) continue;
        // Links are tagged by number, because an address may contain characters that end a tag.
        shown +=
            engine::Format("{0}<link={1}>{2}</link></color>", colour, m_Links.size(), link.name);
        m_Links.push_back(link.address);
    }
    shown += text.substr(at);
    Text::SetText(shown);
}

void HerfText::PointerClick(engine::PointerEvent& event) {
    // The markup may contain link tags of its own, which have no address here.
    const int number = engine::ParseInt(LinkAt(event.position, event.camera)).value_or(-1);
    const auto index = static_cast<size_t>(number);
    if (index < m_Links.size()) m_OnHerfClick.Raise(std::string(m_Links[index]));
}
