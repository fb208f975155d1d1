#include "events/shared/DiceRoller.h"

#include "core/ExpansionMethod.h"
#include "core/StringUtils.h"
#include "events/shared/DiceCom.h"

void DiceRoller::SetDice(DiceCom* dice, DiceCom* dice4) {
    dice_ = dice;
    dice4_ = dice4;
}

void DiceRoller::SetPlaying(bool isPlaying) {
    if (std::exchange(isPlaying_, isPlaying) != isPlaying) onPlayingStateChanged(isPlaying);
}

// Exact up to 9999, then rounded down to thousands.
std::string DiceRoller::Left(int dice) {
    constexpr int Counted = 10000;
    return "×" + (dice < Counted ? std::to_string(dice) : StringUtils::GetNumStr(BigInteger(dice - dice % 1000)));
}

bool DiceRoller::ValuedDicePlay() {
    if (isPlaying_ || NumberOfThrows() < 1) return false;
    onValuedDicePlay();
    if (std::vector<int> script = PlayResult(); size_t(DicePlayTimes()) < script.size()) return DicePlay(script[size_t(DicePlayTimes())]);
    std::vector<std::pair<int, float>> totals;
    for (int total = 2 * DiceMagnification(); total <= 12 * DiceMagnification(); ++total) totals.emplace_back(total, WeightOf(total));
    return DicePlay(ExpansionMethod::GetRandomElement(totals));
}

bool DiceRoller::DicePlay(int diceTarget) {
    if (isPlaying_ || NumberOfThrows() < 1) return false;
    std::vector<int> faces = Faces(diceTarget, DiceMagnification());  // before Begin(), which may change DiceMagnification()
    SetPlaying(true);
    Begin(diceTarget);
    Ref<DiceCom>& dice = faces.size() > 2 ? dice4_ : dice_;
    onDicePlayed(diceTarget, dice ? dice->Play(faces) : 0);
    return true;
}

std::vector<int> DiceRoller::Faces(int total, int pairs) {
    std::vector<int> faces;
    for (int left = pairs; left > 0; --left) {
        int sum = (total + left - 1) / left;  // rounded up: the first pair gets more of an odd total
        int first = Random::Shared().Range(std::max(1, sum - 6), std::min(6, sum - 1) + 1);
        faces.insert(faces.end(), {first, sum - first});
        total -= sum;
    }
    return faces;
}
