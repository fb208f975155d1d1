#pragma once
// Returns the texts that players read, by key and in their language: Mgr::localizationMgr()->GetStr("Common_Income").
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
    virtual void ChangeLanguage(SystemLanguage language) = 0;  // stores the choice and triggers Events::ChangeLanguage
    virtual std::string GetStr(const std::string& key) = 0;    // if the key is missing: returns an empty text and logs an error
    virtual std::string ISOCode() = 0;
    virtual const FontFace* GetFont() = 0;  // null: the font is chosen for each letter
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

    static std::string CodeOf(SystemLanguage language);         // "Unknown" if the game isn't translated into it
    static bool HasCode(std::string_view code);                 // whether a language has exactly this code, such as "zh-HK"
    static SystemLanguage FromDevice(const std::string& name);  // from names such as "de", "zh-TW" or "pt_BR.UTF-8"
    // `store` saves the player's choice of a language. Set by app/.
    static void SetStore(void (*store)(SystemLanguage language));

private:
    using Texts = std::unordered_map<std::string, std::string>;
    static void Read(const std::string& resource, Texts& texts);
    bool Use(SystemLanguage language);
    void NotifyWidgets();
    Ref<IMgr> assetMgr;
    std::vector<SystemLanguage> existLanguage;
    std::vector<Texts> allLanguageDic;  // in the order of existLanguage; only the current language is filled
    SystemLanguage curUseLanguage = SystemLanguage::English;
    int current_ = -1;
};

}  // namespace CFramework
