// Who hands the game on hands on the terms of its fonts and pictures, too: "Licence/baloo-2.txt" lies beside them.
#include "Builder.h"

static void AddLicences(Builder& builder) {
    if (builder.Find("fonts", {".txt"}).empty()) return;
    for (const std::string package : {"@fontsource/baloo-2", "@fontsource/nunito", "@lobehub/fluent-emoji-3d"})
        builder.Add("licence of " + package, [package](Step& step) {
            std::string name = package.substr(package.find('/') + 1) + ".txt", brought = "../node_modules/" + package + "/LICENSE";
            // For a package that only names its licence, the text stands here.
            step.Write("Licence/" + name, step.Read(step.Exists(brought) ? brought : "licences/" + name));
        });
}
static const Kind licences(AddLicences);
