/*
 * Shows single widgets with invented values. Templates that can stand alone are opened directly,
 * while parts of other panels are copied by blueprint() and placed on a sheet of paper. Samples
 * that need a player call play(), which creates a client and teaches it the items. Descriptions
 * and held items must come after that, since they go into what play() sets up.
 */
#include "sandbox/samples/widgets.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "social/mail/email_controller_data.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/buttons/sdt_button_data.h"
#include "ui/buttons/sdt_drag_obj_data.h"
#include "ui/keypad/select_number_panel.h"
#include "ui/rows/attribute_rows.h"
#include "ui/rows/price_row.h"
#include "ui/rows/pub_percentage.h"
#include "ui/rows/pub_power.h"
#include "ui/rows/reward_item.h"
#include "ui/widgets/drop_down_menu.h"
#include "ui/widgets/make_number.h"
#include "ui/widgets/one_key_result.h"
#include "ui/widgets/slider_shower.h"

namespace {

// Copies a template that is a part of other panels. The copy gets no Panel of its own, and loses
// the component `Without`.
template<class Without = Panel>
Ref<Node> blueprint(const Text& name)
{
    // Made at the first call and shared by the copies of all samples.
    static const Ref<Node> shelf = Node::createTemplate("samples");
    const Ref<Node> copy = instantiate(builtin<Node>(name), shelf);
    // Removed at once and not at the end of the frame, so that whoever takes the copy never meets
    // these components. With the default `Without`, the second call looks for a Panel that is
    // already gone.
    destroyNow(copy->component<Panel>());
    destroyNow(copy->component<Without>());
    return copy;
}

// Opens an empty sheet of paper, on which samples put widgets that are no panels.
Ref<Node> openSheet(int width, int height)
{
    const Ref<Node> sheet = Sample::openPanel("sheet");
    // A size of 0 by 0 gives the paper no area, for widgets that are shown without it.
    sheet->below<Sprite>()->setSize(width, height);
    return sheet;
}

// The place is relative to the sheet, so it is set once the widget hangs there.
template<class View>
Ref<View> put(const Text& name, const Ref<Node>& sheet, Vec3 place)
{
    const auto view = Global::AddWidget<View>(sheet, blueprint(name));
    view->node()->setLocalPosition(place);
    return view;
}

// Adds a player who knows all items. He is there as long as the panel is open.
void play(const Ref<Node>& panel)
{
    Sample::learnItems();
    // Each call sets a new client with nothing held, so hold() must follow play().
    Global::mInterClient = Node::create("player", panel)->add<InterClient>();
}

// Writes straight into the character, without a message. A second item at the same position
// replaces the first.
void hold(int32_t position, int32_t type, int32_t count)
{
    const auto item = make<InterMsg::InterItem>();
    item->mTypeID = type;
    item->mZipNum = count;
    Global::mInterClient->mMainCharacter->mItems.set(position, item);
}

// Describes a gem. The menu finds gems by ids that belong to spirit equipment in the local world.
void describeGem(int32_t type, const Text& name, int32_t icon)
{
    const auto row = make<itemdefDB>();
    row->_item_id = type;
    row->_name = name;
    row->_icon_id = icon;
    row->_quality = 2;
    // Overwrites the row that learnItems() has set for this id. Calling play() afterwards would
    // bring the old row back.
    ClientState::mItemDesp2.set(type, make<InterMsg::InterItemDef>(type, row));
}

}

// Opens no template itself: the message makes the client bring up its keypad.
void WidgetSamples::numkeyboard()
{
    MsgDispatch::SendMsg(LocalMsgType::NUM_KEY_BOARD, ValueMap{{"max", 999}}, true);
}

void WidgetSamples::selectnumberpanel()
{
    const auto panel = SelectNumberPanel::Create(blueprint("selectnumberpanel"), "使用数量",
                                                 "初级经验丹\n使用后获得经验", 20, 8, nullptr, "2",
                                                 openSheet(0, 0), {});
    // The icon is loaded separately, once Create() has made the panel that holds it.
    UITextureManager::Instance().show(panel->itemIcon, "data/i/4001");
}

void WidgetSamples::dropdownmenu()
{
    const Ref<Node> sheet = openSheet(340, 450);
    play(sheet);
    Global::mInterClient->mGemStoneMaxLevel = 5;
    Global::mInterClient->mGemStoneTypeMax = 2;
    // The two kinds of gem lie 100 ids apart, and the next level is one id higher. The player
    // holds 9 of 130000 and 4 of 130100, and the ids described here are the ones that follow,
    // 130001 and 130101.
    describeGem(130001, "二级攻击宝石", 7160);
    describeGem(130101, "二级生命宝石", 7360);
    hold(0, 130000, 9);
    hold(1, 130100, 4);
    const auto menu = put<DropDownMenu>("dropdownmenu", sheet, {0, 170});
    menu->SetMenuParam(ValueMap{{"menuname", Global::GetTip("T_gem")}}, 2, sheet, false);
    menu->Click_Main();
    // The first submenu is clicked a little later than the menu itself, so that the menu can open
    // before it.
    menu->allGemMenu[0]->callLater("Click_Main", 0.1f);
}

