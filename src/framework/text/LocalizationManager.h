#pragma once
// Every text that the player reads, by key, in his language: Mgr::localizationMgr()->GetStr("Common_Income").
#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "framework/IMgr.h"
#include "framework/text/SystemLanguage.h"

class FontFace;

namespace CFramework {

class ILocalizationManager : public IMgr {
public:
    virtual const std::vector<SystemLanguage>& GetExistLanguage() = 0;
    virtual SystemLanguage GetCurLanguage() = 0;
    virtual void ChangeLanguage(SystemLanguage language) = 0;  // the choice is stored, and everybody hears of it
    virtual std::string GetStr(const std::string& key) = 0;    // a missing key gives an empty text and a log line
    virtual std::string ISOCode() = 0;
    virtual const FontFace* GetFont() = 0;  // none: each letter finds its own
    virtual bool NeedRTL() = 0;
};

class LocalizationManager : public ILocalizationManager {
public:
    explicit LocalizationManager(IMgr* _assetMgr = nullptr) : assetMgr(_assetMgr) {}
    void Init() override;
    bool IsInited() override { return !assetMgr || assetMgr->IsInited(); }
    bool CanSkip() override { return false; }
    void Dispose() override {}
    const char* FullName() const override { return "CFramework.LocalizationManager"; }

    const std::vector<SystemLanguage>& GetExistLanguage() override { return existLanguage; }
    SystemLanguage GetCurLanguage() override { return curUseLanguage; }
    void ChangeLanguage(SystemLanguage language) override;
    std::string GetStr(const std::string& key) override;
    std::string ISOCode() override { return CodeOf(curUseLanguage); }
    const FontFace* GetFont() override { return nullptr; }
    bool NeedRTL() override { return curUseLanguage == SystemLanguage::Arabic; }
    SystemLanguage GetFinalLang(SystemLanguage language);

    static std::string CodeOf(SystemLanguage language);           // "Unknown" outside the 22 languages
    static SystemLanguage FromDevice(const std::string& name);    // "de", "zh-TW", "pt_BR.UTF-8"
    // How the player's record hears of a change; filled by app/.
    static void SetStore(void (*store)(SystemLanguage language));

private:
    using Texts = std::unordered_map<std::string, std::string>;
    static void Read(const std::string& resource, Texts& texts);
    bool Use(SystemLanguage language);
    void NotifyWidgets();
    Ref<IMgr> assetMgr;
    std::vector<SystemLanguage> existLanguage;
    std::vector<Texts> allLanguageDic;  // in the order of existLanguage
    SystemLanguage curUseLanguage = SystemLanguage::English;
    int current_ = -1;
};

}  // namespace CFramework
