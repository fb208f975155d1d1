// Texts as players see them. If TIDEMILL_PICTURES names a folder, pictures of them are saved there.
#include "TextSamples.h"

#include <gtest/gtest.h>

#include <filesystem>

namespace {
using TextSamples::Sheet;

Color C(const char* text) {
    Color color;
    Math::ParseColor(text, color);
    return color;
}

// The anchor puts the text in the middle of its box's height, so callers pass the box of a row or
// button and not a baseline.
TextStyle Style(float size, bool bold, const char* color, TextAlign align = TextAlign::Start) {
    TextStyle style;
    style.size = size;
    style.bold = bold;
    style.color = C(color);
    style.align = align;
    style.anchor = TextAnchor::Middle;
    return style;
}

TextStyle Outlined(float size, const char* outline) {
    TextStyle style = Style(size, true, "#FFFFFF", TextAlign::Center);
    style.fit = TextFit::Shrink;
    style.outline = 3;
    style.outlineDrop = 2;
    style.outlineColor = C(outline);
    return style;
}

// The lip fills the whole place and the body then covers all but its lowest 8 units, so the order
// of the two fills matters. The text gets the body's height and not the button's, or it would sit
// 4 units too low. A place of 190 by 84 leaves 162 by 76 for the text.
void DrawButton(Sheet& sheet, Typesetter& typesetter, Rect place, const char* body, const char* lip, const char* outline, const std::string& text) {
    sheet.Fill(place, 24, C(lip));
    sheet.Fill({place.x, place.y, place.width, place.height - 8}, 24, C(body));
    sheet.Text(typesetter, text, Outlined(32, outline), {place.x + 14, place.y, place.width - 28, place.height - 8});
}

// Without the variable this does nothing, so an ordinary test run writes no pictures.
void Save(const Sheet& sheet, const char* name) {
    if (const char* folder = std::getenv("TIDEMILL_PICTURES")) sheet.Save((std::filesystem::path(folder) / name).string());
}

// Texts and buttons like those of an upgrade panel.
void DrawPanel(Sheet& sheet, Typesetter& typesetter) {
    sheet.Fill({146, 536, 428, 80}, 16, C("#2BB5C4"));
    sheet.Text(typesetter, "Scallop Steamer", Outlined(46, "#075A6B"), {160, 540, 400, 76});
    sheet.Text(typesetter, "Income", Style(26, false, "#4F7382"), {208, 655, 100, 40});
    sheet.Text(typesetter, "12.4K", Style(38, true, "#15465C"), {354, 655, 100, 40});
    sheet.Text(typesetter, "/ min", Style(26, false, "#4F7382"), {453, 655, 100, 40});
    struct Row {
        float y;
        const char *head, *text, *level, *next, *price, *body, *lip, *outline;
    };
    // An empty level, whose first character is the terminating zero, selects the short card: 124
    // high instead of 190. Its button is narrower but ends at the same x, as 484 + 190 and 514 +
    // 160 are both 674.
    for (const Row& row : {Row{716, "Cooking speed", "1.8 s  <color=#2A8419>1.7 s</color>", "Lv 24", "Lv 25", "1.25K", "#5DC843", "#369A25", "#1F6B17"},
                           Row{922, "Bigger pot", "6  <color=#2A8419>7 portions</color>", "Lv 9", "Lv 10", "86K", "#B8C6CC", "#8C9FA7", "#4E646E"},
                           Row{1128, "Marina", "Works while you are away", "", "", "Change", "#25BAC8", "#0D8799", "#075A6B"}}) {
        sheet.Fill({28, row.y, 664, row.level[0] ? 190.0f : 124.0f}, 28, C("#FFFFFF"));
        // Four units up centres the button in the short card: it then spans 20 to 104 of 124.
        float y = row.y + (row.level[0] ? 0 : -4);
        sheet.Text(typesetter, row.head, Style(30, true, "#15465C"), {158, y + 30, 300, 36});
        sheet.Text(typesetter, row.text, Style(24, false, "#4F7382"), {158, y + 68, 300, 32});
        sheet.Text(typesetter, row.level, Style(24, true, "#15465C", TextAlign::Center), {46, y + 132, 96, 32});
        sheet.Text(typesetter, row.next, Style(22, false, "#4F7382"), {518, y + 132, 96, 32});
        DrawButton(sheet, typesetter, {row.level[0] ? 484.0f : 514.0f, y + 24, row.level[0] ? 190.0f : 160.0f, 84}, row.body, row.lip, row.outline, row.price);
    }
}

// Draws one card per language, 136 units apart. The eleventh ends at 16 + 10 * 136 + 124 = 1500,
// so another sample needs a taller sheet than the 1520 units the test below creates.
void DrawLanguages(Sheet& sheet, Typesetter& typesetter) {
    struct Sample {
        const char *language, *head, *text, *button;
        TextDirection direction = TextDirection::LeftToRight;
    };
    // U+00AD is a soft hyphen, an invisible place where a long word may be broken. The escape
    // takes exactly four digits, so the d after the first one belongs to the word.
    const Sample samples[] = {
        {"en", "Cooking speed", "The steamer cooks each portion a little faster, so fewer guests have to wait.", "Upgrade"},
        {"de", "Kochgeschwindigkeit", "Der Muschel\u00ADdämpfer gart jede Portion schneller: Geschwindig\u00ADkeits\u00ADverbesserung für alle.", "Verbessern"},
        {"ja", "調理スピード", "「ホタテ蒸し器」の調理が速くなり、お客さまを待たせません。ショップでも買えます。", "アップグレード"},
        {"ar", "سرعة الطهي", "يطهو القدر كل وجبة أسرع، فيزيد الدخل ×2 ويصل إلى 12.4K في الدقيقة.", "ترقية +20%", TextDirection::RightToLeft},
        {"th", "ความเร็วในการปรุง", "หม้อนึ่งหอยเชลล์ปรุงอาหารได้เร็วขึ้น ลูกค้าจึงไม่ต้องรอนานอีกต่อไป", "อัปเกรด"},
        {"hi", "पकाने की गति", "स्टीमर हर हिस्से को थोड़ा तेज़ पकाता है, ताकि मेहमानों को इंतज़ार न करना पड़े।", "अपग्रेड करें"},
        {"vi", "Tốc độ nấu ăn", "Nồi hấp nấu mỗi phần nhanh hơn một chút để khách không phải chờ đợi lâu.", "Nâng cấp"},
        {"ru", "Скорость готовки", "Пароварка готовит каждую порцию немного быстрее, и гостям не приходится ждать.", "Улучшить"},
        {"ko", "요리 속도", "찜기가 각 요리를 조금 더 빨리 익혀서 손님이 기다리지 않아도 됩니다.", "업그레이드"},
        {"zh", "烹饪速度", "蒸锅烹饪每一份的速度更快，客人无需久等。收入提高“20%”！", "升级"},
        {"cs", "Rychlost vaření", "Příliš žluťoučký kůň úpěl ďábelské ódy.", "Vylepšit"},
    };
    float y = 16;
    for (const Sample& sample : samples) {
        bool mirrored = sample.direction == TextDirection::RightToLeft;
        sheet.Fill({20, y, 680, 124}, 28, C("#FFFFFF"));
        // Text and button swap sides for Arabic. The text spans 38 to 480 or 240 to 682, the
        // button 494 to 684 or 36 to 226: mirror images within the card from 20 to 700.
        float left = mirrored ? 240.0f : 38.0f;
        auto text = [&](TextStyle style, const char* what, Rect place) {
            style.direction = sample.direction;
            sheet.Text(typesetter, what, style, place);
        };
        // The language is a state of the typesetter and not part of the style, so it must be set
        // before the card's texts are laid out.
        typesetter.SetLanguage(sample.language);
        TextStyle head = Style(30, true, "#15465C");
        head.fit = TextFit::ShrinkThenWrap;
        head.minSize = 24;
        text(head, sample.head, {left, y + 10, 442, 36});
        TextStyle quiet = Style(24, false, "#4F7382");
        quiet.fit = TextFit::Shrink;
        quiet.wrap = true;
        quiet.maxLines = 2;
        text(quiet, sample.text, {left, y + 46, 442, 70});
        Rect button{mirrored ? 36.0f : 494.0f, y + 20, 190, 84};
        sheet.Fill(button, 24, C("#369A25"));
        sheet.Fill({button.x, button.y, button.width, 76}, 24, C("#5DC843"));
        text(Outlined(32, "#1F6B17"), sample.button, {button.x + 14, button.y, 162, 76});
        y += 136;
    }
}
}  // namespace

