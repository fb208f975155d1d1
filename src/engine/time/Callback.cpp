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

template class Listeners<>;
template class Listeners<int>;
template class Listeners<bool>;
template class Signal<>;
template class Signal<int>;
template class Signal<bool>;
