#pragma once
#include "core/panels/panel.h"
#include "lobby/select/arena_info_delegate.h"

struct BattleStatisticsData;

namespace GameUI {
// In the ladder, a tap on a teammate's hero shows, beside the teammate's seat, the player's own record with
// that hero and a button that posts it: to ask for the hero, or to explain the player's own choice.
class LobbyArenaHeroBattlePanel final : public UIPanelBusinessBase {
    using This = LobbyArenaHeroBattlePanel;

    struct UIHeroBattle : Object, ControlOwner {
        Ctl<UIComponent> view{this, "comView"};
        Ctl<UIText> winRateText{this, "Rate"}, battleTimesText{this, "Times"}, sendButtonText{this, "Text"};
        Ctl<UIButton> sendButton{this, "SendBtn", click<&UIHeroBattle::OnSend>};

        explicit UIHeroBattle(UIContainer& container) { BindControls(container); }
        void Show(int heroId, bool isSelf);
        void OnSend();
        int heroId = 0, winRate = 0, battleTimes = 0;
        bool isSelf = false;
    };

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnShowHeroBattle(const ArenaHeroRateAndTimes& record);
    void OnHideHeroBattle(const EventArg& slot);   // all if there is no argument
    void HideAll() { OnHideHeroBattle({}); }
    void OnRefreshSelectedChange();
    void OnStatisticsDataUpdate(const Ref<BattleStatisticsData>& statistics);

    std::vector<Ref<UIHeroBattle>> heroBattles_;   // beside each seat of a side
    // The record opened last: its seat, its hero, and the player who has that hero.
    int seat_ = -1, heroId_ = -1;
    std::string summonerId_;
};
}   // namespace GameUI
