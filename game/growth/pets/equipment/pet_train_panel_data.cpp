/*
 * Trains one worn piece of a pet by feeding it other pieces from the bag. SetCurrentData picks the
 * piece, taps on the bag mark food by position, and the page previews what that food would bring.
 * TrainButtonClick sends the request and remembers how the piece stood; when a changed item later
 * leads to refresh, playResult compares the two and starts the bar. While the bar runs, marking
 * food, new choices and further training are ignored. Whatever replaces or clears the chosen piece
 * must stop the bar first, since its routine reads that piece on each frame.
 */
#include "growth/pets/equipment/pet_train_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "engine/widgets/list.h"
#include "growth/pets/equipment/pet_bag_item_data.h"
#include "growth/pets/equipment/pet_bag_page.h"
#include "growth/pets/equipment/pet_equip_item_data.h"
#include "growth/pets/pet_rules.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "messages/Slave.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_equip_evolutionDB.h"
#include "tables/pet_equip_main_attrDB.h"
#include "ui/kit/running_bar.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

using LogicLibrary::PetData;
using LogicLibrary::PetSystemLogic;

static int32_t qualityOf(int32_t type)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type);
    return row ? row->_quality : 0;
}

static Attributes mainAttributes(const Ref<InterMsg::InterItem>& piece, int32_t upgrades)
{
    Attributes attributes;
    const auto row =
        ModelManager::Get<PetSystemLogic>()->Get_pet_equip_main_attrDB(piece, upgrades);
    if (!row)
        return attributes;
    const List<int32_t> codes = TableText::numbers(row->_attr_type, ';');
    const List<Text> values = TableText::entries(row->_attr_value, ';');
    // The two lists are matched by position, so codes 1;2 with values 50;80 give 1 with 50 and 2
    // with 80; an entry without a partner is dropped.
    for (int32_t i = 0; i < std::min(codes.size(), values.size()); ++i)
        attributes.entries.push_back({codes[i], BQUtil::ParseInt64(values[i])});
    return attributes;
}

// Returns the attributes that training has added to the piece. Two of them may be of the same kind.
static Attributes addedAttributes(const InterMsg::InterItem& piece)
{
    Attributes added;
    const auto& codes = piece.mPetExtraAttributeKeyList;
    const auto& values = piece.mPetExtraAttributeValList;
    for (int32_t i = 0; i < std::min(codes.size(), values.size()); ++i)
        added.entries.push_back({codes[i], values[i]});
    return added;
}

void PetPieceAttributeRow::showNew(bool isNew)
{
    glitter.show("rvmq_universalsweeping_effect", glitter_spr, isNew);
}

void PetTrainPanelData::onCreate()
{
    using Id = InterMsg::InterProtocol;
    listen(Id::cNotifyItemChange, &PetTrainPanelData::Process_Item_Change);
    listen(Id::S_C_Item_Extra_Param_Common_Change_Ntfy,
           &PetTrainPanelData::Process_Item_Status_Change);
    listen(Id::cNotifyGameMoneyChange, &PetTrainPanelData::redrawSoon);
    listen(PetSystemLogic::UPDATE_EQUIP_HOLE_STATUS, &PetTrainPanelData::UpdateEquipHoleStatus);
}

void PetTrainPanelData::onDisable()
{
    // Stopping comes first, because the bar's routine reads currentEquipItem, which is cleared
    // below. With no chosen piece, markWorn then takes the frame off the shown cells.
    rising.stop();
    trainedFrom.reset();
    currentEquipItem = nullptr;
    markWorn();
}

// Shows a pet and chooses this piece, or else the first one that the pet wears.
void PetTrainPanelData::SetCurrentData(const Ref<PetData>& shown, const Piece& piece)
{
    rising.stop();
    pet = shown;
    // Cleared so that SelectEquipItem doesn't take the same piece for one already chosen and
    // return without drawing.
    currentEquipItem = currentBagItem = nullptr;
    const List<Piece> pieces = worn();
    SelectEquipItem(pieces.contains(piece) ? piece : pieces.empty() ? nullptr : pieces[0]);
}

List<PetTrainPanelData::Piece> PetTrainPanelData::worn() const
{
    const auto logic = ModelManager::Get<PetSystemLogic>();
    const List<Piece> pieces;
    for (int32_t i = 0; pet && i < PetSystemLogic::holes; ++i)
        if (const auto hole = logic->Get_pet_equip_hole_act_cfgDB(pet->pet_baseDB->_id, i))
            if (const Piece piece = PetSystemLogic::wornIn(hole);
                piece && !logic->IsEquipHoleLock(pet->pet_baseDB->_id, i))
                pieces.add(piece);
    return pieces;
}

