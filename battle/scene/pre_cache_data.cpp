/*
 * Collects what a battle must preload into one list per kind of actor or effect, plus plain lists
 * of resource paths. The map's loaders store candidates with raw priorities and measured counts,
 * LoadAllUser adds the players' skins and the counts they need, and LoadFinish follows links
 * between skins, gathers their resources and settles priorities, counts and costs. The order
 * matters because later steps read what earlier ones stored. Sorted then returns a list with the
 * highest priority first.
 */
#include "battle/scene/pre_cache_data.h"
#include "battle/world/terrain.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "platform/device/device.h"

FIELDS(EyePreCacheData, FIELD(listID))
FIELDS(EyePreCacheDataObject, FIELD(staticData))

namespace {
template <class T> void UniqueAdd(std::vector<T>& list, const T& item) {
    if (std::ranges::find(list, item) == list.end()) list.push_back(item);
}

template <class T> void UniqueAddRange(std::vector<T>& list, const std::vector<T>& items) {
    for (const T& item : items) UniqueAdd(list, item);
}

std::string LinkPath(PreCacheDataCollection::Id skin) { return Format(CharacterSkinResObj::path, skin); }

// Returns nothing if the skin has no link file. The walk over linked actors passes false because
// CalculateActorRes looks up the same skins later and reports missing ones then.
std::optional<CharacterSkinRes> Links(PreCacheDataCollection::Id skin, bool reportsMissing = true) {
    auto file = ResourcesMgr::Instance().GetRes<CharacterSkinResObj>(LinkPath(skin));
    if (file) return std::move(file->staticData);
    if (reportsMissing) GameLogging::Error("Can't preload linked actors: {0} is missing", LinkPath(skin));
    return std::nullopt;
}
}   // namespace

void PreCacheDataCollection::OnLoad() {
    constexpr int defaultLimits[] = {40, 10, 30, 8}, lowMemoryLimits[] = {8, 2, 6, 2};
    const bool hasLittleMemory = Device::Instance().LittleMemory();
    // The limits are in the order of Kind, so a normal device allows 40 instances of an actor but
    // 10 of an effect.
    for (int kind = 0; kind < KindCount; ++kind)
        lists_[kind] = {.limit = (hasLittleMemory ? lowMemoryLimits : defaultLimits)[kind]};
    constexpr Id importantEffect = 10800;
    lists_[FxActors].important.insert(importantEffect);
    allUserHeadID.clear();
    playerBankCount_ = 0;
}

void PreCacheDataCollection::CleanPreloadData() {
    // The limit is carried over because only OnLoad sets it; at 0, the clamp in GetCount would
    // have an upper bound below its lower bound of 1, which std::clamp doesn't allow.
    for (List& list : lists_) list = {.limit = list.limit};
    for (auto* const paths :
         {&m_allSkillData, &m_allSkillReactable, &m_allSound, &m_dicActorData, &m_behaviors})
        paths->clear();
    m_uniqActorIDs.clear();
    m_skillBuffData.clear();
    m_dicGos = {};
}

// ---- From the map

void PreCacheDataCollection::LoadMapData(const std::vector<PreCacheGOData>& objects) {
    for (const PreCacheGOData& object : objects) m_dicGos.try_emplace(object.Path, object.Count);
}

void PreCacheDataCollection::LoadPrecacheData(const PreCacheActorDataObj& data) {
    // Must stay in the order of Kind, which indexes it. If an id occurs twice, try_emplace keeps
    // the first entry. Priorities stay raw until SortResList.
    const std::vector<PreCacheActorData>* const from[] = {&data.Acotors, &data.FxActors, &data.AiActors,
                                                          &data.UiFxs};
    for (int kind = 0; kind < KindCount; ++kind)
        for (const PreCacheActorData& entry : *from[kind])
            lists_[kind].all.try_emplace(entry.Id, LoadActorInfo{entry.Id, 0, entry.Priority});
}

void PreCacheDataCollection::LoadStatisticsData(const StatisticsDataObj& data) {
    const std::vector<Long_Int>* const from[] = {&data.statiActors, &data.statiFXActors, &data.statiAiActors,
                                                 &data.statiUIFxs};
    for (int kind = 0; kind < KindCount; ++kind)
        for (const Long_Int& count : *from[kind])
            lists_[kind].measuredCounts.try_emplace(count.key, count.value);
}

