#include "services/NewId.h"

#include <fmt/format.h>

#include <random>

// Use the system's random numbers. The game's have a seed, and two players with the same seed would get the same id.
std::string NewId() {
    std::random_device device;
    auto part = [&device] { return uint64_t(device()) << 32 | device(); };
    constexpr uint64_t Version = 0x4000, Variant = uint64_t(2) << 62;
    return fmt::format("{:016x}{:016x}", (part() & ~uint64_t(0xF000)) | Version, (part() & ~(uint64_t(3) << 62)) | Variant);
}
