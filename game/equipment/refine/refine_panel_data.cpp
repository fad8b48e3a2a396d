/*
 * Manages the three choices that precede a wash: the worn piece, its slot and the material.
 * Choosing a piece passes through GetEquipDate, which stores it and then derives the slots and the
 * material from it. Changes of items lead back into the same path, so the page follows the bag and
 * the worn pieces. While isWashing holds, new choices are refused, since they would replace rows
 * that the marker is using. The material is picked automatically, or from a list in which a click
 * marks a cell and Resurrection takes it.
 */
#include "equipment/refine/refine_panel_data.h"

#include "core/global.h"
#include "equipment/common/forge_page.h"
#include "items/cells/item_face.h"
#include "items/tips/item_tip.h"
#include "messages/AllTargetSpace.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

static List<int32_t> refinementsOf(const Ref<InterMsg::InterItem>& item)
{
    // Attributes are looked up by position, for worn pieces and for materials in the bag alike.
    // Without an item the list is empty.
    return item ? Global::mInterClient->mEquipRefineDataDic.get(item->mPosition) : List<int32_t>();
}

void RefinePanelData::onCreate()
{
    constexpr int32_t replyWindow = 89;
    draw = ModelManager::Get<Draw>();
    draw->isShownByPage = true;
    listen("EquipSystem_Select_Equip", &RefinePanelData::Select_Equip);
    listen("RefinePanel_SelectItem", &RefinePanelData::SelectItem);
    listen("IconBG_Click", &RefinePanelData::CaiLiaoClick);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &RefinePanelData::Process_Item_Change);
    listen(replyWindow, 0, &RefinePanelData::OnResult);
    listen(replyWindow, 1, &RefinePanelData::OnReload);

    selectTitle->setText(Global::GetTip("E_select_mat_rc"));
    resultTitle->setText(Global::GetTip("R_P_D_11329"));
    BackMoney->setText(Global::GetTip("R_P_D_11330", Global::GetGlobalConfig("LIANHUA_RES_MONEY")));
    mPubPowerData = Global::AddWidget<PubPowerData>(powerParent_tf, Go_PubPower);
    leftAttrItems = showRows(leftGrid, attrBlueprint, rowCount);
    rightAttrItems = showRows(rightGrid, attrBlueprint, rowCount);
    for (int32_t slot = 0; slot < rowCount; ++slot)
        leftAttrItems[slot]->node()->setName(std::to_string(slot));
}

void RefinePanelData::onStart()
{
    // The list has to be filled first, because the first worn position is read from it. If nothing
    // is worn, the page shows an empty position.
    listWorn();
    const List<int32_t> worn = wornList->AllEquip.keys();
    if (!worn.empty())
        wornList->mark(worn[0]);
    choosePiece(worn.empty() ? nullptr : itemFace::heldAt(worn[0]));
}

void RefinePanelData::listWorn()
{
    constexpr int32_t pieces = 8;
    wornList->show(EquipPos::inTheForge(pieces), [](EquipSystemItemData& row, const Item& item) {
        row.showName(item->DB->_name, forgePage::kindLine(*item->DB));
    });
    wornList->showRedPoints(RedPointTipsData::RefinePoint);
}

void RefinePanelData::onDestroy()
{
    draw->leavePage();
}

// Follows the changes of items. During a wash, and until its outcome is settled, the chosen piece
// and the material aren't shown anew.
void RefinePanelData::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    const bool isSettled = !isWashing() && !resultPanel->active();
    // Positions from 0 up lie in the bag, negative ones are worn. A change in the bag matters only
    // once the chosen material has left its place, and then the best remaining one is taken.
    if (change.position >= 0) {
        if (isSettled && !tEquip.held())
            chooseMaterial();
        return;
    }
    // The list of worn pieces is renewed even during a wash. Only the slots and the material have
    // to wait.
    listWorn();
    if (mEquip && mEquip->mPosition == change.position && isSettled)
        reload();
}

void RefinePanelData::reload()
{
    // The position is read again instead of reusing `mEquip`, because the change may have emptied
    // it or put another item there.
    GetEquipDate(mEquip ? itemFace::heldAt(mEquip->mPosition) : nullptr);
}

// Chooses a worn piece. This isn't possible during a wash, because the marker runs over the rows
// that are shown.
void RefinePanelData::Select_Equip(const EquipChoice& choice)
{
    if (!wornList->holds(choice.row) || isWashing())
        return;
    // Forgetting the slot makes showSlots pick the first empty one, even if the new piece has the
    // same type and attributes as the old one.
    if (choice.item != mEquip)
        mSelectItem = nullptr;
    wornList->mark(choice.row->position());
    choosePiece(choice.item);
}

