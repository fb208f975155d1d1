#pragma once
// A word that the robot understands. It stands where it is written, with what it does; who adds one touches no other file. A world's
// own commands have a file in commands/.
//
//     static const RobotCommand dice("dice", [](Robot& robot, Words& words) { LegoLandModel::Inst().AddDice(int(words.Number("how many"))); });
#include "Robot.h"

// What follows a command's name.
class Words {
public:
    explicit Words(const std::string& line) : words_(line) { words_ >> command; }
    std::string command;
    bool IsNext(std::string& word) { return bool(words_ >> word); }
    std::string Next(const char* what);  // fails when it lacks, and says what
    float Number(const char* what);
    std::string Rest();

private:
    std::istringstream words_;
};

class RobotCommand {
public:
    using Act = void (*)(Robot& robot, Words& words);
    RobotCommand(std::string name, Act act);
    ~RobotCommand();
    RobotCommand(const RobotCommand&) = delete;
    RobotCommand& operator=(const RobotCommand&) = delete;
    static const RobotCommand& Named(const std::string& name);

    const std::string name;
    const Act act;
};