// A letter has white inside, its outline around it, and the background beyond.
TEST(TextPicture, OutlineSurroundsLetters) {
    Typesetter typesetter(TextSamples::Fonts());
    for (float scale : {1.0f, 1.5f}) {
        Sheet sheet(int(200 * scale), int(200 * scale), scale, C("#56C43A"));
        TextStyle style = Outlined(150, "#1F6B17");
        // The drop remains 2 as set by Outlined, so the outline reaches 8 units above the letter
        // and 10 below it.
        style.outline = 8;
        sheet.Text(typesetter, "I", style, {50, 50, 100, 100});
        // Walks along one row of the sheet and notes a colour only where it changes, so the result
        // shows the order of the areas and not their widths.
        auto width = [&](float y) {
            std::string row;
            for (float x = 0; x < 200; x += 1) {
                Color c = sheet.At(x, y);
                // "W" is white, "o" the outline and "." the background. A mix of white and outline can look like the background: count it
                // like the pixel before it.
                char kind = c.b > 0.6f ? 'W' : c.g < 0.6f ? 'o' : '.';
                // Half white and half outline has a blue of about 0.55 and a green of about 0.71,
                // which the line above takes for background. The real background's blue is about
                // 0.23, so the limit of 0.25 leaves it alone.
                if (c.b > 0.25f && kind == '.' && !row.empty() && row.back() != '.') kind = row.back();
                if (row.empty() || row.back() != kind) row += kind;
            }
            return row;
        };
        EXPECT_EQ(width(100), ".oWo.");
        // The sums take the capital as 90 high around the middle at 100. 7 above it is within the
        // outline's 8, while 9 below it is reached only by the copy that is 2 lower. At 14 both
        // are passed.
        EXPECT_EQ(width(100 - 45 - 7), ".o.") << "above the capital's top, there is only the outline";
        EXPECT_EQ(width(100 + 45 + 9), ".o.") << "below the baseline, there are only the outline and its lowered copy";
        EXPECT_EQ(width(100 - 45 - 14), ".");
        EXPECT_EQ(width(100 + 45 + 14), ".");
    }
}

TEST(TextPicture, FontsHaveEveryLetterOfTheSamples) {
    // The log outlives a single test, so a message left by an earlier one would fail the check at
    // the end.
    Log::Clear();
    Typesetter typesetter(TextSamples::Fonts());
    for (float scale : {1.0f, 1.5f}) {
        Sheet panel(int(720 * scale), int(1280 * scale), scale, C("#FFF4DF"));
        DrawPanel(panel, typesetter);
        Save(panel, scale == 1 ? "panel.png" : "panel_tall.png");
        Sheet languages(int(720 * scale), int(1520 * scale), scale, C("#FFF4DF"));
        DrawLanguages(languages, typesetter);
        Save(languages, scale == 1 ? "languages.png" : "languages_tall.png");
    }
    // Comparing with an empty list, instead of asking whether it is empty, makes a failure print
    // the messages found.
    EXPECT_EQ(Log::Find("No font has the letter"), std::vector<std::string>());
}
