#pragma once
// Keeps what a wharf's ship has landed, and puts it onto the main belt, one raw crate after another, as long as the belt moves.
// Now and then a ship brings crates that pay for taps.
#include "core/TimeCounter.h"
#include "world/production/BaseObjCom.h"

class CasesCom;
class EventArgs;
class FishObj;
class MainConveyorBeltCom;
class WharfModel;
enum class SeafoodType;

class FishGeneratorMachineCom : public BaseObjCom {
    REFLECTED
public:
    static constexpr int MaxFish = 30;
    static constexpr float UnloadTime = 7.3f;  // from the ship's stop until its catch is here
    static constexpr int CratesInARow = 6;       // then it rests for so many seconds
    static constexpr float Rest = 2;

    void Init(WharfModel* wharf, MainConveyorBeltCom* belt, FishObj* pile);
    void AddGenerateTime(int fish);  // a ship's catch has come
    int LeftFish() const { return leftFish_; }
    static void SetSpecialCount();   // the next special ship brings nothing else
    CasesCom* tutorialFish() const { return tutorialFish_.Get(); }  // the first crate that a new player sees
    void Update() override;

private:
    static constexpr int SpecialTurns = 5, SpecialTaps = 5;
    void OnShipStop(const EventArgs& args);
    Routine Land(int fish);
    void GenerateFish();
    void MakeSpecial(CasesCom& cases);
    void ShowStock();
    Ref<WharfModel> wharf_;
    Ref<MainConveyorBeltCom> belt_;
    Ref<FishObj> heap_;
    Ref<CasesCom> tutorialFish_;
    Routine landing_;
    TimeCounter gap_, made_{CratesInARow, 0}, pause_{Rest, 0};  // gap_: between two crates
    int leftFish_ = 0, specialLeft_ = 0;
    bool canGenerate_ = true, hasBegun_ = false, isSpecialTurn_ = false, isAllSpecial_ = false;
    bool isHarbour_ = true;  // whose ships bring luck, and whose players find a first crate waiting
};
