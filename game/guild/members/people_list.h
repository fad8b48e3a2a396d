#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "guild/members/union_member_info.h"

// A page that lists people of a guild. A tap on the head of a column sorts by this column, and a
// second tap turns the order round. Empty rows fill up a short list.
class PeopleList : public CustomBehavior {
public:
    using Person = Ref<LogicLibrary::UnionMemberInfo>;
    using People = List<Person>;

    struct Column {
        int64_t (*key)(const LogicLibrary::UnionMemberInfo&);
        bool rises;  // from the least to the greatest
    };
    struct Order {
        std::vector<Column> columns;  // in the order of their arrows in GridArrow
        std::vector<size_t> atFirst;  // the columns that decide at first, one after the other
        int32_t leastRows;
    };
    using FillRow = void (*)(const Ref<Node>& row, const LogicLibrary::UnionMemberInfo& person);

    void arrange(const Order& order, const Ref<Node>& blueprint, FillRow fill);
    void showPeople(const People& people);  // keeps the present order
    void Sort_Click(const Ref<Node>& head);
    Person personOn(const Ref<Node>& row) const;  // none for an empty row
    Ref<Node> rowOf(const Ref<Node>& button) const;

    Ref<ScrollView> mScroll;
    Ref<Grid> mGrid;
    List<Ref<Sprite>> GridArrow;  // on the heads of the columns
    People memberInfos;           // in the shown order, without the empty rows

protected:
    void tellRow(EventId id, const Ref<Node>& button);

private:
    void sortAndShow();

    Order order_;
    std::vector<size_t> deciding_;
    Ref<Node> blueprint_;
    FillRow fill_ = nullptr;
};
