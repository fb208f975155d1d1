#pragma once
// Crates on a heap that somebody has spoken for: nobody else gets them. They stay on the heap until they are taken; what was not
// taken when the claim ends is free again, whatever ended it.
#include <vector>

#include "engine/Math.h"
#include "engine/scene/Ref.h"

class CasesCom;
enum class SeafoodType;

// Whoever lets crates be claimed.
struct ICrateHeap {
    using Crates = std::vector<Ref<CasesCom>>;
    virtual void Remove(const Crates& crates) = 0;  // they are gone
    virtual void Free(const Crates& crates) = 0;
    virtual void SetOff(SeafoodType type, int count) = 0;  // so many are carried away now; Remove follows
    virtual void Arrive(SeafoodType type, int count) = 0;  // their way has ended

protected:
    ~ICrateHeap() = default;
};

class CrateClaim {
public:
    CrateClaim() = default;
    CrateClaim(ICrateHeap* heap, ICrateHeap::Crates crates);
    CrateClaim(CrateClaim&& other) noexcept : heap_(other.heap_), crates_(std::exchange(other.crates_, {})), seafood_(other.seafood_) {}
    CrateClaim& operator=(CrateClaim&&) = delete;
    ~CrateClaim();

    int Count() const { return int(crates_.size()); }
    SeafoodType Seafood() const { return seafood_; }  // also of what was taken
    Vector3 Place() const;  // where the lowest of them lies
    // All of them as one crate with so many boxes, hidden; none when there is nothing left.
    CasesCom* Take();
    // The same for who carries them somewhere. Until Arrive() they are still stored as the heap's.
    CasesCom* Carry();
    void Arrive();

private:
    Ref<ICrateHeap> heap_;
    ICrateHeap::Crates crates_;
    SeafoodType seafood_{};
    int onTheWay_ = 0;
};
