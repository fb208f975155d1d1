/*
 * Puts a copy of a caught fish into the pool, so that the caught one can be released. AddFish()
 * takes the copy from the store of resting fish or makes a new one, and ShowInPool() looks for
 * space; a copy without space goes back to the store. Shown copies stay in _usingFish until
 * Reset() rests them and closes the pool.
 */
#include "events/netfish/NetFishPoolCom.h"

#include "core/ExpansionMethod.h"
#include "engine/data/Fields.h"

FIELDS_OF(NetFishPoolCom, Component, meshes, bigFishParentTransforms, targetPositionRoot, originalFish, realPoolPosition)

void NetFishPoolCom::SetPoolLv(int lv) {
    _lv = std::clamp(lv, 0, int(meshes.size()) - 1);
    for (int i = 0; i < int(meshes.size()); ++i) meshes[size_t(i)]->SetActive(i == _lv);
}

void NetFishPoolCom::AddFish(NetFishCom& flown) {
    constexpr float Deep = 2, Dives = 0.4f;
    if (!_isOpen) return flown.OnMoveOver(flown);
    NetFishCom& fish = Take(flown.GetFishModel());
    if (ShowInPool(fish, *flown.Object())) {
        _usingFish.push_back(&fish);
        return flown.OnMoveOver(flown);
    }
    Rest(fish);
    flown.Fly({flown.Object()->Position() - Vector3(0, Deep, 0)}, Dives, {&flown, [&flown] { flown.OnMoveOver(flown); }});
}

NetFishCom& NetFishPoolCom::Take(const NetFishingFishModel& fishModel) {
    NetFishCom* known = _netFishRestore.Take(fishModel);
    NetFishCom& fish = known ? *known : NetFishCom::CopyOf(originalFish, fishModel);
    fish.Initialize(fishModel);
    return fish;
}

bool NetFishPoolCom::ShowInPool(NetFishCom& fish, const GameObject& flown) {
    constexpr float Takes = 0.7f;
    auto arrive = [&] {
        fish.Object()->SetPosition(flown.Position());
        fish.Object()->SetRotation(flown.Rotation());
    };
    if (!fish.BigFish()) {
        // The count is checked before this fish is added: at 10 an eleventh still gets in, at 11
        // the next one is refused. Only Reset() lowers it.
        if (_currentLittleFish > MaxFishCount) return false;
        ++_currentLittleFish;
        std::vector<Vector3> points;
        for (GameObject* point : targetPositionRoot.at(size_t(_lv))->Children()) points.push_back(point->Position());
        fish.Object()->SetActive(true);
        fish.MoveStart(std::move(points));
        arrive();
        return true;
    }
    std::vector<GameObject*> free;
    for (GameObject* place : bigFishParentTransforms.at(size_t(_lv))->Children())
        if (place->ChildCount() == 0) free.push_back(place);
    if (free.empty()) return false;
    fish.Object()->SetParent(ExpansionMethod::GetRandomElement(free), false);
    fish.Object()->SetActive(true);
    // Comes after SetParent(), so that the fish starts where the caught one is; the local tweens
    // then bring it to the origin of its place.
    arrive();
    Tweens::LocalMove(fish.Object(), {0, 0, 0}, Takes);
    Tweens::LocalRotate(fish.Object(), {0, 0, 0}, Takes);
    return true;
}

void NetFishPoolCom::Rest(NetFishCom& fish) {
    Tweens::KillAll(fish.Object());
    fish.Object()->SetActive(false);
    // This also frees the place of a large fish, because ShowInPool() takes a place without
    // children as free.
    fish.Object()->SetParent(Object());
    _netFishRestore.Put(fish);
}

void NetFishPoolCom::Reset() {
    _isOpen = false;
    _currentLittleFish = 0;
    for (NetFishCom* fish : std::exchange(_usingFish, {})) Rest(*fish);
}
