/*
 * Tests the pages of artifacts: listing, wearing, raising, building and recasting them, and the
 * inscriptions and treasure boxes that go with them. The fixture acts as the server. It lays items
 * at positions of the hero, announces made artifacts and tells the inscription slots, and the
 * pages react to these messages. A test first lays out the items, then opens a page, taps, and
 * compares the requests and labels. The answers to requests are sent by hand, so a test decides
 * whether an item or its notice comes first, or whether the notice comes at all.
 */
#include "config/json_db.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_page.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "growth/artifacts/boxes/treasure_box_panel.h"
#include "growth/artifacts/boxes/treasure_box_parts.h"
#include "growth/artifacts/build_artifact_panel.h"
#include "growth/artifacts/god_soldier_upgrade_panel.h"
#include "growth/artifacts/recast_artifact_panel.h"
#include "messages/Shenqi.h"
#include "net/client_state.h"
#include "net/item_row.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/GodEquipBoxHoleDB.h"
#include "tables/GodEquipBoxSkillDB.h"
#include "tables/GodEquipDressPosDB.h"
#include "tables/hjwq_godsoldier_configDB.h"
#include "tables/itemdefDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::ArtifactSystemLogic;
using sandbox::Belongings;
using testing::ElementsAre;
using testing::EndsWith;
using testing::StartsWith;

namespace {

// The type counts in steps of 10000 and the level in steps of 1 from 0. So 500001 is the sword at
// its second level, and 510000 is the next type at its first.
constexpr int32_t sword = 500000, betterSword = 500001, staff = 510000, mirror = 600000;
constexpr int32_t swordPlace = -100, edge = 8411, strongerEdge = 8412;

// The pages of artifacts with an empty bag, before a server that says only what the test says.
struct Artifacts : Playing {
    // Goes through the keys of all that the hero holds, so what he wears is cleared as well as his
    // bag.
    Artifacts()
    {
        silenceServer();
        for (const int32_t position : client->mMainCharacter->mItems.keys())
            lay(position, 0);
    }
    // A type of 0 clears the position. The frames at the end let the client hear of the change
    // before the next step.
    void lay(int32_t position, int32_t type, int32_t count = 1)
    {
        part<sandbox::BelongingsServer>().put(session(), position,
                                              type ? Belongings::makeItem(type, count) : nullptr);
        frames();
    }
    // Forgets the requests that opening the page has sent, so a test may count those of its own
    // taps.
    template<class Page>
    Ref<Page> openPage(const Text& name)
    {
        const auto page = open<Page>(name);
        frames();
        requests();
        return page;
    }
    // The tests use operation 1 for a built artifact, 2 for a raised one and 3 for a recast one.
    void tellNew(int32_t position, int32_t operation) const
    {
        const auto made = make<Shenqi::new_item>();
        made->pos = position;
        made->operate_type = operation;
        replyToWindow(30, 2, made);
    }
    // Speaks only of the sword's place. Each pair is a slot, counted from 0, and the inscription
    // in it; a slot that isn't named stays locked.
    void tellSlots(std::initializer_list<std::pair<int32_t, int32_t>> slots) const
    {
        const auto result = make<Shenqi::S_C_InlayInscriptionResult>();
        result->data = make<Shenqi::InscriptionStruct>();
        result->data->nEquipPos = swordPlace;
        for (const auto& [number, inscription] : slots) {
            result->data->posList.add(make<Shenqi::InscriptionPosStruce>());
            result->data->posList.back()->nPos = number;
            result->data->posList.back()->nItemId = inscription;
        }
        replyToWindow(30, 5, result);
    }
};

}

TEST_F(Artifacts, AreKnownByTheirNumbers)
{
    EXPECT_EQ(ArtifactSystemLogic::GetHundredsNum(ArtifactSystemLogic::GetArtifactItemID(3, 1)), 3);
    // Type 3 at level 2 is 600000 + 3 * 10000 + 1.
    EXPECT_EQ(ArtifactSystemLogic::GetHolyDeviceItemID(3, 2), 630001);
    EXPECT_TRUE(ArtifactSystemLogic::IsGodSoldier(599999));
    EXPECT_FALSE(ArtifactSystemLogic::IsGodSoldier(600000));
    EXPECT_EQ(ArtifactSystemLogic::GetGodSoldierPos().back(), -118);
    EXPECT_EQ(artifacts::fullName(*itemRow(betterSword)), "二阶栖霞剑");
}

