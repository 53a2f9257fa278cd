/*
 * Declares the four red envelope panels, with their controls bound by name and to click handlers,
 * and the two small groups of controls they share. MoneyPictures and SenderView have no
 * constructors, so the braces at each use fill them in member order. The panel values
 * takenEnvelope and envelopeId tell a panel on opening which envelope to start with. Three of the
 * panels keep their current envelope in info_, while the history list reads Legion() and keeps one
 * envelope per row.
 */
#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/legion/lucky_money.h"
#include "lobby/legion/screens/legion_parts.h"

namespace UIEnum {
// The fixed underlying type lets OnUserState be declared without the enumerators. It has to match
// the type given where the enum is defined.
enum class UserState : std::int32_t;
}

// Set by LobbyLegionRedListPanel::OnGot; without it the panel goes through the waiting envelopes.
inline constexpr PanelValue<Ref<LegionLuckyMoneyInfoData>> takenEnvelope{"InfoData"};   // null: not taken yet
inline constexpr PanelValue<std::string> envelopeId{"RedId"};   // of LobbyLuckyMoneyInfoPanel

// Red envelopes.
namespace GameUI {
// A picture for each currency; only one is visible.
struct MoneyPictures {
    // Owners fill these in this order. Swapping the two names in the braces would still compile,
    // but show the wrong currency.
    Ctl<UIImage> diamonds, pebbles;

    // Sets both pictures, so no Hide is needed before a change of currency. A type other than
    // these two leaves both hidden.
    void Show(LuckyMoneyType type) const {
        diamonds->SetActive(type == LuckyMoneyType::EMoney);
        pebbles->SetActive(type == LuckyMoneyType::Pebble);
    }

    void Hide() const {
        diamonds->SetActive(false);
        pebbles->SetActive(false);
    }
};

struct SenderView {
    // head and frame have the same type, so the compiler won't notice if an owner's braces swap
    // them.
    Ctl<UIImage> head, frame;
    Ctl<UINameBar> name;
    void Show(const LegionLuckyMoneyPlayerName& player) const;
};

// Creates an envelope: its total, the number of shares, and what takers need.
class LobbySendLuckyMoneyPanel final : public LegionPanel {
    using This = LobbySendLuckyMoneyPanel;
    using Envelope = LegionLuckyMoneyInfoData;

    // A number with the buttons that change it.
    struct Value {
        // The braces for sum, pieces and active rely on this order: text, down, up, then the
        // larger step up.
        Ctl<UIText> text;
        Ctl<UIButton> downButton, upButton;
        Ctl<UIButton> moreButton;
        void Show(const std::string& value, Envelope::Range range) const;
    };

    // Number picks one of the envelope's int fields at compile time, so one template serves all
    // the step buttons. It dereferences info_, so Begin must have run, which OnShow sees to.
    template <int Envelope::* Number, int step> void OnStep() { Change((*info_).*Number, step); }
    // Turns an OnStep instance into the click binding a control takes, so each button names just
    // its field and step.
    template <int Envelope::* Number, int step> static constexpr Click<&This::OnStep<Number, step>> steps{};

    // From a total of 200 these buttons lead to 190, 210 or 300, before Refresh checks the new
    // value.
    Value sum{{this, "ItemIcon_NumText"},
              {this, "BtnReqNumDown", steps<&Envelope::SumNum, -10>},
              {this, "BtnReqNumUp", steps<&Envelope::SumNum, 10>},
              {this, "BtnReqNumMore", steps<&Envelope::SumNum, 100>}},
        pieces{{this, "TxtReqCount"},
               {this, "BtnReqCountDown", steps<&Envelope::PieceNum, -1>},
               {this, "BtnReqCountUp", steps<&Envelope::PieceNum, 1>},
               {this, "BtnReqCountMore", steps<&Envelope::PieceNum, 10>}},
        active{{this, "TxtReqActive"},
               {this, "BtnReqActiveDown", steps<&Envelope::WeeklyActivity, -50>},
               {this, "BtnReqActiveUp", steps<&Envelope::WeeklyActivity, 50>},
               {this, "BtnReqActiveMore", steps<&Envelope::WeeklyActivity, 100>}};
    Ctl<UIText> reqLevelText{this, "TxtReqLevel"}, reqLadderLevelText{this, "TxtReqLadderLevel"},
        getLegionActiveText{this, "TxtGetLegionActive"}, remainTimeText{this, "TxtRemainTime"},
        countDownText{this, "TxtCountDown"};
    // The two level requirements have no larger step; for ladder levels, reqLadderLevelMoreButton
    // opens a separate panel instead.
    Ctl<UIButton> reqLevelDownButton{this, "BtnReqLevelDown", steps<&Envelope::Level, -1>},
        reqLevelUpButton{this, "BtnReqLevelUp", steps<&Envelope::Level, 1>},
        reqLadderLevelDownButton{this, "BtnReqLadderLevelDown", steps<&Envelope::RankLevel, -1>},
        reqLadderLevelUpButton{this, "BtnReqLadderLevelUp", steps<&Envelope::RankLevel, 1>},
        reqLadderLevelMoreButton{this, "BtnReqLadderLevelMore", click<&This::OnRanks>};
    MoneyPictures icon{{this, "ItemIcon_ItemIconEMoney"}, {this, "ItemIcon_ItemIconCMoney"}},
        back{{this, "ImgEmoneyBg"}, {this, "ImgCmoneyBg"}};
    Ctl<UIImage> emoneyImage{this, "ImgEmoney"}, cmoneyImage{this, "ImgCmoney"};
    Ctl<UIComponent> uaELayer{this, "UaELayer"}, uaCLayer{this, "UaCLayer"};
    Ctl<UIInputField> messageInput{this, "InputMessage"};
    Ctl<UIButton> sendButton{this, "BtnSend", click<&This::OnSend>},
        closeButton{this, "CloseButton", click<&This::CloseUI>},
        changeTypeButton{this, "BtnChangeType", click<&This::OnChangeType>},
        ruleButton{this, "BtnRule", click<&This::OnRule>};

