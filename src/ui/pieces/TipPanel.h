#pragma once
// Short messages that drop in from above and disappear after a few seconds.
#include "framework/ui/UIObject.h"

class TipPanel : public CFramework::UIObject {
public:
    static constexpr float ReadingSeconds = 6;  // seconds for which a whole sentence is shown, such as why a button is disabled
    static void Show(const std::string& info, float time = 3);
    static void ShowSample();
    int GetCurrentSortLayer() override;

private:
    void AddTip(const std::string& info, float time);
    void Remove(Ref<GameObject> tip);
    int showing_ = 0;
    Ref<GameObject> newest_;
};
