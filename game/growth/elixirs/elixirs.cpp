/*
 * Runs a window for the two elixirs of a growth system, showing how many were taken, what they
 * gave and what the next use adds. Opening it or changing tabs only sends a request; the window is
 * filled when the info arrives. After a successful use the info is asked for again, so the counts
 * come from the server. The last info is kept in `shown`, which is null while the window is closed
 * and so tells the handlers whether to act.
 */
#include "growth/elixirs/elixirs.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_system_data.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/funcsystem.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/red_points/red_point_tips_data.h"

#include <fmt/format.h>

// Writes what an elixir adds in percent. `value` is in tenths of a percent.
static Text shareText(int64_t value)
{
    // 125 becomes "12.5%" and 120 becomes "12%", without a zero after the point.
    return value % 10 == 0 ? fmt::format("{}%", value / 10)
                           : fmt::format("{}.{}%", value / 10, value % 10);
}

void ZZDAttributeData::onCreate()
{
    using Self = ZZDAttributeData;
    const GrowthSystem& system = page().system();
    listen(system.news("UPDATE_MEDICAL_INFO"), &Self::UpdateMedicalInfo);
    listen(system.news("MEDICAL_RESULT"), &Self::UpdateMedicalResult);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::FRESH_RED_POINT);
    // Stays hidden until UpdateMedicalInfo has something to show.
    mObj->setActive(false);
}

void ZZDAttributeData::ShowZZDAttr()
{
    askFor(1);
    FRESH_RED_POINT();
}

void ZZDAttributeData::CloseClick()
{
    Global::CloseButtonSound();
    // Clearing both fields makes a late answer harmless: UpdateMedicalInfo drops info that is
    // neither asked for nor replaces info on show.
    shown = nullptr;
    isAsked = false;
    mObj->setActive(false);
}

void ZZDAttributeData::Button1Click()
{
    Global::OpenCloseSound();
    if (shown && shown->nMedicalType != 1)
        askFor(1);
}

void ZZDAttributeData::Button2Click()
{
    Global::OpenCloseSound();
    if (shown && shown->nMedicalType != 2)
        askFor(2);
}

// Kind 1 sends message 104 and kind 2 sends 105. The flag lets the answer open a closed window.
void ZZDAttributeData::askFor(int32_t kind)
{
    constexpr int32_t firstKind = 104;
    isAsked = true;
    page().SendMsg(firstKind + kind - 1, "");
}

void ZZDAttributeData::UseButtonClick()
{
    constexpr int32_t eat = 106;
    Global::OpenCloseSound();
    // `shown` is tested first, so the slot isn't taken when there is nothing to send. The message
    // names the kind only, not an amount.
    if (shown && eating.ask())
        page().SendMsg(eat, std::to_string(shown->nMedicalType));
}

void ZZDAttributeData::UpdateMedicalInfo(const Ref<funcsystem::SysMedicalInfo>& info)
{
    // Info of an unknown kind, or of one without an item, has type 0 and is dropped.
    if (!node()->activeInTree() || !page().def || typeOf(info->nMedicalType) == 0)
        return;
    // The flag is used up by the first info that gets this far. Later info is accepted only while
    // the window is open.
    if (!std::exchange(isAsked, false) && !shown)
        return;
    shown = info;
    mObj->setActive(true);
    const bool isFirst = info->nMedicalType == 1;
    markTabs({Button1BG, Button2BG}, isFirst ? 0 : 1);
    title_label->setText(Global::GetTip(isFirst ? "ID_HORSE_TITLE_INFO1" : "ID_HORSE_TITLE_INFO2"));
    mAttrTitle->setText(Global::GetTip(
        "ZZDA_D_11574", ColorFormatHelper::GetDefaultColorHex(), info->nNowUse, info->nCanUse,
        ColorFormatHelper::GetAttrAddValueColorHex(), info->nNextAdd));
    // Must be set before showElixir, because SetPointParam reads this mark to decide whether to
    // show the gains.
    fullLevelGo->setActive(info->nNowUse >= info->nCanUse && info->nNextAdd < 1);
    showElixir();
}

