/*
 * Shows the pages of stars according to the server's last state, which is kept in Info. onCreate
 * asks for that state, ShowState picks a page when it comes, and goTo redraws the panel for that
 * page. Clicks on chapters and pages end in goTo too, while a change of items or level redraws
 * only what depends on them. A row of the star table is found by the page's base row plus a level,
 * and level 0 is the page with no star lit. Methods such as recordOf and isReached read Info
 * unchecked, so they need the first state to have come.
 */
#include "growth/star_veins/star_vein_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "growth/star_veins/star_line.h"
#include "messages/StarPulse.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "tables/StarPulseBreakConfigDB.h"
#include "tables/StarPulseDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/rows/pub_power.h"
#include "world/map/current_map.h"

void StarVeinPanelData::onCreate()
{
    constexpr int32_t starVeins = 107;
    listen(starVeins, 1, &StarVeinPanelData::ShowState);
    listen(starVeins, 2, &StarVeinPanelData::ShowOutcome);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &StarVeinPanelData::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &StarVeinPanelData::redrawSoon);
    mPubPowerData = Global::AddWidget<PubPowerData>(powerParent_tf, pubpower);
    totalPower = Global::AddWidget<PubPowerData>(totalPower_tf, pubpower);
    sky.show("xinghuibeijing_effect", effect_spr);
    // Asked last, when the listeners for the reply are in place.
    Global::SendLuaMsg("StarPulse", 100);
}

StarPlace StarVeinPanelData::current() const
{
    return {Info->nChapter, Info->nPage};
}

// Shows the page where the next star can be lit. If the player has chosen a page himself or has
// broken one through, that page stays.
void StarVeinPanelData::ShowState(const Ref<StarPulse::S_C_OpenPanel>& state)
{
    // Info must hold the new state before goTo, because the methods it calls read Info.
    const bool isFirst = !std::exchange(Info, state);
    // The flag is cleared here, so a break-through holds the page for one reply only.
    const bool hasBroken = std::exchange(IsClickTupo, false);
    const bool stays = !isFirst && (isBrowsing || hasBroken);
    const int32_t before = shown.chapter;
    // On the first reply the break place wins over current(), if both its numbers are above 0.
    if (isFirst && state->nBreakChapter > 0 && state->nBreakPage > 0)
        goTo({state->nBreakChapter, state->nBreakPage});
    else
        goTo(stays ? shown : current());
    if (shown.chapter != before)
        scrollToChapter();
}

void StarVeinPanelData::scrollToChapter()
{
    for (const auto& tab : shownRows<StarVeinTopBtnData>(topbtngrid_grid))
        if (tab->chapter == shown.chapter)
            chapters_sv->setOffset(
                {0, Global::GetScrollBarValue(topbtngrid_grid, chapters_sv, tab->node())});
}

void StarVeinPanelData::scrollToPage()
{
    // showPages has put the mark on the icon of the chosen page, so a visible mark means that the
    // list needn't move.
    if (icon_sv->node()->component<Panel>()->shows(yuan_EffectParent->position()))
        return;
    for (const auto& icon : shownRows<StarVeinXingIconData>(icon_grid))
        if (icon->page == shown.page)
            icon_sv->setOffset({Global::GetScrollBarValue(icon_grid, icon_sv, icon->node()), 0});
}

void StarVeinPanelData::redrawSoon()
{
    redraw.request();
}

void StarVeinPanelData::showOffers()
{
    // Items and levels can change before the first state has come. Then there is nothing to
    // redraw.
    if (!Info)
        return;
    showChapters();
    showPages();
    showRaising();
}

void StarVeinPanelData::ShowOutcome(const Ref<StarPulse::S_C_ClickButton>& outcome)
{
    constexpr float burstTime = 1;
    // The counterpart of lighting.ask() in SendMsg101.
    lighting.answered();
    if (!outcome->bContinue)
        raising.stop();
    // The exchange stands first so that a failed try clears the flag too. Otherwise the effect
    // could play at a later success that completes nothing.
    if (std::exchange(IsShowBaoEff, false) && outcome->bSuccess)
        burst.play("upskill_effect", yuan_bao_effect, burstTime);
}

StarVeinPanelData::PageInfo StarVeinPanelData::recordOf(const StarPlace& page) const
{
    for (const PageInfo& record : Info->listActiveAttri)
        if (record->nChapterId == page.chapter && record->nPageId == page.page)
            return record;
    return nullptr;
}

