#pragma once
// Shows the number that is typed into a field on its short scale: for trying out ShortScaleString.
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
