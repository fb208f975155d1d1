// Gives an image or a text its holiday look in chapters that are open for a limited time. No scene or template uses it today.
#include "core/EvtDispatcher.h"
#include "core/Kinds.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "models/ChapterModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

class ChristmasThemeColorCom : public Component {
    REFLECTED
public:
    enum class eChristmasSpriteType { normal, leftRightBtn, managerNode, colorOfDetail, colorOfScrollRect, colorOfText };
    void Awake() override;

private:
    void UpdateThemeColor();
    std::string originSprite, christmasSprite;
    Color color_Ori, color_Chri;
    eChristmasSpriteType spriteType = eChristmasSpriteType::normal;
};
FIELDS_OF(ChristmasThemeColorCom, Component, originSprite, christmasSprite, spriteType, color_Ori, color_Chri)

void ChristmasThemeColorCom::Awake() {
    if (!Object()->Get<Graphic>()) return Log::Error("ChristmasThemeColorCom needs an image or a text on {}", Object()->Path());
    EvtDispatcher::AddListener(Events::UpdateThemeColor, {this, &ChristmasThemeColorCom::UpdateThemeColor});
    UpdateThemeColor();
}

void ChristmasThemeColorCom::UpdateThemeColor() {
    bool isHoliday = DataStatic::player()->GetCurrentNormalChapter()->GetChapterType() == int(eChapterType::Limit);
    auto* graphic = Object()->Get<Graphic>();
    auto* image = Object()->Get<Image>();
    const Color& ink = isHoliday ? color_Chri : color_Ori;
    switch (spriteType) {
        case eChristmasSpriteType::normal:
            if (image) image->SetSprite(isHoliday ? christmasSprite : originSprite);
            return;
        case eChristmasSpriteType::leftRightBtn: return;
        case eChristmasSpriteType::managerNode:  // tinted only while it has its grey sprite
            if (image) image->SetColor(image->SpriteName().ends_with("_dis") ? ink : Color(1, 1, 1, 1));
            return;
        default: return graphic->SetColor(ink);
    }
}
