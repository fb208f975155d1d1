#pragma once
// Shows rewards one after another: a tap leads to the next one. They have usually been paid already.
#include "data/records/PropInfo.h"
#include "framework/ui/UIObject.h"
#include "ui/pieces/Winnings.h"

class GetPropsPanelCom;
class ManagerNode;

class GetPropsPanel : public CFramework::UIObject {
public:
    // isShow: true if the rewards have already been paid; if false, pays them. cb runs when the panel closes, or immediately if there is
    // nothing to show.
    static void OpenUI(const std::vector<PropInfo>& infos, bool isShow, const std::string& showTitle, Callback<void()> cb);
    static void ShowSample();
    GetPropsPanel();
    ~GetPropsPanel() override;
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::GetPropsPanel); }
    void Init() override;
    void Close() override;

private:
    void NextProp();
    void Take();
    void ShowProp(const PropInfo& prop);
    Ref<GetPropsPanelCom> m_panel;
    std::unique_ptr<ManagerNode> manager_;
    std::vector<PropInfo> _propInfos;
    std::vector<Winnings> winnings_;
    size_t _index = 0;
    bool _canClick = false;  // true as soon as the first reward has appeared
    Callback<void()> over;
};