// The worn sword leads although its level is lower, then comes the better one at 1 and then the
// plain one at 0. The mirror is of another kind and must be missing.
TEST_F(Artifacts, AreListedWornFirstThenByLevel)
{
    lay(0, sword);
    lay(1, betterSword);
    lay(swordPlace, sword);
    lay(2, mirror);
    std::vector<int32_t> positions;
    for (const Ref<EquipDate>& artifact : artifacts::heldBy(artifacts::GodSoldier).get(0))
        positions.push_back(artifact->_it->mPosition);
    EXPECT_THAT(positions, ElementsAre(swordPlace, 1, 0));
}

TEST_F(Artifacts, RiseWithTwoMoreOfTheSame)
{
    lay(swordPlace, sword);
    lay(0, sword);
    openPage<GodSoldierPanelData>("godsoldierpanel");
    tap("sprite_btnA_spr");
    // The worn sword counts too, so one more in the bag makes 2 of 3.
    EXPECT_EQ(read("label_deleteItem_lbl"), "1阶栖霞剑 (2/3)");
    lay(1, sword);
    tap("mUpLevelPanel/close_btn");
    tap("sprite_btnA_spr");
    EXPECT_EQ(read("label_deleteItem_lbl"), "1阶栖霞剑 (3/3)");
    tap("mUpLevelPanel/up_btn");
    // The repeated tap must send nothing; the one request names the place where the sword is worn.
    tap("mUpLevelPanel/up_btn");
    EXPECT_THAT(sent(), ElementsAre("GodEquip 300 -100"));
}

TEST_F(Artifacts, TheChosenOneStaysChosenWhenOthersArrive)
{
    lay(5, sword);
    lay(6, staff);
    const auto page = openPage<GodSoldierPanelData>("godsoldierpanel");
    page->Init(staff);
    EXPECT_EQ(read(page->label_name_lbl->node()), "听潮杖");
    // A staff of a higher level arrives and would go before the chosen one in the list. The page
    // must keep to the piece and not to its rank.
    lay(0, 510002);
    EXPECT_EQ(read(page->label_level_lbl->node()), "一阶");
}

TEST_F(Artifacts, AnotherTypeIsShownFromItsTop)
{
    const auto page = openPage<GodSoldierPanelData>("godsoldierpanel");
    const auto list = page->itemScrollView_sv;
    const auto place = [&] { return list->node()->localPosition().y; };
    list->resetPosition();
    const float top = place();
    list->setOffset({0, 1});
    // Makes sure that the list has really been scrolled; otherwise its return to the top would
    // prove nothing.
    ASSERT_GT(place(), top + 50);
    moveLists({page->attr_grid});
    shownRows<ArtifactTypeItemData>(page->grid_leftParent_grid)[1]->ClickTypeItem();
    frames();
    EXPECT_NEAR(place(), top, 0.01f);
    EXPECT_EQ(waysOf({page->attr_grid}), std::vector{Vec2()});
}

TEST_F(Artifacts, TheTypeThatThePageIsOpenedForIsInView)
{
    lay(0, sword);
    lay(1, staff);
    // The reference is const, yet rows can be removed and set through it. The row of the staffs is
    // kept in a variable, taken out and put back after six new types, which makes it the last one.
    const auto& types = JsonDB::hjwq_godsoldier_configDBDict;
    const auto staffs = types.at(1);
    types.remove(1);
    for (int32_t other = 4; other < 10; ++other)
        row(types, other)._id = other;
    types.set(1, staffs);
    const auto page = openPage<GodSoldierPanelData>("godsoldierpanel");
    // The type must be out of reach at first, or the later check would pass without any scrolling.
    EXPECT_FALSE(sandbox::Finger::reachable("grid_leftParent_grid/听潮杖"));
    page->Init(staff);
    frames();
    EXPECT_TRUE(sandbox::Finger::reachable("grid_leftParent_grid/听潮杖"));
}

