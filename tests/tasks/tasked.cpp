#include "tests/tasks/tasked.h"

Tasked::Tasked(Player player) : Playing(Nobody)
{
    DisplayMap::mServerId = "1";  // the player is on his home server
    enterAs(createRole(player));
    pass(1);
    silenceServer();
    requests();
}
