#include "framework/text/LocalizationManager.h"

#include "core/EvtDispatcher.h"
#include "engine/assets/Assets.h"
#include "engine/data/EnumNames.h"
#include "engine/platform/Device.h"
#include "engine/ui/UiResources.h"
#include "engine/ui/Widget.h"
#include "framework/Mgr.h"

namespace {
// In the order of the language panel.
const std::pair<SystemLanguage, const char*> Languages[] = {
    {SystemLanguage::English, "en"},    {SystemLanguage::Danish, "da"},      {SystemLanguage::Czech, "cs"},
    {SystemLanguage::Dutch, "nl"},      {SystemLanguage::French, "fr"},      {SystemLanguage::German, "de"},
    {SystemLanguage::Hungarian, "hu"},  {SystemLanguage::Indonesian, "id"},  {SystemLanguage::Italian, "it"},
    {SystemLanguage::Japanese, "ja"},   {SystemLanguage::Korean, "ko"},      {SystemLanguage::Polish, "pl"},
    {SystemLanguage::Portuguese, "pt"}, {SystemLanguage::Russian, "ru"},     {SystemLanguage::Slovak, "sk"},
    {SystemLanguage::Spanish, "es"},    {SystemLanguage::Arabic, "ar"},      {SystemLanguage::Thai, "th"},
    {SystemLanguage::Turkish, "tr"},    {SystemLanguage::Vietnamese, "vi"},  {SystemLanguage::ChineseSimplified, "zh"},
    {SystemLanguage::ChineseTraditional, "zh-HK"}};
void (*storeChoice)(SystemLanguage) = nullptr;
}  // namespace

namespace CFramework {

void LocalizationManager::SetStore(void (*store)(SystemLanguage language)) { storeChoice = store; }

std::string LocalizationManager::CodeOf(SystemLanguage language) {
    for (auto [known, code] : Languages)
        if (known == language) return code;
    return "Unknown";
}

bool LocalizationManager::HasCode(std::string_view code) {
    return std::ranges::any_of(Languages, [code](const auto& language) { return language.second == code; });
}

SystemLanguage LocalizationManager::FromDevice(const std::string& name) {
    std::string code = name.substr(0, name.find('.'));
    std::replace(code.begin(), code.end(), '_', '-');
    if (code == "zh-HK" || code == "zh-TW" || code == "zh-Hant") return SystemLanguage::ChineseTraditional;
    for (auto [known, own] : Languages)
        if (code.substr(0, 2) == own) return known;
    return SystemLanguage::English;
}

void LocalizationManager::Init() {
    for (auto [language, code] : Languages) {
        if (!Assets::Exists("Localization", code)) continue;
        existLanguage.push_back(language);
        allLanguageDic.emplace_back();  // filled when the language is used
    }
    SystemLanguage device = FromDevice(Device::Language());
    if (!Use(device)) Log::Error("{}.txt No Exits!", EnumName(device));
    Text::SetTranslator([](const std::string& key) { return Mgr::localizationMgr() ? Mgr::localizationMgr()->GetStr(key) : key; });
    NotifyWidgets();
}

// Removes marks of the translators: "Play #tb=s12" becomes "Play". Spaces before a mark are removed, too.
static void DropTranslatorsMarks(std::string& line) {
    static constexpr std::string_view mark = "#tb=s";
    for (size_t at = 0; (at = line.find(mark, at)) != std::string::npos;) {
        size_t end = std::min(line.find_first_not_of("0123456789", at + mark.size()), line.size());
        if (end == at + mark.size()) {
            at = end;
            continue;
        }
        while (at > 0 && std::isspace(static_cast<unsigned char>(line[at - 1]))) --at;
        line.erase(at, end - at);
    }
}

void LocalizationManager::Read(const std::string& resource, Texts& texts) {
    if (!Assets::Exists("Localization", resource)) return;
    std::string text = Assets::Read("Localization", resource).value_or("");
    for (size_t start = 0; start < text.size();) {
        size_t end = std::min(text.find('\n', start), text.size());
        std::string line = text.substr(start, end - start);
        start = end + 1;
        DropTranslatorsMarks(line);
        size_t equals = line.find('=');
        if (equals == std::string::npos) continue;
        std::string& value = texts[line.substr(0, equals)];
        value.assign(line, equals + 1);
        for (size_t at = 0; (at = value.find("\\n", at)) != std::string::npos;) value.replace(at, 2, "\n");
    }
}

// Falls back to English if the language is missing. Returns false if English is missing, too.
bool LocalizationManager::Use(SystemLanguage language) {
    for (SystemLanguage wanted : {language, SystemLanguage::English})
        for (size_t i = 0; i < existLanguage.size(); ++i)
            if (existLanguage[i] == wanted) {
                if (current_ >= 0 && size_t(current_) != i) allLanguageDic[size_t(current_)].clear();
                if (Texts& texts = allLanguageDic[i]; texts.empty()) {
                    Read("common_" + CodeOf(wanted), texts);
                    Read(CodeOf(wanted), texts);
                }
                current_ = int(i);
                curUseLanguage = wanted;
                return true;
            }
    return false;
}

void LocalizationManager::NotifyWidgets() {
    UiResources::Get().direction = NeedRTL() ? TextDirection::RightToLeft : TextDirection::LeftToRight;
    UiResources::Get().Letters().SetLanguage(CodeOf(curUseLanguage));
    Text::TranslateAll();
    Layout::OnDirectionChanged();
}

void LocalizationManager::ChangeLanguage(SystemLanguage language) {
    if (!Use(language)) {
        Log::Error("Deault English.txt No Exists And To Change {}.txt No Exits!", EnumName(language));
        return;
    }
    if (storeChoice) storeChoice(curUseLanguage);
    NotifyWidgets();
    EvtDispatcher::Trigger(Events::ChangeLanguage);
}

std::string LocalizationManager::GetStr(const std::string& key) {
    if (current_ >= 0)
        if (auto found = allLanguageDic[size_t(current_)].find(key); found != allLanguageDic[size_t(current_)].end()) return found->second;
    if (!key.empty()) Log::Error("Not contain key!{}", key);  // an empty key isn't an error
    return "";
}

SystemLanguage LocalizationManager::GetFinalLang(SystemLanguage language) {
    auto exists = [](SystemLanguage l) { return Assets::Exists("Localization", CodeOf(l)); };
    if (exists(language)) return language;
    if (language == SystemLanguage::Chinese && exists(SystemLanguage::ChineseTraditional)) return SystemLanguage::ChineseTraditional;
    return SystemLanguage::English;
}

}  // namespace CFramework
