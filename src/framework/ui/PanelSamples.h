#pragma once
// What tools show of a panel that needs data. In its .cpp: PANEL_SAMPLE(MapPanel) after PANEL(MapPanel), with a static
// ShowSample() that opens it.
#include <string_view>

#include "engine/data/Fields.h"

namespace CFramework {
using ShowPanel = void (*)();
void RegisterSample(std::string_view panel, ShowPanel show);
ShowPanel FindSample(std::string_view panel);  // none when the panel shows all by itself
}  // namespace CFramework

#define PANEL_SAMPLE(Class) static const bool FIELDS_JOIN(sample, Class) = (::CFramework::RegisterSample(#Class, &Class::ShowSample), true);
