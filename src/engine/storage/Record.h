#pragma once
#include <chrono>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

// Records as JSON text, and records compared. A record is a plain struct that lists its fields once:
//
//     struct LevelUpData {
//         int OldLevel = 0, NewLevel = 0;
//         static void List(Engine::RecordFields &fields);
//     };
//     void LevelUpData::List(Engine::RecordFields &fields) { // in the source file
//         fields.Add<&LevelUpData::OldLevel, &LevelUpData::NewLevel>();
//     }
//
// A field is a bool, a number, an enumeration (written as its number), a text, a moment (ISO 8601, UTC), a
// duration (the number of its units), another record, a pair (a record of "Key" and "Value"), or a vector, an
// optional, a shared_ptr or a map from texts of these.
//
// Reading leaves a field as the record's own initializer made it when its key is missing, null, of another
// kind or out of range, and passes over keys that no field has.
namespace Engine {

using DateTime = std::chrono::system_clock::time_point;
struct ValueType;
class RecordFields;

template <class T>
const ValueType &TypeOf();

std::string WriteValue(const ValueType &type, const void *value);
bool ReadValue(const ValueType &type, void *value, std::string_view json); // false: no JSON, or another kind
bool SameValues(const ValueType &type, const void *a, const void *b);

template <class T>
std::string WriteJson(const T &value) {
    return WriteValue(TypeOf<T>(), &value);
}
template <class T>
std::optional<T> ReadJson(std::string_view json) {
    std::optional<T> value(std::in_place);
    if (!ReadValue(TypeOf<T>(), &*value, json)) value.reset();
    return value;
}
template <class T>
bool SameRecords(const T &a, const T &b) { // field by field
    return SameValues(TypeOf<T>(), &a, &b);
}

std::string WriteDateTime(DateTime time);                    // "2026-12-25T18:30:00.250Z"
std::optional<DateTime> ReadDateTime(std::string_view text); // without a zone it is UTC

class RecordFields {
public:
    struct Field {
        std::string Name;
        size_t Offset;
        const ValueType &(*Type)(); // called when it is needed: a record may hold others of its kind
    };

    template <auto... Members> // under their own names
    void Add() {
        (AddAs<Members>(NameIn(TextOf<Members>())), ...);
    }
    template <auto Member> // under another key
    void AddAs(std::string key) {
        Insert(Member, std::move(key));
    }
    template <class Base> // those of the struct that this one derives from
    void AddBase() {
        Base::List(*this);
    }
    const std::vector<Field> &All() const { return mFields; }

private:
    template <auto Member>
    static const char *TextOf() {
        return __PRETTY_FUNCTION__; // "... Member = &Ordova::LevelUpData::OldLevel]"
    }
    static std::string NameIn(std::string_view text);

    template <class R, class T>
    void Insert(T R::*member, std::string key) {
        alignas(R) static char place[sizeof(R)];
        const char *field = reinterpret_cast<const char *>(&(reinterpret_cast<R *>(place)->*member));
        mFields.push_back({std::move(key), size_t(field - place), &TypeOf<T>});
    }
    std::vector<Field> mFields;
};

// What reading, writing and comparing know of a C++ type.
struct ValueType {
    enum class Kind { Bool, Signed, Unsigned, Real, Text, Moment, Record, List, Optional, Map };
    Kind Is;
    size_t Size = 0;                    // bytes of a number
    RecordFields Fields{};              // of a record
    const ValueType *Element = nullptr; // of a container; an optional contains none or one