bool StarVeinPanelData::isReached(const StarPlace& page) const
{
    // Pairs compare the chapter first and then the page. For a player at chapter 2, page 1, page 5
    // of chapter 1 is reached, but page 2 of chapter 2 isn't.
    return std::pair(page.chapter, page.page) <= std::pair(Info->nChapter, Info->nPage);
}

// Whether the player can light a star of the page or break it through. One of the materials is
// enough to light a star, but a break-through takes all of them.
bool StarVeinPanelData::isWorthARedPoint(const StarPlace& page) const
{
    // A page without a record gets no red point, even if it is reached.
    const PageInfo record = isReached(page) ? recordOf(page) : nullptr;
    const auto row = record ? JsonDB::StarPulseDBDict.get(record->nAttriId) : nullptr;
    if (!row)
        return false;
    const auto isHeld = [](const DBVector2& material) {
        return InterMsg::InterItemDef::GetItemNumInBag(material._key) >= material._value;
    };
    // A next row means that a star is left to light. Its price and level stand in the row of the
    // last lit star. Without a next row the page is complete, and the break-through below counts.
    if (row->_next_id > 0)
        return world::self()->mLevel >= row->_need_level &&
               std::ranges::any_of(TableText::pairs(row->_need_item).view(), isHeld);
    // The present break row holds the price of the next break-through. If it has no next row, the
    // page can't be broken through any further.
    const auto present = JsonDB::StarPulseBreakConfigDBDict.get(record->nBreakId);
    return present && present->_next_id > 0 &&
           std::ranges::all_of(
               TableText::pairs(present->_need_item).view(),
               [&](const DBVector2& material) { return material._value > 0 && isHeld(material); });
}

// Shows a page, or the first of all if the table doesn't have it.
void StarVeinPanelData::goTo(StarPlace page)
{
    if (!JsonDB::StarPulseDBDict.has(page.baseRow()))
        page = {1, 1};
    // The level is left out, so comparing places comes down to chapter and page, here and in
    // raiseByItself.
    const StarPlace before = std::exchange(shown, {page.chapter, page.page});
    if (shown.chapter != before.chapter)
        showCommonPicture(meinv_tex, "img_tuxing" + std::to_string(page.chapter));
    showChapters();
    showPages();
    // This comes after showPages, because scrollToPage looks at the mark that showPages has just
    // moved.
    if (shown != before)
        scrollToPage();
    // The stars come before the lines and the star mark, which take their positions from them.
    LoadStarIcon();
    showLines();
    const PageInfo record = recordOf(shown);
    // Marks the star after the last lit one: level 3 gives star 4, and no record gives star 1. On
    // a complete page of 5 stars this asks for 6, which ClickPointBtn brings back to 5.
    ClickPointBtn(record ? StarPlace::of(record->nAttriId).level + 1 : 1);
    GetZongShuXing();
    showRaising();
}

void StarVeinPanelData::ClickTopBtn(int32_t chapter)
{
    // Automatic lighting would turn the panel back to the current page at its next step.
    raising.stop();
    // Set before the early return, so that a click on the open chapter also keeps its page through
    // later replies.
    isBrowsing = true;
    if (chapter == shown.chapter)
        return;
    StarPlace page{chapter, 1};
    if (chapter == Info->nChapter)
        page = current();
    // The first page with a red point wins over the choice above. If there is none, the player's
    // own page stays, or page 1 in another chapter.
    for (const PageInfo& record : Info->listActiveAttri)
        if (record->nChapterId == chapter && isWorthARedPoint({chapter, record->nPageId})) {
            page.page = record->nPageId;
            break;
        }
    goTo(page);
}

void StarVeinPanelData::ClickDibuBtn(int32_t page)
{
    raising.stop();
    isBrowsing = true;
    // Set before goTo, which scrolls the list if the page changes. The list must stay under the
    // player's finger.
    shown.page = page;
    goTo(shown);
}

