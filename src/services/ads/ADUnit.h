#pragma once
// An ad unit, which the ad service identifies by its id. After each ad it loads the next one, except for banners. It calls the callbacks of
// Show() at most once.
#include <string>

#include "engine/time/Callback.h"
#include "engine/time/Routine.h"

class BaseADHandler;
enum class eBannerADPosition;

class ADUnit : public Tracked {
public:
    ADUnit(std::string id, BaseADHandler& service);
    const std::string& Id() const { return unitId; }
    virtual bool IsReady() const = 0;
    void Preload();  // loads an ad if none is loaded

protected:
    virtual void Load() {}
    virtual void OnShow(const std::string& /*id*/, bool /*isShown*/) {}
    std::string unitId;
    BaseADHandler& handler;
};

// A banner at the edge of the screen. At present the game has no banner unit.
class BannerADUnit : public ADUnit {
public:
    using ADUnit::ADUnit;
    bool IsReady() const override { return true; }
    void Show(eBannerADPosition pos);
    void Close();
};

class InterstitialADUnit : public ADUnit {
public:
    InterstitialADUnit(std::string id, BaseADHandler& service);
    bool IsReady() const override;
    void Show(const std::string& adScene, Callback<void()> closed);

private:
    void Load() override;
    void OnShow(const std::string& id, bool isShown) override;
    void OnADClose(const std::string& id);
    Callback<void()> onCloseCb;
};

// A unit for rewarded videos. It repeats failed loads, and doubles the wait each time, up to 30 seconds.
class RewardVideoADUnit : public ADUnit {
public:
    static constexpr float DEFAULT_AD_RELOAD_GAP = 0.5f, DEFAULT_AD_MAX_RELOAD_GAP = 30;
    RewardVideoADUnit(std::string id, BaseADHandler& service);
    bool IsReady() const override;
    void Show(const std::string& adScene, Callback<void(bool)> rewarded, Callback<void()> closed);
    float ReloadGap() const { return reloadGap; }

private:
    void Load() override;
    void OnShow(const std::string& id, bool isShown) override;
    void OnLoaded(const std::string& id, bool isLoaded);
    void OnRewardReceive(const std::string& id, bool isEarned);
    void OnADClose(const std::string& id);
    Callback<void(bool)> onReceiveRewardCb;
    Callback<void()> onCloseCb;
    float reloadGap = DEFAULT_AD_RELOAD_GAP;
    Routine retry_;
};