void RefinePanelData::choosePiece(const Item& piece)
{
    // The message doesn't stop the choice. The piece is still shown, but without open slots or a
    // material.
    if (piece && piece->DB->_refine_cnt < 1)
        Global::Alert(Global::GetTip("R_P_D_11334"), false);
    GetEquipDate(piece);
}

void RefinePanelData::GetEquipDate(const Item& piece)
{
    // This must come first, because showSlots and chooseMaterial work on `mEquip`.
    mEquip = piece;
    mPubPowerData->SetPower(piece ? piece->mComat_effectiveness : 0, false);
    const ItemBox box{mEquipQua, mEquipICON,       mEquipLevelObj,    mEquipLevelLabel,
                      {},        mEquipUpgradeObj, mEquipUpgradeLabel};
    // The box is also cleared if the piece can't be shown, so the icon of the previous one doesn't
    // stay.
    if (!piece || !box.show(piece))
        box.clear();
    showSlots();
    chooseMaterial();
    wornList->showRedPoints(RedPointTipsData::RefinePoint);
}

// Chooses the material. The player's choice stays while it lies in its place and fits. Otherwise it
// is the best one in the bag.
void RefinePanelData::chooseMaterial()
{
    const List<Item> materials = fittingMaterials();
    const Item chosen = tEquip.held();
    // fittingMaterials leaves out empty entries, so if nothing is held the first test fails and
    // the best material is taken.
    SetCaiLiaoInfo(materials.contains(chosen) ? chosen
                   : materials.empty()        ? nullptr
                                              : materials[0]);
}

// Shows the slots of the piece, and chooses the first empty one. The player's choice stays if no
// slot is empty, or if neither the type of the piece nor its attributes have changed.
void RefinePanelData::showSlots()
{
    const int32_t open = mEquip ? mEquip->DB->_refine_cnt : 0;
    const List<int32_t> filled = refinementsOf(mEquip);
    Ref<RefineAttrItemData> firstEmpty;
    // With three open slots and the attributes 501 and 0, row 0 shows 501, rows 1 and 2 are empty,
    // and rows 3 to 5 are closed. Row 1 becomes the first empty one.
    for (int32_t slot = 0; slot < rowCount; ++slot) {
        const Ref<RefineAttrItemData> row = leftAttrItems[slot];
        const int32_t attribute = slot < filled.size() ? filled[slot] : 0;
        // If the piece has no open slots at all, the text is empty, which hides the row.
        if (slot >= open)
            row->InitData(open > 0 ? Global::GetTip("R_P_D_11336") : "", false, 0);
        else if (attribute != 0)
            row->InitData(Draw::describe(attribute), true, attribute);
        else {
            row->InitData(Global::GetTip("R_P_D_11335"), true, 0);
            firstEmpty = firstEmpty ? firstEmpty : row;
        }
    }

    std::vector<int32_t> typeAndSlots{mEquip ? mEquip->mTypeID : 0};
    typeAndSlots.insert(typeAndSlots.end(), filled.view().begin(), filled.view().end());
    // The exchange stores the new state and yields the old one for the comparison, so the next
    // call compares with what is shown now.
    const bool isUnchanged = std::exchange(shownTypeAndSlots, typeAndSlots) == typeAndSlots;
    // When a wash has filled the chosen slot, the attributes differ, so the choice moves on to the
    // first slot that is still empty.
    chooseSlot(firstEmpty && !(isUnchanged && mSelectItem) ? firstEmpty : mSelectItem);
}

void RefinePanelData::SelectItem(const ValueMap& choice)
{
    if (const auto row = choice.get("data").to<Ref<RefineAttrItemData>>(); row && row->canSelect)
        chooseSlot(row);
}

void RefinePanelData::chooseSlot(const Ref<RefineAttrItemData>& slot)
{
    mSelectItem = slot && slot->canSelect ? slot : nullptr;
    // Going over all rows removes the mark from the previous slot, so at most one stays marked.
    for (const Ref<RefineAttrItemData>& row : leftAttrItems)
        row->SetSelect(row == mSelectItem);
}

