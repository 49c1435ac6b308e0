#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <variant>

namespace Engine {

// Typed values that outlive the game, in one file. Save writes a new file and then renames it, so that a kill
// at any moment loses nothing that was saved. A damaged file is set aside with a warning and the store starts
// empty. A value of another type than asked for counts as missing.
class PreferenceStore {
public:
    explicit PreferenceStore(std::string file);
    ~PreferenceStore(); // saves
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

    bool Save(); // does nothing when nothing changed; false, with a warning, when the file can't be written

private:
    using Value = std::variant<bool, int64_t, double, std::string>;
    void Set(const std::string &key, Value value);
    void Read();

    const std::string mFile;
    std::map<std::string, Value> mValues;
    bool mChanged = false;
};

} // namespace Engine
