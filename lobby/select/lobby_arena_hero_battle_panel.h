#pragma once
#include "core/panels/panel.h"
#include "lobby/select/arena_info_delegate.h"

struct BattleStatisticsData;

namespace GameUI {
// In the ladder, a tap on a teammate's hero shows beside his seat how the player himself does with that hero,
// and a button that tells the others: to ask for the hero, or to say why he took him.
class LobbyArenaHeroBattlePanel final : public UIPanelBusinessBase {
    struct UIHeroBattle : Object, ControlOwner {
        Ctl<UIComponent> comView{this, "comView"};
        Ctl<UIText> winRateText{this, "Rate"}, battleTimesText{this, "Times"}, sendBtnText{this, "Text"};
        Ctl<UIButton> sendBtn{this, "SendBtn", click<&UIHeroBattle::OnSend>};

        explicit UIHeroBattle(UIContainer& at) { BindControls(at); }
        void Show(int heroId, bool isSelf);
        void OnSend();
        int heroId = 0, winRate = 0, battleTimes = 0;
        bool isSelf = false;
    };

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnShowHeroBattle(const ArenaHeroRateAndTimes& asked);
    void OnHideHeroBattle(const EventArg& slot);   // none: all
    void HideAll() { OnHideHeroBattle({}); }
    void OnRefreshSelectedChange();
    void OnStatisticsDataUpdate(const Ref<BattleStatisticsData>& told);

    static constexpr int perCamp = 5;
    std::vector<Ref<UIHeroBattle>> heroBattles_;   // beside each seat of a side
    // The one that was opened last: its place, and whose hero it shows.
    int seat_ = -1, heroId_ = -1;
    std::string summonerId_;
};
}   // namespace GameUI
