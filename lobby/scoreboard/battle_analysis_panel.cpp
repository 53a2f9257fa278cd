/*
 * Shows one statistic of a finished battle for both teams as bars, or as a trend line when the
 * model has trend data. A click in the type list writes the model's analysesType, whose listener
 * picks the view and then calls Refresh. Refresh labels the scale and fills the two player lists
 * and the type list. The labels and the player rows both take the end of the scale from
 * GetMaxValue, so bars and labels agree as long as neither computes its own.
 */
#include "lobby/scoreboard/battle_analysis_panel.h"
#include "base/fatal_define.h"
#include "core/app/global_define.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_mgr.h"

using namespace GameUI;
using enum AnalysesType;

namespace {
// Inside the row classes, Entry(...) is their inherited method that looks up the row's element,
// not this type.
struct Entry {
    AnalysesType type;
    // The end of the scale is rounded up to a multiple of this. For BATTLE_LEVEL it is the end
    // itself.
    int space;
    const char *image, *name;
};

constexpr Entry entries[] = {{MONEY_TREND, 100, "money", "moneyTrend"},
                             {EXP_TREND, 100, "money", "expTrend"},
                             {EVAL, 5, "eval", "eval"},
                             {KDA, 5, "KDA", "KDA"},
                             {OFFERED_RATE, 100, "offeredRate", "offeredRate"},
                             {DAMAGE, 100, "damage", "damage"},
                             {BEHURT, 100, "beHurt", "beHurt"},
                             {DAMAGE_HERO, 100, "damageHero", "damageHero"},
                             {KILL, 5, "kill", "kill"},
                             {DEAD, 5, "dead", "dead"},
                             {ASSIST, 5, "assists", "assists"},
                             {SERIAL_KILL, 5, "seiaKill", "seiaKill"},
                             {ONCE_KILL, 5, "onceKill", "onceKill"},
                             {MONEY, 100, "money", "money"},
                             {DESTROY_BUILD, 5, "destroyBuild", "destroyBuild"},
                             {KILL_MONSTER, 5, "killMonster", "killMonster"},
                             {BATTLE_LEVEL, 18, "battleLevel", "battleLevel"}};

// Null for a type without an entry, so that each caller can choose its own fallback.
const Entry* Find(AnalysesType type) {
    const auto found = std::ranges::find(entries, type, &Entry::type);
    return found == std::end(entries) ? nullptr : found;
}
}   // namespace

// The fallback of 100 keeps the divisor in GetMaxValue from being zero.
int AnalysesHelper::GetSpace(AnalysesType type) {
    const Entry* const entry = Find(type);
    return entry ? entry->space : 100;
}

std::string AnalysesHelper::GetImage(AnalysesType type) {
    const Entry* const entry = Find(type);
    return entry ? Format("Analys_{0}", entry->image) : "";
}

// KDA gives "Analys.KDA", which TypeRow passes to LocalText. The image uses an underscore instead:
// "Analys_KDA".
std::string AnalysesHelper::GetName(AnalysesType type) {
    const Entry* const entry = Find(type);
    return entry ? Format("Analys.{0}", entry->name) : "";
}

// ---- The panel

void LobbyBattleAnalysPanelNew::OnInit(UIPanel& panel) {
    navigation_ = UINavigation::AddTo(panel, "Title.BattleAnalsy", bind<&This::OnBackBattleResult>(this));
}

void LobbyBattleAnalysPanelNew::OnDeinit() { trend_->Dispose(); }

void LobbyBattleAnalysPanelNew::OnShow() {
    // Clears only the EMoneyBtn bit, so outside the lobby the bar keeps the rest of the normal
    // style.
    constexpr int lobbyStyle = UINavigationStyle::NormalStyle,
                  battleStyle = lobbyStyle & ~UINavigationStyle::EMoneyBtn;
    if (navigation_)
        navigation_->SetStyle(Core()->SceneType() == SceneType::Lobby ? lobbyStyle : battleStyle);
    Model().analysesType.AddListener(whileShown.bind<&This::OnAnalysesType>(this));
    Model().Refresh.AddListener(whileShown.bind<&This::Refresh>(this));
}

void LobbyBattleAnalysPanelNew::OnAnalysesType(AnalysesType type) {
    const SituationAnalyticalData* const trend = Model().GetSituationAnalyticalData();
    analysesGraphicView->SetActive(!trend);
    analysesBgView->SetActive(!trend);
    drawLineView->SetActive(trend != nullptr);
    if (trend)
        trend_->Refresh(type, *trend);
    else
        trend_->Clear();
    // Needed with a trend, too: it redraws the type list, which moves the highlight to the new
    // choice.
    Refresh();
}

void LobbyBattleAnalysPanelNew::OnBackBattleResult() {
    // The scene type and the core are read into locals first, so nothing after Hide depends on
    // this panel.
    const bool returnsToResults = Core()->SceneType() == SceneType::BattleResult;
    CoreUtil* const core = Core();
    core->UI().Hide("LobbyBattleAnalysPanelNew");
    if (returnsToResults) core->UI().Show("BattleDetailsPanel");
}

float LobbyBattleAnalysPanelNew::GetMaxValue() {
    const AnalysesType type = Model().analysesType.Value();
    const float space = float(AnalysesHelper::GetSpace(type));
    if (type == BATTLE_LEVEL) return space;
    const float maxValue = std::max(Model().GetMaxBy(0), Model().GetMaxBy(1));
    // Rounds up to the next multiple of space, even from an exact one, to leave room above the
    // longest bar: with a space of 100, 12345 gives 12400 and 12400 gives 12500. A highest value
    // of 0 still gives one whole space.
    return maxValue < 0 ? 0 : (std::floor(maxValue / space) + 1) * space;
}

