/*
 * Shows one soul of the marriage ring at a time and asks the server to feed it. The opener hands
 * over the ring and the soul to start with; the tabs then change the soul. Opening, changing tabs,
 * a new ring record and a bag change from the server all end in refresh, which draws from the kept
 * ring and soul number. The feeding slot is asked before a request goes out and counts as answered
 * when a ring record arrives.
 */
#include "marriage/ring/marry_ring_foster_panel_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/ring/marriage_ring.h"
#include "marriage/ring/marry_ring_panel_data.h"
#include "messages/MarriageRing.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterItemDef;
using LogicLibrary::MarryRingParam;
using MarriageRing::sRingSoul;

void MarryRingFosterPanelData::onCreate()
{
    listen(LogicLibrary::MarrySystemLogic::UPDATE_RING_DATA,
           &MarryRingFosterPanelData::UpdateRingData);
    listen(InterMsg::InterProtocol::cNotifyItemChange,
           &MarryRingFosterPanelData::Process_Item_Change);
}

void MarryRingFosterPanelData::Init(const Value& param)
{
    // A parameter of another type leaves the panel as it is.
    if (!param.is<Ref<MarryRingParam>>())
        return;
    const auto opened = param.exact<Ref<MarryRingParam>>();
    ring = opened->S_C_Ring_Panel;
    ShowRingSoulData(opened->typeID);
}

void MarryRingFosterPanelData::UpdateRingData(const Ref<MarriageRing::S_C_Ring_Panel>& record)
{
    feeding.answered();
    ring = record;
    refresh();
}

void MarryRingFosterPanelData::Process_Item_Change(const ChangedItem& change)
{
    // The held count, the red points and the gain all depend on the bag, so the whole panel is
    // drawn again.
    if (change.fromServer)
        refresh();
}

void MarryRingFosterPanelData::ShowRingSoulData(int32_t soul)
{
    // Must be set before refresh, which reads it to find the soul.
    currentRingTypeID = soul;
    markTabs(tabs, soul);
    refresh();
}

static std::vector<int32_t> attributesOfSoul(int32_t soul)
{
    switch (soul) {
    case MarryRingParam::Attack: return {AttriType::TYPE_POWER};
    case MarryRingParam::Defence: return {AttriType::TYPE_DEF, AttriType::TYPE_MDEF};
    default: return {AttriType::TYPE_VITALITY};
    }
}

// The gain is what the held items would add, as far as the soul still takes them, or what one item
// would add if there are none.
void MarryRingFosterPanelData::refresh()
{
    // The position of a red point is the number of its soul. A position without a soul turns its
    // point off.
    for (int32_t i = 0; i < redPointList.size(); ++i)
        redPointList[i]->setActive(canFeed(soulOf(ring, i)));
    const Ref<sRingSoul> soul = soulOf(ring, currentRingTypeID);
    // Without the soul, only the red points have been updated; the rest keeps what it showed.
    if (!soul)
        return;
    const int32_t held = InterItemDef::GetItemNumInBag(soul->nSoulID);
    showItem(consumeItem_tf, soul->nSoulID);
    consumeName_lbl->setText(itemName(soul->nSoulID));
    consumeNum_lbl->setText(Global::GetTip("M_R_F_P_D_11532", held));
    useStatus_lbl->setText(Global::GetTip("M_R_F_P_D_11533", "[43BA27FF]", int32_t(soul->nNowUse),
                                          int32_t(soul->nCanUse), "[43BA27FF]",
                                          int32_t(soul->nNextLevelAdd)));

    // With 5 held and 8 of 10 used, two more fit, so next is 2. With none held, or no room left,
    // it is 1.
    const int32_t next = std::max(std::min(held, soul->nCanUse - soul->nNowUse), 1);
    // A soul at 10 of 10 isn't full if the next level makes room for more.
    const bool isFull = soul->nNowUse >= soul->nCanUse && soul->nNextLevelAdd < 1;
    const List<AttributeLine> lines;
    for (const int32_t code : attributesOfSoul(currentRingTypeID)) {
        const int64_t each = attributeOfItem(soul->nSoulID, code);
        // At 20 for each item, 8 used and next 2, the line shows 160 with a gain of 40.
        lines.add({code, each * soul->nNowUse, each * next});
        // Needed because next is at least 1, which would promise a gain even to a full soul.
        if (isFull)
            lines.back().gain.reset();
    }
    showAttributes(attribute_grid, attribute_pref, lines);
    noFullLevel_go->setActive(!isFull);
    fullLevel_go->setActive(isFull);
}

void MarryRingFosterPanelData::PowerClick()
{
    ShowRingSoulData(MarryRingParam::Attack);
}

void MarryRingFosterPanelData::DefenceClick()
{
    ShowRingSoulData(MarryRingParam::Defence);
}

void MarryRingFosterPanelData::HpClick()
{
    ShowRingSoulData(MarryRingParam::Vitality);
}

void MarryRingFosterPanelData::UseClick()
{
    const Ref<sRingSoul> soul = soulOf(ring, currentRingTypeID);
    // The soul is checked first, so that the slot isn't taken when there is nothing to send.
    if (!soul || !feeding.ask())
        return;
    const auto request = make<MarriageRing::C_S_Use_Soul_Item>();
    request->nItemId = soul->nSoulID;
    Global::SendLuaMsg("MarriageRing", 102, request);
}

void MarryRingFosterPanelData::Close()
{
    UIManager::Close("marryringfosterpanel");
}
