#include "ui/pieces/WorldSheet.h"

#include <algorithm>

#include "engine/scene/Need.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"
#include "framework/ui/IUIManager.h"
#include "models/interfaces/IWorldCamera.h"
#include "models/interfaces/Service.h"

void WorldSheet::Init() {
    GameObject* sheet = m_go()->GetInChildren<Panel>()->Object();
    Need<Button>(m_go(), "Mask")->OnClick().Add({this, &WorldSheet::OnClickCloseBtn});
    Need<Button>(sheet, "CloseBtn")->OnClick().Add({this, &WorldSheet::OnClickCloseBtn});
    if (!m_go()->Find("ChangeBtn")) return;
    Need<Button>(m_go(), "ChangeBtn/Left")->OnClick().Add({this, &WorldSheet::ClickLeftBtn});
    Need<Button>(m_go(), "ChangeBtn/Right")->OnClick().Add({this, &WorldSheet::ClickRightBtn});
}

void WorldSheet::OnClickCloseBtn() { Mgr::uiMgr()->Close(*CFramework::FindPanel(ClassName()), true, false); }

void WorldSheet::Close() {
    Service<IWorldCamera>().Release();
    Unmark();
    UIObject::Close();
}

void WorldSheet::Unmark() {
    if (mark_) Mgr::effectMgr()->DestroyEffect(mark_.Get());
    mark_ = nullptr;
}

void WorldSheet::ShowArrows(bool isAnyOther) { Need<GameObject>(m_go(), "ChangeBtn")->SetActive(isAnyOther); }

float WorldSheet::Height() const { return m_go()->GetInChildren<Panel>()->Object()->Rect()->Size().y; }
void WorldSheet::LookAt(Vector3 thing, Vector3 beside) {
    Service<IWorldCamera>().FocusOn(thing + beside, Height());
    Unmark();
    mark_ = Mgr::effectMgr()->CreateEffect("ChosenEffect", thing, false, 0);
}
void WorldSheet::Follow(GameObject& moving) { Service<IWorldCamera>().Follow(moving, Height()); }

// ---------------------------------------------------------------- arrows
// Where a thing is on the screen, from any fixed point and in any fixed unit. The cameras of all worlds look towards -x and -z, 35° down.
static Vector2 OnScreen(Vector3 thing) {
    const float down = std::sin(glm::radians(35.0f));
    return {thing.z - thing.x, -(thing.x + thing.z) * down};
}

size_t NextOnScreen(const std::vector<Vector3>& things, bool toRight) {
    struct Pair {
        float distance;
        size_t left, right;
    };
    const size_t count = things.size(), none = count;
    std::vector<Vector2> places;
    for (Vector3 thing : things) places.push_back(OnScreen(thing));
    // Count from the leftmost thing, so that the rows are the same whichever thing is first.
    auto leftmost = std::ranges::min_element(places, [](Vector2 a, Vector2 b) { return std::pair(a.x, a.y) < std::pair(b.x, b.y); });
    const size_t first = size_t(leftmost - places.begin());
    std::ranges::rotate(places, leftmost);

    std::vector<float> nearest(count, std::numeric_limits<float>::max());
    std::vector<Pair> pairs;
    for (size_t a = 0; a < count; ++a)
        for (size_t b = 0; b < count; ++b) {
            if (a == b) continue;
            Vector2 way = places[b] - places[a];
            nearest[a] = std::min(nearest[a], glm::length(way));
            if (way.x > 0 && way.x >= std::abs(way.y)) pairs.push_back({glm::length(way), a, b});
        }
    // Link the closest things first. Things that are more than twice as far apart as from any other thing, such as machines in different rooms,
    // belong to different rows.
    std::ranges::stable_sort(pairs, {}, &Pair::distance);
    std::vector<size_t> left(count, none), right(count, none);
    for (const Pair& pair : pairs) {
        if (right[pair.left] != none || left[pair.right] != none || pair.distance > 2 * std::max(nearest[pair.left], nearest[pair.right])) continue;
        right[pair.left] = pair.right;
        left[pair.right] = pair.left;
    }
    std::vector<size_t> order;
    for (size_t begin = 0; begin < count; ++begin)
        if (left[begin] == none)
            for (size_t at = begin; at != none; at = right[at]) order.push_back(at);
    size_t from = size_t(std::ranges::find(order, (count - first) % count) - order.begin());
    return (order[(from + (toRight ? 1 : count - 1)) % count] + first) % count;
}
