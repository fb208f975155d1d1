#pragma once
// The root of the loading scene. It starts the game: the managers, the tables and records, the remote configuration, consent, the cloud
// save, and the scene of the current chapter. Except for the player's consent, it waits only a few seconds for each of them. The state is
// in StartUp, because that outlives the loading scene.
#include "engine/data/Fields.h"
#include "engine/scene/Object.h"

class S0 : public Component {
    REFLECTED
public:
    void Awake() override;
    void Start() override;
};

// The optional file with which testers switch on debug mode.
struct TestData {
    std::string arzafnjoododa;
    FIELDS(arzafnjoododa)
};
