/*
 * Runs the page where artifacts are made: it shows the cost, models of some artifacts, a preview
 * list and a log of what was made. onCreate() sets up the listeners and the cost, then onStart()
 * fills the preview, starts the models and sends its first message. Making begins in ClickBtnA()
 * with a request. The result comes back as news to OnGetNewItem(), which plays an effect before
 * the artifact is announced.
 */
#include "growth/artifacts/build_artifact_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/Shenqi.h"
#include "net/changed_item.h"
#include "net/client_state.h"
#include "net/item_row.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/hjwq_make_configDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"

using Logic = LogicLibrary::ArtifactSystemLogic;

void ArtifactRecordItemData::SetData(const Text& record)
{
    // The record must have three parts, because parts[1] and parts[2] are read without a check;
    // UpdateBuildLogData() drops the others. From "x$Bob$5001" the row gets the type id 5001 and a
    // short name made from Bob.
    const List<Text> parts = TableText::entries(record, '$');
    typeId = BQUtil::ParseInt(parts[2]);
    label_name_lbl->setText(StringHelper::GetShortName(parts[1]));
    label_des_lbl->setText(Global::GetTip("A_R_I_D_11271"));
    const Text name = itemName(typeId);
    // An item without a name is shown by its type id, as it stands in the record.
    label_item_lbl->setText(name.empty() ? parts[2] : name);
}

void ArtifactRecordItemData::ClickItem()
{
    Global::OpenCloseSound();
    // typeId is 0 until SetData() has run, and then there is no tip to show.
    if (typeId > 0)
        Global::ShowItemTips(typeId);
}

void ArtifactPreviewItemData::SetData(const Ref<InterMsg::InterItemDef>& def)
{
    showItem(item_tf, def->DB->_item_id);
    name_lbl->setText(artifacts::fullName(*def->DB));
    attr_lbl->setText(GetEquipAttr(def));
}

Text ArtifactPreviewItemData::GetEquipAttr(const Ref<InterMsg::InterItemDef>& def) const
{
    const itemdefDB& row = *def->DB;
    // Special attributes get a heading, and the description follows under a second one. Without
    // them the description stands alone, with no headings.
    const Text special = artifacts::specialAttributes(row, "[2a7138]", "  ");
    if (special.empty())
        return row._desp;
    return Global::GetTip("A_P_I_D_11269") + special + Global::GetTip("A_P_I_D_11270") + row._desp;
}

void BuildArtifactPanelData::onCreate()
{
    // The listeners are in place before onStart() sends its message, so the answer can't arrive
    // unheard.
    listen(Logic::ArtifactBuildLog_Data, &BuildArtifactPanelData::UpdateBuildLogData);
    listen(Logic::GetNewArtifact_Data, &BuildArtifactPanelData::OnGetNewItem);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &BuildArtifactPanelData::itemsChanged);
    label_tip_lbl->setText(Global::GetTip("TIP_BUILDARTIFACT"));
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("TIP_NORECORDTIP_ARTIFACT"),
                                               noTip_go);
    MakeNeedItems();
}

void BuildArtifactPanelData::onStart()
{
    MakePreview();
    models.start(LoadShow3DModel());
    Global::SendLuaMsg(Logic::server, 100, Text());
}

void BuildArtifactPanelData::onDestroy()
{
    // This also runs when the page closes before ShowGetNewItemAnimation() has reached its
    // announcement.
    news.tellChat();
}

void BuildArtifactPanelData::MakeNeedItems()
{
    // The cost comes from row 1 of the table. If that is missing, the cost shown before stays.
    if (const Ref<hjwq_make_configDB> recipe = JsonDB::hjwq_make_configDBDict.get(1))
        showCost(tf_materialAParent_tf, recipe->_need_item, recipe->_need_num);
}

void BuildArtifactPanelData::MakePreview()
{
    const List<Ref<InterMsg::InterItemDef>> firstOnes;
    // Each type of god soldier is shown by its item of level 1. Types whose item has no definition
    // are left out, so the list can be shorter than the list of types.
    for (const artifacts::Type& type : artifacts::typesOf(artifacts::GodSoldier))
        if (const auto def = ClientState::TryGetItemDesp(Logic::GetArtifactItemID(type.id, 1)))
            firstOnes.add(def);
    showRows(preview_grid, Go_PreviewItem, firstOnes, &ArtifactPreviewItemData::SetData);
}

