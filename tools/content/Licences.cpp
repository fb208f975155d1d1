// Copies the licences of fonts, icons and the music's samples to the content, because everyone who passes the game on must pass them on,
// too.
#include "Builder.h"

static void AddLicences(Builder& builder) {
    auto add = [&](const std::string& name, const std::string& file) {
        builder.Add("licence of " + name, [=](Step& step) { step.Write("Licence/" + name + ".txt", step.Read(file)); });
    };
    // content/licences/ has the texts for the icons, whose package only names its licence, and for the sound font.
    for (const std::string& file : builder.Find("licences", {".txt"})) add(Builder::NameOf(file), file);
    if (builder.Find("fonts", {".txt"}).empty()) return;
    for (const std::string name : {"baloo-2", "nunito"}) add(name, "../node_modules/@fontsource/" + name + "/LICENSE");
}
static const Kind licences(AddLicences);
