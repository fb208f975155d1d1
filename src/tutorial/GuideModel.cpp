#include "tutorial/GuideModel.h"

#include "data/tables/DicStatic.h"
#include "engine/ui/Widget.h"
#include "models/Texts.h"

static const GuideData& Row(int id) {
    if (const GuideData* row = DicStatic::GetGuideDataById(id)) return *row;
    throw std::invalid_argument(fmt::format("there is no step {} in the guide", id));
}

GuideModel::GuideModel(int id, GameObject* target, bool targetIsShow) : data_(Row(id)), targetIsShow_(targetIsShow) {
    descs_ = data_.Desc == "-1" ? data_.Desc : Localized(fmt::format("Guide{}", id));
    SetTarget(target);
}

void GuideModel::SetTarget(GameObject* target) {
    constexpr Vector3 InTheWorld{200, 200, 0};
    target_ = target;
    focusingSize_ = !target ? Vector3(0) : target->Rect() ? Vector3(target->Rect()->Size(), 0) : InTheWorld;
}

int GuideModel::GuideId() const { return data_.GuideId; }
bool GuideModel::IsAutoNext() const { return data_.SavePoint == 1; }
bool GuideModel::IsSavePoint() const { return data_.SavePoint > 1; }
bool GuideModel::IsCompleter() const { return data_.SavePoint > 2; }
int GuideModel::NextGuideId() const { return data_.NextGuideId; }
const std::string& GuideModel::TargetStr() const { return data_.Target; }
int GuideModel::ShowType() const { return data_.Type; }
