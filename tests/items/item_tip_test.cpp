/*
 * Drives the item tip as the game does, by messages, and reads the result back from its labels,
 * sprites and buttons. The ItemTip fixture gives the hero a set of exhibits and opens the window
 * hidden; a request then fills it from a held item or a bare type id. The tip takes in a change to
 * an item or table only with the next request or change message, so tests change the data first
 * and send afterwards. Replaced functions and heard messages show what the tip asks of other
 * systems. The last test covers the separate item popup.
 */
#include "core/model_manager.h"
#include "core/text/json.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/mat_tip_goto_item_data.h"
#include "items/tips/show_panel.h"
#include "messages/DragonGod.h"
#include "messages/GodPowerEquip.h"
#include "net/changed_item.h"
#include "protocol/records/item.h"
#include "protocol/records/slave.h"
#include "sandbox/items/tip_exhibits.h"
#include "sandbox/items/tip_samples.h"
#include "tables/GodPowerEquipStrengthenDB.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/shop_itemDB.h"
#include "tests/kit/screen.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

namespace {

namespace exhibit = sandbox::tipExhibits;
using InterMsg::InterItem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct ItemTip : Screen {
    ItemTip()
    {
        // Level 90 lies between the 60 and 100 that the equipment of these tests demands, so both
        // outcomes occur.
        hero().mLevel = 90;
        TipSamples::holdExhibits();
        view = show<MatItemTipData>("matitemtip");
        logic = view->GetLogic<LogicLibrary::MatItemTipLogic>();
        frames();
    }

    // Gives the hero's own object, not a copy. Changing it changes what the next request shows,
    // and tests that need a detached item clone it.
    Ref<InterItem> held(int32_t position) const { return hero().mItems.at(position); }
    static void request(const ValueMap& options)
    {
        MsgDispatch::SendMsg("MatItemTip_Show_Tip", options, true);
        // The frames let the tip finish its layout before a test reads it.
        frames(2);
    }
    void showHeld(int32_t position) const { request({{"interitem", held(position)}}); }
    static void showType(int32_t type) { request({{"typeid", type}}); }
    bool isOpen() const { return view->mObj->active(); }
    // Only announces a change. The caller must have altered mItems or the item before, since the
    // tip looks there when the message arrives.
    void tellChange(int32_t position, bool fromServer = true) const
    {
        MsgDispatch::SendMsg(Id::cNotifyItemChange,
                             ChangedItem{.position = position, .fromServer = fromServer}.toMap(),
                             true);
    }

    // Returns a label's text without the spaces that pad names, or "-" if the label isn't seen.
    static Text says(const Ref<Label>& label)
    {
        return label->node()->activeInTree() ? replaceAll(Label::strip(label->text()), " ", "")
                                             : "-";
    }
    // Collects the captions that can be seen, in tree order. Hidden rows are left out, so rows
    // kept from an earlier item don't count.
    static Lines captions(const Ref<Component>& list)
    {
        Lines lines;
        for (const Ref<Label>& label : list->node()->allBelow<Label>())
            if (label->node()->activeInTree() && !label->text().empty())
                lines.push_back(says(label));
        return lines;
    }

    Ref<MatItemTipData> view;
    Ref<LogicLibrary::MatItemTipLogic> logic;
};

TEST_F(ItemTip, OfAMaterialGrowsWithItsDescriptionAndCountsOnlyInTheBag)
{
    EXPECT_FALSE(isOpen());
    request({{"interitem", held(exhibit::Material)}, {"inbag", 1}, {"uipos", Vec3{30, 40}}});
    EXPECT_EQ(says(view->matName), "赤炎晶");
    EXPECT_EQ(says(view->matType), "类型:锻造材料");
    EXPECT_EQ(says(view->matNum), "12");
    EXPECT_EQ(view->node()->localPosition().y, 40);
    const int height = view->matBasicBG_go->component<Sprite>()->height();
    // The background grows with the description, 222 being the fixed rest, and the buttons move
    // down by the same amount. A description 100 high gives 322 and puts the buttons at 239 - 322
    // = -83.
    EXPECT_EQ(height, view->matDesp->height() + 222);
    EXPECT_EQ(view->matBTGrid->node()->localPosition().y, 239 - height);

    // The stars belong to the fashion panel's logic, not to the item, so a bare type can show them
    // too.
    ModelManager::Get<LogicLibrary::FashionSystemPanelLogic>()->fashionInfoStarsTable.set(7003, 3);
    showType(7003);
    EXPECT_EQ(says(view->matNum), "-");
    EXPECT_EQ(says(view->matType1), "时装:3星");
    EXPECT_TRUE(view->matModel_go->active());

    showHeld(exhibit::RefineStone);
    EXPECT_THAT(says(view->matDesp), HasSubstr("攻击+36(3级)\n暴击伤害+1.80%(极品5星)"));
    EXPECT_EQ(says(view->matType1), "-");
    EXPECT_FALSE(view->matModel_go->active());
}

// The first request has neither an item nor a type, the second an unknown type. Each logs one
// error and leaves both the shown text and mainTypeID as they were.
TEST_F(ItemTip, StaysAsItIsForARequestWithoutAKnownItem)
{
    showHeld(exhibit::Material);
    request({{"inbag", 1}});
    showType(424242);
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("必传其一"), HasSubstr("物品表无物品 424242")));
    EXPECT_EQ(says(view->matName), "赤炎晶");
    EXPECT_EQ(logic->mainTypeID, 7001);
}

