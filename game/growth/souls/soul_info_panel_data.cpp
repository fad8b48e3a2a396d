/*
 * Shows the soul of one growth system at a time and lets the player leaf, awaken and raise.
 * Choosing a place clears the shown soul and asks the server. The answer arrives in
 * CommonLuaMsg(), which hands it on by window and number, and a usable one ends in show(). The
 * soul stays null between question and answer, and UpClick() and showCostOfLevel() check for that.
 * mIndex is a place in systemArr, which shrinks as the server reports systems without a soul.
 */
#include "growth/souls/soul_info_panel_data.h"

#include "boot/sdk/game_sdk_manager.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/funcsystem.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/bufftriggerDB.h"
#include "tables/player_sys_soulDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"
#include "world/scene/display_ground.h"

static constexpr int32_t askSoul = 111, awaken = 112, raise = 113;

void SoulInfoPanelData::onCreate()
{
    using Id = InterMsg::InterProtocol;
    listen(Id::cResCommonLuaMsg, &SoulInfoPanelData::CommonLuaMsg);
    // A changed bag can make the next level affordable, so the cost and the red point are worked
    // out again.
    listen(Id::cNotifyItemChange, &SoulInfoPanelData::showCostOfLevel);
    // Every possible system is listed at first. drop() takes out those for which the server
    // reports no soul.
    for (const SoulSystem& each : SoulSystem::all())
        systemArr.add(each.id);
    mPower = InterfaceRoot::current()->AddPubPower(power_tf, 0);
}

void SoulInfoPanelData::Init(const Value& param)
{
    // A tab that isn't in the list opens the first place, since max() lifts the negative result of
    // the search to 0.
    choose(std::max(systemArr.indexOf(GrowthSystem::ofTab(textOf(param)).id), 0));
}

void SoulInfoPanelData::CloseClick()
{
    UIManager::Close("soulinfopanel");
}

void SoulInfoPanelData::LeftClick()
{
    choose(mIndex - 1);
}

void SoulInfoPanelData::RightClick()
{
    choose(mIndex + 1);
}

void SoulInfoPanelData::choose(int32_t place)
{
    // LeftClick() and RightClick() rely on this check at the ends of the list. It also stops the
    // -1 that drop() passes once the list is empty.
    if (place < 0 || place >= systemArr.size())
        return;
    // Has to be compared before mIndex changes. An equal place counts as leafing to the right.
    goesLeft = place < mIndex;
    mIndex = place;
    showArrows();
    // Until the reply comes, UpClick() must not apply the state of the former soul to the new
    // system.
    soul = nullptr;
    Ask();
}

void SoulInfoPanelData::showArrows()
{
    left_btn->setActive(mIndex > 0);
    right_btn->setActive(mIndex + 1 < systemArr.size());
}

void SoulInfoPanelData::Ask()
{
    // The offer and the discount's countdown also get this method as their callback, so the panel
    // then shows what the server says rather than a guess.
    Global::SendLuaMsg(system().growth().luaName, askSoul);
}

const SoulSystem& SoulInfoPanelData::system() const
{
    // The cast turns -1 into a huge number, so one comparison covers a negative place and one past
    // the end. No system has the id 0, which therefore yields the entry without a soul.
    return SoulSystem::of(size_t(mIndex) < size_t(systemArr.size()) ? systemArr[mIndex] : 0);
}

void SoulInfoPanelData::UpClick()
{
    // ask() stands last so that it isn't reached when no message would follow. The replies to
    // awakening and raising call answered().
    if (!soul || soul->soulState == SoulSystem::None || !acting.ask())
        return;
    const bool awakens = soul->soulState == SoulSystem::Ready;
    // A running discount adds 1 to the key: system 100 gives 1801, or 1802 while the countdown
    // runs. Raising stores 0, which matches no system in onActive().
    askedGrade = awakens ? system().grade + timeLeft.running() : 0;
    Global::SendLuaMsg(system().growth().luaName, awakens ? awaken : raise);
}

