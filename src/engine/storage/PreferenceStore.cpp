#include "engine/storage/PreferenceStore.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include <nlohmann/json.hpp>

namespace Engine {
using Json = nlohmann::json;

PreferenceStore::PreferenceStore(std::string file) : mFile(std::move(file)) {
    Read();
}
PreferenceStore::~PreferenceStore() {
    Save();
    Flush();
}

void PreferenceStore::Read() {
    const auto text = ReadFile(mFile);
    if (!text) return;
    const Json values = Json::parse(*text, nullptr, false);
    if (!values.is_object()) {
        const std::string aside = mFile + ".damaged";
        std::error_code error;
        std::filesystem::rename(mFile, aside, error);
        Log(LogKind::Warning, "preferences are damaged and start anew; the old ones are kept in " + aside);
        return;
    }
    for (const auto &[key, value] : values.items()) {
        if (value.is_boolean()) mValues[key] = value.get<bool>();
        if (value.is_number_integer()) mValues[key] = value.get<int64_t>();
        if (value.is_number_float()) mValues[key] = value.get<double>();
        if (value.is_string()) mValues[key] = value.get<std::string>();
    }
}

void PreferenceStore::Save() {
    {
        const std::lock_guard lock(mMutex);
        if (!std::exchange(mChanged, false) && !std::exchange(mFailed, false)) return;
        mSaved = mValues;
    }
    mNews.notify_all();
    if (!mWriter.joinable()) mWriter = std::jthread([this](std::stop_token end) { WriteSaves(end); });
}
std::optional<bool> PreferenceStore::IsWritten() {
    const std::lock_guard lock(mMutex);
    return mSaved || mWriting ? std::nullopt : std::optional(!mFailed);
}
bool PreferenceStore::Flush() {
    std::unique_lock lock(mMutex);
    mNews.wait(lock, [this] { return !mSaved && !mWriting; });
    if (mFailed) Log(LogKind::Warning, "preferences can't be written to " + mFile);
    return !mFailed;
}

void PreferenceStore::WriteSaves(std::stop_token end) {
    std::unique_lock lock(mMutex);
    while (mNews.wait(lock, end, [this] { return mSaved.has_value(); })) {
        const Values values = *std::exchange(mSaved, {});
        mWriting = true;
        lock.unlock();
        const bool written = Write(values);
        lock.lock();
        mWriting = false;
        mFailed = !written;
        mNews.notify_all();
    }
}
bool PreferenceStore::Write(const Values &values) const {
    Json json = Json::object();
    for (const auto &[key, value] : values)
        std::visit([&, &key = key](const auto &v) { json[key] = v; }, value);
    return WriteFile(mFile, json.dump(1, ' ', false, Json::error_handler_t::replace));
}

void PreferenceStore::Set(const std::string &key, Value value) {
    const auto [place, isNew] = mValues.try_emplace(key, value);
    if (!isNew && place->second == value) return;
    place->second = std::move(value);
    mChanged = true;
}
void PreferenceStore::Delete(const std::string &key) {
    mChanged |= mValues.erase(key) > 0;
}

template <class T>
static const T *Stored(const auto &values, const std::string &key) {
    const auto found = values.find(key);
    return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}
std::string PreferenceStore::Text(const std::string &key, const std::string &otherwise) const {
    const auto *value = Stored<std::string>(mValues, key);
    return value ? *value : otherwise;
}
int64_t PreferenceStore::Int(const std::string &key, int64_t otherwise) const {
    const auto *value = Stored<int64_t>(mValues, key);
    return value ? *value : otherwise;
}
double PreferenceStore::Float(const std::string &key, double otherwise) const {
    const auto *value = Stored<double>(mValues, key);
    return value ? *value : otherwise;
}
bool PreferenceStore::Bool(const std::string &key, bool otherwise) const {
    const auto *value = Stored<bool>(mValues, key);
    return value ? *value : otherwise;
}
} // namespace Engine
