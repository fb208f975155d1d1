#pragma once
// A cooking bench with its cook. The player can buy and upgrade it. It shows the fish in its tub and on its board, and puts dishes onto the belt.
#include "engine/physics/Collider.h"
#include "engine/time/Routine.h"
#include "models/ICameraTargetFinder.h"
#include "models/UpgradeItemHandler.h"

class CookingBenchModel;
class EmptyCasesCom;
class EventArgs;
class Particles;
class RestaurantMainCom;
class SushiCom;
class WorkerBaseCom;

class BenchCom : public Component, public IOnClick, public ICameraTargetFinder<UpgradeItemHandler> {
    REFLECTED
public:
    using Finder = ICameraTargetFinder<UpgradeItemHandler>;
    void Initial(CookingBenchModel& model, RestaurantMainCom& restaurant);
    int Id() const;  // 0 until Initial()
    CookingBenchModel& Model() const { return *model_; }
    WorkerBaseCom* Cook() const { return cook_.Get(); }
    RestaurantMainCom& Restaurant() const { return *restaurant_; }

    // ---- for the cook
    void AddSushiToBelt();  // call it when a dish is finished
    bool IsDishWaiting() const { return serving_.IsRunning(); }  // a dish waits for a free slot of the belt
    void CheckFish();       // shows the fish in the tub and on the board
    void BringFish(float seconds);  // moves the fish to the board while the cook turns there
    void TakeKnife(bool on);        // true: hides the knife on the table while the cook holds one
    void SliceFish();
    void ShowSmoke(bool on);
    GameObject* GetSushiTrans() const { return dish_.Get(); }  // the dish that was finished last, or null
    Vector3 GetFoodSendPos() const;                            // where porters bring fish

    GameObject* GetCurrentTarget() override;
    Finder* GetNextTarget() override;
    Finder* GetPrevTarget() override;
    UpgradeItemHandler* GetData() override;

    void OnClick() override;
    void OnDestroy() override;

private:
    void UpdateView();
    void UpdateUnlockSign();
    void OnRestaurantBenchUnlock(const EventArgs& args);
    Routine Serve(Ref<SushiCom> dish);
    bool MayTake(const EmptyCasesCom& plate) const;
    Ref<CookingBenchModel> model_;
    Ref<RestaurantMainCom> restaurant_;
    Ref<WorkerBaseCom> cook_;
    Ref<GameObject> dish_;
    Ref<Particles> smoke_;
    Routine serving_;
    float beltPosition_ = 0;  // metres along the belt
    int inTub_ = -1;          // seafood that the tub shows; -1: none yet
    bool isSliced_ = false;   // whether the fish on the board is cut
};
