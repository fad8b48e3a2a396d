/*
 * Holds the entry points through which scripts open the page in a chosen mode, along with small
 * helpers for its looks. Requestor starts StepShow, which resets the page, sets the mode and then
 * lets that mode build its list, with a frame between the steps. The list builders collect
 * positions, hand them to list and pass one piece to chooseFirst, which decides whether it is
 * really chosen.
 */
#include "core/global.h"
#include "core/text/date_text.h"
#include "engine/widgets/panel.h"
#include "equipment/improve/improve_logic.h"
#include "items/cells/item_face.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/panels/full_shield_window_msg.h"

namespace LogicLibrary {

void EquipTCQLogic::Requestor(const ValueMap& request)
{
    // A request names the page it is meant for, so a request for another page is ignored here.
    if (request.get("data").to<Ref<EquipTCQData>>() == Data)
        Data->startRoutine(StepShow(request));
}

Routine EquipTCQLogic::StepShow(ValueMap request)
{
    InitDefault();
    co_await nextFrame();
    if (const auto menu = request.get("menu").to<Ref<FullShieldWindowMsg>>())
        mUIName = menu->menu;
    // The mode must be set before the switch below reads it. A mode that the switch doesn't know
    // leaves the list as it is.
    InitType();
    co_await nextFrame();
    switch (mUIType) {
    case Wash: co_return NewCreatPrayedEquip();
    case Transfer: co_return CreatNotmJobEquipInBag();
    case Improvement: co_return CreatUpgradeQuaEquip();
    }
}

void EquipTCQLogic::CreatNotmJobEquipInBag()
{
    const int32_t job = Global::mInterClient->mMainCharacter->mJob;
    const List<int32_t> positions;
    // Takes equipment that asks for a job other than the hero's. A needed job of 0 is left out
    // too, as is an item without a definition.
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        if (InterMsg::InterItemDef::IsEquip(item->mTypeID) && item->DB &&
            item->DB->_need_job != 0 && item->DB->_need_job != job)
            positions.add(position);
    list(Pieces, positions);
    if (!positions.empty())
        chooseFirst(itemFace::heldAt(positions[0]));
}

// Lists only the worn pieces that can rise in quality, whether the player can pay for it or not.
void EquipTCQLogic::CreatCanUpgradeQuaEquip()
{
    constexpr int32_t phaseToBeginWith = 5;
    const List<int32_t> positions;
    Item first;
    for (const int32_t position : EquipPos::inTheForge(8)) {
        const Item item = itemFace::heldAt(position);
        if (!item || !item->DB || item->DB->_can_up_q < 1)
            continue;
        positions.add(position);
        // Prefers the first piece of phase 5 or higher. With phases 4, 6 and 7 the second piece is
        // chosen; with 3 and 4 none fits, and the first in the list is taken below.
        if (!first && item->DB->_phase >= phaseToBeginWith)
            first = item;
    }
    list(Pieces, positions);
    if (!positions.empty())
        chooseFirst(first ? first : itemFace::heldAt(positions[0]));
}

void EquipTCQLogic::PlayAnim()
{
    slide.play(Data->EquipPanel, Data->EquipKuangBG);
}

void EquipTCQLogic::SetEquipPanelBGScroll(bool coulddrag, bool large)
{
    const Ref<ScrollView>& view = Data->wornList->mScrollView;
    view->setEnabled(coulddrag);
    // Read as centre and size, both regions have their upper edge at 272: 0 + 544 / 2 and 54 + 436
    // / 2. The small one ends 108 higher at the bottom, so a change of height needs a matching
    // change of the centre.
    view->node()->component<Panel>()->setBaseClipRegion(large ? Vec4{0, 0, 312, 544}
                                                              : Vec4{0, 54, 312, 436});
    Data->EquipPanelDesp->node()->setLocalPosition({-372, large ? -310.f : -210.f});
}

Text EquipTCQLogic::ChangeName(const Text& name)
{
    if (name == Global::GetTip("E_TCQL_10663"))
        return Global::GetTip("R_refining");
    return name == Global::GetTip("E_TCQL_10664") ? Global::GetTip("E_up_red") : name;
}

void EquipTCQLogic::LoadDone(const Ref<Texture>& texture, const Ref<TextureWidget>& target)
{
    if (texture && target)
        target->setMainTexture(texture);
}

Routine EquipTCQLogic::Reposition()
{
    // Waits a frame before the grid lays out its rows.
    co_await nextFrame();
    Data->wornList->mGrid->reposition();
}

Routine EquipTCQLogic::WaitClearpEquip()
{
    co_await seconds(7);
    // The flag is read after the wait, so a piece that rises during the seven seconds counts as
    // well.
    if (couldClear)
        ClearpEquip();
}

Text EquipTCQLogic::GetTodayString()
{
    return todayText();
}

int32_t EquipTCQLogic::ShowSelectWashId(const List<Ref<Sprite>>& sprites)
{
    for (int32_t index = 0; index < sprites.size(); ++index)
        if (!sprites[index]->spriteName().empty())
            return index;
    // A result of 0 means either that the first sprite has a name or that none has.
    return 0;
}

}