bool PetTrainPanelData::isMain(const Piece& piece) const
{
    // The same record may turn into another type, so the type noted on choosing must match as
    // well.
    return piece && piece == currentEquipItem && piece->mTypeID == currentType;
}

// Chooses the piece to train. If the result of a training is still to come, it belongs to the piece
// before and isn't played.
void PetTrainPanelData::SelectEquipItem(const Piece& piece)
{
    if (rising.running() || isMain(piece))
        return;
    trainedFrom.reset();
    currentEquipItem = piece;
    currentType = piece ? piece->mTypeID : 0;
    // Taken at once, so the piece's older attributes don't glitter as new on the first drawing.
    attributesBefore = piece ? addedAttributes(*piece) : Attributes();
    UnSignAllBagItems();
}

// The chosen piece stays chosen while the pet wears it.
void PetTrainPanelData::refresh()
{
    // Messages may come while the page is hidden or has no pet yet.
    if (!node()->activeInTree() || !pet)
        return;
    const List<Piece> pieces = worn();
    // The isMain test catches a record that has changed its type in place. The bar is stopped
    // first, or SelectEquipItem would refuse the change.
    if (!pieces.contains(currentEquipItem) || !isMain(currentEquipItem)) {
        rising.stop();
        return SelectEquipItem(pieces.empty() ? nullptr : pieces[0]);
    }
    // Goes first: once the bar runs, ShowMainAttributeData leaves the grade, points and bar to it.
    playResult();
    ShowMainAttributeData();
    ShowBagData();
}

void PetTrainPanelData::redrawSoon()
{
    redraw.request();
}

void PetTrainPanelData::UpdateEquipHoleStatus()
{
    redraw.request();
}

// Another piece may lie in the changed place now, so it is no longer marked as food.
void PetTrainPanelData::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    want2TrainPosList.remove(change.position);
    redraw.request();
}

void PetTrainPanelData::Process_Item_Status_Change(const Piece& piece)
{
    // A locked piece can't be food, so locking one takes its mark away.
    if (piece->mPetLockFlag)
        want2TrainPosList.remove(piece->mPosition);
    redraw.request();
}

void PetTrainPanelData::OnBagItemSelect(const Piece& piece)
{
    if (rising.running())
        return;
    Global::OpenCloseSound();
    // Kept even for a locked piece, so that the lock and compare buttons can act on it.
    currentBagItem = piece;
    // An unlocked piece changes sides: remove reports whether it was marked, and only if it wasn't
    // is it added.
    if (piece->mPetLockFlag)
        Global::Alert("ALERT_PET_EQUIP_NOT_SELECT", true);
    else if (!want2TrainPosList.remove(piece->mPosition))
        want2TrainPosList.add(piece->mPosition);
    refresh();
}

void PetTrainPanelData::OnBagItemDoubleSelect(const Piece& piece)
{
    ModelManager::Get<PetSystemLogic>()->ShowPetBagTip(piece, pet->pet_baseDB->_id);
}

void PetTrainPanelData::SelectLowQualityButtonClick()
{
    if (rising.running())
        return;
    Global::OpenCloseSound();
    // Without a chosen piece there is no quality to compare with, so the button can just clear the
    // marks.
    if (!SelectLowQualityStatus && currentEquipItem)
        SignLowQualityBagItems();
    else
        UnSignAllBagItems();
}

void PetTrainPanelData::SignLowQualityBagItems()
{
    SelectLowQualityStatus = true;
    want2TrainPosList.clear();
    // With a chosen piece of quality 3, unlocked pieces of quality 3 and below are marked; a piece
    // of quality 4 stays out.
    for (const auto& [position, piece, _] : Global::mInterClient->PetItemDic)
        if (!piece->mPetLockFlag && qualityOf(piece->mTypeID) <= qualityOf(currentType))
            want2TrainPosList.add(position);
    refresh();
}

void PetTrainPanelData::UnSignAllBagItems()
{
    // Also serves as the redraw after a new choice or a sent training, so it draws even if nothing
    // was marked.
    SelectLowQualityStatus = false;
    want2TrainPosList.clear();
    markWorn();
    ShowMainAttributeData();
    ShowBagData();
}

int64_t PetTrainPanelData::foodMarked() const
{
    int64_t food = 0;
    for (const int32_t position : want2TrainPosList)
        if (const Piece piece = Global::mInterClient->PetItemDic.get(position))
            food += PieceTraining::of(*piece).asFood();
    return food;
}

