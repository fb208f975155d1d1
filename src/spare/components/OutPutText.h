#pragma once
// Shows a text letter by letter. A part within <color>, <b>, <i> or <size> appears as a whole, but only in texts from SetText().
#include <map>

#include "engine/scene/Object.h"

class OutPutText : public Component {  // uses the Text of its object, and adds one if needed
    REFLECTED
public:
    bool isFinishTxtAnim = false;
    std::string text() const;             // the part that is visible now
    void SetText(const std::string& value);  // shows the new text from its beginning
    void FinishTxt();
    static std::map<size_t, std::string> GetAllRichTextIndex(const std::string& t);
    void Awake() override;
    void FixedUpdate() override;

private:
    std::string fullText;
    size_t index = 0;
    float lastUpdateTime = 0, updateGap = 0.1f;
    std::map<size_t, std::string> dic;  // texts with their tags, by the position of the opening tag
};
