#include "tests/kit/playing.h"

namespace {

struct BorderFight : Playing {
    void refreshBoard()
    {
        tap("btnA");
        tap("确定");
    }
};

TEST_F(BorderFight, ALateBoardIsPaidOnce)
{
    openPanel("borderfightpanel");
    pass(0.5);
    requests();
    server->latency = 3;
    refreshBoard();
    pass(2.2);
    refreshBoard();
    EXPECT_EQ(requests("npcbjzg", 104).size(), 1);
    pass(4);
    refreshBoard();
    EXPECT_EQ(requests("npcbjzg", 104).size(), 1) << "the board has come";
}

}
