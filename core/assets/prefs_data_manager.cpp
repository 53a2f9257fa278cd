/*
 * Keeps the program's one settings store behind static functions. Reads and writes work on the
 * store's current values, and Save puts them into the file that Open chose. Open belongs before
 * the first write, because it replaces the whole store and drops what was written until then.
 */
#include "core/assets/prefs_data_manager.h"
#include "base/singleton.h"

namespace {
struct Prefs {
    std::string file;
    KeyValueStore store{""};
};

Prefs& StoredPrefs() { return Singleton<Prefs>::Instance(); }
}   // namespace

void PrefsDataManager::Open(std::string file) {
    // The store needs the path before the next line moves it away.
    StoredPrefs().store = KeyValueStore(file);
    StoredPrefs().file = std::move(file);
}

void PrefsDataManager::WriteData(std::string_view key, std::string_view value) {
    StoredPrefs().store.SetString(key, std::string(value));
}

void PrefsDataManager::WriteData(std::string_view key, int value) { StoredPrefs().store.SetInt(key, value); }

void PrefsDataManager::WriteData(std::string_view key, float value) {
    StoredPrefs().store.SetFloat(key, value);
}

std::string PrefsDataManager::ReadString(std::string_view key) { return StoredPrefs().store.GetString(key); }

int PrefsDataManager::ReadInt(std::string_view key, int defaultValue) {
    return StoredPrefs().store.GetInt(key, defaultValue);
}

float PrefsDataManager::ReadFloat(std::string_view key, float defaultValue) {
    return StoredPrefs().store.GetFloat(key, defaultValue);
}

void PrefsDataManager::DeleteData(std::string_view key) { StoredPrefs().store.DeleteKey(key); }
void PrefsDataManager::Erase() { StoredPrefs().store.DeleteAll(); }

void PrefsDataManager::Save() {
    // The name stays empty until Open is called, so without it Save does nothing.
    if (!StoredPrefs().file.empty()) StoredPrefs().store.Save();
}
