#pragma once
// A throw on the board of an event world. The first ones of an event are written down; later ones are drawn, each total by the weight of
// the square that it reaches. The die goes and the record says what is owed in one frame, so that no power cut costs a throw. A world
// derives from it and says where that stands:
//
//     if (!throws.Play()) OpenShop("LegoDice1", "LegoLandMainPanel");
#include <vector>

#include "engine/time/Callback.h"

class BoardThrow : public Tracked {
public:
    Signal<bool> PlayingChanged;
    Signal<int, const std::vector<int>&> Thrown;  // the total, and the faces that show it

    bool IsPlaying() const { return isPlaying_; }  // the last throw isn't settled
    void SetPlaying(bool isPlaying);
    bool Play();               // what the dice button does; false: refused
    bool PlayFor(int total);
    static std::vector<int> Faces(int total, int pairs);  // two for each pair of dice

protected:
    virtual int Left() const = 0;               // throws that the player has
    virtual int Played() const = 0;             // in this event
    virtual std::vector<int> Script() const = 0;  // totals of its first throws
    virtual int Pairs() const { return 1; }     // of dice in the next throw
    virtual float WeightOf(int total) const = 0;
    virtual void Begin(int total) = 0;          // takes the die and stores that so many squares are owed

private:
    bool isPlaying_ = false;
};
