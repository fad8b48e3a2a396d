/*
 * Brings a prepared veteran to a page of the smith and supplies the steps that tests take there:
 * items change through the server, a page is opened, a widget is tapped and given time. visit()
 * ends by discarding the requests sent so far, so that a test counts just what its own presses
 * send.
 */
#pragma once

#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

namespace {

// The veteran, with an empty bag and nothing on but a fine sword.
class AtTheSmith : public Playing {
protected:
    static constexpr int32_t weapon = -4, robe = -6, fineSword = 20405;

    // Nobody enters at first, because the role's items have to be replaced before enterAs(). The
    // sword is declared last but is ready here, since members are initialised before the
    // constructor's body runs.
    AtTheSmith() : Playing(Nobody)
    {
        const sandbox::Role role = createRole(Veteran);
        role.state<sandbox::Belongings>().items = {{weapon, sword}};
        enterAs(role);
    }

    sandbox::Belongings& belongings() const { return session().role->state<sandbox::Belongings>(); }
    void put(int32_t position, const sandbox::Belongings::Item& item) const
    {
        part<sandbox::BelongingsServer>().put(session(), position, item);
        frames();
    }
    void put(int32_t position, int32_t type, int32_t count = 1) const
    {
        put(position, sandbox::Belongings::makeItem(type, count));
    }
    void visit(int32_t function)
    {
        SystemOpenUtil::OpenPanel(function);
        pass(0.6);
        requests();
    }
    static void press(std::string_view widget)
    {
        tap(widget);
        pass(0.3);
    }

    const sandbox::Belongings::Item sword = sandbox::Belongings::makeItem(fineSword);
};

}
