/*
 * Builds lists of parts and suits from the tables, and stands between the fashion panels and the
 * server. Requests only send; the answers arrive later in the Res and Update methods, most of
 * which pass them on over the bus without keeping them. The stars by item are the exception: a
 * full answer rebuilds that table, and later changes are written into it. The static helpers work
 * out parts, pages and record keys from the ids by arithmetic, so the number layout of the ids
 * must hold everywhere.
 */
#include "growth/fashion/fashion_system_panel_logic.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/widgets/scroll.h"
#include "messages/fashion.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/fashionpartDB.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"

#include <set>

namespace LogicLibrary {

namespace {

using Fashion = FashionSystemPanelLogic;

// Ties each part to its page and its way of being shown. A part without an entry has no page, and
// its pieces are shown as pictures. A new part needs an entry here before OpenPartPanel() can lead
// to it.
constexpr struct FashionPartKind {
    int32_t part, page;
    Fashion::ShowType shownAs;  // how a suit with such a piece is shown
    // Names the part when only the id of a piece is given.
    const char* nameKey;
} fashionPartKinds[] = {
    {Fashion::fashionWeaponIndex, Fashion::surfacePage, Fashion::OnFigure, "G_10445"},
    {Fashion::fashionClothIndex, Fashion::surfacePage, Fashion::OnFigure, "G_10447"},
    {Fashion::fashionWingIndex, Fashion::surfacePage, Fashion::OnFigure, "D_C_L_10724"},
    {Fashion::fashionMountIndex, Fashion::illusionPage, Fashion::AsModel, "S_O_U_11154"},
    {Fashion::fashionFaZhenIndex, Fashion::illusionPage, Fashion::OnFigure, "S_O_U_11156"},
    {Fashion::fashionTraceIndex, Fashion::illusionPage, Fashion::OnFigure, "F_S_P_L_11375"},
    {Fashion::headIconBgIndex, Fashion::surfacePage, Fashion::AsPicture, "F_S_P_L_11373"},
    {Fashion::chatBubbleIndex, Fashion::surfacePage, Fashion::AsPicture, "F_S_P_L_11374"},
};

// Returns null for an unknown part, so callers need a fallback.
const FashionPartKind* fashionKindOf(int32_t part)
{
    const auto* kind = std::ranges::find(fashionPartKinds, part, &FashionPartKind::part);
    return kind == std::end(fashionPartKinds) ? nullptr : kind;
}

}

void FashionSystemPanelLogic::Init()
{
    ModelBase::Init();
    InitFashionId();
}

void FashionSystemPanelLogic::Dipsose()
{
    ModelBase::Dipsose();
    ClearFashionId();
}

void FashionSystemPanelLogic::InitFashionId()
{
    // The lists are emptied first, so a repeated Init() doesn't enter the parts and suits twice.
    ClearFashionId();
    for (const auto& [part, row, _] : JsonDB::fashionpartDBDict) {
        // The surface page lists all parts, so a part of the illusion page lands in both lists:
        // part 4 is in both, part 1 only in this one.
        fashionSurfaceList.add(part);
        if (GetPartPanelType(part) == illusionPage)
            fashionIllusionList.add(part);
    }
    for (const auto& [id, suit, _] : JsonDB::fashionsuitDBDict) {
        constexpr int32_t plainSuit = 1;
        (suit->_type == plainSuit ? fashionSuitList : fashionPerSuitList).add(id);
        // `const` doesn't stop a List from being changed, here or in ClearFashionId(). It only
        // fixes which list the name stands for.
        const List<int32_t> items;
        // Collects the items that activate the pieces, not the pieces' own ids. Pieces without a
        // record are skipped, so the list can be shorter than the suit.
        for (const int32_t piece : TableText::numbers(suit->_param))
            if (const Ref<fashionsystemDB> row = JsonDB::Get_fashionsystemDB(piece))
                items.add(row->_material_id._key);
        fashionAllSuitSurface.addAll(items);
        fashionAllSuitSurface2.set(id, items);
    }
}

void FashionSystemPanelLogic::ClearFashionId()
{
    for (const List<int32_t>* ids : {&fashionIllusionList, &fashionSurfaceList, &fashionSuitList,
                                     &fashionPerSuitList, &fashionAllSuitSurface})
        ids->clear();
    fashionAllSuitSurface2.clear();
}

// Nothing comes back from the call itself. A panel has to listen for the event that the answer
// sets off.
void FashionSystemPanelLogic::ReqInterfaceInfo(int32_t page, int32_t id)
{
    const auto request = make<fashion::C_S_ReqInterfaceInfo>();
    request->nType = page;
    request->nParam1 = id;
    Global::SendLuaMsg("fashion", 100, request);
}

void FashionSystemPanelLogic::ReqInterfaceRedPointInfo(int32_t page)
{
    const auto request = make<fashion::C_S_ReqInterfaceRedPointInfo>();
    request->nType = page;
    Global::SendLuaMsg("fashion", 101, request);
}

void FashionSystemPanelLogic::ReqDressFashion(int32_t piece)
{
    const auto request = make<fashion::C_S_ReqDressFashion>();
    request->nFashionID = piece;
    Global::SendLuaMsg("fashion", 102, request);
}

void FashionSystemPanelLogic::ReqUpStar(int32_t piece)
{
    const auto request = make<fashion::C_S_ReqUpStar>();
    request->nFashionID = piece;
    Global::SendLuaMsg("fashion", 106, request);
}

void FashionSystemPanelLogic::ReqDressSuit(int32_t suit)
{
    const auto request = make<fashion::C_S_ReqDressSuit>();
    request->nSuitID = suit;
    Global::SendLuaMsg("fashion", 103, request);
}

void FashionSystemPanelLogic::ReqDressHalo(int32_t suit)
{
    const auto request = make<fashion::C_S_ReqDressHalo>();
    request->nSuitID = suit;
    Global::SendLuaMsg("fashion", 104, request);
}

void FashionSystemPanelLogic::ReqActSuitAttr(int32_t suit, int32_t count)
{
    const auto request = make<fashion::C_S_ReqActSuitAttr>();
    request->nSuitID = suit;
    request->nActNum = count;
    Global::SendLuaMsg("fashion", 107, request);
}

void FashionSystemPanelLogic::ReqAllAttr()
{
    Global::mInterClient->LuaMsg("fashion", 105, "");
}

void FashionSystemPanelLogic::ReqGetAllSuitActNumberData()
{
    Global::SendLuaMsg("fashion", 108, nullptr);
}

// clang-format off
void Fashion::ResPartInfo(const Ref<fashion::S_C_ResHuanHuaZhuangBanInfo>& pieces) { MsgDispatch::SendMsg(FashionSystemPanel_ResPartInfo, pieces); }
// This method and its neighbours hand on the message as it came and store nothing, so a panel that
// isn't listening at that moment misses it.
void Fashion::ResSuitInfo(const Ref<fashion::S_C_ResSuitInfo>& suit) { MsgDispatch::SendMsg(FashionSystemPanel_ResSuitInfo, suit); }
void Fashion::ResRedPointInfo(const Ref<fashion::S_C_ResRedPointInfo>& points) { MsgDispatch::SendMsg(FashionSystemPanel_ResRedPointInfo, points); }
void Fashion::UpdateFashionInfo(const Ref<fashion::S_C_UpdateFashionInfo>& pieces) { MsgDispatch::SendMsg(FashionSystemPanel_UpdateFashionInfo, pieces); }
void Fashion::UpdateSuitActAttrNum(const Ref<fashion::S_C_UpdateSuitActAttrNum>& tiers) { MsgDispatch::SendMsg(FashionSystemPanel_UpdateSuitActAttrNum, tiers); }
void Fashion::UpdateHaloState(const Ref<fashion::S_C_UpdateHaloState>& halo) { MsgDispatch::SendMsg(FashionSystemPanel_UpdateHaloState, halo); }
void Fashion::ResFashionActAllAttr(const Ref<fashion::S_C_ResFashionActAllAttr>& sum) { MsgDispatch::SendMsg(FashionSystemPanel_ResFashionActAllAttr, sum); }
void Fashion::ResGetAllSuitActNumberData(const Ref<fashion::S_C_GetAllSuitActNumberData>& suits) { MsgDispatch::SendMsg(FashionSystemPanel_GetAllSuitActNumberData, suits); }
// clang-format on

void FashionSystemPanelLogic::ResFashionInfoStars(const Ref<fashion::S_C_FashionInfo>& all)
{
    // The order matters: the refresh only writes to items that are already in the table. The
    // rebuild also sets all pieces back to locked, so those that the answer doesn't name stay
    // locked.
    InitFashionInfoStars();
    RefreshFashionInfoStars(all);
}

// Lists the items that activate or raise a piece. An item that several pieces use is left out,
// since it doesn't stand for one of them.
void FashionSystemPanelLogic::InitFashionInfoStars()
{
    // Differs from 0, which is the count of a piece that is owned but not raised.
    constexpr int32_t locked = -1;
    fashionInfoStarsTable.clear();
    // Shared items are only noted here and removed after the loop. If they were removed at once, a
    // third piece with the same item would enter it again.
    std::set<int32_t> ambiguous;
    for (const auto& [id, piece, _] : JsonDB::fashionsystemDBDict) {
        const int32_t activating = piece->_material_id._key;
        if (fashionInfoStarsTable.has(activating)) {
            ambiguous.insert(activating);
            continue;
        }
        fashionInfoStarsTable.set(activating, locked);
        // Only the cost of the first star is looked up. A piece without that record is listed by
        // its activating item alone.
        const Ref<fashionsystem_attri_csv_jsonDB> unraised = attributesOf(id, 0);
        if (!unraised)
            continue;
        const int32_t raising = unraised->_add_star_consume._key;
        if (!fashionInfoStarsTable.has(raising))
            fashionInfoStarsTable.set(raising, locked);
        else if (raising != activating)
            ambiguous.insert(raising);
    }
    for (const int32_t item : ambiguous)
        fashionInfoStarsTable.remove(item);
}

void FashionSystemPanelLogic::RefreshFashionInfoStars(const Ref<fashion::S_C_FashionInfo>& changed)
{
    // Writes only to known items. Otherwise the shared items that were left out would come back
    // with the stars of whichever piece was last.
    const auto note = [this](int32_t item, int32_t stars) {
        if (fashionInfoStarsTable.has(item))
            fashionInfoStarsTable.set(item, stars);
    };
    for (const Ref<fashion::FashionInfo>& piece : changed->FashionList) {
        if (const Ref<fashionsystemDB> row = JsonDB::Get_fashionsystemDB(piece->nFashionID))
            note(row->_material_id._key, piece->nStar);
        // Uses the record for 0 stars whatever the piece has now, because the table was built with
        // the item from that record.
        if (const auto unraised = attributesOf(piece->nFashionID, 0))
            note(unraised->_add_star_consume._key, piece->nStar);
    }
}

// Whole division drops the number within the part: 2005 gives 2. A bare part such as 2 gives 0, so
// don't pass a part here.
int32_t FashionSystemPanelLogic::GetItemType(int32_t piece)
{
    return piece / 1000;
}

// Piece 2005 with 3 stars has the key 2005003. Stars must stay below 1000, or the key would run
// into the next piece.
int32_t FashionSystemPanelLogic::FashionGetAttrConfigId(int32_t piece, int32_t stars)
{
    return piece * 1000 + stars;
}

Ref<fashionsystem_attri_csv_jsonDB> FashionSystemPanelLogic::attributesOf(int32_t piece,
                                                                          int32_t stars)
{
    return JsonDB::Get_fashionsystem_attri_csv_jsonDB(FashionGetAttrConfigId(piece, stars));
}

// Part 2 and piece 2005 give 202005. The piece must stay below 100000, so that both can be read
// back from the sum.
int32_t FashionSystemPanelLogic::GetPartOpenParam(int32_t part, int32_t piece)
{
    return part * 100000 + piece;
}

int32_t FashionSystemPanelLogic::GetPartPanelType(int32_t part)
{
    const FashionPartKind* kind = fashionKindOf(part);
    return kind ? kind->page : 0;
}

int32_t FashionSystemPanelLogic::GetSuitShowType(int32_t piece)
{
    const FashionPartKind* kind = fashionKindOf(GetItemType(piece));
    return kind ? kind->shownAs : AsPicture;
}

Text FashionSystemPanelLogic::GetSuitShowTypeName(int32_t id)
{
    // Parts are tried first, by their own record. The id of a piece, such as 2005, then falls
    // through to its part 2 and that part's text key.
    if (const Ref<fashionpartDB> part = JsonDB::fashionpartDBDict.get(id))
        return part->_name;
    const FashionPartKind* kind = fashionKindOf(GetItemType(id));
    return kind ? Global::GetTip(kind->nameKey) : "";
}

bool FashionSystemPanelLogic::CheckLeftIsOpen(int32_t, const Ref<fashionpartDB>& row)
{
    return Global::mInterClient->mMainCharacter->mLevel >= row->_openLevel;
}

bool FashionSystemPanelLogic::CheckUpGradeMaterialEnough(int32_t piece, int32_t stars)
{
    const Ref<fashionsystem_attri_csv_jsonDB> row = attributesOf(piece, stars);
    // A `_next_id` below 1 marks the last star, with nothing left to pay for. The cost of the next
    // star stands in the record of the current one.
    return row && row->_next_id >= 1 &&
           CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(
               row->_add_star_consume._key, row->_add_star_consume._value, false, false);
}

void FashionSystemPanelLogic::OpenPartPanel(int32_t piece)
{
    constexpr int32_t illusionFunction = 1223;
    const int32_t part = GetItemType(piece), page = GetPartPanelType(part);
    // A piece of an unknown part has page 0 and opens nothing. Piece 4001 belongs to part 4 on the
    // illusion page, so it opens function 1223 with the parameter 404001.
    if (page != 0)
        SystemOpenUtil::OpenPanel(page == illusionPage ? illusionFunction : FunctionId::fashion,
                                  GetPartOpenParam(part, piece));
}

void FashionSystemPanelLogic::SetScroll(const Ref<ScrollView>& view, ScrollDic direction,
                                        float units)
{
    if (!view || direction == ScrollDic::None)
        return;
    // The direction's value serves as the sign: with 50 units, Up moves the view by -50 and Down
    // by 50. The view is confined after the move, since the step itself doesn't look at where the
    // content ends.
    view->moveBy({0, -float(direction) * units});
    view->confine(true);
}

}
