#pragma once
// A wharf with everything that serves its line: ship, crane, hopper and main belt. Until it is built, all of these are hidden, and a sign
// can be visible instead. A wharf also shows the state of its belt: stopped, running, running faster after a tap, or running automatically.
#include "models/BuildPanels.h"
#include "models/ICameraTargetFinder.h"
#include "models/WharfNumbers.h"
#include "world/production/BaseObjCom.h"
#include "world/production/MainConveyorBeltCom.h"

class FishGeneratorMachineCom;
class ManagerPeopleCom;
class ShipCom;
class WharfHandleMachineCom;

class WharfCom : public BaseObjCom, public IOnClick, public IBeltWharf, public ICameraTargetFinder<IShipDetailPanelModel> {
    REFLECTED
public:
    using Finder = ICameraTargetFinder<IShipDetailPanelModel>;

    // Has no effect while its room is locked.
    virtual void Init(WharfModel* model);
    void SetUnlockModel(GameObject* model);  // the line's cover, shown until the wharf is built
    void SetDoor(GameObject* door);          // the line's barrier, shown until the wharf is built
    void SetPrevAndNextCameraTarget(Finder* prev, Finder* next);

    WharfModel* wharfModel() const { return model_.Get(); }
    WharfIndex WharfId() const;
    MainConveyorBeltCom* mainBelt() const { return belt_.Get(); }
    ShipCom* GetShip() const { return ship_.Get(); }
    FishGeneratorMachineCom* GetFishGenerator() const { return generator_.Get(); }
    ManagerPeopleCom* GetShipManagerPeople() const;
    WharfHandleMachineCom* PackingStation() const;              // null in the starter harbour and the Christmas village
    GameObject* GetUnlockModel() const { return sign_.Get(); }  // the sign that players tap to build the wharf
    GameObject* GetButtonTransform() const;
    GameObject* Crane() const { return CarneObj_ ? CarneObj_->Child(0) : nullptr; }

    void SetUnlock(bool unlock) override;
    bool IsUnlocked() override;
    virtual bool CanUnlock();

    void UpdateBeltMeshBuff(float speed, bool inAcc) override;
    void OnClickBeltButton() override;

    GameObject* GetCurrentTarget() override;
    Finder* GetNextTarget() override { return next_.Get(); }
    Finder* GetPrevTarget() override { return prev_.Get(); }
    IShipDetailPanelModel* GetData() override;
    GameObject* GetPlace() override { return Object(); }

    void OnClick() override { OnClickUnlockSign(); }
    virtual void OnClickUnlockSign();
    void Update() override;
    void OnDestroy() override;

protected:
    virtual void ShowWharf();
    virtual int ShipLook() const;  // index of the ship's look, from 0

private:
    void InitCarneObj();
    void ShowSign();
    void ShowPrice();
    void ShowBelts();
    void OnWharfUnlock(const EventArgs& args);
    Routine Uncover(Vector3 middle);
    void OnShipLvChange();
    Ref<GameObject> CarneObj_;  // parent of the crane and of the belt's models
    Ref<WharfModel> model_;
    Ref<MainConveyorBeltCom> belt_;
    Ref<ShipCom> ship_;
    Ref<FishGeneratorMachineCom> generator_;
    Ref<GameObject> sign_, cover_, door_, rush_;
    std::vector<Ref<GameObject>> belts_;  // models of the belt: run by taps, then automatic
    Ref<Finder> prev_, next_;
};
