#pragma once
// Brings the game up from the loading scene: the managers, the tables and records, the remote configuration, consent, the
// cloud save, and the current chapter's scene. It waits for nothing longer than a few seconds. What it has reached outlives
// the loading scene.
#include "engine/data/Fields.h"
#include "engine/scene/Object.h"

class S0 : public Component {
    REFLECTED
public:
    void Awake() override;
    void Start() override;
};

// The optional file with which a tester switches debug mode on.
struct TestData {
    std::string arzafnjoododa;
    FIELDS(arzafnjoododa)
};
