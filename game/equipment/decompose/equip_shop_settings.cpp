/*
 * Keeps two tables of settings, one for decomposing and one for recycling, and exchanges the first
 * with the server. Both are static and are filled with defaults on first use, so they can be read
 * before a page exists. Reads through GetClientBrokenSetting follow mType, while
 * SetClientBrokenSetting writes the decomposing table whatever mType says. RequestBrokenSetting,
 * OnReceiveBrokenSetting and RefreshAutoBreakDown run in this order during a visit to the page,
 * and hasServersSettings links them.
 */
#include "core/global.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"

namespace LogicLibrary {

static Ref<setInfo> makeSetting(int32_t key, int32_t value)
{
    const auto setting = make<setInfo>();
    setting->k = key;
    setting->v = value;
    return setting;
}

void EquipShopLogic::Reset()
{
    hasServersSettings = false;
    for (Settings* table : {&clientBrokenSetting, &clientRecycleSetting}) {
        *table = {};
        // Keys run from 1 to 8: key 1 is the switch, which starts at 0, and keys 2 to 8 are
        // thresholds, which start at -1.
        for (int32_t key = automaticKey; key <= settingKeyOf(EquipShopCategory::GodPowerEquip);
             ++key)
            table->set(key, makeSetting(key, key == automaticKey ? 0 : noThreshold));
    }
}

void EquipShopLogic::makeTables()
{
    // Testing one table is enough, because Reset fills both.
    if (clientBrokenSetting.empty())
        Reset();
}

Ref<setInfo> EquipShopLogic::GetClientBrokenSetting(int32_t key)
{
    makeTables();
    return (mType == recycling ? clientRecycleSetting : clientBrokenSetting).get(key);
}

void EquipShopLogic::SetClientBrokenSetting(int32_t key, const Ref<setInfo>& setting)
{
    makeTables();
    // An unknown key is dropped, so settings from the server can replace entries but not add new
    // ones.
    if (clientBrokenSetting.has(key))
        clientBrokenSetting.set(key, setting);
}

Ref<setInfo> EquipShopLogic::GetclientRecycleSetting(int32_t key)
{
    makeTables();
    return clientRecycleSetting.get(key);
}

void EquipShopLogic::SetClientRecycleSetting(int32_t key, const Ref<setInfo>& setting)
{
    makeTables();
    if (clientRecycleSetting.has(key))
        clientRecycleSetting.set(key, setting);
}

int32_t EquipShopLogic::threshold(EquipShopCategory category)
{
    return GetClientBrokenSetting(settingKeyOf(category))->v;
}

Ref<setInfo> EquipShopLogic::settingOf(EquipShopCategory category, int32_t value)
{
    return makeSetting(settingKeyOf(category), value);
}

// Returns new records and stores nothing; the caller has to set them. With quality and stars
// unset, choosing phase 5 gives key 2 = 5, key 3 = 3 and key 4 = 0. Choosing no phase leaves
// quality and stars alone.
List<Ref<setInfo>> EquipShopLogic::settingsFor(EquipShopCategory category, int32_t value)
{
    using enum EquipShopCategory;
    const List<Ref<setInfo>> settings{settingOf(category, value)};
    const bool choosesPhase = category == Phase && value != noThreshold;
    if (choosesPhase && threshold(Quality) == noThreshold)
        settings.add(settingOf(Quality, usualQuality));
    if (choosesPhase && threshold(Star) == noThreshold)
        settings.add(settingOf(Star, 0));
    return settings;
}

void EquipShopLogic::RequestBrokenSetting()
{
    makeTables();
    // Until the answer comes, RefreshAutoBreakDown sends nothing, even if the page is closed in
    // the meantime.
    hasServersSettings = false;
    Global::mInterClient->SendByteArrayMsg(
        InterClient::BuildByteArray(InterMsg::InterProtocol::cReqAutoBrokenSetting));
}

void EquipShopLogic::OnReceiveBrokenSetting(const List<Ref<setInfo>>& settings)
{
    if (!settings)
        return;
    for (const Ref<setInfo>& setting : settings)
        SetClientBrokenSetting(setting->k, setting);
    hasServersSettings = true;
    // If the page is closed or shows goods by now, the settings are stored but the mode doesn't
    // change.
    if (Data->mObj->active() && mShowType == 1)
        Decompose();
}

void EquipShopLogic::RefreshAutoBreakDown()
{
    // Sends the whole decomposing table, including unchanged entries and the switch, whatever
    // mType is.
    if (hasServersSettings && Global::mInterClient)
        Global::mInterClient->ReqAutoDecomQualitySet(clientBrokenSetting.values());
}

}
