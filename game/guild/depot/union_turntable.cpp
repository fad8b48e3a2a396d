/*
 * Runs a wheel on which a draw costs contribution and raises an attribute. RaffleClick asks for a
 * draw, UpdateTurntableData keeps the result in randomResult and turns wheel and pointer, and
 * EndStage shows the gain when they stop, or at once if the turning is skipped. The gain joins its
 * total when the next result arrives. While spin is playing, new draws and new totals are held
 * back.
 */
#include "guild/depot/union_turntable.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "engine/animation/tween.h"
#include "guild/hall/union_system_logic.h"
#include "messages/guildpack.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/stored_settings.h"
#include "tables/guild_dial_attrDB.h"
#include "tables/guild_dial_attr_scaleDB.h"
#include "tables/vipfuncDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using InterMsg::InterProtocol;
using LogicLibrary::UnionSystemLogic;
using Turntable = UnionTurntablePanelData;

constexpr int32_t guildContribution = 19012;

void Turntable::onCreate()
{
    listen(UnionSystemLogic::SET_TURNTABLE_DATA, &Turntable::SetTurntableData);
    listen(UnionSystemLogic::UPDATE_TURNTABLE_DATA, &Turntable::UpdateTurntableData);
    listen(InterProtocol::cNotifyGameMoneyChange, &Turntable::ShowOwnerMoneyData);
    listen(InterProtocol::cNotifyVipChange, &Turntable::askForTable);

    // A price of 100 and a _guilds_dial of 20 in the row of the player's VIP level give 80.
    // Without a row the full price holds, and without a configured price consumeNum stays 0. This
    // has to come before ShowOwnerMoneyData, which shows the number.
    if (const Text price = Global::GetGlobalConfig("GUILD_DIAL_COST_DONATION"); !price.empty()) {
        const Ref<vipfuncDB> vip = JsonDB::vipfuncDBDict.get(world::self()->mVip);
        consumeNum = StringExpand::BQToInt(price) - (vip ? vip->_guilds_dial : 0);
    }
    skips_go->setActive(storedFlag(skipKey()));
    ShowTurntableData();
    ShowOwnerMoneyData();
    askForTable();
}

void Turntable::askForTable()
{
    requestEachDay(this, [] { Global::SendLuaMsg("guild", 100, nullptr); });
}

// The role's id is part of the key, so each character keeps a choice of its own.
Text Turntable::skipKey() const
{
    return std::to_string(world::self()->roleID) + "_CancelAnim";
}

// Labels are filled in the order of the rows, while UpdateTurntableData takes the config ids as
// sector numbers. The rows therefore have to come in the order of ids 1, 2, 3 and so on. Rows
// beyond the labels are left out.
void Turntable::ShowTurntableData()
{
    int32_t sector = 0;
    for (const auto& [id, row, removed] : JsonDB::guild_dial_attrDBDict) {
        if (sector >= randomAttrNameList.size() || sector >= randomAttrValList.size())
            break;
        randomAttrNameList[sector]->setText(Global::GetAttributeName(row->_attr_key));
        randomAttrValList[sector]->setText(
            "+" + Global::GetAttributeNum(row->_attr_key, float(row->_attr_value)));
        ++sector;
    }
    sector = 0;
    for (const auto& [id, row, removed] : JsonDB::guild_dial_attr_scaleDBDict)
        if (sector < scaleList.size())
            scaleList[sector++]->setText("×" + std::to_string(row->_attr_scale));
}

void Turntable::ShowOwnerMoneyData()
{
    const auto& purse = Global::mInterClient->CurrencyNumDic;
    if (purse.has(guildContribution))
        owned_lbl->setText("[633a14]" + Global::GetTip("U_T_P_D_11751") + "[FF5501]" +
                           std::to_string(purse.get(guildContribution)) + "[-]");
    const bool isEnough =
        CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(guildContribution, consumeNum, false, false);
    cost_lbl->setText(ColorFormatHelper::GetDefaultColorHex() + Global::GetTip("U_T_P_D_11752") +
                      ColorFormatHelper::GetEnoughColorHex(isEnough, true) +
                      std::to_string(consumeNum) + "[-]");
}

void Turntable::ShowVipExtraAddNumData()
{
    const int32_t own = world::self()->mVip;
    // At VIP 3 the hint appears if, say, level 5 has a count other than 0. Levels without a row in
    // vipfuncDB are passed over.
    vip_go->setActive(std::ranges::any_of(JsonDB::vip_levelDBDict.keys().view(), [&](int32_t vip) {
        const Ref<vipfuncDB> rights = JsonDB::vipfuncDBDict.get(vip);
        return vip > own && rights && rights->_guild_dial_count != 0;
    }));
}