void BuildArtifactPanelData::UpdateBuildLogData(const Ref<Shenqi::hjwq>& log)
{
    const List<Text> records;
    for (const Text& record : log->recode)
        if (TableText::entries(record, '$').size() == 3)
            records.add(record);
    showRows(grid_LogParent_grid, Go_RecordItem, records, &ArtifactRecordItemData::SetData);
    sv_LogScrollView_sv->resetPosition();
    noTip_go->setActive(records.empty());
}

// Loads one model in each frame. Where the setting Shenbing_show names no artifact, the question
// mark stays.
Routine BuildArtifactPanelData::LoadShow3DModel()
{
    const List<int32_t> shown = TableText::numbers(Global::GetGlobalConfig("Shenbing_show"));
    for (int32_t place = 0; place < ui3DModelParentArr.size(); ++place) {
        // Places beyond the end of the setting get no row. With two valid ids and four places, the
        // first two get models and the last two keep their question marks.
        const Ref<itemdefDB> row = place < shown.size() ? itemRow(shown[place]) : nullptr;
        // The two lists are filled separately, so there may be fewer question marks than places
        // for models.
        if (place < unknowGoArr.size())
            unknowGoArr[place]->setActive(!row);
        if (!row)
            continue;
        const auto model = UI3DModelMgr::instance()->Pool(ui3DModelParentArr[place]->node());
        model->LoadOtherModel(
            modelOn(ui3DModelParentArr[place], UI3DModelMgr::BuildArtifactSystem, row->_avatar_id));
        // Reached only after a model was loaded, since empty places continue the loop earlier and
        // so cost no frame.
        co_await nextFrame();
    }
}

void BuildArtifactPanelData::ClickBtnA()
{
    Global::OpenCloseSound();
    // While the effect for the last artifact runs, the click is dropped before ask() is called, so
    // it doesn't touch the gate.
    if (!revealing.running() && ModelManager::Get<Logic>()->making.ask())
        Global::SendLuaMsg(Logic::server, 200, Text("1"));
}

void BuildArtifactPanelData::OnGetNewItem(const Ref<Shenqi::new_item>& made)
{
    // The news names only a position. If no item is found there, nothing is played or announced.
    if (const auto artifact = Logic::CheckhasItem(made->pos)) {
        // The artifact has to be heard before the routine starts, because the routine announces
        // what news holds.
        news.hear(artifact->mTypeID);
        revealing.start(ShowGetNewItemAnimation(artifact));
    }
}

Routine BuildArtifactPanelData::ShowGetNewItemAnimation(Ref<InterMsg::InterItem>)
{
    constexpr float flashTime = 0.8F;
    flash.play("cjszzb_effect", effectParent_tf, flashTime);
    // Waits just as long as the effect plays, so the announcement doesn't give the result away
    // early.
    co_await seconds(flashTime);
    news.announce("COPY_UNLOCK_BUTTON_ARTIFACT_BUILD");
}

void BuildArtifactPanelData::itemsChanged(const ChangedItem& change)
{
    // Changes that don't come from the server leave the cost as it is.
    if (change.fromServer)
        MakeNeedItems();
}

void BuildArtifactPanelData::ClickPreview()
{
    Global::OpenCloseSound();
    preview_Panel_go->setActive(true);
    // Opens the list at its start each time, not where the player last left it.
    preiew_sv->resetPosition();
}

void BuildArtifactPanelData::ClickBuildLog()
{
    Global::OpenCloseSound();
    log_Panel_go->setActive(true);
    sv_LogScrollView_sv->resetPosition();
}

void BuildArtifactPanelData::ClickClosePreviewPanel()
{
    preview_Panel_go->setActive(false);
}

void BuildArtifactPanelData::ClickCloseLogPanel()
{
    log_Panel_go->setActive(false);
}
