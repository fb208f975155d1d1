#include "engine/text/RichText.h"

#include "engine/text/Letter.h"

namespace {
enum TagKind { Bold, Italic, LetterSize, Colour, TagKinds };
constexpr std::string_view TagNames[TagKinds] = {"b", "i", "size", "color"};
constexpr size_t LongestTag = 24;

// Goes through the tags and characters of a text, and keeps track of the open tags.
class Walk {
public:
    Walk(std::string_view text, bool tags) : text(text), tags(tags) {}

    bool Next() {
        begin = end;
        if (begin >= text.size()) return false;
        if (tags && text[begin] == '<' && ReadTag()) {
            isTag = true;
            return true;
        }
        isTag = false;
        code = Letter::Decode(text, end);
        return true;
    }

    RichText::Look Look() const {
        RichText::Look look;
        look.bold = !open[Bold].empty();
        look.italic = !open[Italic].empty();
        if (!open[LetterSize].empty()) {
            look.size = open[LetterSize].back().size;
            look.sizeIsFactor = open[LetterSize].back().isFactor;
        }
        if (!open[Colour].empty()) {
            look.hasColor = true;
            look.color = open[Colour].back().color;
        }
        return look;
    }

    std::string ClosingTags() const {
        std::vector<std::pair<size_t, int>> order;
        for (int kind = 0; kind < TagKinds; ++kind)
            for (const Tag& tag : open[kind]) order.emplace_back(tag.place, kind);
        std::sort(order.rbegin(), order.rend());
        std::string tags;
        for (auto [place, kind] : order) tags.append("</").append(TagNames[kind]).append(">");
        return tags;
    }

    std::string_view Piece() const { return text.substr(begin, end - begin); }

    bool isTag = false;
    uint32_t code = 0;

private:
    struct Tag {
        size_t place = 0;
        float size = 0;
        bool isFactor = false;
        uint32_t color = 0;
    };

    bool ReadTag() {
        std::string_view rest = text.substr(begin + 1, LongestTag);
        size_t close = rest.find('>');
        if (close == rest.npos) return false;
        std::string_view name = rest.substr(0, close);
        bool closing = name.starts_with('/');
        if (closing) name.remove_prefix(1);
        size_t equals = name.find('=');
        std::string_view value = equals == name.npos ? std::string_view() : name.substr(equals + 1);
        auto kind = std::find(std::begin(TagNames), std::end(TagNames), name.substr(0, equals)) - std::begin(TagNames);
        if (kind == TagKinds) return false;
        if (closing) {
            if (equals != name.npos || open[kind].empty()) return false;
            open[kind].pop_back();
        } else {
            Tag tag{begin};
            bool wantsValue = kind == LetterSize || kind == Colour;
            if (wantsValue != (equals != name.npos) || !ReadValue(int(kind), value, tag)) return false;
            open[kind].push_back(tag);
        }
        end = begin + close + 2;
        return true;
    }

    static bool ReadValue(int kind, std::string_view value, Tag& tag) {
        if (kind == Colour) {
            Color color;
            if (!Math::ParseColor(value, color)) return false;
            for (float part : {color.r, color.g, color.b, color.a}) tag.color = tag.color << 8 | uint32_t(part * 255 + 0.5f);
        } else if (kind == LetterSize) {
            if (value.ends_with('%')) {
                tag.isFactor = true;
                value.remove_suffix(1);
            }
            int number = 0;
            for (char c : value) {
                if (c < '0' || c > '9' || number > 999) return false;
                number = number * 10 + (c - '0');
            }
            if (number == 0) return false;
            tag.size = tag.isFactor ? float(number) / 100 : float(number);
        }
        return true;
    }

    std::string_view text;
    bool tags;
    size_t begin = 0, end = 0;
    std::vector<Tag> open[TagKinds];
};
}  // namespace

int RichText::Count(std::string_view text) {
    int count = 0;
    uint32_t previous = 0;
    for (Walk walk(text, true); walk.Next();) {
        if (walk.isTag || Letter::IsDropped(walk.code)) continue;
        count += !Letter::JoinsPrevious(previous, walk.code);
        previous = walk.code;
    }
    return count;
}

std::string RichText::First(std::string_view text, int letters) {
    std::string first;
    int count = 0;
    uint32_t previous = 0;
    Walk walk(text, true);
    while (walk.Next()) {
        if (!walk.isTag && !Letter::IsDropped(walk.code)) {
            count += !Letter::JoinsPrevious(previous, walk.code);
            if (count > letters) break;
            previous = walk.code;
        }
        first += walk.Piece();
    }
    return first + walk.ClosingTags();
}

std::string RichText::Plain(std::string_view text) {
    std::string plain;
    for (Walk walk(text, true); walk.Next();)
        if (!walk.isTag) plain += walk.Piece();
    return plain;
}

std::vector<RichText::Piece> RichText::Pieces(std::string_view text) {
    std::vector<Piece> pieces;
    for (Walk walk(text, true); walk.Next();) {
        if (walk.isTag) pieces.push_back({walk.Piece(), 0});
        else if (!Letter::IsDropped(walk.code)) pieces.push_back({{}, walk.code});
    }
    return pieces;
}

void RichText::Read(std::string_view text, bool tags, Letters& out) {
    out.codes.clear();
    out.look.clear();
    out.letter.clear();
    out.looks.assign(1, {});
    uint32_t previous = 0, letter = 0;
    bool changed = false;
    for (Walk walk(text, tags); walk.Next();) {
        if (walk.isTag) {
            changed = true;
            continue;
        }
        if (Letter::IsDropped(walk.code)) continue;
        if (std::exchange(changed, false)) out.looks.push_back(walk.Look());
        if (!out.codes.empty() && !Letter::JoinsPrevious(previous, walk.code)) ++letter;
        previous = walk.code;
        out.codes.push_back(walk.code == '\t' ? ' ' : walk.code);
        out.look.push_back(uint32_t(out.looks.size() - 1));
        out.letter.push_back(letter);
    }
}
