#pragma once
// The interface of all managers in the registry. Start-up calls Init() and then waits until IsInited() or CanSkip() is true.
#include "engine/scene/Ref.h"

class IMgr : public Tracked {
public:
    virtual void Init() = 0;  // may return before the manager is ready
    virtual bool IsInited() = 0;
    virtual bool CanSkip() = 0;
    virtual void Dispose() = 0;
    virtual const char* FullName() const = 0;  // for the log, such as "CFramework.UIManager"
};
