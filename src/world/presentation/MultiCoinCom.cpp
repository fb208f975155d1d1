#include "world/presentation/MultiCoinCom.h"

#include "engine/Context.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"

FIELDS_OF(MultiCoinCom, Component)

static constexpr float Near = 2;  // metres; amounts of coins that are closer to each other would overlap

// Makes the picture opaque again, because it comes from a pool, and fades it out after two seconds.
template <class Picture>
static void FadeLater(Picture& picture) {
    Tweens::KillAll(picture.Object());
    Color color = picture.Color();
    picture.SetColor({color.r, color.g, color.b, 1});
    Tweens::Fade(&picture, 0, 2).SetDelay(2);
}

// Moves the amount up, above the bubble that a machine shows for its next batch.
static void Rise(GameObject* label) {
    constexpr float From = 1.5f, To = 5;
    label->SetLocalPosition({0, From, 0});
    Tweens::LocalMove(label, {0, To, 0}, 0.7f).SetDelay(0.1f).SetEase(Ease::OutQuad);
}

// Hides older amounts that are at most `near` metres from the new one, `label`. The distance is measured between their parents, the bursts of coins.
static void HideOlderAmounts(GameObject* label, float near) {
    struct ShownAmounts {
        std::vector<Ref<GameObject>> sums;
    };
    auto& sums = Context::Of<ShownAmounts>().sums;
    std::erase_if(sums, [place = label->Parent()->Position(), near](const Ref<GameObject>& sum) {
        if (!sum || !sum->ActiveInHierarchy()) return true;
        if (glm::distance(sum->Parent()->Position(), place) > near) return false;
        sum->SetActive(false);
        return true;
    });
    sums.push_back(label);
}

void MultiCoinCom::Open(const std::string& moneyText, bool isCrit) {
    GameObject *plain = Need<GameObject>(Object(), "Text"), *lucky = Need<GameObject>(Object(), "productCrit");
    bool needText = moneyText.empty() || moneyText.find_first_not_of('0') != moneyText.npos;
    if (needText) HideOlderAmounts(isCrit ? lucky : plain, Near * Object()->LocalScale().x);
    plain->SetActive(needText && !isCrit);
    lucky->SetActive(needText && isCrit);
    auto* amount = isCrit ? Need<WorldText>(lucky, "MoneyText") : Need<WorldText>(plain);
    if (!moneyText.empty()) amount->SetText(isCrit ? moneyText : "+" + moneyText);
    FadeLater(*amount);
    if (isCrit) FadeLater(*Need<WorldSprite>(lucky));
    Rise(isCrit ? lucky : plain);
}
