#pragma once
// Decides which widgets of a panel react to touches, by the layers of their objects. Every panel and the dim mask have one.
#include "engine/ui/Widget.h"

namespace CFramework {

class UIGraphicRaycaster : public Component, public ITouchGate {
    REFLECTED
public:
    void SetLayerMask(uint32_t m) { m_BlockingMask = m; }  // a bit for each object layer that reacts to touches
    void Start() override { wasSeen_ = true; }
    bool WasSeen() const { return wasSeen_; }  // whether the panel has been visible for a frame
    bool LetsIn(const GameObject& hit) const override { return m_BlockingMask & (1u << hit.Layer()); }

private:
    uint32_t m_BlockingMask = ~0u;
    bool wasSeen_ = false;
};

}  // namespace CFramework
