#pragma once
// Badge counts by path in a trie: a path's parents are all stored paths that it begins with. The game's badges use the tree.
#include <string>
#include <utility>
#include <vector>

struct IRedPointNodeReciever;

namespace Client::Utility::Trie::RedPointHandler {
void Init();
void RegisterRedDot(const std::vector<std::pair<std::string, int>>& dicKeyCount);  // known paths keep their counts
void Regist(const std::string& key, IRedPointNodeReciever* reciever);
void UnRegister(const std::string& key);
void TriggerRed(const std::string& key, int count);
void Remove(const std::string& key);
int GetTotalCount(const std::string& key);
inline std::string GetParentPath(const IRedPointNodeReciever*) { return ""; }
}  // namespace Client::Utility::Trie::RedPointHandler
