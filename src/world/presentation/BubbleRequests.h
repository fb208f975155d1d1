#pragma once
// What the kinds of bubbles need to know beside their place. Pictures are sprite names.
#include <functional>
#include <string>

#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"
#include "models/BubbleInfo.h"

// A machine's batch and cycle, or anything else that takes its time.
struct TimeCounterBubbleInfo : BubbleInfo {
    float time = 0;                 // seconds of a cycle
    std::string seafoodIcon, icon;  // what a batch is made from, and what comes out
    int curFishCount = 0, needFishCount = 0;
    Callback<void()> onEnd;         // of a circle timer
    // Of a TimeCounterBubble, which pays by itself: how much, over which place, and whether it was a lucky cycle.
    BigInteger profit;
    Vector3 pos{0, 0, 0};
    bool isCrit = false;
};

// A building that goes up.
struct SliderBubbleInfo : BubbleInfo {
    std::function<float()> getProcess;
    std::function<std::string()> getTimeStr;
    float minValue = 0, maxValue = 1;
};

// What somebody wants or brings; below 0 he wants to know where the queue is.
struct ResidentBubbleInfo : BubbleInfo {
    int bubbleType = -1;  // a SeafoodType
    int fishCount = 0;
    bool falseIcon = false;
};

// A fish that is opened by taps.
struct FishTopBubbleInfo : BubbleInfo {
    SeafoodType sType{};
    ProcessType pType{};
};

enum class EWorkerTopBubbleType { Box, Money, Star };
// The video that a treasure crate offers.
struct WorkerTopBubbleInfo : BubbleInfo {
    EWorkerTopBubbleType type = EWorkerTopBubbleType::Box;
};

// The sign of somebody who lacks something. A tap leads to what he needs.
struct DialogBubbleInfo : BubbleInfo {
    std::string Icon = "UIEmoji/ic_exclamin";
    float Time = 0;       // seconds that it stays
    bool IsFirst = false;  // it stays until it is taken away
    Callback<void()> onTap;
};
