#include "engine/render/Model.h"

#include "engine/Context.h"
#include "engine/anim/MovingPart.h"
#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"
#include "engine/render/ModelFile.h"

FIELDS_OF(Model, Component, model_, far_, tint_, visible_, grey_, textureOffset_, texture_)
FIELDS_OF(GroundShade, Component, half_, strength_, height_)

namespace {
// All enabled components of one class, in no particular order.
template <class T>
struct ShownList {
    std::vector<T*> all;
    static ShownList& Get() { return Context::Of<ShownList>(); }
};
struct Loaded {
    std::unordered_map<std::string, std::shared_ptr<const ModelFile>> models;
};
}  // namespace

std::shared_ptr<const ModelFile> ModelStore::Find(const std::string& name) {
    auto& models = Context::Of<Loaded>().models;
    if (auto found = models.find(name); found != models.end()) return found->second;
    std::shared_ptr<const ModelFile> model;
    if (auto bytes = Assets::Read("Model", name)) {
        std::string error;
        model = LoadModel(*bytes, error);
        if (!model) Log::Error("the model '{}' can't be used: {}", name, error);
    }
    if (model) models[name] = model;  // a file that couldn't be used is read again when it is next needed
    return model;
}

void Model::SetModel(std::string name) {
    if (model_ == name) return;
    model_ = std::move(name);
    OnFieldsSet();
}

void Model::OnFieldsSet() {
    searched_ = false;
    pose.clear();
    std::erase_if(moving_, [](const MovingPart* part) { return part->Object()->IsGone(); });  // some parts may have been removed with the old look
    for (MovingPart* part : moving_) part->Join(*this);
}

// Include parts that are switched off, because they hide their part of the model.
void Model::Awake() {
    for (MovingPart* part : Object()->GetAllInChildren<MovingPart>(true))
        if (part->Object()->Parent()->GetInParent<Model>() == this) part->Join(*this);
}

bool Model::HasObjectsOnParts() const {
    return std::any_of(moving_.begin(), moving_.end(), [](const MovingPart* part) { return part->IsActiveAndEnabled() && part->Object()->ChildCount() > 0; });
}

uint64_t Model::HiddenParts() const {
    uint64_t hidden = 0;
    for (const MovingPart* part : moving_)
        if (!part->IsActiveAndEnabled()) hidden |= part->below_;
    return hidden;
}

const ModelFile* Model::File() const {
    if (!searched_) {
        searched_ = true;
        file_ = model_.empty() ? nullptr : ModelStore::Find(model_);
        std::string plain = far_.empty() ? model_ + "_far" : far_;
        farFile_ = !far_.empty() || Assets::Exists("Model", plain) ? ModelStore::Find(plain) : nullptr;
        crowdFile_ = Assets::Exists("Model", model_ + "_crowd") ? ModelStore::Find(model_ + "_crowd") : farFile_;
        std::string shade = model_ + "_shade";
        if (!Assets::Exists("Model", shade)) shade = model_.substr(0, model_.find_last_not_of("_0123456789") + 1) + "_shade";
        shadeFile_ = Assets::Exists("Model", shade) ? ModelStore::Find(shade) : crowdFile_;
    }
    return file_.get();
}

const ModelFile* Model::FarFile() const {
    const ModelFile* file = File();
    return farFile_ ? farFile_.get() : file;
}

const ModelFile* Model::CrowdFile() const {
    const ModelFile* file = File();
    return crowdFile_ ? crowdFile_.get() : file;
}

const ModelFile* Model::ShadeFile() const {
    const ModelFile* file = File();
    return shadeFile_ ? shadeFile_.get() : file;
}

template <class T>
static void Show(T* component, int& place) {
    auto& all = ShownList<T>::Get().all;
    place = int(all.size());
    all.push_back(component);
}

void Model::OnEnable() { Show(this, listIndex_); }
void Model::OnDisable() {
    auto& all = ShownList<Model>::Get().all;
    all[listIndex_] = all.back();
    all[listIndex_]->listIndex_ = listIndex_;
    all.pop_back();
}
const std::vector<Model*>& Model::Shown() { return ShownList<Model>::Get().all; }

void GroundShade::OnEnable() { Show(this, listIndex_); }
void GroundShade::OnDisable() {
    auto& all = ShownList<GroundShade>::Get().all;
    all[listIndex_] = all.back();
    all[listIndex_]->listIndex_ = listIndex_;
    all.pop_back();
}
const std::vector<GroundShade*>& GroundShade::Shown() { return ShownList<GroundShade>::Get().all; }