TEST_F(ItemTip, TellsWhatTheHeroLacksInRed)
{
    row(JsonDB::itemdefDBDict, 30101)._need_param = 2;
    hero().mPlayerSystemLevelDic.set(300, 2);
    // 43ba27 marks a demand that is met and CB0A05 one that isn't. At level 90 the hero meets 60
    // but not 100; the 60 of 21303 is still red because the job doesn't fit. 30101 asks for the 2
    // set above, and 320001 is met by the system level 2 stored under 300.
    const std::pair<int32_t, const char*> cases[] = {
        {20101, "[43ba27]不限"},     {20303, "[43ba27]60级"},
        {21303, "[CB0A05]60级"},  // a sword for another job
        {20405, "[CB0A05]100级"},    {30101, "[CB0A05]2转"},
        {320001, "[43ba27]法阵2阶"},
    };
    for (const auto& [type, words] : cases) {
        showType(type);
        EXPECT_THAT(view->mainEquipLevel->text(), HasSubstr(words)) << type;
    }
}

TEST_F(ItemTip, ShowsEquipmentBesideTheWornPiece)
{
    request({{"interitem", held(exhibit::BetterWeapon)}, {"srcid", 777}});
    EXPECT_EQ(view->mainEquipTipObj->localPosition().x, 120);
    EXPECT_EQ(says(view->mainEquipName), "赤霄剑");
    EXPECT_EQ(says(view->remainTime), "剩余6天");
    EXPECT_EQ(says(view->mainEquipMultCom), "综合战力:5320");
    EXPECT_EQ(says(view->refineInfo), "生命+800\n暴击伤害+2.40%\n每10级物理攻击+4");
    EXPECT_EQ(view->mainEquipExcellentStar->allBelow<Sprite>().size(), 2);
    EXPECT_EQ(says(view->mainEquipPlugAttLabel), "生命240(稀有满级)\n尚未洗炼\n尚未洗炼");
    EXPECT_TRUE(view->mainGemTip->activeInTree());
    EXPECT_FALSE(view->mainDressTip->active());

    EXPECT_EQ(says(view->secEquipName), "青锋剑+13");
    // The sum counts the hero's own gems, not those of the player 777.
    EXPECT_EQ(says(view->secEquipMultCom), "综合战力:5010");
    EXPECT_EQ(says(view->secEquipSpecilaAttLabel), "物理攻击:45\n破甲:10\n装备基础属性2.50%");
    EXPECT_EQ(says(view->secEquipSpecilaQuaLabel), "通灵");
    EXPECT_EQ(says(view->secEquipBasicAttLabel), "物理攻击:150(+195)\n命中:20");
    // Five captions for two gems: empty sockets and the one that needs VIP keep their lines.
    EXPECT_THAT(captions(view->secGems->find("texts")->component<Grid>()),
                ElementsAre("红玛瑙:攻击+45暴击+1.5%", "绿松石:生命+600", "未镶嵌", "未镶嵌",
                            "钻石VIP开启"));
    EXPECT_TRUE(view->secDressTip->activeInTree());

    hero().mItems.at(exhibit::BetterWeapon)->mExcellentStar = 5;
    // Now the owner given by srcid has a job other than the hero's. The growth line of the shown
    // piece follows that owner and turns to magic attack, while the worn piece beside it still
    // speaks of the hero's physical attack.
    Global::mInterClient->miniGhostOrCreate(777)->mGhostJob = hero().mJob + 1;
    request({{"interitem", held(exhibit::BetterWeapon)}, {"srcid", 777}});
    EXPECT_THAT(says(view->refineInfo), HasSubstr("每10级法术攻击+4")) << "as its wearer has it";
    EXPECT_THAT(says(view->secEquipBasicAttLabel), HasSubstr("物理攻击"));
    EXPECT_EQ(view->mainEquipExcellentStar->allBelow<Sprite>().size(), 5);

    // The tip lists the stars, the spirit and the basic attributes. This piece has no excellent
    // attributes, whose section would stand between.
    const float basicTop = -20.f - float(view->secEquipSpecilaAttLabel->height() + 40);
    // Each section begins below the one before by the height of that one's label plus 40, and the
    // first at -20. A spirit label 60 high would put the basic attributes at -20 - 100 = -120.
    EXPECT_EQ(view->secCenterObjs[2]->localPosition().y, basicTop);
    EXPECT_EQ(view->secCenterObjs[4]->localPosition().y,
              basicTop - float(view->secEquipBasicAttLabel->height() + 40));
}