void PreCacheDataCollection::LoadSkillBuffData(const std::vector<int>& states) {
    UniqueAddRange(m_skillBuffData, states);
}

// ---- From the players

void PreCacheDataCollection::LoadAllUser() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    const int hero = player ? player->UserInfo.Hero : 0;
    if (hero > 0) {
        // Must equal the id that AddUserInfo builds for this player, because CalculateActorRes
        // compares the two to choose sounds: hero 105 with skin 3 is 10503.
        m_playerActorSkinId = DefaultSkin(hero) + player->UserInfo.RelativeSkin();
        m_playerTalentSkillId = player->UserInfo.TalentSkill;
    }
    // The two lower bytes of a priority are for the two teams.
    if (player && player->Camp == MobaRoom::Camp::CampB) {
        campFlag_ = 0x00FF;
        campPos_ = 0;
    }
    if (player && player->Camp == MobaRoom::Camp::CampA) {
        campFlag_ = 0xFF00;
        campPos_ = 4;
    }
    const AllUserInfo& all = UserInfoManager::Instance().AllUser;
    for (const auto* const camp : {&all.CampA, &all.CampB})
        for (const AllUserInfo::UserInfo& user : *camp) {
            AddUserInfo(user);
            playerBankCount_ += player && user.idHero == hero;
        }

    // Actors that occur several times need more of their linked resources.
    std::map<Id, int> linked;
    for (const auto& [skin, count] : lists_[Actors].neededCounts) {
        const auto links = Links(skin);
        if (!links) continue;
        // If two actors share a skin whose effect was measured at 3, the effect needs 2 * 3 = 6;
        // an unmeasured one needs 2. A skin used once stores no count, so GetCount can fall back
        // to the measured one, but its links still become important.
        const auto need = [&, n = count](Kind kind, const std::vector<Id>& ids, std::map<Id, int>& counts) {
            for (const Id id : ids) {
                const auto measured = lists_[kind].measuredCounts.find(id);
                if (n > 1)
                    counts[id] = (measured == lists_[kind].measuredCounts.end() ? 1 : measured->second) * n;
                lists_[kind].important.insert(id);
            }
        };
        need(FxActors, links->lstFxActorSkin, lists_[FxActors].neededCounts);
        need(AiActors, links->lstAiActorSkin, lists_[AiActors].neededCounts);
        // Collected apart because the loop runs over the actors' own neededCounts: keys inserted
        // there could be visited by the same loop and have their links multiplied too.
        need(Actors, links->lstLinkActorSkin, linked);
    }
    for (const auto& [skin, count] : linked) lists_[Actors].neededCounts[skin] = count;
}

void PreCacheDataCollection::AddUserInfo(const AllUserInfo::UserInfo& player) {
    if (player.idHero == 0) return GameLogging::Error("A player has no hero; none is preloaded for them");
    allUserHeadID.push_back(player.idHero);
    AddActorSkin(DefaultSkin(Id(player.idHero)) + SkinNumber(std::max(player.idSkin, 0)));
    if (player.idPet > 0) AddActorSkin(DefaultSkin(Id(player.idPet)));
    const EyePreCacheData* const ward =
        player.EyeSkin >= 1 ? EyePreCacheDataMgr::Instance().Need(player.EyeSkin) : nullptr;
    if (ward)
        for (const int id : ward->listID) AddActorSkin(id);
}

void PreCacheDataCollection::AddActorSkin(Id id) {
    constexpr int first = 0xFFFF;
    // 0xFFFF fills the bytes of both teams, so it ranks high for either. The assignment also
    // replaces an entry from the map's file. Each call is counted, so two players with the same
    // skin need 2.
    lists_[Actors].all[id] = {id, 0, first};
    ++lists_[Actors].neededCounts[id];
}

// ---- Linked resources

void PreCacheDataCollection::LoadFinish() {
    // Linked skins must join the actor list before it is copied below, and SortResList must come
    // last because CalculateActorRes still adds effects and AI actors.
    AnalyseActorList();
    constexpr Id common = 100000;   // needed by all battles
    std::vector<Id> skins;
    for (const auto& [id, info] : lists_[Actors].all) skins.push_back(id);
    skins.push_back(common);
    for (const Id id : skins) CalculateActorRes(id);
    SortResList();
}

