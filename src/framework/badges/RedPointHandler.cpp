#include "framework/badges/RedPointHandler.h"

#include "engine/Context.h"
#include "engine/data/JsonFields.h"
#include "engine/data/TypeName.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"
#include "framework/badges/RedPointInfo.h"

FIELDS_OF(RedPointCom, Component, path, redPointGo, newPointGo)

namespace {
struct Tree {
    std::vector<std::unique_ptr<RedPointNode>> nodes;  // in the order in which they were created
    RedPointNode* Find(const std::string& path) {
        for (auto& node : nodes)
            if (node->path == path) return node.get();
        return nullptr;
    }
};
Tree& TheTree() { return Context::Of<Tree>(); }
RedPointNode* Bound(const IRedPointNodeReciever* view, const char* failure) {
    for (auto& node : TheTree().nodes)
        if (node->reciever == view && view) return node.get();
    Log::Error("{}", failure);
    return nullptr;
}
}  // namespace

namespace CFramework {

void RedPointHandler::Init() {}

RedPointNode* RedPointHandler::GetNode(const std::string& path) {
    if (path.empty()) return nullptr;
    if (RedPointNode* found = TheTree().Find(path)) return found;
    auto node = std::make_unique<RedPointNode>();
    node->path = path;
    size_t slash = path.rfind('/');
    if (slash != std::string::npos) node->parentPath = path.substr(0, slash);
    TheTree().nodes.push_back(std::move(node));
    return TheTree().nodes.back().get();
}
bool RedPointHandler::HasNode(const std::string& path) { return TheTree().Find(path) != nullptr; }

void RedPointHandler::TriggerRed(const std::string& path, eRedPointType type) {
    if (RedPointNode* node = GetNode(path)) SetNodeRed(*node, type);
}
void RedPointHandler::Regist(const std::string& path, IRedPointNodeReciever* view) {
    if (RedPointNode* node = GetNode(path)) node->reciever = view;
    RefreshRedPoints();
}
void RedPointHandler::UnRegister(const std::string& path) {
    std::erase_if(TheTree().nodes, [&](const auto& node) { return node->path == path; });
}

std::vector<RedPointNode*> RedPointHandler::GetChildren(const RedPointNode& node) {
    std::vector<RedPointNode*> children;
    for (auto& other : TheTree().nodes)
        if (other->parentPath == node.path) children.push_back(other.get());
    return children;
}

// Walk up from the nodes that are on, because usually only a few are.
bool RedPointHandler::IsNodeAllClean(const RedPointNode& node) {
    for (auto& lit : TheTree().nodes)
        if (lit->isSelf && lit->path.starts_with(node.path))
            for (RedPointNode* n = lit.get(); n; n = TheTree().Find(n->parentPath))
                if (n == &node) return false;
    return true;
}

void RedPointHandler::SetNodeRed(RedPointNode& node, eRedPointType type) {
    if (type == eRedPointType::Red || type == eRedPointType::New) return SetNodeNParent(node, type, true);
    node.isSelf = false;
    if (IsNodeAllClean(node)) SetNodeNParent(node, eRedPointType::None, false);
}

void RedPointHandler::SetNodeNParent(RedPointNode& node, eRedPointType type, bool isSelf) {
    node.isSelf = isSelf && type != eRedPointType::None;
    for (RedPointNode* n = &node; n; n = GetNode(n->parentPath)) {
        if (n != &node && type == eRedPointType::None && !IsNodeAllClean(*n)) return;
        n->type = type;
        if (n->reciever) n->reciever->SetRed(type);
    }
}

std::string RedPointHandler::GetParentPath(const IRedPointNodeReciever* view) {
    RedPointNode* node = Bound(view, "No right path!");
    return node ? node->parentPath : "";
}
std::string RedPointHandler::GetPath(const IRedPointNodeReciever* view) {
    RedPointNode* node = Bound(view, "Not right path!");
    return node ? node->path : "";
}
bool RedPointHandler::IsNodeRed(const std::string& path) {
    if (RedPointNode* node = GetNode(path)) return node->type != eRedPointType::None;
    Log::Error("Cant find node at path:{}", path);
    return false;
}

RedPointInfo& RedPointHandler::redpointData() { return Context::Of<RedPointInfo>(); }
void RedPointHandler::SaveRed(const std::string& path, eRedPointType type) {
    redpointData().redpoints.push_back({path, type});
    Storage::Player().Set(std::string(TypeName<RedPointInfo>()), JsonFields::Write(redpointData()));
}
void RedPointHandler::RefreshRedPoints() {
    for (const RedPoint& saved : redpointData().redpoints) TriggerRed(saved.path, saved.redPointType);
}

}  // namespace CFramework

void RedPointCom::Awake() {
    SetRed(eRedPointType::None);
    Regist();
}
void RedPointCom::Regist() {
    if (path.empty()) return;
    CFramework::RedPointHandler::Regist(path, this);
    parent = CFramework::RedPointHandler::GetParentPath(this);
}
void RedPointCom::SetRed(eRedPointType type) {
    currentType = type;
    if (redPointGo) redPointGo->SetActive(type == eRedPointType::Red);
    if (newPointGo) newPointGo->SetActive(type == eRedPointType::New);
}
// If a panel was opened again while the old one was closing, the new one has already registered this path: keep its node.
void RedPointCom::OnDestroy() {
    using namespace CFramework::RedPointHandler;
    bool isTaken = HasNode(path) && GetNode(path)->reciever;
    if (!isTaken) UnRegister(path);
}
