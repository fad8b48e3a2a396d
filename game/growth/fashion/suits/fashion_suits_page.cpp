/*
 * Lists the open suits and shows the pieces, tiers and power of the chosen one. onStart fills the
 * list and asks for counts and red points; the reply with the red points makes the first choice.
 * choose then draws the suit from the tables as if nothing were active, and asks for its real
 * state, which ResSuitInfo fills in. Activating tiers and changing the halo share one slot between
 * beginDeed and endDeed, which also remembers the suit concerned.
 */
#include "growth/fashion/suits/fashion_suits_page.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "equipment/suits/suit_add_attr_item_data.h"
#include "growth/fashion/fashion_preview.h"
#include "growth/fashion/fashion_rows.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/fashion/suits/fashion_suit_rows.h"
#include "messages/fashion.h"
#include "protocol/inter_protocol.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"
#include "ui/kit/attribute_sum.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::FashionSystemPanelLogic;

void FashionSuitsPage::onCreate()
{
    using Logic = FashionSystemPanelLogic;
    using Self = FashionSuitsPage;
    listen(clickEvent(), &Self::LeftItemClick);
    listen(Logic::FashionSystemPanel_ResSuitInfo, &Self::ResSuitInfo);
    listen(Logic::FashionSystemPanel_ResRedPointInfo, &Self::ResRedPointInfo);
    listen(Logic::FashionSystemPanel_UpdateSuitActAttrNum, &Self::UpdateSuitActAttrNum);
    listen(Logic::FashionSystemPanel_UpdateHaloState, &Self::UpdateHaloState);
    listen(Logic::FashionSystemPanel_GetAllSuitActNumberData, &Self::GetAllSuitActNumberData);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::addOpenedSuits);
    pubPowerData = Global::AddWidget<PubPowerData>(playerPower_tf, pubPower_pref);
}

void FashionSuitsPage::Init(const Value& param)
{
    openIndex = numberIn(param, openIndex);
}

List<Ref<fashionsuitDB>> FashionSuitsPage::openSuits() const
{
    const List<Ref<fashionsuitDB>> suits;
    for (const int32_t id : suitsOfPage())
        if (const Ref<fashionsuitDB> suit = JsonDB::Get_fashionsuitDB(id);
            FashionSuitRow::isListed(suit))
            suits.add(suit);
    return suits;
}

void FashionSuitsPage::onStart()
{
    // The rows must exist before the replies come, because the handlers look up their suits among
    // them.
    showRows(itemTrans_grid, suitItem_pref, openSuits(), &FashionSuitRow::Init);
    leftItemPanel_sv->resetPosition();
    fashionLogic()->ReqGetAllSuitActNumberData();
    fashionLogic()->ReqInterfaceRedPointInfo(pageNumber());
}

// A new level may have opened more suits. The player stays at the one that he has chosen.
void FashionSuitsPage::addOpenedSuits()
{
    // Compares counts, not suits: with 4 rows shown and 5 suits open, the list is built again.
    if (openSuits().size() == shownRows<FashionSuitRow>(itemTrans_grid).size())
        return;
    // Clearing `chosen` lets the next reply with red points choose again, and openIndex leads it
    // back to the same suit.
    if (chosen)
        openIndex = std::exchange(chosen, nullptr)->db->_id;
    onStart();
}

// Returns null for a suit that this page doesn't list. The handlers skip such entries in a reply.
Ref<FashionSuitRow> FashionSuitsPage::suitRow(int32_t suit) const
{
    for (const auto& row : shownRows<FashionSuitRow>(itemTrans_grid))
        if (row->db->_id == suit)
            return row;
    return nullptr;
}

void FashionSuitsPage::GetAllSuitActNumberData(
    const Ref<fashion::S_C_GetAllSuitActNumberData>& suits)
{
    for (const Ref<fashion::SuitActNumData>& suit : suits->suitList)
        if (const Ref<FashionSuitRow> row = suitRow(suit->nSuitID))
            row->SetSuitNumState(suit->nActFashionNum);
}