// Shows how much of an attribute has been won. An attribute that has no label yet gets the next
// one.
void Turntable::showTotal(int32_t key, int32_t value, const Text& gain)
{
    constexpr float gap = 14;
    // The size of the map is the next free place: with two attributes known, a third gets 2. If no
    // label is left for it, nothing is stored, so the places stay without gaps.
    const int32_t place = attrPosDict.get(key, attrPosDict.size());
    if (place >= std::min(totalAttrList.size(), additionArrowList.size()))
        return;
    attrPosDict.set(key, place);
    const Ref<Label>& total = totalAttrList[place];
    total->setText(Global::GetAttributeNameWithSpace(key, true) + " " +
                   Global::GetAttributeNum(key, float(value), true) + gain);
    additionArrowList[place]->setActive(!gain.empty());
    // The width is that of the new text, so this has to follow setText.
    additionArrowList[place]->setLocalPosition({float(total->width()) + gap, 0});
}

void Turntable::showLeft(int32_t count)
{
    left_lbl->setText("[633a14ff]" + Global::GetTip("U_T_P_D_11749") + "[-] [43ba27]" +
                      std::to_string(count) + "[-]");
    ShowVipExtraAddNumData();
}

// While the wheel turns, the totals stay as they are, since the new ones would tell what it is
// going to win.
void Turntable::SetTurntableData(const Ref<guildpack::S_C_Get_Dial_Attribute_Res>& table)
{
    showLeft(table->nRemainCount);
    if (isTurning())
        return;
    attrPosDict.clear();
    for (const auto& attribute : table->attrList)
        showTotal(attribute->nKey, attribute->nValue);
}

bool Turntable::isTurning() const
{
    return spin && spin->playing();
}

void Turntable::RaffleClick()
{
    // drawing.ask() stands last because it begins the wait for an answer. Put earlier, it could
    // leave the panel waiting for a draw that was never sent.
    if (!isTurning() &&
        CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(guildContribution, consumeNum, true,
                                                       false) &&
        drawing.ask())
        Global::SendLuaMsg("guild", 101, nullptr);
}

// Turns the wheel and its pointer. The server has chosen an attribute, at which the pointer stops,
// and a factor, which the wheel brings there. Both are told as numbers of sectors, from 1 on.
void Turntable::UpdateTurntableData(const Draw& draw)
{
    constexpr int32_t sectors = 8, laps = 3;
    constexpr float sector = 360.f / sectors, middle = 22, seconds = 1.25f;
    drawing.answered();
    // The gain of the draw before joins its total and its arrow goes, even if the new draw has
    // failed.
    if (randomResult)
        showTotal(randomResult->attr->nKey, randomResult->attr->nValue);
    if (draw->nRet != 0)
        return;
    randomResult = draw;
    showLeft(draw->nRemainCount);

    const int32_t attribute = StringExpand::BQToInt(draw->attrConfigID);
    const int32_t scale = StringExpand::BQToInt(draw->scaleConfigID);
    // For attribute 3 and factor 5, way is -2 + 8 = 6. The wheel goes to 6 * 45 - 22 + 1080 = 1328
    // degrees and the pointer to -5 * 45 - 1080 = -1305, which points the same way as 135 = 3 *
    // 45. Measured from the wheel, the pointer is at 247 = 5 * 45 + 22, inside a sector and not on
    // its edge. The laps are full turns and don't change where either stops.
    const int32_t way = attribute - scale + (attribute < scale ? sectors : 0);
    const Vec3 wheel{0, 0, float(way) * sector - middle + 360 * laps};
    const Vec3 pointer{0, 0, -float(std::abs(sectors - attribute)) * sector - 360 * laps};
    if (skips_go->active()) {
        wheel_go->setLocalEuler(wheel);
        pointer_go->setLocalEuler(pointer);
        return EndStage();
    }
    Global::SetGreyRecursively(raffle_btn, true);
    Tweens::rotate(wheel_go, wheel, seconds, true)->ease(Ease::OutSine);
    spin = Tweens::rotate(pointer_go, pointer, seconds, true)->ease(Ease::OutSine);
    spin->onComplete({this, &Turntable::EndStage});
}

void Turntable::EndStage()
{
    Global::SetGreyRecursively(raffle_btn, false);
    const auto& gain = randomResult->attrChange;
    // With a new value of 120 and a gain of 20, this shows 100 and the 20 beside it.
    showTotal(gain->nKey, randomResult->attr->nValue - gain->nValue,
              "   " + ColorFormatHelper::GetAttrAddValueColorHex() +
                  Global::GetAttributeNum(gain->nKey, float(gain->nValue)) + "[-]");
}

// Takes effect with the next result. A wheel that is already turning goes on.
void Turntable::ClickCancelAnim()
{
    skips_go->setActive(!skips_go->active());
    storeFlag(skipKey(), skips_go->active());
}

void Turntable::CloseClick()
{
    UIManager::Close("unionturntablepanel");
}
