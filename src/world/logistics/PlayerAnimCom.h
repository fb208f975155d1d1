#pragma once
// A figure's poses, by the names that its animator gives them, and what it holds in its hands.
#include <string>

#include "engine/scene/Object.h"
#include "engine/tween/Tween.h"

class Animator;

class PlayerAnimCom : public Component {
    REFLECTED
public:
    enum Hand { Both, Left, Right };

    Animator* GetAnimator() const { return animator_.Get(); }  // on the object or below it
    float GetClipLength(const std::string& pose) const;        // seconds; 0 for one that the figure doesn't know
    float GetRealClipLength(const std::string& pose, float speed = -1) const;  // at this speed; -1: its present one
    float Speed() const;
    void SetSpeed(float value);

    void SetBool(const std::string& name, bool value);
    void SetInt(const std::string& name, int value);
    int GetInt(const std::string& name) const;
    void SetFloat(const std::string& name, float value);
    void SetTrigger(const std::string& name);
    bool IsPlaying(const std::string& pose) const;

    // Models with their grip at the origin: "prop_knife".
    void ShowSpecialItem(Hand hand, const std::string& model);
    void HideItem(Hand hand, const std::string& model);
    void ShowOwnTool(bool on);  // which managers always carry; clips put it away where both hands are busy
    // A bubble of sleep at the nose.
    void ShowDozeItem();
    void HideDozeItem();
    void ChangeDozeItemSpeed(float speed);  // of the one that is there

    void Awake() override;

private:
    void Show(const char* part, const std::string& model, Vector3 place);
    void Hide(const char* part, const std::string& model);
    void Breathe(GameObject* bubble, float speed);
    Ref<Animator> animator_;
    Tween breath_;
    std::vector<std::pair<std::string, float>> lengths_;
};
