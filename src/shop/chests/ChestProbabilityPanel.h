#pragma once
// Shows the odds for the contents of a chest, and its price.
#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

struct ChestOdds {
    std::string picture, text;
    int percent = 0;
    static std::vector<ChestOdds> Of(ChestType type);
};

class ChestProbabilityPanel : public CFramework::UIObject {
public:
    static void OpenPanel(ChestType type, int itemId);  // itemId: ShopItemInfo::Id() of the chest
    static void ShowSample();
    void Init() override;

private:
    void InitView(ChestType type, int itemId);
};
