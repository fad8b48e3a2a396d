/*
 * Shows the pages of spirit equipment without asking a server: it writes made-up pieces into the
 * client's own records and hands it the messages that SpiritServer would send. enterWithSpirits()
 * comes first in each sample, directly or through another one, so that the pieces and open places
 * are there when a page opens. Samples for single items open a whole page, so several of them show
 * the same picture.
 */
#include "sandbox/equipment/spirit/spirit_samples.h"

#include "config/json_db.h"
#include "core/global.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "equipment/spirit/spirit_equip_skill.h"
#include "messages/SpiritEquip.h"
#include "net/inter_client.h"
#include "net/item_details.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/equipment/forge_samples.h"
#include "settings/functions/system_open_util.h"

using namespace SpiritEquip;

namespace {

// Puts a piece into both the character's items and the client's dictionary. Only bag positions are
// added to the count by type, so a worn piece doesn't count as one in the bag.
void holdSpirit(int32_t position, int32_t type, int32_t level = 0, int32_t count = 1)
{
    const auto piece = make<InterMsg::InterItem>();
    piece->mPosition = position;
    piece->mTypeID = type;
    piece->mZipNum = count;
    piece->mPurifyLevel = level;
    itemDetails::lookUpType(*piece);
    Global::mInterClient->mMainCharacter->mItems.set(position, piece);
    Global::mInterClient->AddToDic(position, piece);
    if (InterMsg::InterItemDef::IsPosInBag(position))
        Global::mInterClient->BagItemNumAdd(type, count);
}

// The player has six open places for spirit equipment, and wears five pieces.
void enterWithSpirits()
{
    ForgeSamples::enterDressed();
    Sample::learnItems();
    for (const auto& [place, type, level] : {std::tuple(6004, 130002, 2),
                                             {6006, 131001, 1},
                                             {6008, 132001, 2},
                                             {6010, 133000, 0},
                                             {6012, 134000, 0}})
        holdSpirit(place, type, level);
    int32_t position = 2;
    for (const int32_t type : {130000, 130001, 131000, 131002, 132000, 133001, 135000, 135001,
                               136000, 137000, 133000, 134000, 132000})
        holdSpirit(position++, type, type % 10);
    holdSpirit(position, 7801, 0, 26);

    const auto places = make<S_C_SpiritEquipHoleInfo>();
    // Steps by two from 6004 to 6014, which makes six places; 6014 is open but gets no piece.
    for (int32_t place = 6004; place <= 6014; place += 2) {
        places->holeList.add(make<singleHoleInfo>());
        places->holeList.back()->position = place;
        places->holeList.back()->state = 1;
    }
    spiritEquipment()->UpdateActivePos(places);
}

// Tells the sum of all attributes, as the server does when the page asks for it.
void summarise()
{
    const auto summary = make<S_C_SpiritEquipAllAttr>();
    for (const auto& [code, value] :
         {std::pair(1, 1490), {2, 210}, {3, 112}, {4, 48}, {5, 29}, {6, 8}, {7, 1600}}) {
        summary->SpiritEquipAttr.add(make<singleAttribe>());
        summary->SpiritEquipAttr.back()->attribeCode = code;
        summary->SpiritEquipAttr.back()->attribeValue = value;
    }
    spiritEquipment()->UpdateAllAttrMsg(summary);
}

}

void SpiritSamples::spiritequippanel()
{
    constexpr int32_t spirits = 1180;
    enterWithSpirits();
    SystemOpenUtil::OpenPanel(spirits);
    // Deferred, so that the sum comes after the call that opens the page, as an answer would.
    soon(summarise);
}

void SpiritSamples::spiritequipitem()
{
    spiritequippanel();
}

void SpiritSamples::spiritequipattritem()
{
    spiritequippanel();
}

void SpiritSamples::spiritequipskillitem()
{
    spiritequippanel();
}

// The tip is reached by a click on a skill row, so a row is opened, filled and clicked, then
// hidden to leave the tip alone.
void SpiritSamples::spiritequipskilltippanel()
{
    enterWithSpirits();
    const Ref<Node> row = openPanel("spiritequipskillitem");
    const auto skill = row->below<SpiritEquipSkillItemData>();
    skill->InitItem(JsonDB::Get_spirit_equip_skillDB(2));
    skill->SetState({4, 3, 3, 3, 3, 0, 0, 0});
    skill->ItemClick();
    row->setActive(false);
}

void SpiritSamples::spiritequiprefinepanel()
{
    enterWithSpirits();
    spiritEquipment()->ClickRefineSpiritEquip();
}

void SpiritSamples::spiritequipleftitem()
{
    spiritequiprefinepanel();
}
