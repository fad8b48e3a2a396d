/*
 * Has the operator's web service draw for the player and shows its answers on the wheel. A request
 * posts the account, the role and the server as a signed form and lays the mask over the panel.
 * Each reply takes the mask off, then either updates the ring or shows the service's description
 * as an alert.
 */
#include "activities/web_lottery/lottery_service.h"
#include "activities/wheels/lucky_wheel.h"
#include "assets/net_load_data.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/json.h"
#include "core/text/string_helper.h"
#include "engine/platform/web.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using ChouJiang::ChouJiangHelper;

void XingYunZhuanPanData::PostLotteryResult(int32_t times)
{
    // The form doesn't carry the number of draws: 0 or 1 is sent as "0", while 2 and 10 are both
    // sent as "1".
    const Text account = DisplayMap::mLoginName, role = std::to_string(world::self()->roleID),
               name = world::self()->mName, server = DisplayMap::mServerId,
               stamp = ChouJiangHelper::GetTimeStamp(), multi = times < 2 ? "0" : "1";
    mMask->setActive(true);
    Form form;
    form.add("account", account);
    form.add("roleid", role);
    form.add("chrname", name);
    form.add("serverid", server);
    form.add("tstamp", stamp);
    // The signed values have their own order: multi stands before the stamp here, though the form
    // adds it last.
    form.add("sign", ChouJiangHelper::sign({account, role, name, server, multi, stamp}));
    form.add("multi", multi);
    Global::netload->LoadWWWForm(ChouJiangHelper::address("/client/choujiang/cj"), form,
                                 {this, &XingYunZhuanPanData::PostLotteryComplete});
}

void XingYunZhuanPanData::PostLotteryComplete(const Value& reply)
{
    constexpr int32_t drawn = 2;
    // The mask goes before the checks, so that an unreadable reply or a refusal doesn't leave the
    // panel covered.
    mMask->setActive(false);
    const JsonData result = parseJsonObject(textOf(reply));
    if (!result)
        return;
    if (BQJsonUtil::GetInt(result, "code") != drawn)
        return Global::Alert(BQJsonUtil::GetString(result, "description"), false);
    const List<Text> won = StringHelper::SplitString(BQJsonUtil::GetString(result, "id"), '|');
    // The ids are places counted from 1 and compared as text: "3|5" shows the frames at index 2
    // and 4 and hides the others.
    for (int32_t i = 0; i < itemsFrame.size(); ++i)
        itemsFrame[i]->setActive(won.contains(std::to_string(i + 1)));
}

void XingYunZhuanPanData::PostLotteryDataComplete(const Value& reply)
{
    mMask->setActive(false);
    const JsonData result = parseJsonObject(textOf(reply));
    if (!result)
        return;
    const Value prizes = result.exact<ValueMap>().get("jpdef");
    if (!prizes.is<ValueList>())
        return Global::Alert(BQJsonUtil::GetString(result, "description"), false);
    int32_t place = 0;
    // Prizes beyond the last place are passed over.
    for (const JsonData& prize : prizes.exact<ValueList>())
        if (place < itemsParent.size())
            showItem(itemsParent[place++], BQJsonUtil::GetInt(prize, "itemid"),
                     BQJsonUtil::GetInt(prize, "itemnum"));
}
