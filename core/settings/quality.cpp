/*
 * Picks a graphics quality level for the device and turns it into single options. At startup
 * SetQuality reads or renews the device's rating, passes it to ChangeQuality and then lays the
 * player's own choices over the result; in the other order the level would overwrite them. A
 * changed level reaches OnCurrentQualityChange through the CurrentQuality notifier, which copies a
 * row of the quality table into the options. GetCurrentQuality goes the opposite way and infers a
 * level from the options, so it can differ from CurrentQuality once single options have changed.
 */
#include "core/settings/quality.h"
#include "base/ascii.h"
#include "core/app/ports.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"

namespace {
constexpr int notSet = -1;   // the player hasn't set it, or the device hasn't been scored

// What a rating holds for. The graphics card is part of it, as a machine with two may use another one each
// time.
std::string RatedDevice() {
    // With SvnVersion 8 and the card "Intel" this is "8 Intel"; a change of either part makes the
    // stored text differ, which leads to a new rating.
    return Format("{0} {1}", SettingMgr::VersionConfig().SvnVersion, Ports::Device::GetGpuName());
}

// Rates the device and stores the result.
int Rate(const SettingData& data) {
    // Comes before the reading of HighEndGPU below, because the estimate also judges the graphics
    // against gpuScore.
    const int rank =
        Ports::Device::EstimateRank(data.highScore, data.normalScore, data.midScore, data.gpuScore);
    PrefsDataManager::WriteData(PrefsDefine::CheckQualityRecommendRank, rank);
    PrefsDataManager::WriteData(PrefsDefine::IsHighEndGPU, Ports::Device::HighEndGPU());
    PrefsDataManager::WriteData(PrefsDefine::CheckQualityRatedDevice, RatedDevice());
    return rank;
}

// Uses an option's value if the player has set it separately from the quality level.
template <class Use> void IfSet(PrefsDefine::Key key, const Use& use) {
    // A stored -1 is the same as no value, so the level's setting stays.
    if (const int value = PrefsDataManager::ReadInt(key, notSet); value != notSet) use(value);
}

template <class Notifier> void Override(Notifier& option, PrefsDefine::Key key) {
    using Value = std::remove_cvref_t<decltype(option.Value())>;
    // For a bool only 1 means on, so a stored 2 turns the option off. Other types take the stored
    // number by a cast.
    IfSet(key, [&](int value) {
        if constexpr (std::is_same_v<Value, bool>)
            option.SetValue(value == 1);
        else
            option.SetValue(Value(value));
    });
}
}   // namespace

void SettingMgr::SetQuality() {
    int recommended = PrefsDataManager::ReadInt(PrefsDefine::CheckQualityRecommendRank, notSet);
    // After a program update the old rank must survive until CheckNewApp, which compares it with
    // the new one to decide whether to ask. A device without any rank is rated here in either
    // case.
    const bool isOutdated =
        PrefsDataManager::ReadString(PrefsDefine::CheckQualityRatedDevice) != RatedDevice() &&
        !Ports::Device::IsNewVersion();   // else CheckNewApp rates the device, and may ask the player
    if (recommended == notSet || isOutdated) recommended = Rate(settingData_);
    // Without a new rating nothing has estimated the GPU in this run, so its flag comes from the
    // store. This has to precede ChangeQuality, which derives DynamicFoliage from it.
    Ports::Device::SetHighEndGPU(PrefsDataManager::ReadInt(PrefsDefine::IsHighEndGPU, notSet) > 0);
    appConfig_.RecommendQuality = AppQuality(recommended);
    ChangeQuality(appConfig_.RecommendQuality);

    Override(config_.ViewQuality, PrefsDefine::SettingRoleQuality);
    Override(config_.EffectQuality, PrefsDefine::SettingEffectQuality);
    Override(config_.Outline, PrefsDefine::SettingOutline);
    Override(config_.HighCamera, PrefsDefine::SettingHighCamera);
    // FulHD is a plain bool without listeners, so Override can't set it.
    IfSet(PrefsDefine::SettingFullHD, [&](int value) { config_.FulHD = value == 1; });
    Override(config_.RealShadow, PrefsDefine::SettingRealShadow);
    Override(config_.DynamicFoliage, PrefsDefine::SettingDynamicFoliage);
}

// Applies a level again even if it is the current one: the player may have changed single options.
void SettingMgr::ChangeQuality(AppQuality quality) {
    // Calls the handler directly, so other listeners of CurrentQuality aren't told of a level that
    // hasn't changed.
    if (appConfig_.CurrentQuality.Value() == quality) return OnCurrentQualityChange(quality);
    appConfig_.CurrentQuality.SetValue(quality);
}