    size_t (*Count)(const void *) = nullptr;
    void (*Resize)(void *, size_t) = nullptr;
    void *(*At)(void *, size_t) = nullptr;
    // Of a map: the next key after this one, in their order; nullptr asks for the first, and answers the end.
    const std::string *(*Next)(const void *, const std::string *) = nullptr;
    void *(*Find)(void *, const std::string &key) = nullptr; // made when it isn't there
};

namespace Detail {
template <class T>
struct Container : std::false_type {};

template <class T>
struct Container<std::vector<T>> : std::true_type {
    using List = std::vector<T>;
    static void Describe(ValueType &type) {
        type.Is = ValueType::Kind::List;
        type.Element = &TypeOf<T>();
        type.Count = [](const void *list) { return static_cast<const List *>(list)->size(); };
        type.Resize = [](void *list, size_t count) { static_cast<List *>(list)->resize(count); };
        type.At = [](void *list, size_t i) -> void * { return &(*static_cast<List *>(list))[i]; };
    }
};

template <class Holder, class T>
struct Optional : std::true_type {
    static void Describe(ValueType &type) {
        type.Is = ValueType::Kind::Optional;
        type.Element = &TypeOf<T>();
        type.Count = [](const void *holder) { return size_t(bool(*static_cast<const Holder *>(holder))); };
        type.Resize = [](void *holder, size_t count) {
            auto &place = *static_cast<Holder *>(holder);
            if (!count)
                place = {};
            else if constexpr (std::is_same_v<Holder, std::shared_ptr<T>>)
                place = std::make_shared<T>();
            else
                place.emplace();
        };
        type.At = [](void *holder, size_t) -> void * { return &**static_cast<Holder *>(holder); };
    }
};
template <class T>
struct Container<std::optional<T>> : Optional<std::optional<T>, T> {};
template <class T>
struct Container<std::shared_ptr<T>> : Optional<std::shared_ptr<T>, T> {};

template <class T>
struct Container<std::map<std::string, T>> : std::true_type {
    using Map = std::map<std::string, T>;
    static void Describe(ValueType &type) {
        type.Is = ValueType::Kind::Map;
        type.Element = &TypeOf<T>();
        type.Count = [](const void *map) { return static_cast<const Map *>(map)->size(); };
        type.Resize = [](void *map, size_t) { static_cast<Map *>(map)->clear(); };
        type.Next = [](const void *map, const std::string *key) -> const std::string * {
            const Map &all = *static_cast<const Map *>(map);
            const auto next = key ? all.upper_bound(*key) : all.begin();
            return next == all.end() ? nullptr : &next->first;
        };
        type.Find = [](void *map, const std::string &key) -> void * {
            return &(*static_cast<Map *>(map))[key];
        };
    }
};

template <class First, class Second>
struct Container<std::pair<First, Second>> : std::true_type {
    using Pair = std::pair<First, Second>;
    static void Describe(ValueType &type) {
        type.Is = ValueType::Kind::Record;
        type.Fields.AddAs<&Pair::first>("Key");
        type.Fields.AddAs<&Pair::second>("Value");
    }
};

template <class T>
void Describe(ValueType &type) {
    using Kind = ValueType::Kind;
    type.Size = sizeof(T);
    if constexpr (std::is_same_v<T, bool>)
        type.Is = Kind::Bool;
    else if constexpr (std::is_enum_v<T>)
        Describe<std::underlying_type_t<T>>(type);
    else if constexpr (std::is_floating_point_v<T>)
        type.Is = Kind::Real;
    else if constexpr (std::is_integral_v<T>)
        type.Is = std::is_signed_v<T> ? Kind::Signed : Kind::Unsigned;
    else if constexpr (std::is_same_v<T, std::string>)
        type.Is = Kind::Text;
    else if constexpr (std::is_same_v<T, DateTime>)
        type.Is = Kind::Moment;
    else if constexpr (requires { typename T::period; }) // a duration, as the number of its units
        Describe<typename T::rep>(type);
    else if constexpr (Container<T>::value)
        Container<T>::Describe(type);
    else {
        type.Is = Kind::Record;
        T::List(type.Fields);
    }
}
} // namespace Detail

template <class T>
const ValueType &TypeOf() {
    static const ValueType type = [] {
        ValueType made{};
        Detail::Describe<T>(made);
        return made;
    }();
    return type;
}

} // namespace Engine
