/*
 * Tests the beauties' panel and its dialogs for presents and fates against made-up server records,
 * and in one test the sandbox server's own rule for presents. The usual path is that tell sends
 * the whole list, tellResult sends one changed record, and the test then looks at rows, labels or
 * outgoing requests. Reading requests also takes them away, so the constructor ends by dropping
 * those that opening the panel caused, and a later check sees just what came since the last one.
 */
#include "engine/widgets/label.h"
#include "growth/beauties/beauty.h"
#include "growth/beauties/beauty_fates.h"
#include "growth/beauties/beauty_panel.h"
#include "messages/BeautySystem.h"
#include "protocol/records/item.h"
#include "sandbox/growth/beauties/beauty_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/BeautyDB.h"
#include "tables/Beauty_FateDB.h"
#include "tables/Beauty_UpGradeDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int32_t flower = 8302, pendant = 8304;

// The panel of the beauties, before a server that says only what the test says. The bag is empty.
struct BeautiesPanel : Playing {
    BeautiesPanel()
    {
        silenceServer();
        // A null item empties its position. Anything left over could light a red point or fill a
        // row of presents, so a test owns just what it gives.
        for (const int32_t position : client->BagItemDic.keys())
            part<sandbox::BelongingsServer>().put(session(), position, nullptr);
        panel = open<BeautyPanelData>("beautypanel");
        frames();
        requests();
    }
    // An unlocking of 2 stands for a beauty already won, 1 for one whom a tap may unlock, and -1
    // for one who comes last in the list.
    static BeautyInfo beauty(int32_t id, int32_t unlocking, int32_t power = 0, int32_t level = 0,
                             int32_t experience = 0)
    {
        const auto told = make<BeautySystem::beauty_info>();
        told->nBeautyId = id;
        told->bActivation = unlocking;
        told->nCe = power;
        told->level = level;
        told->exp = experience;
        return told;
    }
    void tell(std::initializer_list<BeautyInfo> infos) const
    {
        const auto list = make<BeautySystem::S_C_OpenBeautyPanel>();
        for (const BeautyInfo& told : infos)
            list->beautyList.add(told);
        replyToWindow(126, 1, list);
    }
    // The record may be null, and a refusal may still carry one; both cases are used below.
    void tellResult(const BeautyInfo& changed, bool succeeds = true) const
    {
        const auto result = make<BeautySystem::S_C_reqBeautyMsg>();
        result->bSuccess = succeeds;
        result->beautyList = changed;
        replyToWindow(126, 2, result);
    }
    Lines listed() const
    {
        Lines names;
        for (const auto& row : shownRows<BeautyItemData>(panel->itemGrid_grid))
            names.push_back(row->roleName_lbl->text());
        return names;
    }

    Ref<BeautyPanelData> panel;
};

}

TEST_F(BeautiesPanel, ListsTheStrongestFirstAndKeepsTheChosenOne)
{
    // Being won counts before power: the second has 900 but an unlocking of 1, so she stands
    // behind two with 500. Those two are equal, and 1 comes before 3 although she was told later.
    tell({beauty(3, 2, 500), beauty(1, 2, 500), beauty(2, 1, 900), beauty(4, -1)});
    EXPECT_THAT(listed(), ElementsAre("青鸾", "丹霞", "雪翎", "紫凰"));
    EXPECT_EQ(read("beautypanel/name_lbl"), "青鸾");
    tap("beautyrow/雪翎");
    tap("jihuoBtn_btn");
    tap("jihuoBtn_btn");
    EXPECT_EQ(sent<BeautySystem::C_S_UnLockBeauty>("BeautySystem", 101)->nBeautyId, 2);
    // Now won and with 950, she moves from the third row to the first. The choice has to follow
    // her and not the row, or the name would change to that of whoever took her old place.
    tellResult(beauty(2, 2, 950, 1));
    EXPECT_THAT(listed(), ElementsAre("雪翎", "青鸾", "丹霞", "紫凰"));
    EXPECT_EQ(read("beautypanel/name_lbl"), "雪翎");
    EXPECT_TRUE(shown("peiYang_btn"));
}

TEST_F(BeautiesPanel, OnlyAnotherOnesAttributesBeginAtTheirStart)
{
    tell({beauty(1, 2, 500), beauty(2, 2, 400)});
    // The list is moved away from its start first, so that staying and going back can be told
    // apart. Tapping the beauty already chosen leaves it where it is, and choosing another brings
    // it back to zero.
    moveLists({panel->attr_grid});
    const auto way = waysOf({panel->attr_grid});
    tap("beautyrow/青鸾");
    EXPECT_EQ(waysOf({panel->attr_grid}), way);
    tap("beautyrow/雪翎");
    EXPECT_EQ(waysOf({panel->attr_grid}), std::vector{Vec2()});
}

