#pragma once
// Holds the process-wide state of one run of the game. Of<T>() returns the current context's T, created on first use. A test or a restart
// begins with new state by creating a new context. The last object that was created is destroyed first.
#include <vector>

class Context {
public:
    Context();
    ~Context();
    Context(const Context&) = delete;
    Context& operator=(const Context&) = delete;

    static Context& Current() { return *current; }
    static int Number();  // number of the current context, different for each; may be called from any thread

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
