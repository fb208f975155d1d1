#pragma once
// A feature that is there from the start says so beside itself, so that app/ needs no line for it:
//
//     static const JoinsGame reef([] { Answer<IReef>(&ReefModel::Inst()); });
#include <vector>

struct JoinsGame {
    explicit JoinsGame(void (*join)()) { All().push_back(join); }
    static std::vector<void (*)()>& All() {  // called once in each run, in no particular order
        static std::vector<void (*)()> all;
        return all;
    }
};
