/*
 * Shows the artifacts of one kind by type and lets the player wear, take off or raise the one on
 * show. held_ maps each type to its artifacts, type_ is the open type, piece_ remembers what the
 * player picked, and chosen_ is the artifact that the page displays. Changes to items end in
 * refresh(), which reads held_ again, finds chosen_ from piece_ and then redraws both lists and
 * the details. The code relies on a worn artifact standing first in its list. onCreate() has to
 * fill held_ before Init() picks the first type.
 */
#include "growth/artifacts/artifact_page.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/artifacts/artifact_news.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "growth/artifacts/artifact_up_level_panel.h"
#include "messages/Shenqi.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/hjwq_update_configDB.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

using Logic = LogicLibrary::ArtifactSystemLogic;

void ArtifactTypeItemData::show(artifacts::Kind kind, const artifacts::Type& type, int32_t level,
                                State state)
{
    type_ = type.id;
    label_name_lbl->setText(type.name);
    // The picture comes from the type's item of level 1, whatever level the player has, so a type
    // without any artifact has a picture too.
    if (const Ref<itemdefDB> first = itemRow(artifacts::itemOf(kind, type.id, 1)))
        showItemPicture(tex_icon_tex, std::to_string(first->_avatar_id));
    // Level 0 means that the player has none of this type, and leaves the label blank.
    label_level_lbl->setText(level > 0 ? artifacts::levelWord(level) : "");
    label_state_lbl->setText(state == Worn       ? Global::GetTip("S_E_R_P_1")
                             : state == Wearable ? Global::GetTip("G_S_T_I_D_11281")
                                                 : "");
}

void ArtifactTypeItemData::mark(bool isChosen, bool hasRedPoint)
{
    select_go->setActive(isChosen);
    sprite_redPoint_spr->setActive(hasRedPoint);
}

void ArtifactTypeItemData::ClickTypeItem()
{
    Global::OpenCloseSound();
    choose(type_);
}

void ArtifactItemData::show(const Ref<EquipDate>& artifact, bool isBetter)
{
    mDate = artifact;
    sprite_up_spr->setActive(isBetter);
    // Cells are filled anew on each redraw, so an empty one has to drop the picture and the text
    // of the artifact it held before.
    if (!artifact) {
        UITextureManager::Instance().ClearTexture(icon_tex);
        return label_state_lbl->setText("");
    }
    const Ref<itemdefDB> row = itemRow(artifact->_it->mTypeID);
    showItemPicture(icon_tex, *row);
    label_state_lbl->setText(artifact->type == EquipDate::Worn
                                 ? Global::GetTip("S_E_R_P_1")
                                 : std::to_string(row->_phase) + Global::GetTip("p_10181"));
}

void ArtifactItemData::mark(const Ref<EquipDate>& chosen)
{
    // The check of mDate matters when nothing is chosen: without it every empty cell would match,
    // since null equals null.
    select_go->setActive(mDate && mDate == chosen);
}

void ArtifactItemData::ClickItem()
{
    Global::OpenCloseSound();
    // A click on an empty cell makes the sound but chooses nothing.
    if (mDate)
        choose(mDate);
}

void ArtifactPage::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &ArtifactPage::OnItemChange);
    listen(Logic::GetNewArtifact_Data, &ArtifactPage::OnGetNewItem);
    model_ = UI3DModelMgr::instance()->Pool(tf_ModelParent_tf->node());
    power_ = InterfaceRoot::current()->AddPubPower(tf_PubPowerParent_tf, 0);
    label_tip_lbl->setText(Global::GetTip(kind_ == artifacts::GodSoldier ? "TIP_GODSOLDIER_PANEL"
                                                                         : "TIP_HOLYDEVICE_PANEL"));
    // chooseFirst() looks into held_ before the first refresh(), so it is filled here.
    held_ = artifacts::heldBy(kind_);
}

void ArtifactPage::Init(const Value& param)
{
    // The rows exist only once chooseFirst() has led to refresh(). After that the row with the
    // active selection mark is the chosen type, and the list scrolls to it, as it may lie outside
    // the visible part.
    chooseFirst(numberIn(param));
    for (const auto& row : shownRows<ArtifactTypeItemData>(grid_leftParent_grid))
        if (row->select_go->active())
            scrollView_sv->setOffset(
                {0, Global::GetScrollBarValue(grid_leftParent_grid, scrollView_sv, row->node())});
}

