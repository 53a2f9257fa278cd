/*
 * Builds rune pages and holds the player's runes and pages. One table of positions serves both
 * ways: RuneTypeOfHole searches it for a position's kind, and RuneCategory makes its holes from
 * it, so the two can't disagree. RunePage makes the four categories, each of which picks its
 * skills from the tables. The attribute texts come from the localization, and the two managers
 * empty their maps when they unload.
 */
#include "lobby/runes/rune_pages.h"
#include "base/fields.h"
#include "engine/text/localization.h"
#include "engine/text/told_text.h"
#include <cmath>

// The holes of each category, in order.
static constexpr std::array<std::initializer_list<int>, 4> places = {{
    {1, 4, 7, 11, 15, 19, 23, 27},
    {2, 5, 8, 12, 16, 20, 24, 28},
    {3, 6, 9, 13, 17, 21, 25, 29},
    {10, 14, 18, 22, 26, 30},
}};

// Position 10 is in the fourth list, at index 3, so the result is RuneType(3). The order of the
// lists therefore has to match the values of RuneType.
RuneType RuneTypeOfHole(int pos) {
    for (std::size_t type = 0; type < places.size(); ++type)
        if (std::ranges::find(places[type], pos) != places[type].end()) return RuneType(type);
    return RuneType::None;
}

// Goes through the values of RuneSkillId and keeps the skills whose table row names this kind;
// values without a row are skipped. RuneSkill refers to the row itself, so the tables must outlive
// the page.
RuneCategory::RuneCategory(RuneType type) : Type(type) {
    for (const EnumText& each : EnumTexts(RuneSkillId()))
        if (const RuneSkillData* const skill = RuneSkillDataMgr::Instance().GetRuneSkillData(each.value);
            skill && skill->Type() == type)
            LstRuneSkill.push_back(make<RuneSkill>(*skill));
    // The index is the size before the insertion, so the holes get 0, 1, 2 and so on. A kind
    // without a list makes at() throw.
    for (const int pos : places.at(std::size_t(type)))
        LstRuneHole.push_back(make<RuneHole>(pos, int(LstRuneHole.size())));
}

RunePage::RunePage(int id, std::string_view name) : RunePageID(id), RunePageName(ToldText(name)) {
    for (const RuneType type :
         {RuneType::ItConcerns, RuneType::SoulIndia, RuneType::Printing, RuneType::Essence})
        LstRuneCategory.push_back(make<RuneCategory>(type));
}

int RunePage::GetRuneAttrValue(RuneAttributeType type) const {
    const auto found = std::ranges::find(LstRunePageAttr, type, &RunePageAttr::RuneAttrType);
    return found == LstRunePageAttr.end() ? 0 : found->RunePageAttrValue;
}

std::vector<int> RunePage::GetRunePassives() const {
    std::vector<int> skills;
    for (const Ref<RuneCategory>& category : LstRuneCategory)
        for (const Ref<RuneSkill>& skill : category->LstRuneSkill)
            if (skill->Active.Value()) skills.push_back(skill->SkillID());
    return skills;
}

// ---- Texts

static std::string KeyOf(const char* format, RuneAttributeType type) {
    // The result is a key, not the final text: the callers look it up a second time.
    return LocalText(format, PrintField(shapeOf<RuneAttributeType>, &type));
}

// For example, 1250 gives 12.5.
float RunePageAttr::GetAttrValue(int hundredths) { return float(hundredths) / 100; }

bool RunePageAttr::IsNeedSign() const {
    using enum RuneAttributeType;
    return RuneAttrType == Attack_Speed || RuneAttrType == Attack_Vampire || RuneAttrType == Magic_Reply ||
           RuneAttrType == Cooling_Down || RuneAttrType == Cri || RuneAttrType == SpeedRate;
}

std::string RunePageAttr::RuneAttrName() const {
    return LocalText(KeyOf("Msg_RuneAttrNameFormat", RuneAttrType));
}

std::string RunePageAttr::RuneAttrValue() const {
    const std::string value =
        RunePageAttrValue < 1 ? "" : LocalText("RuneAttrValue", GetAttrValue(RunePageAttrValue));
    return IsNeedSign() ? value + "<value>%</value>" : value;
}

std::string RunePageAttr::GetRuneAttributeDes() const {
    if (RunePageAttrValue < 1) return "";
    return LocalText(KeyOf("Msg_RuneAttrFormat", RuneAttrType), GetAttrValue(RunePageAttrValue));
}

// ---- The player's runes and pages

static auto FindById(const auto& all, int id) {
    const auto found = all.find(id);
    return found == all.end() ? nullptr : found->second;
}

Ref<Rune> RuneMgr::GetRune(int runeId) const { return FindById(DicRune, runeId); }

// Searches by table id, not by the server's id, and takes the count of the first match.
int RuneMgr::GetRuneHaveNumber(int tableId) const {
    const auto found = std::ranges::find_if(DicRune, [tableId](const auto& entry) {
        return entry.second->Data && entry.second->Data->id == tableId;
    });
    return found == DicRune.end() ? 0 : found->second->StackNum;
}

// Also runs from OnLoad, so loading starts with no runes and the bag filter at All.
void RuneMgr::OnUnload() {
    DicRune.clear();
    InlayRuneType.SetValue(RuneType::All);
}

Ref<RunePage> RunePageMgr::GetRunePage(int pageId) const { return FindById(DicRunePage, pageId); }

void RunePageMgr::OnUnload() {
    HasResponseRunePage.SetValue(false);
    HasResponseRunePage.Clear();
    RunePageNotifier.Clear();
    CurRuneHole.Clear();
    CurRuneSkill.Clear();
    DicRunePage.clear();
}
