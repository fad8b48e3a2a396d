/*
 * Runs a page with parts on the left, pieces on the right and the chosen piece below. Control goes
 * in steps: onStart makes the part rows and asks for red points, that reply chooses a part,
 * choosePart lists its pieces and asks about them, and that reply fills the rows and chooses a
 * piece. The page remembers its choice as two numbers, chosenPart and chosenId, and finds the rows
 * by them, so rows can be made anew. Actions on a piece share one answer slot, which
 * UpdateFashionInfo frees.
 */
#include "growth/fashion/fashion_pieces_page.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "growth/fashion/fashion_preview.h"
#include "growth/fashion/fashion_rows.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "messages/fashion.h"
#include "protocol/inter_protocol.h"
#include "settings/unlock/unlock_param.h"
#include "tables/fashionpartDB.h"
#include "tables/fashionsystemDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::FashionSystemPanelLogic;

void FashionPiecesPage::onCreate()
{
    using Logic = FashionSystemPanelLogic;
    using Self = FashionPiecesPage;
    listen(Logic::FashionLeftItemData_ItemClick, &Self::LeftItemClick);
    listen(Logic::FashionRightItemData_ItemClick, &Self::RightItemClick);
    listen(Logic::FashionSystemPanel_ResPartInfo, &Self::ResPartInfo);
    listen(Logic::FashionSystemPanel_ResRedPointInfo, &Self::ResRedPointInfo);
    listen(Logic::FashionSystemPanel_UpdateFashionInfo, &Self::UpdateFashionInfo);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::ItemChange);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Self::addOpenedParts);
    pubPowerData = Global::AddWidget<PubPowerData>(playerPower_tf, pubPower_pref);
}

void FashionPiecesPage::Init(const Value& param)
{
    // Unpacks both places from one number and drops the digits above them: 10200045 becomes
    // 200045, which is part 2 and piece 45. A piece number must therefore stay below 100000.
    const int32_t place = numberIn(param) % 10'000'000;
    openIndex = place / 100'000;
    clickIndex = place % 100'000;
}

void FashionPiecesPage::onStart()
{
    InitLeftItem();
    leftItemPanel_sv->resetPosition();
    Global::SetGreyRecursively(achieve_btn, true);
    // Asked after the rows are made, because the reply is matched against them.
    fashionLogic()->ReqInterfaceRedPointInfo(pageNumber());
}

void FashionPiecesPage::InitLeftItem()
{
    const List<Ref<fashionpartDB>> parts;
    for (const int32_t id : partsOfPage())
        if (const Ref<fashionpartDB> part = JsonDB::Get_fashionpartDB(id);
            part && FashionSystemPanelLogic::CheckLeftIsOpen(id, part))
            parts.add(part);
    showRows(itemTrans_grid, fashionLeftItem_pref, parts, &FashionLeftItemData::Init);
}

// A new level may have opened more parts.
void FashionPiecesPage::addOpenedParts()
{
    InitLeftItem();
    // The mark has to be set again on the rows just listed. As chosenPart is kept, the next red
    // point reply updates the numbers without moving the player.
    markChosenPart();
    fashionLogic()->ReqInterfaceRedPointInfo(pageNumber());
}

void FashionPiecesPage::markChosenPart() const
{
    for (const auto& row : shownRows<FashionLeftItemData>(itemTrans_grid)) {
        const bool isChosen = row->typeId == chosenPart;
        row->SetSelect(isChosen, isChosen ? "side_tab_chosen" : "side_tab");
    }
}

Ref<FashionLeftItemData> FashionPiecesPage::partRow(int32_t part) const
{
    // Part 0 matches at once, which yields the first row, or null for an empty list.
    for (const auto& row : shownRows<FashionLeftItemData>(itemTrans_grid))
        if (part == 0 || row->typeId == part)
            return row;
    return nullptr;
}

