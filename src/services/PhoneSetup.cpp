#include "services/PhoneSetup.h"

#include "engine/Context.h"
#include "engine/Log.h"
#include "engine/data/JsonFields.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"

namespace {
struct Read {
    PhoneSetup setup;
    Read() {
        std::string error;
        auto text = Device::PlayerFolder().empty() ? std::nullopt : FileSteps::ReadWhole(Device::PlayerFolder() + "/phone.json");
        if (text && !JsonFields::Read(setup, *text, error)) Log::Error("phone.json can't be read: {}", error);
    }
};
}  // namespace

PhoneSetup& PhoneSetup::Get() { return Context::Of<Read>().setup; }
