/*
 * Lists the goods of the pavilion and handles the click on one of them. The panel sends its
 * request through the logic model and gets the reply as an event, from which it keeps the player's
 * stars in the model and joins the purchase records to the goods of the table. A cell holds only
 * its id and record, and looks up the price, stars and limit in the table. A purchase refreshes
 * the cell of that good, while a changed gift makes the panel ask for everything again.
 */
#include "economy/support/support_pavilion.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/SupporResPavilion.h"
#include "tables/supporResPavilionDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::SupportResourceGePanelLogic;
using SupporResPavilion::ItemNode;

// Names the kind of purchase limit. For a type other than 1 to 3 the text is empty, which makes
// SetBuyTimesInfo leave its line blank.
static Text limitLabelOf(const supporResPavilionDB& goods)
{
    switch (goods._type) {
    case 1: return Global::GetTip("SupportResourceGePanel_Tip_2");
    case 2: return Global::GetTip("SupportResourceGePanel_Tip_3");
    case 3: return Global::GetTip("SupportResourceGePanel_Tip_4");
    default: return "";
    }
}

void SupportResourceGeItemData::InitShowInfo(int32_t id, const Ref<ItemNode>& record)
{
    selfId = id;
    selfItemNode = record;
    const Ref<supporResPavilionDB> goods = JsonDB::Get_supporResPavilionDB(id);
    node()->setName(std::to_string(id));
    title_lbl->setText(
        Global::GetTip("SupportResourceGePanel_Tip_1", Global::NumberToCharacter(goods->_star)));
    itemName_lbl->setText(itemName(goods->_itemid));
    showItem(item_tf, goods->_itemid);
    moneyIcon_spr->setSpriteName(std::to_string(goods->_moneyid));
    money_lbl->setText(std::to_string(goods->_price));
    SetBuyTimesInfo();
}

void SupportResourceGeItemData::SetBuyTimesInfo()
{
    const Ref<supporResPavilionDB> goods = JsonDB::Get_supporResPavilionDB(selfId);
    const Text label = limitLabelOf(*goods);
    // A good without a record gets a blank line too, as there is no count to show.
    buyTimes_lbl->setText(label.empty() || !selfItemNode
                              ? ""
                              : Global::GetTip("SupportResourceGePanel_Tip_5", label,
                                               int32_t(selfItemNode->nBuyTimes), goods->_buytimes));
}

int32_t SupportResourceGeItemData::GetSelfId() const
{
    return selfId;
}

Ref<ItemNode> SupportResourceGeItemData::GetSelfItemNode() const
{
    return selfItemNode;
}

void SupportResourceGeItemData::BuyClick()
{
    const Ref<supporResPavilionDB> goods = JsonDB::Get_supporResPavilionDB(selfId);
    // The stars are tested before the limit: a player with 2 stars who clicks a good for 3 is
    // offered the gifts panel, even if he has used up the limit.
    if (ModelManager::Get<SupportResourceGePanelLogic>()->nPlayerStar < goods->_star) {
        const Text stars = Global::NumberToCharacter(goods->_star);
        ask(Global::GetTip("SupportResourceGePanel_Tip_6", stars),
            [] { UIManager::Open("infiniteresoursepanel"); });
        return;
    }
    // With a limit of 5, a record of 5 purchases stops the click here. Without a record nothing is
    // counted and the click goes on.
    if (selfItemNode && selfItemNode->nBuyTimes >= goods->_buytimes)
        return Global::Alert("SupportResourceGePanel_Tip_7", true);
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, Ref(this), true);
}

void SupportResourceGePanelData::onCreate()
{
    using Logic = SupportResourceGePanelLogic;
    listen(Logic::SupportResourceGePanelLogic_ReceiveOpenPanel,
           &SupportResourceGePanelData::InitPanelShow);
    listen(Logic::SupportResourceGePanelLogic_ReceiveBuyItem,
           &SupportResourceGePanelData::ReceiveBuyItem);
    listen(Logic::InfiniteResoursePanel_UpdateSiglePanel, &SupportResourceGePanelData::giftChanged);
    // The request follows the listeners, so that its reply finds them in place.
    requestEachDay(this, [] { ModelManager::Get<Logic>()->RequestOpenPanel(); });
}

void SupportResourceGePanelData::InitPanelShow(
    const Ref<SupporResPavilion::S_C_OpenPanel>& pavilion)
{
    ModelManager::Get<SupportResourceGePanelLogic>()->nPlayerStar = pavilion->nPlayerStar;
    const Map<int32_t, Ref<ItemNode>> records;
    for (const Ref<ItemNode>& record : pavilion->tLimitItem)
        records.set(record->nId, record);
    // The rows come from the table and not from the reply, so a good without a record is still
    // shown, with a null record.
    showRows(item_grid, itemBlueprint, JsonDB::supporResPavilionDBDict.keys(),
             [&](SupportResourceGeItemData& cell, int32_t id) {
                 cell.InitShowInfo(id, records.get(id));
             });
    if (!hasAskedByItself(this))
        item_sv->resetPosition();
}

void SupportResourceGePanelData::ReceiveBuyItem(const Ref<SupporResPavilion::S_C_BuyItem>& bought)
{
    // A reply without a node changes no cell.
    for (const auto& cell : shownRows<SupportResourceGeItemData>(item_grid))
        if (bought->node && cell->GetSelfId() == bought->node->nId)
            cell->InitShowInfo(bought->node->nId, bought->node);
}

// The gift may have brought the player a star, which opens more goods.
void SupportResourceGePanelData::giftChanged()
{
    repeatRequest(this);
}

void SupportResourceGePanelData::CloseClick()
{
    UIManager::Close("supportresourcegepanel");
}
