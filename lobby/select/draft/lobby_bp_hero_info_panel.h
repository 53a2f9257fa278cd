/*
 * Keeps the state behind the skin list: the player being shown, the ids of that player's hero's
 * skins, and the delegate that acts on a choice. The player sits in a context whose callbacks add
 * and remove the subscriptions, so showing, hiding and a referee's change of player all come down
 * to setting that context. The scroll view's items refer back to the panel for the viewer and the
 * delegate.
 */
#pragma once
#include "base/context.h"
#include "base/interface_notifier_kinds.h"
#include "core/panels/panel.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_3d_scroll_view.h"
#include "lobby/players/summoner.h"
#include "lobby/select/select_skin_delegate.h"

struct SkinItemData;

namespace GameUI {
// The middle of LobbyBPPanel once a player has a hero: the hero's skins. The player puts one on for the
// battle, or buys it; a spectator sees which skins the watched player owns.
class LobbyBPHeroInfoPanel final : public UIPanelBusinessBase, public ISummonerViewHandler {
public:
    // An item holds a plain reference to its panel, so it must not outlive it.
    class LobbyBPHeroInfoSkinIndex final : public UI3DItemBusiness {
    public:
        explicit LobbyBPHeroInfoSkinIndex(LobbyBPHeroInfoPanel& panel) : panel_(panel) {}
        void OnInit() override;
        void OnRefresh(Object* parameter) override;

    private:
        void ShowName(const SkinItemData& skin, bool isDefaultSkin);
        void OnClickPutOnSkin();
        void OnClickBuySkin();

        Ctl<UIRawImage> skinImage{this, "SkinImage"};
        Ctl<UIText> skinNameText{this, "SkinNameText"}, classicsHeadText{this, "HeadText"},
            classicsNameText{this, "NameText"}, tipText{this, "TipText"};
        Ctl<UIComponent> classicsName{this, "ClassicsName"}, tagContent{this, "TagContent"};
        Ctl<UIButton> putOnButton{this, "PutOnButton", click<&LobbyBPHeroInfoSkinIndex::OnClickPutOnSkin>},
            buyButton{this, "Button_Buy", click<&LobbyBPHeroInfoSkinIndex::OnClickBuySkin>};
        Ctl<UIImage> tagImage{this, "TagImg"};
        LobbyBPHeroInfoPanel& panel_;
        // Set by OnRefresh and used by both buttons, so a click acts on the skin that was last
        // refreshed into this item.
        int skinId_ = 0;
    };

private:
    // Derives from Object so that it can travel as the scroll view's parameter; the items get it
    // back with a dynamic_cast.
    struct Skins : Object {
        std::vector<int> ids;
    };

    struct Choice final : BattleRoomSelectSkinDelegate_Common {   // puts skins on, or offers them for sale
        int FaultCode() const override { return 3047; }
    };

    using This = LobbyBPHeroInfoPanel;
    Ctl<UI3DScrollView> skinScrollView{this, "SkinView"};

    void OnInit(UIPanel&) override;
    // Clears the viewer even if OnHide hasn't run, so that no subscription is left pointing to the
    // panel.
    void OnDeinit() override { viewer_.SetContext(nullptr); }
    void OnShow() override;
    void OnHide() override { viewer_.SetContext(nullptr); }

    const Ref<Summoner>& Viewer() const { return viewer_.Context(); }
    void OnSetViewer(Summoner* viewer);
    void OnRemoveViewer() { watching_.Clear(); }
    void OnRefereeSelectWatcher(Summoner& player) { viewer_.SetContext(&player); }
    void OnRefreshSummonerView(Summoner*) override { skinScrollView->Refresh(); }
    void OnHeroID(int heroId);
    void OnHeroSkinID(int skinId);
    // Redraws the existing items only. When the hero changes, RefreshSkins has to replace the ids
    // as well.
    void Refresh() { skinScrollView->Refresh(); }
    void RefreshSkins();

    Ref<Skins> skins_ = make<Skins>();   // of the shown player's hero
    const Ref<Choice> choice_ = make<Choice>();
    Subscriptions watching_;
    // Declared after watching_, which its callbacks use, and therefore destroyed before it.
    TContext<Summoner> viewer_{bind<&This::OnSetViewer>(this), bind<&This::OnRemoveViewer>(this)};
};
}   // namespace GameUI
