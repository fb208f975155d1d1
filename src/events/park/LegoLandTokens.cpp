#include "events/park/LegoLandTokens.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "data/records/LegoLandInfo.h"
#include "data/tables/DicStatic.h"
#include "models/Texts.h"
#include "shop/ShopModel.h"

using Token = LegoLandTokenModel;

int Token::Id() const { return _data.Id; }
const std::string& Token::RowName() const { return _data.Name; }
std::string Token::Name() const { return Localized(fmt::format(NamePrefix, _data.Id)); }
Token::Access Token::AccessType() const { return Access(_data.UnlockType); }
Token::Ability Token::AbilityType() const { return Ability(_data.BuffType); }
float Token::BuffValue() const { return _data.BuffValue; }
int Token::Probability() const { return _data.Probability; }
bool Token::IsUnlock() const { return _legoLandModel.IsTokenUnlocked(_data.Id); }
std::string Token::Picture(bool isUnlocked) const { return fmt::format("LegoTokenAtlas/LegoToken{}{:02}", isUnlocked ? "" : "Dis", _data.Id); }

int Token::Compare(const Token* x, const Token* y) {
    if (x == y) return 0;
    if (!x || !y) return x ? 1 : -1;
    if (x->IsUnlock() != y->IsUnlock()) return x->IsUnlock() ? 1 : -1;
    return x->Id() < y->Id() ? -1 : 1;
}

void LegoLandTokens::UpdateInfo(LegoLandInfo& record) {
    info_ = &record;
    const auto& rows = DicStatic::Rows<LegoTokens>();
    if (std::exchange(rows_, rows.data()) != rows.data()) {  // rebuild the token models only for another table, because open panels refer to them
        tokenModels.clear();
        for (const LegoTokens& row : rows) tokenModels.push_back(std::make_unique<Token>(row, *this));
    }
    for (const auto& token : tokenModels) {
        if (token->AccessType() != Token::Access::Free || token->IsUnlock()) continue;
        record.unlockedTokenList.push_back(token->Id());
        record.unlockedNotShowTokenList.push_back(token->Id());
    }
    UpdateTokenBuffMap(nullptr);
}

Token* LegoLandTokens::GetTokenModel(int id) const {
    for (const auto& token : tokenModels)
        if (token->Id() == id) return token.get();
    return nullptr;
}

std::vector<Token*> LegoLandTokens::GetAllLockedTokensList() const {
    std::vector<Token*> locked;
    for (const auto& token : tokenModels)
        if (!token->IsUnlock()) locked.push_back(token.get());
    return locked;
}

// ---------------------------------------------------------------- unlocking
void LegoLandTokens::UnlockToken(Token* model) {
    if (!model || model->IsUnlock()) return;
    info_->unlockedTokenList.push_back(model->Id());
    UpdateTokenBuffMap(model);
    onTokenUnlocked(*model);
}

void LegoLandTokens::RestoreBoughtTokens() {
    ShopModel& shop = *ShopModel::Inst();
    for (const auto& [section, items] : shop.GetItems())
        for (const ShopItemInfo& item : items)
            for (const PropInfo& prop : item.Props())
                if (prop.PropId == int(ePropId::LegoLandChessman) && shop.GetBuyProductTimeById(item.ProductId())) UnlockToken(GetTokenModel(prop.GetExtNum()));
}

bool LegoLandTokens::IsTokenUnlocked(int id) const { return ExpansionMethod::Contain(info_->unlockedTokenList, id); }

// In spite of its name, unlockedNotShowTokenList holds the tokens that count as seen.
bool LegoLandTokens::IsTokenHasShowed(int id) const { return IsTokenUnlocked(id) && !ExpansionMethod::Contain(info_->unlockedNotShowTokenList, id); }
void LegoLandTokens::SetTokenShowed(int id) {
    if (!IsTokenHasShowed(id)) return;
    info_->unlockedNotShowTokenList.push_back(id);
    EvtDispatcher::Trigger(Events::OnLegoLandShowedToken);
}
bool LegoLandTokens::HasUnlockButNotShowToken() const {
    return std::any_of(tokenModels.begin(), tokenModels.end(), [this](const auto& token) { return IsTokenHasShowed(token->Id()); });
}

// ---------------------------------------------------------------- token in play
Token& LegoLandTokens::CurrentToken() const {
    Token* chosen = GetTokenModel(info_->currentTokenId);
    return chosen ? *chosen : *tokenModels.at(0);
}
void LegoLandTokens::SetCurrentToken(int targetId) {
    if (IsSelectToken(targetId) || !IsTokenUnlocked(targetId) || !GetTokenModel(targetId)) return;
    info_->currentTokenId = targetId;
    onCurrentTokenChanged(targetId);
}

// ---------------------------------------------------------------- effects
void LegoLandTokens::UpdateTokenBuffMap(Token* model) {
    if (model) return AddBuffValueToMap(*model);
    _tokensBuffMap.clear();
    onTokenBuffUpdate();
    for (const auto& token : tokenModels) AddBuffValueToMap(*token);
}
void LegoLandTokens::AddBuffValueToMap(const Token& tokenModel) {
    if (!tokenModel.IsUnlock() || tokenModel.AbilityType() == Ability::None) return;
    _tokensBuffMap[tokenModel.AbilityType()] += tokenModel.BuffValue();
    onTokenBuffUpdate();
}

float LegoLandTokens::GetBuffValue(Ability ability) const {
    auto sum = [this](Ability of) {
        auto found = _tokensBuffMap.find(of);
        return found == _tokensBuffMap.end() ? 0.0f : found->second;
    };
    float total = sum(Ability::Total);
    return ability == Ability::Total || total == 0 ? sum(ability) : sum(ability) * total;
}
