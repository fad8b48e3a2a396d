/*
 * Opens the soul window and the soul button with made-up data for a soul that is ready to be
 * awakened at a discount. The window gets its data as a server message, while the button is handed
 * its data directly.
 */
#include "sandbox/growth/souls/soul_samples.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "growth/souls/soul_item_data.h"
#include "messages/funcsystem.h"
#include "protocol/inter_protocol.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

void SoulSamples::soulinfopanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    UIManager::Open("soulinfopanel", Text("1235"));
    // The message is sent after the window has been opened, so that there is a window to receive
    // it.
    soon([] {
        const auto data = make<funcsystem::s_c_soul_base_data>();
        data->data = make<funcsystem::SoulData>();
        data->data->soulState = SoulSystem::Ready;
        data->data->soulDiscountCD = 3600;
        data->data->discount = 5;
        data->price = 600;
        // Half of 600, in line with a discount of 5 tenths.
        data->disPrice = 300;
        MsgDispatch::SendMsg(InterMsg::InterProtocol::cResCommonLuaMsg,
                             ValueMap{{"windowid", SoulSystem::of(200).window},
                                      {"talkid", 20},
                                      {"msg", Global::ProtoSerialize(data)}},
                             true);
    });
}

void SoulSamples::soulbutton()
{
    const auto soul = make<funcsystem::SoulData>();
    soul->soulState = SoulSystem::Ready;
    soul->soulDiscountCD = 3600;
    soul->discount = 5;
    open<SoulItemData>("soulbutton")->SetData(soul, "1235");
}
