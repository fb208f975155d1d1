#include "spare/components/OutPutText.h"

#include "engine/data/Fields.h"
#include "engine/time/Clock.h"
#include "engine/ui/Widget.h"

FIELDS_OF(OutPutText, Component, updateGap)

std::string OutPutText::text() const { return Object()->Get<Text>()->GetText(); }

void OutPutText::Awake() {
    Text* widget = Object()->GetOrAdd<Text>();
    fullText = widget->GetText();
    widget->SetText("");
}

void OutPutText::SetText(const std::string& value) {
    isFinishTxtAnim = false;
    fullText = value;
    index = 0;
    Object()->Get<Text>()->SetText("");
    dic = GetAllRichTextIndex(value);
}

std::map<size_t, std::string> OutPutText::GetAllRichTextIndex(const std::string& t) {
    std::map<size_t, std::string> runs;
    for (const char* tag : {"color", "b", "i", "size"}) {
        std::string open = std::string("<") + tag, close = std::string("</") + tag + ">";
        for (size_t at = t.find(open); at != std::string::npos; at = t.find(open, at + 1)) {
            size_t end = t.find(close, at);
            if (end == std::string::npos) break;
            runs[at] = t.substr(at, end + close.size() - at);
            at = end;
        }
    }
    return runs;
}

void OutPutText::FinishTxt() { Object()->Get<Text>()->SetText(fullText); }

void OutPutText::FixedUpdate() {
    if (fullText.empty() || text() == fullText) {
        isFinishTxtAnim = true;
        return;
    }
    float now = float(Clock::Now());
    if (now - lastUpdateTime <= updateGap) return;
    lastUpdateTime = now;
    while (index < fullText.size() && (fullText[index] & 0xC0) == 0x80) ++index;  // never cuts a letter of several bytes
    for (auto run = dic.find(index); run != dic.end(); run = dic.find(index)) index += run->second.size();
    Object()->Get<Text>()->SetText(fullText.substr(0, index));
    ++index;
}
