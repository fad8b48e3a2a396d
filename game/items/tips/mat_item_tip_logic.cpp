/*
 * Opens, fills and closes the item tip. A request map passes through takeItem, which settles the
 * shown item in the fields, then through showBody, which picks one body and empties the others;
 * buttons and sources follow. The fields outlive a request, so a refresh may leave out what an
 * earlier request has told. Closing, the reset of game data and the loss of the shown item all end
 * in InitDefault, which forgets the item and hides the tip.
 */
#include "items/tips/mat_item_tip_logic.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "items/tips/tip_lines.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/slave.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using namespace InterMsg;

namespace LogicLibrary {

MatItemTipLogic::MatItemTipLogic()
    : ViewLogic("MatItemTip_Awake"),
      green(ColorFormatHelper::GetEnoughColorHex(true, true)),
      red(ColorFormatHelper::GetEnoughColorHex(false, false)),
      defaultColor("[FEFBE4FF]"),
      StarName{"img_hsexx", "img_lansexx", "img_zisexx", "img_hongsexx", tipLines::unlitStar},
      rolePos{-4,  -6,  -8,  -10, -12, -14, -16,  -18,  -22,  -20,  -40,  -42,  -60,  -62,
              -64, -66, -80, -82, -84, -86, -100, -102, -104, -106, -120, -122, -124, -126}
{
}

void MatItemTipLogic::bind()
{
    listen(SHOW_TIP, &MatItemTipLogic::Show_Tip);
    listen("MatItemTip_Close_Tip", &MatItemTipLogic::Close_Tip);
    listen("MatItemTip_Show_Goto", &MatItemTipLogic::Show_Goto);
    listen("MatItemTip_Close_Goto", &MatItemTipLogic::Close_Goto);
    listen("MatItemTip_OnDestroy", &MatItemTipLogic::OnDestroy);
    listen(LocalMsgType::ResetGameData, &MatItemTipLogic::BackLogin);
    listen(InterProtocol::cNotifyItemChange, &MatItemTipLogic::Process_Item_Change);

    // The widgets and the suit table are set up before the first tip can need them. InitDefault
    // comes last and leaves the tip empty and hidden until a request arrives.
    pubPowerData = Global::AddWidget<PubPowerData>(Data->matPubPower_tf, Data->pubPower_pref);
    ui3DModel = UI3DModelMgr::instance()->Pool(Data->matItemModel_go);
    LoadGodPowerEquipSuitDB();
    InitDefault();
}

// Takes back what bind has registered, so that no event reaches this logic after its view is gone.
void MatItemTipLogic::OnDestroy()
{
    unlistenAll();
}

void MatItemTipLogic::Show_Tip(const ValueMap& data)
{
    // takeItem changes no field when it refuses a request, so a tip that is already open stays as
    // it was.
    if (!Data || !takeItem(data))
        return;
    // Without "uipos" the tip goes to the origin of its parent, not to where it stood last.
    Data->node()->setLocalPosition(data.get("uipos", Vec3()).to<Vec3>());
    MatItemTip_mObj_Show();
    showBody(data);
    if (!data.get("isRefresh", false).to<bool>())
        MatItemTip_InitButtons(data);
    Global::mInterClient->mShowAuctionMsgConsingId = 0;
    InitGuide();
}

// Takes over which item to show. What the last request has told is forgotten, unless this one
// refreshes the tip of the same type.
bool MatItemTipLogic::takeItem(const ValueMap& data)
{
    const auto item = data.get("interitem").to<Item>();
    // A null "interitem" counts as a missing one, while "typeid" and "slave" count by being there.
    if (!item && !data.has("typeid") && !data.has("slave")) {
        LoggerHelper::Error("typeid 或 interitem 或 slave 必传其一");
        return false;
    }
    // A held item decides the type, even if the map names another in "typeid".
    const int32_t typeId = item ? item->mTypeID : data.get("typeid", 0).to<int32_t>();
    const Def def = ClientState::TryGetItemDesp(typeId);
    if (!def) {
        if (!data.has("slave"))
            LoggerHelper::Error("物品表无物品 " + std::to_string(typeId));
        return false;
    }

    // This has to run before the fields below are set, since it empties them. For example, while
    // type 500 is shown, a refresh for 500 keeps the item and its wearer, but a refresh for 501
    // starts from nothing.
    if (typeId != mainTypeID || !data.get("isRefresh", false).to<bool>())
        forgetItem();
    mainTypeID = typeId;
    mainItemDef = def;
    if (item)
        mainItem = item;
    // The present fields serve as defaults: null and -1 after forgetItem, or the values of the
    // earlier request in a refresh of the same type.
    mSlave = data.get("slave", mSlave).to<Ref<InterSlave>>();
    srcID = data.get("srcid", srcID).to<int32_t>();
    // True implies that mainItem is set. Process_Item_Change relies on this when it reads the
    // position without a null check.
    isOwnItem = mainItem && mainItem == itemFace::heldAt(mainItem->mPosition);
    return true;
}

void MatItemTipLogic::forgetItem()
{
    srcID = -1;
    mainTypeID = secTypeID = 0;
    mainItem = secItem = nullptr;
    mainItemDef = secItemDef = nullptr;
    mainGemInfo = secGemInfo = nullptr;
    mSlave = nullptr;
    isOwnItem = false;
}

void MatItemTipLogic::showBody(const ValueMap& data)
{
    // The order of the tests decides: a pet wins over any type, dragon balls are taken out before
    // the test for materials, and whatever is left is shown as equipment.
    shownBody = mSlave                                      ? Body::None
                : InterItemDef::IsDragonGodItem(mainTypeID) ? Body::DragonBall
                : tipLines::isMaterial(mainTypeID)          ? Body::Material
                                                            : Body::Equipment;
    Data->DragonGod->setActive(shownBody == Body::DragonBall);
    // The chosen body isn't cleared, as it is filled below. The compared piece is cleared for
    // every body, because the new item may have nothing to compare with.
    if (shownBody != Body::Material)
        ClearMatTip();
    if (shownBody != Body::Equipment)
        ClearmainEquipTip();
    ClearSecEquipTip();
    Data->petCard_go->setActive(bool(mSlave));

    switch (shownBody) {
    case Body::Material: return showMaterial(data);
    case Body::DragonBall: return ShowDragonGodItemInfo(data);
    case Body::Equipment: return showEquipment(data);
    // The choice above gives None only when mSlave is set, so there is a pet to dereference.
    case Body::None: return showPetCard(*mSlave);
    }
}

void MatItemTipLogic::showPetCard(const InterSlave& pet)
{
    Data->petName_lbl->setText(pet.strName);
    Data->petLevel_lbl->setText(fmt::format("灵宠等级：{}", pet.nLevel));
    Data->petScore_lbl->setText(fmt::format("灵宠评分：{}", pet.nScore));
    showItem(Data->petIcon_tf, pet.nIconID, 1, [](ItemParam& icon) { icon.CanClick = false; });
}

// The client changes the records of items in place, so the shown one may be another item now.
void MatItemTipLogic::Process_Item_Change(const ChangedItem& change)
{
    // A hidden tip needs no update, because the next request fills it anew.
    if (!Data || !Data->mObj->active() || !change.fromServer)
        return;
    const Item held = itemFace::heldAt(change.position);
    if (isOwnItem && mainItem->mPosition == change.position) {
        // The type is compared with mainTypeID, which was copied when the tip opened;
        // mainItem->mTypeID would change along with the record. If a stack goes from 5 to 4, the
        // number is rewritten; if it is used up or another type takes its place, the tip closes.
        if (!held || held->mZipNum == 0 || held->mTypeID != mainTypeID)
            InitDefault();
        else
            SetItemNum(Data->matNum, mainTypeID, held);
    } else if (!held && secItem && secItem->mPosition == change.position)
        ClearSecEquipTip();
}

void MatItemTipLogic::Close_Tip()
{
    InitDefault();
}

void MatItemTipLogic::BackLogin()
{
    InitDefault();
}

// The common way back to the empty state, for bind as well as for each way of closing. The fields
// are reset together with the widgets, so no record of an item is held while the tip is hidden.
void MatItemTipLogic::InitDefault()
{
    if (!Data)
        return;
    forgetItem();
    shownBody = Body::None;
    ClearMatTip();
    ClearmainEquipTip();
    ClearSecEquipTip();
    MatItemTip_mObj_Hide();
    // Sent on each run, also from bind and when the tip was hidden already, so a listener can't
    // take it as a sign that a visible tip has just closed.
    MsgDispatch::SendMsg("AuctionBuyLogic_CloseItemMsgPanel", {}, true);
}

void MatItemTipLogic::MatItemTip_mObj_Show()
{
    Data->mObj->setActive(true);
    UIManager::ChangeSpecificLayer(Data->node(), UILayerType::ItemTips);
}

void MatItemTipLogic::MatItemTip_mObj_Hide()
{
    Data->mObj->setActive(false);
}

bool MatItemTipLogic::IsPosInRole(int32_t pos)
{
    return rolePos.contains(pos) || SpiritEquipPanelLogic::spiritEquipPos.contains(pos) ||
           EquipUtil::IsItemInPetEquip(pos);
}

}
