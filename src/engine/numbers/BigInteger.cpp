#include "engine/numbers/BigInteger.h"

#include <fmt/format.h>

#include <gmp.h>

#include "engine/text/Trim.h"

static_assert(sizeof(long) == 8, "small values go to the library as longs");

struct BigInteger::Digits {
    mpz_t n;
    Digits() { mpz_init(n); }
    ~Digits() { mpz_clear(n); }
};

namespace {
// Passes a small value to GMP without an allocation.
class SmallView {
public:
    explicit SmallView(int64_t value) : _limb(value < 0 ? 0 - mp_limb_t(value) : mp_limb_t(value)) {
        mpz_roinit_n(_view, &_limb, (value > 0) - (value < 0));
    }
    SmallView(const SmallView&) = delete;
    mpz_srcptr Get() const { return _view; }

private:
    mp_limb_t _limb;
    mpz_t _view;
};

constexpr double TwoTo63 = 9223372036854775808.0;

// The 64 leading bits, and the number of bits below them. The lowest of the 64 is also set when any bit below it is, so that the conversion
// to a float rounds correctly.
std::pair<uint64_t, int> LeadingBits(mpz_srcptr n) {
    int shift = int(mpz_sizeinbase(n, 2)) - 64, limb = shift / 64, below = shift % 64;
    uint64_t bits = mpz_getlimbn(n, limb) >> below;
    if (below) bits |= mpz_getlimbn(n, limb + 1) << (64 - below);
    if (mpz_scan1(n, 0) < mp_bitcnt_t(shift)) bits |= 1;
    return {bits, shift};
}
}  // namespace

BigInteger::BigInteger(double value) {
    if (!std::isfinite(value)) throw std::domain_error(fmt::format("{} can't be converted to a whole number", value));
    if (value >= -TwoTo63 && value < TwoTo63) {
        _small = int64_t(value);
    } else {
        _large = new Digits;
        mpz_set_d(_large->n, value);
    }
}

void BigInteger::SetUnsigned(uint64_t value) {
    _small = 0;
    _large = new Digits;
    mpz_set_ui(_large->n, value);
}

void BigInteger::CopyLarge(const BigInteger& other) {
    _large = new Digits;
    mpz_set(_large->n, other._large->n);
}

void BigInteger::FreeLarge() { delete _large; }

int BigInteger::LargeSign() const { return mpz_sgn(_large->n); }

BigInteger BigInteger::Take(Digits* digits) {
    BigInteger result;
    if (mpz_fits_slong_p(digits->n)) {
        result._small = mpz_get_si(digits->n);
        delete digits;
    } else {
        result._large = digits;
    }
    return result;
}

BigInteger BigInteger::Large(char operation, const BigInteger& a, const BigInteger& b) {
    SmallView smallA(a._small), smallB(b._small);
    mpz_srcptr left = a._large ? a._large->n : smallA.Get();
    mpz_srcptr right = b._large ? b._large->n : smallB.Get();
    if ((operation == '/' || operation == '%') && mpz_sgn(right) == 0) throw std::domain_error("division by zero");
    auto* result = new Digits;
    switch (operation) {
        case '+': mpz_add(result->n, left, right); break;
        case '-': mpz_sub(result->n, left, right); break;
        case '*': mpz_mul(result->n, left, right); break;
        case '/': mpz_tdiv_q(result->n, left, right); break;
        default: mpz_tdiv_r(result->n, left, right); break;
    }
    return Take(result);
}

BigInteger BigInteger::MultiplyAndDivide(const BigInteger& a, const BigInteger& b, unsigned divisor) {
    if (!a._large && !b._large) {
        __int128 quotient = __int128(a._small) * b._small / divisor;
        if (quotient >= INT64_MIN && quotient <= INT64_MAX) return int64_t(quotient);
    }
    SmallView smallA(a._small), smallB(b._small);
    thread_local Digits product;
    mpz_mul(product.n, a._large ? a._large->n : smallA.Get(), b._large ? b._large->n : smallB.Get());
    auto* result = new Digits;
    mpz_tdiv_q_ui(result->n, product.n, divisor);
    return Take(result);
}

std::strong_ordering BigInteger::CompareLarge(const BigInteger& a, const BigInteger& b) {
    SmallView smallA(a._small), smallB(b._small);
    return mpz_cmp(a._large ? a._large->n : smallA.Get(), b._large ? b._large->n : smallB.Get()) <=> 0;
}

BigInteger BigInteger::Pow(const BigInteger& base, unsigned exponent) {
    SmallView small(base._small);
    auto* result = new Digits;
    mpz_pow_ui(result->n, base._large ? base._large->n : small.Get(), exponent);
    return Take(result);
}

std::optional<BigInteger> BigInteger::Parse(std::string_view text) {
    text = Trim(text);
    bool negative = !text.empty() && text.front() == '-';
    if (negative || (!text.empty() && text.front() == '+')) text.remove_prefix(1);
    if (text.empty() || !std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; })) return {};

    if (text.size() <= 18) {
        int64_t value = 0;
        for (char c : text) value = value * 10 + (c - '0');
        return negative ? -value : value;
    }
    auto* digits = new Digits;
    mpz_set_str(digits->n, std::string(text).c_str(), 10);
    if (negative) mpz_neg(digits->n, digits->n);
    return Take(digits);
}

std::string BigInteger::ToString() const {
    if (!_large) return fmt::format_int(_small).str();
    std::string text(mpz_sizeinbase(_large->n, 10) + 2, '\0');
    mpz_get_str(text.data(), 10, _large->n);
    text.resize(std::strlen(text.c_str()));
    return text;
}

int BigInteger::ToInt() const { return int(std::clamp<int64_t>(ToLong(), INT32_MIN, INT32_MAX)); }

float BigInteger::ToFloat() const {
    if (!_large) return float(_small);
    auto [bits, shift] = LeadingBits(_large->n);
    return std::ldexp(float(bits), shift) * float(LargeSign());
}

double BigInteger::ToDouble() const {
    if (!_large) return double(_small);
    auto [bits, shift] = LeadingBits(_large->n);
    return std::ldexp(double(bits), shift) * LargeSign();
}

size_t BigInteger::Hash() const {
    if (!_large) return std::hash<int64_t>()(_small);
    auto* limbs = reinterpret_cast<const char*>(mpz_limbs_read(_large->n));
    return std::hash<std::string_view>()({limbs, mpz_size(_large->n) * sizeof(mp_limb_t)});
}

fmt::format_context::iterator fmt::formatter<BigInteger>::format(const BigInteger& value, fmt::format_context& context) const {
    return fmt::formatter<fmt::string_view>::format(value.ToString(), context);
}