TEST_F(Artifacts, TheOneThatIsPutOnIsChosen)
{
    lay(swordPlace, sword);
    lay(0, betterSword);
    const auto page = openPage<GodSoldierPanelData>("godsoldierpanel");
    page->Init(betterSword);
    tap("sprite_btnB_spr");
    EXPECT_EQ(requests().size(), 1);
    // Each call lets frames pass, so for a while a plain sword lies at both places and the chosen
    // one is nowhere. The page must still find it when it arrives at the worn place.
    lay(0, sword);  // the two swords change places
    lay(swordPlace, betterSword);
    EXPECT_EQ(read(page->label_level_lbl->node()), "二阶");
    EXPECT_EQ(read("sprite_btnB_spr/caption"), "卸下");
}

TEST_F(Artifacts, AreRecastOnceAndStayChosenAtPositionZero)
{
    lay(0, sword);
    lay(1, betterSword);
    const auto page = openPage<RecastArtifactPanelData>("recastartifactpanel");
    // The better sword comes first in the list, so row 1 is the plain one at position 0. That
    // position is a valid choice and must not be taken for none.
    shownRows<RecastArtifactItemData>(page->items_grid)[1]->ClcikItem();
    EXPECT_EQ(read("recastartifactpanel/label_name_lbl"), "一阶栖霞剑");
    tap("recast_btn");
    tap("recast_btn");
    EXPECT_EQ(sent<Shenqi::C_S_AfreshForge_Req>("GodEquip", 500)->nPos, 0);
    lay(0, staff);
    tellNew(0, 3);
    // The result is still being presented, so this tap must not recast the new artifact.
    tap("recast_btn");
    EXPECT_TRUE(requests().empty());
    pass(8);
    EXPECT_EQ(read("recastartifactpanel/label_name_lbl"), "一阶听潮杖");
}

// The covering window cuts the presentation short. Its end must not be lost, so the new artifact
// is announced once that window is closed.
TEST_F(Artifacts, ARecastThatAnotherWindowCoversIsSeenAfterwards)
{
    lay(0, sword);
    SystemOpenUtil::OpenPanel(1124);
    frames();
    tellNew(0, 3);
    EXPECT_TRUE(shown("randomItem_tex"));
    SystemOpenUtil::OpenPanel(1234);
    frames();
    UIManager::Close("bqmenu");
    EXPECT_FALSE(shown("randomItem_tex"));
    EXPECT_TRUE(until([] { return bool(shown("unlockpanel")); }, 3)) << "it is announced";
}

// Here the notice arrives when the page is already covered. The announcement has to wait, and it
// must not appear over the other window.
TEST_F(Artifacts, ARecastThatIsAnsweredUnderAnotherWindowIsAnnouncedAfterwards)
{
    lay(0, sword);
    SystemOpenUtil::OpenPanel(1124);
    frames();
    SystemOpenUtil::OpenPanel(1234);
    frames();
    tellNew(0, 3);
    EXPECT_FALSE(shown("unlockpanel"));
    UIManager::Close("bqmenu");
    EXPECT_TRUE(until([] { return bool(shown("unlockpanel")); }, 3));
}

TEST_F(Artifacts, APageThatClosesEarlyStillTellsTheChatOnce)
{
    const ValueList told = hear(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE);
    lay(0, sword);
    const auto page = openPage<BuildArtifactPanelData>("buildartifactpanel");
    tellNew(0, 1);
    // The page goes before it can finish its presentation. The chat line must neither be lost with
    // it nor be sent a second time.
    destroy(page->node());
    frames(3);
    EXPECT_EQ(told.size(), 1);
}