void WidgetSamples::dropdownentry()
{
    const auto entry = open<DropDownSubMenu>("dropdownentry");
    play(entry->node());
    // As with the gems, the player holds the id just below the one shown: 9 of 4001 for 4002.
    hold(0, 4001, 9);
    entry->SetSubMenuParam(4002, entry->node());
}

void SampleGoodsRow::DataConfig(int32_t index)
{
    const auto row = node()->component<Item>();
    row->NAME->setText("第 " + std::to_string(index + 1) + " 件商品");
    // The remainder is taken before 100 is added, so prices run from 100 to 999. Index 4999 gives
    // 184963 % 900 = 463, hence 563.
    row->PRICE->setText(std::to_string(100 + index * 37 % 900));
}

void WidgetSamples::infinitescroll()
{
    const auto list = open<QuillInfiniteScroll>("infinitescroll");
    const Ref<Node> row = blueprint("pricerow");
    // Added before the list gets the row, so that the rows it makes from this one can fill
    // themselves.
    row->add<SampleGoodsRow>();
    // The list has 10'000 rows, and the index 4'999 near the middle belongs to the goods numbered
    // 5000.
    list->InitCellData(10'000, row, list->node()->find("rows"), 4'999);
}

void WidgetSamples::onekeyresult()
{
    // The text is a number, then a # and the entries. Semicolons part the entries, and an
    // underscore parts each name from its count.
    open<OneKeyResult>("onekeyresult")
        ->ShowResuilt("-500#初级经验丹_12;中级经验丹_3;银两_800;青铜剑_1;攻击宝石_2");
}

void WidgetSamples::makenumber()
{
    open<UIMakeNumber>("makenumber")->MakeNumber(47'859);
}

void WidgetSamples::slidershower()
{
    const auto bar = open<SliderShower>("slidershower");
    // Set before the restart, so that the new run already uses it.
    bar->time = 1.5f;
    bar->Restart();
}

// The logic of this widget and the next two comes from scripts, so the samples only show their
// looks.
void WidgetSamples::sdtbutton()
{
    Global::AddWidget(openSheet(220, 120), blueprint<SDTButtonData>("sdtbutton"));
}

void WidgetSamples::emailcontroller()
{
    Global::AddWidget(openSheet(0, 0), blueprint<EmailControllerData>("emailcontroller"));
}

void WidgetSamples::sdtdragobj()
{
    const Ref<Node> card =
        Global::AddWidget(openSheet(0, 0), blueprint<SDTDragObjData>("sdtdragobj"));
    // The player hangs below the card, so the card must be on its sheet first.
    play(card);
    // All three are put at the same place, as their arrangement is left to the grid.
    for (const int32_t type : {4001, 4002, 105001})
        put<RewardItem>("rewarditem", card->find("mGrid"), {})->AutoSetData(type, "1");
}

void WidgetSamples::rewarditem()
{
    const Ref<Node> sheet = openSheet(560, 130);
    play(sheet);
    // The counts are texts, from "0" to nine digits, to show how the cell copes with short and
    // long ones.
    const std::pair<int32_t, Text> rewards[] = {{4001, "5"},      {4002, "12"},
                                                {19011, "12345"}, {19001, "250000000"},
                                                {105001, "0"},    {130001, "1"}};
    float x = -300;
    // x grows before each use, so the six cells stand at -214, -128 and so on to 216, about the
    // middle of the sheet.
    for (const auto& [type, count] : rewards)
        put<RewardItem>("rewarditem", sheet, {x += 86, 0})->AutoSetData(type, count);
}

void WidgetSamples::pubpower()
{
    const auto power = open<PubPowerData>("pubpower");
    // The first call sets the value to start from. The second then shows the rise by 1'250.
    power->SetPower(128'000, false);
    power->SetPower(129'250, true);
}

void WidgetSamples::pubpercentage()
{
    const auto globe = open<PubPercentageData>("pubpercentage");
    globe->SetSpeed(3);
    globe->SetPercentageNum(55);
}

void WidgetSamples::commonsingleattritem()
{
    const Ref<Node> sheet = openSheet(350, 190);
    play(sheet);
    // The rows are 38 apart, from 56 down to -58, and each shows another choice of the optional
    // arguments.
    const auto row = [&](float y) {
        return put<CommonSingleAttrItemData>("commonsingleattritem", sheet, {0, y});
    };
    row(56)->InitData(make<CommonAttrData>(1, 12'800), true, 640, 0, false, "[2a7138]+");
    row(18)->InitData(make<CommonAttrData>(3, 960), true);
    row(-20)->InitData(make<CommonAttrData>(7, 1'250), true, 150, 0, true, "[2a7138]+");
    // The explicit Text picks the constructor for an attribute that consists of words alone,
    // without a number.
    row(-58)->InitData(make<CommonAttrData>(Text("受到的伤害降低")));
}

void WidgetSamples::commonattritem()
{
    const Ref<Node> sheet = openSheet(460, 160);
    play(sheet);
    const auto row = [&](float y) {
        return put<CommonAttrItemData>("commonattritem", sheet, {0, y});
    };
    row(38)->InitData(make<CommonAttrData>(1, 12'800), make<CommonAttrData>(3, 960));
    row(0)->InitData(make<CommonAttrData>(5, 310), make<CommonAttrData>(7, 1'250));
    // A row holds two attributes side by side, and null leaves the second one out.
    row(-38)->InitData(make<CommonAttrData>(Text("受到的伤害降低")), nullptr);
}
