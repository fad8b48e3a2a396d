/*
 * Hands on the strength and the prayers of one piece or amulet to another. The CreatPrayed methods
 * list what can give and the CreatSuit methods what can receive; mEquip is the giver and tEquip
 * the target. chooseTarget asks the server for a preview, SetSPEquipDate builds the result from
 * the answer, and ContinuZY sends the order. What is kept is decided by the server's preview, so
 * the two marks change there and not on the click.
 */
#include "core/global.h"
#include "equipment/advance/equip_advance_logic.h"
#include "equipment/improve/improve_logic.h"
#include "items/cells/item_face.h"
#include "messages/sjsp.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/not_today.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

namespace {

constexpr const char* transferQuestion = "zhuanyitishi";

bool isAmulet(const Ref<InterItem>& item)
{
    return LogicLibrary::EquipAdvanceLogic::isAmulet(item->mTypeID);
}

// Drops the last four digits of the type: 1234567 gives 123. Amulets that differ only in those
// digits are of one family.
int32_t familyOf(const Ref<InterItem>& amulet)
{
    return amulet->mTypeID / 10000;
}

// Returns the positions of worn amulets, four in each of five growth systems.
List<int32_t> amuletPositions()
{
    const List<int32_t> positions;
    // Gives -60, -62, -64 and -66 for the first system, then the same steps from -80, and so on
    // down to -146. The order decides how worn amulets are listed.
    for (int32_t system = -60; system >= -140; system -= 20)
        for (int32_t slot = 0; slot < 4; ++slot)
            positions.add(system - 2 * slot);
    return positions;
}

List<int32_t> piecePositions()
{
    return EquipPos::inTheForge(8);
}

// A needed job of 0 stands for every job. An item without its table row is refused.
bool suitsAsTarget(const Ref<InterItem>& item)
{
    return item->DB && (item->DB->_need_job == 0 ||
                        item->DB->_need_job == Global::mInterClient->mMainCharacter->mJob);
}

// Empty positions are dropped before the test, so fits may use the item without checking it. The
// order of the positions is kept.
template<class Fits>
List<int32_t> wornPieces(const List<int32_t>& positions, const Fits& fits)
{
    const List<int32_t> found;
    for (const int32_t position : positions)
        if (const Ref<InterItem> item = itemFace::heldAt(position); item && fits(item))
            found.add(position);
    return found;
}

// Appends to the caller's list, although it is passed as const: a List is a handle, and const
// doesn't protect its elements. Worn pieces collected earlier therefore stay in front.
template<class Fits>
void addFromBag(const List<int32_t>& positions, const Fits& fits)
{
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        if (fits(item))
            positions.add(position);
}

}

