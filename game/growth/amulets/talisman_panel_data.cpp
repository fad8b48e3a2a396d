/*
 * Runs the amulet page, with its dialog for buying points and the rows that scripts use. The
 * page's state is the present level, the points and the browsed index; server messages and the
 * arrow buttons change these, and FreshPanle then redraws the page from them. Raising the level
 * and buying points each have their own wait, which a click starts and Recieve_TalismanPanelData
 * ends.
 */
#include "growth/amulets/talisman_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/amulets/talisman_panel_logic.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "items/item_name.h"
#include "messages/amulet.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/achieve_amuletDB.h"
#include "tables/buy_achieve_pointDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

void TalismanBuyItemData::Init(const Offer& offer)
{
    // The offer must be stored first, because InitDefault reads it, and ClickBuy later passes it
    // on.
    mDB = offer;
    InitDefault();
}

void TalismanBuyItemData::InitDefault()
{
    showItem(item_tf, mDB->_item_id, mDB->_num);
    name_lbl->setText(itemName(mDB->_item_id));
    price_lbl->setText(std::to_string(mDB->_price));
}

void TalismanBuyItemData::ClickBuy()
{
    chosen(mDB);
}

void TalismanBuyItemData::SetDeleSprite(const Text& name)
{
    money->setSpriteName(name);
}

void TalismanItemData::SetInfo(const Ref<achieve_amuletDB>& level)
{
    constexpr int32_t frameSize = 68;
    mDB = level;
    EquipUtil::SetItemQua(frame_spr, level->_quality, frameSize);
    LoadIcon(level->_icon);
    name_lbl->setText(EquipUtil::GetEffectLabelColor(level->_quality) + level->_name);
}

void TalismanItemData::SetState(int32_t state)
{
    // Other states hide the badge and leave its picture and words untouched.
    const bool isShown = state == Worn || state == Wearable;
    state_spr->node()->setActive(isShown);
    if (!isShown)
        return;
    state_spr->setSpriteName(state == Worn ? "img_hsebiao2" : "img_lvsebiao3");
    state_lbl->setText(Global::GetTip(state == Worn ? "R_dressed" : "T_I_D_11717"));
}

void TalismanItemData::LoadIcon(const Text& name)
{
    showItemPicture(icon_tex, name);
}

void TalismanItemData::ClickItem()
{
    Global::OpenCloseSound();
    // The row sends itself, so a listener can read the clicked level from mDB.
    MsgDispatch::SendMsg("TalismanItemData_ClickItem", Ref(this), true);
}

void TalismanPanelData::onCreate()
{
    // The listeners and the model view are set up before the request goes out. An answer leads to
    // FreshPanle, which loads a model into ui3DModel and would fail without it.
    listen(LogicLibrary::TalismanPanelLogic::talismanPanel_Data,
           &TalismanPanelData::Recieve_TalismanPanelData);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &TalismanPanelData::takePoints);
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    ui3DModel->SetRotateStatus(true);
    SendMsg(100);
}

void TalismanPanelData::SendMsg(int32_t id, const Ref<amulet::C_S_BuyAchievePoint>& purchase)
{
    Global::SendLuaMsg("achieveAmulet", id, purchase);
}

List<TalismanPanelData::Level> TalismanPanelData::levels()
{
    const List<Level> rows = JsonDB::achieve_amuletDBDict.values();
    // Browsing steps through positions in this list, so neighbours must be successive levels.
    rows.sort([](const Level& a, const Level& b) { return a->_level < b->_level; });
    return rows;
}

void TalismanPanelData::Recieve_TalismanPanelData(const Ref<amulet::S_C_Amuletpreview>& state)
{
    // exchange stores the new level and yields the old one. If the level was 3 and the message
    // says 4, the message answers a request to raise; if it still says 3, it answers a purchase.
    // The first message after opening also counts as a change when the level isn't 0.
    const bool hasRisen = std::exchange(curLevel, state->achAmuletLvl) != state->achAmuletLvl;
    (hasRisen ? raising : buying).answered();
    haveAchievePoint = state->ownedAchPoint;
    // After a change the page jumps to the new level: level 4 is at index 3. This relies on levels
    // that start at 1 without gaps. Otherwise the player stays at the level he was browsing.
    browse(hasRisen ? curLevel - 1 : browsedIndex);
}

void TalismanPanelData::takePoints(const ValueMap& change)
{
    // The notice also covers other changes of money. Its entry only tells that the points changed;
    // the amount comes from the hero's record.
    if (!change.has("achievepoint_change"))
        return;
    haveAchievePoint = world::self()->mAchievePoint;
    FreshPanle();
}

