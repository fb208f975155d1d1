#pragma once
// The sign on what can be bought: grey while the money doesn't suffice; once it does, it is blue and hops. Its plate is the child
// "yuanjiaojuxing".
#include "engine/time/Callback.h"
#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

class UnlockSignCom : public Component {
    REFLECTED
public:
    static Tween Hop(GameObject& sign);  // a model with a board, until it is killed
    void SetCanUnlock(bool can);
    void SetClickAction(Callback<void()> action);
    void Start() override;

private:
    bool canUnlock_ = false;
    Tween hops_;
};
