/*
 * Shows the outcome of a bulk action from one packed string. ShowResuilt splits it into a cost and
 * a list of entries, fillRows writes the entries into row objects, and layOut sizes the grid by
 * how many rows are visible. Rows stay in AllObjs between showings and are only hidden, so
 * HideObjs has to run before a fill, or rows of an earlier result would be counted again.
 */
#include "ui/widgets/one_key_result.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"

void ResultObj::SetParam(const Text& msg)
{
    const List<Text> parts = TableText::entries(msg, '_');
    // A message without an amount leaves the row as it was, which is hidden after HideObjs.
    if (parts.size() < 2)
        return;
    mCount->setText(parts[0]);
    mNum->setText("x " + parts[1]);
    node()->setActive(BQUtil::ParseInt(parts[1]) >= 1);
}

void OneKeyResult::ShowResuilt(const Text& msg)
{
    node()->setActive(true);
    mYBCount->setText("");
    HideObjs();

    // "-50#Ore_3;Wood_0?x" gives the cost "50" and two entries, of which "Wood_0" stays hidden.
    // Without a '?' the whole text is used, because find then returns npos.
    const List<Text> parts = TableText::entries(msg.substr(0, msg.find('?')), '#');
    if (parts.size() < 2)
        return;
    std::erase(parts[0], '-');
    mYBCount->setText(parts[0]);
    if (parts[1].find(';') != Text::npos)
        layOut(fillRows(TableText::entries(parts[1], ';')));
}

int32_t OneKeyResult::fillRows(const List<Text>& rows)
{
    constexpr int32_t most = 6;
    for (int32_t i = 0; i < std::min(rows.size(), most); ++i)
        if (!rows[i].empty())
            (i < AllObjs.size() ? AllObjs[i] : addRow())->SetParam(rows[i]);
    // Counts active rows, not entries, because SetParam hides a row whose amount is below 1.
    return int32_t(std::ranges::count_if(
        AllObjs.view(), [](const Ref<ResultObj>& row) { return row->node()->active(); }));
}

Ref<ResultObj> OneKeyResult::addRow()
{
    const Ref<Node> row = instantiate(ObjBlueprint, ObjTran);
    row->setActive(false);
    row->setLocalPosition({});
    AllObjs.add(row->component<ResultObj>());
    return AllObjs.back();
}

// Few rows are large, many stand in two or three columns.
void OneKeyResult::layOut(int32_t shown)
{
    if (shown == 0)
        return Close_Click();
    // Four to six rows give 2, as (4 + 2) / 3 and (6 + 2) / 3 both round down to 2.
    mGrid->perLine = shown <= 3 ? 0 : (shown + 2) / 3;
    mGrid->cellHeight = shown == 1 ? 0 : shown == 2 ? 80 : 55;
    const float scale = shown == 1 ? 1 : shown == 2 ? 0.9f : 0.8f;
    for (const Ref<ResultObj>& row : AllObjs)
        if (row->node()->active())
            row->node()->setLocalScale({scale, scale, 1});
    callLater("ReGrid", 0.1f);
}

void OneKeyResult::Close_Click()
{
    mYBCount->setText("");
    HideObjs();
    node()->setActive(false);
}

void OneKeyResult::HideObjs()
{
    for (const Ref<ResultObj>& row : AllObjs) {
        row->node()->setActive(false);
        row->node()->setLocalPosition({});
    }
}

void OneKeyResult::ReGrid()
{
    mGrid->reposition();
}
