#include "net/inter_client.h"
#include "sandbox/server/game_server.h"
#include "tests/whole/random_play.h"

namespace {

// This player tries everything, quickly and often twice, while some answers come late. The server
// is honest, so nothing that the client does may log an error.
struct Curious : RandomPlay {
    Curious() : RandomPlay(GetParam() % 2 == 0 ? Veteran : Beginner) {}

    void makeAnswersLate()
    {
        attempt("has a slow line", [&] {
            server->spoil(InterMsg::InterProtocol::cReqCommonLuaMsg,
                          sandbox::GameServer::Trouble::Late, 1);
        });
    }
};

TEST_P(Curious, PlayMeetsNoError)
{
    const Deed deeds[] = {
        [&] { openFunction(); },    [&] { openFunction(); },
        [&] { tapWidget(); },       [&] { tapWidget(); },
        [&] { tapWidget(); },       [&] { tapWidget(); },
        [&] { tapWidget(); },       [&] { tapWidget(2); },
        [&] { tapWidget(2); },      [&] { swipeAnywhere(); },
        [&] { makeAnswersLate(); }, [&] { random.below(3) ? closeAll() : wait(); },
    };
    playOn(deeds);
}

INSTANTIATE_TEST_SUITE_P(FromSeed, Curious, seeds(), testing::PrintToStringParamName());

}
