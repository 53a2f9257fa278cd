#pragma once
#include "engine/store/key_value_store.h"

// Small values that the client keeps on the device between runs: settings, marks, counters. Keys are used as
// written; those shared by several features are in PrefsDefine. A written value can be read at once, but is
// only stored by the next Save().
class PrefsDataManager {
public:
    // Opens the store's file. Without it, as in tests, values are lost when the program ends.
    static void Open(std::string file);

    static void WriteData(std::string_view key, std::string_view value);

    static void WriteData(std::string_view key, const char* value) {
        WriteData(key, std::string_view(value));
    }

    static void WriteData(std::string_view key, int value);
    static void WriteData(std::string_view key, float value);
    static void WriteData(std::string_view key, bool value) { WriteData(key, value ? 1 : 0); }

    // A value that is missing or of another kind is read as the default; a text as an empty one.
    static std::string ReadString(std::string_view key);
    static int ReadInt(std::string_view key, int defaultValue);
    static float ReadFloat(std::string_view key, float defaultValue);

    static bool ReadBool(std::string_view key, bool defaultValue) {
        return ReadInt(key, defaultValue ? 1 : 0) == 1;
    }

    static void DeleteData(std::string_view key);
    static void Erase();   // all keys
    static void Save();
};
