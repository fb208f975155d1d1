// content/settings/build.txt becomes "Settings/build". The JSON files beside it are built in the same way.
#include "Builder.h"
#include "engine/data/Json.h"

static void AddSettings(Builder& builder) {
    for (const std::string& file : builder.Find("settings", {".txt", ".json"}))
        builder.Add(file, [file](Step& step) {
            std::string text = step.ReadText(file), error;
            if (file.ends_with(".json") && !Json::Parse(text, &error)) Step::Fail(file, 0, error);
            std::string name = Builder::NameOf(file);
            step.Index({.kind = "Settings", .name = name, .file = step.Write("Settings/" + name, text)});
        });
}
static const Kind settings(AddSettings);
