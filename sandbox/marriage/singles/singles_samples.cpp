/*
 * Fills the singles window with one made-up person, with no server asked: the panel is handed over
 * as reply 57 of window 2018, the same pair that SinglesServer::offer answers with.
 */
#include "sandbox/marriage/singles/singles_samples.h"

#include "messages/GameActivity2.h"
#include "sandbox/samples/windows.h"

void SinglesSamples::singlepopuppanel()
{
    WindowSamples::enterAs(120);
    openPanel("singlepopuppanel");
    const auto single = make<GameActivity2::WantFindMatePlayerInfo>();
    single->nRoleId = "902";
    single->sName = "苏晚晴";
    single->nGender = 201;
    single->nCareer = 101;
    single->nLevel = 96;
    single->nCE = 1234567;
    single->sManifesto = "且听风吟";
    const auto offer = make<GameActivity2::S_C_WantFindMatePanel>();
    offer->remainTime = 3700;
    offer->sDesc = "缘分就在今天，与有缘人打个招呼吧。";
    offer->plyList.add(single);
    tellReply(2018, 57, offer);
}
