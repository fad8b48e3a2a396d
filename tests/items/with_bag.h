#pragma once

#include "engine/widgets/widget.h"
#include "items/cells/eq_item_data.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

// The veteran in the game, with an empty bag of 20 slots and a depot of 10.
class WithBag : public Playing {
protected:
    static constexpr int32_t ironSword = 20101, fineSword = 20202, purpleSword = 20303,
                             robe = 30101, moneyBag = 8001, box = 8011, choiceBox = 8012, junk = 8021;

    WithBag() : Playing(Nobody)
    {
        const sandbox::Role role = createRole(Veteran);
        sandbox::Belongings& belongings = role.state<sandbox::Belongings>();
        belongings.items.clear();
        belongings.basicBagSize = 20;
        belongings.basicDepotSize = 10;
        enterAs(role);
        requests();
    }

    // As the server puts it there; type 0 empties the position.
    void put(int32_t position, int32_t type, int32_t count = 1) const
    {
        part<sandbox::BelongingsServer>().put(
            session(), position, type ? sandbox::Belongings::makeItem(type, count) : nullptr);
        frames();
    }
    int32_t typeAt(int32_t position) const
    {
        const auto item = session().role->state<sandbox::Belongings>().at(position);
        return item ? item->typeId : 0;
    }
    static void openFunction(int32_t function, const Value& param = {})
    {
        SystemOpenUtil::OpenPanel(function, param);
        pass(0.6);
    }

    static Ref<EQItemData> cellOf(int32_t type)  // a shown one, or none
    {
        for (const Ref<EQItemData>& cell : findNode("UI")->allBelow<EQItemData>())
            if (cell->shownType == type)
                return cell;
        return nullptr;
    }
    static std::vector<int32_t> markedTypes()
    {
        std::vector<int32_t> types;
        for (const Ref<EQItemData>& cell : findNode("UI")->allBelow<EQItemData>())
            if (cell->DecomposeSelect->active())
                types.push_back(cell->shownType);
        std::ranges::sort(types);
        return types;
    }
    static void tapCell(int32_t type, int times = 1)
    {
        const Ref<Node> face = cellOf(type)->mQuaBG->node();
        for (int i = 0; i < times; ++i)
            for (const Phase phase : {Phase::Began, Phase::Ended}) {
                sandbox::Finger::touch(face, phase);
                frames(1);
            }
        pass(0.5);
    }
    // Takes the row of that text from the list of a panel's threshold.
    static void chooseThreshold(int index, const Text& row)
    {
        tap(sandbox::Finger::allShown("thresholdselector/box")[index]);
        tap("selector_go/" + row);
        frames();
    }

    // The requests of that id, each with so many numbers.
    Lines sentNumbers(int32_t id, int count)
    {
        Lines lines;
        for (const sandbox::Request& request : requests(id)) {
            InterMsg::ByteArray fields(request.fields);
            Text line;
            for (int i = 0; i < count; ++i)
                line += (i ? " " : "") + std::to_string(fields.read<int32_t>());
            lines.push_back(line);
        }
        return lines;
    }
};