void SettingMgr::OnCurrentQualityChange(AppQuality current) {
    // Clears the row first: if the table or the level is missing, as for rank 7, every option
    // taken from the row ends up off or at its lowest value.
    QualityData& data = appConfig_.CurrentQualityData = {};
    if (const AppSettingData* const table = SettingDataMgr::Instance().GetAppSettingData())
        if (const auto found = std::ranges::find(table->listQuality, current, &QualityData::quality);
            found != table->listQuality.end())
            data = *found;

    // Once DegradeAppQuality has set BeDegraded, a change of level leaves the resolution alone.
    if (!BeDegraded) config_.FulHD = data.hd;
    config_.Outline.SetValue(data.outline);
    config_.RealShadow.SetValue(data.shadow);
    // The table has no column for this option; it depends on the GPU alone.
    config_.DynamicFoliage.SetValue(Ports::Device::HighEndGPU());
    config_.HighCamera.SetValue(data.highCamera);
    // A size of exactly 1024 still forces both options to Low, while 1025 lets the row decide.
    // CurrentQualityData keeps the row's own values either way.
    const bool enoughMemory = Ports::Device::GetRamTotalMemSize() > 1024;
    config_.EffectQuality.SetValue(enoughMemory ? data.sfx : EffectQuality::Low);
    config_.ViewQuality.SetValue(enoughMemory ? data.role : RoleQuality::Low);
    WwiseHelper::PostGlobalSoundEvent(current == AppQuality::Mid    ? "Rank_Middle"
                                      : current == AppQuality::High ? "Rank_High"
                                                                    : "Rank_Low");
    appConfig_.BonesPerVertex = data.bones;
}

// Compares option by option in a fixed order, and the first difference decides. With the outline
// off, the options rank below a row that has it on, however high the rest is. Both arrays must
// list the options in the same order. FulHD and DynamicFoliage don't count.
int SettingMgr::CompareQuality(const QualityData& entry) const {
    const int options[] = {config_.Outline.Value(),          config_.RealShadow.Value(),
                           config_.HighCamera.Value(),       int(config_.EffectQuality.Value()),
                           int(config_.ViewQuality.Value()), appConfig_.BonesPerVertex};
    const int entries[] = {entry.outline,  entry.shadow,    entry.highCamera,
                           int(entry.sfx), int(entry.role), entry.bones};
    const auto order = std::lexicographical_compare_three_way(std::begin(options), std::end(options),
                                                              std::begin(entries), std::end(entries));
    return order > 0 ? 1 : order < 0 ? -1 : 0;
}

int SettingMgr::CompareQuality(int index) const {
    const AppSettingData* const table = SettingDataMgr::Instance().GetAppSettingData();
    if (!table || index < 0 || index >= int(table->listQuality.size())) return -1;
    return CompareQuality(table->listQuality[index]);
}

// Returns the position of the first row that the options don't exceed, so the rows must ascend in
// the order of AppQuality. Options between Low and Mid count as Mid; options above the last row,
// or a missing table, give High.
AppQuality SettingMgr::GetCurrentQuality() const {
    if (const AppSettingData* const table = SettingDataMgr::Instance().GetAppSettingData())
        for (std::size_t i = 0; i < table->listQuality.size(); ++i)
            if (CompareQuality(table->listQuality[i]) != 1) return AppQuality(i);
    return AppQuality::High;
}

// Stricter than a current level of Low, since it includes the resolution.
bool SettingMgr::IsAlreadyLowestQuality() const {
    return !config_.FulHD && !config_.Outline.Value() && !config_.RealShadow.Value() &&
           !config_.HighCamera.Value() && config_.EffectQuality.Value() == EffectQuality::Low &&
           config_.ViewQuality.Value() == RoleQuality::Low && appConfig_.BonesPerVertex < 2;
}

// Options that the player has set lower than the new level stay as they are.
void SettingMgr::DegradeAppQuality() {
    // Must be set before ChangeQuality runs, or the handler would change the resolution too.
    BeDegraded = true;
    const auto lower = [this](auto&... options) {
        // Holds copies, as ChangeQuality overwrites the options.
        const std::tuple before(options.Value()...);
        // Steps down from the level that the options amount to, not from CurrentQuality. If
        // options raised singly put Normal above its row, it counts as High, and the step leads to
        // Normal again.
        ChangeQuality(AppQuality(std::max(int(GetCurrentQuality()) - 1, 0)));
        // The smaller value wins, and false is smaller than true, so an option that was off stays
        // off.
        std::apply([&](auto... was) { (options.SetValue(std::min(options.Value(), was)), ...); }, before);
    };
    lower(config_.Outline, config_.RealShadow, config_.DynamicFoliage, config_.HighCamera,
          config_.EffectQuality, config_.ViewQuality);
}

void SettingMgr::RestoreAppQuality() { appConfig_.CurrentQuality.SetValue(appConfig_.RecommendQuality); }

void SettingMgr::CheckNewApp() {
    if (!Ports::Device::IsNewVersion()) return;
    // Has to be read before Rate overwrites it.
    const int knownRank = PrefsDataManager::ReadInt(PrefsDefine::CheckQualityRecommendRank, notSet);
    const int rank = Rate(settingData_);
    appConfig_.RecommendQuality = AppQuality(rank);
    // A fall from 3 to 1 asks, a rise from 2 to 3 doesn't. The running level stays in both cases
    // until the player agrees.
    if (rank < knownRank)
        GameUI::Window::Confirm(
            "Content.SettingQualityRestore",
            {.title = "Title.DynamicQuality", .okCallback = bind<&SettingMgr::OnRestore>(this)});
    PrefsDataManager::Save();
}

void SettingMgr::OnRestore(bool ok) {
    if (ok) RestoreAppQuality();
}

bool SettingMgr::IsRGBABilinear(std::string graphicsDevice) {
    graphicsDevice = ToLower(graphicsDevice);
    const auto is = [&](const char* name) { return graphicsDevice.find(name) != std::string::npos; };
    // Adreno is tested first, so "NVIDIA Adreno" passes despite the other name in it. Names that
    // match nothing, such as "Mali-T880", count as smoothing.
    return is("adreno") || !(is("powervr") || is("sgx") || is("nvidia") || is("tegra"));
}
