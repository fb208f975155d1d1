#include "framework/ui/PanelView.h"

void PanelView::LogMissing(std::string_view type, std::string_view path) const {
    Log::Error("{} of the template {}: there is no {} at '{}'", Type().name, Object()->Name(), type, path);
}