TEST_F(Artifacts, SlotsOfferTheHighestInscriptionElseRaiseWhatIsSet)
{
    lay(swordPlace, sword);
    lay(0, edge, 2);
    lay(1, strongerEdge);
    // Slot 0 holds the weaker inscription, and the bag has two more of it and one stronger.
    // Loading the stronger one goes before raising.
    tellSlots({{0, edge}});
    const auto page = openPage<GodSoldierUpgradePanelData>("godsoldierupgradepanel");
    page->InscriptionTagClick();
    tap("slot0/better_btn");
    EXPECT_EQ(sent<Shenqi::C_S_LoadInscription>("GodEquip", 601)->nInscriptionItemId, strongerEdge);
    lay(1, 0);
    // Repeats the old inscription, so the slot may be asked for again. With the stronger one gone,
    // only raising is left.
    tellSlots({{0, edge}});
    frames(20);
    tap("slot0/better_btn");  // three are needed: the two in the bag and the one that is set
    EXPECT_EQ(sent<Shenqi::C_S_InscriptionUpLevel>("GodEquip", 606)->nEquipPos, swordPlace);
    // One in the bag and one in the slot are only two of the three that raising needs.
    lay(0, edge);
    frames(20);
    EXPECT_FALSE(shown("slot0/better_btn"));
    tap("slot1/ground_btn");  // this slot is locked
    EXPECT_TRUE(requests().empty());
}

TEST_F(Artifacts, AFusionMayBeAnsweredByItsItemsAlone)
{
    lay(swordPlace, sword);
    lay(3, edge, 3);
    tellSlots({{0, edge}});
    openPage<GodSoldierUpgradePanelData>("godsoldierupgradepanel")->InscriptionTagClick();
    tap("slot0/ground_btn");
    tap("oneKeyFusion_btn");
    EXPECT_EQ(requests("GodEquip", 603).size(), 1);
    // No notice of a fusion follows, only the changed item. The page must take this as the answer,
    // or the tap below would send nothing.
    lay(3, strongerEdge);
    pass(0.5);
    tap("slot0/better_btn");
    EXPECT_EQ(requests("GodEquip", 601).size(), 1);
}

TEST_F(Artifacts, TheEighthSlotIsDraggedIntoSightAndTheNextGodSoldierBeginsAtHisFirst)
{
    // The table counts these places without the minus sign: 100 for the sword and 102 for the
    // staff. Both get the slots 3 to 7, which makes eight with the three before them.
    for (const int32_t place : {-swordPlace, 2 - swordPlace})
        for (int32_t slot = 3; slot < 8; ++slot)
            row(JsonDB::GodEquipDressPosDBDict, place)._inscription +=
                "|" + std::to_string(slot) + ";1;5701";
    lay(swordPlace, sword);
    lay(swordPlace - 2, staff);
    lay(0, strongerEdge);
    tellSlots({{7, edge}});
    const auto page = openPage<GodSoldierUpgradePanelData>("godsoldierupgradepanel");
    page->InscriptionTagClick();
    frames();
    EXPECT_TRUE(dragToLast("inscriptionPage_go/ground_btn", {0, 200}));
    tap("slot7/better_btn");
    EXPECT_EQ(sent<Shenqi::C_S_LoadInscription>("GodEquip", 601)->nInscriptionPos, 7);
    tap("soldierplace/听潮杖");
    // Reachable only if the slots have gone back to their beginning, since the sword's were
    // dragged to the last one.
    tap("slot0/ground_btn");
}

