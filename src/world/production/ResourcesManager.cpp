#include "world/production/ResourcesManager.h"

#include "core/EvtDispatcher.h"
#include "core/pools/GameObjectPool.h"
#include "engine/assets/Template.h"
#include "engine/render/Model.h"
#include "engine/scene/Scene.h"
#include "framework/AppStatic.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "world/presentation/MultiCoinCom.h"
#include "world/production/ArtNames.h"
#include "world/production/CasesCom.h"

void ResourcesManager::Init() {
    CFramework::PoolManager::inst().SetPoolNode(PoolNode());
    if (std::exchange(isInited_, true)) return;
    Log::Info("Resource Manager Init");
    Listen();
    EvtDispatcher::AfterSweep({this, &ResourcesManager::Listen});
}

// Adds the listener once, however often it is called: with two listeners, each burst of coins would be shown twice.
void ResourcesManager::Listen() {
    EvtDispatcher::Handler coins{this, &ResourcesManager::OnMultiCoin};
    EvtDispatcher::RemoveListener(Events::AddMultiCoinEffect, coins);
    EvtDispatcher::AddListener(Events::AddMultiCoinEffect, coins);
}

GameObject* ResourcesManager::PoolNode() {
    if (!poolNode_) {
        poolNode_ = GameObject::Create("PoolNode");
        poolNode_->SetActive(false);
        Scenes::KeepAcrossScenes(*poolNode_);
    }
    return poolNode_.Get();
}

void ResourcesManager::Release(GameObject* trans) { trans->SetParent(PoolNode()); }

const Template* ResourcesManager::GetPrefab(eAssetType type, const std::string& name) {
    auto [found, isNew] = templates_.try_emplace(name);
    if (isNew) found->second = Mgr::assetMgr()->LoadFromResource(type, name);
    return found->second;
}

// ---------------------------------------------------------------- crates
// For example "crate_boston_lobster_2_covered". Raw crates have no lid.
static std::string CrateModel(SeafoodType seafood, ProcessType process, bool isCovered) {
    std::string name = "crate_" + ArtName(seafood);
    if (process == ProcessType::Raw) return name + "_raw";
    return fmt::format("{}_{}{}", name, int(process), isCovered ? "_covered" : "");
}

GameObject* ResourcesManager::GetPrefabTrans(SeafoodType seafood, ProcessType process, bool isCovered) {
    std::string key = fmt::format("{}_{}_{}", EnumName(seafood), int(process), int(isCovered));
    auto& pools = CFramework::PoolManager::inst();
    if (!pools.HasPool(key)) {
        GameObject* pattern = PoolNode()->Find(key);
        if (!pattern) {
            const bool hasLooks = seafood == SeafoodType::Shrimp && process == ProcessType::Raw;
            pattern = hasLooks ? GetPrefab(eAssetType::Prefab, "RawShrimp")->Build(PoolNode()) : GameObject::Create(key, PoolNode());
            pattern->SetName(key);
            if (!hasLooks) pattern->Add<Model>()->SetModel(CrateModel(seafood, process, isCovered));
        }
        pools.AddPool(key, pattern);
    }
    return pools.Spawn(key);
}

CasesCom* ResourcesManager::GetPrefab(SeafoodType seafood, ProcessType process, bool isCovered) {
    if (EnumName(seafood).empty() || int(process) < 0 || int(process) > int(ProcessType::QuadrupleProcessed)) return nullptr;
    const Template* root = GetPrefab(eAssetType::Prefab, IsSpecial(seafood) ? "SpecialCasesRoot" : "CasesRoot");
    if (!root) return nullptr;
    auto* cases = root->Build()->Get<CasesCom>();
    cases->InitData(seafood, process, isCovered);
    cases->AddTrans(GetPrefabTrans(seafood, process, isCovered));
    cases->AddMachineSpeedEvolEvents();
    cases->ShrimpChange();
    return cases;
}

void ResourcesManager::ReleasePrefab(CasesCom* cases) {
    if (cases && cases->GetProcessType() != ProcessType::TreasureChest) cases->ToRelease();
}

// ---------------------------------------------------------------- coins
// [position, amount, whether the payout is lucky, suffix of the effect's name]
void ResourcesManager::OnMultiCoin(const EventArgs& args) {
    AddMultiCoinEffect(args.Get<Vector3>(0), args.Get<std::string>(1), args.GetOr(2, false), args.GetOr(3, std::string(AppStatic().GameType == GameType::Christmas ? "_Christmas" : "")));
}

void ResourcesManager::AddMultiCoinEffect(Vector3 pos, const std::string& text, bool isCrit, const std::string& suffix) {
    GameObject* coins = Mgr::effectMgr()->CreateEffect("MultiCoin" + suffix, pos, true, MultiCoinCom::Seconds);
    if (coins) coins->Get<MultiCoinCom>()->Open(text, isCrit);
}

void ResourcesManager::Dispose() {
    Log::Info("Resource Manager Dispose");
    Refresh();
}