// Begins with the artifact that was asked for. Otherwise it begins with the first type of which one
// is worn, then with one that could be worn, then with the first of the table.
void ArtifactPage::chooseFirst(int32_t wantedItem)
{
    const List<artifacts::Type> types = artifacts::typesOf(kind_);
    if (types.empty())
        return;
    const auto firstWith = [&](bool (*fits)(const Held&)) -> std::optional<int32_t> {
        for (const artifacts::Type& type : types)
            if (fits(held_.get(type.id)))
                return type.id;
        return {};
    };
    // The type is the digit of the ten thousands: 530003 / 10000 is 53, and 53 % 10 gives type 3.
    const int32_t wantedType = Logic::GetHundredsNum(wantedItem);
    // The wanted artifact counts only if the player has something of its type. If he has the type
    // but not this very item, the type opens with the default choice of refresh().
    if (wantedItem > 0 && held_.has(wantedType)) {
        chooseType(wantedType);
        for (const Ref<EquipDate>& artifact : held_.get(wantedType))
            if (artifact->_it->mTypeID == wantedItem)
                return choose(artifact);
        return;
    }
    const std::optional<int32_t> worn = firstWith(isWorn), wearable = firstWith(canWear);
    // Type 0 is a real type, so the results are optionals and not numbers with 0 for "none".
    chooseType(worn ? *worn : wearable.value_or(types[0].id));
}

void ArtifactPage::chooseType(int32_t type)
{
    // Choosing the open type again changes nothing, which keeps the picked artifact and the scroll
    // positions. On the first call type_ is empty, so even type 0 gets through.
    if (type_ == type)
        return;
    type_ = type;
    // A pick belongs to the type that is being left. Once it is cleared, refresh() takes the first
    // artifact of the new type.
    piece_ = {};
    refresh();
    itemScrollView_sv->resetPosition();
    returnToStart(attr_grid);
}

void ArtifactPage::choose(const Ref<EquipDate>& artifact)
{
    piece_ = ChosenPiece(artifact->_it);
    // The attributes scroll back to the start only when another artifact comes on show. The list
    // of types doesn't depend on the pick, so only the right side is drawn again.
    if (std::exchange(chosen_, artifact) != artifact)
        returnToStart(attr_grid);
    showChosenType();
}

void ArtifactPage::OnItemChange(const ChangedItem& change)
{
    // Only changes that the server has confirmed count.
    if (!change.fromServer)
        return;
    if (artifacts::positionsOf(kind_).contains(change.position))
        // An artifact that the player has just put on stands first in the list, so refresh()
        // chooses it.
        piece_ = {};
    redraw_.request();
}

void ArtifactPage::OnGetNewItem(const Ref<Shenqi::new_item>& made)
{
    // The message names a position, and the item itself is looked up there. If nothing lies there,
    // the page stays as it is.
    const auto artifact = Logic::CheckhasItem(made->pos);
    if (!artifact)
        return;
    // A raised artifact can take the place of the one that was picked. The pick then moves to the
    // item now at that position, so that refresh() finds it again instead of falling back to the
    // first of the list.
    if (piece_.position() == made->pos)
        piece_ = ChosenPiece(artifact);
    redraw_.request();
    mUpLevelPanel->hide();
    ArtifactNews::display(artifact->mTypeID);
}

void ArtifactPage::refresh()
{
    held_ = artifacts::heldBy(kind_);
    if (!type_)
        return;
    const Held& held = held_.get(*type_);
    // The first artifact is the default, and the loop replaces it if the picked one is still held.
    // With none of the type, chosen_ becomes null, and the details show a sample.
    chosen_ = held.empty() ? nullptr : held[0];
    for (const Ref<EquipDate>& artifact : held)
        if (ChosenPiece(artifact->_it) == piece_)
            chosen_ = artifact;
    showTypes();
    showChosenType();
}

void ArtifactPage::showTypes()
{
    showRows(grid_leftParent_grid, Go_typeItem, artifacts::typesOf(kind_),
             [this](ArtifactTypeItemData& row, const artifacts::Type& type) {
                 const Held& held = held_.get(type.id);
                 const auto state = isWorn(held)    ? ArtifactTypeItemData::Worn
                                    : canWear(held) ? ArtifactTypeItemData::Wearable
                                                    : ArtifactTypeItemData::Nothing;
                 // The first artifact of the list gives the row its level.
                 const Ref<itemdefDB> best =
                     held.empty() ? nullptr : itemRow(held[0]->_it->mTypeID);
                 row.choose = {this, &ArtifactPage::chooseType};
                 row.show(kind_, type, best ? best->_phase : 0, state);
                 // A god soldier that could be worn while none of its type is worn earns a red
                 // point by itself. For a holy device only a possible raise does.
                 const bool waits =
                     kind_ == artifacts::GodSoldier && state == ArtifactTypeItemData::Wearable;
                 row.mark(type.id == type_, waits || canRaise(held));
                 if (type.id == type_)
                     sprite_innate_spr->setSpriteName(type.icon);
             });
}

