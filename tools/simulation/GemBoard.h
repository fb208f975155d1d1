#pragma once
// The jewel board of somebody who watches no videos: they tap the boxes in the harbour, merge equal jewels, and collect the coins whenever
// the counter is full. The rules are the game's own.
class GemBoard {
public:
    GemBoard();
    void FindBoxes(int count);
    double Play(double seconds);               // returns the coins that are collected in this time
    double Income() const { return income_; }  // coins a minute

private:
    double nextBox_, nextClaim_;  // seconds of play until the next box and the next collection
    double income_ = 0;           // coins a minute at the last collection
};
