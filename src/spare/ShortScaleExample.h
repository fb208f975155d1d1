#pragma once
// For trying out ShortScaleString: shows the number from a text field in its short form, such as "1.5 K".
#include "engine/ui/Widget.h"

class ShortScaleExample : public Component {
    REFLECTED
public:
    void Update() override;

private:
    Ref<InputField> inputTarget;
    double inputValue = 0;
    Ref<Text> outputTarget;
};
