#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/players/summoner.h"

// While a battle loads: a card for each player, with how far he is. The player's own side stands above.
class BattleLoadingPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    struct LoadingItemInfo : Object {
        Ref<Summoner> summoner;
        int displayRate = 0;   // never falls
    };
    class LoadingListItemBusiness final : public GameUI::UIListItemBusiness {
        Ctl<GameUI::UIText> txtUserName{this, "txtUserName"}, txtHeroName{this, "txtHeroName"},
            txtProgress{this, "txtProgress"};
        Ctl<GameUI::UIComponent> imgPlayerFrame{this, "imgPlayerFrame"};   // of the player's own card

    public:
        explicit LoadingListItemBusiness(BattleLoadingPanel& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnUpdate(float elapse) override;

    private:
        LoadingItemInfo* Info() const;
        BattleLoadingPanel& panel_;
        int rate_ = 0;   // of his seat, as it was read last
    };
    Ctl<GameUI::UIList> upList{this, "ContentUp", GameUI::rows<LoadingListItemBusiness>};
    Ctl<GameUI::UIList> downList{this, "ContentDown", GameUI::rows<LoadingListItemBusiness>};
    Ctl<GameUI::UIComponent> middleArea{this, "MiddleArea"};   // between the two
    Ctl<GameUI::UIText> tipText{this, "TextTips"};

    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override { SetContent(); }
    void OnUpdate() override;
    void SetContent();

    std::vector<Ref<LoadingItemInfo>> up_, down_;
    Ref<LoadingItemInfo> followed_;   // the player's own
    Subscriptions whileStarted_;
};

// The same for lessons: a bar and a hint.
class BattleLoadingNewPlayer1V1Panel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIImage> imgProcess{this, "imgProcess"};
    GameUI::Ctl<GameUI::UIText> txtProcess{this, "txtProcess"};
    void OnShow() override;
    void OnUpdate() override;
};
