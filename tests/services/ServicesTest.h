/*
 * Records what a running game sends to the tracking services, so that tests can count events and
 * read their parameters. The recorder belongs to the fixture and isn't cleared by a new start, so
 * counts add up over several starts in one test.
 */
#pragma once
// Starts the whole game. With StartInHarbour(), `services` records the events that are sent to the tracking services.
#include "../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "services/analytics/ITrackingServices.h"

class ServicesTest : public GameTest {
protected:
    struct Recorder : ITrackingServices {
        std::vector<std::pair<std::string, Json>> reported;  // ["service event", parameters]
        void Log(const char* service, const std::string& event, const Json& parameters) override { reported.emplace_back(std::string(service) + " " + event, parameters); }
        bool IsSocialReady() override { return true; }
        void CheckAnalytics(std::function<void(bool)> checked) override { checked(true); }
        void FindPlayerId(std::function<void(std::string)> found) override { found("player"); }
        size_t Count(const std::string& what) const {
            return size_t(std::count_if(reported.begin(), reported.end(), [&](const auto& event) { return event.first == what; }));
        }
        // The reference points into `reported`, so a later event can make it invalid. Without a
        // match it is an empty value.
        const Json& Last(const std::string& what) const {
            static const Json none;
            auto last = std::find_if(reported.rbegin(), reported.rend(), [&](const auto& event) { return event.first == what; });
            return last == reported.rend() ? none : last->second;
        }
    } services;

    void StartInHarbour() {
        Start();
        // Comes after Start(), so events sent during that call aren't recorded.
        SetService<ITrackingServices>(&services);
        RunUntil([] { return InHarbour(); }, 10);
    }
};
