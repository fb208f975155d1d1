#pragma once
// A command of the robot. It is registered where it is defined, so a new command touches no other file. Commands are in commands/, and
// those for one world have a file of their own.
//
//     static const RobotCommand dice("dice", [](Robot& robot, Words& words) { robot.Player().SetLegoLandDice(int(words.Number("how many")), false); });
#include "Robot.h"

#include <iomanip>

// A line of a script: the command's name and the words after it. A word in quotation marks may contain spaces.
class Words {
public:
    explicit Words(const std::string& line) : words_(line) { words_ >> command; }
    std::string command;
    bool IsNext(std::string& word) { return bool(words_ >> std::quoted(word)); }
    std::string Next(const char* what);  // throws RobotError with `what` if no word is left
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
