#pragma once
// Explains something in a few lines: NotePanel::Show(title, text). It stands above whatever is open.
#include "framework/ui/UIObject.h"

class NotePanel : public CFramework::UIObject {
public:
    static void Show(const std::string& title, const std::string& text);
    static void ShowSample();
    int GetCurrentSortLayer() override { return 9806; }
    void Init() override;
};
