/*
 * Fills the view of one hero: a picture or 3D figure of the skin, the line with name and
 * positions, and the skill icons, which raise an event to show a description when pressed and
 * another to hide it when released. Init comes first, as it binds the controls; after that
 * ShowHero and ShowSkin work independently of each other. ShowSkills stores the ids that the press
 * handlers read later. The skin's id is kept so that the 3D check box can show the same skin
 * again.
 */
#include "lobby/select/arena_hero_view.h"
#include "base/fatal_define.h"
#include "core/events/args.h"
#include "lobby/actors/skill_tables.h"
#include "lobby/heroes/exhibition/exhibition_data.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/select/events.h"

namespace GameUI {
void ArenaHeroView::Init(UIPanel& panel) {
    BindControls(panel);
    // The index is a template argument, which a loop variable can't supply, so each gesture has
    // its own line. The talent uses index 4, the place after the four active skills.
    skillGestures[0]->onTouchDown.Add(bind<&ArenaHeroView::OnPress<0>>(this));
    skillGestures[1]->onTouchDown.Add(bind<&ArenaHeroView::OnPress<1>>(this));
    skillGestures[2]->onTouchDown.Add(bind<&ArenaHeroView::OnPress<2>>(this));
    skillGestures[3]->onTouchDown.Add(bind<&ArenaHeroView::OnPress<3>>(this));
    talentSkill->onTouchDown.Add(bind<&ArenaHeroView::OnPress<skills>>(this));
    for (const auto& gesture : skillGestures) gesture->onTouchUp.Add(bind<&ArenaHeroView::OnRelease>(this));
    talentSkill->onTouchUp.Add(bind<&ArenaHeroView::OnRelease>(this));
    // Hides the positions and skills until a hero is chosen; this needs the controls bound above.
    ShowHero(0, 0);
}

void ArenaHeroView::Describe(SkillItemInfo skill) {
    ArenaSelectDescArgs args{skill.HeroId, skill.SkillId};
    Raise(LobbyEvent::ROOM_SHOW_DES, args);
}

void ArenaHeroView::OnRelease() { Raise(LobbyEvent::ROOM_HIDE_DES); }

// ---- The skin

void ArenaHeroView::OnCheck3D() {
    // Makes ShowSkin take the skin for a new one, so its voice is heard again after the switch.
    lastVoiceSkinId_ = 0;
    ShowSkin(skinId_);
}

void ArenaHeroView::ShowSkin(int skinId) {
    skinId_ = skinId;
    const SkinItemData* const skin =
        skinId == 0 ? nullptr : SkinItemDataMgr::Instance().GetSkinItemData(skinId);
    // The check box is offered only for skins with a figure. A skin without one appears as a
    // picture even while the box is ticked.
    const bool hasModel = skin && ExhibitionDataManager::Instance().HasActor(skinId),
               shown = hasModel && check3DBox->isOn();
    check3DBox->SetActive(hasModel);
    fx3DHero->SetActive(shown);
    heroPictureImage->SetActive(skin && !shown);
    heroPictureBg->SetActive(!shown);
    // Returns before the voice is considered, so lastVoiceSkinId_ stays: the same skin chosen
    // again after none is silent, unless ResetVoice was called.
    if (!skin) return heroPictureImage->RecycleTexture();
    if (shown)
        fx3DHero->SetActorId(skinId);
    else
        heroPictureImage->SetTextureAsync(skin->skinPicturePath);
    // The exchange stores the new id and returns the old one. Going from 0 to skin 7 plays the
    // voice; showing 7 again doesn't.
    if (std::exchange(lastVoiceSkinId_, skinId) != skinId) skin->PlayVoice();
}

// ---- The hero

void ArenaHeroView::ShowHero(int heroId, int skinId) {
    constexpr int unknownHero = FatalDefine::LobbyArenaInfoPanelNullException;
    heroPosPanel->SetActive(heroId > 0);
    skillPanel->SetActive(heroId > 0);
    if (heroId < 1) return;
    ShowSkills(heroId);
    // The skills come from another table and are shown in any case. For a hero missing here, the
    // name line keeps its former content.
    if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(heroId))
        ShowName(*hero, skinId);
    else
        GameLogging::Fatal(unknownHero, "Hero {0} is missing from the hero table", heroId);
}

void ArenaHeroView::ShowSkills(int heroId) {
    const SkillDataSet* const set = SkillDataMgr::Instance().GetSkillDataSet(heroId);
    // Sets the icon and stores the ids for OnPress; false if the hero has no such skill.
    const auto show = [&](SkillType type, UIImage& icon, SkillItemInfo& info) {
        const SkillData* const skill = set ? set->GetSkillDataObject(type, 0) : nullptr;
        if (!skill) return false;
        info = {heroId, skill->SkillModel.ID};
        icon.SetSpriteAsync(skill->SkillModel.IconPath);
        return true;
    };
    // Counts on the types of the four active skills being consecutive: i = 2 stands for SK_SKILL_1
    // + 2.
    for (int i = 0; i < skills; ++i) show(SkillType(SK_SKILL_1 + i), *skillImages[i], skillInfos_[i]);
    talentSkill->SetActive(show(SK_TALENT, *talentSkillImage, skillInfos_[skills]));
}

void ArenaHeroView::ShowName(const HeroItemData& hero, int skinId) {
    constexpr float gapAfterName = 10, gapBetween = 20;
    occuImage->SetSprite(hero.jobIconPath);
    std::string name = "<color=#FFFFFF>" + hero.Name() + "</color>";
    const bool isSpecial = !SummonerUserHeroManager::Instance().IsDefaultSkinId(skinId);
    const SkinItemData* const skin =
        isSpecial ? SkinItemDataMgr::Instance().GetSkinItemData(skinId) : nullptr;
    // The skin's name goes before the hero's, which alone is white. It is left out for a default
    // skin, or if it is empty or just repeats the hero's name.
    if (skin && !skin->Name().empty() && skin->Name() != hero.Name()) name = skin->Name() + ' ' + name;
    heroDescText->SetText(name);
    fixedPosText1->SetText(hero.FixedPos1());
    fixedPosText2->SetText(hero.FixedPos2());
    // Side by side, if they are on the same line.
    float x = heroDescText->UiRect().PositionUi().x + heroDescText->preferredWidth() + gapAfterName;
    // The widths are those of the texts set above, so the texts have to come first. With the name
    // at 100 and 80 wide, the first position goes to 190; if that is 40 wide, the second goes to
    // 250.
    fixedPosText1->UiRect().SetPositionUi({x, fixedPosText1->UiRect().PositionUi().y});
    x += fixedPosText1->preferredWidth() + gapBetween;
    const float y = fixedPosText2->UiRect().PositionUi().y;
    // Neither height is changed here, so an exact comparison will do. A layout with the second
    // position on a line of its own keeps it where it is.
    if (y == fixedPosText1->UiRect().PositionUi().y) fixedPosText2->UiRect().SetPositionUi({x, y});
}
}   // namespace GameUI