    void OnInit(UIPanel&) override { Limit(messageInput, 40); }
    void OnShow() override;
    void OnUpdate() override;
    void Begin(LuckyMoneyType type);
    // number must be a field of the current info_, since Refresh redraws from there.
    void Change(int& number, int step);
    void Refresh();
    void OnChangeType();
    void OnRanks();
    void OnRank(int level);
    void OnRule();
    void OnSend();
    // Replaced by Begin on showing and on each change of currency, and handed over with the event
    // in OnSend.
    Ref<Envelope> info_;
};

// Opens an envelope, and sends a reply.
class LobbyGetLuckyMoneyPanel final : public LegionPanel {
    using This = LobbyGetLuckyMoneyPanel;

    struct UISelectRunePageItemBusiness final : UISelectItemBusiness {
        Ctl<UIText> nameText{this, "txtContent"};
        // Uses the same shift from 0-based rows to 1-based replies as OnSelected. The two must
        // agree, or the text chosen would differ from the row clicked.
        void OnRefresh() override { nameText->SetText(LegionLuckyMoneyReplyDataMgr::Content(Index() + 1)); }
    };

    class UISelectReplyBusiness final : public UISelectBusiness {
    public:
        explicit UISelectReplyBusiness(This& panel) : panel_(panel) {}

    private:
        // Goes through OnSelected, so a refresh also puts the chosen reply in the input field.
        void OnRefresh() override { OnSelected(IndexSelected()); }
        void OnSelected(int index) override;
        Ctl<UIText> nameText{this, "NameText"};
        // A plain reference to the panel whose replies control uses this object, so it must not be
        // used after the panel is gone.
        This& panel_;
    };

    // The panel's two states: uaComponent belongs to the closed envelope, resultAndReply to the
    // share taken. Next tests whether the latter is visible to see if it may move on.
    Ctl<UIComponent> uaComponent{this, "UACompo"}, resultAndReply{this, "ResultAndReply"};
    MoneyPictures closed{{this, "ImgBg_Emoney"}, {this, "ImgBg_Cmoney"}},
        result{{this, "ImgBg_ResultEmoney"}, {this, "ImgBg_ResultCmoney"}},
        icon{{this, "ItemIcon_ItemIconEMoney"}, {this, "ItemIcon_ItemIconCMoney"}};
    Ctl<UIText> numText{this, "ItemIcon_NumText"}, blessingText{this, "TxtBlessing"};
    SenderView sender{{this, "HeadImage"}, {this, "FrameImage"}, {this, "UINameBar"}};
    Ctl<UIFxImage> loopEff{this, "LoopEff"}, openEff{this, "OpenEff"};
    Ctl<UISelect> replies{this, "UISelect"};
    Ctl<UIInputField> messageInput{this, "InputMessage"};
    // The first two buttons act on the closed envelope, the other three on the result.
    Ctl<UIButton> openButton{this, "BtnOpen", click<&This::OnOpen>},
        closeButton{this, "CloseButton", click<&This::OnSkip>},
        okButton{this, "OKButton", click<&This::OnReply>},
        lookButton{this, "LookButton", click<&This::OnLook>},
        closeSubButton{this, "CloseSubButton", click<&This::OnCloseResult>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void Next();   // shows the newest unopened envelope, or closes the panel
    void ShowResult(const LegionLuckyMoneyInfoData& share);
    void OnOpen();
    void OnSkip();
    bool Reply();   // false if the text isn't allowed
    void OnReply();
    void OnLook();
    void OnCloseResult();
    void OnUserState(UIEnum::UserState now);
    // info_ is the envelope on view and can move on while a request runs; opened_ stays, so a late
    // result still finds its envelope.
    Ref<LegionLuckyMoneyInfoData> info_, opened_;   // opened_: its share has been requested
};

// The history of the legion's envelopes.
class LobbyLegionRedListPanel final : public LegionPanel {
    using This = LobbyLegionRedListPanel;