// Shows the tabs of the chapters, up to the second one after the player's present chapter.
void StarVeinPanelData::showChapters()
{
    constexpr int32_t ahead = 2;
    const List<Ref<StarPulseDB>> chapters = JsonDB::StarPulseDBDict.values();
    // Keeps one row for each chapter, that of the first star on its first page. With the player in
    // chapter 2, the tabs end at chapter 4.
    chapters.removeIf([this](const Ref<StarPulseDB>& row) {
        const StarPlace place = StarPlace::of(row->_id);
        return place.page != 1 || place.level != 1 || place.chapter > Info->nChapter + ahead;
    });
    showRows(topbtngrid_grid, TopBtnPre, chapters,
             [this](StarVeinTopBtnData& tab, const Ref<StarPulseDB>& row) {
                 const int32_t chapter = StarPlace::of(row->_id).chapter;
                 const bool isChosen = chapter == shown.chapter;
                 tab.Init(row->_name);
                 tab.setChapter(chapter, isChosen || chapter <= Info->nChapter);
                 tab.chosen = {this, &StarVeinPanelData::ClickTopBtn};
                 markTab(tab.btnspr, isChosen, tab.btnlabel);
                 tab.redpoint->setActive(
                     std::ranges::any_of(Info->listActiveAttri.view(), [&](const PageInfo& record) {
                         return record->nChapterId == chapter &&
                                isWorthARedPoint({chapter, record->nPageId});
                     }));
             });
}

void StarVeinPanelData::showPages()
{
    const List<Ref<StarPulseDB>> pages = JsonDB::StarPulseDBDict.values();
    // The first star's row stands for its page, which gives one icon for each page.
    pages.removeIf([this](const Ref<StarPulseDB>& row) {
        const StarPlace place = StarPlace::of(row->_id);
        return place.chapter != shown.chapter || place.level != 1;
    });
    pages.sort([](const auto& a, const auto& b) { return a->_id < b->_id; });
    showRows(icon_grid, YuanBtnPre, pages,
             [this](StarVeinXingIconData& icon, const Ref<StarPulseDB>& row) {
                 const StarPlace page{shown.chapter, StarPlace::of(row->_id).page};
                 icon.Init(row->_page_name, page.chapter, page.page);
                 Global::SetGrey(icon.starspr, !isReached(page));
                 icon.redpoint->setActive(isWorthARedPoint(page));
                 icon.chosen = {this, &StarVeinPanelData::ClickDibuBtn};
             });
    // The mark is hidden if the chapter has no pages. Otherwise it moves to the icon of the chosen
    // page.
    yuan_EffectParent->setActive(!pages.empty());
    for (const auto& icon : shownRows<StarVeinXingIconData>(icon_grid))
        if (icon->page == shown.page)
            yuan_EffectParent->setPosition(icon->node()->position());
    // The mark counts as a part of the list, so the list must be fitted into its view again.
    icon_grid->reposition();
}

static List<Ref<StarPulseDB>> starsOf(const StarPlace& page)
{
    const List<Ref<StarPulseDB>> stars = JsonDB::StarPulseDBDict.values();
    // The row of level 0 describes the page before its first star, so it gets no star on the
    // screen. The callers need the rest in order of level: showLines joins neighbours, and
    // ClickPointBtn takes the star of a level by its index.
    stars.removeIf([&](const Ref<StarPulseDB>& row) {
        const StarPlace place = StarPlace::of(row->_id);
        return place.chapter != page.chapter || place.page != page.page || place.level == 0;
    });
    return stars;
}

void StarVeinPanelData::LoadStarIcon()
{
    const PageInfo record = recordOf(shown);
    // The record names the row of the last lit star, so the stars up to its level are lit. Without
    // a record none is.
    const int32_t lit = record ? StarPlace::of(record->nAttriId).level : 0;
    showRows(starMobj, pointPre, starsOf(shown),
             [this, lit](StarVeinPointData& star, const Ref<StarPulseDB>& row) {
                 star.show(*row, row->_nowlv <= lit);
                 star.chosen = {this, &StarVeinPanelData::ClickPointBtn};
             });
}

void StarVeinPanelData::showLines()
{
    const auto stars = shownRows<StarVeinPointData>(starMobj);
    // Five stars need four lines. The max keeps an empty page from asking for -1.
    const auto lines = showRows<Sprite>(line_tf, line, std::max(stars.size() - 1, 0));
    for (int32_t i = 0; i < lines.size(); ++i) {
        layStarLine(lines[i], stars[i]->node()->localPosition(),
                    stars[i + 1]->node()->localPosition());
        // A line has its colour only if the star at its far end is lit. This reads what
        // LoadStarIcon has set on the stars.
        Global::SetGrey(lines[i], !stars[i + 1]->lighton->node()->active());
    }
}

