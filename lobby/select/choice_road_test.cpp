/*
 * Plays the choice of a hero as a player would, by pressing controls, from the lobby's main panel
 * to the start of the battle. The first test goes through the hero, talent, pet, lane, chat and
 * skin; the others slow the lobby down or let the time run out. EnterChoice brings each of them to
 * the same starting point. Own and State read the client's data, which follows the lobby's
 * answers, so changes are awaited with Until and not checked at once.
 */
#include "lobby/items/pets.h"
#include "lobby/items/prop_status.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/road_test.h"
#include "lobby/rooms/room_mgr.h"

namespace {
using namespace MobaRoom;

// A player chooses a hero before a battle, and everything that goes with it.
struct ChoiceRoadThreadsTest : RoadTest {
    static constexpr const char* choice = "LobbyArenaInfoPanel";
    static constexpr const char* heroes = "LobbyArenaSelectHeroPanel";
    static constexpr const char* skins = "LobbyArenaSelectSkinPanel";
    static constexpr const char* talents = "LobbyArenaSelectTalentPanel";
    static constexpr const char* pets = "LobbyArenaSelectPetPanel";
    static constexpr const char* lanes = "LobbyRecommendWayPanel";
    static constexpr const char* chat = "LobbyArenaSelectHeroChatPanel";

    // Needs a player who is logged in, so it is used only after EnterChoice. It is called anew for
    // each check instead of keeping the reference.
    static const SummonerInfo& Own() { return *SummonerMgr::Instance().Player()->SummonerInfo; }

    static RoomStates State() {
        const Ref<Room> room = RoomMgr::Instance().CurRoom();
        // Invalid without a room, so that a wait can go on asking while the room comes or goes.
        return room ? room->RoomInfo->States : RoomStates::Invalid;
    }

    // With computer players as teammates and opponents.
    void EnterChoice() {
        AwaitLobby();
        // Each panel opens as a result of the press before it, so the order is fixed.
        Press("LobbyMainNewPanel", "5V5Button");
        Press("LobbyArenaMatchRoomPanel", "StartButton");
        Press("LobbyMatchSurePanel", "AcceptButton");
        AwaitChoice();
    }
};

TEST_F(ChoiceRoadThreadsTest, HeroSkinTalentAndPetAreChosenByTouch) {
    EnterChoice();
    Picture("choice");
    EXPECT_FALSE(Visible(choice, "HeroPosPanel"));
    PressAnyway(choice, "StartButton");   // gray: there is no hero yet
    // The room is still in the selecting state, so the press had no effect.
    EXPECT_EQ(State(), RoomStates::SelectHeroSelect);
    PressRow(heroes, "lstHero", 1);
    ASSERT_TRUE(Until([] { return Own().HeroId() != 0; }));
    // Kept because the id is no longer 0 from here on: the second choice shows only as a
    // difference from the first.
    const int first = Own().HeroId();
    Press("LobbyArenaSelectFullHeroPanel", "ExpandButton");
    Picture("all");
    Press("LobbyArenaSelectFullHeroPanel", "Tank");
    Picture("tanks");
    Press("LobbyArenaSelectFullHeroPanel", "RetractHeroViewBtn");
    PressRow(heroes, "lstHero", 2);
    ASSERT_TRUE(Until([&] { return Own().HeroId() != first; }));
    Picture("hero");

    Press(choice, "btnTalent");
    // Rows count from 0, so this is the fourth talent. The id expected below depends on the order
    // of the list.
    PressRow(talents, "SkillLayout", 3);
    Picture("talents");
    Press(talents, "btnComfirm");
    EXPECT_TRUE(Until([] { return Own().GeniusSkillId == 701000; }));
    Press(choice, "btnPet");
    PressRow(pets, "petList", 1);
    Picture("pets");
    // Read before the press, as the answer may arrive at any time after it.
    const int before = Own().PetId;
    Press(pets, "btnSelect");
    EXPECT_TRUE(Until([&] { return Own().PetId != before; }));
    Press(choice, "RecommendWayBtn");
    Picture("lanes");
    PressRow(lanes, "SelectWayList", 0);
    EXPECT_TRUE(Until([&] {
        // Tried on each round of the wait, because the window may open late or not at all.
        TryPress("WindowConfirmPanel", "OkButton");   // another lane may suit the hero better
        return int(Own().CurWay) == 1;
    }));
    Press(lanes, "CloseBtn");

    Press(chat, "ShowChatBtn");
    Picture("chat");
    PressRow(chat, "lstChatFast", 0);
    Press(chat, "HideChatBtn");
    Type(chat, "ChatInputField", "Who heals?");
    // The ban is put straight into the client's data and taken out again below. The text isn't
    // typed a second time, so the refused press has to leave it in the field.
    PropStatusManager::Instance().AddPropStatus(PropStatusType::ChatBan, INT_MAX, 0);
    Press(chat, "SendBtn");
    Press("WindowConfirmPanel", "AlertButton");   // a window says how long the player is banned from the chat
    PropStatusManager::Instance().DeletePropStatus(PropStatusType::ChatBan);
    Press(chat, "SendBtn");
    EXPECT_TRUE(Until([&] { return Visible(chat, "ChatBubble0"); }));
    Picture("said");

    Press(choice, "StartButton");
    // Waits for the room's state and for the screen, as the one can change before the other.
    ASSERT_TRUE(Until([&] { return State() == RoomStates::SelectHeroReady && Visible(skins, "lstSkin"); }));
    // The hero screens are hidden before the skin screen is shown, so this needs no wait of its
    // own.
    EXPECT_FALSE(Shown(heroes));
    PressRow(skins, "lstSkin", 1);
    // The second row holds the skin whose id ends in 01; an id such as 100401 leaves 1.
    EXPECT_TRUE(Until([] { return Own().SkinId() % 100 == 1; }));
    Picture("skins");
    EXPECT_TRUE(Until([] { return !InLobby(); }));   // the battle begins
}

// Takes another hero and confirms before the lobby has received the first choice.
TEST_F(ChoiceRoadThreadsTest, ASlowLobbyStillConfirmsTheLastChosenHero) {
    EnterChoice();
    // Set only now, so that entering the room isn't slowed down as well.
    server.Set({.delayMs = 300});
    // Both heroes are pressed without a wait between them, so the second choice is made before the
    // first is answered.
    PressRow(heroes, "lstHero", 1);
    PressRow(heroes, "lstHero", 2);
    ASSERT_TRUE(Until([] { return Own().HeroId() != 0; }));
    const int first = Own().HeroId();
    // Pressed while the client still knows only the first hero; the next check makes sure of that.
    Press(choice, "StartButton");
    EXPECT_EQ(Own().HeroId(), first);
    ASSERT_TRUE(Until([] { return State() == RoomStates::SelectHeroReady; }));
    // The lobby has confirmed the second hero, although the client still had the first when the
    // button was pressed.
    EXPECT_NE(Own().HeroId(), first);
}

// Players who do nothing get a hero when the time is over.
TEST_F(ChoiceRoadThreadsTest, AHeroIsAssignedWhenTimeRunsOut) {
    EnterChoice();
    // Nothing is pressed after entering. The state, the hero and the skin screen are awaited one
    // by one, so the test doesn't depend on their arriving together.
    ASSERT_TRUE(Until([] { return State() == RoomStates::SelectHeroReady; }));
    EXPECT_TRUE(Until([] { return Own().HeroId() != 0; }));
    EXPECT_TRUE(Until([&] { return Visible(skins, "lstSkin"); }));
}
}   // namespace
