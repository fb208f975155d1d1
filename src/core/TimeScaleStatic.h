#pragma once
// Pauses and resumes the game by the engine's time scale. Pauses are counted: the game goes on when the last one ends. It
// also keeps three clocks that run on real time: application, game and enemy, each scaled once more than the one before.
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
    // Each pause wants its own end. A panel gives itself, TimeScaleStatic::PauseGame(*this): its pause ends with it at the latest.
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

// Moves the engine's time scale towards a target, a fixed step a frame.
class TimeScaleTweenCom : public Component {
    REFLECTED
public:
    static void ChangeTimeScale(float tgtScale, float speed, Callback<void()> cb);
    static bool IsTimeScaleing();
    static float startTime();  // when one was last asked for, in scaled seconds
    static void Dispose();
    void Start() override { SetSign(); }
    void Update() override;

private:
    void SetSign();
    float targetSpd = 1, scaleSpd = 0;
    Callback<void()> callback;
};
