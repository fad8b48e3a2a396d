/*
 * Shows, chooses and raises talents on two pages, runes and glyphs. Both pages share the same
 * code: a Kinds value says which kinds belong to a page, where its state lies and which reply
 * number it uses. A choice is stored in the page, and a later raise works on that stored kind.
 * After a raise, the power is computed anew before the client hears of the attributes. Replies are
 * bare lists of numbers whose length and signs carry meaning.
 */
#include "sandbox/growth/runes/rune_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "messages/TalentSystem.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/talent_open_configDB.h"
#include "tables/talentsystemDB.h"
#include "tables/talentsystemattriDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

// A talent's id is its kind * 100 + its level.
struct RuneServer::Kinds {
    int32_t first, count, talk;
    // Points to the member of Talents, runes or glyphs, that the methods work on.
    Talents::Page Talents::* page;

    bool has(int32_t kind) const { return kind >= first && kind < first + count; }
    // The row of the first level holds the role level that opens the kind; for kind 11 that is row
    // 1101.
    static bool isOpen(const Role& role, int32_t kind)
    {
        return role.level >= JsonDB::Get_talent_open_configDB(kind * 100 + 1)->_level;
    }
    // A kind without a stored level counts as level 1: kind 3 gives 301, and kind 1 stored at
    // level 3 gives 103.
    int32_t talentOf(const Role& role, int32_t kind) const
    {
        const auto& levels = (role.state<Talents>().*page).levels;
        const auto level = levels.find(kind);
        return kind * 100 + (level == levels.end() ? 1 : level->second);
    }
    // Returns the talent's id, which is negative while it is locked, and the id of its next level.
    // The item for that follows, how many of it the player has, and how many he needs.
    List<int32_t> describe(const Role& role, int32_t kind) const
    {
        // Kind 0 means that nothing has been chosen yet.
        if (kind == 0)
            return {0};
        const auto row = JsonDB::Get_talentsystemDB(talentOf(role, kind));
        const int32_t id = isOpen(role, kind) ? row->_id : -row->_id;
        // The highest level has no next one, so the list ends after two numbers. Readers must
        // check its size before they use the cost.
        if (row->_next_id == 0)
            return {id, 0};
        // Just the first pair of the cost is described, while raise hands the whole cost to take.
        const DBVector2 cost = TableText::pairs(row->_consume)[0];
        return {id, row->_next_id, cost._key, int32_t(role.state<Belongings>().count(cost._key)),
                int32_t(cost._value)};
    }
    bool canRaiseOne(const Role& role) const
    {
        enum { Talent, Next, Material, Held, Needed, all };
        // Skips kinds at their highest level, whose list is shorter than five, and locked ones,
        // whose id is negative.
        for (int32_t kind = first; kind < first + count; ++kind)
            if (const List<int32_t> state = describe(role, kind);
                state.size() == all && state[Talent] > 0 && state[Held] >= state[Needed])
                return true;
        return false;
    }
};

static constexpr int32_t talentWindow = 11;

static Ref<TalentSystem::Talentsystem> stateOf(const List<int32_t>& numbers)
{
    const auto state = make<TalentSystem::Talentsystem>();
    state->windowparam = numbers;
    return state;
}

// Sums both pages, because they share one entry in the powers. A talent that was never raised has
// no stored level and adds nothing, though it is shown as level 1.
static void enterTalentPower(const Role& role)
{
    AttributeSum all;
    const Talents& talents = role.state<Talents>();
    for (const auto* page : {&talents.runes, &talents.glyphs})
        for (const auto& [kind, level] : page->levels)
            all.add(JsonDB::Get_talentsystemattriDB(kind * 100 + level)->_attributecolumn);
    role.state<FeaturePowers>().byFeature["talents"] = all.fightPower();
}

void RuneServer::onOpen()
{
    answer("talent", 100, &RuneServer::showRunes);
    answer("talent", 101, &RuneServer::showGlyphs);
    answer("talent", 102, &RuneServer::chooseRune);
    answer("talent", 103, &RuneServer::chooseGlyph);
    answer("talent", 104, &RuneServer::raiseRune);
    answer("talent", 105, &RuneServer::raiseGlyph);
}

void RuneServer::makeVeteran(Role& role)
{
    // Rune kind 1 at level 3, that is talent 103. The power must be entered here, as no raise does
    // it.
    role.state<Talents>().runes.levels[1] = 3;
    enterTalentPower(role);
}

// Runes are kinds 1 to 5 and glyphs 11 to 17, so their ids do not overlap.
static constexpr int32_t runes = 5, glyphs = 7, firstGlyph = 11;

