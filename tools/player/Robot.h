#pragma once
// Plays the real game by a script, without a window and as fast as the machine can. It reads what a player reads and
// presses what a finger can reach; docs/testing.md lists the commands, which stand in commands/ and use what is open here.
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <random>
#include <stdexcept>
#include <string>

#include "app/Game.h"

struct RobotError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class GameObject;
class PlayerModel;
class Screen;
class Window;

class Robot {
public:
    explicit Robot(std::string content);
    ~Robot();
    // Throws RobotError when the command fails; prints what it answers.
    void Do(const std::string& line);

    // ---- the game
    void Leave();              // without a word
    void Begin();              // anew, with the settings as they are now
    void End(bool asPlayer);   // or as a power cut does
    void Run(double seconds);
    PlayerModel& Player();     // a game that has just begun reads his records first
    GameSettings& Settings() { return settings_; }
    Game& Running() { return *game_; }
    const std::string& Folder() const { return folder_; }  // the player's

    // ---- what he sees. "MainPanel/Top/Money": from the first object of that name on. "@Room1/Machines" means the same for the world.
    GameObject* Find(const std::string& path, bool alsoHidden = false) const;
    GameObject& Need(const std::string& path) const;
    Vector2 PositionOf(GameObject& object) const;
    void Shot(const std::string& file, bool isFine = true);
    Window& HiddenWindow();    // opened when it is first needed
    Screen& TheScreen();       // what draws into it
    // Whoever looks at each frame that is played, by his name: 60 of them a second, unless `frames` has said how long one takes.
    void LookAtFrames(const std::string& who, std::function<void()> look);
    void LookAway(const std::string& who);
    void Print(const std::string& text);
    const std::string& Last() const { return last_; }  // that was printed

    // ---- his fingers
    void Tap(const std::string& path);        // he looks first: what has just come where he tapped gets no taps yet
    bool TapIfFree(const std::string& path);  // false: it isn't there, or can't be used now
    void TapAt(Vector2 pixels);
    void Finger(int finger, int kind, Vector2 pixels);
    void Drag(Vector2 from, Vector2 to, float seconds);  // in units of the screen
    void TakeOrClose();  // whatever lies on top
    bool IsInReach(GameObject& widget) const;  // nothing lies over it
    static void NeedOnScreen(Vector2 pixels, const std::string& name);
    bool TakeGift();     // a free one of the pass that is open
    static float PixelsPerUnit();
    std::optional<std::mt19937> clumsy;  // by this chance he also taps beside what he is shown
    double frame = 1.0 / 30;             // seconds: the same game as at 60 a second, for less work; slow machines take longer
    bool isFrameTold = false;            // by the script: then it stays so
    bool isHasty = false;                // he taps on and on instead of reading
    double away = 0;                     // seconds for which he leaves each hand alone
    std::map<std::string, std::string> firstSeen;  // what `same` found when it first looked

private:
    void LookAt(const std::string& path);
    std::string folder_, last_;
    std::map<std::string, std::function<void()>> looks_;
    struct Tapped {
        std::string what;  // by its name, if he meant one
        Vector2 place;
        double time;
    };
    std::vector<Tapped> taps_;  // the last ones
    GameSettings settings_;
    std::unique_ptr<Game> game_;
    std::unique_ptr<Screen> screen_;
    struct Surface;
    std::unique_ptr<Surface> surface_;
};