TEST_F(ItemTip, IsAsHighAsWhatItTells)
{
    // Reads the sprite anew at each call, so the height of the first tip has to be kept before the
    // second is shown.
    const auto height = [this] {
        return view->mainEquipTipObj->find("ground")->component<Sprite>()->height();
    };
    showHeld(exhibit::WornWeapon);
    const int tall = height();
    showHeld(exhibit::PetClaws);
    EXPECT_LT(height(), tall);
    EXPECT_LE(tall, 690);
}

TEST_F(ItemTip, APreviewOfAWornPieceIsNotWorn)
{
    showHeld(exhibit::WornWeapon);
    EXPECT_TRUE(view->mainDressTip->active());
    // After cloning only the type is changed. The mark for a worn piece must therefore not rest on
    // the position alone.
    const Ref<InterItem> preview = held(exhibit::WornWeapon)->Clone();
    preview->mTypeID = 20405;
    request({{"interitem", preview}});
    EXPECT_FALSE(view->mainDressTip->active());
}

TEST_F(ItemTip, ComparesOnlyWithAnotherPieceOfTheSamePlace)
{
    // These have to be held before the cases are built, because the last row calls held(5).
    hold(9001, 150001, 1);
    hold(5, 140001, 1);
    hero().mTalismanLevel = 2;
    const auto claws = held(exhibit::PetClaws);
    // A comparison is shown by default and showsec can only suppress it: with true, 30405 still
    // stands alone. The worn piece isn't compared with itself, and pet equipment needs
    // currentPetID to tell whose piece to take.
    const std::pair<ValueMap, const char*> cases[] = {
        {{{"typeid", 20405}}, "青锋剑+13"},
        {{{"typeid", 20405}, {"showsec", false}}, "-"},
        {{{"typeid", 30405}, {"showsec", true}}, "-"},
        {{{"interitem", held(exhibit::WornWeapon)}}, "-"},
        {{{"typeid", 320001}}, "-"},
        {{{"interitem", claws}}, "-"},
        {{{"interitem", claws}, {"currentPetID", 1}}, "寒铁利爪"},
        {{{"interitem", claws}, {"currentPetID", 99}}, "-"},  // an unknown pet wears nothing
        {{{"interitem", held(5)}}, "如意护符"},
    };
    for (const auto& one : cases) {
        request(one.first);
        // The row number is the distance from the start of the array, which works because the loop
        // takes its elements by reference.
        EXPECT_EQ(says(view->secEquipName), one.second) << "row " << &one - cases;
        // Alone the tip stands at -62; with a second one beside it, it moves to 120.
        EXPECT_EQ(view->mainEquipTipObj->localPosition().x, one.second[0] == '-' ? -62 : 120);
    }
}

TEST_F(ItemTip, NamesTheKindOfEachItem)
{
    // Runs over the whole table, so an added item without a kind fails here by name.
    for (const auto& item : JsonDB::itemdefDBDict)
        EXPECT_NE(item.value->_type_desp, "") << item.value->_name;
}

TEST_F(ItemTip, ColoursItsStarsByTensOfStrength)
{
    const Map<Text, char> letters{{"img_heisexx1", '.'},
                                  {"img_hsexx", 'y'},
                                  {"img_lansexx", 'b'},
                                  {"img_zisexx", 'p'},
                                  {"img_hongsexx", 'r'}};
    // Ten stars stand for ten levels of one colour, and the next ten levels recolour them from the
    // front. 13 has filled the yellow row and turned three stars blue; 39 is nine red ones and a
    // last purple one. A full ten keeps its colour, and 123 is beyond the colours, so the stars
    // stay grey as for 0.
    const std::pair<int32_t, const char*> cases[] = {
        {0, ".........."},  {7, "yyyyyyy..."},  {10, "yyyyyyyyyy"},  {13, "bbbyyyyyyy"},
        {39, "rrrrrrrrrp"}, {40, "rrrrrrrrrr"}, {123, ".........."},
    };
    for (const auto& [strength, colors] : cases) {
        held(exhibit::WornWeapon)->mUpgradeCount = strength;
        showHeld(exhibit::WornWeapon);
        Text row;
        for (const Ref<Sprite>& star : view->mainEquipStar)
            row += letters.at(star->spriteName());
        EXPECT_EQ(row, colors) << strength;
    }
}

