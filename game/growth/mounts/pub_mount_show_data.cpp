/*
 * Drives the player's view of his own mount: the model, the worn pieces and the ways to related
 * pages. The data belongs to MountBasePanelLogic, and UpdateInfo copies the reference into info
 * whenever news of the mount comes. showId is separate from it, so the player can look through the
 * grades without changing his own, until the next update brings the view back. Bag changes and
 * results of an upgrade redraw just the slots.
 */
#include "growth/mounts/pub_mount_show_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/small_records.h"
#include "engine/widgets/list.h"
#include "growth/mounts/attribute_add_item_used_panel_data.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/mount_worn_slot.h"
#include "items/equip_util.h"
#include "main_screen/controller/pub_mount_show_param.h"
#include "messages/Mount.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/function_id.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/MountAdvancedCfgDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

void PubMountShowData::onCreate()
{
    using Self = PubMountShowData;
    MountFigure::onCreate();
    listen(MountBasePanelLogic::MOUNST_INFO, &Self::UpdateInfo);
    listen(MountBasePanelLogic::MOUNST_NAME_INFO, &Self::ResultNameInfo);
    listen(MountBasePanelLogic::MountBase_UpResult, &Self::showSlots);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::OnItemChange);
    listen(LocalMsgType::FRESH_RED_POINT, &Self::showRedPoint);
    listen("AttributeAddItemUsedPanel_CloseClick", &Self::HideElixirs);
    listen("ShowFourSystemEquipPanel", &Self::ShowFourSystemEquipPanel);
    showRenamePrice();
    // The event tells of later changes, so the present state has to be drawn once here.
    showRedPoint();
}

void PubMountShowData::Init(const Ref<PubMountShowParam>& param)
{
    takePlace(*param);
    // If the mount's data has not come yet, this draws nothing, and MOUNST_INFO calls it again
    // later.
    UpdateInfo();
}

// Shows the mount as it is now, even if the player was looking at another grade.
void PubMountShowData::UpdateInfo()
{
    info = ModelManager::Get<MountBasePanelLogic>()->mountInfo;
    if (!info)
        return;
    showId = info->nGrade;
    // The slots come before the check of the table row, so the equipment is shown even for a grade
    // that the table lacks.
    showSlots();
    if (!mountRules::gradeRow(showId))
        return;
    showGrade(showId);
    showWords(*info);
}

void PubMountShowData::showGrade(int32_t grade)
{
    if (const Ref<MountAdvancedCfgDB> row = mountRules::gradeRow(grade))
        ShowModel(row->_facadeId);
}

void PubMountShowData::LeftClick()
{
    Global::OpenCloseSound();
    // From grade 3 this goes to 2, and at grade 1 the tap does nothing.
    if (showId > 1)
        showGrade(--showId);
}

void PubMountShowData::RightClick()
{
    Global::OpenCloseSound();
    if (!info)
        return;
    // The player can look one grade ahead of his own. With a mount of grade 4, a tap at 4 shows 5,
    // and the next tap at 5 brings the alert.
    if (showId > info->nGrade)
        return Global::Alert("MountSystem_Tip_30", true);
    // The row is checked before showId moves, so at the last grade showId stays on a model that
    // exists.
    if (mountRules::gradeRow(showId + 1))
        showGrade(++showId);
}

void PubMountShowData::OnItemChange(const ChangedItem& change)
{
    // Both the mount's bag and the worn places matter: a new piece in the bag can change the
    // offer, and a worn one the slot itself.
    if (change.fromServer && (EquipUtil::IsInFourSysEquipBag(change.position) ||
                              EquipUtil::IsDressInFourSystemEquipPos(change.position)))
        redraw.request();
}

void PubMountShowData::showSlots()
{
    // The slots can be drawn before the mount's data is there, and then count with level 0.
    const int32_t level = info ? info->nLevel : 0;
    showRows(equip_tf, equip_pref, EquipUtil::horseEquipPos,
             [level](MountWornSlot& slot, int32_t position) { slot.show(position, level); });
}

// Opens the panel of the mount's equipment. The tips of worn pieces ask for it with an event, which
// pages in windows behind hear too, so a hidden page ignores it.
void PubMountShowData::ShowFourSystemEquipPanel(const Value& place)
{
    constexpr int32_t mounts = 200, modelDepth = 1000;
    if (!node()->activeInTree() || !info)
        return;
    // The options are added to a copy, so the sender's map, which other listeners get too, stays
    // unchanged.
    const ValueMap options = place ? place.to<ValueMap>().clone() : ValueMap();
    options.set("systemId", mounts);
    options.set("modelId", info->nFacadeId);
    UIManager::Open("foursystemequippanel", options, modelDepth);
}

Value PubMountShowData::suitsOf() const
{
    constexpr int32_t ofTheMount = 2;
    return ofTheMount;
}

void PubMountShowData::showRedPoint()
{
    redPoint_go->setActive(RedPointTipsData::HasRedPoint(UtilRedPointType::RedP_SZ_ZQ_103502));
}

void PubMountShowData::FashionClick()
{
    constexpr int32_t ofMounts = 400000;
    Global::OpenCloseSound();
    openOrTellLevel(FunctionId::fashion, ofMounts);
}

void PubMountShowData::OnClickDefualt()
{
    constexpr int32_t materialDungeon = 113104;
    Global::OpenCloseSound();
    SystemOpenUtil::OpenPanel(materialDungeon);
}

void PubMountShowData::ShuxingDanClick()
{
    Global::OpenCloseSound();
    AttributeAddItemUsedPanelData::open(attrUsedPanel, elixir_tf, AttributeAddItemUsedPanel_pref);
    if (info)
        attrUsedPanel->InitData(AttributeAddItemUsedPanelData::OfMount, info->nGrade);
}

void PubMountShowData::HideElixirs()
{
    // The close event can come before the elixirs were ever opened here, when there is no panel to
    // hide.
    if (attrUsedPanel)
        attrUsedPanel->node()->setActive(false);
}
