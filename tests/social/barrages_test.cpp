/*
 * Plays barrages through the running client: which ones come back as notices, how many fly at
 * once, and how the edit panel sends one and asks its price. A test either calls the logic object
 * or types and taps in the panel, lets frames pass, and then looks at the notices heard or at the
 * requests recorded.
 */
#include "engine/widgets/widget.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "marriage/wedding/barrage_edit_panel.h"
#include "marriage/wedding/wedding_panel_logic.h"
#include "messages/DanMu.h"
#include "social/barrage/barrage_logic.h"
#include "tables/danmuDB.h"
#include "tests/kit/playing.h"

using testing::IsEmpty;

namespace {

struct Barrages : Playing {};

// A barrage of another type would come back as a line of the system, in which all links run.
TEST_F(Barrages, AreNotPassedOnWithAnUnknownType)
{
    const ValueList notices = hear(Id::cNotifyAlert);
    const auto barrages = ModelManager::Get<LogicLibrary::BarrageLogic>();
    barrages->C_S_SendDanMu("[url=event:urllink_evil]here", 3);
    frames();
    EXPECT_EQ(notices.size(), 0);
    // Type 1 goes to the same listener, which proves that the zero above is due to type 3 and not
    // to a listener that hears nothing.
    barrages->C_S_SendDanMu("hello", 1);
    frames();
    EXPECT_EQ(notices.size(), 1);
}

TEST_F(Barrages, FlyTenAtOnceAndNoColourIsFree)
{
    const auto barrages = ModelManager::Get<LogicLibrary::BarrageLogic>();
    // Eleven is one more than may fly at once, so ten are showing and one waits.
    for (int number = 0; number < 11; ++number)
        reply(Id::cNotifyAlert, 1000, 1, Text("hello"));
    EXPECT_EQ(barrages->showingList.size(), 10);
    EXPECT_EQ(barrages->wait2ShowList.size(), 1);
    EXPECT_TRUE(until([&] { return barrages->wait2ShowList.empty(); }));
    barrages->SetBarrageStatus(false);
    EXPECT_FALSE(shown("barragePanel/Barrage"));

    openPanel("barrageeditpanel", 18);
    frames();
    // Taking out the inner [-] would join the rest into a new tag, [ff0000]. Only hi may be left,
    // in the colour f2edd4.
    type("editorInput", "[ff[-]0000]hi[-]");
    tap("sendBarrage_btn");
    frames();
    EXPECT_EQ(sent<DanMu::C_S_SendDanMu>("DanMu", 100)->strLable, "[f2edd4]hi[-]");
    openPanel("barrageeditpanel", 18);
    frames();
    tap("sendBarrage_btn");
    frames();
    EXPECT_THAT(requests("DanMu", 100), IsEmpty());
}

TEST_F(Barrages, NameTheirPriceInItsOwnMoney)
{
    constexpr int32_t ingots = 19009;
    row(JsonDB::danmuDBDict, 1)._color_need = {ingots, 5};
    EXPECT_EQ(open<BarrageEditPanelData>("barrageeditpanel")->money_spr->spriteName(), "19009");
}

TEST_F(Barrages, ArePaidForOnceHoweverOftenHeTaps)
{
    silenceServer();
    ModelManager::Get<LogicLibrary::WeddingPanelLogic>()->isPopWindow = false;
    openPanel("barrageeditpanel", 18);
    frames();
    type("editorInput", "my words");
    for (int taps = 0; taps < 2; ++taps) {
        tap("sendColorBarrage_btn");
        pass(3);
    }
    EXPECT_THAT(requests("DanMu", 100), testing::SizeIs(1));
    // An answer with nothing filled in counts as a refusal, so his words must still stand in the
    // field.
    replyToWindow(105, 2, make<DanMu::S_C_SendDanMu>());
    EXPECT_EQ(read("editorInput"), "my words") << "it was refused";
}

}
