/*
 * Decodes and encodes UTF-8 one character at a time. NextCharacter() consumes at least one byte
 * even when the input is invalid, so loops that run until the end of the text terminate. Counting
 * and repairing are built on it and therefore agree on what one invalid sequence is.
 */
#include "engine_core/Utf8.h"

namespace engine {
namespace {

/// What the first byte of a character determines: how many bytes follow, and the range of the
/// second byte. The range rules out overlong forms, surrogates and values above U+10FFFF.
struct Lead {
    // 0 marks a byte that cannot start a character.
    int continuationBytes;
    unsigned char low = 0x80, high = 0xBF;
};

Lead ReadLead(unsigned char byte) {
    // 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 would start overlong forms, and bytes
    // above 0xF4 exceed U+10FFFF.
    if (byte < 0xC2 || byte > 0xF4) return {0};
    if (byte < 0xE0) return {1};
    if (byte == 0xE0) return {2, 0xA0, 0xBF};
    if (byte == 0xED) return {2, 0x80, 0x9F};
    if (byte < 0xF0) return {2};
    if (byte == 0xF0) return {3, 0x90, 0xBF};
    if (byte == 0xF4) return {3, 0x80, 0x8F};
    return {3};
}

}  // namespace

char32_t NextCharacter(std::string_view text, size_t& at) {
    const auto first = static_cast<unsigned char>(text[at++]);
    if (first < 0x80) return first;
    Lead lead = ReadLead(first);
    if (lead.continuationBytes == 0) return kReplacementCharacter;
    // Keeps the payload bits of the first byte: for E2 82 AC the mask is 0x0F, which leaves 2, and
    // the loop then builds 0x20AC.
    char32_t character = first & (0x3F >> lead.continuationBytes);
    for (int i = 0; i < lead.continuationBytes; ++i) {
        if (at == text.size()) return kReplacementCharacter;
        const auto next = static_cast<unsigned char>(text[at]);
        // The offending byte is not consumed, as it may start the next character: C3 41 gives a
        // replacement character and then "A".
        if (next < lead.low || next > lead.high) return kReplacementCharacter;
        character = character << 6 | (next & 0x3F);
        // Only the second byte has a narrowed range; later ones may be any continuation byte.
        lead.low = 0x80;
        lead.high = 0xBF;
        ++at;
    }
    return character;
}

size_t PreviousCharacter(std::string_view text, size_t at) {
    // Continuation bytes have the form 10xxxxxx, so the loop steps back until it meets another
    // byte or the start of the text. At 0 it stays at 0.
    constexpr unsigned char kContinuation = 0x80, kMask = 0xC0;
    while (at > 0 && (static_cast<unsigned char>(text[--at]) & kMask) == kContinuation) continue;
    return at;
}

void AppendCharacter(std::string& text, char32_t character) {
    const auto put = [&text](char32_t byte) { text += static_cast<char>(byte); };
    if (character < 0x80) {
        put(character);
    } else if (character < 0x800) {
        // U+00E9 becomes C3 A9: the upper bits give 3, the lower six 0x29.
        put(0xC0 | character >> 6);
        put(0x80 | (character & 0x3F));
    } else if (character < 0x10000) {
        put(0xE0 | character >> 12);
        put(0x80 | (character >> 6 & 0x3F));
        put(0x80 | (character & 0x3F));
    } else {
        put(0xF0 | character >> 18);
        put(0x80 | (character >> 12 & 0x3F));
        put(0x80 | (character >> 6 & 0x3F));
        put(0x80 | (character & 0x3F));
    }
}

int CountCharacters(std::string_view text) {
    int count = 0;
    for (size_t at = 0; at < text.size(); ++count) NextCharacter(text, at);
    return count;
}

std::string ReplaceInvalidUtf8(std::string_view text) {
    std::string repaired;
    // Only a first estimate: one invalid byte grows into the three bytes of the replacement
    // character.
    repaired.reserve(text.size());
    for (size_t at = 0; at < text.size();) AppendCharacter(repaired, NextCharacter(text, at));
    return repaired;
}

}  // namespace engine
