#pragma once
// Who listens to one thing. Each is told once, whoever comes and goes meanwhile: who left before his turn isn't told any
// more, who came waits for the next time. The dead leave by themselves.
#include <algorithm>
#include <memory>
#include <vector>

#include "engine/time/Callback.h"

template <class... A>
class Listeners {
public:
    using Call = Callback<void(A...)>;
    enum class Order { OldestFirst, NewestFirst };

    Listeners() = default;
    Listeners(Listeners&&) = default;
    Listeners& operator=(Listeners&&) = default;

    void Add(Call call) {
        if (!call) return;
        if (!list_) list_ = std::make_shared<List>();
        if (list_->calls.size() >= list_->sweepAt) list_->Sweep();
        list_->calls.push_back(std::move(call));
    }
    void Remove(const Call& call) {
        RemoveIf([&](const Call& c) { return c == call; });
    }
    void Clear() {
        RemoveIf([](const Call&) { return true; });
    }
    bool Has(const Call& call) const { return list_ && std::find(list_->calls.begin(), list_->calls.end(), call) != list_->calls.end(); }
    size_t Count() const {
        return list_ ? size_t(std::count_if(list_->calls.begin(), list_->calls.end(), [](const Call& c) { return c.IsAlive(); })) : 0;
    }

    template <class F>
    void Each(Order order, F&& tell) const {
        if (!list_ || list_->calls.empty()) return;
        std::shared_ptr<List> list = list_;  // its owner may go meanwhile
        struct Walk {
            List& list;
            explicit Walk(List& l) : list(l) { ++list.walks; }
            ~Walk() {
                if (--list.walks == 0 && list.holes) list.Sweep();
            }
        } walk(*list);
        for (size_t i = 0, count = list->calls.size(); i < count; ++i) {
            Call call = list->calls[order == Order::OldestFirst ? i : count - 1 - i];
            if (call.IsAlive())
                tell(call);
            else
                list->holes = true;
        }
    }

private:
    struct List {
        std::vector<Call> calls;
        size_t sweepAt = 16;
        int walks = 0;
        bool holes = false;  // empty ones, left during a walk, or dead ones
        void Sweep() {
            if (walks) return;
            std::erase_if(calls, [](const Call& c) { return !c.IsAlive(); });
            sweepAt = std::max<size_t>(16, calls.size() * 2);
            holes = false;
        }
    };
    template <class F>
    void RemoveIf(F&& leaves) {
        if (!list_) return;
        for (Call& call : list_->calls)
            if (leaves(call)) call = Call(), list_->holes = true;
        list_->Sweep();
    }
    std::shared_ptr<List> list_;
};
