/*
 * Connects the page's widgets with EquipTCQLogic. On creation it builds the numbered attribute
 * rows and pairs itself with the logic; after that it turns clicks and its own start and end into
 * events. It keeps no state of the choice, so what a click does is decided in the logic.
 */
#include "equipment/improve/improve_page.h"

#include "equipment/prayer/pray_line.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/full_shield_window_msg.h"

// Names the rows from "1" up, so index 0 becomes "1". The row logic reads this name back as the
// number of its attribute, so the names must stay plain numbers.
template<class Row>
static List<Ref<Row>> numberedRows(const Ref<Grid>& grid, const Ref<Row>& blueprint)
{
    const List<Ref<Row>> rows = showRows(grid, blueprint, PrayLine::count);
    for (int32_t index = 0; index < rows.size(); ++index)
        rows[index]->node()->setName(std::to_string(index + 1));
    return rows;
}

void EquipTCQData::onCreate()
{
    numberedRows(load_grid, loadBlueprint);
    // The marks are kept in row order, so a position in this list is one less than the row's name.
    for (const Ref<TCQWashSelectData>& row : numberedRows(select_grid, selectBlueprint))
        mEquipPropertyBtn.add(row->sellect);
    // The event has to bear the same name that EquipTCQLogic passes to its base class.
    pairWith("EquipTCQLogic", "EquipTCQ_Awake");
}

void EquipTCQData::onStart()
{
    tellLogic("EquipTCQ_Start");
}

void EquipTCQData::onDestroy()
{
    tellLogic("EquipTCQ_OnDestroy");
}

void EquipTCQData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    // The page sends itself along, because EquipTCQLogic::Requestor compares it with its own page.
    MsgDispatch::SendMsg("EquipTCQ_Requestor", ValueMap{{"data", Ref(this)}, {"menu", menu}}, true);
}

void EquipTCQData::mEquip_Click()
{
    tellLogic("EquipTCQ_mEquip_Click");
}

void EquipTCQData::pEquip_Click()
{
    tellLogic("EquipTCQ_pEquip_Click");
}

void EquipTCQData::tItem_Click()
{
    tellLogic("EquipTCQ_tItem_Click");
}

void EquipTCQData::Button_Click()
{
    tellLogic("EquipTCQ_Button_Click");
}

void EquipTCQData::Help_Click()
{
    tellLogic("EquipTCQ_Help_Click");
}

void EquipTCQData::SelectWash_Click()
{
    // Sends no row, unlike a click on a row itself, which sends the row that was chosen.
    if (!mEquipPropertyBtn.empty())
        MsgDispatch::SendMsg("EquipTCQ_SelelctWash_Click", {}, true);
}

void EquipTCQData::FreshmEquip_Click()
{
    tellLogic("EquipTCQ_FreshmEquip_Click");
}

void EquipTCQData::FreshtItem_Click()
{
    tellLogic("EquipTCQ_FreshtItem_Click");
}

void EquipTCQData::Arrow_Click()
{
    tellLogic("EquipTCQ_Arrow_Click");
}

void EquipTCQData::CheqType_Click()
{
    tellLogic("EquipTCQ_CheqType_Click");
}

void EquipTCQData::Gou1_Click()
{
    tellLogic("EquipTCQ_Gou1_Click");
}

void EquipTCQData::Gou2_Click()
{
    tellLogic("EquipTCQ_Gou2_Click");
}

void EquipTCQData::Select_CaiLiao()
{
    tellLogic("Select_CaiLiao_Click");
}

void EquipTCQData::Click_yEquip()
{
    tellLogic("EquipTCQ_yEquip_Click");
}
