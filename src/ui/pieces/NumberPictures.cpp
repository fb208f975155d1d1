#include "ui/pieces/NumberPictures.h"

#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"

void NumberPictures::Show(GameObject& holder, int number) {
    if (number < 1) return;
    std::string digits = std::to_string(number);
    while (holder.ChildCount() < int(digits.size()) + 1) holder.Child(0)->Clone(&holder)->SetActive(true);
    for (int i = 1; i < holder.ChildCount(); ++i) {
        bool isShown = i <= int(digits.size());
        holder.Child(i)->SetActive(isShown);
        if (isShown) Need<Image>(holder.Child(i))->SetSprite(fmt::format("NumAtlas/num_{}", digits[size_t(i) - 1]));
    }
}
