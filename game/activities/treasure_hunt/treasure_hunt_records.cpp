/*
 * Turns draw records into coloured text for two displays. Both build their lines with the same
 * helper and differ only in base colour and hunt name. The equipment hunt fills one row component
 * for each record, while the dragon hunt joins its whole list into a single label inside a framed
 * panel.
 */
#include "activities/treasure_hunt/treasure_hunt_records.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "messages/EquipTreasureHunt.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/panels/ui_manager.h"

using EquipTreasureHunt::noteNode;

static Text recordLine(const noteNode& record, const Text& color, const Text& huntKey)
{
    // Stays empty when no definition is found for the item id, so the line still appears with the
    // player and the hunt but without an item.
    Text item;
    if (const Ref<InterMsg::InterItemDef> definition = ClientState::TryGetItemDesp(record.nItemId))
        item = ColorFormatHelper::GetHexColorByQuality(definition->DB->_quality) +
               definition->DB->_name;
    return Global::GetTip("treasurehunt_record", color, StringHelper::GetShortName(record.sName),
                          Global::GetTip(huntKey), item);
}

void treasureHuntRecordItemData::SetInfo(const Ref<noteNode>& node)
{
    top_go->setActive(node->nTop == 1);
    desc_lbl->setText(recordLine(*node, "[FFECDC]", "treasurehunt_tip2"));
}

void dragonRecordPanelData::Init(const Value& param)
{
    MsgDispatch::SendMsg(
        LocalMsgType::SHOW_PUBBGBLUEPRINT,
        PubBgBlueprintData::BuildPubBgBlueprintParam(Global::GetTip("P&B_T_T_P&7"), bg_tf,
                                                     {this, &dragonRecordPanelData::OnClickClose},
                                                     PubBgBlueprintType::BgType1, 458, 379),
        true);
    // A parameter of another type is ignored, which leaves the label and the empty notice as they
    // were.
    if (param.is<List<Ref<noteNode>>>())
        CreateNodeItem(param.to<List<Ref<noteNode>>>());
}

void dragonRecordPanelData::CreateNodeItem(const List<Ref<noteNode>>& records)
{
    Text lines;
    // The line break goes before every line but the first, so two records give "a\nb" with no
    // blank line at either end.
    for (const Ref<noteNode>& record : records)
        lines += (lines.empty() ? "" : "\n") + recordLine(*record, "[705446]", "treasurehunt_tip1");
    content_lbl->setText(lines);
    none_go->setActive(records.empty());
}

void dragonRecordPanelData::OnClickClose()
{
    UIManager::Close("dragonrecordpanel");
}
