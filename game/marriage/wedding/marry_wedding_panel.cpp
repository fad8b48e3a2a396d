/*
 * Lists the kinds of wedding and tells how long a refund still takes. The rows are filled from the
 * table alone. The refund notice depends on the server: its message shows the notice and starts a
 * countdown, whose end hides it again.
 */
#include "marriage/wedding/marry_wedding_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "growth/titles/title.h"
#include "items/cells/item_cells.h"
#include "messages/MarrySystem.h"
#include "tables/wedding_bookDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void MarryWeddingItemData::SetData(const Ref<wedding_bookDB>& grade)
{
    if (!grade)
        return;
    weddingDB = grade;
    node()->setName(grade->_name);
    name_lbl->setText(grade->_name);
    // Ids count from 1, so grade 2 switches on backgrounds[1] and the others off. An id beyond the
    // list leaves all of them off.
    for (int32_t kind = 0; kind < backgrounds.size(); ++kind)
        backgrounds[kind]->setActive(kind + 1 == grade->_id);

    showTitle(titleReward_tex, titleName_lbl, grade->_titleID);

    int32_t place = 0;
    // With one award the second holder is hidden; a third award would have no place here.
    for (const Ref<Node>& holder : {reward1_tf, reward2_tf}) {
        const bool isThere = place < grade->_client_wedding_award.size();
        holder->setActive(isThere);
        if (isThere)
            showItem(holder, grade->_client_wedding_award[place]._key,
                     grade->_client_wedding_award[place]._value);
        ++place;
    }
    moneyIcon_spr->setSpriteName(Global::GetMoneyTypeSpriteName(grade->_book_wedding_need._key));
    moneyNum_lbl->setText(StringHelper::GetShortNum(grade->_book_wedding_need._value));
}

void MarryWeddingItemData::BookClick()
{
    UIManager::Open("marryweddingbookpanel", weddingDB);
}

void MarryWeddingPanelData::onCreate()
{
    listen(102, 14, &MarryWeddingPanelData::awaitRefund);
    // Has to come before the request, or it could hide a notice that awaitRefund has just shown.
    endRefund();
    Global::SendLuaMsg("marrySystem", 115);
}

void MarryWeddingPanelData::onStart()
{
    petals.show("hunliyuyue_effect", effect_spr);
    showRows(item_grid, marryWeddingItem_pref, JsonDB::wedding_bookDBDict.values(),
             &MarryWeddingItemData::SetData);
}

void MarryWeddingPanelData::awaitRefund(const Ref<MarrySystem::S_C_WeddingPanel>& state)
{
    tip_go->setActive(true);
    refund.start(state->bookCostReturnRemainTm, time_lbl,
                 {this, &MarryWeddingPanelData::endRefund});
}

void MarryWeddingPanelData::endRefund()
{
    tip_go->setActive(false);
}

void MarryWeddingPanelData::WenhaoClick()
{
    constexpr int32_t weddings = 155;
    Global::ShowHelp(weddings);
}