bool RuneServer::canRaiseRune(const Role& role)
{
    return Kinds{1, runes, 1, &Talents::runes}.canRaiseOne(role);
}

bool RuneServer::canRaiseGlyph(const Role& role)
{
    return Kinds{firstGlyph, glyphs, 2, &Talents::glyphs}.canRaiseOne(role);
}

void RuneServer::showRunes(Session& session)
{
    show(session, {1, runes, 1, &Talents::runes});
}

void RuneServer::showGlyphs(Session& session)
{
    show(session, {firstGlyph, glyphs, 2, &Talents::glyphs});
}

void RuneServer::chooseRune(Session& session, const Text& talent)
{
    choose(session, {1, runes, 1, &Talents::runes}, talent);
}

void RuneServer::chooseGlyph(Session& session, const Text& talent)
{
    choose(session, {firstGlyph, glyphs, 2, &Talents::glyphs}, talent);
}

void RuneServer::raiseRune(Session& session, const Text& howFar)
{
    raise(session, {1, runes, 1, &Talents::runes}, howFar);
}

void RuneServer::raiseGlyph(Session& session, const Text& howFar)
{
    raise(session, {firstGlyph, glyphs, 2, &Talents::glyphs}, howFar);
}

// Sends one id for each kind of the page, then the description of the chosen one. For runes that
// makes up to 10 numbers, or 6 while nothing is chosen, the last being 0.
void RuneServer::show(Session& session, const Kinds& kinds)
{
    const List<int32_t> numbers;
    for (int32_t kind = kinds.first; kind < kinds.first + kinds.count; ++kind)
        numbers.add(kinds.describe(*session.role, kind)[0]);
    numbers.addAll(
        kinds.describe(*session.role, (session.role->state<Talents>().*kinds.page).chosen));
    session.replyToWindow(talentWindow, kinds.talk, stateOf(numbers));
    tellNeeds(session, kinds);
}

void RuneServer::choose(Session& session, const Kinds& kinds, const Text& talent)
{
    // Drops the level, so "103" chooses kind 1 whatever level the client named.
    const int32_t kind = BQUtil::ParseInt(talent) / 100;
    // Keeps a glyph from being chosen on the page of runes and the reverse. A locked kind can be
    // chosen, but raise ignores it.
    if (!kinds.has(kind))
        return;
    (session.role->state<Talents>().*kinds.page).chosen = kind;
    session.replyToWindow(talentWindow, 3, stateOf(kinds.describe(*session.role, kind)));
}

// Raises the chosen talent by one level, or as far as the material reaches if `howFar` is "2".
void RuneServer::raise(Session& session, const Kinds& kinds, const Text& howFar)
{
    Talents::Page& page = session.role->state<Talents>().*kinds.page;
    const int32_t kind = page.chosen;
    if (kind == 0 || !Kinds::isOpen(*session.role, kind))
        return;
    bool hasRisen = false;
    // Looked up anew at each call, because the loop below changes the level.
    const auto row = [&] {
        return JsonDB::Get_talentsystemDB(kinds.talentOf(*session.role, kind));
    };
    // Checking for a next level first keeps material from being taken at the highest one. With "2"
    // the loop goes on until that level is reached or take fails.
    while (row()->_next_id != 0 && take(session, row()->_consume)) {
        // The level is the last two digits of the id: 104 gives 4.
        page.levels[kind] = row()->_next_id % 100;
        hasRisen = true;
        if (howFar != "2")
            break;
    }
    if (hasRisen)
        tellPower(session);
    else
        session.refuse("升级材料不足");
    // Reply 5 reports a raise; otherwise reply 3 repeats the description, as after a choice.
    session.replyToWindow(talentWindow, hasRisen ? 5 : 3,
                          stateOf(kinds.describe(*session.role, kind)));
    tellNeeds(session, kinds);
}

void RuneServer::tellNeeds(Session& session, const Kinds& kinds)
{
    const auto needs = make<TalentSystem::Consume>();
    for (int32_t kind = kinds.first; kind < kinds.first + kinds.count; ++kind) {
        const List<int32_t> state = kinds.describe(*session.role, kind);
        needs->listConsume.add(make<TalentSystem::NeedItem>());
        // Locked talents have negative ids, but are listed here by their plain id.
        needs->listConsume.back()->nTalentId = std::abs(state[0]);
        // At the highest level the list has two numbers, and the need is 0.
        needs->listConsume.back()->nNeedNum = state.size() > 4 ? state[4] : 0;
    }
    session.replyToWindow(talentWindow, 6, needs);
}

void RuneServer::tellPower(Session& session)
{
    // Comes first, so that the attributes are told after the new power is in place.
    enterTalentPower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

}
