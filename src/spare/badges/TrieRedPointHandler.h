#pragma once
// Counts for badges by path, kept in a trie: each path is a parent of all longer ones that begin with it. For the game's own badges, see
// framework/badges/RedPointHandler.h.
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