void PreCacheDataCollection::AnalyseActorList() {
    auto& all = lists_[Actors].all;
    for (const auto& [id, info] : all) UniqueAdd(m_uniqActorIDs, id);
    std::vector<Id> links;
    for (const Id id : m_uniqActorIDs) AppendLinkActor(id, links);
    // The list grows while it is walked, so links of links are found too. UniqueAdd makes the walk
    // end: starting from A, if A and B link to each other, the list becomes B, A and stops
    // growing.
    for (std::size_t i = 0; i < links.size(); ++i)
        AppendLinkActor(links[i], links);   // links can be circular
    for (const Id id : links) {
        UniqueAdd(m_uniqActorIDs, id);
        all[id] = {id, 0, 0};
    }
}

// Adds the actors that this one directly brings into the battle.
void PreCacheDataCollection::AppendLinkActor(Id id, std::vector<Id>& links) {
    if (const auto found = Links(id, false)) UniqueAddRange(links, found->lstLinkActorSkin);
}

void PreCacheDataCollection::CalculateActorRes(Id id) {
    const auto links = Links(id);
    if (!links) return;
    UniqueAddRange(m_allSkillData, links->lstSkillPath);
    UniqueAddRange(m_allSkillReactable, links->lstSkillReactable);
    const bool isReferee = SummonerMgr::Instance().IsReferee(), isOwn = id == m_playerActorSkinId;
    // The player's own skin gets only its self bank, unless another player has the same hero and
    // playerBankCount_ exceeds 1. Other skins get only the other bank, and a referee loads both.
    if (isReferee || isOwn) UniqueAddRange(m_allSound, links->lstBankSelf);
    if (isReferee || !isOwn || playerBankCount_ > 1) UniqueAddRange(m_allSound, links->lstBankOther);
    UniqueAdd(m_dicActorData, links->CharactorDataPath);
    UniqueAddRange(m_behaviors, links->lstBehavior);
    for (const Id ai : links->lstAiActorSkin) lists_[AiActors].all.try_emplace(ai, LoadActorInfo{ai});
    for (const Id fx : links->lstFxActorSkin) lists_[FxActors].all.try_emplace(fx, LoadActorInfo{fx});
}

static int CostTime(PreCacheDataCollection::Kind kind, PreCacheDataCollection::Id id, int count) {
    const PrefabProfilerDataMgr& costs = PrefabProfilerDataMgr::Instance();
    switch (kind) {
    case PreCacheDataCollection::Actors: return costs.GetActorCostTime(id, count);
    case PreCacheDataCollection::FxActors: return costs.GetFxCostTime(id, count);
    case PreCacheDataCollection::AiActors: return costs.GetAiCostTime(id, count);
    default: return costs.GetUiFxCostTime(id, count);
    }
}

void PreCacheDataCollection::SortResList() {
    constexpr int maxPriority = 255;
    for (int kind = 0; kind < KindCount; ++kind)
        for (auto& [id, info] : lists_[kind].all) {
            // Important ids get 255 whatever the map's file says. For camp B, a raw 0x3205 becomes
            // 5. The result overwrites the raw value, so a second run would mask a value that is
            // already decoded.
            info.Priority =
                lists_[kind].important.contains(id) ? maxPriority : (info.Priority & campFlag_) >> campPos_;
            info.Count = GetCount(Kind(kind), id);
            info.Important = 0xFFFF;
            info.CostTime = CostTime(Kind(kind), id, info.Count);
        }
}

int PreCacheDataCollection::GetCount(Kind kind, Id id) const {
    const List& list = lists_[kind];
    // Counts for the current players win over measured ones, even if lower. With little memory, 6
    // instances of an effect are cut to 2, while a stored 0 is raised to 1.
    for (const auto* const counts : {&list.neededCounts, &list.measuredCounts})
        if (const auto count = counts->find(id); count != counts->end())
            return std::clamp(count->second, 1, list.limit);
    return 1;
}

std::vector<PreCacheDataCollection::LoadActorInfo> PreCacheDataCollection::Sorted(Kind kind) const {
    std::vector<LoadActorInfo> sorted;
    for (const auto& [id, info] : lists_[kind].all) sorted.push_back(info);
    // The sort is stable, so entries of equal priority keep their order in the list.
    std::ranges::stable_sort(sorted, std::greater(), &LoadActorInfo::Priority);
    return sorted;
}
