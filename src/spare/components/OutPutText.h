#pragma once
// Types a text out, letter by letter; a run between tags appears whole.
#include <map>

#include "engine/scene/Object.h"

class OutPutText : public Component {  // beside the Text that it fills
    REFLECTED
public:
    bool isFinishTxtAnim = false;
    std::string text() const;             // what shows now
    void SetText(const std::string& value);  // starts anew
    void FinishTxt();
    static std::map<size_t, std::string> GetAllRichTextIndex(const std::string& t);
    void Awake() override;
    void FixedUpdate() override;

private:
    std::string fullText;
    size_t index = 0;
    float lastUpdateTime = 0, updateGap = 0.1f;
    std::map<size_t, std::string> dic;  // runs by the place of their opening tag
};
