/*
 * Gives a test a veteran whose bag holds only what the test puts there, and works the item panels
 * by touch. The belongings are set before the role enters the game. After that, put() and typeAt()
 * work on the server's side, while cellOf() and markedTypes() look at the cells below the UI node,
 * so a test can compare the two.
 */
#include "tests/items/with_bag.h"

#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"

WithBag::WithBag(int32_t slots) : Playing(Nobody)
{
    const sandbox::Role role = createRole(Veteran);
    sandbox::Belongings& belongings = role.state<sandbox::Belongings>();
    belongings.items.clear();
    belongings.basicBagSize = slots;
    belongings.basicDepotSize = 10;
    enterAs(role);
    requests();
}

void WithBag::put(int32_t position, int32_t type, int32_t count) const
{
    part<sandbox::BelongingsServer>().put(
        session(), position, type ? sandbox::Belongings::makeItem(type, count) : nullptr);
    // These frames give the client time to hear of the change before the caller looks at a panel.
    frames();
}

int32_t WithBag::typeAt(int32_t position) const
{
    const auto item = session().role->state<sandbox::Belongings>().at(position);
    return item ? item->typeId : 0;
}

void WithBag::openFunction(int32_t function, const Value& param)
{
    SystemOpenUtil::OpenPanel(function, param);
    pass(0.6);
}

// If several cells show the type, the first one found is returned.
Ref<EQItemData> WithBag::cellOf(int32_t type)
{
    for (const Ref<EQItemData>& cell : findNode("UI")->allBelow<EQItemData>())
        if (cell->shownType == type)
            return cell;
    return nullptr;
}

std::vector<int32_t> WithBag::markedTypes()
{
    std::vector<int32_t> types;
    for (const Ref<EQItemData>& cell : findNode("UI")->allBelow<EQItemData>())
        if (cell->DecomposeSelect->active())
            types.push_back(cell->shownType);
    // Sorting frees the expected list from the order of the cells in the panel.
    std::ranges::sort(types);
    return types;
}

void WithBag::tapCell(int32_t type, int times)
{
    // The node is looked up once, so all taps go to it even if the cell shows another type after
    // the first. The type must be on show, because the result of cellOf() is used unchecked.
    const Ref<Node> face = cellOf(type)->mQuaBG->node();
    for (int i = 0; i < times; ++i)
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            sandbox::Finger::touch(face, phase);
            frames(1);
        }
    pass(0.5);
}

void WithBag::chooseThreshold(int index, const Text& row)
{
    tap(sandbox::Finger::allShown("thresholdselector/box")[index]);
    tap("selector_go/" + row);
    frames();
}

Lines WithBag::sentNumbers(int32_t id, int count)
{
    Lines lines;
    for (const sandbox::Request& request : requests(id)) {
        // Reads from the front of the request, so its first `count` fields must be 32-bit numbers.
        // With a count of 2, the fields 3, 7, 9 give "3 7".
        InterMsg::ByteArray fields(request.fields);
        Text line;
        for (int i = 0; i < count; ++i)
            line += (i ? " " : "") + std::to_string(fields.read<int32_t>());
        lines.push_back(line);
    }
    return lines;
}
