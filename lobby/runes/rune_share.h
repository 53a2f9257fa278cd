#pragma once
#include "core/app/universe_parts.h"
#include "lobby/players/player_look.h"
#include "lobby/runes/rune_pages.h"

namespace GameMsg {
struct RuneObserveSingleRunePageResponse;
struct RuneQueryHeroSupriorityTopRunePageResponse;
}   // namespace GameMsg

// The inner page that the recommendations show.
enum class PanelRuneRecommendTabType : int { None, RuneRecommend, RuneRuneGreatShare };

// Another player's shared page: its screens read it here, as the screens of the player's own pages do in
// RunePageMgr. There is only one at a time.
class RuneShareMgr : public TDataSingleton<RuneShareMgr>, public IClear {
public:
    TSimpleNotifier<Ref<RunePage>> CurRuneShare;
    TSimpleNotifierEnum<RunePageAuxiliaryType> RuneAuxiliaryType;
    TSimpleNotifier<Ref<RuneSkill>> CurRuneSkill;
    TSimpleNotifier<Ref<RuneHole>> CurRuneHole;
    TSimpleNotifierEnum<RuneType> InlayRuneType{RuneType::ItConcerns};
    TSimpleNotifier<bool> IsRuneShareOpenPanel;   // the chat is open for sharing a page

    PanelRuneRecommendTabType OpenPanelType{};
    int runeRuneRecommendHeroId = 0, runeRuneGreatShareHeroId = 0;   // last shown on each page

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }
};

// The data behind the screens of a rune page.
struct RuneView {
    TSimpleNotifier<Ref<RunePage>>& page;
    TSimpleNotifierEnum<RunePageAuxiliaryType>& side;   // the view beside it
    TSimpleNotifier<Ref<RuneHole>>& hole;
    TSimpleNotifier<Ref<RuneSkill>>& skill;
    TSimpleNotifierEnum<RuneType>& type;   // the category
    bool own;                              // the player may change it

    static RuneView Own();
    static RuneView Shared();
};

// The page of a player who wins a lot with a hero.
struct RuneGreatShareData : PlayerLook {
    std::string roleId;
    int totalTimes = 0, winTimes = 0, rank = 0;   // battles fought, battles won, place in the list
    int runePageId = 0, totalLevel = 0;
    std::vector<RunePageAttr> pageAttrs;
};

class RuneGreatShareMgr : public TDataSingleton<RuneGreatShareMgr>, public IClear {
public:
    std::vector<RuneGreatShareData> pages;   // for the current hero, best first
    void Clear() override { pages.clear(); }

protected:
    void OnUnload() override { Clear(); }
};

// Builds them from the lobby's responses.
class RuneShareBusiness final : public BaseSceneBusiness {
public:
    static void AskForPage(const std::string& uid, int pageId);

private:
    void OnStart() override;
    void OnPage(const GameMsg::RuneObserveSingleRunePageResponse& answer);
    void OnGreatPages(const GameMsg::RuneQueryHeroSupriorityTopRunePageResponse& answer);
};