TEST_F(ItemTip, KnowsTheSectionsOfEachKindOfEquipment)
{
    showHeld(exhibit::PetClaws);
    EXPECT_EQ(says(view->mainEquipName), "寒铁利爪+2");
    EXPECT_EQ(says(view->mainEquipSpecilaAttLabel), "物理攻击:104\n命中:16");
    EXPECT_EQ(says(view->mainEquipBasicAttLabel), "生命:450\n暴击率:0.80%");
    EXPECT_EQ(says(view->mainEquipMultCom), "");
    // A bare type has no attributes yet, so a hint stands in their place.
    showType(150001);
    EXPECT_EQ(says(view->mainEquipBasicAttLabel), "吞噬升级时领悟，最多3条");

    showHeld(exhibit::SpiritWeapon);
    EXPECT_EQ(says(view->mainEquipName), "【传说】赤阳剑灵+3");
    EXPECT_EQ(says(view->mainEquipBasicAttLabel), "物理攻击:100（精炼+45）\n命中:20（精炼+9）");
    EXPECT_EQ(says(view->mainEquipPlugAttLabel), "提升所穿武器的基础属性15%");
    EXPECT_EQ(says(view->mainEquipBasicCom), "基础战力:1100");
    // 15% of the worn sword's attack of 150 count as 22.
    EXPECT_EQ(says(view->mainEquipMultCom), "综合战力:1815");

    showType(220000);
    EXPECT_THAT(says(view->mainEquipBasicAttLabel), HasSubstr("经验提升50%"));
    EXPECT_EQ(says(view->mainEquipBasicAttTitle), "");

    // Without an item there are no rolled attributes to list. The title says that they come at
    // random, and the type's fixed ones are still told.
    showType(30405);
    EXPECT_EQ(read("mainExcellent/0_Title"), "卓越属性（随机生成）");
    EXPECT_THAT(says(view->refineInfo), HasSubstr("生命+1200\n伤害加成+1.50%"));
}

TEST_F(ItemTip, CountsThePiecesOfASuit)
{
    showHeld(exhibit::WornArray);
    EXPECT_EQ(says(view->mSuitNumLab), "4阶仙品套装(2/6)");
    // Pieces count together only within the same grade. With its flag raised, the piece leaves the
    // other one behind and counts 1 of 6 instead of 2.
    held(exhibit::WornArray)->mSuitFlag = 2;
    showHeld(exhibit::WornArray);
    EXPECT_EQ(says(view->mSuitNumLab), "4阶神品套装(1/6)");
    EXPECT_THAT(captions(view->mSuitAttrTB),
                ElementsAre("【2件】", "生命+1600", "【4件】", "物理攻击+120\n防御+80", "【6件】",
                            "伤害加成+2.00%"));

    // The staff and the piece of phase 2 count, the one of phase 0 doesn't, hence 2 of 8 with only
    // the first two names coloured.
    defineItem(400002)._phase = 2;
    defineItem(400003)._phase = 0;
    hold(18002, 400002, 1);
    hold(18003, 400003, 1);
    for (const int32_t position : {18002, 18003})
        held(position)->DB = JsonDB::Get_itemdefDB(held(position)->mTypeID);
    showHeld(exhibit::WornGodStaff);
    EXPECT_EQ(says(view->mSuitNumLab), "-");
    EXPECT_THAT(
        view->mainGodPowerSuitPart_lbl->text(),
        HasSubstr("(2/8)[-]\n[B87C50FF][43ba27]神杖    [-][43ba27]神铠    [-]神冠    神戒\n"));
    EXPECT_EQ(captions(view->mainGodPowerSuitAttr_grid).back(), "雷霆装备基础属性+5%");
    // As a bare type the same staff counts 0, although the hero still wears the pieces.
    showType(400001);
    EXPECT_THAT(says(view->mainGodPowerSuitPart_lbl), HasSubstr("(0/8)"));
}

