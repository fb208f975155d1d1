#pragma once
// Data for the different kinds of bubbles. Pictures are sprite names.
#include <functional>
#include <string>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"
#include "models/BubbleInfo.h"

// A machine's batch and cycle, or anything else that takes time.
struct TimeCounterBubbleInfo : BubbleInfo {
    float time = 0;                 // seconds from start to end
    std::string seafoodIcon, icon;  // seafoodIcon: what a batch is made from; icon: the product
    int curFishCount = 0, needFishCount = 0;
    Callback<void()> onEnd;         // for CircleTimeBubble only
    // For TimeCounterBubble only, which pays at its end: the amount, the position above which it is shown, and whether it was a lucky cycle.
    BigInteger profit;
    Vector3 pos{0, 0, 0};
    bool isCrit = false;
};

// A building under construction.
struct SliderBubbleInfo : BubbleInfo {
    std::function<float()> getProcess;
    std::function<std::string()> getTimeStr;
    float minValue = 0, maxValue = 1;
};

// What a customer wants or a ship has brought. A bubbleType below 0 shows the sign of a queue.
struct ResidentBubbleInfo : BubbleInfo {
    int bubbleType = -1;  // a SeafoodType
    int fishCount = 0;
    bool falseIcon = false;
};

// A crate that is opened by taps.
struct FishTopBubbleInfo : BubbleInfo {
    SeafoodType sType{};
    ProcessType pType{};
};

enum class EWorkerTopBubbleType { Box, Money, Star };
// The offer above a treasure crate: a reward for a video.
struct WorkerTopBubbleInfo : BubbleInfo {
    EWorkerTopBubbleType type = EWorkerTopBubbleType::Box;
};

// The sign of a worker who has a request. A tap on it opens a panel that explains the request.
struct DialogBubbleInfo : BubbleInfo {
    std::string Icon = "UIEmoji/ic_exclamin";
    float Time = 0;       // seconds until the sign disappears
    bool IsFirst = false;  // true: the sign stays until it is removed
    Callback<void()> onTap;
};
