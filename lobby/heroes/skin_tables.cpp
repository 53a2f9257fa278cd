/*
 * Reads the table of skins and does what screens need with a skin: plays its voice, tells whether
 * it is a default one, announces it as a gift and puts its tag on a picture. The tag's place takes
 * two steps: the skin's own lists give a position type for the screen, and the row of that type
 * gives the place as fractions of the picture's size.
 */
#include "lobby/heroes/skin_tables.h"
#include "core/app/global_define.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/graphics/ui_image.h"
#include "engine/text/localization.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/shop/gifts/give_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/gifts.h"

FIELDS(SkinItemData, FIELD(heroID), FIELD(id), FIELD(name), FIELD(skinCardPath), FIELD(skinPicturePath),
       FIELD(headSquareIconPath), FIELD(skinSquareIconPath), FIELD(skinSound), FIELD(selectEvent),
       FIELD(soundGrounp), FIELD(skinTab), FIELD(skinIdentityType), FIELD(skinIdentityDes),
       FIELD(skinIdentityColorFomat), FIELD(enviroment), FIELD(skinTabPosType), FIELD(skinTabSpecialPosType),
       FIELD(tagImg))
FIELDS(SkinItemDataObject, FIELD(staticData))
FIELDS(SkinItemTagPosRatioData, FIELD(posType), FIELD(posRatio))
FIELDS(SkinItemTagPosRatioDataObject, FIELD(staticData))

std::string SkinItemData::Name() const { return LocalTextOr(name); }

void SkinItemData::PlayVoice() const {
    WwiseController& sound = WwiseController::Instance();
    // The order matters: the event needs its sound bank loaded, and the switch picks the skin's
    // variant at the moment the event is posted.
    sound.LoadHeroSoundBank(skinSound);
    sound.SetSwitch2D(soundGrounp, std::string(GlobalDefine::SoundBankSkinCode(id)));
    sound.PostUIEvent(selectEvent);
}

bool SkinItemDataMgr::IsDefaultSkin(int skinId) {
    // Small ids are turned down before HeroOfSkin derives a hero from them.
    return skinId > 999 && HeroIDDataMgr::Instance().GetHeroDefaultSkinId(HeroOfSkin(skinId)) == skinId;
}

void SkinItemDataMgr::WindowsGiveFriendsHintData(GoodsType store, int itemId,
                                                 std::span<const MaybeText> friUids) {
    const GiveMgr& gifts = GiveMgr::Instance();
    constexpr std::size_t maxNames = 3;
    std::string names;
    std::size_t count = 0;
    // The count goes on after the third name, while names stops growing. Five friends with known
    // names give three names and a count of 5, and so the text with the count; friends without a
    // known name are left out of both.
    for (const MaybeText& uid : friUids)
        if (const std::string name = gifts.NameOf(*uid); !name.empty() && ++count <= maxNames)
            names += (names.empty() ? "" : ", ") + name;
    // For a hero, itemId is the hero's id, and the gift's name is looked up by the default skin.
    const int id = store == GoodsType::Hero ? HeroIDDataMgr::Instance().GetHeroDefaultSkinId(itemId) : itemId;
    const std::string gift = GiveMgr::DataOf(store, id).name;
    GameUI::Window::Hint(count > maxNames ? LocalText("LobbyGiveHintCount", gift, names, count)
                                          : LocalText("LobbyGiveOkHint", gift, names));
    // Checks the request itself, as the response may not repeat it correctly.
    const auto request = AnsweredRequest<GameMsg::StoreGiveFriendStoreItemRequest>();
    // Without a request to compare, the panel is closed too.
    if (!request || gifts.IsShown(*request)) Raise(LobbyEvent::CLOSE_LOBBYGIVEPANEL);
}

bool SkinItemTagPosRatiodataMgr::SetTargetImgPos(GameUI::UIImage& showTagImg, const SkinItemData* skin,
                                                 const Vector2& parentSize, int enviroment, bool specialPos) {
    if (!skin) return false;
    // Both are needed: a kind of tag other than 0 and an image for it.
    const bool tagged = skin->skinTab != 0 && !skin->tagImg.empty();
    showTagImg.SetActive(tagged);
    if (!tagged) return false;
    showTagImg.SetSpriteAsync(skin->tagImg);

    // The screen's index in enviroment is also the index of its position type. With enviroment {1,
    // 3} and skinTabPosType {2, 5}, screen 3 has index 1 and thus type 5.
    const auto screen = std::ranges::find(skin->enviroment, enviroment);
    if (screen == skin->enviroment.end()) {
        GameLogging::Error("Skin {1} has no marks for screen {0}", enviroment, skin->id);
        return false;
    }
    const auto index = std::size_t(screen - skin->enviroment.begin());
    const std::vector<int>& types = specialPos ? skin->skinTabSpecialPosType : skin->skinTabPosType;
    // Null either because the list is too short or because its type has no row; the message below
    // tells which.
    const SkinItemTagPosRatioData* const place = index < types.size() ? Get(types[index]) : nullptr;
    if (!place) {
        GameLogging::Error("The mark of skin {2} (hero {1}) has no position {3}: {0}",
                           index < types.size() ? "unknown position" : "the skin lists no position",
                           skin->heroID, skin->id, index);
        return false;
    }
    // On a picture of 200 by 300, the fractions {0.5, -0.25} give the position {100, -75}.
    showTagImg.UiRect().SetPositionUi({place->posRatio.x * parentSize.x, place->posRatio.y * parentSize.y});
    return true;
}
