/*
 * Turns lists of names into the data, tools and businesses of a universe. A list is cut into
 * entries, and an entry into a name and its conditions; if the name is registered and the
 * conditions hold, its maker is called and the result goes into the set. Data is also remembered
 * across universes, so that it can be cleared for the next account.
 */
#include "core/app/universe_classes.h"
#include "base/class_name.h"
#include "base/clear.h"
#include "base/singleton.h"
#include "core/app/ports.h"
#include "core/settings/define_config_mgr.h"
#include "core/settings/setting_mgr.h"

namespace {
bool Holds(std::string_view condition) {
    if (condition[0] == '!') return !Holds(condition.substr(1));
    if (condition == "Simulator") return Ports::Device::IsSimulatorMachine();
    if (condition == "NetDataCollect") return SettingMgr::Instance().ServerSetting().NetDataCollect;
    if (condition == "CloudNetMonitor") return SettingMgr::Instance().ServerSetting().CloudNetMonitor;
    return DefineConfigMgr::Supports(condition);
}

// Skips leading `marks`, and splits off the text up to the next one.
std::string_view TakeWord(std::string_view& text, std::string_view marks) {
    // If only marks are left, find_first_not_of returns npos; the limit turns that into the whole
    // text, and the word is empty.
    text.remove_prefix(std::min(text.find_first_not_of(marks), text.size()));
    const std::string_view word = text.substr(0, text.find_first_of(marks));
    // The mark after the word stays for the next call to skip: split at blanks, "A B?X" gives "A"
    // and leaves " B?X".
    text.remove_prefix(word.size());
    return word;
}

// "?X?!Y" needs X to hold and Y not to; an empty text is always wanted.
bool Wanted(std::string_view conditions) {
    while (!conditions.empty())
        if (!Holds(TakeWord(conditions, "?"))) return false;
    return true;
}

template <class Use> void ForEachName(std::string_view list, const Use& use) {
    for (std::string_view entry; entry = TakeWord(list, " \n"), !entry.empty();) {
        // "LivePushManager?SupportLivePush" gives the name and leaves "?SupportLivePush" in
        // `entry` as its conditions.
        const std::string_view name = TakeWord(entry, "?");
        use(name, entry);
    }
}

std::vector<IGameData*> allData;   // of all universes since startup
}   // namespace

template <class Made, class Use> void UniverseClasses::ForEach(List list, const Use& use) {
    ForEachName(list, [&](std::string_view name, std::string_view conditions) {
        // The maker runs last, so a class that is switched off isn't created here.
        if (const auto found = makers<Made>.find(name); found != makers<Made>.end() && Wanted(conditions))
            use(found->second());
    });
}

void UniverseClasses::Fill(GameDataSet& set, List list) {
    ForEach<IGameData&>(list, [&](IGameData& data) {
        // Noted before loading, so that data whose loading fails partway is cleared by
        // ForgetAccount() too.
        if (std::ranges::find(allData, &data) == allData.end()) allData.push_back(&data);
        try {
            set.Add(data);
        } catch (const std::exception& error) {   // the others are still loaded
            GameLogging::Error("Can't load {0}: {1}", ClassName(typeid(data)), error.what());
        }
    });
}

void UniverseClasses::Fill(GameToolSet& set, List list) {
    ForEach<Ref<BaseGameTool>>(list, [&](const Ref<BaseGameTool>& tool) { set.Add(tool); });
}

void UniverseClasses::Fill(GameBusinessSet& set, List list) {
    ForEach<Ref<BaseGameBusiness>>(list, [&](const auto& business) { set.AddBusiness(business); });
}

void UniverseClasses::ForgetAccount() {
    // Goes by index, as a Clear() that fills a universe could make the vector grow.
    for (std::size_t i = 0; i < allData.size(); ++i)
        if (auto* const clear = dynamic_cast<IClear*>(allData[i])) clear->Clear();
}

// Ignores the conditions, so names behind a switch that is off are checked too. It only adds to
// `missing`, which can thus gather the names of several universes.
void UniverseClasses::FindMissing(List datas, List tools, List businesses, std::set<std::string>& missing) {
    const auto findMissing = [&](const auto& classes, List list) {
        ForEachName(list, [&](std::string_view name, std::string_view) {
            if (classes.find(name) == classes.end()) missing.emplace(name);
        });
    };
    findMissing(makers<IGameData&>, datas);
    findMissing(makers<Ref<BaseGameTool>>, tools);
    findMissing(makers<Ref<BaseGameBusiness>>, businesses);
}

std::set<std::string> UniverseClasses::Names() {
    std::set<std::string> names;
    const auto addNames = [&](const auto& classes) {
        for (const auto& [name, make] : classes) names.insert(name);
    };
    addNames(makers<IGameData&>);
    addNames(makers<Ref<BaseGameTool>>);
    addNames(makers<Ref<BaseGameBusiness>>);
    return names;
}

void UniverseClasses::ForgetBusinesses() { makers<Ref<BaseGameBusiness>>.clear(); }
static const AtReset reset(UniverseClasses::ForgetAll);

// Forgets which data was held, but doesn't unload or clear the data itself.
void UniverseClasses::ForgetAll() {
    allData.clear();
    makers<IGameData&>.clear();
    makers<Ref<BaseGameTool>>.clear();
    ForgetBusinesses();
}
