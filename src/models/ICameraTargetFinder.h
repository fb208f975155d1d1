#pragma once
// Lets a panel move the camera from one scene object to the next of the same kind.
class GameObject;

template <class T>
struct ICameraTargetFinder {
    virtual GameObject* GetCurrentTarget() = 0;
    virtual ICameraTargetFinder<T>* GetNextTarget() = 0;
    virtual ICameraTargetFinder<T>* GetPrevTarget() = 0;
    virtual T* GetData() = 0;
    // The object whose position decides which arrow leads here. It must not move, so a ship returns its wharf.
    virtual GameObject* GetPlace() { return GetCurrentTarget(); }

protected:
    ~ICameraTargetFinder() = default;
};
