#pragma once
// The sign on what can be bought: grey while the money doesn't suffice, blue once it does. Its plate is the child "yuanjiaojuxing".
#include "engine/time/Callback.h"
#include "engine/scene/Object.h"

class UnlockSignCom : public Component {
    LISTED
public:
    void SetCanUnlock(bool can);
    void SetClickAction(Callback<void()> action);
    void Start() override;

private:
    bool canUnlock_ = false;
};
