#pragma once
// Lets a group of widgets reach the edges of a wide window, where panels keep their width in the middle.
#include "engine/scene/Object.h"

class WideSides : public Component {
    LISTED
public:
    void Start() override;

private:
    void Fit();
};
