#include "services/NewId.h"

#include <fmt/format.h>

#include <random>

// Not the game's own chance: the same seed must not give two players one id.
std::string NewId() {
    std::random_device device;
    auto part = [&device] { return uint64_t(device()) << 32 | device(); };
    constexpr uint64_t Version = 0x4000, Variant = uint64_t(2) << 62;
    return fmt::format("{:016x}{:016x}", (part() & ~uint64_t(0xF000)) | Version, (part() & ~(uint64_t(3) << 62)) | Variant);
}
