// Shows a decorative part only if the object is at least `height_` units high, as on tall phones.
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"

class ShowsOnTallScreens : public Component {
    REFLECTED
public:
    void LateUpdate() override {
        if (part_ && Object()->Rect()) part_->SetActive(Object()->Rect()->Size().y >= height_);
    }

private:
    Ref<GameObject> part_;
    float height_ = 0;
};
FIELDS_OF(ShowsOnTallScreens, Component, part_, height_)