// Marks a star. If it isn't lit yet, the attributes show what it would add.
void StarVeinPanelData::ClickPointBtn(int32_t level)
{
    const auto stars = shownRows<StarVeinPointData>(starMobj);
    starMark.show("xinghuishanliang_effect", lightselect, !stars.empty());
    // With no stars the upper bound of the clamp below would be 0, under its lower bound of 1,
    // which std::clamp doesn't allow.
    if (stars.empty())
        return;
    const int32_t chosen = std::clamp(level, 1, stars.size());
    lightselect->node()->setPosition(stars[chosen - 1]->node()->position());
    showAttributes(chosen);
}

void StarVeinPanelData::showAttributes(int32_t nextLevel)
{
    const PageInfo record = recordOf(shown);
    const auto base = JsonDB::StarPulseDBDict.get(shown.baseRow());
    // A page without a record is shown with the attributes of its level 0.
    const auto now = record ? JsonDB::StarPulseDBDict.get(record->nAttriId) : base;
    const auto next = JsonDB::StarPulseDBDict.get(shown.baseRow() + nextLevel);
    attrTitleLbl->setText(base ? base->_name + "·" + base->_page_name : "");
    const Attributes held(now ? now->_attributecolumn : "");
    // Only a star beyond the last lit one is compared. At level 3, star 5 shows a gain and star 2
    // doesn't.
    const bool isAhead = now && next && next->_nowlv > now->_nowlv;
    showRows(attr_grid, attrLine_pref,
             attributeLines(held, isAhead ? Attributes(next->_attributecolumn) : Attributes()),
             [](AttributeRow& row, const AttributeLine& line) {
                 row.show(line);
                 // A value below 1 gets a fixed text instead. It is set after show, which fills
                 // the row, and before placeGain.
                 if (line.value < 1)
                     row.value_lbl->setText(Global::GetTip("R_P_10"));
                 row.placeGain();
             });
    // The power counts what the page gives now, without the marked star.
    mPubPowerData->SetPower(held.fightPower(), false);
}

// Adds a share of the page's attributes to the sum, in ten-thousandths. An attribute of 200 with a
// share of 10500 adds 210. Each product is divided by itself, so fractions are cut off per page:
// 15 with the same share adds 15, not 15.75. A page whose row isn't in the table adds nothing.
static void addShare(Map<int32_t, int64_t>& sum, const StarPulse::rPageInfo& page, int64_t share)
{
    constexpr int64_t whole = 10000;
    if (const auto row = JsonDB::StarPulseDBDict.get(page.nAttriId))
        for (const Attributes::Entry& attribute : Attributes(row->_attributecolumn).entries)
            sum[attribute.code] += attribute.value * share / whole;
}

// Adds up the attributes of all pages, each with the bonus of its break-throughs.
void StarVeinPanelData::GetZongShuXing()
{
    constexpr int64_t whole = 10000;
    Map<int32_t, int64_t> sum;
    // A break bonus of 500 makes the share 10500, which is 105% of the page's attributes.
    for (const PageInfo& record : Info->listActiveAttri)
        addShare(sum, *record, whole + record->nBreakPerc);
    ::showAttributes(total_grid, attrLine_pref, attributeLines(sum));
    totalPower->SetPower(Global::ComputeFightByAttri(sum), false);
}

void StarVeinPanelData::OnClickTotalAttr()
{
    // goTo has already filled the totals, so opening only needs a state to have come.
    totalAttrPanel->setActive(bool(Info));
}

void StarVeinPanelData::OnCloseTotalAttrPanel()
{
    totalAttrPanel->setActive(false);
}

void StarVeinPanelData::TMDK_Fun()
{
    // Without a record there is no bonus to show, and the window stays closed.
    const PageInfo record = Info ? recordOf(shown) : nullptr;
    if (!record)
        return;
    Map<int32_t, int64_t> bonus;
    // Only the bonus is the share here, without the whole. With 500, an attribute of 200 shows 10.
    addShare(bonus, *record, record->nBreakPerc);
    ::showAttributes(bonus_grid, attrLine_pref, attributeLines(bonus));
    tmdk->setActive(true);
}

void StarVeinPanelData::TMDK_Close_Fun()
{
    tmdk->setActive(false);
}

void StarVeinPanelData::WenHao_Fun()
{
    constexpr int32_t help = 159;
    Global::ShowHelp(help);
}
