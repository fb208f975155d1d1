#include "data/records/PropInfo.h"

#include <charconv>

#include "core/Kinds.h"
#include "core/NumberUtils.h"
#include "data/records/RecordOwner.h"
#include "data/tables/ImgNameConst.h"
#include "engine/Context.h"

namespace {
struct Owner {
    Ref<IRecordOwner> owner;
};

int WholeNumber(std::string_view text) {
    int value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) throw std::invalid_argument(fmt::format("'{}' isn't a reward such as 3_20", text));
    return value;
}

template <size_t count>
std::string IconOf(const PropInfo& prop, const std::array<const char*, count>& icons) {
    if (prop.PropId == int(ePropId::ManagerSoul)) {
        int star = IRecordOwner::Get() ? IRecordOwner::Get()->GetManagerStar(prop._extNum) : -1;
        return star >= 0 && star < int(ImgNameConst::CardQuality.size()) ? ImgNameConst::CardQuality[size_t(star)] : "";
    }
    return prop.PropId >= 1 && prop.PropId <= int(count) ? icons[size_t(prop.PropId - 1)] : "";
}
}  // namespace

void IRecordOwner::Use(Ref<IRecordOwner> owner) { Context::Of<Owner>().owner = std::move(owner); }
IRecordOwner* IRecordOwner::Get() { return Context::Of<Owner>().owner.Get(); }

void PropInfo::InitDefault() {
    *this = {};
    Multiple = 1;
}
PropInfo PropInfo::GetNew(int id, int num) { return GetNew(id, num, 0); }
PropInfo PropInfo::GetNew(int id, const BigInteger& num) { return GetNew(id, NumberUtils::ToInvariantString(num)); }
PropInfo PropInfo::GetNew(int id, const std::string& numStr) {
    PropInfo prop = GetNew(id, 0, 0);
    prop.BigPropNum = numStr;
    return prop;
}
PropInfo PropInfo::GetNew(int id, int num, int extNum) {
    PropInfo prop;
    prop.PropId = id;
    prop.PropNum = num;
    prop.Multiple = 1;
    prop._extNum = extNum;
    return prop;
}
PropInfo PropInfo::GetNew(std::string_view str) {
    std::vector<std::string_view> parts;
    for (size_t start = 0; start <= str.size();) {
        size_t end = std::min(str.find('_', start), str.size());
        parts.push_back(str.substr(start, end - start));
        start = end + 1;
    }
    if (parts.size() < 2) throw std::invalid_argument(fmt::format("'{}' isn't a reward such as 3_20", str));
    return GetNew(WholeNumber(parts[0]), WholeNumber(parts[1]), parts.size() > 2 ? WholeNumber(parts[2]) : 0);
}
PropInfo PropInfo::Copy(const PropInfo& p) {
    PropInfo prop;
    prop.PropId = p.PropId;
    prop.PropNum = p.PropNum;
    return prop;
}

int PropInfo::RealNum() const {
    if (!BigPropNum.empty()) return std::max(GetBigPropNum().ToInt(), 0);
    float amount = std::floor(Multiple * float(PropNum));
    return amount > 0 && amount < 2147483648.0f ? int(amount) : 0;
}
BigInteger PropInfo::GetBigPropNum() const {
    if (BigPropNum.empty()) return BigInteger(std::max(Multiple * float(PropNum), 1.0f));
    return NumberUtils::MultiFloat(NumberUtils::ParseBigInteger(BigPropNum), std::max(Multiple, 1.0f));
}
std::string PropInfo::GetIconUrl() const { return IconOf(*this, ImgNameConst::ItemIconUrl); }
std::string PropInfo::GetBigIconUrl() const { return IconOf(*this, ImgNameConst::ItemBigIconUrl); }
