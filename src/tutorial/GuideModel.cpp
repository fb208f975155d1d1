#include "tutorial/GuideModel.h"

#include "data/tables/DicStatic.h"
#include "engine/ui/Widget.h"
#include "models/Texts.h"

static const GuideData& RowOf(int id) {
    if (const GuideData* row = DicStatic::GetGuideDataById(id)) return *row;
    throw std::out_of_range(fmt::format("GuideData has no row {}", id));
}

GuideModel::GuideModel(int id, GameObject* target, bool targetIsShow) : _data(RowOf(id)), _targetIsShow(targetIsShow) {
    std::string key = "Guide" + std::to_string(id);  // key of the step's text
    _descs = _data.Desc == "-1" ? _data.Desc : Localized(key);
    SetTarget(target);
}

void GuideModel::SetTarget(GameObject* target) {
    constexpr float InTheWorld = 200;
    _target = target;
    _focusingSize = !target ? Vector3(0) : target->Rect() ? Vector3(target->Rect()->Size(), 0) : Vector3(InTheWorld, InTheWorld, 0);
}

int GuideModel::GuideId() const { return _data.GuideId; }
int GuideModel::NextGuideId() const { return _data.NextGuideId; }
int GuideModel::ShowType() const { return _data.Type; }
const std::string& GuideModel::TargetStr() const { return _data.Target; }
bool GuideModel::IsAnyClick() const { return glm::length(_focusingSize) < 1e-5f; }
bool GuideModel::IsAutoNext() const { return _data.SavePoint == 1; }
bool GuideModel::IsSavePoint() const { return _data.SavePoint > 1; }
bool GuideModel::IsCompeleter() const { return _data.SavePoint > 2; }
