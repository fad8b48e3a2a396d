/*
 * Keeps the seller's offer and shows it a page at a time. hear tells a full offer from a change to
 * one button: list rebuilds all wines and redraws, change updates one stored wine and its row if
 * visible. Turning a page shows the stored data at once and then asks the seller for fresh waiting
 * times. The wines are the source for every redraw, so a change must reach them as well as the
 * row.
 */
#include "activities/bonfire/wine.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

// Place, page and order all derive from this number, and each wine carries it along as
// pageItemMaxNum for Wine::slot.
static constexpr int32_t perPage = 4;

void WineListData::onCreate()
{
    listen(InterMsg::InterProtocol::cResNPCTalkWindow, &WineListData::hear);
}

void WineListData::Init(const Value& param)
{
    if (param)
        hear(param.to<ValueMap>());
}

void WineListData::hear(const ValueMap& window)
{
    enum { Wines = 4 };
    enum { Offer, Button };
    const Text words = window.get("msg", "").to<Text>();
    if (window.get("windowid", 0).to<int32_t>() != Wines)
        return;
    // Must be set before list runs, which copies it into each wine as the address for orders.
    seller = window.get("srcid", 0u).to<uint32_t>();
    if (window.get("talkid", 0).to<int32_t>() == Offer)
        list(words);
    else
        change(words);
}

// Reads the seller's offer: "name|experience|description|button,state|second button#...". Not every
// wine has a second button.
void WineListData::list(const Text& offer)
{
    wines.clear();
    for (const Text& entry : StringHelper::SplitString(offer, '#')) {
        const List<Text> fields = StringHelper::SplitString(entry, '|');
        // The first four fields are required. A skipped entry takes no place, since places count
        // the wines already added.
        if (fields.size() < 4)
            continue;
        const List<Text> button = StringHelper::SplitString(fields[3], ',');
        button.resize(2);
        const int32_t place = wines.size();
        // The sixth wine has place 5 and so gets page 5 / 4 + 1 = 2 and order 5 % 4 = 1.
        wines.add({.name = fields[0],
                   .btn_drink_text = button[0],
                   .btn_drink_state = BQUtil::ParseInt(button[1]),
                   .btn_cube_text = fields.size() > 4 ? std::optional(fields[4]) : std::nullopt,
                   .exp = BQUtil::ParseInt(fields[1]),
                   .descript = fields[2],
                   .page = place / perPage + 1,
                   .order = place % perPage,
                   .pageItemMaxNum = perPage,
                   .npcID = seller});
    }
    // Stays on the page the player is reading; showPage moves him back if the new offer has fewer
    // pages.
    showPage(page);
}

// Changes the button of one wine: "SLOT?text,state", where SLOT is its place in the whole list,
// from 0.
void WineListData::change(const Text& button)
{
    const size_t end = button.find('?');
    const int32_t slot = BQUtil::ParseInt(button.substr(0, end));
    // Without a '?' there is no button text, and a slot outside the list, including any slot while
    // the list is empty, has no wine to change.
    if (end == Text::npos || !isWithin(slot, 0, wines.size() - 1))
        return;
    const List<Text> parts = StringHelper::SplitString(button.substr(end + 1), ',');
    parts.resize(2);
    wines[slot].btn_drink_text = parts[0];
    wines[slot].btn_drink_state = BQUtil::ParseInt(parts[1]);
    // Only the current page has rows. Slot 6 is row 2 of page 2; on another page the stored change
    // shows once the player turns there.
    if (slot / perPage + 1 == page)
        shownRows<Wine>(wine_grid)[slot % perPage]->SetButtonTextAndCountDown(
            button.substr(end + 1));
}

void WineListData::showPage(int32_t page)
{
    // Rounds up, so 9 wines need (9 + 3) / 4 = 3 pages. An empty list still has one page, which
    // keeps the range for clamp valid.
    const int32_t pages = std::max(1, (wines.size() + perPage - 1) / perPage);
    // The clamp makes the buttons stop at the first and last page, so PreviousClick and NextClick
    // need no check of their own.
    this->page = std::clamp(page, 1, pages);
    const List<WineDetail> shown;
    for (const WineDetail& wine : wines)
        if (wine.page == this->page)
            shown.add(wine);
    showRows(wine_grid, wine_pref, shown, &Wine::setDetail);
    page_lbl->setText(std::to_string(this->page) + "/" + std::to_string(pages));
}

// Shows another page and asks the seller again, who knows how long the player must still wait for
// each wine.
void WineListData::turnTo(int32_t page)
{
    showPage(page);
    Global::mInterClient->NpcTalk(seller, "", 0, 0);
}

void WineListData::PreviousClick()
{
    turnTo(page - 1);
}

void WineListData::NextClick()
{
    turnTo(page + 1);
}

void WineListData::CloseClick()
{
    UIManager::Close("winepanel");
}
