/*
 * Lets the player pick a recastable artifact from the bag, sends it to be recast and plays a
 * picture shuffle before revealing the result. refresh() rebuilds the cells, the chosen artifact
 * with its cost, and the two worn artifacts from current data. The choice is remembered in piece
 * rather than by cell, so it can be found again after a rebuild. A recast runs from ClickRecast
 * through the server to OnGetNewArtifact, which starts SwitchIcon, and ends in showResult. While
 * the shuffle runs, item changes ask for no redraw.
 */
#include "growth/artifacts/recast_artifact_panel.h"

#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "items/cells/item_cells.h"
#include "messages/Shenqi.h"
#include "net/changed_item.h"
#include "net/item_row.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/hjwq_recast_configDB.h"
#include "tables/hjwq_update_configDB.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

using Logic = LogicLibrary::ArtifactSystemLogic;

void RecastArtifactItemData::show(const Ref<EquipDate>& artifact, bool isChosen)
{
    mDate = artifact;
    select_go->setActive(isChosen);
    // An empty cell must drop its old picture and text, as the method may be called again on a
    // cell that showed an artifact before.
    if (!artifact) {
        UITextureManager::Instance().ClearTexture(icon_tex);
        return label_state_lbl->setText("");
    }
    const Ref<itemdefDB> row = itemRow(artifact->_it->mTypeID);
    showItemPicture(icon_tex, *row);
    label_state_lbl->setText(std::to_string(row->_phase) + Global::GetTip("p_10181"));
}

void RecastArtifactItemData::ClcikItem()
{
    Global::OpenCloseSound();
    // Empty filler cells have no artifact, so choose is never called with null.
    if (mDate)
        choose(mDate);
}

void WornArtifact::show()
{
    // Everything a previous call may have left is reset first, because the early returns below
    // rely on these defaults. With nothing worn, the button stays visible and its click leads to
    // the building page.
    worn = Logic::CheckhasItem(position);
    material = 0;
    need_lbl->setText("");
    up_btn->node()->setActive(true);
    showItem(item_tf, worn ? worn->mTypeID : 0);
    if (!worn)
        return upWord_lbl->setText(Global::GetTip("R_A_P_D_11283"));
    upWord_lbl->setText(Global::GetTip("Upgrade_lv"));
    // An artifact without an upgrade row cannot be raised, so its button is hidden. If there is a
    // row but no usable cost, material stays 0 and the click reports the maximum instead.
    const auto row = JsonDB::hjwq_update_configDBDict.get(worn->mTypeID);
    up_btn->node()->setActive(row != nullptr);
    const auto cost = row ? artifacts::costOf(row->_cousume) : std::nullopt;
    const Ref<itemdefDB> wanted = cost ? itemRow(cost->_key) : nullptr;
    if (!wanted)
        return;
    material = cost->_key;
    const int32_t held = Logic::GetEquipNum(position, material);
    up_btn->node()->setActive(held >= cost->_value);
    // Both numbers are shown one higher than those compared, so the gap stays the same. With a
    // cost of 2 and 1 held, the label gets 2 and 3, and the button is hidden.
    if (held < cost->_value)
        need_lbl->setText(Global::GetTip("R_A_P_D_11282", wanted->_phase,
                                         artifacts::plainName(*wanted), held + 1,
                                         cost->_value + 1));
}

void WornArtifact::ClickUpLevel()
{
    Global::OpenCloseSound();
    if (!worn)
        SystemOpenUtil::OpenPanel(FunctionId::artifactBuilding);
    else if (material == 0)
        Global::Alert("TIP_ARTIFACTMAXUP", true);
    else if (ModelManager::Get<Logic>()->making.ask())
        Global::SendLuaMsg(Logic::server, 300, std::to_string(position));
}

void WornArtifact::ClickNeed()
{
    if (material > 0)
        Global::ShowItemTips(material);
}

void RecastArtifactPanelData::onCreate()
{
    listen(Logic::GetNewArtifact_Data, &RecastArtifactPanelData::OnGetNewArtifact);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &RecastArtifactPanelData::itemsChanged);
    label_tip_lbl->setText(Global::GetTip("TIP_RECASTAARTIFACT_TIPS"));
}

