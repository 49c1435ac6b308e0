#pragma once
#include "engine/net/PeerMessage.h"
#include "protocol/live/MessageCodes.h"
#include "protocol/live/Pack.h"
#include <algorithm>
#include <functional>

// Messages between devices and game server, made from values and taken apart by the types of their handlers.
namespace OrdovaNetwork {

// The place of a type in this list is its number on the line.
using CustomTypes =
    std::tuple<Engine::Vector3, Engine::Quaternion, CaromRuleData, CaromSyncData, ClientData, CueData,
               CueSyncData, EightBallRuleData, EightBallSyncData, V2GameOverData, GameResultData, HitBallData,
               HitBallInfoData, NineBallRuleData, NineBallSyncData, ReconnectToSessionData, ResetSyncData,
               SessionItemData, SessionUserItemData, SnookerBallData, SnookerRuleData, SnookerSyncData,
               StartSettingsData, SyncTurnData, TransformData, TurnStartData, ItemIdData,
               OrdovaService::RechargedItemInformation>;

namespace Detail {
template <class T, class... Types>
constexpr uint8_t PlaceOf(const std::tuple<Types...> *) {
    static_assert((std::is_same_v<T, Types> + ...) == 1,
                  "a record that messages carry stands in CustomTypes");
    const bool same[] = {std::is_same_v<T, Types>...};
    return uint8_t(std::find(std::begin(same), std::end(same), true) - same);
}
template <class T>
constexpr uint8_t CustomType = PlaceOf<T>(static_cast<CustomTypes *>(nullptr));

template <class T>
Engine::PeerValue ToValue(const T &value) {
    if constexpr (Record<T>)
        return Engine::PeerRecord{CustomType<T>, Pack(value)};
    else if constexpr (std::is_same_v<T, V2AuthCode>)
        return uint8_t(value);
    else
        return value;
}
template <class T>
Engine::PeerValue ToValue(const std::vector<T> &list) {
    std::vector<Engine::PeerRecord> records;
    for (const T &each : list) records.push_back({CustomType<T>, Pack(each)});
    return records;
}

template <class T>
bool Take(const Engine::PeerRecord &record, T &value) {
    auto unpacked = record.Type == CustomType<T> ? Unpack<T>(record.Bytes) : std::nullopt;
    if (unpacked) value = std::move(*unpacked);
    return unpacked.has_value();
}
template <class T>
bool Take(const Engine::PeerValue &from, T &value) {
    if constexpr (Record<T>) {
        const auto *record = std::get_if<Engine::PeerRecord>(&from);
        return record && Take(*record, value);
    } else if constexpr (std::is_same_v<T, V2AuthCode>) {
        const auto *byte = std::get_if<uint8_t>(&from);
        if (byte) value = T(*byte);
        return byte;
    } else {
        const auto *same = std::get_if<T>(&from);
        if (same) value = *same;
        return same;
    }
}
template <class T>
bool Take(const Engine::PeerValue &from, std::optional<T> &value) {
    return Take(from, value.emplace());
}
template <class T>
bool Take(const Engine::PeerValue &from, std::vector<T> &list) {
    const auto *records = std::get_if<std::vector<Engine::PeerRecord>>(&from);
    if (!records) return false;
    for (const Engine::PeerRecord &record : *records)
        if (!Take(record, list.emplace_back())) return false;
    return true;
}
} // namespace Detail

template <class Code, class... T>
Engine::PeerMessage MakeMessage(Code code, const T &...values) {
    Engine::PeerMessage message{uint8_t(code), {}};
    uint8_t key = 0;
    (message.Values.emplace(key++, Detail::ToValue(values)), ...);
    return message;
}

// Who takes which message: a method of Receiver, or a function of it. The parameters say what has to go with
// the message; an optional one may be missing.
template <class Receiver, class Code>
class MessageTable {
public:
    template <class... T>
    void On(Code code, void (Receiver::*method)(T...)) {
        Take<T...>(code, [method](Receiver &receiver, auto &...values) { (receiver.*method)(values...); });
    }
    template <class... T>
    void On(Code code, void (*function)(Receiver &, T...)) {
        Take<T...>(code, function);
    }
    template <class Lambda>
    void On(Code code, Lambda function) {
        On(code, +function);
    }
    bool Takes(Code code) const { return mHandlers.contains(uint8_t(code)); }
    // False: there is no such message, or it lacks what belongs to it. Nothing was called then.
    bool Handle(Receiver &receiver, const Engine::PeerMessage &message) const {
        const auto handler = mHandlers.find(message.Code);
        return handler != mHandlers.end() && handler->second(receiver, message);
    }

private:
    template <class... T, class Call>
    void Take(Code code, Call call) {
        mHandlers[uint8_t(code)] = [call](Receiver &receiver, const Engine::PeerMessage &message) {
            std::tuple<std::remove_cvref_t<T>...> values;
            uint8_t key = 0;
            const auto take = [&](auto &value) {
                constexpr bool mayBeMissing = requires { value.has_value(); };
                const auto found = message.Values.find(key++);
                return found == message.Values.end() ? mayBeMissing : Detail::Take(found->second, value);
            };
            if (!std::apply([&](auto &...each) { return (take(each) && ...); }, values)) return false;
            std::apply([&](auto &...each) { call(receiver, each...); }, values);
            return true;
        };
    }
    std::map<uint8_t, std::function<bool(Receiver &, const Engine::PeerMessage &)>> mHandlers;
};

} // namespace OrdovaNetwork
