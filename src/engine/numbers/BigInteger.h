#pragma once
// An exact whole number of any size, with a sign: money, prices and incomes. Values that fit into int64_t are in the object itself; larger
// ones are in memory of their own.
#include <fmt/core.h>

#include <compare>
#include <concepts>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

class BigInteger {
public:
    constexpr BigInteger() = default;
    template <std::integral T>
    constexpr BigInteger(T value) : _small(int64_t(value)) {
        if (std::is_unsigned_v<T> && _small < 0) SetUnsigned(uint64_t(value));
    }
    // Cuts off the fraction. Throws std::domain_error for infinity and not-a-number.
    explicit BigInteger(double value);
    BigInteger(const BigInteger& other) : _small(other._small) {
        if (other._large) CopyLarge(other);
    }
    BigInteger(BigInteger&& other) noexcept : _small(other._small), _large(std::exchange(other._large, nullptr)) {}
    BigInteger& operator=(const BigInteger& other) {
        if (this != &other) *this = BigInteger(other);
        return *this;
    }
    BigInteger& operator=(BigInteger&& other) noexcept {
        std::swap(_small, other._small);
        std::swap(_large, other._large);
        return *this;
    }
    ~BigInteger() {
        if (_large) FreeLarge();
    }

    // Reads decimal digits with an optional sign and white space around them; empty for any other text.
    static std::optional<BigInteger> Parse(std::string_view text);
    std::string ToString() const;

    int Sign() const { return _large ? LargeSign() : (_small > 0) - (_small < 0); }
    bool IsZero() const { return !_large && _small == 0; }
    // Values out of the type's range become its lowest or highest value.
    int ToInt() const;
    int64_t ToLong() const { return _large ? (LargeSign() > 0 ? INT64_MAX : INT64_MIN) : _small; }
    // Rounded to the nearest value; infinite when out of the type's range.
    float ToFloat() const;
    double ToDouble() const;

    BigInteger operator-() const { return BigInteger() - *this; }
    BigInteger& operator+=(const BigInteger& other) { return *this = *this + other; }
    BigInteger& operator-=(const BigInteger& other) { return *this = *this - other; }
    BigInteger& operator*=(const BigInteger& other) { return *this = *this * other; }
    BigInteger& operator/=(const BigInteger& other) { return *this = *this / other; }
    BigInteger& operator%=(const BigInteger& other) { return *this = *this % other; }

    friend BigInteger operator+(const BigInteger& a, const BigInteger& b) {
        int64_t sum;
        if (a._large || b._large || __builtin_add_overflow(a._small, b._small, &sum)) return Large('+', a, b);
        return sum;
    }
    friend BigInteger operator-(const BigInteger& a, const BigInteger& b) {
        int64_t difference;
        if (a._large || b._large || __builtin_sub_overflow(a._small, b._small, &difference)) return Large('-', a, b);
        return difference;
    }
    friend BigInteger operator*(const BigInteger& a, const BigInteger& b) {
        int64_t product;
        if (a._large || b._large || __builtin_mul_overflow(a._small, b._small, &product)) return Large('*', a, b);
        return product;
    }
    // Rounded toward zero; the remainder has the sign of the left side. Both throw std::domain_error when the right side is 0.
    friend BigInteger operator/(const BigInteger& a, const BigInteger& b) {
        if (a._large || b._large || b._small == 0 || b._small == -1) return Large('/', a, b);
        return a._small / b._small;
    }
    friend BigInteger operator%(const BigInteger& a, const BigInteger& b) {
        if (a._large || b._large || b._small == 0 || b._small == -1) return Large('%', a, b);
        return a._small % b._small;
    }

    friend bool operator==(const BigInteger& a, const BigInteger& b) { return (a <=> b) == 0; }
    friend std::strong_ordering operator<=>(const BigInteger& a, const BigInteger& b) {
        return a._large || b._large ? CompareLarge(a, b) : a._small <=> b._small;
    }

    static BigInteger Pow(const BigInteger& base, unsigned exponent);
    // a * b / divisor, but faster: the product needs no memory of its own. The divisor must be positive.
    static BigInteger MultiplyAndDivide(const BigInteger& a, const BigInteger& b, unsigned divisor);
    size_t Hash() const;

private:
    struct Digits;  // wraps GMP's type for large numbers

    void SetUnsigned(uint64_t value);
    void CopyLarge(const BigInteger& other);
    void FreeLarge();
    int LargeSign() const;
    static BigInteger Large(char operation, const BigInteger& a, const BigInteger& b);
    static BigInteger Take(Digits* digits);
    static std::strong_ordering CompareLarge(const BigInteger& a, const BigInteger& b);

    int64_t _small = 0;
    Digits* _large = nullptr;  // holds values too large for _small, which is then 0; otherwise null
};

// Field lists read and write a BigInteger as decimal text.
template <class T>
struct FieldText;
template <>
struct FieldText<BigInteger> {
    static bool Parse(BigInteger& value, std::string_view text) {
        auto read = BigInteger::Parse(text);
        if (read) value = std::move(*read);
        return read.has_value();
    }
    static std::string Print(const BigInteger& value) { return value.ToString(); }
};

template <>
struct std::hash<BigInteger> {
    size_t operator()(const BigInteger& value) const { return value.Hash(); }
};

template <>
struct fmt::formatter<BigInteger> : fmt::formatter<fmt::string_view> {
    fmt::format_context::iterator format(const BigInteger& value, fmt::format_context& context) const;
};
