#include "engine/text/LineBreaks.h"

#include "engine/text/Letter.h"

#include <thai/thbrk.h>
#include <thai/thwbrk.h>

namespace {
template <size_t N>
bool IsOneOf(const char32_t (&set)[N], uint32_t c) {
    return std::find(set, set + N - 1, char32_t(c)) != set + N - 1;
}

bool NeverBegins(uint32_t c) {
    return IsOneOf(U"!%),.:;?]}°·’”…‥、。〃々〆〕〉》」』】〙〗〟〻゛゜ゝゞ・ーぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶヽヾ！％），．：；？］｝～〜｡｣､･ｧｨｩｪｫｬｭｮｯｰ", c) ||
           (c >= 0x31F0 && c <= 0x31FF);
}

bool NeverEnds(uint32_t c) {
    return IsOneOf(U"([{‘“〔〈《「『【〘〖〝（［｛｢$£¥€＄￡￥#＃", c);
}

bool IsGlue(uint32_t c) { return c == 0xA0 || c == 0x202F || c == 0x2007 || c == 0x2060; }

bool IsHiragana(uint32_t c) { return c >= 0x3041 && c <= 0x309F; }
bool IsKanji(uint32_t c) { return c >= 0x3400 && c <= 0x9FFF; }

// Chinese phrases end with punctuation. Japanese ones can also end with hiragana, but seldom begin with it.
bool EndsPhrase(std::span<const uint32_t> text, size_t i) {
    const uint32_t before = i > 1 ? text[i - 2] : 0, a = text[i - 1], b = text[i];
    if (IsOneOf(U"、。！？…・，；：を", a) || NeverEnds(b)) return true;
    // After kanji or katakana, は and が are particles, which end a phrase, unless a verb's ending such as る follows, as in 上がる.
    if (IsHiragana(b)) return IsOneOf(U"はが", a) && !IsHiragana(before) && !IsOneOf(U"らりるれろさしすせっ", b);
    if (IsOneOf(U"」』）", a)) return true;
    if (!IsHiragana(a) || IsOneOf(U"おご", a)) return false;  // お and ご begin a word, such as お客さま
    // A single hiragana letter between two kanji may be part of a word, such as 売り場, unless it is a particle.
    return !IsKanji(before) || !IsKanji(b) || IsOneOf(U"はがのにへとでもや", a);
}

LineBreak BreakBefore(std::span<const uint32_t> text, size_t i) {
    uint32_t a = text[i - 1], b = text[i];
    if (a == '\n') return LineBreak::Must;
    if (Letter::IsBlank(b) || IsGlue(a) || IsGlue(b)) return LineBreak::No;
    if (Letter::IsBlank(a)) return LineBreak::Can;
    if (Letter::JoinsPrevious(a, b)) return LineBreak::No;
    if (a == 0xAD) return LineBreak::SoftHyphen;
    if (Letter::IsHyphen(a)) return i > 1 && Letter::IsLetter(text[i - 2]) && Letter::IsLetter(b) ? LineBreak::Can : LineBreak::No;
    if (a < 0x2E80 && b < 0x2E80) return LineBreak::No;
    if (NeverBegins(b) || NeverEnds(a)) return LineBreak::No;
    if (Letter::IsDigit(a)) return LineBreak::No;  // a number stays with its counting word, as in 20個
    if (!Letter::IsIdeographic(a) && !Letter::IsIdeographic(b)) return LineBreak::No;
    return EndsPhrase(text, i) ? LineBreak::Can : LineBreak::SplitsPhrase;
}

void FindThai(std::span<const uint32_t> word, LineBreak* breaks) {
    static ThBrk* dictionary = th_brk_new(nullptr);
    if (!dictionary) {
        Log::Warning("There is no Thai dictionary, so lines can split Thai words");
        return;
    }
    std::vector<thwchar_t> text(word.begin(), word.end());
    text.push_back(0);
    std::vector<int> places(word.size());
    int count = th_brk_wc_find_breaks(dictionary, text.data(), places.data(), places.size());
    for (int i = 0; i < count; ++i) {
        size_t place = size_t(places[i]);
        if (place > 0 && place < word.size() && !Letter::JoinsPrevious(word[place - 1], word[place])) breaks[place] = LineBreak::SplitsPhrase;
    }
}
}  // namespace

void LineBreaks::Find(std::span<const uint32_t> text, std::vector<LineBreak>& breaks) {
    breaks.assign(text.size(), LineBreak::No);
    for (size_t i = 1; i < text.size(); ++i) breaks[i] = BreakBefore(text, i);
    for (size_t i = 0; i < text.size(); ++i) {
        if (!Letter::IsThai(text[i])) continue;
        size_t begin = i;
        while (i < text.size() && Letter::IsThai(text[i])) ++i;
        FindThai(text.subspan(begin, i - begin), &breaks[begin]);
    }
}
