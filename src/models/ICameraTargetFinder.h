#pragma once
// Lets a panel step between scene objects of one kind with the camera.
class GameObject;

template <class T>
struct ICameraTargetFinder {
    virtual GameObject* GetCurrentTarget() = 0;
    virtual ICameraTargetFinder<T>* GetNextTarget() = 0;
    virtual ICameraTargetFinder<T>* GetPrevTarget() = 0;
    virtual T* GetData() = 0;

protected:
    ~ICameraTargetFinder() = default;
};
