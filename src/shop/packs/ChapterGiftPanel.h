#pragma once
// A gift pack in its own colours: its contents in pages, its price and, if the sale has an end, the time left.
#include "framework/ui/UIObject.h"
#include "shop/packs/GiftPacks.h"

class ChapterGiftPanel : public CFramework::UIObject {
public:
    static void AddPanel(GameType world, int index);
    static void AddPanel(const std::string& packId);
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    static void Open(GiftPack pack);
    void InitData();
    void ShowTheme();
    void ShowPage(int page);
    void SlideIn(int side);
    void OnFrame();
    GiftPack pack_;
    bool wasOnSale_ = false;
    int PosIndex = 0, MaxPos = 0;
    std::vector<Ref<GameObject>> cells_;
};
