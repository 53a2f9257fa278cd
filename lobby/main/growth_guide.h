#pragma once
#include "core/assets/table_mgr.h"
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"

// Hints on how to get stronger, or to earn something.
enum class GrowGuideType : int {
    GrowStrong = 1,
    GrowRewardMoney,
    GrowRewardCMoney,
    GrowRewardHero,
    GrowRewardRune,
    GrowFriend
};

struct GrowGuideData {
    int index = 0;
    std::string path, title, desc;   // its icon, and the keys of its texts
    int skipId = 0;                  // jump to the screen for it; 0: none
    GrowGuideType growType{};
    HAS_FIELDS;
};

struct GrowGuideDataObject {
    std::vector<GrowGuideData> lsGrowGuideData;
    HAS_FIELDS;
};

class GrowGuideDataMgr
    : public TableMgr<GrowGuideDataMgr, &GrowGuideDataObject::lsGrowGuideData, &GrowGuideData::index> {
public:
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/GrowGuide/growGuideDataItems.asset";
    // The hints of a kind in the table's order, without what the player has already done.
    std::vector<GrowGuideData> GetLsDataByType(GrowGuideType type);

protected:
    void OnLoad() override {}   // read on first use
};

namespace GameUI {
// A panel with such hints.
class GrowGuidePanel : public UIPanelBusinessBase {
    struct LobbyGrowGuideListItemBusiness final : UIListItemBusiness {
        explicit LobbyGrowGuideListItemBusiness(const GrowGuidePanel& panel) : data_(panel.guides_) {}
        void OnRefresh() override;
        void OnClickStartBtn();

    private:
        Ctl<UIImage> iconImage{this, "IconImage"};
        Ctl<UIText> text1{this, "Text1"}, text2{this, "Text2"};
        Ctl<UIButton> startButton{this, "StartButton",
                                  click<&LobbyGrowGuideListItemBusiness::OnClickStartBtn>};
        const std::vector<GrowGuideData>& data_;
    };

    Ctl<UIList> containerList{this, "Container", rows<LobbyGrowGuideListItemBusiness>};
    std::vector<GrowGuideData> guides_;

protected:
    void ShowGuide(GrowGuideType type);
};

class LobbyGrowStrongPanel final : public GrowGuidePanel {
    void OnShow() override { ShowGuide(GrowGuideType::GrowStrong); }
};

class LobbyGrowFriendPanel final : public GrowGuidePanel {
    void OnShow() override { ShowGuide(GrowGuideType::GrowFriend); }
};

// Hints on how to earn something, with a tab for each kind of reward.
class LobbyGrowRewardPanel final : public GrowGuidePanel {
    Ctl<UIRadioGroup> radioGroup{this, "RadioGroup",
                                 keys("MoneyToggle", "CMoneyToggle", "HeroToggle", "RuneToggle"),
                                 click<&LobbyGrowRewardPanel::SwitchRefresh>};

    void OnShow() override { SwitchRefresh(); }
    void SwitchRefresh();
};
}   // namespace GameUI
