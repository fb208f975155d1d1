#pragma once
// The root of a world's scene. It sets up what every world needs, and calls the functions of the derived class. It also plays the world's
// music, handles the Back key and opens the debug panel. If HasSeaSound() returns true, it plays the sound of the sea, too.
//
//     class ReefInit : public WorldRoot {                 // <Object name="Reef" has="ReefInit">
//         REFLECTED
//         void Build() override { ... }                   // adds the objects of this world
//         std::string Music() const override { return "BGMReef"; }
//     };
//     static const CFramework::WorldRules::Registration reef({GameType::Reef, [] { return std::string("ChapterReef"); }, &WorldRoot::Enter, {"ReefMainPanel", "ReefTopPanel"}});
#include "core/TimeCounter.h"
#include "engine/scene/Object.h"

class WorldRoot : public Component {
    REFLECTED
public:
    static void Enter();  // sets up the loaded scene, which must have exactly one WorldRoot
    void Update() override;

protected:
    virtual void Prepare() {}  // called before owed rewards are paid
    virtual void Build() = 0;
    virtual std::string Music() const = 0;
    virtual float MusicVolume() const { return 1; }
    virtual bool HasSeaSound() const { return false; }
    virtual void Leave();  // called on Back or Home while only the main panel is open
    bool IsBuilt() const { return isBuilt_; }

private:
    void Initialize();
    void GMPanelOpen();
    void OnBack();
    TimeCounter sea_;
    bool isBuilt_ = false;
};
