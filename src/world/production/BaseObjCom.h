#pragma once
// The base of wharves, hoppers and machines.
#include "core/BaseFSMCom.h"

class BaseObjCom : public BaseFSMCom {
    REFLECTED
public:
    virtual void SetUnlock(bool unlock) { isUnlocked = unlock; }
    virtual bool IsUnlocked() { return isUnlocked; }

protected:
    bool isUnlocked = false;
};