// Returns the materials in the bag that fit the piece, the best ones first.
List<RefinePanelData::Item> RefinePanelData::fittingMaterials() const
{
    constexpr int32_t refiningMaterial = 34;
    if (!mEquip || mEquip->DB->_refine_cnt < 1)
        return {};
    // Two neighbouring worn positions share a part: -6 and -7 both give 3, because the division
    // drops the remainder.
    const int32_t part = -mEquip->mPosition / 2;
    const List<Item> materials = Global::mInterClient->BagItemDic.values();
    materials.removeIf([&](const Item& item) {
        return !item || !item->DB || item->DB->_sub_type != refiningMaterial ||
               item->DB->_need_param != part ||
               item->DB->_need_level > Global::mInterClient->mMainCharacter->mLevel;
    });
    materials.sort([](const Item& one, const Item& other) {
        // The phase decides first, and quality only between equal phases. Phase 5 with quality 2
        // comes before phase 4 with quality 6.
        return std::pair(one->DB->_phase, one->DB->_quality) >
               std::pair(other->DB->_phase, other->DB->_quality);
    });
    return materials;
}

void RefinePanelData::SelectCaiL()
{
    constexpr int32_t cellsInSight = 16;
    if (!mEquip)
        return Global::Alert(Global::GetTip("E_dress_equip"), false);
    if (isWashing())
        return;
    selectPanel->setActive(true);
    UIManager::ChangeInternalLayer(selectPanel, dialogDepth, 0);

    const List<Item> materials = fittingMaterials();
    // Empty entries fill the list up to 16 cells. The larger number is used so that a longer list
    // isn't cut.
    materials.resize(std::max(materials.size(), cellsInSight));
    // This has to precede showRows, which marks the current material's cell again. Otherwise the
    // mark could point to a cell of the earlier list.
    curCaiLiaoItem = nullptr;
    showRows(caiLiaoGrid, caiLiaoItem, materials,
             [this](RefineCaiLiaoItemData& row, const Item& material) {
                 row.SetData(material);
                 if (material && material == tEquip.held())
                     markMaterial(&row);
             });
    returnToStart(caiLiaoGrid);
}

void RefinePanelData::CaiLiaoClick(const Ref<RefineCaiLiaoItemData>& row)
{
    const Item material = row->BagItem();
    // The tip's button calls Resurrection, which takes the marked row, so the mark must be set
    // before the tip opens.
    markMaterial(row);
    const List<Ref<ButtonParam>> buttons{
        tipButton("Sure_tip2", {this, &RefinePanelData::Resurrection})};
    ItemTip{.item = material, .buttons = buttons}.show();
}

void RefinePanelData::markMaterial(const Ref<RefineCaiLiaoItemData>& row)
{
    if (curCaiLiaoItem)
        curCaiLiaoItem->select_go->setActive(false);
    curCaiLiaoItem = row;
    row->select_go->setActive(true);
}

void RefinePanelData::CaiLiaoOk()
{
    Resurrection();
}

void RefinePanelData::Resurrection()
{
    // The list closes in any case. If no cell is marked, the earlier material stays chosen.
    CloseSelectPanel();
    if (curCaiLiaoItem && !isWashing())  // a late answer may have started the marker
        SetCaiLiaoInfo(curCaiLiaoItem->BagItem());
}

void RefinePanelData::CloseSelectPanel()
{
    selectPanel->setActive(false);
}

void RefinePanelData::SetCaiLiaoInfo(const Item& material)
{
    // A null material is stored too, which drops the earlier choice.
    tEquip = ChosenPiece(material);
    const ItemBox box{tItemQua, tItemICON, tEquipLevelObj, tEquipLevelLabel};
    if (!material || !box.show(material))
        box.clear();
    NeedMoney->setText(std::to_string(material ? material->DB->_refine_price : 0));
    GetClick->setActive(!material);
    openClick->setActive(bool(material));

    const List<int32_t> offered = refinementsOf(material);
    for (int32_t row = 0; row < rowCount; ++row)
        if (row < offered.size())
            rightAttrItems[row]->InitData(Draw::describe(offered[row], true), false, offered[row]);
        else
            rightAttrItems[row]->InitData("", false, 0);
    // The marker may only run over rows that hold an attribute: four offered attributes give 4,
    // and eight would give 6.
    markedRows = std::min(offered.size(), rowCount);
}

void RefinePanelData::Equip_Click()
{
    if (mEquip)
        forgePage::showTip(mEquip);
}

void RefinePanelData::GoToClick()
{
    ask(Global::GetTip("TIP_REFINE_TIPS1"),
        [] { SystemOpenUtil::OpenPanel(FunctionId::secretBosses); });
}

void RefinePanelData::ShowExplani()
{
    constexpr int32_t help = 108;
    MsgDispatch::SendMsg("PubHelp_ShowHelp", help, true);
}
