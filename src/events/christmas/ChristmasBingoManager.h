#pragma once
// The board of the Christmas event. Nobody can draw while its lines light up or a new board turns up; the player may skip the lines. Once a new
// board lies there, all panels close if the great tree has grown.
#include "events/christmas/BingoGameManager.h"

class ChristmasBingoManager : public BingoGameManager {
    REFLECTED
public:
    void Awake() override;
    void Initial(IBingoInitialDataProvider& dataProvider, bool needChangeAnimate) override;
    void MapChangeAnimation() override;

protected:
    void ShowLine(const Cells& cells, IBingoCell& prize) override;

private:
    IBingoCellCom::AnimateData GetAnimationData();
    IBingoCellCom::AnimateData GetNoAnimationData();
    void OnAnimationOver();
    void OnNoAnimationOver();
    void OnMapChangeOver();
};
