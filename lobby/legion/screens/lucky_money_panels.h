#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_select.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/legion/lucky_money.h"
#include "lobby/legion/screens/legion_parts.h"

namespace UIEnum {
enum class UserState : std::int32_t;
}

// Red envelopes.
namespace GameUI {
// A picture for each currency; only one is visible.
struct MoneyPictures {
    Ctl<UIImage> diamonds, pebbles;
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
        Ctl<UIText> text;
        Ctl<UIButton> down, up;
        Ctl<UIButton> more;
        void Show(const std::string& value, Envelope::Range range) const;
    };
    template <int Envelope::* Number, int step> void OnStep() { Change((*info_).*Number, step); }
    template <int Envelope::* Number, int step> static constexpr Click<&This::OnStep<Number, step>> steps{};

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
    Ctl<UIText> TxtReqLevel{this, "TxtReqLevel"}, TxtReqLadderLevel{this, "TxtReqLadderLevel"},
        TxtGetLegionActive{this, "TxtGetLegionActive"}, TxtRemainTime{this, "TxtRemainTime"},
        TxtCountDown{this, "TxtCountDown"};
    Ctl<UIButton> BtnReqLevelDown{this, "BtnReqLevelDown", steps<&Envelope::Level, -1>},
        BtnReqLevelUp{this, "BtnReqLevelUp", steps<&Envelope::Level, 1>},
        BtnReqLadderLevelDown{this, "BtnReqLadderLevelDown", steps<&Envelope::RankLevel, -1>},
        BtnReqLadderLevelUp{this, "BtnReqLadderLevelUp", steps<&Envelope::RankLevel, 1>},
        BtnReqLadderLevelMore{this, "BtnReqLadderLevelMore", click<&This::OnRanks>};
    MoneyPictures icon{{this, "ItemIcon_ItemIconEMoney"}, {this, "ItemIcon_ItemIconCMoney"}},
        back{{this, "ImgEmoneyBg"}, {this, "ImgCmoneyBg"}};
    Ctl<UIImage> ImgEmoney{this, "ImgEmoney"}, ImgCmoney{this, "ImgCmoney"};
    Ctl<UIComponent> UaELayer{this, "UaELayer"}, UaCLayer{this, "UaCLayer"};
    Ctl<UIInputField> InputMessage{this, "InputMessage"};
    Ctl<UIButton> BtnSend{this, "BtnSend", click<&This::OnSend>},
        close{this, "CloseButton", click<&This::CloseUI>},
        BtnChangeType{this, "BtnChangeType", click<&This::OnChangeType>},
        BtnRule{this, "BtnRule", click<&This::OnRule>};

    void OnInit(UIPanel&) override { Limit(InputMessage, 40); }
    void OnShow() override;
    void OnUpdate() override;
    void Begin(LuckyMoneyType type);
    void Change(int& number, int by);
    void Refresh();
    void OnChangeType();
    void OnRanks();
    void OnRank(int level);
    void OnRule();
    void OnSend();
    Ref<Envelope> info_;
};

// Opens an envelope, and sends a reply. "InfoData" is the share if the player already has one.
class LobbyGetLuckyMoneyPanel final : public LegionPanel {
    using This = LobbyGetLuckyMoneyPanel;
    struct UISelectRunePageItemBusiness final : UISelectItemBusiness {
        Ctl<UIText> txt_name{this, "txtContent"};
        void OnRefresh() override { txt_name->SetText(LegionLuckyMoneyReplyDataMgr::Content(Index() + 1)); }
    };
    class UISelectReplyBusiness final : public UISelectBusiness {
    public:
        explicit UISelectReplyBusiness(This& panel) : panel_(panel) {}