void RecastArtifactPanelData::onStart()
{
    LoadTextrues();
    showPage(artifacts::GodSoldier);
}

// Loads a picture for each type of artifact ahead, since the shuffle changes them quickly.
void RecastArtifactPanelData::LoadTextrues()
{
    // Uses the same item ids, with 1 as the last argument, as SwitchIcon, so the pictures loaded
    // here are those the shuffle shows. Types without an item row are skipped in both places.
    for (const artifacts::Kind kind : {artifacts::GodSoldier, artifacts::HolyDevice})
        for (const artifacts::Type& type : artifacts::typesOf(kind))
            if (const auto row = itemRow(artifacts::itemOf(kind, type.id, 1))) {
                const auto picture = make<UITextureParam>(node());
                picture->texturePath =
                    AssetsManager::data_GoodIconPath + std::to_string(row->_avatar_id);
                UITextureManager::Instance().LoadTexture(picture);
                // One path is noted per load, so onDestroy clears as many times as was loaded,
                // even if two types share a picture.
                heldPictures.add(picture->texturePath);
            }
}

void RecastArtifactPanelData::onDestroy()
{
    news.tellChat();
    for (const Text& path : heldPictures)
        UITextureManager::Instance().ClearTexture(path);
}

void RecastArtifactPanelData::ClickGodSoldierPage()
{
    showPage(artifacts::GodSoldier);
}

void RecastArtifactPanelData::ClickHolyDevicePage()
{
    showPage(artifacts::HolyDevice);
}

void RecastArtifactPanelData::showPage(artifacts::Kind kind)
{
    page = kind;
    // Forgetting the piece makes refresh() fall back to the first artifact of the new page. The
    // scroll position is reset last, once the new rows are in place.
    piece = {};
    markTabs({btn_GodSoldier_spr, btn_HolyDevice_spr}, kind);
    refresh();
    items_sv->resetPosition();
}

void RecastArtifactPanelData::choose(const Ref<EquipDate>& artifact)
{
    piece = ChosenPiece(artifact->_it);
    refresh();
}

void RecastArtifactPanelData::refresh()
{
    constexpr int32_t fewestCells = 25;
    const List<Ref<EquipDate>> cells;
    for (const auto& [type, held, _] : artifacts::heldBy(page))
        for (const Ref<EquipDate>& artifact : held)
            if (artifact->type == EquipDate::InBag && artifact->_recastDB)
                cells.add(artifact);
    // The first artifact is the default, and the loop replaces it if the remembered piece is still
    // there. piece is then set to whatever was chosen, so a piece that has left the bag does not
    // linger.
    chosen = cells.empty() ? nullptr : cells[0];
    for (const Ref<EquipDate>& artifact : cells)
        if (ChosenPiece(artifact->_it) == piece)
            chosen = artifact;
    piece = ChosenPiece(chosen ? chosen->_it : nullptr);
    // The filler is added after the choice is made, so chosen can never be a filler cell. With 3
    // artifacts 22 empty cells follow; with 25 or more none do.
    while (cells.size() < fewestCells)
        cells.add(nullptr);
    showRows(items_grid, Go_item, cells,
             [this](RecastArtifactItemData& cell, const Ref<EquipDate>& artifact) {
                 cell.choose = {this, &RecastArtifactPanelData::choose};
                 // The first test is needed because with no artifacts chosen is null too, and
                 // every empty cell would otherwise appear selected.
                 cell.show(artifact, artifact && artifact == chosen);
             });
    showChosen();
    dressGS->show();
    dressHD->show();
}

void RecastArtifactPanelData::showChosen()
{
    selectIcon_tex->node()->setActive(chosen != nullptr);
    deleteItemParent_tf->setActive(chosen != nullptr);
    if (!chosen)
        return label_name_lbl->setText("");
    const Ref<itemdefDB> row = itemRow(chosen->_it->mTypeID);
    label_name_lbl->setText(artifacts::fullName(*row));
    showItemPicture(selectIcon_tex, std::to_string(row->_avatar_id));
    if (const auto cost = artifacts::costOf(chosen->_recastDB->_cousume))
        showCost(deleteItemParent_tf, cost->_key, cost->_value);
}

