/*
 * Sorts a guild's people by several columns and draws them in a long grid. arrange has to come
 * before showPeople, since sorting and drawing use the order, blueprint and fill function it
 * stores. A row's name is its person's role id, and this is how a tapped row is traced back to the
 * person.
 */
#include "guild/members/people_list.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/widget.h"
#include "ui/kit/long_rows.h"

using LogicLibrary::UnionMemberInfo;

void PeopleList::arrange(const Order& order, const Ref<Node>& blueprint, FillRow fill)
{
    order_ = order;
    deciding_ = order.atFirst;
    blueprint_ = blueprint;
    fill_ = fill;
}

void PeopleList::showPeople(const People& people)
{
    memberInfos = people;
    sortAndShow();
}

void PeopleList::Sort_Click(const Ref<Node>& head)
{
    Global::OpenCloseSound();
    for (size_t column = 0; column < order_.columns.size(); ++column)
        if (GridArrow[int(column)]->node()->parent() == head) {
            // The first tap turns the column round too. It then leads, and the usual columns break
            // ties; its second place among them does no harm, since its keys are equal there.
            order_.columns[column].rises = !order_.columns[column].rises;
            deciding_ = order_.atFirst;
            deciding_.insert(deciding_.begin(), column);
        }
    sortAndShow();
    mScroll->resetPosition();
}

void PeopleList::sortAndShow()
{
    memberInfos.sort([this](const Person& a, const Person& b) {
        for (const size_t column : deciding_) {
            const auto [key, rises] = order_.columns[column];
            // With keys 5 and 3 in a falling column, (5 < 3) == false holds, so 5 comes first.
            if (const int64_t left = key(*a), right = key(*b); left != right)
                return (left < right) == rises;
        }
        return false;
    });
    for (size_t column = 0; column < order_.columns.size(); ++column)
        GridArrow[int(column)]->setFlip(order_.columns[column].rises ? Flip::Vertical : Flip::None);

    const People rows = memberInfos.clone();
    // Three people in five rows get fillers with the ids 0 and -1, so the names differ, and
    // personOn finds nobody for them.
    for (int64_t id = 0; rows.size() < order_.leastRows; --id) {
        rows.add(make<UnionMemberInfo>());
        rows.back()->RollID = id;
    }
    showLongRows(mGrid, blueprint_, rows, [fill = fill_](Node& row, const Person& person) {
        row.setName(std::to_string(person->RollID));
        fill(Ref<Node>(&row), *person);
    });
}

PeopleList::Person PeopleList::personOn(const Ref<Node>& row) const
{
    const int64_t id = BQUtil::ParseInt64(row->name());
    for (const Person& person : memberInfos)
        if (person->RollID == id)
            return person;
    return nullptr;
}

Ref<Node> PeopleList::rowOf(const Ref<Node>& button) const
{
    Ref<Node> row = button;
    // The button has to lie within the grid, or the climb wouldn't end there.
    while (row->parent() != mGrid->node())
        row = row->parent();
    return row;
}

void PeopleList::tellRow(EventId id, const Ref<Node>& button)
{
    MsgDispatch::SendMsg(id, rowOf(button), true);
}
