#pragma once
// A disk in memory for record stores, which fails as real ones do: a power cut loses any part of what was written
// since the last flush, be it half a write, and a full disk refuses. Outlives the stores that use it.
//
//   SimulatedDisk disk(seed);
//   auto store = KeyValueStore::Open("", disk.Name());
//   disk.CutAfter(20);  ...  store.reset();  disk.PowerOn();  store = KeyValueStore::Open("", disk.Name());
#include <chrono>
#include <cstdint>
#include <memory>
#include <string>

class SimulatedDisk {
public:
    explicit SimulatedDisk(std::uint32_t seed = 1);
    ~SimulatedDisk();
    const char* Name() const;

    // The power goes in the middle of the step with this number from now; 0 is the next one. Steps are writes,
    // flushes and removals.
    void CutAfter(int steps);
    void Cut();
    bool IsCut() const;
    void PowerOn();
    int Steps() const;    // so far
    int Flushes() const;  // among them

    void Put(const std::string& file, std::string bytes);  // on the disk at once
    void SetFlushTime(std::chrono::milliseconds time);
    // The next flushes fail. As on a real system, later ones succeed without what these should have written.
    void FailFlushes(int count);
    void SetReadable(const std::string& file, bool isReadable);
    void SetRoom(std::int64_t bytes);  // for all files together
    std::int64_t Used() const;

    SimulatedDisk(const SimulatedDisk&) = delete;
    SimulatedDisk& operator=(const SimulatedDisk&) = delete;

    struct Inside;

private:
    std::unique_ptr<Inside> inside_;
};
