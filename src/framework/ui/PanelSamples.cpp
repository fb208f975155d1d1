#include "framework/ui/PanelSamples.h"

namespace CFramework {

// Created on first use, because panels register before main() runs.
static std::map<std::string_view, ShowPanel>& Samples() {
    static std::map<std::string_view, ShowPanel> samples;
    return samples;
}

void RegisterSample(std::string_view panel, ShowPanel show) { Samples()[panel] = show; }

ShowPanel FindSample(std::string_view panel) {
    auto found = Samples().find(panel);
    return found == Samples().end() ? nullptr : found->second;
}

}  // namespace CFramework
