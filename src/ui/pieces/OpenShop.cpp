#include "ui/pieces/OpenShop.h"

#include "models/Texts.h"
#include "ui/pieces/PromptPopPanel.h"

void OpenShop(const std::string& shopId, const std::string& sourcePage) {
    if (!Ask<IShopPanel>().OpenUI(shopId, sourcePage)) PromptPopPanel::ShowStr(Localized("MainPanel_NotYet"));
}
