#include "services/device/OS.h"

#include "engine/Context.h"
#include "services/PhoneSetup.h"
#include "ui/pieces/TipPanel.h"

float VelmUtils::OS::ScreenDensity() {
    struct Known {
        float density = PhoneSetup::Get().screenDensity;
    };
    return Context::Of<Known>().density;
}

void VelmUtils::OS::Toast(const std::string& message, bool longDuration) { TipPanel::Show(message, longDuration ? 5.0f : 3.0f); }
