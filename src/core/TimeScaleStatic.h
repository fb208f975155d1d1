#pragma once
// Pauses and resumes the game with the engine's time scale. Pauses are counted: the game continues when the last one ends. Three clocks run
// on real time: the application's, the game's and the enemies'. Each has its own scale, applied on top of the previous clock's.
#include "core/MonoSingleton.h"

class TimeScaleStatic : public MonoSingleton<TimeScaleStatic> {
    REFLECTED
public:
    float GetAppTime() const { return appTime; }
    float GetGameTime() const { return gameTime; }
    float GetEnemyTime() const { return enemyTime; }
    float GetAppTimeDeltaTime() const { return appDeltaTime; }
    float GetGameTimeDeltaTime() const { return std::min(gameDeltaTime, 0.03f); }
    float GetEnemyTimeDeltaTime() const { return std::min(enemyDeltaTime, 0.03f); }
    float GetGameTimeScale() const { return gameTimeScale; }
    float GetAppTimeScale() const { return appTimeScale; }
    float GetEnemyTimeScale() const { return enemyTimeScale; }
    void SetGameTimeScale(float v);
    void SetAppTimeScale(float v);
    void SetEnemyTimeScale(float v);

    static bool IsGamePause();
    // A pause ends with a ResumeGame() of the same owner, or when its owner is destroyed. So a panel should pass itself:
    // TimeScaleStatic::PauseGame(*this).
    static void PauseGame(const Tracked& owner = NoOwner);
    static void ResumeGame(const Tracked& owner = NoOwner);
    void Update() override;

private:
    static void Continue();
    float lastGameTimeScale = 1, lastAppTimeScale = 1, lastEnemyTimeScale = 1;
    float gameTimeScale = 1, appTimeScale = 1, enemyTimeScale = 1;
    float appTime = 0, gameTime = 0, enemyTime = 0;
    float appDeltaTime = 0, gameDeltaTime = 0, enemyDeltaTime = 0;
};

// Moves the engine's time scale towards a target, by a fixed amount in each frame.
class TimeScaleTweenCom : public Component {
    REFLECTED
public:
    static void ChangeTimeScale(float tgtScale, float speed, Callback<void()> cb);
    static bool IsTimeScaleing();
    static float startTime();  // scaled seconds from the start of the game to the last ChangeTimeScale()
    static void Dispose();
    void Start() override { SetSign(); }
    void Update() override;

private:
    void SetSign();
    float targetSpd = 1, scaleSpd = 0;
    Callback<void()> callback;
};
