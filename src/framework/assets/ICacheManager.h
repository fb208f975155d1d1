#pragma once
// Reads the asset bundles that a scene needs, while the scene loads.
#include <string>
#include <vector>

#include "core/Kinds.h"
#include "framework/IMgr.h"

namespace CFramework {

class ICacheManager : public IMgr {
public:
    using Resources = std::vector<std::pair<eAssetType, std::vector<std::string>>>;
    virtual void PreLoadAssetBundle(const Resources& resources) = 0;
    virtual const std::string* GetResource(const std::string& name) = 0;  // the resource's bytes, or null
    virtual void UnLoadResource(const std::string& name) = 0;
    virtual bool IsLoadingAsset() = 0;
    virtual float GetLoadingProgress() = 0;
};

}  // namespace CFramework
