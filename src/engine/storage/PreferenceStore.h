#pragma once
#include <condition_variable>
#include <cstdint>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <thread>
#include <variant>

namespace Engine {

// Typed values that outlive the game, in one file. A save writes a new file and then renames it, so that a
// kill at any moment loses nothing that was written. A damaged file is set aside with a warning and the store
// starts empty. A value of another type than asked for counts as missing.
class PreferenceStore {
public:
    explicit PreferenceStore(std::string file);
    ~PreferenceStore(); // saves, and waits until it is written
    PreferenceStore(const PreferenceStore &) = delete;

    bool Has(const std::string &key) const { return mValues.count(key) > 0; }
    std::string Text(const std::string &key, const std::string &otherwise = "") const;
    int64_t Int(const std::string &key, int64_t otherwise = 0) const;
    double Float(const std::string &key, double otherwise = 0) const;
    bool Bool(const std::string &key, bool otherwise = false) const;

    void SetText(const std::string &key, const std::string &value) { Set(key, value); }
    void SetInt(const std::string &key, int64_t value) { Set(key, value); }
    void SetFloat(const std::string &key, double value) { Set(key, value); }
    void SetBool(const std::string &key, bool value) { Set(key, value); }
    void Delete(const std::string &key);

    void Save(); // as often as you like: another thread writes, and only what changed
    // Whether all that was saved is on the disk; none: it is being written.
    std::optional<bool> IsWritten();
    // Waits until it is. False, with a warning, when it can't be written: the
    // next save tries again.
    bool Flush();

private:
    using Value = std::variant<bool, int64_t, double, std::string>;
    using Values = std::map<std::string, Value>;
    void Set(const std::string &key, Value value);
    void Read();
    bool Write(const Values &values) const;
    void WriteSaves(std::stop_token end);

    const std::string mFile;
    Values mValues;
    bool mChanged = false;

    std::mutex mMutex; // for what follows
    std::condition_variable_any mNews;
    std::optional<Values> mSaved; // to be written next
    bool mWriting = false, mFailed = false;
    std::jthread mWriter; // from the first save on; last: it uses the others
};

} // namespace Engine
