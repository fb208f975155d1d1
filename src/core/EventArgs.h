#pragma once
// The arguments of one event. Get() doesn't convert numbers: an int can only be read as an int or an enumeration. Trailing arguments may be
// missing: check with Has().
#include <memory>
#include <string>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/numbers/BigInteger.h"
#include "engine/scene/Ref.h"

class EventArgs {
public:
    struct Record {  // a shared_ptr with its exact type: it can't be read as a base class
        std::shared_ptr<void> record;
        const std::type_info* type;
    };
    using Value = std::variant<std::monostate, int, int64_t, float, double, bool, std::string, BigInteger, Vector3, Ref<Tracked>, Record>;

    EventArgs() = default;
    template <class... A>
        requires(sizeof...(A) > 0 && !(std::is_same_v<std::remove_cvref_t<A>, EventArgs> || ...))
    EventArgs(A&&... args) {
        values_.reserve(sizeof...(A));
        (values_.push_back(Put(std::forward<A>(args))), ...);
    }

    size_t Count() const { return values_.size(); }
    bool Has(size_t index) const { return index < values_.size() && values_[index].index() != 0; }

    // Throws when the argument is missing or has another type; the event bus logs the exception. Read objects as pointers
    // (Get<MachineModel*>(0)), which are null when the object is gone.
    template <class T>
    T Get(size_t index) const {
        const Value& value = At(index);
        if constexpr (std::is_enum_v<T>) {
            return static_cast<T>(Take<int>(value, index));
        } else if constexpr (std::is_pointer_v<T>) {
            if (value.index() == 0) return nullptr;
            Tracked* object = Take<Ref<Tracked>>(value, index).Get();
            T found = dynamic_cast<T>(object);
            if (object && !found) Fail(index);
            return found;
        } else if constexpr (IsShared<T>::value) {
            const Record& shared = Take<Record>(value, index);
            if (*shared.type != typeid(typename T::element_type)) Fail(index);
            return std::static_pointer_cast<typename T::element_type>(shared.record);
        } else {
            return Take<T>(value, index);
        }
    }
    template <class T>
    T GetOr(size_t index, T fallback) const {
        return Has(index) ? Get<T>(index) : fallback;
    }

private:
    template <class T>
    struct IsShared : std::false_type {};
    template <class T>
    struct IsShared<std::shared_ptr<T>> : std::true_type {};

    template <class A>
    static Value Put(A&& arg) {
        using T = std::remove_cvref_t<A>;
        if constexpr (std::is_enum_v<T>) return Value(static_cast<int>(arg));
        else if constexpr (std::is_same_v<T, std::nullptr_t>) return Value();
        else if constexpr (std::is_convertible_v<T, const Tracked*>) {
            Tracked* object = const_cast<Tracked*>(static_cast<const Tracked*>(arg));
            return object ? Value(Ref<Tracked>(object)) : Value();
        }
        else if constexpr (std::is_convertible_v<T, std::string_view>) return Value(std::string(std::string_view(arg)));
        else if constexpr (IsShared<T>::value) return arg ? Value(Record{arg, &typeid(typename T::element_type)}) : Value();
        else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool> && sizeof(T) == 8) return Value(static_cast<int64_t>(arg));
        else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) return Value(static_cast<int>(arg));
        else return Value(std::forward<A>(arg));
    }
    const Value& At(size_t index) const;
    template <class T>
    static const T& Take(const Value& value, size_t index) {
        if (const T* found = std::get_if<T>(&value)) return *found;
        Fail(index);
    }
    [[noreturn]] static void Fail(size_t index);

    std::vector<Value> values_;
};