// The first reply chooses a suit. Later ones leave the player where he is.
void FashionSuitsPage::ResRedPointInfo(const Ref<fashion::S_C_ResRedPointInfo>& points)
{
    if (points->nRedPointType != pageNumber())
        return;
    Ref<FashionSuitRow> marked;
    for (const Ref<fashion::RedPointData>& point : points->redPointList)
        if (const Ref<FashionSuitRow> row = suitRow(point->nID)) {
            row->RefreshItem(point->nRPNum);
            // The last suit with red points in the reply wins: with 0, 2 and 1 points, the third
            // is marked.
            if (point->nRPNum > 0)
                marked = row;
        }
    if (!chosen) {
        const List<Ref<FashionSuitRow>> rows = shownRows<FashionSuitRow>(itemTrans_grid);
        // A requested suit goes before a marked one. If the requested suit isn't listed, the first
        // row is taken, even when another is marked. With no rows at all, choose does nothing and
        // `chosen` stays null, which the other handlers check.
        Ref<FashionSuitRow> first = openIndex > 0 ? suitRow(openIndex) : marked;
        if (!first && !rows.empty())
            first = rows.front();
        choose(first);
        if (first)
            leftItemPanel_sv->setOffset(
                {0, Global::GetScrollBarValue(itemTrans_grid, leftItemPanel_sv, first->node())});
    }
    activeAttrRedPoint_go->setActive(chosen && chosen->redPoint_go->active());
}

void FashionSuitsPage::LeftItemClick(const Ref<FashionSuitRow>& suit)
{
    if (suit != chosen)
        choose(suit);
}

void FashionSuitsPage::choose(const Ref<FashionSuitRow>& suit)
{
    if (!suit)
        return;
    if (chosen)
        chosen->ChangeSelectBg(false);
    chosen = suit;
    chosen->ChangeSelectBg(true);
    titleName_lbl->setText(suit->db->_suit_name);
    activeAttrRedPoint_go->setActive(suit->redPoint_go->active());
    // The order matters from here on. The tier rows must be there before RefreshAttrMsg reads
    // them, and it must set IsActive before showSuit asks for the halo. The reply to the request
    // at the end replaces these first values.
    State = 0;
    showPieces();
    showTiers();
    RefreshAttrMsg(0);
    RefreshPower();
    showSuit();
    fashionLogic()->ReqInterfaceInfo(pageNumber(), suit->db->_id);
}

bool FashionSuitsPage::showsPiece(int32_t piece) const
{
    return FashionRightItemData::isListed(piece);
}

void FashionSuitsPage::showPieces()
{
    // Works on a clone, because removing pieces from the row's own list would also take them out
    // of the power and out of the check in ResSuitInfo.
    const List<int32_t> pieces = chosen->itemIdList.clone();
    pieces.removeIf([this](int32_t piece) { return !showsPiece(piece); });
    showRows(rightItemTrans_grid, fashionRightItem_pref, pieces,
             [this](FashionRightItemData& row, int32_t piece) {
                 row.isOfferedAlone = pageNumber() == FashionSystemPanelLogic::suitPage;
                 row.Init(piece, FashionRightItemData::OfSuit);
             });
    rightItemPanel_sv->resetPosition();
}

// A tier without an attribute gives nothing, and isn't listed.
void FashionSuitsPage::showTiers()
{
    const List<DBVector2>& attributes = chosen->db->_attribute;
    const List<DBVector2> tiers;
    // The shorter list sets the limit: 3 counts with 2 attributes give two tiers. As `tiers` is
    // the beginning of `attributes`, its indexes also fit countList.
    for (int32_t i = 0; i < std::min(chosen->countList.size(), attributes.size()); ++i)
        tiers.add(attributes[i]);
    showRows(tier_grid, tierItem_pref, tiers,
             [this](SuitAddAttrItemData& row, const DBVector2& tier, int32_t index) {
                 showTier(row, chosen->countList[index], Global::GetAttributeName(tier._key),
                          Global::GetAttributeNum(tier._key, float(tier._value)));
             });
    tier_sv->resetPosition();
    downtitle_lbl->setText(std::to_string(Attributes(tiers).fightPower()));
}

void FashionSuitsPage::showTier(SuitAddAttrItemData& row, int32_t pieces, const Text& attribute,
                                const Text& value)
{
    row.Init(pieces, attribute + " " + value, 0);
}

// Shows the power of the whole suit, without stars and with all tiers.
void FashionSuitsPage::RefreshPower()
{
    // Takes in the pieces that showsPiece leaves out of the list, too. A piece without a row for 0
    // stars adds nothing.
    AttributeSum all;
    all.add(chosen->db->_attribute);
    for (const int32_t piece : chosen->itemIdList)
        if (const auto unraised = FashionSystemPanelLogic::attributesOf(piece, 0))
            all.add(unraised->_attributecolumn);
    pubPowerData->SetPower(all.fightPower(), false);
}

