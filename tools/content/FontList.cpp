// content/fonts/fonts.txt becomes "Font/fonts", the list that texts are set with. The fonts that npm brought are copied
// beside it, so that the game needs no packages; those of the system stay where they are.
#include "Builder.h"

static void AddFontList(Builder& builder) {
    for (const std::string& file : builder.Find("fonts", {".txt"}))
        builder.Add(file, [file](Step& step) {
            std::stringstream lines(step.Read(file));
            std::string list;
            for (std::string line; std::getline(lines, line); list += line + '\n') {
                std::string path = line.substr(0, line.find(' ')), source = "../" + path;
                // Without the packages the line stays as it is, and the game says that it lacks the font.
                if (!path.starts_with("node_modules/") || !step.Exists(source)) continue;
                std::string copy = step.Write("Font/" + path.substr(path.rfind('/') + 1), step.Read(source));
                line.replace(0, path.size(), copy.substr(copy.rfind('/') + 1));
            }
            std::string name = Builder::NameOf(file);
            step.Index({.kind = "Font", .name = name, .file = step.Write("Font/" + name + ".txt", list)});
        });
}
static const Kind fontList(AddFontList);
