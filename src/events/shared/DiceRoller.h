#pragma once
// A throw on the board of an event world. The first ones of an event are written down; later ones are drawn, each total by the weight of
// the square that it reaches. The die goes and the record says what is owed in one frame, so that no power cut costs a throw. A world
// derives from it and says where that stands:
//
//     if (!board.ValuedDicePlay()) OpenShop("LegoDice1", "LegoLandMainPanel");
#include <string>
#include <vector>

#include "engine/scene/Ref.h"
#include "engine/time/Callback.h"

class DiceCom;

class DiceRoller : public Tracked {
public:
    Signal<bool> onPlayingStateChanged;
    Signal<> onValuedDicePlay;          // he throws
    Signal<int, float> onDicePlayed;    // the total, and the seconds until the dice lie still

    void SetDice(DiceCom* dice, DiceCom* dice4 = nullptr);  // of the scene, with two and with four; without them a throw takes no time
    void ClearDice() { SetDice(nullptr); }
    bool IsPlaying() const { return isPlaying_; }  // the last throw isn't settled
    void SetPlaying(bool isPlaying);
    bool ValuedDicePlay();             // what the dice button does; false: refused
    bool DicePlay(int diceTarget);     // with this total
    static std::string Left(int dice);                    // how many he has, on a badge
    static std::vector<int> Faces(int total, int pairs);  // two for each pair of dice

protected:
    virtual int NumberOfThrows() const = 0;            // that the player has
    virtual int DicePlayTimes() const = 0;             // in this event
    virtual std::vector<int> PlayResult() const = 0;   // totals of its first throws
    virtual int DiceMagnification() const { return 1; }  // pairs of dice in the next throw
    virtual float WeightOf(int total) const = 0;
    virtual void Begin(int total) = 0;                 // takes the die and stores that so many squares are owed

private:
    Ref<DiceCom> dice_, dice4_;
    bool isPlaying_ = false;
};