TEST_F(BeautiesPanel, ARefusalAndAnAnswerWithoutRecordChangeNothing)
{
    tell({beauty(1, 1)});
    // The refused record has an unlocking of 2, so taking it over in spite of bSuccess would bring
    // up the button for presents. The second answer succeeds but has no record to take over.
    tellResult(beauty(1, 2, 10, 1), false);
    tellResult(nullptr);
    EXPECT_FALSE(shown("peiYang_btn"));
}

TEST_F(BeautiesPanel, AsksWhoElseCanBeWonOnceOneIs)
{
    tell({beauty(1, 1), beauty(2, 1)});
    tellResult(beauty(1, 2));
    EXPECT_EQ(requests("BeautySystem", 105).size(), 1);
    // She was already won before this answer, so only the step from 1 to 2 asks the server, not
    // every later change of her record.
    tellResult(beauty(1, 2, 10));
    EXPECT_THAT(requests("BeautySystem", 105), IsEmpty());
}

TEST_F(BeautiesPanel, AFullLastLevelTakesNoMorePresents)
{
    // Ten is the last level, and 220 experience fills it. The rows used below are 1010 for the
    // first beauty at level 10 and 1009 for her at level 9.
    tell({beauty(1, 2, 0, 10, 220)});
    EXPECT_FALSE(shown("peiYang_btn"));
    EXPECT_TRUE(shown("yiManJi_go"));
    row(JsonDB::Beauty_UpGradeDBDict, 1010)._need_exp = 0;
    tellResult(beauty(1, 2, 0, 10, 5));
    EXPECT_TRUE(shown("yiManJi_go")) << "it needs nothing more";
    tellResult(beauty(1, 2, 0, 9, 200));
    EXPECT_TRUE(shown("peiYang_btn"));
    // With a need of zero the bar has no share to work out. It must stand at 0, where dividing 200
    // by the need would give infinity.
    row(JsonDB::Beauty_UpGradeDBDict, 1009)._need_exp = 0;
    tellResult(beauty(1, 2, 0, 9, 200));
    EXPECT_EQ(panel->jindu_spr->fillAmount(), 0);
}

TEST_F(BeautiesPanel, APresentIsTakenOnlyWhileSheCanRise)
{
    server->isSilent = false;
    // This is a reference to the server's own record, so the checks in the loop see what the
    // wishes did to it.
    auto& bond = session().role->state<sandbox::Beauties>().won[1];
    bond = {.level = 9, .experience = JsonDB::Get_Beauty_UpGradeDB(1009)->_need_exp - 1};
    give(flower, 3);
    const auto wish = make<BeautySystem::C_S_AddIntimacy>();
    wish->nBeautyId = 1;
    wish->nItemId = flower;
    // The first flower lifts her from one point below the need of level 9 to level 10, with her
    // experience at the full need of row 1010. The second wish finds her at that end and must cost
    // nothing: three flowers become two and stay two.
    for (int time = 0; time < 2; ++time) {
        Global::SendLuaMsg("BeautySystem", 102, wish);
        frames();
        EXPECT_EQ(session().role->state<sandbox::Belongings>().count(flower), 2);
        EXPECT_EQ(std::pair(bond.level, bond.experience),
                  std::pair(10, JsonDB::Get_Beauty_UpGradeDB(1010)->_need_exp));
    }
}

TEST_F(BeautiesPanel, PresentsGoToTheBeautyOfTheDialog)
{
    tell({beauty(1, 2, 50, 2), beauty(2, 2, 40, 5)});
    give(flower, 1);
    // The first beauty is chosen because she is the stronger, 50 against 40, so the dialog is
    // hers. A tap on a present names her and the item, and the other button sends the same kind of
    // request with bSelectAllSend set.
    tap("peiYang_btn");
    tap("beautycultivatepanel/beautypresent/mQua");
    auto wish = sent<BeautySystem::C_S_AddIntimacy>("BeautySystem", 102);
    EXPECT_EQ(wish->nBeautyId, 1);
    EXPECT_EQ(wish->nItemId, flower);
    EXPECT_FALSE(wish->bSelectAllSend);
    tellResult(beauty(2, 2, 40, 7));
    EXPECT_EQ(read("beautycultivatepanel/levelNum_lbl"), "Lv.2") << "another one's answer";
    tap("oneKeyGive_btn");
    EXPECT_TRUE(sent<BeautySystem::C_S_AddIntimacy>("BeautySystem", 102)->bSelectAllSend);
    // The dialog stays open when she reaches level 10, so its button has to check the level again
    // at each tap.
    tellResult(beauty(1, 2, 40, 10));
    tap("oneKeyGive_btn");
    EXPECT_THAT(requests("BeautySystem", 102), IsEmpty()) << "at the top";
}