TEST_F(Artifacts, HolesBelongToTheBoxThatIsShown)
{
    // Gives box 1 the holes 5 to 8, so it has more holes than box 2 and leftovers would be seen
    // after the change.
    for (const int32_t hole : {5, 6, 7, 8}) {
        GodEquipBoxHoleDB& added = row(JsonDB::GodEquipBoxHoleDBDict, 100 + hole);
        added._boxId = 1;
        added._holePos = hole;
    }
    const auto page = openPage<TreasureBoxPanelData>("treasureboxpanel");
    const auto boxes = make<Shenqi::S_C_BoxPanel>();
    for (const int32_t id : {1, 2}) {
        const auto box = make<Shenqi::BoxStruct>();
        box->nBoxID = id;
        box->nBoxLevel = 3;
        for (int32_t hole = 1; hole <= (id == 1 ? 8 : 1); ++hole) {
            box->holeList.add(make<Shenqi::BoxHoleStuct>());
            box->holeList.back()->nHolePos = hole;
            // Marks an empty hole. It can't be 0, because that is a real position in the bag.
            box->holeList.back()->nBagPos = -1;
        }
        boxes->boxList.add(box);
    }
    replyToWindow(30, 6, boxes);
    EXPECT_TRUE(shown("hole8"));
    const List<Ref<Grid>> attributes{page->boxAttr_grid, page->inlayAttr_grid};
    // Moves both lists away from their places, so the check after the change of box can tell
    // whether they were put back.
    moveLists(attributes);
    tap("treasureboxrow/沉星匣");
    EXPECT_FALSE(shown("hole8"));
    EXPECT_THAT(waysOf(attributes), testing::Each(Vec2()));
    lay(0, 30505);
    tap("hole1/better_btn");
    EXPECT_EQ(sent<Shenqi::C_S_LoadGodEquip>("GodEquip", 607)->nBoxID, 2);
}

TEST_F(Artifacts, TheFirstRowOfASkillTellsWhetherItIsTheMainOne)
{
    constexpr int32_t breath = 941, guard = 12;
    for (const int32_t level : {1, 2}) {
        // Takes the main mark from the skill that the table has, so that the added one is the only
        // candidate.
        row(JsonDB::GodEquipBoxSkillDBDict, 100 + level)._type = 0;
        GodEquipBoxSkillDB& added = row(JsonDB::GodEquipBoxSkillDBDict, 110 + level);
        added._boxId = added._isSkill = 1;
        added._skillId = breath;
        added._skillLevel = level;
        // Only the row of level 1 is marked as main. The box has this skill at level 2, whose own
        // row says 0, so a page that looked at the current row would show no main skill.
        added._type = level == 1;
    }
    const auto page = openPage<TreasureBoxPanelData>("treasureboxpanel");
    const auto boxes = make<Shenqi::S_C_BoxPanel>();
    boxes->boxList.add(make<Shenqi::BoxStruct>());
    boxes->boxList[0]->nBoxID = 1;
    boxes->boxList[0]->nBoxLevel = 4;
    for (const auto& [id, level] : {std::pair(breath, 2), std::pair(guard, 1)}) {
        boxes->boxList[0]->skillList.add(make<Shenqi::SkillStruct>());
        boxes->boxList[0]->skillList.back()->nSkillID = id;
        boxes->boxList[0]->skillList.back()->nSkillLevel = level;
    }
    replyToWindow(30, 6, boxes);
    EXPECT_EQ(read("mainSkill/level_lbl"), "Lv.2");
    // The main skill stands apart, so the grid holds just the other one.
    EXPECT_EQ(shownRows<TreasureBoxSkillItemData>(page->skill_grid).size(), 1);
    tap("treasureboxskill/ground");
    EXPECT_THAT(read("nextSkillDesc_lbl"), testing::StartsWith("[Lv.2]"));
    tap("skillPanel/close_btn");
    tap("mainSkill/ground");
    EXPECT_THAT(read("curSkillDesc_lbl"), testing::Not(testing::HasSubstr("[Lv."))) << "no buff";
}

TEST_F(Artifacts, ADialogRaisesOnlyTheOneThatItShows)
{
    lay(0, sword);
    lay(1, staff);
    const auto page = openPage<GodSoldierPanelData>("godsoldierpanel");
    page->Init(sword);
    tap("sprite_btnA_spr");
    // The dialog was opened for the sword at position 0. A request names only a position, so
    // sending it now would raise the staff; the dialog must close instead.
    lay(0, staff);  // another artifact lies there now
    tap("mUpLevelPanel/up_btn");
    EXPECT_TRUE(sent().empty());
    EXPECT_FALSE(shown("mUpLevelPanel"));
}

