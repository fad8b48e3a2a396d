/*
 * Takes in what the server tells of single attachments, such as upgrade counts, pet values and
 * attributes, and shows it in the open mail. The handlers read the mail's index and the
 * attachment's position from the message, and recordOf finds or creates the record for that pair.
 * They write their values into it and then call refreshCell, which redraws the cell if that mail
 * is on screen. Several messages can add to one record, because a handler leaves the fields it
 * does not write as they were. Refinement values go to a dictionary of their own.
 */
#include "social/mail/email_panel_data.h"

#include "engine/widgets/list.h"
#include "items/cells/item_param.h"
#include "items/cells/pub_item_init_data.h"
#include "protocol/records/item.h"

namespace LogicLibrary {

namespace {

using Piece = InterMsg::InterItem;

// Compared with "type" in ChangeCommonMsg and ChangeAttrMsg. With another value, those two update
// only mTypeID.
enum EquipmentKind { OfAPet = 3, OfASystem = 5, Excellent = 7 };

// Pairs each message key with the member it fills, so a further number needs just one more pair.
// It takes int32_t members only; 64-bit values, flags and lists are copied by the callers.
void copyNumbers(const ValueMap& detail, Piece& piece,
                 std::initializer_list<std::pair<const char*, int32_t Piece::*>> fields)
{
    for (const auto& [key, field] : fields)
        piece.*field = detail.at(key).to<int32_t>();
}

std::pair<int32_t, int32_t> mailAndPosition(const ValueMap& detail)
{
    return {detail.at("mailIndex").to<int32_t>(), detail.at("subItemIndex").to<int32_t>()};
}

}

void EmailPanelLogic::ChangeStrongMsg(const ValueMap& detail)
{
    Piece& piece = recordOf(detail);
    copyNumbers(detail, piece,
                {{"itemTypeId", &Piece::mTypeID},
                 {"upgrade_count", &Piece::mUpgradeCount},
                 {"sub_upgrade_count", &Piece::mSubUpgradeCount},
                 {"strongDef", &Piece::mStrongDef},
                 {"strongMDef", &Piece::mStrongMDef},
                 {"strongPower", &Piece::mStrongPower},
                 {"strongAccuracy", &Piece::mStrongAccuracy},
                 {"strongDodge", &Piece::mStrongDodge},
                 {"strongCritRate", &Piece::mStrongCritRate},
                 {"strongAntiCritRate", &Piece::mStrongAntiCritRate}});
    // This member is 64 bits wide, so it cannot go through the table above.
    piece.mStrongVitality = detail.at("strongVitality").to<int64_t>();
    refreshCell(detail);
}

void EmailPanelLogic::ChangeWashPrayMsg(const ValueMap& detail)
{
    // clang-format off
    copyNumbers(detail, recordOf(detail), {
        {"WashPrayAdd1", &Piece::mWashPrayAdd1}, {"WashPrayflags1", &Piece::mWashPrayflags1},
        {"WashPrayAdd2", &Piece::mWashPrayAdd2}, {"WashPrayflags2", &Piece::mWashPrayflags2},
        {"WashPrayAdd3", &Piece::mWashPrayAdd3}, {"WashPrayflags3", &Piece::mWashPrayflags3},
        {"WashPrayAdd4", &Piece::mWashPrayAdd4}, {"WashPrayflags4", &Piece::mWashPrayflags4},
        {"WashPrayAdd5", &Piece::mWashPrayAdd5}, {"WashPrayflags5", &Piece::mWashPrayflags5},
        {"WashPrayAdd6", &Piece::mWashPrayAdd6}, {"WashPrayflags6", &Piece::mWashPrayflags6}});
    // clang-format on
    refreshCell(detail);
}

// Replaces the whole attribute list kept for this attachment. No item record changes here, so no
// cell is redrawn.
void EmailPanelLogic::ChangeRefineMsg(const ValueMap& detail)
{
    const auto [mail, position] = mailAndPosition(detail);
    mEmailRefineMsgDic[mail].set(position, detail.at("attrTb").to<List<int32_t>>());
}

void EmailPanelLogic::ChangePurifyMsg(const ValueMap& detail)
{
    copyNumbers(detail, recordOf(detail),
                {{"ItemTypeId", &Piece::mTypeID}, {"PurifyLevel", &Piece::mPurifyLevel}});
    refreshCell(detail);
}

void EmailPanelLogic::ChangeCommonMsg(const ValueMap& detail)
{
    Piece& piece = recordOf(detail);
    piece.mTypeID = detail.at("itemTypeId").to<int32_t>();
    switch (detail.at("type").to<int32_t>()) {
    case Excellent: piece.mExcellentStar = detail.at("excellentStar").to<int32_t>(); break;
    case OfASystem: piece.mSuitFlag = detail.at("sysEqpState").to<int32_t>(); break;
    case OfAPet:
        piece.mPetLockFlag = detail.at("petLockFlag").to<bool>();
        piece.mPetUpgradeCount = detail.at("petUpgradeCount").to<int32_t>();
        piece.mPetMainAttributeKey = detail.at("petMainAttributeKey").to<int32_t>();
        piece.mPetExp = detail.at("petExp").to<int32_t>();
    }
    refreshCell(detail);
}

void EmailPanelLogic::ChangeAttrMsg(const ValueMap& detail)
{
    Piece& piece = recordOf(detail);
    // Keys and values come as two lists, 32-bit keys and 64-bit values. Both are replaced together
    // so that they stay in step.
    const auto fill = [&](List<int32_t>& keys, List<int64_t>& values) {
        keys = detail.at("propIDList").to<List<int32_t>>();
        values = detail.at("propValList").to<List<int64_t>>();
    };
    piece.mTypeID = detail.at("itemTypeId").to<int32_t>();
    const auto kind = detail.at("type").to<int32_t>();
    if (kind == Excellent)
        fill(piece.mExcellentAttriKeyList, piece.mExcellentAttriValList);
    else if (kind == OfASystem)
        fill(piece.mFourSystemEquipAttributeKeyList, piece.mFourSystemEquipAttributeValueList);
    else if (kind == OfAPet)
        fill(piece.mPetExtraAttributeKeyList, piece.mPetExtraAttributeValList);
    refreshCell(detail);
}

// Creates the record on first use, so whichever message comes first can start it. The dictionary
// owns the record; the reference is for filling it at once.
InterMsg::InterItem& EmailPanelLogic::recordOf(const ValueMap& detail)
{
    const auto [mail, position] = mailAndPosition(detail);
    Ref<Piece>& record = mEmailItemMsgDic[mail][position];
    if (!record)
        record = make<Piece>();
    return *record;
}

// Details may arrive for a mail that is not on screen: with mail 5 shown, a message for mail 7
// changes the stored record and stops here. It also stops if the position has no cell, as for an
// unknown item.
void EmailPanelLogic::refreshCell(const ValueMap& detail)
{
    const auto [mail, position] = mailAndPosition(detail);
    const Ref<PubItemInitData> cell = cells.get(position);
    if (mail != mCurShowEmailIndex || !cell)
        return;
    // The cell shares the stored record, which replaces any that ShowFuJian made for it. It must
    // be set before Create draws the cell from its parameters.
    cell->itemParam->mItem = mEmailItemMsgDic[mail][position];
    cell->Create(cell->itemParam);
    Data->mFuJianParent->reposition();
}

}
