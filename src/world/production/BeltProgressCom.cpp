// The sign above a belt's button: the belt's energy as a number and as a bar, or "Auto" if the belt runs automatically.
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"
#include "models/WharfNumbers.h"
#include "world/production/BeltEnergeSystem.h"

class BeltProgressCom : public Component {
    REFLECTED
public:
    void Awake() override;
    void Update() override;

private:
    WharfIndex Key() const;
    int line_ = 0;  // number of the line in its chapter, from 0
    Ref<WorldText> text_;
    Ref<GameObject> bar_;  // its length shows the energy; full for an automatic belt
    int shown_ = -1;
};
FIELDS_OF(BeltProgressCom, Component, line_, text_, bar_)

void BeltProgressCom::Awake() { text_->SetText(""); }

WharfIndex BeltProgressCom::Key() const { return WharfOf(SeafoodType(line_), DataStatic::player()->GetCurrentChapterUseIndex()); }

void BeltProgressCom::Update() {
    constexpr int Auto = 1000;
    BeltEnergeSystem& energy = BeltEnergeSystem::Inst();
    TimeCounter* counter = energy.IsInit() && shown_ != Auto ? energy.GetTimeCounter(Key()) : nullptr;
    if (!counter) return;
    bool isAuto = energy.GetHyperState(Key());
    if (bar_) bar_->SetLocalScale({isAuto ? 1 : std::max(counter->CurrentTimePercent(), 0.01f), 1, 1});
    int now = isAuto ? Auto : int(std::ceil(counter->CurrentTime()));
    if (std::exchange(shown_, now) == now) return;
    text_->SetText(now == Auto ? Localized("Common_Auto") : fmt::format("{}/{}", now, int(counter->MaxTime())));
}
