#pragma once
// Plays the real game by a script, without a window and as fast as the machine can. It reads what a player reads and
// presses what a finger can reach; docs/testing.md lists the commands.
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
class Screen;

class Robot {
public:
    explicit Robot(std::string content);
    ~Robot();
    // Throws RobotError when the command fails; prints what it answers.
    void Do(const std::string& line);

private:
    void Start(std::istream& words);
    void Begin();
    void TakeOver(int chapter);
    void End(bool asPlayer);
    void Tap(const std::string& path);
    void TapAt(Vector2 pixels);
    std::string InReach() const;
    void Shot(const std::string& file);
    void Screens(const std::string& folder);
    void FollowHand(const std::string& folder, size_t until = size_t(-1));
    void PlayFreely();
    void Fumble();
    void GoHome();
    void Print(const std::string& text);
    GameObject* Find(const std::string& path, bool alsoHidden = false) const;
    GameObject& Need(const std::string& path) const;
    Vector2 PlaceOf(GameObject& object) const;
    void Finger(int finger, int kind, Vector2 pixels);
    void Drag(Vector2 from, Vector2 to, float seconds);
    void Run(double seconds);
    void Work(float seconds);

    std::string folder_, last_;
    std::optional<std::mt19937> clumsy_;  // taps beside everything
    GameSettings settings_;
    std::unique_ptr<Game> game_;
    std::unique_ptr<Screen> screen_;
    struct Surface;
    std::unique_ptr<Surface> surface_;
};
