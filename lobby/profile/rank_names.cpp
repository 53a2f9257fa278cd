/*
 * Turns a ladder level into the name and picture to show, and reads the ladder's rules from texts.
 * Lookups by level go through GetData, where null means there is no such level; the status flag
 * then decides between the level's own name or icon and a substitute. The count and the rules are
 * loaded on first use and kept until OnUnload. The variants without a flag parameter use the local
 * player's.
 */
#include "lobby/profile/rank_names.h"
#include "core/app/user_info_manager.h"
#include "engine/text/localization.h"
#include <charconv>

struct UserRankNameIconDataCountObject {
    int count = 0;
    HAS_FIELDS;
};

struct UserRankConfigObject {
    RankConfig rankConfig;
    HAS_FIELDS;
};

FIELDS(RankNameIconData, FIELD(id), FIELD(iconPath), FIELD(signPath), FIELD(smallSignPath), FIELD(borderPath),
       FIELD(cushionScore), FIELD(minScore), FIELD(maxScore), FIELD(title), FIELD(content), FIELD(rankName),
       FIELD(battleEndEffectId))
FIELDS(UserRankNameIconDataObject, FIELD(staticData))
FIELDS(UserRankNameIconDataCountObject, FIELD(count))
FIELDS(RankConfig, FIELD(lstParams))
FIELDS(UserRankConfigObject, FIELD(rankConfig))

std::string RankNameIconData::RankName() const { return LocalTextOr(rankName); }
std::string RankNameIconData::Title() const { return LocalTextOr(title); }
std::string RankNameIconData::Content() const { return LocalTextOr(content); }

namespace {
// Accepts a number only if it fills the whole text apart from blanks around it. " 12 " has begin 1
// and end 3 and gives 12; "12a" leaves rest before end and gives 0. In a blank text
// find_last_not_of returns npos and adding 1 wraps to 0, so begin must be tested before the range
// is used.
template <class Number> Number Parse(const std::string& text) {
    const auto begin = text.find_first_not_of(" \t"), end = text.find_last_not_of(" \t") + 1;
    Number number{};
    if (begin == text.npos) return number;
    const auto [rest, error] = std::from_chars(text.data() + begin, text.data() + end, number);
    return error == std::errc() && rest == text.data() + end ? number : Number{};
}

int OwnStatusFlag() { return UserInfoManager::Instance().LadderStatusFlag.Value(); }
}   // namespace

std::string RankConfig::GetStringParam(ERankConfigType type) const {
    // The cast to size_t makes a negative type huge, so one comparison rejects both ends of the
    // range.
    return std::size_t(type) < lstParams.size() ? lstParams[std::size_t(type)] : "";
}

int RankConfig::GetIntParam(ERankConfigType type) const { return Parse<int>(GetStringParam(type)); }
float RankConfig::GetFloatParam(ERankConfigType type) const { return Parse<float>(GetStringParam(type)); }

int UserRankNameIconDataMgr::GetRankNameCount() {
    // 0 means not loaded yet, so a failed load is tried again at the next call.
    if (count_ == 0)
        if (const auto file = ResourcesMgr::Instance().GetRes<UserRankNameIconDataCountObject>(
                "Assets/EditorResources/configs/Item/RankNameIcon/CountObject"))
            count_ = file->count;
    return count_;
}

const RankConfig* UserRankNameIconDataMgr::GetRankConfig() {
    constexpr const char* configPath = "Assets/EditorResources/configs/Item/RankData/RankConfig.asset";
    if (!config_) {
        if (const auto file = ResourcesMgr::Instance().GetRes<UserRankConfigObject>(configPath))
            config_ = file->rankConfig;
        else
            GameLogging::Warn("The rank rule table is missing: {0}", configPath);
    }
    // The pointer leads into config_ and is dead once OnUnload resets it.
    return config_ ? &*config_ : nullptr;
}

std::string UserRankNameIconDataMgr::GetRankName(int level) { return GetRankName(level, OwnStatusFlag()); }

std::string UserRankNameIconDataMgr::GetRankName(int level, int ladderStatusFlag) {
    const RankNameIconData* const rank = GetData(level);
    if (!rank) return LocalText("Ladder.NoOpen");
    // The flag's lowest bit alone counts: 3 shows the name, 2 shows the text for inactive players.
    return GetStatusFlag(ladderStatusFlag) ? rank->RankName() : LocalText("Ladder.NoActive");
}

std::string UserRankNameIconDataMgr::GetRankNameForDesc(int level) {
    const RankNameIconData* const rank = GetData(level);
    return rank ? rank->RankName() : LocalText("Ladder.NoOpen");
}

std::string UserRankNameIconDataMgr::GetRankNameForLegion(int level) {
    const RankNameIconData* const rank = GetData(level);
    return rank ? rank->RankName() : LocalText("Legion.ReqLadderLv.NoReq");
}

std::string UserRankNameIconDataMgr::GetRankIconPath(int level) {
    return GetRankIconPath(level, OwnStatusFlag());
}

std::string UserRankNameIconDataMgr::GetRankIconPath(int level, int ladderStatusFlag) {
    const RankNameIconData* const rank = GetData(level);
    if (!rank) return "";
    return GetStatusFlag(ladderStatusFlag) ? rank->iconPath
                                           : "Assets/EditorResources/StaticImage/UI/weijihuo.png";
}

std::string UserRankNameIconDataMgr::GetRankIconPathForDesc(int level) {
    const RankNameIconData* const rank = GetData(level);
    return rank ? rank->iconPath : "";
}

void UserRankNameIconDataMgr::OnUnload() {
    RowFilesMgr::OnUnload();
    // Both caches go with the rows, so the next call reads the files again.
    config_.reset();
    count_ = 0;
}
