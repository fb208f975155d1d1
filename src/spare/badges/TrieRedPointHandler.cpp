#include "spare/badges/TrieRedPointHandler.h"

#include "core/DebugMode.h"
#include "engine/Context.h"
#include "framework/badges/RedPointEvent.h"
#include "spare/trie/TrieMap.h"

namespace Client::Utility::Trie {
namespace {
struct Held {
    std::unique_ptr<TrieMap<int>> redDotTips;
};
TrieMap<int>* Tips(const std::string& key) {
    auto& tips = Context::Of<Held>().redDotTips;
    return key.empty() ? nullptr : tips.get();
}
}  // namespace

void RedPointHandler::Init() {
    Context::Of<Held>().redDotTips = std::make_unique<TrieMap<int>>();
    using namespace RedPointEvent;
    for (const char* path : {Shop, Shop_FreeBox, Shop_FreeGem, Shop_FreeGem1, Shop_Cpoint, Order, Manager_Right, Mission, Mission_Right, Collection, Map,
                             Map_Chapter, Sailing, Sailing_Point, Sailing_Mission, Town, TownReward, Town_Building, Christmas, Christmas_Bingo})
        RegisterRedDot({{path, 0}});
    DebugLog("Init NO GC RedPoint!");
}

void RedPointHandler::RegisterRedDot(const std::vector<std::pair<std::string, int>>& dicKeyCount) {
    auto& tips = Context::Of<Held>().redDotTips;
    if (!tips && !dicKeyCount.empty()) tips = std::make_unique<TrieMap<int>>();
    for (const auto& [path, count] : dicKeyCount) tips->Add(path, count);
}

void RedPointHandler::Regist(const std::string& key, IRedPointNodeReciever* reciever) {
    if (auto* tips = Tips(key); tips && tips->ContainsWord(key)) tips->RegistPoint(key, reciever);
}
void RedPointHandler::UnRegister(const std::string& key) {
    if (auto* tips = Tips(key); tips && tips->ContainsWord(key)) tips->UnRegister(key);
}
void RedPointHandler::TriggerRed(const std::string& key, int count) {
    auto* tips = Tips(key);
    if (!tips) return;
    if (!tips->ContainsWord(key)) RegisterRedDot({{key, count}});
    tips->UpdateWord(key, count);
}
void RedPointHandler::Remove(const std::string& key) {
    if (auto* tips = Tips(key); tips && tips->ContainsWord(key)) tips->Remove(key);
}

int RedPointHandler::GetTotalCount(const std::string& key) {
    auto& tips = Context::Of<Held>().redDotTips;
    int total = 0;
    if (tips)
        for (const auto& node : tips->SearchListByPrefix(key)) total += node.Record;
    return total;
}
}  // namespace Client::Utility::Trie
