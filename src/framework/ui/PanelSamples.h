#pragma once
// Opens a panel with example data, for tools. In the panel's .cpp, write PANEL_SAMPLE(MapPanel) after PANEL(MapPanel), and add a static
// ShowSample() that opens it.
#include <string_view>

#include "engine/data/Fields.h"

namespace CFramework {
using ShowPanel = void (*)();
void RegisterSample(std::string_view panel, ShowPanel show);
ShowPanel FindSample(std::string_view panel);  // null if no sample is registered for the panel
}  // namespace CFramework

#define PANEL_SAMPLE(Class) static const bool FIELDS_JOIN(sample, Class) = (::CFramework::RegisterSample(#Class, &Class::ShowSample), true);
