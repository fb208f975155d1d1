#pragma once
// Shows something that the player has won or reached: a new thing with its name, or more of a known one. If it is opened again while it is
// open, it shows the newer thing, and runs all OnPanelClose callbacks when it closes.
#include "core/Kinds.h"
#include "engine/numbers/BigInteger.h"
#include "framework/ui/UIObject.h"

class GetNewGemPanelCom;
class ManagerModel;
class ManagerNode;

class GetNewGemPanel : public CFramework::UIObject {
public:
    enum class GemPanelType { NewItemUnlock, AddOldItem };
    struct NewGemPanelData {  // MainSprite and LittleIcon: names of sprites, empty for none
        GemPanelType PanelType = GemPanelType::NewItemUnlock;
        std::string Tittle, Name, MainSprite, LittleIcon, IconDesc;
        Ref<ManagerModel> Manager;
        static NewGemPanelData GetNewItemUnlockPanelData(std::string tittle, std::string name, std::string mainIcon);
        static NewGemPanelData GetNewItemUnlockPanelData(std::string tittle, ManagerModel* manager);
        static NewGemPanelData GetAddOldItemPanelData(std::string tittle, std::string iconDesc, std::string mainIcon, std::string littleIcon);
    };

    static GetNewGemPanel* OpenPanel(const NewGemPanelData& data);
    static void OpenPanel(GemType type);              // shows the new highest jewel
    static void OpenPanel(SeafoodType type, int lv);  // shows a new product
    static void OpenPanel(SpecialSeafoodType type, int lv);
    // Shows an amount of something. closeGet: the player gets it when the panel closes.
    static GetNewGemPanel* OpenPanel(ePropId type, const BigInteger& count, bool closeGet);
    // Shows a reward of OwedRewards and pays it when the panel closes. If the panel can't open, pays it immediately and returns null. Also
    // null if the reward has already been paid.
    static GetNewGemPanel* OpenOwed(int number);
    static void ShowSample() { OpenPanel(ePropId::Gem, 25, false); }

    GetNewGemPanel();
    ~GetNewGemPanel() override;
    std::vector<Callback<void()>> OnPanelClose;
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    void UpdateUI(const NewGemPanelData& data);
    void OfferBook(SeafoodType seafood);
    void OnClickExtendBtn();
    Ref<GetNewGemPanelCom> m_panel;
    std::unique_ptr<ManagerNode> _managerNode;
    SeafoodType _product{};
};
