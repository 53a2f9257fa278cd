#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>

// Small values that outlive the program, by key. What Save() has confirmed survives any kind of exit. Servers
// can send settings without end: once all values have grown by a megabyte in this run, larger ones are
// refused and logged, and what was there before stays.
class KeyValueStore {
public:
    // Starts empty if nothing was ever saved. A damaged file is kept under another name, and logged. What is
    // still readable in it is used; missing values come from the previous run.
    explicit KeyValueStore(std::string path);

    int GetInt(std::string_view key, int otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetString(std::string_view key, std::string_view otherwise = {}) const;
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void DeleteKey(std::string_view key);
    void DeleteAll();
    bool Save();   // on failure, logs it and returns false; what was saved before remains

private:
    using Value = std::variant<int, float, std::string>;
    void Set(std::string_view key, Value value);
    static std::ptrdiff_t SizeOf(std::string_view key, const Value& value);
    std::ptrdiff_t StoredSize(std::string_view key) const;   // 0 if there is no such key
    template <class T> const T* Find(std::string_view key) const;
    int Read(std::string_view file);   // returns the first damaged line, or 0
    bool ReadLine(std::string_view line);
    std::string BackupPath() const { return path_ + ".last"; }

    std::string path_;
    std::string loaded_;          // the intact file of the previous run, until the first change is saved
    std::ptrdiff_t growth_ = 0;   // of all keys and texts in this run
    bool changed_ = false;        // since the last Save()
    std::map<std::string, Value, std::less<>> values_;
};
