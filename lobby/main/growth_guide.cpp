/*
 * Picks the hints of one kind from the table and shows them as a list whose rows can jump to
 * another screen. ShowGuide stores the picked hints in the panel, and the rows read them from
 * there by their position. The reward panel chooses the kind by its selected tab.
 */
#include "lobby/main/growth_guide.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"

using namespace GameUI;

FIELDS(GrowGuideData, FIELD(index), FIELD(path), FIELD(title), FIELD(desc), FIELD(skipId), FIELD(growType))
FIELDS(GrowGuideDataObject, FIELD(lsGrowGuideData))

std::vector<GrowGuideData> GrowGuideDataMgr::GetLsDataByType(GrowGuideType type) {
    constexpr int vipSkipId = 2500;
    // The override of OnLoad is empty, so the qualified call is needed to reach the base class's
    // loading. A table that stays empty is tried again on the next call.
    if (All().empty()) TableMgr::OnLoad();
    const bool isVip = UserInfoManager::Instance().vipLevel.Value() >= 1;
    std::vector<GrowGuideData> found;
    // A player of VIP level 1 or more doesn't get the rows that lead to screen 2500; at level 0
    // they stay in.
    for (const GrowGuideData& row : All())
        if (row.growType == type && !(isVip && row.skipId == vipSkipId)) found.push_back(row);
    return found;
}

void GrowGuidePanel::ShowGuide(GrowGuideType type) {
    // Must be assigned before Show, as the rows hold a reference to this vector and read it while
    // they refresh.
    guides_ = GrowGuideDataMgr::Instance().GetLsDataByType(type);
    containerList->Show(guides_);
}

void GrowGuidePanel::LobbyGrowGuideListItemBusiness::OnRefresh() {
    const auto row = Entry(data_);
    if (!row) return;
    text1->SetText(LocalText(row->title));
    text2->SetText(LocalText(row->desc));
    iconImage->SetSprite(row->path);
}

void GrowGuidePanel::LobbyGrowGuideListItemBusiness::OnClickStartBtn() {
    // A skipId of 0 makes the button do nothing.
    if (const int skip = Entry(data_)->skipId) UIHelper::UISkip(skip);
}

void LobbyGrowRewardPanel::SwitchRefresh() {
    using enum GrowGuideType;
    constexpr std::pair<std::string_view, GrowGuideType> tabs[] = {{"MoneyToggle", GrowRewardMoney},
                                                                   {"CMoneyToggle", GrowRewardCMoney},
                                                                   {"HeroToggle", GrowRewardHero},
                                                                   {"RuneToggle", GrowRewardRune}};
    const UIRadio* const chosen = radioGroup->SelectedRadio();
    const std::string key = chosen ? chosen->Key : "";
    // The names must equal the radio group's keys. A key without a match is logged and leaves the
    // list as it was.
    for (const auto& [tab, type] : tabs)
        if (tab == key) return ShowGuide(type);
    GameLogging::Info("The growth guide has no page '{0}'", key);
}
