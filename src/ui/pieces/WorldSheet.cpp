#include "ui/pieces/WorldSheet.h"

#include <algorithm>
#include <numeric>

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

// The things in rows from top to bottom, and each row from left to right.
static std::vector<size_t> InRows(const std::vector<Vector2>& places) {
    constexpr float Steepest = 1.5f;  // greatest height per width between neighbours; the quay of the Christmas village has 1.15
    const size_t count = places.size(), none = count;
    std::vector<size_t> upwards(count);  // from the lowest thing to the highest
    std::iota(upwards.begin(), upwards.end(), 0u);
    std::ranges::sort(upwards, {}, [&](size_t thing) { return std::pair(places[thing].y, places[thing].x); });
    std::vector<float> nearest(count, std::numeric_limits<float>::max());
    for (size_t a = 0; a < count; ++a)
        for (size_t b = 0; b < count; ++b)
            if (a != b) nearest[a] = std::min(nearest[a], glm::distance(places[a], places[b]));

    // From the lowest thing to the highest, link each to the closest one on its right that has no link yet. Things that are more than twice as
    // far apart as from any other thing, such as machines in different rooms, belong to different rows.
    std::vector<size_t> right(count, none);
    std::vector<bool> isFirst(count, true);
    for (size_t thing : upwards) {
        float least = std::numeric_limits<float>::max();
        for (size_t other : upwards) {
            const Vector2 way = places[other] - places[thing];
            const float distance = glm::length(way);
            if (!isFirst[other] || way.x <= 0 || std::abs(way.y) > Steepest * way.x || distance > 2 * std::max(nearest[thing], nearest[other])) continue;
            if (distance > 0.8f * least) continue;  // prefer the lower of two that are about equally far away
            least = distance;
            right[thing] = other;
        }
        if (right[thing] != none) isFirst[right[thing]] = false;
    }

    std::vector<std::vector<size_t>> rows;
    for (size_t first : upwards) {
        if (!isFirst[first]) continue;
        rows.emplace_back();
        for (size_t at = first; at != none; at = right[at]) rows.back().push_back(at);
    }
    std::ranges::sort(rows, std::greater(), [&](const auto& row) { return places[row[row.size() / 2]].y; });
    std::vector<size_t> order;
    for (const auto& row : rows) order.insert(order.end(), row.begin(), row.end());
    return order;
}

size_t NextOnScreen(const std::vector<Vector3>& things, bool toRight) {
    std::vector<Vector2> places;
    for (Vector3 thing : things) places.push_back(OnScreen(thing));
    const std::vector<size_t> order = InRows(places);
    const size_t count = order.size(), from = size_t(std::ranges::find(order, 0u) - order.begin());
    return order[(from + (toRight ? 1 : count - 1)) % count];
}
