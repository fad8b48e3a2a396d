/*
 * Checks the role page and what is reached from it: renaming, the attribute page with its script
 * entry, and the card that shows another player. The page is kept up to date by server replies,
 * local messages and the hero's own fields, and the tests change one of these and read the label.
 * Each test starts with the page open and the requests of its opening thrown away. The card takes
 * its values from the object handed to it and must not follow the hero.
 */
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "growth/role/attribute_data.h"
#include "growth/role/pub_player_show_data.h"
#include "growth/role/pub_player_show_param.h"
#include "growth/role/role_msg_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/actors/character_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

struct RolePage : Playing {
    static constexpr int32_t rolePage = 1034;

    RolePage() : Playing(Beginner)
    {
        // Without rows no guide can begin and get in the way of the taps.
        empty(JsonDB::guide_configDBDict);
        DisplayMap::mServerCrossId = 12;
        SystemOpenUtil::OpenPanel(rolePage);
        pass(0.5);
        requests();
    }
};

TEST_F(RolePage, FollowsNameLevelAndFlowers)
{
    // The id isn't the hero's, so his label must stay as it was although the message is well
    // formed.
    reply(Id::S_C_ChangeName, uint32_t(4711), Text("甲"), Text("乙"));
    EXPECT_EQ(read("rolemsgpanel/nameLabel"), hero().mName);
    reply(Id::S_C_ChangeName, hero().mID, hero().mName, Text("【一区】顾长风"));
    EXPECT_THAT(read("rolemsgpanel/nameLabel"), testing::HasSubstr("顾长风"));
    EXPECT_EQ(read("rolemsgpanel/expLabel"), "0/100");
    reachLevel(33);
    EXPECT_THAT(read("rolemsgpanel/levelLabel"), testing::HasSubstr("33"));
    MsgDispatch::SendMsg("FlowerSystemLogic_UPDATE_FLOWER_VALUE", 88, true);
    EXPECT_EQ(read("flowerValue_lbl"), "88");
}

TEST_F(RolePage, NamesTheGuildThatHeHasJoinedMeanwhile)
{
    reachLevel(33);
    tap("guild/go_btn");
    pass(0.5);
    // Set while the guild's window is in front and without any message, so the page must read the
    // name again when he returns.
    world::self()->mGuildName = "青云门";
    tap("closeBtnSprite");
    pass(0.5);
    EXPECT_EQ(read("guildLabel"), "青云门");
}

TEST_F(RolePage, UsesARenameCardOrOffersOne)
{
    constexpr int32_t renameCard = 1013, mountPill = 8261;
    // Another item in the bag must not pass for a card, so the shop's offer still has to come.
    give(mountPill, 1);
    tap("改名");
    pass(0.3);
    EXPECT_TRUE(shown("buysellpanel/改名卡"));
    UIManager::Close("buysellpanel");
    give(renameCard, 1);
    // Drops what was sent so far, so that the count below is of this tap alone.
    requests();
    tap("改名");
    EXPECT_EQ(requests(Id::cReqBagUseItem).size(), 1);
}

TEST_F(RolePage, TheNewNameIsAskedForOnceAndIsNoLongerThanItMayBe)
{
    MsgDispatch::SendMsg(LocalMsgType::CHANGE_NAME, world::self(), true);
    pass(0.5);
    EXPECT_THAT(read("renamepanel/mInput"), testing::HasSubstr(hero().mName));

    silenceServer();
    allowError("emptyCharName");
    // Nothing has been typed. That is refused with the allowed error, and the window stays for
    // another try.
    tap("renamepanel/确定");
    EXPECT_TRUE(shown("renamepanel"));
    EXPECT_THAT(sent(), testing::IsEmpty());

    type("renamepanel/mInput", "一二三四五abc");
    tap("renamepanel/确定");
    EXPECT_FALSE(shown("renamepanel"));
    // Eight characters were typed and seven are sent: a name that is too long is cut, not refused.
    EXPECT_THAT(sent(), testing::ElementsAre("change_name 100 一二三四五ab"));
}

TEST_F(RolePage, HasACardThatShowsSomebodyElseAsHeWas)
{
    const auto other = make<InterMsg::InterGhost>();
    other->mVipLevel = 7;
    other->mAllce = 4321;
    const Ref<Node> page = Node::create("page", root);
    const auto look = make<PubPlayerShowParam>();
    look->parent = page;
    look->ig = other;
    const auto card = Global::uiMsgReceive->ShowPubPlayerShowBlueprint(look);
    // A second call for the same parent returns the card that is there. A new one would lie over
    // it, which the count of power widgets would show.
    EXPECT_EQ(Global::uiMsgReceive->ShowPubPlayerShowBlueprint(look), card);
    frames();
    EXPECT_EQ(page->allBelow<PubPowerData>().size(), 1);
    // The hero's own attributes arrive while the card is open. Its power must stay 4321 and not
    // turn into his.
    part<sandbox::CharacterServer>().tellAttributes(session());
    frames();
    EXPECT_EQ(card->vip_lbl->text(), "VIP7");
    EXPECT_EQ(page->below<PubPowerData>()->powerLabel->text(), "4321");
}

TEST_F(RolePage, TheHelpOfTheAttributesHasATitleOfItsOwn)
{
    openPanel("attributepanel");
    frames();
    tap("attributepanel/help_btn");
    EXPECT_EQ(read("pubhelp/mTitle"), "属性说明");
}

TEST_F(RolePage, TellsOfTheWorldLevelFromItsLevelOn)
{
    system_openDB& bonus = row(JsonDB::system_openDBDict, 1166);
    // Only the level column counts for the hint, so it appears at 33 even though the function
    // itself opens by other means.
    bonus._t_type = 2;  // the function doesn't open by its level
    bonus._t_level_active = 33;
    reachLevel(32);
    EXPECT_FALSE(shown("expAddSpr"));
    reachLevel(33);
    EXPECT_TRUE(shown("expAddSpr"));
    // Neither a version far ahead nor the server's 0 for this function may take the hint away
    // again.
    bonus._version = 99;
    client->serverSystemOpenDic.set(1166, 0);
    reachLevel(34);
    EXPECT_TRUE(shown("expAddSpr"));
}

TEST_F(RolePage, AScriptListsTheAttributesOfAnotherPlayer)
{
    const auto page = open<AttributeData>("attributepanel");
    const auto other = make<InterMsg::InterGhost>();
    other->denfence = 4711;
    // Scripts find the class and its method by these strings, so renaming either in C++ breaks
    // them without an error from the compiler.
    const Ref<Object> helper =
        Registry::create("AttributeSpace.AttributeHelper", std::vector<Value>{page});
    Registry::call(*helper, "UpdateOtherAttribute", std::vector<Value>{other});
    EXPECT_TRUE(shown("attributepanel/4711"));
}

}