TEST_F(ItemTip, AddsTheStrengthOfAGodPowersPart)
{
    itemdefDB& staff = row(JsonDB::itemdefDBDict, 400001);
    staff._sub_type = 6701;  // of the tenth god power, whose positions begin at 18181
    held(exhibit::WornGodStaff)->mPosition = 18181;
    // This row is the strength of level 4 at position 18181. Its second attribute adds 0 and must
    // not appear as an empty bonus.
    row(JsonDB::GodPowerEquipStrengthenDBDict, 100401)._fixAttr = {{2, 33}, {5, 0}};
    // Without this row the suit can't be looked up. That has to cost only the suit's section and
    // an error, not the attributes above it.
    logic->godPowerEquipSuitDBDic.remove("10_1_0");
    const auto told = make<GodPowerEquip::S_C_EnterGameSendData>();
    told->Strengthenlist.add(make<GodPowerEquip::StrengthenNode>());
    told->Strengthenlist[0]->nPos = 18181;
    told->Strengthenlist[0]->nLevel = 4;
    replyToWindow(1010, 1, told);

    showHeld(exhibit::WornGodStaff);
    EXPECT_THAT(says(view->mainEquipBasicAttLabel), HasSubstr("物理攻击:420(+33)\n命中:60"));
    EXPECT_THAT(says(view->mainEquipBasicAttLabel), testing::Not(HasSubstr("(+0)")));
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("找不到对应的套装表数据：10_1_0")));
    EXPECT_FALSE(view->mainGodPowerSuitAttr_go->active());
}

TEST_F(ItemTip, KeepsNothingOfTheItemBefore)
{
    // Changing from item to item isn't closing, so this message must not be heard until the end of
    // the test.
    const ValueList closings = hear("AuctionBuyLogic_CloseItemMsgPanel");
    showHeld(exhibit::WornWeapon);
    showType(20202);
    EXPECT_EQ(says(view->mainEquipName), "青锋剑");
    EXPECT_EQ(says(view->mainEquipMultCom), "");
    EXPECT_EQ(view->mainEquipStar[0]->spriteName(), "img_heisexx1");

    showHeld(exhibit::WornGodStaff);
    request({{"typeid", 125001}, {"level", 1}, {"curexp", 80}, {"maxexp", 200}});
    EXPECT_FALSE(view->mainGodPowerSuitAttr_go->active());
    EXPECT_EQ(says(view->mainEquipMultCom), "经验:80/200");
    EXPECT_EQ(says(view->mainGodNextLvAttrLab), "攻击:90\n命中:25");
    // A maxexp of 0 means that there is no further level: the tip says so instead of showing a
    // fraction, and the preview of the next level goes away.
    request({{"typeid", 125001}, {"level", 3}, {"maxexp", 0}});
    EXPECT_EQ(says(view->mainEquipMultCom), "经验:已满级");
    EXPECT_EQ(says(view->mainGodCurLvAttrLab), "攻击:150\n命中:45\n暴击率:1.00%");
    EXPECT_EQ(says(view->mainGodNextLvAttrLab), "-");

    showType(250001);
    EXPECT_FALSE(view->mainEquipTipObj->active());
    EXPECT_EQ(view->DragonGod_Bg->spriteName(), "chengse");
    EXPECT_EQ(says(view->DragonGod_OtherAttr), "伤害加成：+1.50%\n破甲：+40");
    EXPECT_TRUE(closings.empty());
}

TEST_F(ItemTip, ClosesAfterAButtonButTheOneForTheSources)
{
    Lines pressed;
    const auto press = [&](const char* what) {
        return [&pressed, what] { pressed.push_back(what); };
    };
    const List<Ref<ButtonParam>> buttons{
        tipButton("Use_tip", press("use")), tipButton("p_10171", press("remove")),
        tipButton("R_acquire", [] { MsgDispatch::SendMsg("MatItemTip_Show_Goto", {}, true); })};
    request({{"typeid", 7001}, {"buttons", buttons}});
    // A material can't be taken off.
    EXPECT_THAT(captions(view->matBTGrid), ElementsAre("使用", "获取"));
    EXPECT_FALSE(view->matTipObj->active());
    // A refresh brings no buttons of its own. Those of the request before must survive it, or the
    // tap below would find nothing.
    request({{"typeid", 7001}, {"isRefresh", true}});
    tap("获取");
    // The button for the sources swaps the button list for the list of sources and leaves the tip
    // open, unlike the other buttons.
    EXPECT_THAT(captions(view->matBTGrid), IsEmpty());
    EXPECT_THAT(captions(view->matGTGrid), ElementsAre("商城", "副本", "首领", "兑换"));

    request({{"typeid", 20101}, {"buttons", buttons}, {"closeBlackBg", 1}});
    EXPECT_FALSE(view->mBlackBg->active());
    tap("卸下");
    EXPECT_THAT(pressed, ElementsAre("remove"));
    EXPECT_FALSE(isOpen());

    defineItem(125099)._sub_type = 2599;  // the food of god-hoods is a material, whatever its id
    request({{"typeid", 125099}, {"buttons", buttons}});
    tap("使用");
    EXPECT_EQ(pressed.back(), "use");

    // An empty list of buttons keeps the sources from opening by themselves just as a filled one
    // does, and closeGoto does so without a list.
    for (const ValueMap& bare :
         {ValueMap{{"buttons", List<Ref<ButtonParam>>()}}, {{"closeGoto", 1}}}) {
        bare.set("typeid", 7001);
        request(bare);
        EXPECT_FALSE(view->matTipObj->active());
    }
}

