#pragma once
// The badge tree: paths like "Shop/FreeGem", lit by the rules. A node shows what was last lit below it, and goes dark only
// when nothing below is lit.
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
    bool isSelf = false;  // lit itself, not through something below
};

namespace CFramework::RedPointHandler {
void Init();
void TriggerRed(const std::string& path, eRedPointType type);
void Regist(const std::string& path, IRedPointNodeReciever* view);  // it hears of the next change
void UnRegister(const std::string& path);
RedPointNode* GetNode(const std::string& path);  // made when it is new; none for an empty path
bool HasNode(const std::string& path);
std::vector<RedPointNode*> GetChildren(const RedPointNode& node);
bool IsNodeAllClean(const RedPointNode& node);
void SetNodeRed(RedPointNode& node, eRedPointType type);
void SetNodeNParent(RedPointNode& node, eRedPointType type, bool isSelf);
std::string GetParentPath(const IRedPointNodeReciever* view);
std::string GetPath(const IRedPointNodeReciever* view);
bool IsNodeRed(const std::string& path);

// Badges that stay: each new view lights them again.
RedPointInfo& redpointData();
void SaveRed(const std::string& path, eRedPointType type);
void RefreshRedPoints();
}  // namespace CFramework::RedPointHandler

// A marker on a button, a tab or a row.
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
