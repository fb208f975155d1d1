#pragma once
// What stands in a factory and may still have to be unlocked.
#include "core/BaseFSMCom.h"

class BaseObjCom : public BaseFSMCom {
    REFLECTED
public:
    virtual void SetUnlock(bool unlock) { isUnlocked = unlock; }
    virtual bool IsUnlocked() { return isUnlocked; }

protected:
    bool isUnlocked = false;
};
