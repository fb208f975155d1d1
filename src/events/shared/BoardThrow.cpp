#include "events/shared/BoardThrow.h"

#include "core/ExpansionMethod.h"

void BoardThrow::SetPlaying(bool isPlaying) {
    if (std::exchange(isPlaying_, isPlaying) != isPlaying) PlayingChanged(isPlaying);
}

bool BoardThrow::Play() {
    if (isPlaying_ || Left() < 1) return false;
    if (std::vector<int> script = Script(); size_t(Played()) < script.size()) return PlayFor(script[size_t(Played())]);
    std::vector<std::pair<int, float>> totals;
    for (int total = 2 * Pairs(); total <= 12 * Pairs(); ++total) totals.emplace_back(total, WeightOf(total));
    return PlayFor(ExpansionMethod::GetRandomElement(totals));
}

bool BoardThrow::PlayFor(int total) {
    if (isPlaying_ || Left() < 1) return false;
    std::vector<int> faces = Faces(total, Pairs());  // the pairs may change with the throw
    SetPlaying(true);
    Begin(total);
    Thrown(total, faces);
    return true;
}

std::vector<int> BoardThrow::Faces(int total, int pairs) {
    std::vector<int> faces;
    for (int left = pairs; left > 0; --left) {
        int sum = (total + left - 1) / left;  // the larger half first
        int first = Random::Shared().Range(std::max(1, sum - 6), std::min(6, sum - 1) + 1);
        faces.insert(faces.end(), {first, sum - first});
        total -= sum;
    }
    return faces;
}
