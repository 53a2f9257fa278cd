#pragma once
#include <map>
#include <string>
#include <string_view>
#include <variant>

// Small values that outlast the program, by key. What Save() confirmed is there after any kind of end.
class KeyValueStore {
public:
    // Nothing is there before a first Save(). A damaged file is kept beside, with a line in the log. What can
    // still be read of it counts; values that it lacks are those of the run before.
    explicit KeyValueStore(std::string path);

    int GetInt(std::string_view key, int otherwise = 0) const;
    float GetFloat(std::string_view key, float otherwise = 0) const;
    std::string GetString(std::string_view key, std::string_view otherwise = {}) const;
    void SetInt(std::string_view key, int value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetString(std::string_view key, std::string value) { Set(key, std::move(value)); }
    void DeleteKey(std::string_view key);
    void DeleteAll();
    bool Save();   // false, with a line in the log: what was saved before stays

private:
    using Value = std::variant<int, float, std::string>;
    void Set(std::string_view key, Value value);
    template <class T> const T* Find(std::string_view key) const;
    int Read(std::string_view file);   // the line where it is damaged, or 0
    bool ReadLine(std::string_view line);
    std::string LastPath() const { return path_ + ".last"; }

    std::string path_;
    std::string loaded_;     // the good file of the run before, until the first change is saved
    bool changed_ = false;   // since it was saved
    std::map<std::string, Value, std::less<>> values_;
};
