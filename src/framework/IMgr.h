#pragma once
// What every manager of the registry can do. Start-up calls Init and waits until it is ready or may be skipped.
#include "engine/scene/Ref.h"

class IMgr : public Tracked {
public:
    virtual void Init() = 0;  // may finish at once or later
    virtual bool IsInited() = 0;
    virtual bool CanSkip() = 0;
    virtual void Dispose() = 0;
    virtual const char* FullName() const = 0;  // "CFramework.UIManager", for the log
};
