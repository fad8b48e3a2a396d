/*
 * Opens windows for items, awards and recycling with made-up data in place of a server's answers.
 * The usual course is to fill the bag and depot of the local character, open a window by its name
 * and, where it needs one, hand it a message built here. The character lives in
 * Global::mInterClient, so it has to be filled before a window that reads it opens. Helpers that
 * look up an open window or page work only after the call that opens it.
 */
#include "sandbox/items/bag_samples.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "items/bag/equip_bag_data.h"
#include "items/cells/held/bag_null_item_data.h"
#include "items/cells/held/eq_item_data.h"
#include "items/cells/item_face.h"
#include "items/obtaining/batch_use_item_panel_data.h"
#include "items/obtaining/get_item_effect.h"
#include "items/recycle/item_recycle_panel_data.h"
#include "items/recycle/recycle_rank_panel_data.h"
#include "items/recycle/recycle_system_panel_data.h"
#include "items/recycle/recycling.h"
#include "messages/CommonSpace.h"
#include "messages/DisItem.h"
#include "messages/itemRecycle.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"

namespace {

// The position modulo 18 picks the type, so the first 18 slots of the bag show each type once.
constexpr int32_t sampleGoods[] = {20405, 30304, 40303, 50202, 60101, 70202, 80303, 90101, 20101,
                                   21303, 8001,  8011,  8012,  8013,  8021,  1170,  4002,  5004};
const char* const sampleNames[] = {"醉卧沙场", "月下独酌", "青衫磊落", "一蓑烟雨", "踏雪寻梅"};

void holdSample(int32_t position)
{
    const auto item = make<InterMsg::InterItem>();
    item->mPosition = position;
    item->mTypeID = sampleGoods[size_t(position) % std::size(sampleGoods)];
    item->DB = JsonDB::Get_itemdefDB(item->mTypeID);
    // The amount follows the position but stays between 1 and the stack limit: position 17 gets 17
    // if the limit allows, and position 1000 gets 1, because 1000 % 40 is 0. The inner max keeps
    // the upper bound from falling below the lower one, which std::clamp requires.
    item->mZipNum = std::clamp(position % 40, 1, std::max(item->DB->_overlay, 1));
    item->mExcellentStar = position == 0 ? 3 : 0;
    item->mItemFlags = position % 5 == 2;
    // The same item goes into the character's own items and the client's dictionary, under the
    // same position.
    Global::mInterClient->mMainCharacter->mItems.set(position, item);
    Global::mInterClient->AddToDic(position, item);
}

void enterWithItems()
{
    // Seven of the 25 slots stay empty. The positions from 1000 on belong to the depot.
    BagSamples::enterWithBag(25, 18);
    for (int32_t slot = 0; slot < 11; ++slot)
        holdSample(1000 + slot);
}

template<class View>
Ref<View> shownSample()
{
    return findNode("UI")->below<View>();
}

Ref<EquipShopData> openDecomposition()
{
    BagSamples::equipbagsystem();
    shownSample<EquipBagData>()->Click_Shop();
    // Has to be read after the click that opens the page.
    const Ref<EquipShopData> page = EquipShopData::Instantiate;
    page->equipShopLogic->OnReceiveBrokenSetting(
        LogicLibrary::EquipShopLogic::settingsFor(EquipShopCategory::Phase, 2));
    return page;
}

Ref<DisItem::DisplayPanel> sampleAward()
{
    const auto award = make<DisItem::DisplayPanel>();
    for (const int32_t type : {20405, 30303, 1170, 4002, 5004, 19009, 19011}) {
        award->listRealGet.add(make<DisItem::ItemInfo>());
        award->listRealGet.back()->nItemId = type;
        // Equipment comes singly, and the amount of other things follows from the type: 1170 gives
        // 11 and 19011 gives 190.
        award->listRealGet.back()->nCount = type < 20000 ? type / 100 : 1;
    }
    return award;
}

Ref<RecycleSystemPanelData> openRecycling(const Text& tab)
{
    enterWithItems();
    UIManager::Open("recyclesystempanel", tab);
    const auto window = shownSample<RecycleSystemPanelData>();
    window->OnClickTabBtn(tab);
    return window;
}

}

