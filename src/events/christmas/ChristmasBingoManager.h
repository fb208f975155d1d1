#pragma once
// The bingo board as one sees it: 25 cells, and the prizes of rows, columns and diagonals around them.
#include "engine/time/Routine.h"
#include "engine/ui/Widget.h"
#include "events/christmas/ChristmasBingoModel.h"

class ChristmasBingoManager : public Component {
    LISTED
public:
    using Line = ChristmasBingoModel::Line;
    using Squares = std::vector<Ref<GameObject>>;
    Callback<void(ChristmasBingoCellModel&)> OnTake;  // a ready prize was tapped

    void Awake() override;
    void Show(const ChristmasBingoModel& board);          // as it stands
    void Refresh();
    Routine Turn(const ChristmasBingoModel& board);       // a new one, from corner to corner
    void Open(const ChristmasBingoCellModel& cell);       // it was drawn, and is paid in a moment
    void Burst(const ChristmasBingoCellModel& cell);      // it was paid
    Squares Of(const Line& line) const;                   // its cells, and last its prize
    Routine LightUp(Squares squares);                     // one after another; then all go out

private:
    struct Square {
        Ref<GameObject> look;
        Ref<ChristmasBingoCellModel> model;
        int step;  // of the wave
    };
    void Add(int row, int column, int step);
    void Hold(const ChristmasBingoModel& board);
    void Dress(const Square& square, bool isOpen) const;
    void Flip(const Square& square, float delay, Callback<void()> atEdge);
    std::vector<Square> squares_;  // row by row, then the prizes of Lines()
};
