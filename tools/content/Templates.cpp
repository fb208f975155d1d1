// Panels, objects of the world and scenes. The first folder below content/templates/ is the kind: templates/UI/MainPanel.xml becomes
// "UI/MainPanel", templates/Prefab/Porter.xml "Prefab/Porter". Files beside those folders, such as the style file, have the kind
// "Template". content/scenes/Harbour.xml becomes "Scene/Harbour".
#include "Builder.h"

#include <pugixml.hpp>

static void AddMarkup(Builder& builder, const std::string& file, const std::string& kind, const std::string& name) {
    builder.Add(file, [=](Step& step) {
        std::string text = step.Read(file);
        pugi::xml_document document;
        pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
        if (!result) Step::Fail(file, LineAt(text, size_t(std::max<ptrdiff_t>(result.offset, 0))), result.description());
        for (const pugi::xpath_node& found : document.select_nodes("//*"))
            for (const pugi::xml_attribute& attribute : found.node().attributes())
                if (found.node().attribute(attribute.name()) != attribute)
                    Step::Fail(file, LineAt(text, size_t(found.node().offset_debug())), fmt::format("the attribute '{}' is written twice", attribute.name()));
        step.Index({.kind = kind, .name = name, .file = step.Write(kind + "/" + name + ".xml", text)});
    });
}

static void AddTemplates(Builder& builder) {
    for (const std::string& file : builder.Find("templates", {".xml"})) {
        std::string path = Builder::NameOf(file);
        size_t slash = path.find('/');
        if (slash == std::string::npos) AddMarkup(builder, file, "Template", path);
        else AddMarkup(builder, file, path.substr(0, slash), path.substr(slash + 1));
    }
    for (const std::string& file : builder.Find("scenes", {".xml"})) AddMarkup(builder, file, "Scene", Builder::NameOf(file));
}
static const Kind templates(AddTemplates);
