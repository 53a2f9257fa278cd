/*
 * Keeps the five combining places and the bags that feed them. A bag's list and Num date from its
 * last Fill, whereas CountOf looks at the places anew at each call.
 */
#include "lobby/runes/rune_compose.h"
#include "engine/text/localization.h"
#include "lobby/runes/rune_helper.h"

int RuneComposeDataMgr::SetEmptyComposeRune(const Ref<Rune>& rune, bool isInComposeInlayBag) {
    // Takes the first gap: with places 0 and 2 in use, the rune goes to 1.
    const auto place = std::ranges::find_if(RuneCompose, std::logical_not(), &RuneComposeBagItem::rune);
    if (place == RuneCompose.end()) return -1;
    *place = {rune, isInComposeInlayBag};
    return int(place - RuneCompose.begin());
}

int RuneComposeDataMgr::GetInComposeRuneNum(const Rune& rune, bool isInInlayBag) const {
    return int(std::ranges::count_if(RuneCompose, [&](const RuneComposeBagItem& item) {
        // Copies from pages and free copies of the same rune are counted apart.
        return item.rune.get() == &rune && item.InComposeInlayBag == isInInlayBag;
    }));
}

std::string RuneComposeBagCategory::NameText() const {
    return IsInlayBagCategory() ? LocalText("Rune.InlaySign") : LocalText("Rune.Level", Level);
}

int RuneComposeBagCategory::CountOf(const Rune& rune) const {
    return IsInlayBagCategory() ? RuneHelper::GetRuneComposeMaxInlaySurplusNum(rune)
                                : RuneHelper::GetRuneComposeSurplusNum(rune);
}

void RuneComposeBagCategory::Fill() {
    lstRunes = RuneHelper::GetRunes(IsInlayBagCategory() ? RuneFilterMode::Compose_MaxInlay_AllType
                                                         : RuneFilterMode::Compose_Level_Surplus,
                                    Level, RuneHelper::ComparisonRuneType);
    // Must come before the erasing: a new rune from a page still counts here when all its copies
    // are already in the places.
    HasNew = std::ranges::any_of(lstRunes, &Rune::IsNew);
    std::erase_if(lstRunes, [this](const Ref<Rune>& rune) { return CountOf(*rune) <= 0; });
    Num = 0;
    for (const Ref<Rune>& rune : lstRunes) Num += CountOf(*rune);
}

RuneComposeBagCategory* RuneBagCategoryMgr::GetComposeBag(int level) {
    const auto bag = std::ranges::find(LstRuneBagCategory, level, &RuneComposeBagCategory::Level);
    // Points into a fixed array, so it stays valid when bags are refilled.
    return bag == LstRuneBagCategory.end() ? nullptr : &*bag;
}
