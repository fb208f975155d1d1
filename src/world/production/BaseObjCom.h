#pragma once
// The base of objects in a factory that can be locked.
#include "core/BaseFSMCom.h"

class BaseObjCom : public BaseFSMCom {
    REFLECTED
public:
    virtual void SetUnlock(bool unlock) { isUnlocked = unlock; }
    virtual bool IsUnlocked() { return isUnlocked; }

protected:
    bool isUnlocked = false;
};
