#pragma once
// Objects written as text: panels, rows, world things and scenes. A template is read once, with every class, attribute and
// path checked, and then built as often as wanted; it is whole, references bound, before its first creation step runs.
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Object.h"

struct TemplateError : std::runtime_error {  // "MainPanel.xml:12: Image has no attribute 'colour'"
    using std::runtime_error::runtime_error;
};

class Template {
public:
    ~Template();
    const std::string& Name() const { return name_; }
    // Stands under the parent, or in the active scene. Never fails: what can't be bound is logged and stays empty.
    GameObject* Build(GameObject* parent = nullptr) const;
    // For the content build: what can't be bound, with file and line. Runs none of the components' steps.
    std::vector<std::string> Faults() const;

private:
    friend class Templates;
    friend struct TemplateReader;
    struct Node;
    Template();
    GameObject* BuildStaged(GameObject* parent) const;
    GameObject* BuildStaged(GameObject* parent, std::vector<std::string>& faults) const;
    std::string name_;
    std::unique_ptr<Node> root_;
};

class Templates {
public:
    // By kind and name ("UI", "MainPanel"), or by name alone over all kinds. None when there is none or when it is broken;
    // then the log says why.
    static const Template* Find(std::string_view kind, std::string_view name);
    static const Template* Find(std::string_view name);
    static GameObject* Build(std::string_view name, GameObject* parent = nullptr);
    // For tests and the content build: throws TemplateError with file and line.
    static std::unique_ptr<Template> Parse(std::string_view text, const std::string& file);
    // The roots of a scene file, in the active scene. References may cross them ("../Ships/Ship1").
    static std::vector<GameObject*> BuildScene(const std::string& name);
    static void Forget();  // reads everything anew from now on
    // For the content build: takes the files from here, none for what there isn't, instead of from what ships.
    using Source = std::function<std::optional<std::string>(std::string_view kind, std::string_view name)>;
    static void ReadFrom(Source source);
};

// Named sets of attributes and colours of content/templates/style.xml.
namespace Style {
bool FindColor(std::string_view name, Color& out);
}
