#pragma once
#include "core/panels/windows/ui_tips.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/lottery/gold_store.h"
#include "lobby/main/lobby_main_part.h"
#include "lobby/windows/window_get_item_panel.h"

namespace GameUI {
// One of the store's two lotteries on the screen: a light runs around the ring and stops at the prizes won,
// which appear one by one in a strip below.
class GoldStoreLottery final : public LobbyMainPart {
public:
    struct Kind;   // which lottery, and the names of its controls
    static const Kind Poison, Trainee;
    GoldStoreLottery(const UIPanelBusinessBase& screen, const Kind& kind);

    void OnStart() override;
    void OnShow() override;
    void ShowPage(bool isShown);
    void ShowCells();      // and the prices
    void Refresh();        // updates the buttons for drawing
    void SkipToPrizes();   // if the light is running
    GoldStoreRing& Ring() const;
    const std::vector<GetItemData>& Rewards() const { return items_; }   // in the strip

private:
    using This = GoldStoreLottery;

    struct CellRow final : UIListItemBusiness {   // one place of the ring
        explicit CellRow(This& lottery) : lottery(lottery) {}
        void OnRefresh() override;
        void ShowEffect(int effect, const Vector2& size);
        This& lottery;
        Ctl<UIFxImage> itemEffect{this, "IconFx"};
        Ctl<UIImage> itemImage{this, "IconImage"}, bgImage{this, "BgImag"}, haveImage{this, "HavaImg"},
            bgBoxAwards{this, "BgBoxAwards"}, bgAwardsImage{this, "BgImagAwards"};
        Ctl<UIText> nameText{this, "NameText"}, numberText{this, "NuberText"};
        Ctl<UIComponent> bgBox{this, "BgBox"};
        Ctl<UITipItem> tipsComponent{this, "TipsComponet"};
    };

    struct WonRow final : GetItemBusiness {   // one prize in the strip
        explicit WonRow(This& lottery) : GetItemBusiness(lottery), lottery(lottery) {}
        void OnRefresh() override;
        This& lottery;
        Ctl<UIComponent> content{this, "Content"};
    };

    template <int Button> void OnDraw() { Draw(Button); }
    void Draw(int button);
    bool MayDraw(int button) const;
    std::optional<int> DrawsLeft() const;   // empty if unlimited
    int Balance() const;
    void OnDrawn(bool hasWon);
    void OnRotateEnd();
    void OnStrip(bool show);
    void SwitchStrip(bool open);
    void OnPrizesShown();
    void ShowDrawsLeft();
    void OnSkillPoint();
    void ShowSkillPoint();

    const Kind& kind_;
    Ctl<UIComponent> page;
    Ctl<UIList> cellList;
    Ctl<RotaryController> wheel;
    Image frame_;                         // marks the prize where the light is
    static constexpr int sizeCount = 3;   // one draw, five, ten
    Button buttons_[sizeCount];
    Text prices_[sizeCount], left_, skillNumber_;
    Image skillFill_;
    Ctl<UIComponent> down, strip;   // the strip replaces the rest below the ring
    Ctl<UIList> wonList_;

    std::vector<GetItemData> items_;
    int appearingPrize_ = -1;   // -1: none
    bool isDrawing_ = false;    // from a draw until its prizes are shown
    RoutineId closingRoutine_{};
};
}   // namespace GameUI