void ZZDAttributeData::UpdateMedicalResult(const Ref<funcsystem::SysMedicalResult>& result)
{
    // The slot is released whatever the result, even with the window closed; otherwise the next
    // use would stay blocked.
    eating.answered();
    if (shown && result->nResult == 1)
        askFor(shown->nMedicalType);
}

void ZZDAttributeData::Process_Item_Change(const ChangedItem& change)
{
    // The number held affects both the count and the gain, so a change in the bag redraws the
    // elixir without asking the server.
    if (shown && change.fromServer && EquipUtil::IsItemInBag(change.position))
        showElixir();
}

void ZZDAttributeData::FRESH_RED_POINT()
{
    // The two tabs use neighbouring ids: if the first is 20, the second is 21.
    const int32_t first = page().system().elixirPoint;
    Button1Tip->setActive(RedPointTipsData::HasRedPoint(first));
    Button2Tip->setActive(RedPointTipsData::HasRedPoint(first + 1));
}

// The page's def must be set before this is called with kind 1 or 2.
int32_t ZZDAttributeData::typeOf(int32_t kind) const
{
    return kind == 1 ? page().def->item1ID : kind == 2 ? page().def->item2ID : 0;
}

int32_t ZZDAttributeData::edible() const
{
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(typeOf(shown->nMedicalType));
    // With 8 held and 3 of 10 used, 7 can be taken. If more were used than allowed, the result is
    // 0, not negative.
    return std::min(held, std::max(shown->nCanUse - shown->nNowUse, 0));
}

void ZZDAttributeData::showElixir()
{
    const int32_t type = typeOf(shown->nMedicalType);
    const Ref<itemdefDB> elixir = JsonDB::itemdefDBDict.get(type);
    if (!elixir)
        return;
    showItem(item_tf, type);
    mItemName->setText(elixir->_name);
    mItemName->setColor(ColorFormatHelper::GetRBGColorByQuality(elixir->_quality));
    mItemNum->setText(Global::GetTip("ZZDA_D_11573") +
                      std::to_string(InterMsg::InterItemDef::GetItemNumInBag(type)));

    // Below the needed grade the button turns grey and its text names that grade.
    const bool isOpen = page().def->grade >= elixir->_need_param;
    UseButtonFont->setText(isOpen ? Global::GetTip("ZZDA_P_1")
                                  : std::to_string(elixir->_need_param) +
                                        Global::GetTip("ZZDA_D_11577"));
    Global::SetGrey(UseButtonBG, !isOpen);
    SetPointParam(*elixir, shown->nNowUse, edible());
}

// Lists what the elixirs taken so far have given, and what the next use would add. If none can be
// taken now, the gain is that of a single elixir.
void ZZDAttributeData::SetPointParam(const itemdefDB& def, int32_t basenum, int32_t plugnum)
{
    constexpr int32_t givesShares = 17;
    const bool isShare = def._sub_type == givesShares;
    const List<AttributeLine> lines = attributeLines(Global::GetBasicAttribute(def._item_id));
    // Removes lines by the value of a single elixir, before multiplying. Otherwise every line
    // would vanish when none has been taken yet.
    lines.removeIf([](const AttributeLine& line) { return line.value < 1; });
    showRows(mUIGrid, attribute_pref, lines, [&](AttributeRow& row, AttributeLine line) {
        // The gain must be worked out before the value is multiplied. With value 5, 3 taken and 2
        // to take, the gain is 10 and the total 15; the other way round the gain would be 30.
        line.gain = line.value * std::max(plugnum, 1);
        line.value *= basenum;
        row.show(line);
        // Comes after row.show, so that the percent texts replace what it wrote.
        if (isShare) {
            row.value_lbl->setText(shareText(line.value));
            row.add_lbl->setText("+" + shareText(*line.gain));
        }
        row.add_lbl->node()->setActive(!fullLevelGo->active());
    });
}
