#pragma once
#include "core/panels/panel.h"
#include "core/panels/windows/window_structs.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/windows/goods_row.h"

namespace GameUI {
// A row in a panel that has Rewards().
class GetItemBusiness : public GoodsRow {
public:
    explicit GetItemBusiness(const auto& panel) : rewards_(panel.Rewards()) {}
    void OnRefresh() override;

private:
    const std::vector<GetItemData>& rewards_;
};

// Shows what the player has just received, from any feature: Window::GetItemHint. Offers to use items that
// can be used immediately.
class WindowGetItemPanel final : public UIPanelBusinessBase {
    Ctl<UIText> titleText{this, "TxtTitle"};
    Ctl<UIText> bottomText{this, "TxtBottom"};
    Ctl<UIComponent> back{this, "back"};
    Ctl<UIList> scrollList{this, "scrollView", rows<GetItemBusiness>};
    Ctl<UIFxImage> effect{this, "Effect"};
    Ctl<UIButton> okButton{this, "BtnOk", click<&WindowGetItemPanel::OnClickOK>};
    Ctl<UIButton> cancelButton{this, "BtnCancel", click<&WindowGetItemPanel::OnClickOK>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&WindowGetItemPanel::OnClickOK>};
    Ctl<UIButton> commitButton{this, "BtnCommit", click<&WindowGetItemPanel::OnBtnCommit>};
    Ctl<UIButton> goToButton{this, "GoToBtn", click<&WindowGetItemPanel::OnGoToClick>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnDeinit() override { listening_.Clear(); }

    void ShowRewards(const std::vector<GetItemData>& rewards);
    void OfferUse(const GetItemData& reward, int& acceptedCount);
    void OnClickOK();
    void OnBtnCommit();   // uses everything that can be used
    void OnGoToClick();   // to the voice packages
    void NextOpen_Single(const GetItemData& reward);
    void NextOpen_Multi();

    void OnCallback(const EventArg& callBack);
    void ClearOkCallBack() { okCallBack_ = {}; }

    Subscriptions listening_;
    Answer<> okCallBack_;
    std::vector<GetItemData> curItemData_, nextOpenData_;   // shown; to be used
    GetItemData optionalReward_;                            // the player chooses one thing from it
    // What the last item in the list is.
    bool isChangeNameCard_ = false, isBroadCastItem_ = false, isOptionalReward_ = false;

public:
    const std::vector<GetItemData>& Rewards() const { return curItemData_; }
};
}   // namespace GameUI
