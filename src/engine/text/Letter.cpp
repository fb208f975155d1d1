#include "engine/text/Letter.h"

#include <hb.h>

uint32_t Letter::Decode(std::string_view text, size_t& position) {
    auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0u; };
    uint32_t first = byte(position);
    size_t start = position++;
    if (first < 0x80) return first;
    int more = first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 && first < 0xF0 ? 2 : first >= 0xC2 && first < 0xE0 ? 1 : 0;
    if (more == 0) return 0xFFFD;
    uint32_t code = first & (0x3F >> more);
    for (int i = 1; i <= more; ++i) {
        if ((byte(start + i) & 0xC0) != 0x80) return 0xFFFD;
        code = code << 6 | (byte(start + i) & 0x3F);
    }
    constexpr uint32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (code < least[more] || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) return 0xFFFD;
    position = start + more + 1;
    return code;
}

void Letter::Append(std::string& text, uint32_t code) {
    if (code < 0x80) {
        text += char(code);
        return;
    }
    int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
    constexpr uint32_t lead[] = {0, 0xC0, 0xE0, 0xF0};
    text += char(lead[more] | code >> (6 * more));
    while (more-- > 0) text += char(0x80 | (code >> (6 * more) & 0x3F));
}

bool Letter::JoinsPrevious(uint32_t previous, uint32_t code) {
    if (code < 0xAD || previous == 0 || previous == '\n') return false;
    if (code == 0x0E33 || code == 0x0EB3 || previous == 0x200D) return true;
    auto* unicode = hb_unicode_funcs_get_default();
    switch (hb_unicode_general_category(unicode, code)) {
        case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK:
        case HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK:
        case HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK:
        case HB_UNICODE_GENERAL_CATEGORY_FORMAT: return true;
        // In Indic scripts, a virama joins two consonants.
        case HB_UNICODE_GENERAL_CATEGORY_OTHER_LETTER:
            return previous >= 0x0900 && previous < 0x0E00 && hb_unicode_combining_class(unicode, previous) == HB_UNICODE_COMBINING_CLASS_VIRAMA;
        default: return code >= 0x1F3FB && code <= 0x1F3FF;
    }
}

bool Letter::IsLowercase(uint32_t code) {
    return hb_unicode_general_category(hb_unicode_funcs_get_default(), code) == HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER;
}

bool Letter::IsLetter(uint32_t code) {
    if (code < 0x80) return (code | 0x20) - 'a' < 26u;
    switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), code)) {
        case HB_UNICODE_GENERAL_CATEGORY_LOWERCASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_UPPERCASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_TITLECASE_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_MODIFIER_LETTER:
        case HB_UNICODE_GENERAL_CATEGORY_OTHER_LETTER: return true;
        default: return false;
    }
}