Ref<FashionRightItemData> FashionPiecesPage::pieceRow(int32_t piece) const
{
    for (const auto& row : shownRows<FashionRightItemData>(rightItemTrans_grid))
        if (row->_id == piece)
            return row;
    return nullptr;
}

Ref<FashionRightItemData> FashionPiecesPage::chosenPiece() const
{
    return pieceRow(chosenId);
}

// The first reply chooses a part. Later ones leave the player where he is.
void FashionPiecesPage::ResRedPointInfo(const Ref<fashion::S_C_ResRedPointInfo>& points)
{
    Ref<FashionLeftItemData> first;
    for (const Ref<fashion::RedPointData>& point : points->redPointList) {
        // Numbers below 1 must not reach partRow, which would take 0 for the first row and give it
        // a red point count that isn't its own.
        const Ref<FashionLeftItemData> part = point->nID > 0 ? partRow(point->nID) : nullptr;
        if (!part)
            continue;
        part->RefreshItem(point->nRPNum);
        if (!first && point->nRPNum > 0)
            first = part;
    }
    // A page opened without a part goes to the first one in the reply with a red point. A page
    // opened for a part goes there even if it has none.
    if (chosenPart == 0)
        goToPart(openIndex == 0 && first ? first : partRow(openIndex));
}

void FashionPiecesPage::goToPart(const Ref<FashionLeftItemData>& wanted)
{
    const Ref<FashionLeftItemData> part = wanted ? wanted : partRow(0);
    if (!part)
        return;
    choosePart(part);
    leftItemPanel_sv->setOffset(
        {0, Global::GetScrollBarValue(itemTrans_grid, leftItemPanel_sv, part->node())});
}

void FashionPiecesPage::LeftItemClick(const Ref<FashionLeftItemData>& part)
{
    // A second click on the chosen part does nothing, so the chosen piece and the scroll position
    // survive.
    if (part && part->typeId != chosenPart)
        choosePart(part);
}

void FashionPiecesPage::choosePart(const Ref<FashionLeftItemData>& part)
{
    chosenPart = part->typeId;
    // With 0 here, the coming reply chooses a piece. The details stay hidden until then, as they
    // would still be about the old part.
    chosenId = 0;
    down_go->setActive(false);
    markChosenPart();

    // The copy keeps removeIf from thinning the part row's own itemIdList.
    const List<int32_t> pieces = part->itemIdList.clone();
    pieces.removeIf([](int32_t piece) { return !FashionRightItemData::isListed(piece); });
    showRows(rightItemTrans_grid, fashionRightItem_pref, pieces,
             [](FashionRightItemData& row, int32_t piece) {
                 row.Init(piece, FashionRightItemData::OfPart);
             });
    rightItemPanel_sv->resetPosition();
    partChosen(*part);
    // Sent last, because ResPartInfo ignores pieces that have no row yet.
    fashionLogic()->ReqInterfaceInfo(FashionSystemPanelLogic::GetPartPanelType(chosenPart),
                                     chosenPart);
}

// A late reply about another part has no rows here, and is ignored.
void FashionPiecesPage::ResPartInfo(const Ref<fashion::S_C_ResHuanHuaZhuangBanInfo>& pieces)
{
    bool isOfThisPart = false;
    for (const Ref<fashion::FashionData>& data : pieces->fashionList)
        if (const Ref<FashionRightItemData> row = pieceRow(data->nID)) {
            row->RefreshItem(data);
            isOfThisPart = true;
        }
    if (!isOfThisPart)
        return;
    rightItemTrans_grid->reposition();
    // A piece that is already chosen stays chosen and is just drawn again. Otherwise this is the
    // first reply since the part was chosen.
    if (chosenId != 0)
        RefreshMsg();
    else
        chooseFirstPiece();
}

