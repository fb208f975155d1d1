// Who hands the game on hands on the terms of its fonts and pictures, too: "Licence/baloo-2.txt" lies beside them.
#include "Builder.h"

static void AddLicences(Builder& builder) {
    if (builder.Find("fonts", {".txt"}).empty()) return;
    for (const std::string package : {"@fontsource/baloo-2", "@fontsource/nunito", "@lobehub/fluent-emoji-3d"})
        builder.Add("licence of " + package, [package](Step& step) {
            std::string folder = "../node_modules/" + package + "/", name = package.substr(package.find('/') + 1);
            // A package without a text of its own names its licence in its description.
            for (const char* file : {"LICENSE", "package.json"})
                if (step.Exists(folder + file)) return void(step.Write("Licence/" + name + ".txt", step.Read(folder + file)));
        });
}
static const Kind licences(AddLicences);