// Shows the chosen piece as it is, and what the marked food would make of it.
void PetTrainPanelData::ShowMainAttributeData()
{
    main_go->setActive(bool(currentEquipItem));
    none_go->setActive(!currentEquipItem);
    low_go->setActive(SelectLowQualityStatus);
    if (!currentEquipItem)
        return train_lbl->setText(Global::GetTip("P_T_P_3"));
    showItem(item_tf, currentType, 1, [this](ItemParam& icon) { icon.mItem = currentEquipItem; });
    mainLock_lbl->setText(Global::GetTip(currentEquipItem->mPetLockFlag ? "L_T_C_4" : "p_10170"));
    ShowConsumeData();

    const PieceTraining now = PieceTraining::of(*currentEquipItem);
    PieceTraining then = now;
    const int64_t food = foodMarked();
    // feed changes then, so it must stay the left operand: behind the count it would be skipped
    // for a piece with all its attributes, and the preview would show no growth.
    const bool learns =
        then.feed(food) > 0 &&
        std::ssize(addedAttributes(*currentEquipItem).entries) < now.mostAttributes();
    const auto step = now.step();
    const bool grows = then.upgrades > now.upgrades;
    nextGrade_lbl->setText(grows ? fmt::format("→ {}", then.upgrades) : Text());
    newAttribute_go->setActive(learns);
    showAttributes(grows ? then.upgrades : -1);
    // An upgrade fills the preview, as the food would carry the bar past its end; less food shows
    // the share it would reach, and none shows nothing.
    preview_spr->setFillAmount(grows ? 1 : food > 0 ? then.share() : 0);
    if (rising.running())
        return;
    grade_lbl->setText(Global::GetTip("P_E_P_6") + std::to_string(now.upgrades));
    // With 40 points, 25 of food and a step of 100 this reads 65/100, so the marked food is
    // already counted in.
    points_lbl->setText(now.isTop() ? Global::GetTip("P_T_T_P_2")
                        : step      ? fmt::format("{}/{}", now.experience + food, step->_exp)
                                    : Text());
    bar->jumpTo(now.share());
}

// Shows the main attributes of the piece with what they would gain, and then those that training
// has added.
void PetTrainPanelData::showAttributes(int32_t nextUpgrades)
{
    const List<AttributeLine> lines = attributeLines(
        mainAttributes(currentEquipItem, -1),
        nextUpgrades < 0 ? Attributes() : mainAttributes(currentEquipItem, nextUpgrades));
    List<int32_t> justAdded;  // the lines of attributes that are new since the last training
    std::vector<Attributes::Entry> before = attributesBefore.entries;
    for (const auto& [code, value] : addedAttributes(*currentEquipItem).entries) {
        AttributeLine line{code, value, {}};
        // Each match uses up one old entry, so two attributes of one kind pair off in order: with
        // code 5 at 10 and at 20 before, a present 10 and 26 give no gain and a gain of 6. A third
        // entry of code 5 would find no partner and count as new.
        const auto same = std::ranges::find(before, code, &Attributes::Entry::code);
        // The line isn't added yet, so the present size is the index it will get.
        if (same == before.end())
            justAdded.add(lines.size());
        else {
            if (value > same->value)
                line.gain = value - same->value;
            before.erase(same);
        }
        lines.add(line);
    }
    showRows(attr_grid, attrLine_pref, lines,
             [&](PetPieceAttributeRow& row, const AttributeLine& line, int32_t index) {
                 row.show(line);
                 row.showNew(justAdded.contains(index));
             });
}

void PetTrainPanelData::ShowBagData()
{
    constexpr int32_t perFrame = 18;
    if (!pet)
        return;
    const bool isThere = currentBagItem && Global::mInterClient->PetItemDic.get(
                                               currentBagItem->mPosition) == currentBagItem;
    if (!isThere)
        currentBagItem = nullptr;
    lock_lbl->setText(
        Global::GetTip(currentBagItem && currentBagItem->mPetLockFlag ? "L_T_C_4" : "p_10170"));
    const List<Piece> pieces = PetBagPage::places();
    noFood_go->setActive(pieces.empty());
    showRows(food_grid, petBagItem_pref, pieces,
             [this, petID = pet->pet_baseDB->_id](PetBagItemData& cell, const Piece& piece) {
                 cell.tapped = {this, &PetTrainPanelData::OnBagItemSelect};
                 cell.doubleTapped = {this, &PetTrainPanelData::OnBagItemDoubleSelect};
                 cell.SetData(petID, piece);
                 cell.SetSelectStatus(piece && piece == currentBagItem);
                 // Follows SetData, which hides the mark.
                 cell.mark_go->setActive(piece && want2TrainPosList.contains(piece->mPosition));
             },
             {.perFrame = perFrame});
}

void PetTrainPanelData::ShowConsumeData()
{
    const auto step = PieceTraining::of(*currentEquipItem).step();
    const bool hasWay = step && step->_next_id != 0;
    cost_go->setActive(hasWay);
    train_lbl->setText(Global::GetTip(hasWay ? "P_T_P_3" : "P_T_T_P_2"));
    if (!hasWay)
        return;
    const auto [money, amount] = step->_cost_money;
    cost_spr->setSpriteName(Global::GetMoneyTypeSpriteName(money));
    cost_lbl->setText((petRules::isHeld(money, amount) ? "" : "[cb0a05]") + std::to_string(amount));
}

