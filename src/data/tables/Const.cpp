#include "data/tables/Const.h"

const std::vector<float>& Const::ENDBELT_IN_POS(int useIndex) {
    static const std::vector<float> places[] = {{10.7f, 10.7f},
                                                {40.0f, 52.9f, 66.4f},
                                                {47.7f, 60.0f, 72.6f, 79.3f, 91.8f, 104.3f},
                                                {57.3f, 69.7f, 82.5f, 88.5f, 101.0f, 113.4f, 120.0f, 132.9f, 145.0f}};
    return places[std::clamp(useIndex, 0, 3)];
}

const std::vector<const char*>& Const::ChapterGiftPacks(int chapter) {
    static const std::vector<const char*> packs[] = {{},
                                                     {HawaiiManagers, HawaiiManagersB, HawaiiManagersC},
                                                     {FinlandManagers, FinlandManagersB, FinlandManagersC},
                                                     {SantoriniManagers, SantoriniManagersB, SantoriniManagersC},
                                                     {LondonManagers, LondonManagersB},
                                                     {NewYorkManagers, NewYorkManagersB}};
    return packs[chapter >= 1 && chapter <= 5 ? chapter : 0];
}
