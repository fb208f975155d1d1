#pragma once
// Plays the real game by a script, without a visible window and as fast as the computer can. Tap() fails if a finger couldn't reach its
// target. The commands are in commands/ and use the functions below. docs/testing.md lists most commands.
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
    // Runs one line of a script. Throws an exception if the command fails.
    void Do(const std::string& line);

    // ---- game
    void Leave();             // destroys the game without Quit()
    void Begin();             // starts the game with the current settings
    void End(bool asPlayer);  // quits like a player, or cuts the power
    void Run(double seconds);
    PlayerModel& Player();  // if necessary, runs the game until it has read the player's records
    static void NeedPlayer();  // throws an exception if the game hasn't read them yet
    GameSettings& Settings() { return settings_; }
    Game& Running() { return *game_; }
    const std::string& Folder() const { return folder_; }  // with the player's files

    // ---- screen
    // A path begins with the name of any object: "MainPanel/Top/Money". For objects of the world, scripts write "@" before it: "@Room1/Machines".
    GameObject* Find(const std::string& path, bool alsoHidden = false) const;
    GameObject& Need(const std::string& path) const;
    Vector2 PositionOf(GameObject& object) const;
    void Shot(const std::string& file, bool isFine = true);
    Window& HiddenWindow();    // opened when it is first needed
    Screen& TheScreen();       // the screen that draws into the hidden window
    // Calls `look` after each frame, until RemoveObserver() with the same `observer`. Unless the script has set `frame`, also changes it to 1/60; the
    // last RemoveObserver() changes it back to 1/30.
    void AddObserver(const std::string& observer, std::function<void()> look);
    void RemoveObserver(const std::string& observer);
    void Print(const std::string& text);
    const std::string& Last() const { return last_; }  // the text that was printed last

    // ---- fingers
    void Tap(const std::string& path);        // waits first if a recent tap there hit something else
    bool TapIfFree(const std::string& path);  // false if the button is missing, hidden or disabled
    void TapAt(Vector2 pixels);
    void Finger(int finger, int kind, Vector2 pixels);
    void Drag(Vector2 from, Vector2 to, float seconds);  // positions in design units
    void TakeOrClose();                                  // claims what the panel on top gives, or closes it
    bool IsInReach(GameObject& widget) const;            // whether a tap on the widget's centre would reach it
    static void NeedOnScreen(Vector2 pixels, const std::string& name);
    bool TakeGift();  // claims a free gift of the open pass, or scrolls to it
    static float PixelsPerUnit();
    std::optional<std::mt19937> clumsy;            // if set, the robot also taps at random during tutorials
    double frame = 1.0 / 30;                       // seconds that a frame takes; 1/30 needs half the work of 1/60
    bool isFrameSet = false;                       // whether the script has set `frame`
    bool isHasty = false;                          // keeps tapping instead of reading
    double away = 0;                               // seconds for which the robot ignores each target of a tutorial
    std::map<std::string, std::string> firstSeen;  // what the command `same` found first at each path

private:
    void LookAt(const std::string& path);
    std::string folder_, last_;
    std::map<std::string, std::function<void()>> observers_;
    struct Tapped {
        std::string what;  // path of the target; empty after TapAt()
        Vector2 place;
        double time;
    };
    std::vector<Tapped> taps_;  // the last tap and those up to two seconds before it
    GameSettings settings_;
    std::unique_ptr<Game> game_;
    std::unique_ptr<Screen> screen_;
    struct Surface;
    std::unique_ptr<Surface> surface_;
};
