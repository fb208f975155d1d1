// content/fonts/fonts.txt becomes "Font/fonts", the list of the fonts for texts. Fonts from npm packages are copied beside it, so that the
// game doesn't need the packages. Fonts of the system stay where they are.
#include "Builder.h"

static void AddFontList(Builder& builder) {
    for (const std::string& file : builder.Find("fonts", {".txt"}))
        builder.Add(file, [file](Step& step) {
            std::stringstream lines(step.ReadText(file));
            std::string list;
            for (std::string line; std::getline(lines, line); list += line + '\n') {
                std::string path = line.substr(0, line.find(' ')), source = "../" + path;
                // If a font's npm package isn't installed, its line stays unchanged, and the game reports that the font is missing.
                if (!path.starts_with("node_modules/") || !step.Exists(source)) continue;
                std::string copy = step.Write("Font/" + path.substr(path.rfind('/') + 1), step.Read(source));
                line.replace(0, path.size(), copy.substr(copy.rfind('/') + 1));
            }
            std::string name = Builder::NameOf(file);
            step.Index({.kind = "Font", .name = name, .file = step.Write("Font/" + name + ".txt", list)});
        });
}
static const Kind fontList(AddFontList);