void BagSamples::enterWithBag(int32_t slots, int32_t filled)
{
    // Has to come first, because the next line dereferences mMainCharacter.
    WindowSamples::enterAs(80);
    InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    hero.mName = "云游";
    hero.mJob = 100;
    hero.mGender = 200;
    hero.mCloth = 61001;
    hero.mWeapon = 51001;
    hero.mBagBasicSize = slots;
    hero.mDepotBasicSize = 40;
    for (int32_t position = 0; position < filled; ++position)
        holdSample(position);
}

void BagSamples::equipbagsystem()
{
    enterWithItems();
    SystemOpenUtil::OpenPanel(1041);
}

void BagSamples::equipbag()
{
    equipbagsystem();
}

void BagSamples::equiprole()
{
    equipbagsystem();
}

void BagSamples::equipdepot()
{
    enterWithItems();
    SystemOpenUtil::OpenPanel(1042);
}

void BagSamples::equipshop()
{
    openDecomposition();
}

void BagSamples::thresholdselector()
{
    openDecomposition()->node()->allBelow<ThresholdSelector>()[0]->open();
}

void BagSamples::equipshopsettingitem()
{
    // Index 1 takes the second selector of the page, where thresholdselector takes the first.
    openDecomposition()->node()->allBelow<ThresholdSelector>()[1]->open();
}

void BagSamples::eqitem()
{
    enterWithItems();
    // Position 0 holds type 20405, the only sample with stars.
    openPanel("eqitem")->component<EQItemData>()->InitPos(0, false);
}

void BagSamples::bagnullitem()
{
    open<BagNullItemData>("bagnullitem")->ShowLock(true);
}

void BagSamples::getitemeffect()
{
    enterWithItems();
    const Ref<DisItem::DisplayPanel> award = sampleAward();
    // Keeps 20405, 30303 and 1170, while getitem shows all seven.
    award->listRealGet.resize(3);
    open<GetItemEffect>("getitemeffect")->ShowAward(award);
}

void BagSamples::getitem()
{
    enterWithItems();
    open<GetItemEffect>("getitemeffect")->ShowDraw(sampleAward(), 0);
}

void BagSamples::selectitempanel()
{
    enterWithItems();
    const auto offer = make<DisItem::Msg_S2C_DisItem_Optional_Award>();
    // A box of this type also lies in the bag, at position 12.
    offer->TreasureBoxId = 8012;
    for (const int32_t type : {20304, 30304, 1170, 5002, 5004}) {
        offer->awardList.add(make<CommonSpace::AwardItemNode>());
        offer->awardList.back()->nItemID = type;
    }
    UIManager::Open("selectitempanel", offer);
}

void BagSamples::selectitempanelitem()
{
    selectitempanel();
}

void BagSamples::batchuseitempanel()
{
    enterWithItems();
    // Position 10 holds type 8001, in a stack of up to 10.
    open<BatchUseItemPanelData>("batchuseitempanel")->SetInfo(10, itemFace::heldAt(10));
}

void BagSamples::recyclemainpanel()
{
    show("recyclesystempanel");
}

void BagSamples::itemrecyclepanel()
{
    const auto terms = make<itemRecycle::S_C_RecyclePanel>();
    terms->nDiaRemainAmount = 500;
    terms->nBindDiaRemainAmount = 2000;
    terms->nMult = 20000;
    terms->nMultCountDown = 1800;
    openRecycling("Equip")->itemRecycleData->SetInfo(terms);
}

void BagSamples::recyclerankpanel()
{
    const Ref<RecycleRankPanelData> page = openRecycling("Rank")->rankData;
    List<ValueMap> entries;
    // The size is read before the entry is added, so the role ids run from 0 to 4, and DDParam
    // halves from 86400 down to 5400.
    for (const char* name : sampleNames)
        entries.add({{"DDPage", 0},
                     {"DDRoleID", entries.size()},
                     {"DDName", name},
                     {"DDJob", 101},
                     {"DDParam", 86400 >> entries.size()}});
    Global::mInterClient->mChartType = recycling::rankingType;
    page->OnGetChartInfo(entries);
    page->ShowModel(101, 201, 61002, 51002, 37044, true);
}

void BagSamples::recyclerankitem()
{
    recyclerankpanel();
}

void BagSamples::recycletargetitem()
{
    show("recycletargetpanel");
}
