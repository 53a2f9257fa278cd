/*
 * Holds the tapped hero, the filtered list and the local player for the hero panel, and defines
 * the rows that draw the list and the camps' bans. Rows and ban slots each keep their data in a
 * context whose callbacks subscribe and unsubscribe, so a row follows its hero until the context
 * changes. The panel's subscriptions have two lifetimes: the player's draft state is followed from
 * OnStart to OnEnd, the room's step only while the panel is shown.
 */
#pragma once
#include "base/context.h"
#include "core/panels/panel.h"
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/heroes/hero_types.h"
#include "lobby/select/draft/lobby_bp_data_manager.h"

namespace GameUI {
// The middle of LobbyBPPanel: the heroes that the player may ban or pick now. When it isn't the player's
// turn, buttons tell the teammates which hero the player would like to ban or pick.
class LobbyBPHeroListPanel final : public UIPanelBusinessBase {
public:
    class LobbyBPHeroListItem final : public PanelRow<LobbyBPHeroListPanel> {
    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        // The hero data belongs to the draft's pools and can outlive the row, so its notifier must
        // be freed of this row's listener.
        void OnDispose() override { hero_.SetContext(nullptr); }

    private:
        bool IsChosen() const { return hero_.Context() && hero_.Context()->HeroID == panel.hero_; }
        void OnSetItem(LobbyBPHeroItemData* hero);
        void OnRemoveItem(LobbyBPHeroItemData* hero);
        void OnItemState(LobbyBPDefine::BPHeroItemState state);

        Ctl<UIImage> heroIcon{this, "Image_HeroIcon"}, select{this, "Select"};
        Ctl<UIText> nameText{this, "Name", optional};
        TContext<LobbyBPHeroItemData> hero_{bind<&LobbyBPHeroListItem::OnSetItem>(this),
                                            bind<&LobbyBPHeroListItem::OnRemoveItem>(this)};
    };

private:
    using This = LobbyBPHeroListPanel;
    using PlayerStep = LobbyBPDefine::PlayerStep;
    // OnRadioGroup parses these keys as HeroOccupationType, so each has to match a name of that
    // enum.
    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup",
                                 keys("All", "Tank", "Soldier", "Assassin", "Magic", "Shooter", "Assist"),
                                 click<&This::OnRadioGroup>};
    Ctl<UIList> heroList{this, "HeroList", rows<LobbyBPHeroListItem>};
    Ctl<UIButton> confirmButton{this, "Button_Confirm", click<&This::OnBtnConfirm>},
        wantBanButton{this, "Button_WantBan", click<&This::OnBtnWantBan>},
        wantPickButton{this, "Button_WantPick", click<&This::OnBtnWantPick>};
    Ctl<UIText> confirmText{this, "Text_Btn"}, banClockText{this, "BanClock"},
        pickClockText{this, "PickClock"};

    // Hidden until RefreshButtons finds that it is the player's turn.
    void OnInit(UIPanel&) override { confirmButton->SetActive(false); }
    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    // A hidden panel keeps no tapped hero, so the next time it is shown the buttons start
    // disabled, unless a turn has set a wished hero meanwhile.
    void OnHide() override { SetHero(0); }

    void OnRadioGroup(UIRadio& role);
    void OnBtnConfirm();
    void OnBtnWantBan();
    void OnBtnWantPick();

    void RefreshHeroList();
    void OnSeats();
    void OnBPStep(LobbyBPDataInfo info);
    void OnPlayerState(PlayerStep step);
    void OnWantBanHero();
    void OnWantPickHero();
    void OnBanClock();
    void OnPickClock();

    void SetHero(int heroId);
    // `isGone` must be worked out for the hero that `wantedHero` holds before the call, because
    // the wish is reset inside. `ask` is a plain function pointer, so it takes static functions
    // but no capturing lambda.
    void ChooseWanted(TSimpleNotifier<int>& wantedHero, bool isGone, void (*ask)(int heroId));
    void RefreshButtons();
    static void RequestHero(int heroId);   // to ban or to pick, depending on the player's turn
    static void AskToPick(int heroId);
    bool HasHeroId(int heroId) const;

    // A filtered selection that shares its entries with the pool of one camp, so a change of state
    // reaches the rows without rebuilding it.
    LobbyBPDataManager::Pool heroes_;   // the heroes shown
    GameData::HeroOccupationType role_{};
    int hero_ = 0;   // the one the player has tapped; 0: none
    // Taken once in OnStart and null if there was no player then.
    Ref<Summoner> player_;
    Subscriptions whileStarted_;
};

// A slot for a hero that a camp bans. The left slots belong to the player's camp.
class LobbyBPBanHeroItem : public UIListItemBusiness {
protected:
    // Protected, so a slot is made through a derived row that fixes the side.
    explicit LobbyBPBanHeroItem(bool isLeft) : isLeft_(isLeft) {}

private:
    void OnRefresh() override;
    void OnDispose() override { ban_.SetContext(nullptr); }
    void OnSetItem(LobbyBPBanHeroItemData* ban);
    void OnRemoveItem() { watching_.Clear(); }
    void OnBanHero(int heroId);
    void OnConfirm();

    Ctl<UIImage> banIcon{this, "BanIcon"};
    Ctl<UIFxImage> effect{this, "UIEffect"};
    Ctl<UIComponent> action{this, "BPBanUA"};
    const bool isLeft_;
    Subscriptions watching_;
    // Its callbacks use watching_, which is declared earlier and so outlives it.
    TContext<LobbyBPBanHeroItemData> ban_{bind<&LobbyBPBanHeroItem::OnSetItem>(this),
                                          bind<&LobbyBPBanHeroItem::OnRemoveItem>(this)};
};

// Puts the side into the type, so that a row can be built without arguments.
template <bool isLeft> struct LobbyBPBanHeroRow final : LobbyBPBanHeroItem {
    LobbyBPBanHeroRow() : LobbyBPBanHeroItem(isLeft) {}
};
}   // namespace GameUI
