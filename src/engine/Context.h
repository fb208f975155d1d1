#pragma once
// All process-wide state hangs on the current context, made on first use: a test or a restart begins from nothing
// by making a new one. What was made last goes first.
#include <vector>

class Context {
public:
    Context();
    ~Context();
    Context(const Context&) = delete;
    Context& operator=(const Context&) = delete;

    static Context& Current() { return *current; }
    static int Number();  // each has another one. Any thread may ask

    template <class T>
    static T& Of() {
        Context& c = *current;
        static const int index = NextIndex();
        if (index >= int(c.things_.size()) || !c.things_[index]) c.Keep(index, new T, [](void* t) { delete static_cast<T*>(t); });
        return *static_cast<T*>(c.things_[index]);
    }

private:
    struct Kept {
        int index;
        void (*end)(void*);
    };
    static int NextIndex();
    void Keep(int index, void* thing, void (*end)(void*));
    static Context* current;
    const int number_;
    Context* before_ = nullptr;
    std::vector<void*> things_;
    std::vector<Kept> order_;
};
