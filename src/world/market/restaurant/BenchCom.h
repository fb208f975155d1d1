#pragma once
// A cooking bench with its cook. It can be bought and raised; fish lies in its tub and on its board, and its dishes go onto the belt.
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
    int Id() const;  // 0 as long as it isn't shown
    CookingBenchModel& Model() const { return *model_; }
    WorkerBaseCom* Cook() const { return cook_.Get(); }
    RestaurantMainCom& Restaurant() const { return *restaurant_; }

    // ---- for the cook
    void AddSushiToBelt();  // a dish is done
    bool IsDishWaiting() const { return serving_.IsRunning(); }  // for its plate
    void CheckFish();       // shows what lies here
    void BringFish(float seconds);  // to the board, as he turns there
    void TakeKnife(bool on);        // off the table into his hand, or back
    void SliceFish();
    void ShowSmoke(bool on);
    GameObject* GetSushiTrans() const { return dish_.Get(); }  // the last one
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
    float beltPosition_ = 0;  // on the belt
    int inTub_ = -1;          // the seafood that is shown there
    bool isSliced_ = false;   // what lies on the board
};
