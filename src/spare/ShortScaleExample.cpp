#include "spare/ShortScaleExample.h"

#include "engine/data/Fields.h"
#include "engine/numbers/NumberText.h"
#include "spare/ShortScaleString.h"

FIELDS_OF(ShortScaleExample, Component, inputTarget, outputTarget)

void ShortScaleExample::Update() {
    auto number = NumberText::ParseDouble(inputTarget->GetText());
    if (!number) return;
    inputValue = *number;
    outputTarget->SetText(ShortScaleString::parseDouble(inputValue, 1, 1000, true));
}
