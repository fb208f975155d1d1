#include "events/park/LegoLandTokens.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "data/records/LegoLandInfo.h"
#include "data/tables/DicStatic.h"
#include "models/Texts.h"
#include "models/neighbours/IBadges.h"

using Token = LegoLandTokenModel;

int Token::Id() const { return row_.Id; }
const std::string& Token::RowName() const { return row_.Name; }
std::string Token::Name() const { return Localized(fmt::format("LegoLandTokenName_{}", row_.Id)); }
Token::Access Token::AccessType() const { return Access(row_.UnlockType); }
Token::Ability Token::AbilityType() const { return Ability(row_.BuffType); }
float Token::BuffValue() const { return row_.BuffValue; }
int Token::Probability() const { return row_.Probability; }
std::string Token::Picture(bool isUnlocked) const { return fmt::format("LegoTokenAtlas/LegoToken{}{:02}", isUnlocked ? "" : "Dis", row_.Id); }

void LegoLandTokens::UpdateInfo(LegoLandInfo& record) {
    info_ = &record;
    const auto& rows = DicStatic::Rows<LegoTokens>();
    if (std::exchange(rows_, rows.data()) != rows.data()) {  // else they stay: panels that are open hold them
        tokens_.clear();
        for (const LegoTokens& row : rows) tokens_.push_back(std::make_unique<Token>(row));
    }
    for (const auto& token : tokens_) {
        if (token->AccessType() != Token::Access::Free || IsTokenUnlocked(token->Id())) continue;
        record.unlockedTokenList.push_back(token->Id());
        record.unlockedNotShowTokenList.push_back(token->Id());
    }
}

Token* LegoLandTokens::GetTokenModel(int id) const {
    for (const auto& token : tokens_)
        if (token->Id() == id) return token.get();
    return nullptr;
}

std::vector<Token*> LegoLandTokens::GetAllLockedTokensList() const {
    std::vector<Token*> locked;
    for (const auto& token : tokens_)
        if (!IsTokenUnlocked(token->Id())) locked.push_back(token.get());
    return locked;
}

int LegoLandTokens::Compare(const Token* x, const Token* y) const {
    if (x == y) return 0;
    if (!x || !y) return x ? 1 : -1;
    bool hasX = IsTokenUnlocked(x->Id());
    if (hasX != IsTokenUnlocked(y->Id())) return hasX ? 1 : -1;
    return x->Id() < y->Id() ? -1 : 1;
}

// ---------------------------------------------------------------- having them
void LegoLandTokens::UnlockToken(Token* token) {
    if (!token || IsTokenUnlocked(token->Id())) return;
    info_->unlockedTokenList.push_back(token->Id());
    onTokenUnlocked(*token);
    Ask<IBadges>().InspectLegoLand();
}

Token* LegoLandTokens::Draw() {
    std::vector<Token*> left = GetAllLockedTokensList();
    std::erase_if(left, [](Token* token) { return token->AccessType() != Token::Access::Extraction; });
    if (left.empty()) return nullptr;
    Token* drawn = ExpansionMethod::GetRandomElement(left);
    UnlockToken(drawn);
    return drawn;
}

bool LegoLandTokens::IsTokenUnlocked(int id) const { return ExpansionMethod::Contain(info_->unlockedTokenList, id); }

// The record's name says the opposite of what it holds: these were shown.
bool LegoLandTokens::IsNew(int id) const { return IsTokenUnlocked(id) && !ExpansionMethod::Contain(info_->unlockedNotShowTokenList, id); }
void LegoLandTokens::SetTokenShowed(int id) {
    if (!IsNew(id)) return;
    info_->unlockedNotShowTokenList.push_back(id);
    EvtDispatcher::Trigger(Events::OnLegoLandShowedToken);
    Ask<IBadges>().InspectLegoLand();
}
bool LegoLandTokens::HasUnlockButNotShowToken() const {
    return std::any_of(tokens_.begin(), tokens_.end(), [this](const auto& token) { return IsNew(token->Id()); });
}

// ---------------------------------------------------------------- playing them
Token& LegoLandTokens::Current() const {
    Token* chosen = GetTokenModel(info_->currentTokenId);
    return chosen ? *chosen : *tokens_.at(0);
}
void LegoLandTokens::SetCurrentToken(int id) {
    if (IsSelectToken(id) || !IsTokenUnlocked(id) || !GetTokenModel(id)) return;
    info_->currentTokenId = id;
    onCurrentTokenChanged(id);
}

float LegoLandTokens::GetBuffValue(Token::Ability ability) const {
    auto sum = [this](Token::Ability of) {
        float all = 0;
        for (const auto& token : tokens_)
            if (token->AbilityType() == of && IsTokenUnlocked(token->Id())) all += token->BuffValue();
        return all;
    };
    if (ability == Token::Ability::None) return 0;
    float factor = sum(Token::Ability::Total);
    return ability == Token::Ability::Total ? factor : sum(ability) * (factor == 0 ? 1 : factor);
}