TEST_F(BeautiesPanel, ThoseWhoCanBeGivenSomethingHaveARedPoint)
{
    // The first can still rise from level 2, while the second is at 10, the last level. A pendant
    // therefore marks only the first.
    tell({beauty(1, 2, 50, 2), beauty(2, 2, 40, 10)});
    const auto marked = [&] {
        std::vector<bool> points;
        for (const auto& row : shownRows<BeautyItemData>(panel->itemGrid_grid))
            points.push_back(row->redPoint_spr->active());
        return points;
    };
    EXPECT_THAT(marked(), ElementsAre(false, false));
    give(pendant, 1);
    EXPECT_THAT(marked(), ElementsAre(true, false));
    tell({beauty(1, 2, 50, 2, 9999), beauty(2, 2, 40, 10)});
    EXPECT_THAT(marked(), ElementsAre(false, false)) << "with more than its level needs";
    tell({beauty(1, 2, 50, 2), beauty(2, 2, 40, 10)});
    // Cards are judged apart from presents, so they mark even the second, who can rise no further.
    give(8311, 2);
    give(8312, 1);
    EXPECT_THAT(marked(), ElementsAre(true, true)) << "and the cards of a fate";
}

TEST_F(BeautiesPanel, FatesTakeAnUnlockedBeautyAndTheMetOnesComeFirst)
{
    UIManager::Open("beautyfatepanel", beauty(1, 1));
    frames();
    tap("beautyfate/激活");
    EXPECT_THAT(requests("BeautySystem", 103), IsEmpty());
    UIManager::Close("beautyfatepanel");
    frames();

    // Only the first fate is changed, so the second, whose cards are not in the bag, shows the
    // grey button beside it.
    row(JsonDB::Beauty_FateDBDict, 1)._cy_card = "";
    UIManager::Open("beautyfatepanel", beauty(1, 2, 0, 1));
    frames();
    EXPECT_EQ(read("beautyfate/fateName_lbl"), "云端听琴");
    const auto fates = findNode("UI")->allBelow<BeautyFateItemData>();
    EXPECT_FALSE(fates[0]->jiHuo_btn->grey()) << "it takes no cards";
    EXPECT_TRUE(fates[1]->jiHuo_btn->grey());
    tap("beautyfate/激活");
    EXPECT_EQ(sent<BeautySystem::C_S_UnlockFriend>("BeautySystem", 103)->nFriendId, 1);
    // The answer names fate 2 as met, and that fate has to move ahead of fate 1, which was at the
    // top until now.
    const auto changed = beauty(1, 2, 0, 1);
    changed->friendId.add(2);
    tellResult(changed);
    EXPECT_EQ(read("beautyfate/fateName_lbl"), "同游碧落");
}

TEST_F(BeautiesPanel, OneWithoutAFigureLeavesTheStageEmpty)
{
    row(JsonDB::BeautyDBDict, 2)._picture_id = "";
    tell({beauty(1, 2, 50), beauty(2, 2, 40)});
    EXPECT_TRUE(panel->mModTran->node()->active());
    tap("beautyrow/雪翎");
    EXPECT_FALSE(panel->mModTran->node()->active());
    // Going back to the first beauty shows that the stage comes on again and does not stay off
    // after one without a figure.
    tap("beautyrow/青鸾");
    EXPECT_TRUE(panel->mModTran->node()->active());
}

TEST_F(BeautiesPanel, AFateOfTwelveCardsShowsThemAllAndCanBeMet)
{
    // The table is emptied so that the fate built here is the only one in the dialog, and both the
    // drag and the tap are sure to meet it.
    empty(JsonDB::Beauty_FateDBDict);
    Beauty_FateDB& fate = row(JsonDB::Beauty_FateDBDict, 1);
    fate._id = fate._cy_belong = 1;
    for (int card = 0; card < 12; ++card)
        fate._cy_card += "|8311;1";
    UIManager::Open("beautyfatepanel", beauty(1, 2));
    frames();
    EXPECT_TRUE(dragToLast("beautyfate/mQua", {-150, 0}));
    tap("beautyfate/激活");
    EXPECT_EQ(sent<BeautySystem::C_S_UnlockFriend>("BeautySystem", 103)->nFriendId, 1);
}