TEST_F(ItemTip, LeadsToTheSourcesThatTheHeroHasReached)
{
    empty(JsonDB::checkpoints_copyDBDict);
    for (const int32_t chapter : {1, 2}) {
        auto& section = row(JsonDB::checkpoints_copyDBDict, chapter * 1000 + 1);
        section._chapter = chapter;
        section._chapter_name = "第" + std::to_string(chapter) + "章";
    }
    // The limit becomes the last part of the offer: 1170_1 from the source and 7 from here make
    // 1170_1_7.
    row(JsonDB::shop_itemDBDict, 101)._maxbuycount = 7;
    // Bars separate the sources. In 1227;1170_1#4 the first number is the panel, the part after
    // the semicolon is the offer, and the part after the hash is passed on to the panel. Only the
    // shop and chapter 1 are listed: the hero hasn't reached chapter 2, and what can't be read
    // gives one error without spoiling the rest.
    row(JsonDB::itemdefDBDict, 7001)._button_name =
        "0|1227;1170_1#4|55555|1300#1001|1300#2001|1300";
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    const ValueList offers = hear(LocalMsgType::BUYSELLITEM);

    showType(7001);
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("7001物品来源字段格式错误")));
    EXPECT_THAT(captions(view->matGTGrid), ElementsAre("商城", "第1章"));
    EXPECT_EQ(view->matGTBg->height(), 2 * 48 + 85);
    tap("商城");
    EXPECT_EQ(opened->arguments[0], Value(1227));
    EXPECT_EQ(opened->arguments[1], Value("4"));
    // Taking the offers also empties the list, which the check at the end relies on.
    EXPECT_THAT(taken<Text>(offers), ElementsAre("1170_1_7"));
    EXPECT_FALSE(isOpen());

    showType(7002);
    tap("首领");  // this row has just led to a shop's offer
    EXPECT_EQ(opened->made.size(), 2);
    EXPECT_TRUE(offers.empty());
}

TEST_F(ItemTip, FollowsTheHerosOwnItemOnly)
{
    request({{"interitem", held(exhibit::Material)}, {"inbag", 1}});
    held(exhibit::Material)->mZipNum = 5;
    // A change that doesn't come from the server is ignored, so the old count stays until the
    // second message.
    tellChange(exhibit::Material, false);
    EXPECT_EQ(says(view->matNum), "12");
    tellChange(exhibit::Material);
    EXPECT_EQ(says(view->matNum), "5");
    held(exhibit::Material)->mTypeID = 1170;  // after sorting the bag another item lies there
    tellChange(exhibit::Material);
    EXPECT_FALSE(isOpen());

    request({{"interitem", held(exhibit::Box)->Clone()}});  // a copy, as a link in the chat has it
    hero().mItems.remove(exhibit::Box);
    tellChange(exhibit::Box);
    EXPECT_TRUE(isOpen());

    showHeld(exhibit::BetterWeapon);
    // Losing the worn piece removes only the comparison; losing the shown piece closes the tip.
    hero().mItems.remove(exhibit::WornWeapon);
    tellChange(exhibit::WornWeapon);
    EXPECT_EQ(says(view->secEquipName), "-");
    EXPECT_TRUE(isOpen());
    hero().mItems.remove(exhibit::BetterWeapon);
    tellChange(exhibit::BetterWeapon);
    EXPECT_FALSE(isOpen());
}

TEST_F(ItemTip, ShowsAGuideItsButtonForWearing)
{
    replace("LogicLibrary.GuideManagerLogic", "CheckIsGuideInPanel", true);
    const Ref<Calls> targets = replace("LogicLibrary.GuideManagerLogic", "AddGuideAllBtnDic");
    const Ref<Calls> steps = replace("LogicLibrary.GuideManagerLogic", "DoNextGuideStep");
    showType(20101);
    EXPECT_TRUE(steps->made.empty());
    request(
        {{"typeid", 20101},
         {"buttons", List<Ref<ButtonParam>>{tipButton("p_10187", {}), tipButton("p_10167", {})}}});
    // Stops here if no step was made, since the checks below read the arguments of a call.
    ASSERT_EQ(steps->made.size(), 1);
    EXPECT_EQ(targets->arguments[1], Value(113902));
    EXPECT_EQ(targets->arguments[2].to<Ref<Node>>()->name(), "0_穿戴");
}

