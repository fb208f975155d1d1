#pragma once
// Labels that find their own text, and one that shapes right-to-left text itself.
#include "core/EvtDispatcher.h"
#include "engine/ui/Widget.h"

enum class eUGUIType { Text, Image };

// Looks its text up whenever it is enabled.
class TMPLocalizationCom : public Component {
    REFLECTED
public:
    void OnEnable() override;

protected:
    static void Show(GameObject& object, eUGUIType assetType, const std::string& text);
    eUGUIType assetType = eUGUIType::Text;
    std::string key;
};

// Follows later changes of language too.
class UGUILocalizationCom : public TMPLocalizationCom {
    REFLECTED
public:
    void OnEnable() override;
    void OnDestroy() override;
    void UpdateView();

private:
    void Listen();
};

// While Arabic is the language, what it shows stands in display order; reading the text gives that.
class VelmText : public Text {
    REFLECTED
public:
    std::string text() const { return GetText(); }
    void SetText(const std::string& value);
    virtual void UpdateText();
    static std::string GetFixedText(const std::string& input);
    // Puts each pair of tags round its letters again, after they were put into display order.
    static std::string SwapTags(const std::string& shaped);

private:
    std::string originalText;
};
