#pragma once
// Which models of the frames have long looked the same, from one eye. Their opaque paint is drawn into a picture with depths, and
// need not be drawn again until one of them changes. There are two such pictures: the eye stands in two places by turns.
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/render/Frame.h"

class StaticModels {
public:
    // Before each frame. True: this picture (0 or 1) has to be drawn anew, with those that are Marked.
    bool Follow(const WorldFrame& frame, int width, int height, int picture);
    const std::vector<bool>& Marked() const { return marked_; }  // by model, those on that picture
    bool IsEmpty() const { return isEmpty_; }                    // there are none

private:
    // A model is known by all that decides how its paint looks, so nobody has to tell what is the same one as before.
    struct Look {
        int since = 0, last = 0;  // frames
        bool isDrawn[2] = {false, false};
    };
    struct Made {
        size_t looks = 0;
        int frame = 0;
    };
    uint64_t view_ = 0;
    int frame_ = 0;
    std::unordered_map<uint64_t, Look> looks_;
    Made made_[2];
    std::vector<const Look*> lookOf_;
    std::vector<bool> marked_;
    bool isEmpty_ = true;
};
