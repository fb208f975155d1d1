#pragma once
// A hall of the aquarium. It opens when its main animal is free, and some of its leaps need one of that animal's companions.
#include "events/shared/EventBuildingModel.h"

class AquariumModel;
struct AquariumFishModel;
struct GalleryData;

class AquariumBuildingModel : public EventBuildingModel {
public:
    AquariumBuildingModel(AquariumModel& aquarium, size_t index, const GalleryData& row);
    AquariumBiologicalTypes GetMainFishType() const;
    std::vector<AquariumBiologicalTypes> GetSpecialFishes() const;  // its companions
    std::vector<AquariumFishModel> GetFishModels() const;           // all who live here, the main one first
    bool HasMainFish() const;                                       // it is free, so the hall may open
    const std::vector<int>& GetSpecialEvolveLv() const;             // the leaps that need one of them
    bool IsSpecialEvolveLv() const;                                 // it stands on one
    using EventBuildingModel::IsNextEvolve;
    bool IsNextEvolve(AquariumBiologicalTypes& needFish) const;     // and who must be free for it, if anybody
    AquariumBiologicalTypes MissingAnimal() const;                  // without it the next level can't come; none: nobody is missing
    void UnlockBuilding() override;

    // ---- while it is a plan
    std::string GetTittle() override;
    std::string GetMachineIcon() override;
    bool CanUnlock() override { return HasMainFish() && EventBuildingModel::CanUnlock(); }
    bool GetExtraBoolInfo() override { return HasMainFish(); }
    std::string GetExtraSpriteInfo() override;
    std::string GetExtraStringInfo() override;  // who is missing
    bool OnClickBuyMoney() override;
    static void GoToTheBoard();                 // where animals are won

protected:
    int& Level() const override;
    void Announce(int before) override;

private:
    AquariumModel& aquarium_;
    size_t index_;
    const GalleryData& row_;
};
