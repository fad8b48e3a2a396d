/*
 * Sets up the interface as it is during a game, for tests of single widgets, and takes it down
 * again. The constructor fills global state, namely the client and the item definitions, and the
 * destructor empties it. In between, tests make nodes, move time on, give the character items and
 * collect events, while Hearer notes the calls it gets as plain text.
 */
#include "tests/ui/widget_screen.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "engine/widgets/panel.h"
#include "engine/assets/resource.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/widgets/drop_down_menu.h"

WidgetScreen::WidgetScreen() : panel(addNode(root))
{
    panel->add<Panel>();
    Global::mInterClient = addNode(root)->add<InterClient>();
    for (const auto& [type, row, removed] : JsonDB::itemdefDBDict)
        ClientState::mItemDesp2.set(type, make<InterMsg::InterItemDef>(type, row));
}

WidgetScreen::~WidgetScreen()
{
    // Listeners go first, so that events raised by the last loads no longer reach them.
    for (const auto& [event, ear] : ears_)
        MsgDispatch::RemoveListener(event, ear);
    // Lets pending requests finish while the client and the item definitions they may use still
    // exist.
    load();
    ClientState::mItemDesp2.clear();
    Global::mInterClient = nullptr;
    Clock::setTimeScale(1);
}

Ref<Node> WidgetScreen::copyOf(const Text& name) const
{
    return instantiate(builtin<Node>(name), root);
}

Ref<Node> WidgetScreen::addNode(const Ref<Node>& parent)
{
    const Ref<Node> node = Node::create("node", parent);
    node->setLayer(parent->layer());
    return node;
}

void WidgetScreen::frames(int count)
{
    while (count-- > 0)
        App::step(0.02);
}

void WidgetScreen::load()
{
    // Forty frames take only 0.004 s together, less than a single one of frames(), so timed
    // effects hardly move.
    for (int i = 0; i < 40; ++i)
        App::step(0.0001);
}

void WidgetScreen::hold(int32_t position, int32_t type, int32_t count)
{
    const auto item = make<InterMsg::InterItem>();
    item->mTypeID = type;
    item->mZipNum = count;
    // Needs the client from the constructor and its main character.
    Global::mInterClient->mMainCharacter->mItems.set(position, item);
}

ValueList WidgetScreen::hear(EventId event)
{
    // Copies of a ValueList share their content, so the list returned here goes on filling after
    // the call.
    const ValueList heard;
    ears_.emplace_back(event, Callback<Value>([heard](const Value& param) { heard.add(param); }));
    // Registers the stored handler itself, since the destructor has to pass the same one to remove
    // it.
    MsgDispatch::AddListener(event, ears_.back().second);
    return heard;
}

void Hearer::Select()
{
    heard.add("Select");
}

void Hearer::UnSelect()
{
    heard.add("UnSelect");
}

void Hearer::Say(const Text& words)
{
    heard.add(words);
}

void Hearer::itemgold_click(const Text& price)
{
    heard.add(price);
}

void Hearer::Item_Click(const Ref<Component>& entry)
{
    // The entry has to be a DropDownSubMenu. An mID of 3 is noted as "click 3", which keeps it
    // apart from "fresh 3" in the same list.
    heard.add("click " + std::to_string(entry.as<DropDownSubMenu>()->mID));
}

void Hearer::FreshSlider(const Ref<Component>& entry)
{
    heard.add("fresh " + std::to_string(entry.as<DropDownSubMenu>()->mID));
}
