#pragma once
// Labels that find their own text, and a text that puts right-to-left letters in order itself.
#include "core/EvtDispatcher.h"
#include "engine/ui/Widget.h"

enum class eUGUIType { Text, Image };

// Looks up the text of its key whenever it is enabled.
class TMPLocalizationCom : public Component {
    REFLECTED
public:
    void OnEnable() override;

protected:
    static void Show(GameObject& object, eUGUIType assetType, const std::string& text);
    eUGUIType assetType = eUGUIType::Text;
    std::string key;
};

// Also shows its new text when the language changes.
class UGUILocalizationCom : public TMPLocalizationCom {
    REFLECTED
public:
    void OnEnable() override;
    void OnDestroy() override;
    void UpdateView();

private:
    void Listen();
};

// While Arabic is the language, its letters are in display order, also in what text() returns.
class VelmText : public Text {
    REFLECTED
public:
    std::string text() const { return GetText(); }
    void SetText(const std::string& value);
    virtual void UpdateText();
    static std::string GetFixedText(const std::string& input);
    // Puts each pair of tags around its letters again, after these were put into display order.
    static std::string SwapTags(const std::string& shaped);

private:
    std::string originalText;
};
