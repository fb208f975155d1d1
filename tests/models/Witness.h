/*
 * Turns calls and events into lines of text in one shared list, so that a test can compare what
 * happened and in which order. The constructor registers a nested object for each service, and
 * these pass their calls to Hear. Events are recorded from the moment a test asks for them with
 * Listen. Heard hands the lines over and starts again with an empty list.
 */
#pragma once
// Records the calls and events that a change causes, in their order: events with their numbers, analytics, missions, piggy bank, sailing
// adventure and sounds.
#include "core/EvtDispatcher.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "models/interfaces/IAnalytics.h"
#include "models/interfaces/IMissions.h"
#include "models/interfaces/IPiggyBank.h"
#include "models/interfaces/ISailing.h"

struct Witness : Tracked {
    Witness() {
        SetService<IAnalytics>(&analytics);
        SetService<IMissions>(&missions);
        SetService<IPiggyBank>(&piggy);
        SetService<ISailing>(&sailing);
        Mgr::Managers().audioMgr = &sounds;
    }
    // The audio manager is a plain pointer to a member, so it is cleared before that member is
    // gone.
    ~Witness() { Mgr::Managers().audioMgr = nullptr; }

    void Hear(std::string what) { heard.push_back(std::move(what)); }
    // Records an event under this name, with up to `numbers` of its arguments.
    void Listen(Events event, const std::string& name, size_t numbers = 1) {
        // The name is captured by value, because the listener outlives this call.
        EvtDispatcher::AddListener(event, {this, [this, name, numbers](const EventArgs& args) {
                                               std::string text = name;
                                               // An event with fewer arguments than asked for gives
                                               // a shorter line, and 0 numbers give the bare name.
                                               // The arguments that are used must be ints.
                                               for (size_t i = 0; i < std::min(numbers, args.Count()); ++i) text += fmt::format(" {}", args.Get<int>(i));
                                               Hear(text);
                                           }});
    }
    // Emptying the list means that a second check sees just what came after the first.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    std::vector<std::string> heard;
    // Makes the missions throw before they record anything, for tests of how a change copes with a
    // failing service.
    bool missionsFail = false;

    struct Analytics : IAnalytics {
        Witness& w;
        explicit Analytics(Witness& w) : w(w) {}
        void Event(const std::string& name, const Json& parameters) override { w.Hear(name + " " + parameters.ToText()); }
        void EventOfDay(const std::string& name) override { w.Hear(name); }
    } analytics{*this};
    struct Missions : IMissions {
        Witness& w;
        explicit Missions(Witness& w) : w(w) {}
        // An upgrade to level 31 reads "reach UpGrade MarketUpgrade -1: 31". Counting calls pass
        // an empty value, so their line ends with the id.
        void Record(const char* how, eMissionType type, eMissionChildType child, int id, const std::string& value) {
            if (w.missionsFail) throw std::runtime_error("missions");
            w.Hear(fmt::format("{} {} {} {}{}", how, EnumName(type), EnumName(child), id, value));
        }
        void AddMissionCurrentValueByType(eMissionType type, eMissionChildType child, int id) override { Record("count", type, child, id, ""); }
        void UpdateMissionCurrentValueByType(eMissionType type, eMissionChildType child, int id, int value) override {
            Record("reach", type, child, id, fmt::format(": {}", value));
        }
    } missions{*this};
    struct Piggy : IPiggyBank {
        Witness& w;
        explicit Piggy(Witness& w) : w(w) {}
        void AddMachineReward(int gems) override { w.Hear(fmt::format("piggy bank {}", gems)); }
    } piggy{*this};
    struct Sailing : ISailing {
        Witness& w;
        explicit Sailing(Witness& w) : w(w) {}
        void UpgradeMachine(int times) override { w.Hear(fmt::format("sailing {}", times)); }
        void UnlockManager(int times) override { w.Hear(fmt::format("sailing manager {}", times)); }
        void CompleteOrder(int count) override { w.Hear(fmt::format("sailing order {}", count)); }
    } sailing{*this};
    struct Sounds : GameAudioManager {
        Witness& w;
        explicit Sounds(Witness& w) : GameAudioManager(nullptr, nullptr, nullptr), w(w) {}
        void PlaySound(const std::string& name, float, bool) override { w.Hear("sound " + name); }
    } sounds{*this};
};
