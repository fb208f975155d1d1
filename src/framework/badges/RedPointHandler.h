#pragma once
// The tree of badges, with paths such as "Shop/FreeGem". BadgeRules and RedPointManager turn them on and off. A node has the type that was
// last set on it or below it. It is off only when nothing in its part of the tree is on.
#include <memory>
#include <string>
#include <vector>

#include "core/IRedPointNodeReciever.h"
#include "engine/scene/Object.h"

struct RedPointInfo;

struct RedPointNode {
    Ref<IRedPointNodeReciever> reciever;
    std::string parentPath, path;
    eRedPointType type = eRedPointType::None;
    bool isSelf = false;  // turned on directly, not by a node below
};

namespace CFramework::RedPointHandler {
void Init();
void TriggerRed(const std::string& path, eRedPointType type);
void Regist(const std::string& path, IRedPointNodeReciever* view);  // the view is notified of changes from now on
void UnRegister(const std::string& path);
RedPointNode* GetNode(const std::string& path);  // creates the node if it is missing; null for an empty path
bool HasNode(const std::string& path);
std::vector<RedPointNode*> GetChildren(const RedPointNode& node);
bool IsNodeAllClean(const RedPointNode& node);
void SetNodeRed(RedPointNode& node, eRedPointType type);
void SetNodeNParent(RedPointNode& node, eRedPointType type, bool isSelf);
std::string GetParentPath(const IRedPointNodeReciever* view);
std::string GetPath(const IRedPointNodeReciever* view);
bool IsNodeRed(const std::string& path);

// Permanent badges: they are turned on again whenever a view registers. The game has none.
RedPointInfo& redpointData();
void SaveRed(const std::string& path, eRedPointType type);
void RefreshRedPoints();
}  // namespace CFramework::RedPointHandler

// The mark on a button, a tab or a row.
class RedPointCom : public Component, public IRedPointNodeReciever {
    REFLECTED
public:
    std::string path;
    void Awake() override;
    void OnDestroy() override;
    void Regist();
    void SetRed(eRedPointType type) override;
    eRedPointType CurrentType() const { return currentType; }

private:
    std::string parent;
    Ref<GameObject> redPointGo, newPointGo;
    eRedPointType currentType = eRedPointType::None;
};
