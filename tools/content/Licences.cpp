// Copies the licences of fonts and pictures to the content, because everyone who passes the game on must pass them on, too.
#include "Builder.h"

static void AddLicences(Builder& builder) {
    if (builder.Find("fonts", {".txt"}).empty()) return;
    for (const std::string package : {"@fontsource/baloo-2", "@fontsource/nunito", "@lobehub/fluent-emoji-3d"})
        builder.Add("licence of " + package, [package](Step& step) {
            std::string name = package.substr(package.find('/') + 1) + ".txt", brought = "../node_modules/" + package + "/LICENSE";
            // Some packages only name their licence: take its text from content/licences/.
            step.Write("Licence/" + name, step.Read(step.Exists(brought) ? brought : "licences/" + name));
        });
}
static const Kind licences(AddLicences);
