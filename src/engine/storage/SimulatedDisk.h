#pragma once
// A disk in memory for record stores, which fails as real ones do. A power cut loses any part of what was written since the last flush,
// even half a write; a full disk refuses writes. It must outlive the stores that use it.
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

    // The power fails in the middle of a coming step: 0 is the next one. Steps are writes, truncations, flushes and removals.
    void CutAfter(int steps);
    void Cut();
    bool IsCut() const;
    void PowerOn();
    int Steps() const;    // steps so far, as CutAfter() counts them
    int Flushes() const;  // flushes so far

    void Put(const std::string& file, std::string bytes);  // stores the file as if it had been flushed
    void SetFlushTime(std::chrono::milliseconds time);
    // Makes the next flushes fail. As on a real system, later ones succeed without writing what the failed ones should have written.
    void FailFlushes(int count);
    void SetReadable(const std::string& file, bool isReadable);
    void SetWritable(const std::string& file, bool isWritable);
    void SetCapacity(std::int64_t bytes);  // space for all files together
    std::int64_t Used() const;

    SimulatedDisk(const SimulatedDisk&) = delete;
    SimulatedDisk& operator=(const SimulatedDisk&) = delete;

    struct Inside;

private:
    std::unique_ptr<Inside> inside_;
};
