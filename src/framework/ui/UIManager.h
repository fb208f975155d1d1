#pragma once
// The stack of open panels. Each has its own canvas on a sort layer, usually with the newest on top. All dialogs share one dim mask, which
// is below the last panel in maskUIs. When a panel closes, usually a copy of it remains for a moment, and moves or fades out.
#include "engine/time/Routine.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/UIConfig.h"

class Button;
class Template;

namespace CFramework {

class IAssetManager;

class UIManager : public IUIManager {
public:
    static constexpr float ANIM_SEC = 0.3f;
    explicit UIManager(IAssetManager* _assetMgr);
    ~UIManager() override;

    using IUIManager::Add;
    using IUIManager::Close;
    using IUIManager::Get;
    UIObject* Add(const PanelClass& panel, bool playSound) override;
    UIObject* Get(const PanelClass& panel) override;
    void Close(const PanelClass& panel, bool playSound, bool force) override;
    void Close(UIObject* ui, bool force, bool isESC) override;
    GameObject* Add(const std::string& name) override { return Add(name, "UI"); }
    GameObject* Add(const std::string& name, const std::string& layer) override;
    void AddMask(UIObject* uiObj) override;
    void CloseMask(UIObject* uiObj) override;
    void ChangeMaskSortLayer(int layer) override { CreateMask(layer - 1); }
    void ClearAll() override;
    GameObject* GetUIRoot() override { return uiRoot.Get(); }
    UIObject* GetTopLayer() override;
    bool TopLayerIsMainPanel() override;
    bool IsMainPanelUncovered() override;
    bool ExitIsMainPanel(bool isCloseEvent) override;
    void CloseUntilMainPanel() override;
    int CurPanelCount() override;
    void ResetLayer() { currentUILayer = 0; }
    // Unused, because WorldRoot handles the Back key. Closes the newest panel that isn't a system panel.
    void OnUpdate();

    void Init() override;
    bool IsInited() override;
    bool CanSkip() override { return false; }
    void Dispose() override {}
    const char* FullName() const override { return "CFramework.UIManager"; }

private:
    using Panels = std::vector<std::unique_ptr<UIObject>>;
    const Template* GetCachePrefab(const std::string& name);
    int NextLayer();
    int AboveHighPanel(int layer) const;
    void PlaceMessages(UIObject& opened);
    void AddCanvas(GameObject* go, int layer);
    UIObject* Find(std::string_view type, bool alsoLeaving) const;
    void Leave(UIObject& ui, const UIConfigData& row, bool force);
    Routine CloseAfter(float sec, Ref<UIObject> ui);
    void CloseUI(UIObject& ui, bool force);
    void Keep(std::unique_ptr<UIObject> closed);
    Routine Forget();
    template <class Test>
    void CloseAll(Test&& stays);
    void OnBackToMain();
    int PopUps() const;
    void OnAnyClick(Button& button);
    GameObject* CreateMask(int layer);
    void MoveMaskToUI(UIObject* ui);
    void ShowMask();
    void ReleaseMask();
    void PutMaskBelow(GameObject* go);

    Panels m_currentUI;  // in the order in which they were opened
    // Closed panels, each with the frame in which it closed. They are kept until the next frame, because one of their own functions may
    // still be running.
    std::vector<std::pair<int, std::unique_ptr<UIObject>>> closed_;
    std::vector<Ref<UIObject>> maskUIs;  // panels that called AddMask(); the mask is below the last one
    Ref<IAssetManager> assetMgr;
    Ref<GameObject> root, uiRoot, mask, leavingMask;
    int currentUILayer = 0;
    bool isClearing = false;  // while true, panels close without leaving copies
    float lastEscTime = 0;
    int lastEscCount = 0;
    Ref<UIObject> lastEscUI;
};

}  // namespace CFramework
