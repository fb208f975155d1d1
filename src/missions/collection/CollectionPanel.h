#pragma once
// The recipe book with one seafood at a time: six to choose from, and the three usual products of the chosen one.
#include "core/Kinds.h"
#include "framework/ui/UIObject.h"

class CollectionPanelCom;

class CollectionPanel : public CFramework::UIObject {
public:
    void Init() override;
    void Close() override;

private:
    static constexpr int Kinds = 6;
    void AddSelectors();
    void RefreshView(SeafoodType type);
    Ref<CollectionPanelCom> m_panel;
    std::vector<Ref<GameObject>> selectors_;  // by seafood
};
