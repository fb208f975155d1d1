#pragma once
// One row of the debug panel: a title and an optional button. Only the row that unlocks the panel also shows a field for the code.
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"

class DebugPanelItemCom : public PanelView {
    REFLECTED
public:
    Ref<Text> titleTxt, btnTxt;
    Ref<Button> btn;
    Ref<InputField> inputField;
    void Init(const std::string& title, const std::string& btnStr, const std::string& hideStr, Callback<void(const std::string&)> cb);
    void Init(const std::string& title, const std::string& btnStr, Callback<void()> cb);
    void Init(const std::string& title);
    void SetTxt(const std::string& txt) { titleTxt->SetText(txt); }
    void SetBtnTxt(const std::string& txt) { btnTxt->SetText(txt); }
};
