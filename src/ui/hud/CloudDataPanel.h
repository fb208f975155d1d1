#pragma once
// A question with two answers above everything else. Which saved game counts when the cloud holds another one is the first.
#include "framework/ui/UIObject.h"

class CloudDataPanel : public CFramework::UIObject {
public:
    static void AddCallBack(Callback<void(bool)> callback);  // true: the cloud's
    int GetCurrentSortLayer() override { return 9999; }
    void Init() override;
    void Close() override;

private:
    void Answer(bool yes);
    Callback<void(bool)> _callback;
};
