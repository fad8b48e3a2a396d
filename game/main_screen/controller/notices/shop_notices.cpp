/*
 * Receives the notices about shops. Those of NPCs and guilds both go to OpenNpcShop, which stops
 * if the player is selling, then tries the portable shop, and works out a title only if neither
 * applies. DisplayMap::mMallState tells which kind of shop the player is in.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/ghost.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

// Values of DisplayMap::mMallState.
static constexpr int32_t inNpcShop = 1, inGuildShop = 2;

void UIMsgReceive::Process_NPCShop(const Value& shop)
{
    OpenNpcShop(shop, Global::GetTip("G_S_B_I_G_1"), true);
}

void UIMsgReceive::Process_NOTIFY_GUILD_SHOP(const Value& shop)
{
    OpenNpcShop(shop, Global::GetTip("UIM_R_10501"), true);
}

void UIMsgReceive::Process_REFRESH_GUILD_SHOP()
{
    // Outside the guild shop the notice causes no request.
    if (DisplayMap::mMallState == inGuildShop)
        Global::mInterClient->ReqGuildShop(0);
}

// The panels of shops open by themselves. Scripts may replace this to open one with the title.
void UIMsgReceive::OpenNpcShop(const Value& param, const Text& name, bool)
{
    if (!param.is<ValueMap>())
        return;
    const auto shop = param.exact<ValueMap>();
    // isPortable does more than test, as it opens the portable shop itself. The order keeps it
    // from doing so during a sale.
    if (!isSell(shop) && !isPortable(shop))
        ChangeByStateAndNpcID(name, shop);
}

bool UIMsgReceive::isSell(const ValueMap&)
{
    return XmlDataParse::mInstance && XmlDataParse::mInstance->mIsSell;
}

bool UIMsgReceive::isPortable(const ValueMap& shopDic)
{
    if (!shopDic || shopDic.get("msg") != Value("bagshop"))
        return false;
    MsgDispatch::SendMsg(LocalMsgType::PORTABLE_INIT_BUT);
    UIManager::Open("portableshop", shopDic);
    return true;
}

Text UIMsgReceive::ChangeByStateAndNpcID(const Text& name, const ValueMap& shopDic)
{
    if (DisplayMap::mMallState != inNpcShop)
        return name;
    // The id is read in 64 bits and then cut to 32 without a sign, so 3000000000 stays intact. A
    // keeper without a record gets the general name.
    const auto keeper = world::record(uint32_t(shopDic.get("srcid", 0).to<int64_t>()));
    return keeper ? keeper->mName : Global::GetTip("UIM_R_10513");
}

void UIMsgReceive::OnVcoinShopList()
{
    Global::mInterClient->VcoinShopList(0, 0);
}
