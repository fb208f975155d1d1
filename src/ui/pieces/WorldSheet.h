#pragma once
// A low sheet about one thing in the world. The camera comes close to that and goes back when the sheet closes; a tap beside the sheet
// closes it, and two arrows lead to the next of its kind that stands already.
//
// The template has a "Mask", a Sheet with its "CloseBtn", and perhaps StepButtons named "ChangeBtn".
#include "engine/Math.h"
#include "framework/ui/UIObject.h"
#include "models/ICameraTargetFinder.h"

class WorldSheet : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

protected:
    virtual void Step(bool /*forward*/) {}  // an arrow
    void ShowArrows(bool isAnyOther);
    void LookAt(Vector3 thing, Vector3 beside = {0, 0, 0});  // what lies so far from it comes to the middle
    void Follow(GameObject& moving);
    void OnClickCloseBtn();  // for a close button elsewhere

private:
    void ClickLeftBtn() { Step(false); }
    void ClickRightBtn() { Step(true); }
    float Height() const;
    void Unmark();
    Ref<GameObject> mark_;  // lies around the thing: those of one kind look alike
};

// The next one in that direction that is built, or none when there is no other.
template <class T, class Test>
ICameraTargetFinder<T>* NextBuilt(ICameraTargetFinder<T>* from, bool forward, Test isBuilt) {
    for (auto* at = from; at;) {
        at = forward ? at->GetNextTarget() : at->GetPrevTarget();
        if (at == from) return nullptr;
        if (T* thing = at ? at->GetData() : nullptr; thing && isBuilt(*thing)) return at;
    }
    return nullptr;
}
