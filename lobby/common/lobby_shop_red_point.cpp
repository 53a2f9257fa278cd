/*
 * Shows the shop's red points according to stored settings. LobbyShopRedPoint holds the state of
 * each point, and its panel translates that into images by means of fixed tables. The panel starts
 * the process from OnInit(): RedPointConfigMgr has the state filled, hands over the panel and then
 * has it drawn. Tabs with several points get their state from RedPointConfigMgr, which remembers
 * the lit points during a pass.
 */
#include "lobby/common/lobby_shop_red_point.h"
#include "core/ui/actions/ua_component.h"

using namespace GameUI;

namespace {
using enum RedPointConfigDefine;

// Tabs with several points are lit while any of them is.
enum Group { Gold, NewGoods, Props, Alone };
// Indexed by Group, so the order must be that of the enum. Alone has no image here and has to stay
// last.
constexpr const char* groupImages[] = {"ImgShopGold", "ImgShopNew", "ImgShopNatepate"};

// The row number is also the index into images_. A point may have more than one image, as
// ShopBattleVoice does.
constexpr struct {
    RedPointConfigDefine point;
    const char* image;
    Group group;
} images[] = {
    {GoldArtist, "ImgAlchemyMaster", Gold},
    {GoldTrainee, "ImgAlchemyTrainee", Gold},
    {GoldShop, "ImgAlchemyShop", Gold},
    {NewShopHero, "ImgNewShopHero", NewGoods},
    {NewShopSkin, "ImgNewShopSkin", NewGoods},
    {ShopHeroChip, "ImgNewShopHeroChip", NewGoods},
    {ShopSkinChip, "ImgNewShopSkinChip", NewGoods},
    {HotSellProp, "ImgHotSellRed", Props},
    {NewHandProp, "ImgNewHandRed", Props},
    {Prop, "ImgPropRed", Props},
    {HeadBoxProp, "ImgHeadBoxRed", Props},
    {Natepate, "ImgNameplateRed", Props},
    {OtherProp, "ImgOtherRed", Props},
    {ShopHero, "ImgShopHero", Alone},
    {ShopSkin, "ImgShopSkin", Alone},
    {ShopBattleVoice, "ImgShopBattle", Alone},
    {ShopBattleVoice, "ImgShopBattleVoice", Alone},
};

// Marks inside a tab are only visible while it is open.
constexpr struct {
    ShopRedPointPanelType type;
    const char* name;
} parts[] = {
    {ShopRedPointPanelType::PropShopPanel, "PropShopPanel"},
    {ShopRedPointPanelType::NewShopPanel, "NewShopPanel"},
    {ShopRedPointPanelType::AlchemyShopPanel, "AlchemyShopPanel"},
    {ShopRedPointPanelType::ShopBattlePanel, "ShopBattlePanel"},
};
}   // namespace

// Creates the controls in the order of the tables, which lets the methods below use one index for
// both.
LobbyShopRedPointPanel::LobbyShopRedPointPanel() {
    for (const auto& image : images) images_.emplace_back(this, image.image);
    for (const char* const image : groupImages) groupImages_.emplace_back(this, image);
    for (const auto& part : parts) parts_.emplace_back(this, part.name);
}

void LobbyShopRedPointPanel::OnInit(UIPanel&) {
    RedPointConfigMgr::Instance().ShowRedPointConfig(RedPointConfigType::LobbyShop, *this);
}

void LobbyShopRedPointPanel::ShowRedPoints(const std::map<RedPointConfigDefine, RedPointConfigData>& points) {
    RedPointConfigMgr& mgr = RedPointConfigMgr::Instance();
    // Points found lit earlier are still remembered; without this, a tab would stay lit after its
    // last point was seen.
    mgr.ClearLsHaveTrueRedPoint();
    bool lit[std::size(groupImages)] = {};
    for (std::size_t i = 0; i < std::size(images); ++i) {
        const auto& [point, name, group] = images[i];
        const auto data = points.find(point);
        // A point that is missing from the map counts as unlit.
        images_[i]->SetActive(data != points.end() && data->second.isShow);
        // Once a tab is lit, its other points aren't asked. If GoldArtist is dark and GoldTrainee
        // lit, lit[Gold] becomes true at i = 1 and GoldShop is skipped.
        if (group != Alone && !lit[group])
            lit[group] = mgr.GetRedPointByTrue(RedPointConfigType::LobbyShop, point);
    }
    for (std::size_t i = 0; i < std::size(groupImages); ++i) groupImages_[i]->SetActive(lit[i]);
}

void LobbyShopRedPointPanel::OpenPanelType(ShopRedPointPanelType type) {
    // At most one part becomes active; a type without a row hides them all.
    for (std::size_t i = 0; i < std::size(parts); ++i) parts_[i]->SetActive(parts[i].type == type);
    for (const auto& part : parts_)   // they appear along with the goods
        if (UAComponent* const action = part->GetTool<UAComponent>()) action->Play();
}

void LobbyShopRedPoint::SetRedPointInitData() {
    // Starts afresh from the settings, so changes made to isShow while the shop was last open
    // don't linger.
    dicRedPointConfig.clear();
    for (const EnumText& text : EnumTexts(RedPointConfigDefine())) {
        const auto point = RedPointConfigDefine(text.value);
        dicRedPointConfig[point] = {point, RedPointSettingConfig::IsContains(point), ""};
    }
}

void LobbyShopRedPoint::SetRedPointImg(UIPanelBusinessBase& panel) {
    // For a panel of another class the cast gives null, and the two methods below then do nothing.
    panel_ = dynamic_cast<LobbyShopRedPointPanel*>(&panel);
}

void LobbyShopRedPoint::ShowRedPointState() {
    if (panel_) panel_->ShowRedPoints(dicRedPointConfig);
}

void LobbyShopRedPoint::OpenPanelType(ShopRedPointPanelType type) {
    if (panel_) panel_->OpenPanelType(type);
}
