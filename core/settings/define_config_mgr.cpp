/*
 * Keeps named on/off switches in a map and copies them into static flags, which callers read as
 * plain bools. The map is filled from XML or from a given list of names, and both ways end in
 * SetCommonDefineValue, which sets the flags anew. Developer is read at that moment, so it must be
 * set before loading to have an effect on SupportPM and SupportRecord.
 */
#include "core/settings/define_config_mgr.h"
#include "base/numbers.h"
#include "core/assets/assets_define.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/assets/pugi_xml_parser.h"
#include "core/assets/resources_mgr.h"
#include "engine/scene_object.h"

namespace {
// Pairs the name used in the XML with the flag it sets. A flag without an entry here is not
// loaded, and Supports answers false for its name.
constexpr struct {
    std::string_view name;
    bool* value;
} switches[] = {
#define SWITCH(name) {#name, &DefineConfigMgr::name}
    SWITCH(SupportPM),
    SWITCH(SupportGamepad),
    SWITCH(SupportLivePush),
    SWITCH(SupportRecharge),
    SWITCH(SupportFirstRecharge),
    SWITCH(IsShowVideoBtn),
    SWITCH(SupportVIP),
    SWITCH(SupportVIPHead),
    SWITCH(SupportVIPHeadbox),
    SWITCH(SupportGrowthFund),
    SWITCH(SupportRecord),
    SWITCH(SupportDataCollect),
    SWITCH(SupportVoip),
    SWITCH(SupportStatistics),
    SWITCH(SupportCustomSingleWayOption),
    SWITCH(SupportCustom1V1Option),
    SWITCH(SupportOfficialAccount),
    SWITCH(SupportH5),
    SWITCH(SupportLogCollect),
    SWITCH(SupportWatchWriteToFile),
    SWITCH(PushSet),
    SWITCH(SupporSharePermission),
    {"SupporLogionHelpPermission", &DefineConfigMgr::SupportLoginHelpPermission},
    SWITCH(SupporRechargeHelpPermission),
    SWITCH(CatchMates),
    SWITCH(SupporShareQrCode),
    SWITCH(SupportSwitchAccount),
    SWITCH(SupportSwitchAccountInSetting),
    SWITCH(SupportExitGameButton),
    SWITCH(SupportCallCenter),
    SWITCH(SupportPlayLocalBattleServerWatch),
    SWITCH(SupportReferee),
    SWITCH(SupportCompotition),
    SWITCH(IsOpenEasterEgg),
    SWITCH(DisableApproval),
#undef SWITCH
};
}   // namespace

// The flags are static and would outlive the object with their last values. Developer is left as
// it is.
DefineConfigMgr::~DefineConfigMgr() {
    for (const auto& entry : switches) *entry.value = false;
    DebugUser = false;
}

// Even an empty map counts as loaded, so names given to SetDefineConfigs earlier are kept.
void DefineConfigMgr::InitData() {
    if (defines_) return;
    defines_.emplace();
    LoadConfig("XML/DefineConfig.xml");
}

bool DefineConfigMgr::LoadConfig(const std::string& path) {
    PugiXmlParser xml;
    const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(path);
    if (!text) GameLogging::Error("The settings file is missing: {0}", path);
    const bool read = text && xml.Load(*text);
    if (!defines_) defines_.emplace();
    for (NodeElement node = xml.FirstNode().FirstNode(); node.IsValid(); node = node.NextSibling()) {
        const std::string name = node.Attribute("name");
        // An entry whose value can't be parsed is skipped, not stored as false, so a later file
        // can still set that name.
        const auto value = ParseBool(node.Attribute("value"));
        if (node.GetName() == "define" && !name.empty() && value) defines_->emplace(name, *value);
    }
    // Also runs after a failed read, so the flags still follow the names already in the map.
    SetCommonDefineValue();
    return read;
}

void DefineConfigMgr::SetDefineConfigs(const std::vector<std::string>& names) {
    needLoad_ = false;
    defines_.emplace();
    for (const std::string& name : names) defines_->emplace(name, true);
    SetCommonDefineValue();
}

// A name listed as false gives false even if `otherwise` is true. What Developer adds to the flags
// doesn't show here.
bool DefineConfigMgr::HasDefine(std::string_view name, bool otherwise) const {
    if (!defines_) return otherwise;
    const auto found = defines_->find(name);
    return found == defines_->end() ? otherwise : found->second;
}

bool DefineConfigMgr::Supports(std::string_view name) {
    for (const auto& entry : switches)
        if (entry.name == name) return *entry.value;
    return false;
}

void DefineConfigMgr::SetCommonDefineValue() {
    for (const auto& entry : switches) *entry.value = HasDefine(entry.name, false);
    // Has to come before SupportRecord, which depends on it.
    DebugUser = RecordsActions();
    SupportRecord |= DebugUser || Developer;
    SupportPM |= Developer;
}

bool DefineConfigMgr::RecordsActions() {
    return PrefsDataManager::ReadInt(PrefsDefine::SettingRecordAction, 0) == 1;
}

void DefineConfigMgr::StartConsole() {
    // A call while SupportPM is off doesn't count as a start, so a later one can still succeed.
    if (isStartConsole_ || !SupportPM) return;
    isStartConsole_ = true;
    ResourcesMgr::Instance().GetRes<SceneObject>(std::string(AssetsDefine::Prefab::DebugConsole));
}
