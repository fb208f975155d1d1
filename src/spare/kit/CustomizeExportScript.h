#pragma once
// Lists the parts of a panel or a row that should become fields of its view class, with their names and classes. No tool uses the list today.
#include "engine/scene/Object.h"

struct ExportModel {
    ExportModel(GameObject* gameObject, std::string name, const ComponentType& type) : Gobj(gameObject), Name(std::move(name)), ExpotType(&type) {}
    Ref<GameObject> Gobj;
    std::string Name;
    const ComponentType* ExpotType;
};

enum class UIScriptType { UIPanel, ListItemAdapter };

class CustomizeExportScript : public Component {
    REFLECTED
public:
    std::vector<ExportModel> ECompent;
    UIScriptType EType = UIScriptType::UIPanel;
};