void PetTrainPanelData::markWorn() const
{
    for (const auto& cell : shownRows<PetEquipItemData>(equips_grid))
        cell->SetSelectStatus(isMain(cell->EquipItem()));
}

void PetTrainPanelData::TrainButtonClick()
{
    if (rising.running())
        return;
    Global::OpenCloseSound();
    // Guards against no choice and against a record that has changed its type since it was chosen.
    if (!isMain(currentEquipItem))
        return Global::Alert("ALERT_PET_EQUIP_NEED_SELECT", true);
    const PieceTraining now = PieceTraining::of(*currentEquipItem);
    const auto step = now.step();
    if (!step || !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(
                     step->_cost_money._key, step->_cost_money._value, true, true))
        return;
    if (!training.ask(currentEquipItem->mPosition))
        return;
    const auto request = make<Slave::C_S_SlaveEquipEvolution>();
    request->nPos = currentEquipItem->mPosition;
    // Cloned, because UnSignAllBagItems clears the list at the end of this method.
    request->eatPosKList = want2TrainPosList.clone();
    Global::SendLuaMsg("slave", 104, request);
    // Noted before any change arrives, since playResult and the glitter of new lines are measured
    // from this state.
    trainedFrom = now;
    attributesBefore = addedAttributes(*currentEquipItem);
    UnSignAllBagItems();
}

// Plays the result of a training. The server sends no reply to it, but the changed piece shows how
// it went.
void PetTrainPanelData::playResult()
{
    const PieceTraining now = PieceTraining::of(*currentEquipItem);
    // Experience counts only at an equal grade, because it may fall after an upgrade: from 2 with
    // 80 to 3 with 10 is a result, while 2 with 80 again means the wait goes on.
    if (!trainedFrom ||
        (now.upgrades == trainedFrom->upgrades && now.experience <= trainedFrom->experience))
        return;
    // Emptied here, so that one training is played once; a piece that has fallen in grade ends the
    // wait without the bar.
    const PieceTraining from = *std::exchange(trainedFrom, std::nullopt);
    if (now.upgrades >= from.upgrades)
        rising.start(SliderAnim(from));
}

// Lets the bar run to its end once for each upgrade, and then to where the piece stands now.
Routine PetTrainPanelData::SliderAnim(PieceTraining from)
{
    constexpr float sharePerSecond = 2;
    constexpr int32_t worthShowing = 10;
    float share = from.share();
    // From 2 up to 30 the bar starts at 20, so only the last 10 upgrades are played.
    from.upgrades =
        std::max(from.upgrades, PieceTraining::of(*currentEquipItem).upgrades - worthShowing);
    while (true) {
        const PieceTraining now = PieceTraining::of(*currentEquipItem);
        const bool isLast = from.upgrades >= now.upgrades;
        const float end = isLast ? now.share() : 1;
        // At 2 shares per second a full bar takes about half a second; the minimum keeps a slow
        // frame from overshooting the end.
        share = std::min(share + sharePerSecond * Clock::frameTime(), end);
        bar->jumpTo(share);
        grade_lbl->setText(Global::GetTip("P_E_P_6") + std::to_string(from.upgrades));
        if (share >= end) {
            if (isLast)
                break;
            ++from.upgrades;
            share = 0;
        }
        co_await nextFrame();
    }
    // The points stood still while the bar ran, so the page is drawn again.
    redraw.request();
}

void PetTrainPanelData::MainEquipLockButtonClick()
{
    Global::OpenCloseSound();
    if (isMain(currentEquipItem))
        ModelManager::Get<PetSystemLogic>()->SendLockCmd(currentEquipItem);
}

void PetTrainPanelData::LockButtonClick()
{
    Global::OpenCloseSound();
    // Acts on the bag piece tapped last, not on the marked food.
    if (currentBagItem)
        ModelManager::Get<PetSystemLogic>()->SendLockCmd(currentBagItem);
}

// Opens the tip of the piece, which compares it with what the pet wears in that place.
void PetTrainPanelData::CompareButtonClick()
{
    Global::OpenCloseSound();
    if (currentBagItem)
        ItemTip{.item = currentBagItem, .petType = pet->pet_baseDB->_id}.show();
}

void PetTrainPanelData::HideAddAttrEffect(const Ref<Node>& effect)
{
    effect->setActive(false);
}

void PetTrainPanelData::HelpButtonClick()
{
    constexpr int32_t trainingHelp = 119;
    Global::OpenCloseSound();
    Global::ShowHelp(trainingHelp);
}
