/*
 * Steps through characters and their poses by key and puts the matching tool in the right hand.
 * Update() changes index or skinIndex and calls Show(), which activates one child, plays the pose
 * and passes its number to OpenItem(). The name of the pose decides the tool.
 */
#include "world/logistics/TestNewWorkerCom.h"

#include "debug/TestScripts.h"
#include "engine/anim/Animator.h"
#include "engine/data/Fields.h"
#include "engine/platform/Device.h"
#include "world/logistics/PlayerAnimCom.h"

FIELDS_OF(TestNewWorkerCom, Component, playerIndex)

// The tool that belongs to a pose of a machine's worker; "" if there is none.
static const char* ToolOf(std::string_view pose) {
    // The second string is the beginning of a pose's name, and upper and lower case count:
    // "Eel_Lv1" finds the fan, "Eel_lv1" finds nothing.
    static constexpr std::pair<const char*, std::string_view> tools[] = {
        {"prop_knife", "Salmon_lv1"}, {"prop_knife", "Salmon_lv3_1"}, {"prop_knife", "Tuna_lv1"},
        {"prop_torch", "Salmon_lv2"}, {"prop_torch", "Salmon_lv3_2"}, {"prop_torch", "Seabass_lv2"}, {"prop_torch", "Eel_Lv2"},
        {"prop_ladle", "Salmon_lv3_3"}, {"prop_ladle", "Scallop_lv1"}, {"prop_ladle", "KingCrab_Lv2"}, {"prop_ladle", "Octopus_Lv2"},
        {"prop_mallet", "Scallop_lv2"}, {"prop_mallet", "BostonLobster_lv2"}, {"prop_mallet", "KingCrab_Lv1"},
        {"prop_tongs", "BostonLobster_lv1"}, {"prop_tongs", "Shrimp_lv2"}, {"prop_tongs", "Octopus_Lv3"},
        {"prop_fan", "Eel_Lv1"},
    };
    auto found = std::ranges::find_if(tools, [pose](const auto& tool) { return pose.starts_with(tool.second); });
    return found == std::end(tools) ? "" : found->first;
}

void TestNewWorkerCom::Start() {
    skinIndex = playerIndex;
    Show();
}
void TestNewWorkerCom::OnEnable() { AskForKeys(true); }
void TestNewWorkerCom::OnDisable() { AskForKeys(false); }

void TestNewWorkerCom::OpenItem(int type) {
    // Has to come first, while `hands` still refers to the character that holds the old item.
    HideItem();
    if (!anim || type < 0 || type >= int(anim->Clips().size())) return;
    hands = anim->Object()->GetInParent<PlayerAnimCom>();
    item = ToolOf(anim->Clips()[size_t(type)].first);
    if (hands && !item.empty()) hands->ShowSpecialItem(PlayerAnimCom::Right, item);
}

void TestNewWorkerCom::HideItem() {
    if (hands && !item.empty()) hands->HideItem(PlayerAnimCom::Right, item);
    item.clear();
}

void TestNewWorkerCom::Show() {
    if (Object()->ChildCount() == 0) return;
    // Also catches a playerIndex beyond the last child.
    skinIndex = std::clamp(skinIndex, 0, Object()->ChildCount() - 1);
    for (int i = 0; i < Object()->ChildCount(); ++i) Object()->Child(i)->SetActive(i == skinIndex);
    anim = Object()->Child(skinIndex)->GetInChildren<Animator>();
    if (!anim) return;
    auto poses = anim->Clips();
    // index is kept when the character changes. If the new one has fewer poses, nothing is played
    // and no item is shown; with index 7 and 5 poses, D leads back to pose 4.
    if (index < int(poses.size())) anim->Play(poses[size_t(index)].first);
    OpenItem(index);
}

void TestNewWorkerCom::Update() {
    for (char key : Input::TextThisFrame()) {
        int poses = anim ? int(anim->Clips().size()) : 1, figures = Object()->ChildCount();
        switch (std::toupper(key)) {
            case 'R': index = 0; break;
            case 'D': index = std::min(index + 1, poses - 1); break;
            case 'A': index = std::max(index - 1, 0); break;
            case 'C': skinIndex = std::min(skinIndex + 1, figures - 1); break;
            case 'Z': skinIndex = std::max(skinIndex - 1, 0); break;
            // Continues with the next key, so other keys don't start the pose again.
            default: continue;
        }
        Show();
    }
}
