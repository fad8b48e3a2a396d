/*
 * Puts a stripped hero into the game and gives tests short ways to dress him, open pages, tap
 * twice and read what was asked of the server. Item changes go through the server and are followed
 * by frames(), so the client has them when the call returns.
 */
#include "tests/equipment/dressed.h"

#include "protocol/records/item.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"

using namespace sandbox;

// The items are cleared before the role enters, so the client never sees them. Requests sent on
// entering are discarded, or they would show up in a test's first count.
Dressed::Dressed(Player player) : Playing(Nobody)
{
    const Role role = createRole(player);
    role.state<Belongings>().items.clear();
    enterAs(role);
    requests();
}

void Dressed::put(int32_t position, int32_t type, int32_t count) const
{
    part<BelongingsServer>().put(session(), position,
                                 type ? Belongings::makeItem(type, count) : nullptr);
    frames();
}

void Dressed::wear(int32_t type, int32_t strength) const
{
    // The worn position follows from the type, and the whole division must come first: 20202 /
    // 10000 is 2, which gives -4 for a sword, and 30101 gives -6 for a robe.
    part<BelongingsServer>().put(session(), type / 10000 * -2,
                                 ForgeServer::strengthened(Belongings::makeItem(type), strength));
    frames();
}

int32_t Dressed::typeAt(int32_t position) const
{
    const auto item = hero().mItems.get(position);
    return item ? item->mTypeID : 0;
}

void Dressed::openFunction(int32_t function)
{
    SystemOpenUtil::OpenPanel(function);
    pass(0.6);
}

void Dressed::doubleTap(const Ref<Node>& widget)
{
    for (const Phase phase : {Phase::Began, Phase::Ended, Phase::Began, Phase::Ended}) {
        Finger::touch(widget, phase);
        // One frame after each phase lets it register singly and keeps the two taps close
        // together.
        frames(1);
    }
    pass(0.5);
}

Lines Dressed::asked(int32_t id, int numbers)
{
    Lines lines;
    for (const Request& request : requests(id)) {
        InterMsg::ByteArray fields(request.fields);
        Text line;
        // Reads from the front of the request, which must hold at least this many 32-bit numbers.
        for (int i = 0; i < numbers; ++i)
            line += (i ? " " : "") + std::to_string(fields.read<int32_t>());
        lines.push_back(line);
    }
    return lines;
}
