#include "core/assets/prefs_data_manager.h"
#include "base/singleton.h"

namespace {
struct Prefs {
    std::string file;
    KeyValueStore store{""};
};

Prefs& Data() { return Singleton<Prefs>::Instance(); }
}   // namespace

void PrefsDataManager::Open(std::string file) {
    Data().store = KeyValueStore(file);
    Data().file = std::move(file);
}

void PrefsDataManager::WriteData(std::string_view key, std::string_view value) {
    Data().store.SetString(key, std::string(value));
}

void PrefsDataManager::WriteData(std::string_view key, int value) { Data().store.SetInt(key, value); }
void PrefsDataManager::WriteData(std::string_view key, float value) { Data().store.SetFloat(key, value); }

std::string PrefsDataManager::ReadString(std::string_view key) { return Data().store.GetString(key); }

int PrefsDataManager::ReadInt(std::string_view key, int defaultValue) {
    return Data().store.GetInt(key, defaultValue);
}

float PrefsDataManager::ReadFloat(std::string_view key, float defaultValue) {
    return Data().store.GetFloat(key, defaultValue);
}

void PrefsDataManager::DeleteData(std::string_view key) { Data().store.DeleteKey(key); }
void PrefsDataManager::Erase() { Data().store.DeleteAll(); }

void PrefsDataManager::Save() {
    if (!Data().file.empty()) Data().store.Save();
}