void TalismanPanelData::browse(int32_t index)
{
    // Steps past either end stay at the end: with 10 levels, index 10 becomes 9. The inner max
    // keeps the upper bound at 0 for an empty table, since clamp must not get a bound below the
    // lower one.
    browsedIndex = std::clamp(index, 0, std::max(levels().size() - 1, 0));
    FreshPanle();
}

void TalismanPanelData::ClickLeftItem()
{
    browse(browsedIndex - 1);
}

void TalismanPanelData::ClickRightItem()
{
    browse(browsedIndex + 1);
}

void TalismanPanelData::FreshPanle()
{
    const List<Level> all = levels();
    if (all.empty())
        return;
    // browse keeps the index inside the list, so after the test for an empty list this access is
    // valid. `now` is none while no row has the present level, as at level 0; then the hint
    // appears and the list of present attributes is empty.
    const Level browsed = all[browsedIndex], now = JsonDB::achieve_amuletDBDict.get(curLevel);
    left_btn->setActive(browsedIndex > 0);
    right_btn->setActive(browsedIndex < all.size() - 1);
    talismanName_lbl->setText(browsed->_name);
    LoadModel(browsed->_model);
    tips_tf->setActive(!now);
    showAttributes(now_grid, attribute_pref,
                   attributeLines(now ? Attributes(now->_attribute) : Attributes()));
    showAttributes(browsed_grid, attribute_pref, attributeLines(browsed->_attribute));
    showProgress(JsonDB::achieve_amuletDBDict.get(curLevel + 1));
}

void TalismanPanelData::showProgress(const Level& next)
{
    // At the highest level there is no next row. Then the points and the button vanish, the label
    // says so, and the bar is full.
    const int32_t need = next ? next->_need_ach_point : 0;
    maxLevel_lbl->setText(next ? "" : Global::GetTip("TIP_GODSKILL_MAXLEVEL"));
    points_lbl->setText(
        next ? fmt::format("{}{}/{}", Global::GetTip("T_P_D_11718"), haveAchievePoint, need) : "");
    // 150 points of 200 fill 0.75 of the bar, and 250 are capped at 1. The test for need > 0 also
    // avoids a division by zero.
    progress_spr->setFillAmount(need > 0 ? std::min(float(double(haveAchievePoint) / need), 1.0f)
                                         : 1.0f);
    upLevel_btn->setActive(bool(next));
    // ClickBtnUpLevel reads this mark to decide whether the player may raise the level, so it is
    // more than decoration.
    upLevelRedPoint_go->setActive(next && haveAchievePoint >= need);
}

void TalismanPanelData::LoadModel(int32_t model)
{
    constexpr int32_t ofTalismans = 1339;
    // Model 0 leaves the last model in view, and shownModel isn't changed, because the exchange is
    // then skipped. A model that is already shown isn't loaded again, which matters as FreshPanle
    // also runs whenever the points change.
    if (model == 0 || std::exchange(shownModel, model) == model)
        return;
    ui3DModel->LoadOtherModel(modelOn(model_spr, ofTalismans, model));
}

void TalismanPanelData::ClickBtnUpLevel()
{
    // The mark is active only if there is a next level and the points suffice. ask() then holds
    // back a second request while the first is waiting.
    if (!upLevelRedPoint_go->active())
        Global::Alert("T_P_D_11722", true);
    else if (raising.ask())
        SendMsg(200);
}

void TalismanPanelData::ClickBtnGetAchieve()
{
    constexpr int32_t achievementPoints = 19021;
    Global::ShowItemTips(achievementPoints);
}

void TalismanPanelData::ClickBuyToken()
{
    buyPanel->setActive(true);
    showRows(BuyItemParent, buyItem_pref, JsonDB::buy_achieve_pointDBDict.values(),
             [this](TalismanBuyItemData& row, const Ref<buy_achieve_pointDB>& offer) {
                 // Each row hands its offer back to the page, which does the sending, so all rows
                 // share the one wait in `buying`.
                 row.chosen = {this, &TalismanPanelData::Recieve_ClickBuy};
                 row.Init(offer);
             });
}

void TalismanPanelData::ClickCloseBuyPanel()
{
    buyPanel->setActive(false);
}

void TalismanPanelData::Recieve_ClickBuy(const Ref<buy_achieve_pointDB>& offer)
{
    if (!buying.ask())
        return;
    const auto request = make<amulet::C_S_BuyAchievePoint>();
    request->index = offer->_id;
    request->num = offer->_num;
    SendMsg(300, request);
}
