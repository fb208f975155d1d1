#pragma once
// The stack of open panels. Each has a canvas of its own on a sort layer, the newest on top; one dim mask lies below the
// panel that asked for it last. What closes is still seen for a moment, as a picture.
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
    void OnUpdate();  // the Back key closes the newest panel; the worlds' own handlers do more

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
    void LeaveMask();
    void PutMaskBelow(GameObject* go);

    Panels m_currentUI;  // in the order in which they were opened
    std::vector<std::pair<int, std::unique_ptr<UIObject>>> closed_;  // until no caller can stand in them any more
    std::vector<Ref<UIObject>> maskUIs;  // in the order in which they asked
    Ref<IAssetManager> assetMgr;
    Ref<GameObject> root, uiRoot, mask, leavingMask;
    int currentUILayer = 0;
    bool isClearing = false;  // nothing is left to be seen
    float lastEscTime = 0;
    int lastEscCount = 0;
    Ref<UIObject> lastEscUI;
};

}  // namespace CFramework