    private:
        void OnRefresh() override { OnSelected(IndexSelected()); }
        void OnSelected(int index) override;
        Ctl<UIText> txt_name{this, "NameText"};
        This& panel_;
    };
    Ctl<UIComponent> UACompo{this, "UACompo"}, ResultAndReply{this, "ResultAndReply"};
    MoneyPictures closed{{this, "ImgBg_Emoney"}, {this, "ImgBg_Cmoney"}},
        result{{this, "ImgBg_ResultEmoney"}, {this, "ImgBg_ResultCmoney"}},
        icon{{this, "ItemIcon_ItemIconEMoney"}, {this, "ItemIcon_ItemIconCMoney"}};
    Ctl<UIText> num{this, "ItemIcon_NumText"}, TxtBlessing{this, "TxtBlessing"};
    SenderView sender{{this, "HeadImage"}, {this, "FrameImage"}, {this, "UINameBar"}};
    Ctl<UIFxImage> LoopEff{this, "LoopEff"}, OpenEff{this, "OpenEff"};
    Ctl<UISelect> replies{this, "UISelect"};
    Ctl<UIInputField> InputMessage{this, "InputMessage"};
    Ctl<UIButton> BtnOpen{this, "BtnOpen", click<&This::OnOpen>},
        CloseButton{this, "CloseButton", click<&This::OnSkip>},
        OKButton{this, "OKButton", click<&This::OnReply>},
        LookButton{this, "LookButton", click<&This::OnLook>},
        CloseSubButton{this, "CloseSubButton", click<&This::OnCloseResult>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void Next();   // shows the newest unopened envelope, or closes the panel
    void ShowResult(const LegionLuckyMoneyInfoData& got);
    void OnOpen();
    void OnSkip();
    bool Reply();   // false if the text isn't allowed
    void OnReply();
    void OnLook();
    void OnCloseResult();
    void OnUserState(UIEnum::UserState now);
    void OnDetail() { CloseUI(); }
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
        Ctl<UIComponent> ImgTip_Open{this, "ImgTip_Open"}, ImgTip_Close{this, "ImgTip_Close"},
            ImgTip_OutOfData{this, "ImgTip_OutOfData"}, ImgTip_IsGet{this, "ImgTip_IsGet"};
        SenderView sender{{this, "HeadImage"}, {this, "FrameImage"}, {this, "UINameBar"}};
        Ctl<UIText> TxtBlessing{this, "TxtBlessing"};
        Ctl<UIButton> HeadButton{this, "HeadButton",
                                 click<&LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness::OnHead>},
            BtnItemClick{this, "BtnItemClick",
                         click<&LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness::OnItem>};
        Ref<LegionLuckyMoneyInfoData> data_;
    };
    Ctl<UIText> TxtLastDay{this, "TxtLastDay"}, TxtToDay{this, "TxtToDay"};
    Ctl<UIScroll> InfoPageView{this, "InfoPageView"};
    Ctl<UIList> list{this, "InfoPageViewContent",
                     rows<LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness>};
    Ctl<UIComponent> NoMore{this, "NoMore"};
    Ctl<UIButton> BtnSendLuckyMoney{this, "BtnSendLuckyMoney", click<&This::OnSend>},
        BtnRule{this, "BtnRule", click<&This::OnRule>};
    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void ShowActivity();
    void Rebuild();
    void OnAsk();
    void ShowList();
    void OnPulled(const Vector2& value);
    void OnGot(const Ref<LegionLuckyMoneyInfoData>& got);
    void OnLegion();
    void OnSend();
    void OnRule();
    Ref<ITimer> asking_;
};

// One envelope, by "RedId": who has taken how much, or what it contains and requires.
class LobbyLuckyMoneyInfoPanel final : public LegionPanel {
    using This = LobbyLuckyMoneyInfoPanel;
    class LegionLuckyMoneyInfoDetailIndexBusiness final : public UIListItemBusiness {
    public:
        explicit LegionLuckyMoneyInfoDetailIndexBusiness(This& panel) : panel_(panel) {}

    private:
        void OnRefresh() override;
        Ctl<UIComponent> ImgBest{this, "ImgBest"};
        Ctl<UIText> num{this, "ItemIcon_NumText"}, Reply{this, "Reply"}, Name{this, "Name"};
        MoneyPictures icon{{this, "ItemIcon_ItemIconEMoney"}, {this, "ItemIcon_ItemIconCMoney"}};
        This& panel_;
    };
    Ctl<UIButton> BtnSend{this, "BtnSend", click<&This::OnSend>},
        BtnDetail{this, "BtnDetail", click<&This::OnDetail>},
        HeadButton{this, "HeadButton", click<&This::OnHead>},
        close{this, "CloseButton", click<&This::CloseUI>};
    Ctl<UIComponent> BaseInfo{this, "BaseInfo"}, DetailInfo{this, "DetailInfo"};
    Ctl<UIText> BtnSendText{this, "BtnSendText"}, TxtReqDonValue{this, "TxtReqDonValue"},
        TxtReqActValue{this, "TxtReqActValue"}, TxtReqLvValue{this, "TxtReqLvValue"},
        TxtCount{this, "TxtCount"}, TxtBlessing{this, "TxtBlessing"}, TxtTime{this, "TxtTime"},
        num{this, "ItemIcon_SumText"};
    MoneyPictures icon{{this, "SumIconEMoney"}, {this, "SumIconCMoney"}};
    SenderView sender{{this, "HeadImage"}, {this, "FrameImage"}, {this, "UINameBar"}};
    Ctl<UIList> takers{this, "Content", rows<LegionLuckyMoneyInfoDetailIndexBusiness>};
    void OnShow() override;
    void ShowEnvelope(const std::string& redId);
    void OnSend();
    void OnDetail();
    void OnHead();
    Ref<LegionLuckyMoneyInfoData> info_;
    bool reminds_ = false;   // the button reminds members of this envelope, instead of creating another
};
}   // namespace GameUI