// The reply doesn't name its suit. If a piece doesn't belong to the chosen suit, the reply is about
// another one.
void FashionSuitsPage::ResSuitInfo(const Ref<fashion::S_C_ResSuitInfo>& suit)
{
    const auto isOfChosen = [this](const Ref<fashion::FashionData>& data) {
        return chosen->itemIdList.contains(data->nID);
    };
    // The test for null must come first, as isOfChosen reads `chosen`. An empty list passes, and
    // the suit then counts as having no pieces.
    if (!chosen || !std::ranges::all_of(suit->fashionList.view(), isOfChosen))
        return;
    chosen->hasItemCount = 0;
    for (const Ref<fashion::FashionData>& data : suit->fashionList) {
        // Each state above 0 adds one, so the states 2, 0 and 1 give 2. Pieces that have no row on
        // the right are counted as well.
        chosen->hasItemCount += data->nState > 0;
        for (const auto& row : shownRows<FashionRightItemData>(rightItemTrans_grid))
            if (row->_id == data->nID)
                row->RefreshItem(data);
    }
    rightItemTrans_grid->reposition();
    // The halo's state and the count of pieces must be set before RefreshAttrMsg, which compares
    // the count for the button and lets the page use the state for its caption.
    State = suit->nHaloState;
    chosen->SetSuitNumState(chosen->hasItemCount);
    RefreshAttrMsg(suit->nActNum);
    showSuit();
}

// Both pages of suits get this reply, but only one of them has asked.
void FashionSuitsPage::UpdateSuitActAttrNum(const Ref<fashion::S_C_UpdateSuitActAttrNum>& tiers)
{
    const Ref<FashionSuitRow> risen = std::exchange(rising, nullptr);
    if (!risen)
        return;
    // Frees the slot even if the player has moved on. The result isn't used: a reply about the
    // halo may have emptied `changing` already, so `rising` decides which suit is meant.
    endDeed();
    if (risen != chosen)
        return;
    RefreshAttrMsg(tiers->nActNum);
    showSuit();
}

// Relies on tiers that ascend, so that the last one stands for all. With tiers at 2, 4 and 6
// pieces, a count of 4 lights two of them and leaves IsActive false; 6 makes it true. A suit
// without tiers never becomes active. The button is grey when no owned piece is left to activate,
// as with 4 active of 4 owned, but not of 5.
void FashionSuitsPage::RefreshAttrMsg(int32_t activeCount)
{
    chosen->hasCount = activeCount;
    const auto tiers = shownRows<SuitAddAttrItemData>(tier_grid);
    for (const auto& tier : tiers)
        tier->ChangeType(tier->title <= activeCount);
    IsActive = !tiers.empty() && tiers.back()->title <= activeCount;
    Global::SetGreyRecursively(activeAttr_btn, chosen->hasCount >= chosen->hasItemCount);
    tiersChanged();
}

void FashionSuitsPage::UpdateHaloState(const Ref<fashion::S_C_UpdateHaloState>& halo)
{
    if (!endDeed())
        return;
    State = halo->nHaloState;
    tiersChanged();
    showSuit();
}

// Before all tiers are active, the halo is shown whatever the state is. After that, state 0 gives
// no halo and state 1 gives the suit's own.
int32_t FashionSuitsPage::shownHalo() const
{
    return IsActive && State < 1 ? 0 : chosen->db->_halo_avata;
}

void FashionSuitsPage::showSuit()
{
    preview->showSuit(chosen->itemIdList, shownHalo());
}

bool FashionSuitsPage::beginDeed()
{
    // `chosen` is tested before the slot is asked, so a click without a suit doesn't occupy it.
    if (!chosen || !deed.ask())
        return false;
    changing = chosen;
    return true;
}

// The replies don't name their suit. If the player has turned to another suit meanwhile, the server
// tells the changed one anew when he comes back to it.
bool FashionSuitsPage::endDeed()
{
    // The slot is freed before the suits are compared; otherwise a reply about another suit would
    // keep it occupied. If `changing` is empty, the reply is taken to be about the chosen suit.
    deed.answered();
    const Ref<FashionSuitRow> changed = std::exchange(changing, nullptr);
    return chosen && (!changed || changed == chosen);
}

void FashionSuitsPage::ActiveAttrClick()
{
    if (!beginDeed())
        return;
    // Set only after beginDeed has agreed, so a refused click can't redirect the reply that is
    // still awaited.
    rising = chosen;
    fashionLogic()->ReqActSuitAttr(chosen->db->_id, chosen->hasItemCount);
}

void FashionSuitsPage::DressSuitClick()
{
    // Dressing has a slot of its own, so it can be asked for while a request for tiers or the halo
    // is waiting.
    if (chosen && dressing.ask())
        fashionLogic()->ReqDressSuit(chosen->db->_id);
}
