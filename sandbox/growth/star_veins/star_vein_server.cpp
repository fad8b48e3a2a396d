/*
 * Keeps the pages of a role's star veins, each with its present row in StarPulseDB and its present
 * break-through. A click goes to light, which moves a page on by one row with some luck, or to
 * breakThrough, which raises the bonus of a page that is whole. Both compute the power anew after
 * a success, and each click ends in tellOutcome, which sends the result and then the whole state.
 */
#include "sandbox/growth/star_veins/star_vein_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "growth/star_veins/star_vein_rows.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "tables/StarPulseBreakConfigDB.h"
#include "tables/StarPulseDB.h"

namespace sandbox {

namespace {

// Chances and bonuses are counted in ten-thousandths, so 10000 is the whole and 500 is 5%.
constexpr int32_t starWindow = 107, firstBreak = 1, certainty = 10000;

// The rows of a page follow one another from its base row, so the level is simply added to it. A
// page at level 4 stands at the base row + 4.
Ref<StarPulse::rPageInfo> beginPage(const StarPlace& place, int32_t level = 0)
{
    const auto page = make<StarPulse::rPageInfo>();
    page->nChapterId = place.chapter;
    page->nPageId = place.page;
    page->nAttriId = place.baseRow() + level;
    page->nBreakId = firstBreak;
    return page;
}

// Only the present row of each page counts, not the ones before it. The page's break-through
// raises each value: 200 with a bonus of 500 gives 200 * 10500 / 10000 = 210. The division drops
// fractions, value by value.
int64_t powerOfVeins(const StarVeinServer::Veins& veins)
{
    Map<int32_t, int64_t> attributes;
    for (const auto& page : veins.pages)
        for (const DBVector2& attribute :
             TableText::pairs(JsonDB::Get_StarPulseDB(page->nAttriId)->_attributecolumn))
            attributes[attribute._key] +=
                int64_t(attribute._value) * (certainty + page->nBreakPerc) / certainty;
    return Global::ComputeFightByAttri(attributes);
}

}

void StarVeinServer::onOpen()
{
    answer("StarPulse", 100, &StarVeinServer::tellState);
    answer("StarPulse", 101, &StarVeinServer::click);
}

void StarVeinServer::makeVeteran(Role& role)
{
    constexpr int32_t whole = 6;
    Veins& veins = role.state<Veins>();
    veins.page = 2;
    // The first page is whole and can break through at once. The second stands at level 4, so
    // there are still stars to light.
    veins.pages = {beginPage({1, 1}, whole), beginPage({1, 2}, whole - 2)};
    role.state<FeaturePowers>().byFeature["stars"] = powerOfVeins(veins);
    for (const auto& [type, count] : {std::pair(7651, 30), {7652, 12}, {7653, 1}})
        role.state<Belongings>().stack(type, count);
}

// Any one of the materials can light a star, but a break-through takes all of them.
bool StarVeinServer::hasWork(const Role& role)
{
    const Belongings& own = role.state<Belongings>();
    const auto isHeld = [&](const DBVector2& material) {
        return own.count(material._key) >= material._value;
    };
    return std::ranges::any_of(role.state<Veins>().pages.view(), [&](const auto& page) {
        const StarPulseDB& row = *JsonDB::Get_StarPulseDB(page->nAttriId);
        // A page with a next row still has stars to light and needs the level and one material. A
        // whole page can only break through, which is no longer possible when its break-through
        // has no next one.
        if (row._next_id > 0)
            return role.level >= row._need_level &&
                   std::ranges::any_of(TableText::pairs(row._need_item).view(), isHeld);
        const auto present = JsonDB::StarPulseBreakConfigDBDict.get(page->nBreakId);
        return present && present->_next_id != 0 && own.holds(present->_need_item);
    });
}

void StarVeinServer::tellState(Session& session)
{
    Veins& veins = session.role->state<Veins>();
    // A role without pages gets the first page of the first chapter when its state is first told.
    if (veins.pages.empty())
        veins.pages.add(beginPage({1, 1}));
    const auto state = make<StarPulse::S_C_OpenPanel>();
    state->nChapter = veins.chapter;
    state->nPage = veins.page;
    state->listActiveAttri = veins.pages;
    session.replyToWindow(starWindow, 1, state);
}

void StarVeinServer::click(Session& session, const StarPulse::C_S_ClickButton& press)
{
    constexpr int32_t breaks = 2;
    for (const auto& page : session.role->state<Veins>().pages)
        if (page->nChapterId == press.nChapter && page->nPageId == press.nPage)
            return press.nClickType == breaks ? breakThrough(session, *page)
                                              : light(session, *page, press.nItemID);
    // Reached when the role has no such page, for example one that it hasn't opened yet.
    tellOutcome(session, false, false);
}

void StarVeinServer::light(Session& session, StarPulse::rPageInfo& page, int32_t material)
{
    const StarPulseDB& row = *JsonDB::Get_StarPulseDB(page.nAttriId);
    const List<DBVector2> materials = TableText::pairs(row._need_item);
    const List<Text> rates = TableText::entries(row._success_rate, ';');
    int32_t chosen = 0;
    // The position found here serves for the rates as well, since the two lists of the row run in
    // parallel.
    while (chosen < materials.size() && materials[chosen]._key != material)
        ++chosen;
    // The order matters: a material that isn't in the list is ruled out before materials[chosen]
    // is read, and take comes last, so that nothing is spent when the page is whole or the level
    // too low.
    if (row._next_id < 1 || chosen == materials.size() || session.role->level < row._need_level ||
        !take(session, material, materials[chosen]._value)) {
        NoticeServer::notice(session, "材料或等级不足");
        return tellOutcome(session, false, false);
    }
    // The material is spent by now, whatever the outcome. A rate of 3000 wins for draws below
    // 3000, and a rate of 10000 always wins.
    const bool isLit = Random::index(certainty) < BQUtil::ParseInt(rates[chosen]);
    Veins& veins = session.role->state<Veins>();
    if (isLit) {
        page.nAttriId = row._next_id;
        StarPlace next{page.nChapterId, page.nPageId + 1};
        // After the last page of a chapter comes the first of the next one. If the table has no
        // page 3 in chapter 1, the place becomes chapter 2, page 1.
        if (!JsonDB::StarPulseDBDict.has(next.baseRow()))
            next = {page.nChapterId + 1, 1};
        // Looks at the row that has just been reached. The next page is added at the moment this
        // one becomes whole, which happens once, as a whole page can't be lit further. After the
        // last page of all, nothing is added.
        const bool isWhole = JsonDB::Get_StarPulseDB(page.nAttriId)->_next_id < 1;
        if (isWhole && JsonDB::StarPulseDBDict.has(next.baseRow())) {
            veins.pages.add(beginPage(next));
            veins.chapter = next.chapter;
            veins.page = next.page;
        }
        session.role->state<FeaturePowers>().byFeature["stars"] = powerOfVeins(veins);
        part<CharacterServer>().tellAttributes(session);
    }
    tellOutcome(session, isLit, true);
}

void StarVeinServer::breakThrough(Session& session, StarPulse::rPageInfo& page)
{
    const auto present = JsonDB::StarPulseBreakConfigDBDict.get(page.nBreakId);
    const auto next = present ? JsonDB::StarPulseBreakConfigDBDict.get(present->_next_id) : nullptr;
    const List<DBVector2> materials = TableText::pairs(present ? present->_need_item : "");
    // Refused if there is no further break-through, if a material is short, or if stars are still
    // unlit. All materials are checked together before the first is taken, so a refusal costs
    // nothing.
    if (!next || !session.role->state<Belongings>().holds(present->_need_item) ||
        JsonDB::Get_StarPulseDB(page.nAttriId)->_next_id > 0) {
        NoticeServer::notice(session, "突破材料不足");
        return tellOutcome(session, false, false);
    }
    for (const DBVector2& material : materials)
        take(session, material._key, material._value);
    page.nBreakId = next->_id;
    // The bonus replaces the old one instead of adding to it. It has to be set before the power is
    // computed.
    page.nBreakPerc = next->_add;
    session.role->state<FeaturePowers>().byFeature["stars"] =
        powerOfVeins(session.role->state<Veins>());
    part<CharacterServer>().tellAttributes(session);
    tellOutcome(session, true, true);
}

// The outcome is told before the new state, because that may lead the player to the next page.
void StarVeinServer::tellOutcome(Session& session, bool isSuccess, bool mayGoOn)
{
    const auto outcome = make<StarPulse::S_C_ClickButton>();
    outcome->bSuccess = isSuccess;
    // False for a refused click. It is true after bad luck too, since the player may then try
    // again.
    outcome->bContinue = mayGoOn;
    session.replyToWindow(starWindow, 2, outcome);
    tellState(session);
}

}