void SoulInfoPanelData::CommonLuaMsg(const ValueMap& news)
{
    const WindowReply reply = WindowReply::fromValue(news);
    // The window number tells whose reply this is, so each system is tried in turn. Number 20 is
    // the base data, 21 the awakening and 22 the raise.
    for (const SoulSystem& each : SoulSystem::all())
        if (const auto data = reply.as<funcsystem::s_c_soul_base_data>(each.window, 20))
            showBaseData(each, data);
        else if (const auto active = reply.as<funcsystem::s_c_soul_active>(each.window, 21))
            onActive(each, active);
        else if (const auto risen = reply.as<funcsystem::s_c_soul_upgrade>(each.window, 22)) {
            // Comes first because showSuccess() returns early if the player has leafed to another
            // system, and the button must be free again even then.
            acting.answered();
            showSuccess(each, risen->data);
        }
}

void SoulInfoPanelData::showBaseData(const SoulSystem& of,
                                     const Ref<funcsystem::s_c_soul_base_data>& data)
{
    constexpr int32_t withMoney = 1;
    if (!data->data)
        return;
    // Stands before the comparison with the shown system, so that a system without a soul leaves
    // the list even while another one is shown.
    if (data->data->soulState == SoulSystem::None)
        return drop(of.id);
    if (of.id != system().id)
        return;
    // Only the base data carries prices. They must be stored before show(), which writes them to
    // the labels.
    price = data->price;
    discountPrice = data->disPrice;
    costsMoney = data->activeWay == withMoney;
    show(data->data);
}

// Removes a system without a soul from the panel. If the player looks at this system, the panel
// goes on to the next one in the direction in which he leafs.
void SoulInfoPanelData::drop(int32_t id)
{
    const int32_t place = systemArr.indexOf(id);
    if (place < 0)
        return;
    systemArr.removeAt(place);
    // After the removal the next system stands at the same place. With five systems, dropping
    // place 2 shows place 2 again when leafing right, and place 1 when leafing left. Dropping the
    // last place, 4, gives 3 in either direction.
    if (place == mIndex)
        return choose(std::min(goesLeft ? std::max(mIndex - 1, 0) : mIndex, systemArr.size() - 1));
    // The shown system has moved up by one place, so the index follows it: dropping place 1 while
    // 3 is shown makes it 2.
    if (place < mIndex)
        --mIndex;
    showArrows();
}

// If the soul costs real money, the server answers that the payment is next. The player then pays
// for the soul that he has asked for, even if he looks at another one by now.
void SoulInfoPanelData::onActive(const SoulSystem& of,
                                 const Ref<funcsystem::s_c_soul_active>& active)
{
    constexpr int32_t payNext = 1;
    acting.answered();
    if (active->style != payNext)
        return showSuccess(of, active->data);
    // Taking the key out lets one request lead to one payment at most. It must belong to the
    // replying system, as its normal key or the discounted one after it, such as 1801 or 1802 for
    // system 100.
    if (const int32_t grade = std::exchange(askedGrade, 0);
        grade == of.grade || grade == of.grade + 1) {
        offer.show(grade);
        offer.pay();
    }
}

void SoulInfoPanelData::showSuccess(const SoulSystem& of, const Ref<funcsystem::SoulData>& data)
{
    if (!data || of.id != system().id)
        return;
    show(data);
    MsgDispatch::SendMsg("UpdateSoulItemData", data);  // for scripts
    success.play("xianyiqihun_effect", soulIcon_spr);
}

