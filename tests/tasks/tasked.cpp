#include "tests/tasks/tasked.h"

Tasked::Tasked(Player player) : Playing(Nobody)
{
    DisplayMap::mServerId = "1";  // at home
    enterAs(createRole(player));
    pass(1);
    silenceServer();
    requests();
}
