/*
 * Shows the gains of the level that the server reports, while a countdown runs towards leaving the
 * dungeon. onCreate asks for the data and show fills the window when it arrives, apart from Init,
 * which starts the clock and the effects.
 */
#include "growth/awakening/awake_reward_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/awakening/awake_panel_item_data.h"
#include "messages/AwakeSysSpace.h"
#include "tables/awakenDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/panels/ui_manager.h"

void AwakeRewardPanelData::onCreate()
{
    ResultPanel::onCreate();
    listen(77, 1, &AwakeRewardPanelData::show);
    Global::SendLuaMsg("Awake", 100);
    appear("fbsuccess");
}

void AwakeRewardPanelData::Init(const Value& param)
{
    // The parameter must be a map with an entry "time". When the countdown ends it runs Close,
    // which leaves the dungeon as well.
    countDown(param.to<ValueMap>().at("time").to<int32_t>(), countDown_lbl, "U_L_P_D_11774",
              {this, &AwakeRewardPanelData::Close});
    thunder.play("dujie_effect", effectParent_spr);
    shine.play("tongyong_effect", effectParent_spr);
}

void AwakeRewardPanelData::show(const Ref<AwakeSysSpace::AwakeData>& data)
{
    const Ref<awakenDB> level = JsonDB::awakenDBDict.get(data->nLv);
    if (!level)
        return;
    showAttributes(attribute_grid, attribute_pref, attributeLines(level->_attributecolumn));
    // Only a list of exactly three numbers names a title, which is the first: "7;0;1" gives "7".
    // Other lengths pass an empty text.
    const List<int32_t> gift = TableText::numbers(level->_equip, ';');
    title_go->SetInfo(AwakePanelItemData::ofTitle,
                      gift.size() == 3 ? std::to_string(gift[0]) : Text(), true);
}

void AwakeRewardPanelData::Close()
{
    leaveDungeon();
    UIManager::Close("awakerewardpanel");
}