TEST_F(ItemTip, OfARefineStoneTellsOfItsOwnAttributesAlone)
{
    const auto offered = held(exhibit::RefineStone)->Clone();
    offered->mRefineIds = {2};
    client->mConsignEquipInfoMsgTb.set(88, offered);
    // This id stays set for the rest of the test. The offered stone takes its attributes from the
    // auction's entry, but the hero's own stone, shown next, must not pick them up.
    client->mShowAuctionMsgConsingId = 88;
    request({{"interitem", offered}});
    EXPECT_THAT(says(view->matDesp), HasSubstr("炼化属性\n暴击伤害"));
    showHeld(exhibit::RefineStone);
    EXPECT_THAT(says(view->matDesp), HasSubstr("炼化属性\n攻击"));
    const auto linked = held(exhibit::RefineStone)->Clone();
    linked->mRefineIds = {};
    // A stone without refine ids gets no heading either, rather than one with nothing under it.
    request({{"interitem", linked}});
    EXPECT_THAT(says(view->matDesp), Not(HasSubstr("炼化属性\n")));
}

TEST_F(ItemTip, ClosesWithTheSession)
{
    showType(7001);
    EXPECT_TRUE(isOpen());
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    EXPECT_FALSE(isOpen());
}

TEST_F(ItemTip, AsksBeforeItDecomposesABetterDragonBall)
{
    const auto gods = ModelManager::Get<LogicLibrary::DragonGodPanelLogic>();
    // The request to wear a ball carries the dragon god selected in this panel along with the
    // ball's position in the bag.
    gods->GetBallPanelCurSelectDragonGodData = make<DragonGod::DragonGodData>();
    gods->GetBallPanelCurSelectDragonGodData->nDragonGodId = 3;
    showHeld(exhibit::DragonBall);
    tap("DragonGod_BtnGrid/装备");
    const auto dressed = sent<DragonGod::C_S_DressDragonGodBall>("DragonGod", 103);
    EXPECT_EQ(std::pair(dressed->nDragonGodId, dressed->nBallPos), std::pair(3, 24000));

    const auto worn = held(exhibit::DragonBall)->Clone();
    worn->mPosition = 23018;
    // The worn ball is entered both among the worn ones and among the hero's items. As it equals
    // the ball in the bag, decomposing that one needs no question.
    client->DragonGodDressBagItemDic.set(23018, worn);
    hero().mItems.set(23018, worn);
    showHeld(exhibit::DragonBall);
    tap("分解");
    EXPECT_EQ(sent<DragonGod::S_C_DecomposeBall>("DragonGod", 107)->nPos[0], 24000);

    request({{"interitem", worn}});
    tap("卸下");
    EXPECT_EQ(sent<DragonGod::C_S_UnDressDragonBall>("DragonGod", 104)->nDressPos, 23018);

    worn->DB = JsonDB::Get_itemdefDB(20101);  // now the worn ball is of a lower phase
    const ValueList questions = hear(LocalMsgType::PUBCONFIRMWINDOWS);
    showHeld(exhibit::DragonBall);
    tap("分解");
    frames();
    // Nothing may be sent before the answer. RCallBack is the consent, and only it sends the
    // request.
    EXPECT_THAT(sent(), IsEmpty());
    ASSERT_EQ(questions.size(), 1);
    questions[0].to<Ref<TipParam>>()->RCallBack();
    frames();
    EXPECT_EQ(requests("DragonGod", 107).size(), 1);

    const auto other = held(exhibit::DragonBall)->Clone();
    other->mUpgradeCount += 1;
    // The question remembers the ball it was asked for. Its answer comes to nothing once another
    // object lies at that position, even one of the same type.
    hero().mItems.set(exhibit::DragonBall, other);
    questions[0].to<Ref<TipParam>>()->RCallBack();
    frames();
    EXPECT_THAT(sent(), IsEmpty()) << "another ball lies there by now";
}

