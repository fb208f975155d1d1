#include "spare/components/VibrationTest.h"

#include "core/components/VibationUtils.h"
#include "engine/data/Fields.h"
#include "engine/ui/Gestures.h"

FIELDS_OF(VibrationTest, Component)

void VibrationTest::Awake() { Gestures::OnTap().Add({this, &VibationUtils::VibrateLight}); }