    class LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness final : public UIListItemBusiness {
        void OnRefresh() override;
        void OnItem();
        void OnHead();
        MoneyPictures open{{this, "ImgBg_Open_Emoney"}, {this, "ImgBg_Open_Cmoney"}},
            closed{{this, "ImgBg_Close_Emoney"}, {this, "ImgBg_Close_Cmoney"}};
        Ctl<UIComponent> tipOpenImage{this, "ImgTip_Open"}, tipCloseImage{this, "ImgTip_Close"},
            tipOutOfDataImage{this, "ImgTip_OutOfData"}, tipIsGetImage{this, "ImgTip_IsGet"};
        SenderView sender{{this, "HeadImage"}, {this, "FrameImage"}, {this, "UINameBar"}};
        Ctl<UIText> blessingText{this, "TxtBlessing"};
        Ctl<UIButton> headButton{this, "HeadButton",
                                 click<&LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness::OnHead>},
            itemClickButton{this, "BtnItemClick",
                            click<&LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness::OnItem>};
        // Looked up again by the row's index on each refresh, and null if there is no entry, which
        // both click handlers check.
        Ref<LegionLuckyMoneyInfoData> data_;
    };

    Ctl<UIText> lastDayText{this, "TxtLastDay"}, toDayText{this, "TxtToDay"};
    Ctl<UIScroll> infoPageView{this, "InfoPageView"};
    Ctl<UIList> list{this, "InfoPageViewContent",
                     rows<LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness>};
    Ctl<UIComponent> noMore{this, "NoMore"};
    Ctl<UIButton> sendLuckyMoneyButton{this, "BtnSendLuckyMoney", click<&This::OnSend>},
        ruleButton{this, "BtnRule", click<&This::OnRule>};
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void ShowActivity();
    void Rebuild();
    void OnAsk();
    void ShowList();
    void OnPulled(const Vector2& value);
    void OnGot(const Ref<LegionLuckyMoneyInfoData>& share);
    void OnLegion();
    void OnSend();
    void OnRule();
    // Set while a query waits for its delay. OnAsk and OnHide clear it, and Rebuild replaces it,
    // so at most one query is pending.
    Ref<ITimer> requestTimer_;
};

// One envelope: who has taken how much, or what it contains and requires.
class LobbyLuckyMoneyInfoPanel final : public LegionPanel {
    using This = LobbyLuckyMoneyInfoPanel;

    // Rows reach their panel through PanelRow, and read from its info_ both the taker at their
    // index and the currency.
    class LegionLuckyMoneyInfoDetailIndexBusiness final : public PanelRow<This> {
    public:
        using PanelRow::PanelRow;

    private:
        void OnRefresh() override;
        Ctl<UIComponent> bestImage{this, "ImgBest"};
        Ctl<UIText> numText{this, "ItemIcon_NumText"}, replyText{this, "Reply"}, nameText{this, "Name"};
        MoneyPictures icon{{this, "ItemIcon_ItemIconEMoney"}, {this, "ItemIcon_ItemIconCMoney"}};
    };

    Ctl<UIButton> sendButton{this, "BtnSend", click<&This::OnSend>},
        detailButton{this, "BtnDetail", click<&This::OnDetail>},
        headButton{this, "HeadButton", click<&This::OnHead>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    // Once an envelope is shown, one of these is visible at a time: ShowEnvelope picks detailInfo,
    // OnDetail baseInfo.
    Ctl<UIComponent> baseInfo{this, "BaseInfo"}, detailInfo{this, "DetailInfo"};
    Ctl<UIText> sendButtonText{this, "BtnSendText"}, reqDonValueText{this, "TxtReqDonValue"},
        reqActValueText{this, "TxtReqActValue"}, reqLevelValueText{this, "TxtReqLvValue"},
        countText{this, "TxtCount"}, blessingText{this, "TxtBlessing"}, timeText{this, "TxtTime"},
        numText{this, "ItemIcon_SumText"};
    MoneyPictures icon{{this, "SumIconEMoney"}, {this, "SumIconCMoney"}};
    SenderView sender{{this, "HeadImage"}, {this, "FrameImage"}, {this, "UINameBar"}};
    Ctl<UIList> takerList{this, "Content", rows<LegionLuckyMoneyInfoDetailIndexBusiness>};
    void OnShow() override;
    // Serves both the opening, with envelopeId, and the refresh event, which brings an id of its
    // own.
    void ShowEnvelope(const std::string& redId);
    void OnSend();
    void OnDetail();
    void OnHead();
    Ref<LegionLuckyMoneyInfoData> info_;
    // Worked out in ShowEnvelope together with the button's text, so the label agrees with what
    // OnSend does.
    bool sendsReminder_ = false;   // the button reminds members of this envelope, instead of creating another
};
}   // namespace GameUI
