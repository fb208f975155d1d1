#pragma once
// The gem board of somebody who watches no videos: he taps the boxes that he sees in the harbour, merges what is equal, and collects
// whenever the counter is full. The rules are the game's own.
class GemBoard {
public:
    GemBoard();
    void FindBoxes(int count);
    double Play(double seconds);  // coins that he collects meanwhile
    double Income() const { return income_; }  // coins a minute

private:
    double nextBox_, nextClaim_;  // seconds of play until then
    double income_ = 0;           // as he saw it last
};