void LobbyBattleAnalysPanelNew::Refresh() {
    const AnalysesType type = Model().analysesType.Value();
    // Levels get six labels, 3 to 18. Other types get five: a scale to 12400 is labelled in steps
    // of 2480. Their spaces, 5 and 100, divide by five without a remainder.
    const int steps = type == BATTLE_LEVEL ? 6 : 5, step = int(GetMaxValue()) / steps;
    for (int i = 1; const auto& label : labels) {
        label->SetActive(i <= steps);
        // Spreads the labels evenly, with the last visible one at the far end of the background.
        // With five steps the sixth label is hidden.
        label->UiRect().SetPositionUi(
            {analysesBgView->rectTransform().Area().w * float(i) / float(steps), 0});
        // This also advances i, so every other use of i in the loop has to come before it.
        label->SetText(std::to_string(i++ * step) + (type == OFFERED_RATE ? "%" : ""));
    }
    layoutTeam5->SetActive(steps == int(labels.size()));
    layoutEnemy5->SetActive(steps == int(labels.size()));
    allyList->Show(Model().AllyRecordlst);
    rivalList->Show(Model().RivalRecordlst);
    typeList->Show(Model().typesList);
}

void LobbyBattleAnalysPanelNew::TypeRow::OnRefresh() {
    const auto type = Entry(Model().typesList);
    if (!type) return GameLogging::Error("There is no statistic at index {0} to compare", Index());
    image2->SetActive(*type == Model().analysesType.Value());
    analysImage->SetSprite(
        Format("Assets/EditorResources/StaticImage/BattleAnalys/{0}.png", AnalysesHelper::GetImage(*type)));
    analysText->SetText(LocalText(AnalysesHelper::GetName(*type)));
}

void LobbyBattleAnalysPanelNew::TypeRow::OnClick() {
    // Setting the value is enough: OnAnalysesType listens to it and redraws the panel.
    if (const auto type = Entry(Model().typesList)) Model().analysesType.SetValue(*type);
}

// ---- A player

void LobbyBattleAnalysPanelNew::HeroRow::OnRefresh() {
    // Both lists use this class, so the row learns its side from the list that holds it.
    const bool isAlly = Item()->Context() == panel.allyList.get();
    const BattleRows& rows = isAlly ? Model().AllyRecordlst : Model().RivalRecordlst;
    const auto player = Entry(rows);
    mainPanel->SetActive(bool(player));
    if (!player)
        return GameLogging::Fatal(FatalDefine::LobbyBattleAnalysHeroIndexError,
                                  "There is no player at index {0} of {1}", Index(), rows.size());
    nameBar->SetPlayer(*player);
    if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(player->heroId))
        heroImage->SetSprite(hero->squareHeadPath);

    const bool isOwn = player->uid == SummonerMgr::Instance().PlayerUid;
    selfBg->SetActive(isOwn);
    // The player's own row is tested first, because it may also be in the ally list.
    const auto& bar = isOwn ? self : isAlly ? team : enemy;
    const auto& text = isOwn ? selfText : isAlly ? teamText : enemyText;
    // bar refers to one of these three members, so comparing addresses finds the one to keep
    // visible.
    for (const auto* const other : {&self, &team, &enemy}) (*other)->SetActive(other == &bar);
    for (const auto* const other : {&selfText, &teamText, &enemyText}) (*other)->SetActive(other == &text);

    const AnalysesType type = Model().analysesType.Value();
    // The share is of the player's camp, not of the battle: 3000 of a total of 12000 is 0.25. A
    // total of 0 is replaced by 1 to avoid dividing by zero.
    const float value = AnalysesModel::ValueOf(*player, type), total = Model().GetTotalBy(player->camp),
                share = value / (total == 0 ? 1 : total), campMax = Model().GetMaxBy(player->camp);
    const float scale = GetMaxValue();
    // Rates fill the bar by their share. Others are measured against the scale: 6200 on a scale to
    // 12400 fills half.
    const float size = type == OFFERED_RATE ? share : scale > 0 ? value / scale : 0;
    // The lower limit leaves a sliver of the bar visible even for 0.
    bar->SetFillAmount(std::clamp(size, 0.01f, 1.f));
    constexpr Color white{1, 1, 1, 1}, yellow = GlobalDefine::ColorYellow;
    // Marks the best of the camp, with ties all in yellow. If the camp's best is 0, nobody is
    // marked.
    text->SetColor(campMax != 0 && value >= campMax ? yellow : white);
    switch (type) {
    case EVAL:
    case KDA: return text->SetText(Format("{0:F1}", value));
    case OFFERED_RATE: return text->SetText(Format("{0:F1}%", share * 100));
    case DAMAGE:
    case BEHURT:
    // For example, "3000(25.0%)".
    case DAMAGE_HERO: return text->SetText(Format("{0}({1:F1}%)", std::int64_t(value), share * 100));
    // Shown as 5 at most, while the bar above still uses the full value.
    case ONCE_KILL: return text->SetText(std::to_string(std::min(int(value), 5)));
    default: return text->SetText(std::to_string(std::int64_t(value)));
    }
}