TEST_F(Artifacts, ARaisedOneOfTheBagStaysChosen)
{
    lay(0, sword);
    lay(1, sword);
    // A third sword of a higher level tests the choice after the raise: a page that went by type
    // and level could land on this one or on the plain sword at 1.
    lay(2, 500002);
    const auto page = openPage<GodSoldierPanelData>("godsoldierpanel");
    page->Init(sword);
    EXPECT_EQ(read(page->label_level_lbl->node()), "一阶");
    lay(0, betterSword);
    tellNew(0, 2);
    EXPECT_EQ(read(page->label_level_lbl->node()), "二阶");
}

TEST_F(Artifacts, APlaceWithoutStrengthShowsNoOtherOnes)
{
    lay(swordPlace, sword);
    lay(swordPlace - 2, staff);
    const auto strengths = make<Shenqi::S_C_StrongData>();
    strengths->data.add(make<Shenqi::StrongStruct>());
    strengths->data[0]->nEquipPos = swordPlace;
    strengths->data[0]->nStrongLevel = 1;
    strengths->data[0]->nCE = 4711;
    replyToWindow(30, 3, strengths);
    const auto page = openPage<GodSoldierUpgradePanelData>("godsoldierupgradepanel");
    EXPECT_TRUE(shown("upgradePage_go/attributeline"));
    // Removes the entry itself, so the model has no strength for the staff's place, even if one
    // was told before the test began.
    ModelManager::Get<ArtifactSystemLogic>()->godSoldierStrongStructDic.remove(swordPlace - 2);
    shownRows<GodSoldierUpgradeItemData>(page->soldier_grid)[1]->Click();
    // The name must change while the lines, the button and the description vanish. If they stayed,
    // the sword's strength would seem to belong to the staff.
    frames();
    EXPECT_EQ(read(page->name_lbl->node()), "一阶听潮杖");
    EXPECT_FALSE(shown("upgradePage_go/attributeline"));
    EXPECT_FALSE(shown("upgrade_btn"));
    EXPECT_EQ(page->desc_lbl->text(), "");
}

TEST_F(Artifacts, EachKindHasHeadingsOfItsOwn)
{
    // These tips then read as their own names in angle brackets, so a label shows which tip it was
    // filled from.
    tips({"A_U_L_P_D_11261", "A_U_L_P_D_11262", "A_U_L_P_D_11263", "A_U_L_P_D_11264"});
    lay(0, sword);
    lay(1, mirror);
    openPage<GodSoldierPanelData>("godsoldierpanel");
    tap("sprite_btnA_spr");
    EXPECT_EQ(read("attributeTitle_lbl"), "<A_U_L_P_D_11261>");
    EXPECT_EQ(read("innateTitle_lbl"), "<A_U_L_P_D_11262>");
    // Both kinds use the same names for their labels, so the first dialog must be gone before the
    // second is read.
    UIManager::CloseAll();
    openPage<HolyDevicePanelData>("holydevicepanel");
    tap("sprite_btnA_spr");
    EXPECT_EQ(read("attributeTitle_lbl"), "<A_U_L_P_D_11263>");
    EXPECT_EQ(read("innateTitle_lbl"), "<A_U_L_P_D_11264>");
}

TEST_F(Artifacts, APreviewWithoutAttributesIsItsDescription)
{
    tips({"A_P_I_D_11269", "A_P_I_D_11270"});
    const auto preview = openPage<BuildArtifactPanelData>("buildartifactpanel")->Go_PreviewItem;
    // Without attributes the text is the bare description, with no heading before it. The mirror
    // below has some, so its text begins with one heading and puts another before the description.
    EXPECT_EQ(preview->GetEquipAttr(ClientState::TryGetItemDesp(sword)), itemRow(sword)->_desp);
    const Text words = preview->GetEquipAttr(ClientState::TryGetItemDesp(mirror));
    EXPECT_THAT(words, StartsWith("<A_P_I_D_11269>" + Global::GetTip("A_U_L_P_D_11265")));
    EXPECT_THAT(words, EndsWith("<A_P_I_D_11270>" + itemRow(mirror)->_desp));
}