TEST_F(ItemTip, AnswersScripts)
{
    // The second number is taken in thousandths of the first: 1500 * 0.333 = 499.5, cut to 499. A
    // base of 0 gives no value at all.
    EXPECT_EQ(logic->GetEquipValue("生命", 1500, 333).at("value").to<float>(), 499);
    EXPECT_FALSE(logic->GetEquipValue("生命", 0, 333));
    for (const auto& [score, letter] :
         {std::pair(1799, "C"), {1800, "B"}, {3399, "SS"}, {3400, "SSS"}})
        EXPECT_EQ(logic->ScoreToLevel(score), letter);

    itemdefDB& godHood = row(JsonDB::itemdefDBDict, 125001);
    godHood._use = "150|250|30";
    godHood._desp = "现为{0}%，下级{1}%，永久";
    // Has to come before the loop, which uses the mainItemDef that this request sets.
    showType(125001);
    // The entries of _use belong to levels 1 to 3. Level 1 tells 150 as 1.5 and the next entry,
    // 250, as 2.5, while 30 is told as it is. The last level has no next one, so that clause is
    // dropped, and a level beyond the list gives an empty text.
    for (const auto& [level, text] :
         {std::pair(1, "现为1.5%，下级2.5%，永久"), {3, "现为30%，永久"}, {4, ""}}) {
        logic->SetIterDesp(view->matDesp, logic->mainItemDef, level);
        EXPECT_EQ(Label::strip(view->matDesp->text()), text);
    }
}

TEST_F(ItemTip, EstimatesThePowerThatAStarPieceAdds)
{
    BQJsonUtil::otherJson.set("combat_formula", {{"1", parseJson(R"({"ratio": "2.5"})")},
                                                 {"2", parseJson(R"({"ratio": "0.5"})")}});
    itemdefDB &star = defineItem(20901), &worn = defineItem(20902);
    std::tie(star._power, star._vitality, star._defence) = std::tuple(1500, 100, 900);
    std::tie(worn._power, worn._vitality) = std::tuple(333, 4010);
    // The star piece raises the worn one's attributes by thousandths, and each gain is weighted
    // and cut by itself. Power gives 333 * 1.5 = 499, times 2.5 = 1247; vitality gives 4010 * 0.1
    // = 401, times 0.5 = 200. The worn piece has no defence, so the 900 adds nothing. Cutting only
    // the sum would give 1448.
    EXPECT_EQ(logic->GetStarEquipPower(ClientState::TryGetItemDesp(20901),
                                       ClientState::TryGetItemDesp(20902)),
              1247 + 200);
}

TEST_F(ItemTip, GoesWithAllWindowsAndOneThatIsOpenedNextStays)
{
    showHeld(exhibit::Material);
    UIManager::CloseAll();
    EXPECT_FALSE(isOpen());
    // Opened right after closing, the tip must not fall to anything that the closing left for
    // later frames.
    showHeld(exhibit::Material);
    EXPECT_TRUE(isOpen());
}

TEST_F(ItemTip, OfAPetIsACardThatCanBeClosed)
{
    showHeld(exhibit::Material);
    // The pet takes precedence over the type id in the same request, and the material shown before
    // has to vanish.
    request({{"typeid", 7001}, {"slave", make<InterMsg::InterSlave>()}});
    EXPECT_EQ(says(view->matName), "-");
    tap("petCard_go/close_btn");
    EXPECT_FALSE(isOpen());
}

struct ItemPopup : Screen {};

TEST_F(ItemPopup, AsksTenTimesForAnUnknownItemThenGlowsPlainly)
{
    const auto popup = show<ShowPanel>("showpanel");
    const Ref<Calls> asked = replace("ClientRequests", "GetItemDesp");
    popup->SetEffect("无名");
    // Five requests in 2.2 seconds fit one at once and then one each half second. After ten the
    // popup gives up, and until then the glow stays hidden.
    pass(2.2);
    EXPECT_EQ(asked->made.size(), 5);
    pass(10);
    EXPECT_EQ(asked->made.size(), 10);
    EXPECT_FALSE(popup->EffectSP->node()->active());

    popup->SetEffect("无名");
    // Notes each new sprite name as it appears. The glow starts with the bare 4, which isn't part
    // of the cycle from 4_0 to 4_3. If the sprite stops changing, the loop ends and the shorter
    // list fails the check.
    Lines sprites{popup->EffectSP->spriteName()};
    while (sprites.size() < 6 &&
           until([&] { return popup->EffectSP->spriteName() != sprites.back(); }))
        sprites.push_back(popup->EffectSP->spriteName());
    EXPECT_THAT(sprites, ElementsAre("4", "4_1", "4_2", "4_3", "4_0", "4_1"));

    // The first tap only sets isClosePanel and the popup lives on. The second destroys it, which
    // turns the reference false, and resets mShowXunzhang.
    tap("Close");
    EXPECT_TRUE(popup->isClosePanel);
    DisplayMap::mShowXunzhang = true;
    tap("Close");
    EXPECT_FALSE(popup);
    EXPECT_FALSE(DisplayMap::mShowXunzhang);
}

}
