#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/effects/ui_vibrate.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/name_bar.h"
#include "lobby/rooms/room_competition.h"
#include "lobby/rooms/room_info.h"
#include <optional>

namespace GameUI {
// The loading screen of a battle: a card for each player with their progress, the player's own team on top.
// Spectators see a countdown until their delayed broadcast starts.
class BattleLoadingPanel final : public UIPanelBusinessBase {
    using This = BattleLoadingPanel;

    struct LoadingItemInfo : Object {
        Ref<Summoner> summoner;
        int displayRate = 0;   // never decreases
    };

    class LoadingListItemBusiness final : public PanelRow<BattleLoadingPanel> {
        Ctl<UIImage> talentImage{this, "imgTalent"}, masteryImage{this, "imgMastry"},
            rankFrameImage{this, "imgRankFrame"}, clickGoodImage{this, "ImgClickGood"},
            tagImage{this, "TagImg"}, petImage{this, "imgPet"}, lampImage{this, "imgLamp"};
        Ctl<UIRawImage> cardImage{this, "imgCard"};
        Ctl<UIComponent> back{this, "Back"};   // shown until the card is loaded
        // Frame around the player's own card.
        Ctl<UIComponent> playerFrameImage{this, "imgPlayerFrame"};
        Ctl<UIText> progressText{this, "txtProgress"}, masteryText{this, "txtMastry"},
            runesText{this, "txtRunes"};
        Ctl<UIHyperText> heroNameText{this, "txtHeroName"};
        Ctl<UINameBar> userNameText{this, "txtUserName"};

    public:
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnUpdate(float elapse) override;

    private:
        LoadingItemInfo* Info() const;
        bool IsInUpperList() const { return Item()->Context() == panel.upList.get(); }
        void ShowHero(const Summoner& player);
        void ShowMastery(const Summoner& player);
        void ShowRank(const Summoner& player);
        void ShowPraise(const Summoner& player);
        void ShowEquipment(const Summoner& player, bool isTeammate);   // also pet and lamp
        void OnCard() { back->SetActive(false); }
        int rate_ = 0;   // last known progress of the player
    };

    Ctl<UIList> upList{this, "ContentUp", rows<LoadingListItemBusiness>};
    Ctl<UIList> downList{this, "ContentDown", rows<LoadingListItemBusiness>};
    Ctl<UIComponent> middleArea{this, "MiddleArea"};   // between the two lists
    Ctl<UIText> tipText{this, "TextTips"}, watchCountDownText{this, "WatchText"};
    Ctl<UIRawImage> bg5V5{this, "bg5v5"};
    Ctl<UIFxImage> uiEffectVs{this, "uifxImageVS"};
    Ctl<UIVibrate> mainPanel{this, "MainPanel"};
    // For spectators.
    Ctl<UIButton> leaveButton{this, "WatchLeave", click<&BattleLoadingPanel::OnLeave>};

    void OnStart() override;
    void OnEnd() override { whileStarted_.Clear(); }
    void OnShow() override;
    void OnUpdate() override;
    void SetContent();
    void SetTips();
    void ShowVersus();
    void OnNextScene(SceneType scene);
    void OnWatchBegins(std::uint32_t frame);
    void UpdateCountdown();
    void OnLeave() { MobaRoom::AskToLeaveWatchedBattle(); }
    void OnRefereeExit();

    std::vector<Ref<LoadingItemInfo>> up_, down_;
    Ref<LoadingItemInfo> followed_;                // the player's own entry, or that of the watched player
    std::optional<std::int64_t> countDownStart_;   // by the client's clock; empty if there is no countdown
    Subscriptions whileStarted_;
};

// The loading screen of a lesson: a progress bar and a hint.
class BattleLoadingNewPlayer1V1Panel final : public UIPanelBusinessBase {
    Ctl<UIImage> processImage{this, "imgProcess"};
    Ctl<UIText> processText{this, "txtProcess"};
    void OnShow() override;
    void OnUpdate() override;
};
}   // namespace GameUI

// Hints on the loading screen: a type of room may have its own set; all others share one.
struct TipTypeData {
    int mID = 0;   // id of the set
    MobaRoom::RoomType mmRoomTypt{};
    HAS_FIELDS;
};

struct LoadingTipTypeDataObject {
    struct LoadingTipTypeListID {
        std::vector<TipTypeData> mTypeListID;
        HAS_FIELDS;
    };

    LoadingTipTypeListID staticData;
    HAS_FIELDS;
};

struct LoadingTipData {
    struct TipIdData {
        int id = 0;
        std::string context;   // text key
        HAS_FIELDS;
    };

    std::vector<TipIdData> tipData;
    HAS_FIELDS;
};

struct LoadingTipDataObject {
    LoadingTipData staticData;
    HAS_FIELDS;
};

class LoadingTipDataMgr : public RowFilesMgr<LoadingTipDataMgr, &LoadingTipDataObject::staticData> {
public:
    static constexpr const char* path = "Assets/EditorResources/configs/Item/LoadingTips/item_{0}.asset";
    static constexpr const char* types = "Assets/EditorResources/configs/Item/LoadingTips/TipTypeData.asset";
    // Null if there is none.
    const LoadingTipData* GetDataBy(MobaRoom::RoomType room) { return Need(GetMapIDBy(room)); }
    int GetMapIDBy(MobaRoom::RoomType room) const;

protected:
    void OnLoad() override;

private:
    std::vector<TipTypeData> types_;
};