void ArtifactPage::showChosenType()
{
    constexpr int32_t fewestCells = 15;
    // The padding goes into a clone, so held_ keeps nothing but real artifacts, and the tests for
    // an empty list stay right. With 4 artifacts 11 empty cells follow; with 15 or more there are
    // none.
    const Held cells = held_.get(*type_).clone();
    // This is read before the padding, after which the list is no longer empty.
    const bool ownsOne = !cells.empty();
    upRedPoint_go->setActive(chosen_ && Logic::canUpLevel(*chosen_));
    while (cells.size() < fewestCells)
        cells.add(nullptr);
    showRows(itemGrid_grid, Go_Item, cells,
             [this](ArtifactItemData& cell, const Ref<EquipDate>& artifact) {
                 cell.choose = {this, &ArtifactPage::choose};
                 cell.show(artifact, artifact && isMarked(*artifact));
                 cell.mark(chosen_);
             });

    sprite_noTip_spr->setActive(!ownsOne);
    sprite_btnB_spr->node()->setActive(chosen_ != nullptr);
    label_btnA_lbl->setText(Global::GetTip(ownsOne ? "Upgrade_lv" : "G_S_P_D_11278"));
    if (chosen_)
        label_btnB_lbl->setText(
            Global::GetTip(chosen_->type == EquipDate::Worn ? "G_S_P_D_11280" : "G_S_P_D_11279"));
    // Without an artifact of the type, its item of level 1 is shown as a sample. showItem() then
    // leaves the level blank.
    if (const auto row =
            itemRow(chosen_ ? chosen_->_it->mTypeID : artifacts::itemOf(kind_, *type_, 1)))
        showItem(*row, ownsOne);
}

void ArtifactPage::showItem(const itemdefDB& row, bool isOwned)
{
    label_level_lbl->setText(isOwned ? artifacts::levelWord(row._phase) : "");
    label_name_lbl->setText(artifacts::plainName(row));
    power_->SetPower(row._combat_effectiveness, false);
    label_innateDes_lbl->setText(row._desp);
    showAttributesOf(row);
    showModel(row._avatar_id);
}

void ArtifactPage::showModel(int32_t model)
{
    // The model is loaded only when its id changes, so a redraw or another artifact with the same
    // model doesn't load it again.
    if (std::exchange(shownModel_, model) == model)
        return;
    const int32_t panel = kind_ == artifacts::GodSoldier ? UI3DModelMgr::GodSoldierSystem
                                                         : UI3DModelMgr::HolyDeviceSystem;
    model_->LoadOtherModel(modelOn(tf_ModelParent_tf, panel, model));
}

// The button has three uses: with none of the type it leads to the building panel, with a cost for
// the next level it opens the dialog, and without such a cost it tells that the highest level is
// reached.
void ArtifactPage::ClickBtnA()
{
    Global::OpenCloseSound();
    if (type_ && held_.get(*type_).empty())
        SystemOpenUtil::OpenPanel(FunctionId::artifactBuilding);
    else if (chosen_ && artifacts::costOf(chosen_->_updateDB->_cousume))
        mUpLevelPanel->show(chosen_);
    else if (chosen_)
        Global::Alert("TIP_ARTIFACTMAXUP", true);
}

void ArtifactPage::ClickBtnB()
{
    Global::OpenCloseSound();
    const Ref<InterMsg::InterItem> item = chosen_ ? chosen_->_it : nullptr;
    // The item is checked first, because its type gives the position to ask for. If dressing_
    // refuses, no request is sent.
    if (!item || !dressing_.ask(InterMsg::InterItemDef::GetEquipPosition(item->mTypeID)))
        return;
    if (chosen_->type == EquipDate::Worn)
        Global::mInterClient->UndressItem(item->mPosition);
    else
        Global::mInterClient->BagUseItem(item->mPosition, item->mTypeID, 1, 0, 0);
}

void ArtifactPage::ClickHelp()
{
    Global::OpenCloseSound();
    Global::ShowHelp(60);
}

// One fitting artifact is enough. A needed job of 0 fits every hero, and the level has to be at
// least the needed one.
bool ArtifactPage::canWear(const Held& held)
{
    const auto& hero = *Global::mInterClient->mMainCharacter;
    return std::ranges::any_of(held.view(), [&](const Ref<EquipDate>& artifact) {
        const Ref<itemdefDB> row = itemRow(artifact->_it->mTypeID);
        return (row->_need_job == 0 || row->_need_job == hero.mJob) &&
               hero.mLevel >= row->_need_level;
    });
}

bool ArtifactPage::canRaise(const Held& held)
{
    return std::ranges::any_of(
        held.view(), [](const Ref<EquipDate>& artifact) { return Logic::canUpLevel(*artifact); });
}

bool ArtifactPage::isWorn(const Held& held)
{
    // Only the first entry is tested, which is enough as long as the list keeps the worn artifact
    // in front.
    return !held.empty() && held[0]->type == EquipDate::Worn;
}

bool ArtifactPage::isMarked(const EquipDate& artifact) const
{
    return Logic::ComparePower(artifact);
}

void ArtifactPage::showAttributesOf(const itemdefDB& row)
{
    showAttributes(attr_grid, attribute_pref,
                   attributeLines(artifacts::attributesOf(row._item_id)));
}

bool HolyDevicePanelData::isMarked(const EquipDate& artifact) const
{
    return Logic::canUpLevel(artifact);
}

// Holy devices write their attributes as lines of one label instead of filling attr_grid.
void HolyDevicePanelData::showAttributesOf(const itemdefDB& row)
{
    special_lbl->setText(artifacts::specialAttributes(row, "[2a7138]", "\n"));
}
