/*
 * Fills the rows of the fashion lists: the parts of the figure, and the pieces that belong to a
 * part or a suit. Init ties a row to its table record and gives it a neutral look, then
 * RefreshItem brings in what the server knows of the piece. Tag, red point and sort value all
 * follow from the stars and the state, so they are worked out again after these change. Taps on
 * parts, and on pieces of the parts' pages, go out over the bus, where the open panel decides what
 * they mean.
 */
#include "growth/fashion/fashion_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/time/timers.h"
#include "engine/base/clock.h"
#include "growth/fashion/fashion_looks.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "items/equip_util.h"
#include "items/tips/item_tip.h"
#include "messages/fashion.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/fashionpartDB.h"
#include "tables/fashionsystemDB.h"
#include "ui/kit/named_picture.h"
#include "ui/kit/questions.h"
#include "ui/kit/tabs.h"
#include "world/map/current_map.h"

using LogicLibrary::FashionSystemPanelLogic;

void FashionLeftItemData::Init(const Ref<fashionpartDB>& part)
{
    typeId = part->_id;
    itemIdList = TableText::numbers(part->_param);
    typeName_lbl->setText(part->_name);
    RefreshItem(0);
    SetSelect(false, "side_tab");
}

void FashionLeftItemData::RefreshItem(int32_t redPoints)
{
    redPoint_go->setActive(redPoints > 0);
}

void FashionLeftItemData::SetSelect(bool isChosen, const Text& picture)
{
    markTab(sprite_bg, isChosen);
    sprite_bg->setSpriteName(picture);
}

void FashionLeftItemData::ItemClick()
{
    MsgDispatch::SendMsg(FashionSystemPanelLogic::FashionLeftItemData_ItemClick, Ref(this));
}

// A `_show` below 1 hides the piece from everyone. Otherwise it is the least hero level: 30 lists
// the piece from level 30 on. The server must also have been open long enough for `_open_date`.
bool FashionRightItemData::isListed(int32_t piece)
{
    const Ref<fashionsystemDB> row = JsonDB::Get_fashionsystemDB(piece);
    return row && row->_show >= 1 && row->_show <= world::self()->mLevel &&
           TimerManager::serverOpenDates >= row->_open_date;
}

void FashionRightItemData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &FashionRightItemData::RefreshRedPoint);
}

void FashionRightItemData::Init(int32_t piece, Page page)
{
    modelId = page;
    _id = piece;
    db = JsonDB::Get_fashionsystemDB(piece);
    // A piece that isn't offered alone only needs a table record. Without one the method ends
    // here, before anything reads `db`.
    const bool isShown = isOfferedAlone ? isListed(piece) : bool(db);
    node()->setActive(isShown);
    if (!isShown)
        return;
    name_lbl->setText(db->_name);
    EquipUtil::SetItemQua(quality_spr, db->_quality, 68);
    showNamedPicture(icon_spr, icon_tex, fashionLooks::forHero(db->_icon));
    SetSelect(false);

    const auto untold = make<fashion::FashionData>();
    // Below 0 means no time limit, so secondsLeft() gives -1 until real data comes.
    untold->nTime = -1;
    RefreshItem(untold);
    // RefreshItem may just have lit the point because the material is in the bag. The true state
    // isn't known yet, so the point goes out again, and the sort value that counted it must be
    // computed anew.
    redPoint_go->setActive(false);
    SetSortValue();
    if (page == OfSuit)
        LoadEffect();
}

void FashionRightItemData::LoadEffect()
{
    flash.play("cjszzb_effect", effect_spr);
}

void FashionRightItemData::RefreshItem(const Ref<fashion::FashionData>& data)
{
    starLvl = data->nStar;
    state = data->nState;
    duration = data->nTime;
    // The server sends the seconds that remain. Kept as a moment in time, they run down without
    // further messages.
    endTime = Clock::realTime() + duration;
    star_go->setActive(starLvl > 0);
    star_lbl->setText(std::to_string(starLvl));
    // Both widgets turn grey, so it doesn't matter which one holds the picture.
    for (const Ref<Picture>& icon : {Ref<Picture>(icon_spr), Ref<Picture>(icon_tex)})
        icon->setGrey(state == Locked);
    showTag();
    RefreshRedPoint();
}

void FashionRightItemData::showTag()
{
    // Suit pages mark owned and worn pieces, the other pages only worn ones. A mount for two gets
    // its own tag only when this one isn't due.
    const bool isAnnounced = modelId == OfSuit ? state != Locked : state == Worn;
    const bool hasSecondSeat = db && Global::IsDoubleMount(db->_avata);
    tag_spr->node()->setActive(isAnnounced || hasSecondSeat);
    tag_spr->setSpriteName(isAnnounced ? "img_hongsebiao4" : "img_lsebiao1");
    tag_lbl->setText(Global::GetTip(!isAnnounced        ? "F_R_I_D_11368"
                                    : modelId == OfSuit ? "F_R_I_D_11366"
                                                        : "LCI_1"));
    tag_lbl->setEffectColor(Color::fromHex(isAnnounced ? 0xF1110C : 0x004796));
}

// The point says that the piece can be activated, or raised.
void FashionRightItemData::RefreshRedPoint()
{
    // A change in the bag can reach a row that has no record.
    if (!db)
        return;
    redPoint_go->setActive(state == Locked
                               ? canBeActivated()
                               : FashionSystemPanelLogic::CheckUpGradeMaterialEnough(_id, starLvl));
    SetSortValue();
}

bool FashionRightItemData::canBeActivated() const
{
    const auto [item, count] = db->_material_id;
    return item > 0 && CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(item, count, false, false);
}

void FashionRightItemData::SetSortValue()
{
    // The digits don't overlap: a worn piece 2005 with a red point gets 1000 + 200 + 5 = 1205. Its
    // name is made from 9999 - 1205 = 8794, so a higher value gives a smaller number.
    sortValue = 1000 * redPoint_go->active() + 100 * state + _id % 100;
    node()->setName(Global::GetSortName(9999 - sortValue));
}

int32_t FashionRightItemData::GetSortValue() const
{
    return sortValue;
}

int32_t FashionRightItemData::secondsLeft() const
{
    // An endless piece must leave before the clamp to 0, which would make it look expired.
    // Fractions are cut off, so 2.6 seconds count as 2.
    return duration < 0 || state == Locked ? duration
                                           : int32_t(std::max(endTime - Clock::realTime(), 0.0));
}

void FashionRightItemData::SetSelect(bool isChosen)
{
    select_go->setActive(isChosen);
}

void FashionRightItemData::ItemClick()
{
    if (modelId == OfSuit)
        showTip();
    else
        MsgDispatch::SendMsg(FashionSystemPanelLogic::FashionRightItemData_ItemClick, Ref(this));
}

void FashionRightItemData::showTip()
{
    ItemTip tip{.type = db->_material_id._key};
    if (isOfferedAlone)
        tip.buttons = List<Ref<ButtonParam>>{
            tipButton("F_look", [piece = _id] { FashionSystemPanelLogic::OpenPartPanel(piece); })};
    tip.show();
}