// Chooses the piece that the page was opened for, or else the one at the front of the list.
void FashionPiecesPage::chooseFirstPiece()
{
    // Null if clickIndex is 0 or belongs to another part. Then the highest sort value wins, and
    // among equals the earlier row. clickIndex is kept, so the piece is chosen again whenever the
    // player returns to its part.
    Ref<FashionRightItemData> best = pieceRow(clickIndex);
    if (!best)
        for (const auto& row : shownRows<FashionRightItemData>(rightItemTrans_grid))
            if (!best || row->GetSortValue() > best->GetSortValue())
                best = row;
    if (!best)
        return;
    choosePiece(best);
    rightItemPanel_sv->setOffset(
        {0, Global::GetScrollBarValue(rightItemTrans_grid, rightItemPanel_sv, best->node())});
}

void FashionPiecesPage::RightItemClick(const Ref<FashionRightItemData>& piece)
{
    // The click arrives as an event that rows outside this page could send too, so the piece must
    // be the very row that this list holds.
    if (piece && piece == pieceRow(piece->_id))
        choosePiece(piece);
}

void FashionPiecesPage::choosePiece(const Ref<FashionRightItemData>& piece)
{
    // Set before RefreshMsg, which finds the piece through it.
    chosenId = piece->_id;
    for (const auto& row : shownRows<FashionRightItemData>(rightItemTrans_grid))
        row->SetSelect(row == piece);
    RefreshMsg();
    preview->show(piece->db);
}

void FashionPiecesPage::UpdateFashionInfo(const Ref<fashion::S_C_UpdateFashionInfo>& pieces)
{
    // Frees the slot whichever pieces the message names, so the buttons work again even if none of
    // them is listed here.
    answer.answered();
    int32_t gained = 0;
    for (const Ref<fashion::FashionData>& data : pieces->fashionList) {
        const Ref<FashionRightItemData> row = pieceRow(data->nID);
        if (!row)
            continue;
        // Must be read before RefreshItem, which brings the row up to date and would hide that the
        // piece was locked. If several pieces are new, the first with an _unlock_id is announced.
        const bool isNew = data->nState > 0 && row->state == FashionRightItemData::Locked;
        if (isNew && gained == 0 && row->db->_unlock_id > 0)
            gained = data->nID;
        row->RefreshItem(data);
    }
    rightItemTrans_grid->reposition();
    RefreshMsg();
    if (gained != 0)
        announce(gained);
}

void FashionPiecesPage::announce(int32_t piece)
{
    // Relies on UpdateFashionInfo, which passes only pieces with an _unlock_id above 0.
    const auto news =
        UnlockParam::BuildOneButtonParam(JsonDB::Get_fashionsystemDB(piece)->_unlock_id, "", {});
    news->showTouxiangIcon =
        FashionSystemPanelLogic::GetItemType(piece) == FashionSystemPanelLogic::headIconBgIndex;
    announceUnlocked(news);
}

void FashionPiecesPage::ItemChange()
{
    // Items affect just the cost and whether the piece can be activated, so the attributes, the
    // time and the stars are left alone.
    RefreshRightDownBtn();
}

void FashionPiecesPage::ActiveClick()
{
    // Activating, buying and dressing all send this same request, with nothing but the piece's
    // number to tell them apart.
    request([](int32_t piece) { fashionLogic()->ReqDressFashion(piece); });
}

void FashionPiecesPage::BuyClick()
{
    ActiveClick();
}

void FashionPiecesPage::DressClick()
{
    ActiveClick();
}

void FashionPiecesPage::UpGradeClick()
{
    request([](int32_t piece) { fashionLogic()->ReqUpStar(piece); });
}

void FashionPiecesPage::request(void (*send)(int32_t piece))
{
    // The piece is checked first so that the slot is not taken when nothing would be sent: no
    // answer would come to free it.
    if (chosenPiece() && answer.ask())
        send(chosenId);
}

void FashionPiecesPage::AllClick()
{
    UIManager::Open("fashionallattrpanel");
}
