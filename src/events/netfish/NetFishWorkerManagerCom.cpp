#include "events/netfish/NetFishWorkerManagerCom.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldCamera.h"
#include "engine/time/Clock.h"
#include "events/netfish/NetFishManagerCom.h"
#include "world/presentation/EmojiCom.h"

FIELDS_OF(NetFishWorkerManagerCom, Component, leftWorkerList, rightWorkerList)

void NetFishWorkerManagerCom::Awake() { EvtDispatcher::AddListener(Events::OnNetFishGameCaught, {this, &NetFishWorkerManagerCom::OnNetFishGameCaught}); }

void NetFishWorkerManagerCom::SetLv(int lv) {
    // SpecialPosition centres three pairs of workers. Any other number of pairs uses NormalPosition.
    const Vector3 NormalPosition(0.15f, 0, 0.13f), SpecialPosition(1.08f, 0, 0.13f);
    for (const auto* side : {&leftWorkerList, &rightWorkerList})
        for (int i = 0; i < int(side->size()); ++i) (*side)[size_t(i)]->Object()->SetActive(i < lv + 2);
    Object()->SetLocalPosition(lv == 1 ? SpecialPosition : NormalPosition);
    UpdateActivatedWorker();
}

void NetFishWorkerManagerCom::UpdateActivatedWorker() {
    _activatedWorkers.clear();
    for (size_t i = 0; i < leftWorkerList.size(); ++i)
        for (ClipPlayer* worker : {leftWorkerList[i].Get(), rightWorkerList.at(i).Get()})
            if (worker->Object()->ActiveSelf()) _activatedWorkers.push_back(worker);
}

// [what this pull has caught]
void NetFishWorkerManagerCom::OnNetFishGameCaught(const EventArgs& args) {
    enum { Grins = 0, Adores = 1, Amazed = 4, Unmoved = -1 };
    static const std::vector<int> moods{EmojiCom::Sorry, Unmoved, Unmoved, EmojiCom::Glad, Grins, Adores, Amazed};
    if (Clock::Now() < quietUntil_) return;
    int count = 0;
    for (const NetFishRecordInfo& fish : *args.Get<std::shared_ptr<NetFishManagerCom::Catch>>(0)) count += fish.caught;
    quietUntil_ = Clock::Now() + 1;
    int mood = moods[std::min(size_t(count), moods.size() - 1)];
    if (mood != Unmoved) PlayEmoji(mood);
}

void NetFishWorkerManagerCom::PlayEmoji(int index) {
    constexpr float Height = 3.73f, Size = 1.6f, Nearer = 8;  // nearer to the camera, so that the net's arch doesn't hide emojis
    const WorldCamera* camera = WorldCamera::Active();
    Vector3 above = Vector3(0, Height, 0) - (camera ? camera->Object()->Forward() * Nearer : Vector3(0));
    EmojiCom::Show(*ExpansionMethod::GetRandomElement(_activatedWorkers)->Object(), index, above, Size);
}
