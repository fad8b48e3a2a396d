#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "items/cells/pub_item_init_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/dialog/comm_tip_data.h"

// "item;count|item;count"
void CommTipData::showAwards(const Text& awards)
{
    if (awards.empty())
        return;
    int32_t shown = 0;
    for (const Text& award : StringHelper::SplitString(awards, '|')) {
        const List<Text> parts = StringHelper::SplitString(award, ';');
        if (parts.size() < 2)
            continue;
        const auto item = make<ItemParam>();
        item->mParent = buyItems_grid->node();
        item->mTypeID = BQUtil::ParseInt(parts[0]);
        item->mZipNum = BQUtil::ParseInt(parts[1]);
        if (shown == diamondItemList.size())
            diamondItemList.add(Global::uiMsgReceive->CreatPubItem(item));
        else {
            diamondItemList[shown]->node()->setActive(true);
            diamondItemList[shown]->Create(item);
        }
        ++shown;
    }
    for (int32_t i = shown; i < diamondItemList.size(); ++i)
        diamondItemList[i]->node()->setActive(false);
    buyItems_grid->reposition();
}