void RecastArtifactPanelData::AutoBuyClick()
{
    // The mark's visibility is itself the setting: ClickRecast reads it for nAutoBuy, and no
    // separate flag is kept.
    selectAuto_go->setActive(!selectAuto_go->active());
}

void RecastArtifactPanelData::ClickRecast()
{
    Global::OpenCloseSound();
    // A new recast must wait until the last result has been revealed. ask() comes after the check
    // for a choice, so a click without one does not use it up.
    if (shuffle.running())
        return;
    if (!chosen)
        return Global::Alert("TIP_RECASTARTIFACT_NOSELECT", true);
    if (!ModelManager::Get<Logic>()->making.ask())
        return;
    const auto request = make<Shenqi::C_S_AfreshForge_Req>();
    request->nPos = chosen->_it->mPosition;
    request->nAutoBuy = selectAuto_go->active();
    Global::SendLuaMsg(Logic::server, 500, request);
}

void RecastArtifactPanelData::OnGetNewArtifact(const Ref<Shenqi::new_item>& made)
{
    constexpr int32_t recast = 3;
    const Ref<InterMsg::InterItem> result = Logic::CheckhasItem(made->pos);
    // Other operations, and a place that turns out empty, need no reveal, just a redraw.
    if (made->operate_type != recast || !result)
        return redraw.request();
    // The result becomes the remembered piece now, so the refresh in showResult selects it if it
    // is on the open page.
    piece = ChosenPiece(result);
    news.hear(result->mTypeID);
    // The visible picture also marks a result still to be revealed. It is switched on before the
    // check for a visible page, so that OnStart can catch up if no shuffle starts.
    randomItem_tex->node()->setActive(true);
    if (node()->activeInTree())
        shuffle.start(SwitchIcon(result));
}

// Runs through the pictures of the result's kind in whole rounds until the time is up, and then
// shows the result.
Routine RecastArtifactPanelData::SwitchIcon(Ref<InterMsg::InterItem> result)
{
    constexpr float pictureTime = 0.18F;
    unknow_spr->setActive(false);
    const artifacts::Kind kind = artifacts::kindOf(result->mTypeID);
    const List<artifacts::Type> types = artifacts::typesOf(kind);
    // With no types the time starts at 0, as the loop would otherwise spin without ever waiting.
    for (float left = types.empty() ? 0 : switchTime; left > 0;)
        for (const artifacts::Type& type : types) {
            if (const auto row = itemRow(artifacts::itemOf(kind, type.id, 1)))
                showItemPicture(randomItem_tex, std::to_string(row->_avatar_id));
            // switchSpeed sets how much of the time a picture uses up, while the actual wait is
            // fixed at 0.18 seconds. With the defaults and 5 types, a round takes 0.9 off: 2, 1.1,
            // 0.2, then below 0, so 3 rounds or 15 pictures. The fallback of 0.1 makes sure the
            // loop ends.
            left -= switchSpeed > 0 ? switchSpeed : 0.1F;
            co_await seconds(pictureTime);
        }
    showResult();
}

void RecastArtifactPanelData::showResult()
{
    unknow_spr->setActive(true);
    // Hiding the picture also clears the mark that OnStart tests, so the same result is not
    // announced twice.
    randomItem_tex->node()->setActive(false);
    news.announce("COPY_UNLOCK_BUTTON_ARTIFACT_RESET");
    refresh();
}

// The player comes back to the page. If another window has ended the shuffle or kept it from
// starting, the result is still to be shown.
void RecastArtifactPanelData::OnStart()
{
    if (randomItem_tex->node()->active())
        showResult();
}

void RecastArtifactPanelData::itemsChanged(const ChangedItem& change)
{
    // A redraw during the shuffle would select the result early, since piece already points to it.
    // Nothing is lost by skipping it, because showResult refreshes at the end.
    if (change.fromServer && !shuffle.running())
        redraw.request();
}

void RecastArtifactPanelData::ClickHelp()
{
    Global::OpenCloseSound();
    Global::ShowHelp(60);
}
