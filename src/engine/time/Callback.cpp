#include "engine/time/Callback.h"

#include "engine/Log.h"

void LogFailure(const char* where) {
    try {
        throw;
    } catch (const std::exception& e) {
        Log::Error("{} failed: {}", where, e.what());
    } catch (...) {
        Log::Error("{} failed", where);
    }
}

void LogFailure(const char* where, Tracked::Id owner) {
    const std::string name = Tracked::ClassName(owner);
    LogFailure((name.empty() ? where : fmt::format("{} of {}", where, name)).c_str());
}

template class Listeners<>;
template class Listeners<int>;
template class Listeners<bool>;
template class Signal<>;
template class Signal<int>;
template class Signal<bool>;