void SoulInfoPanelData::show(const Ref<funcsystem::SoulData>& data)
{
    // If the table has no row for the level, the panel and the stored soul stay as they were.
    const Ref<player_sys_soulDB> level = system().level(data->soulLevel);
    if (!level)
        return;
    // Set before the methods below, which read the member and not the parameter.
    soul = data;
    const bool isActive = soul->soulState == SoulSystem::Active, isTop = level->_next_level == 0;
    titleName_lbl->setText(system().title());
    lv_lbl->setText(isActive ? Global::GetTip("TIP_GODSKILL_ATTRLEVEL", soul->soulLevel) : "");
    showCommonPicture(soulIcon_tex, system().picture());
    iconEffect.show(system().picture() + "_effect", soulIcon_spr);

    const Attributes now = level->_attribute;
    // The comparison with the next level appears only for an active soul below the top. One that
    // isn't awakened lists just what level 1 gives.
    const auto next = isActive && !isTop ? system().level(level->_next_level) : nullptr;
    showAttributes(info_grid, attrItem, attributeLines(now, next ? next->_attribute : Text()));
    mPower->SetPower(now.fightPower(), false);
    showSkill(level->_skill);

    fullLv_go->setActive(isTop);
    moneyInfo_go->setActive(!isActive);
    // showCostOfLevel() reads whether this node is active, so it has to be set before that call.
    up_go->setActive(isActive && !isTop);
    up_btn->node()->setActive(!isTop);
    btnName_lbl->setText(Global::GetTip(isActive ? "I_R_upgrade" : "A_Activite_true"));
    // Must run before showPrice(), which picks the price by whether the countdown started here is
    // running.
    showDiscount();
    showPrice();
    showCostOfLevel();
}

void SoulInfoPanelData::showDiscount()
{
    const bool isCheaper = soul->soulState == SoulSystem::Ready && soul->soulDiscountCD > 0;
    discount_go->setActive(isCheaper);
    discountTime_lbl->node()->setActive(isCheaper);
    discount_lbl->setText(Global::GetTip("WishingTree_p_4", soul->discount));
    // A countdown left over from the soul shown before would otherwise keep the lower price on
    // display.
    if (!isCheaper)
        return timeLeft.stop();
    timeLeft.start(
        soul->soulDiscountCD, discountTime_lbl, {this, &SoulInfoPanelData::Ask}, [](int32_t left) {
            return Global::GetTip("DISCOUNT_TXT",
                                  TimeFormatHelper::Second2Display(left, true, true, true));
        });
}

void SoulInfoPanelData::showPrice()
{
    const bool isCheaper = timeLeft.running();
    const auto words = [this](int32_t amount) {
        return costsMoney ? GameSdkManager::_instance()->GetAmountShow(amount)
                          : std::to_string(amount);
    };
    newPrice_lbl->setText(words(isCheaper ? discountPrice : price));
    oldPrice_lbl->setText(words(price));
    oldPrice_go->setActive(isCheaper);
    for (const Ref<Node>& diamond : moneySprites)
        diamond->setActive(!costsMoney);
}

void SoulInfoPanelData::showCostOfLevel()
{
    // The notice of an item change can arrive while no soul is shown.
    const auto level = soul ? system().level(soul->soulLevel) : nullptr;
    const List<DBVector2> cost = level ? TableText::pairs(level->_cost) : List<DBVector2>();
    const bool canRise = !cost.empty() && up_go->active();
    // canRise is tested first because cost[0] exists only for a cost that isn't empty. Holding
    // exactly the needed number is enough.
    redPoint_go->setActive(canRise &&
                           InterMsg::InterItemDef::GetItemNumInBag(cost[0]._key) >= cost[0]._value);
    if (!canRise)
        return;
    showCost(item_tf, cost[0]._key, cost[0]._value);
    propName_lbl->setText(itemName(cost[0]._key));
}

void SoulInfoPanelData::showSkill(const Text& skill)
{
    const List<DBVector2> buff = TableText::pairs(skill);
    const auto trigger =
        buff.empty() ? nullptr : DisplayGround::GetBufftriggerDB(buff[0]._key, buff[0]._value);
    if (!trigger)
        return;
    skillIcon_spr->setSpriteName(trigger->_icon);
    skillName_lbl->setText(trigger->_name);
    skillDes_lbl->setText(Global::GetBuffDesc(trigger->_buff_type_id, trigger->_desc));
    skillLv_lbl->setText(soul->soulLevel > 0 ? Global::GetTip("P_F_S_I_D_11783", soul->soulLevel)
                                             : "");
}
