#include "engine/render/Model.h"

#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/data/Fields.h"
#include "engine/render/ModelFile.h"

FIELDS_OF(Model, Component, model_, far_, tint_, visible_, grey_, textureOffset_, texture_)
FIELDS_OF(GroundShade, Component, half_, strength_, height_)

namespace {
// Enabled components of a kind, without an order.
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
    return models[name] = model;
}

void Model::SetModel(std::string name) {
    if (model_ == name) return;
    model_ = std::move(name);
    OnFieldsSet();
}

void Model::OnFieldsSet() {
    searched_ = false;
    pose.clear();
    hidden_ = 0;
}

const ModelFile* Model::File() const {
    if (!searched_) {
        searched_ = true;
        file_ = model_.empty() ? nullptr : ModelStore::Find(model_);
        std::string plain = far_.empty() ? model_ + "_far" : far_;
        farFile_ = !far_.empty() || Assets::Exists("Model", plain) ? ModelStore::Find(plain) : nullptr;
    }
    return file_.get();
}

const ModelFile* Model::FarFile() const {
    const ModelFile* file = File();
    return farFile_ ? farFile_.get() : file;
}

void Model::ShowPart(std::string_view part, bool shown) {
    int index = File() ? File()->FindPart(part) : -1;
    if (index < 0 || index >= 64) {
        Log::Error("the model '{}' has no part '{}'", model_, part);
        return;
    }
    hidden_ = shown ? hidden_ & ~(1ull << index) : hidden_ | 1ull << index;
}

void Model::SetPart(std::string_view part, Vector3 turn, Vector3 move, Vector3 scale) {
    const ModelFile* file = File();
    int index = file ? file->FindPart(part) : -1;
    if (index < 0) return;
    if (pose.size() != file->parts.size()) pose = file->RestPose();
    std::vector<Matrix4> local(file->parts.size());
    for (size_t i = 0; i < local.size(); ++i) {
        int parent = file->parts[i].parent;
        local[i] = parent < 0 ? pose[i] : glm::inverse(pose[size_t(parent)]) * pose[i];
    }
    const ModelPart& rest = file->parts[size_t(index)];
    local[size_t(index)] = ModelFile::Place(rest.position + move, rest.turn * Math::FromEuler(turn), rest.scale * scale);
    for (size_t i = 0; i < local.size(); ++i) {
        int parent = file->parts[i].parent;
        pose[i] = parent < 0 ? local[i] : pose[size_t(parent)] * local[i];
    }
}

Vector3 Model::PartPosition(std::string_view part) const {
    int index = File() ? File()->FindPart(part) : -1;
    if (index < 0) return Object()->Position();
    Matrix4 place = pose.empty() ? File()->RestPose()[index] : pose[index];
    return Object()->ToWorld(Vector3(place[3]));
}

template <class T>
static void Show(T* component, int& place) {
    auto& all = ShownList<T>::Get().all;
    place = int(all.size());
    all.push_back(component);
}

void Model::OnEnable() { Show(this, place_); }
void Model::OnDisable() {
    auto& all = ShownList<Model>::Get().all;
    all[place_] = all.back();
    all[place_]->place_ = place_;
    all.pop_back();
}
const std::vector<Model*>& Model::Shown() { return ShownList<Model>::Get().all; }

void GroundShade::OnEnable() { Show(this, place_); }
void GroundShade::OnDisable() {
    auto& all = ShownList<GroundShade>::Get().all;
    all[place_] = all.back();
    all[place_]->place_ = place_;
    all.pop_back();
}
const std::vector<GroundShade*>& GroundShade::Shown() { return ShownList<GroundShade>::Get().all; }