namespace LogicLibrary {

// One positive strength value or one prayer is enough. std::max over a list needs a single type,
// hence the casts to the type of mStrongVitality.
bool EquipTCQLogic::hasPlugAttr(const Item& item)
{
    return std::max({int64_t(item->mStrongDef), int64_t(item->mStrongPower),
                     item->mStrongVitality}) > 0 ||
           forgePage::hasPrayed(*item);
}

void EquipTCQLogic::NewCreatPrayedEquip()
{
    freshLeft();
    if (!Data->wornList->AllEquip.empty())
        chooseFirst(itemFace::heldAt(Data->wornList->AllEquip.keys()[0]));
}

void EquipTCQLogic::CreatPrayedEquip()
{
    const List<int32_t> positions = wornPieces(piecePositions(), hasPlugAttr);
    // Taken before the bag is added, so that only a worn piece is chosen by itself. It is null if
    // no worn piece has anything to hand on.
    const Item first = positions.empty() ? nullptr : itemFace::heldAt(positions[0]);
    addFromBag(positions, [](const Item& item) { return hasPlugAttr(item) && !isAmulet(item); });
    list(Pieces, positions);
    chooseFirst(first);
}

void EquipTCQLogic::CreatPrayedAmulet()
{
    const List<int32_t> positions = wornPieces(amuletPositions(), hasPlugAttr);
    addFromBag(positions, [](const Item& item) { return hasPlugAttr(item) && isAmulet(item); });
    list(Amulets, positions);
}

// Lists the pieces to which the chosen one can hand on. If the chosen piece lies in the bag, the
// piece that is worn in its place is one of them.
void EquipTCQLogic::CreatSuitEquip()
{
    const int32_t needPos = InterItemDef::GetEquipPosition(mEquip->mTypeID);
    const List<int32_t> positions;
    // Positions from 0 up lie in the bag, negative ones are worn. The worn piece is added without
    // the test of the job, which bag pieces must pass.
    if (mEquip->mPosition >= 0 && itemFace::heldAt(needPos))
        positions.add(needPos);
    addFromBag(positions, [&](const Item& item) {
        return item != mEquip && InterItemDef::GetEquipPosition(item->mTypeID) == needPos &&
               suitsAsTarget(item);
    });
    list(TargetPieces, positions);
}

void EquipTCQLogic::CreatSuitAmulet()
{
    const auto isOfTheFamily = [this](const Item& item) {
        return item != mEquip && familyOf(item) == familyOf(mEquip);
    };
    const List<int32_t> positions;
    // A worn amulet can hand on only to one in the bag, while one from the bag can also hand on to
    // worn ones.
    if (mEquip->mPosition >= 0)
        positions.addAll(wornPieces(amuletPositions(), isOfTheFamily));
    addFromBag(positions, isOfTheFamily);
    list(TargetAmulets, positions);
}

void EquipTCQLogic::FreshmEquip_Click()
{
    Global::OpenCloseSound();
    if (mUIType != Wash)
        return;
    // Without a chosen piece the list of pieces is wanted. If the wanted list is already shown, it
    // isn't built again.
    const Choice wanted = mEquip && isAmulet(mEquip) ? Amulets : Pieces;
    if (ShowEquipType == wanted)
        return;
    if (wanted == Amulets)
        CreatPrayedAmulet();
    else
        CreatPrayedEquip();
}

void EquipTCQLogic::Arrow_Click()
{
    // FreshmEquip_Click plays the sound itself, so it is played here only in the other case.
    if (slide.ShowEquipPanel)
        Global::OpenCloseSound();
    else
        FreshmEquip_Click();
}

void EquipTCQLogic::CheqType_Click()
{
    Global::OpenCloseSound();
    // While targets are listed, neither case applies and the click changes nothing.
    if (ShowEquipType == Pieces)
        CreatPrayedAmulet();
    else if (ShowEquipType == Amulets)
        CreatPrayedEquip();
}

void EquipTCQLogic::FreshtItem_Click()
{
    Global::OpenCloseSound();
    if (mUIType != Wash)
        return;
    if (!mEquip)
        return Global::Alert(Global::GetTip("E_TCQL_10660"), false);
    if (isAmulet(mEquip))
        CreatSuitAmulet();
    else
        CreatSuitEquip();
}

// Clears the former target and both marks before the new piece is shown, because they belonged to
// the former choice.
void EquipTCQLogic::chooseMain()
{
    ClearpEquip();
    CleartItem();
    Data->Gou1->setActive(false);
    Data->Gou2->setActive(false);
    showChosen();
    MsgDispatch::SendMsg("TCQLoadData_Load_Click", mEquip);
}

void EquipTCQLogic::chooseTarget(const Item& target)
{
    // The target is set before the preview is asked for, since SetSPEquipDate drops an answer that
    // finds no target.
    tEquip = target;
    targetType = target->mTypeID;
    materialBox().show(target);
    MsgDispatch::SendMsg("TCQLoadData_Load_Click", target);
    SendMsg(PreviewWash);
}

void EquipTCQLogic::Gou1_Click()
{
    toggle(Data->Gou1, KeepStrength);
}

void EquipTCQLogic::Gou2_Click()
{
    toggle(Data->Gou2, KeepPrayers);
}

// Asks the server to change what is kept. The mark changes when the server sends the new preview.
void EquipTCQLogic::toggle(const Ref<Node>& mark, int32_t type)
{
    Global::OpenCloseSound();
    // The sign tells the direction: the plain type asks to keep, the negative one asks to stop
    // keeping.
    SendMsg(mark->active() ? -type : type);
}

void EquipTCQLogic::SetSPEquipDate(const Ref<sjsp::Equipupgrade>& preview)
{
    // The last digit stands for the strength and the one before it for the prayers, so 11 is both.
    // Another value leaves the marks alone, and the code below then previews it as both kept.
    enum Kept { Nothing = 0, Strength = 1, Prayers = 10, Both = 11 };
    if (!mEquip || !tEquip || preview->windowparam.empty())
        return;
    const int32_t kept = preview->windowparam[0];
    if (kept == Nothing || kept == Strength || kept == Prayers || kept == Both) {
        Data->Gou1->setActive(kept == Strength || kept == Both);
        Data->Gou2->setActive(kept == Prayers || kept == Both);
    }
    // The second value is the power of the result. Without it only the marks are renewed.
    if (preview->windowparam.size() < 2)
        return;

    // Works on a copy, so the chosen piece itself stays unchanged. The copy brings the strength of
    // the chosen piece and takes the type and the place of the target.
    const Item result = mEquip->Clone();
    result->mTypeID = tEquip->mTypeID;
    result->mPosition = tEquip->mPosition;
    result->mComat_effectiveness = result->serverEquipCE = preview->windowparam[1];
    // The strength isn't kept here, so the target's own values replace those that came with the
    // copy.
    if (kept == Nothing || kept == Prayers) {
        result->mUpgradeCount = tEquip->mUpgradeCount;
        result->mSubUpgradeCount = tEquip->mSubUpgradeCount;
        result->mStrongDef = tEquip->mStrongDef;
        result->mStrongPower = tEquip->mStrongPower;
        result->mStrongVitality = tEquip->mStrongVitality;
    }
    writePrayers(*result, kept != Nothing && kept != Strength);
    showPreview(result);
}

// Writes the prayers of the result. They are those of the target, but if the chosen piece's prayers
// are kept, these take the first lines. If the target has too few lines for them, -1 marks the
// lines that only the server can tell.
void EquipTCQLogic::writePrayers(InterItem& result, bool areKept) const
{
    int32_t own = 0;
    for (int32_t line = 1; line <= PrayLine::count; ++line)
        own += PrayLine::of(*mEquip, line).value > 0;
    const int32_t room = tEquip->DB ? tEquip->DB->_pol_att_cnt : 0;
    for (int32_t line = 1; line <= PrayLine::count; ++line) {
        PrayLine shown = PrayLine::of(*tEquip, line);
        if (areKept && room < own && line <= room)
            shown.value = -1;
        else if (areKept && room >= own && line <= own)
            shown = PrayLine::of(*mEquip, line);
        shown.writeTo(result, line);
    }
}

void EquipTCQLogic::SelelctWash_Click(const Ref<TCQWashSelectData>& row)
{
    // Row keys count from 1, so a key above the number of lines that the piece can have is
    // refused.
    if (!row || !mEquip || !mEquip->DB || mEquip->DB->_pol_att_cnt < row->mKey || row->mAdd < 1)
        return;
    // Goes through all marks, so that the former choice loses its mark when the new row gets one.
    for (const Ref<Sprite>& mark : Data->mEquipPropertyBtn) {
        const auto owner = mark->node()->parent()->component<TCQWashSelectData>();
        owner->showChosen(owner == row);
    }
    // mKey counts from 0, so row 1 is stored as 0. ShowPro keeps the text from the first choice of
    // a line, and later clicks don't overwrite it.
    mKey = row->mKey - 1;
    if (!ShowPro.has(mKey))
        ShowPro.set(mKey, row->washInfo->text());
}

// The server answers a handing on with the new strength and the new prayers of both pieces.
void EquipTCQLogic::Process_StrongTalisman_Change(const Item& changed)
{
    // Compared by position, unlike the tests below, which compare the items themselves. Only the
    // change of pEquip counts as the answer to the request.
    if (mUIType == Wash && pEquip && changed->mPosition == pEquip->mPosition) {
        rising.answered();
        PlayEffect();
    }
    if (changed == mEquip)
        chosenBox(*Data).show(mEquip);
    if (changed == tEquip)
        materialBox().show(tEquip);
}

// Only remembers the tick. It is stored by ContinuZY, when the player goes on.
void EquipTCQLogic::DontShowZYTipToday(bool select)
{
    DonotShowTipToday = select;
}

void EquipTCQLogic::ContinuZY()
{
    notToday::choose(transferQuestion, DonotShowTipToday);
    SendMsg(HandOn);
}

}
