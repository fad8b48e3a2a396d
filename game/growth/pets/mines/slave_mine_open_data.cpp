/*
 * Draws the page for opening a new mine and takes the player's choice through two requests to the
 * server. A list message fills the rows and sets the reward rate; pressing a row runs OpenMine,
 * which checks the price and hands the key to the page through opened. The page sends 102 with
 * that key and waits for a flag, and on MayOpen it shows the reward, whose action sends 101.
 * mOpenKey carries the chosen key from the question to the reward, and both requests have to take
 * the asking slot first.
 */
#include "growth/pets/mines/slave_mine_open_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/list.h"
#include "growth/pets/mines/slave_mine.h"
#include "messages/SlaveMine.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/HelpDB.h"
#include "tables/SlaveMine_configDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"

// Returns the rate as a Chinese numeral, from three to ten.
static Text GetChineseNum(int32_t rate)
{
    // The tips are numbered in sequence from three, so rate 5 gives 10399 + 5 - 3 = 10401 and the
    // key G_10401. A rate outside 3 to 10 gives an empty text.
    constexpr int32_t three = 10399, least = 3, most = 10;
    return rate < least || rate > most
               ? Text()
               : Global::GetTip("G_" + std::to_string(three + rate - least));
}

void SlaveMineOpenItemData::InitData(int32_t key, int32_t rate)
{
    mKey = key;
    mDB = JsonDB::Get_SlaveMine_configDB(key);
    rate_spr->node()->setActive(rate > 1);
    // Rate 2 has a tip of its own, because GetChineseNum starts at three. A rate of 1 or less
    // clears the label.
    rate_lbl->setText(rate == 2  ? Global::GetTip("S_M_O_I_P_4")
                      : rate > 2 ? Global::GetTip("S_M_O_I_D_11702", GetChineseNum(rate))
                                 : Text());
    // Without a table row the key and the rate are still set, but name, price and rewards stay as
    // they were, and OpenMine later stops at the same test.
    if (!mDB)
        return;
    name_lbl->setText(mDB->_t_MineName);
    showItemPicture(picture_tex, mDB->_t_DisplayIcon);
    cost_spr->setSpriteName(Global::GetMoneyTypeSpriteName(mDB->_t_Money));
    cost_lbl->setText(StringHelper::GetMoneyShortNum(mDB->_t_Consume));
    // Above rate 1 the factor is appended and not multiplied in: a count that inUnits writes as 50
    // reads 50x3 at rate 3.
    const auto show = [rate](const Text& column, const Ref<Sprite>& icon, const Ref<Label>& label) {
        const slaveMine::Yield reward = slaveMine::yieldOf(column);
        icon->setSpriteName(Global::GetMoneyTypeSpriteName(reward.item));
        label->setText(slaveMine::inUnits(reward.count) +
                       (rate > 1 ? "x" + std::to_string(rate) : Text()));
    };
    show(mDB->_t_OpenAward, reward1_spr, reward1_lbl);
    show(mDB->_t_OpenCount, reward2_spr, reward2_lbl);
}

void SlaveMineOpenItemData::OpenMine()
{
    constexpr int32_t ingots = InterMsg::InterItemDef::ITEM_DIAMOND_BIND_ID,
                      diamonds = InterMsg::InterItemDef::ITEM_DIAMOND_ID;
    Global::OpenCloseSound();
    if (!mDB)
        return;
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    // Holding exactly the price is enough. A price in any other currency passes both tests, so the
    // key goes on to the page.
    const auto lacks = [&](int32_t money, int64_t held) {
        return mDB->_t_Money == money && held < mDB->_t_Consume;
    };
    // A mine has one currency, so at most one of the two tests can hold. The result of the first
    // also picks the tip.
    if (const bool isShortOfIngots = lacks(ingots, hero.mDiamondBind);
        isShortOfIngots || lacks(diamonds, hero.mDiamond))
        ask(Global::GetTip(isShortOfIngots ? "TIP_NOMONEYINGOTS" : "TIP_NOMONEYXIANYU_TIP"),
            &openRecharge);
    else
        opened(mKey);
}

void SlaveMineOpenData::onCreate()
{
    // The handler's parameter must fit the message number: 1 brings a mineList, 7 an operateFlag.
    // All handlers are in place before the first request goes out.
    listen(slaveMine::window, 1, &SlaveMineOpenData::ShowMines);
    listen(slaveMine::window, 7, &SlaveMineOpenData::OnFlag);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &SlaveMineOpenData::askForMines);
    askForMines();
}

void SlaveMineOpenData::askForMines()
{
    requestEachDay(this, [] { slaveMine::send(100); });
}

void SlaveMineOpenData::ShowHelpDesp()
{
    constexpr int32_t openingHelp = 90;
    Global::OpenCloseSound();
    Global::ShowHelp(openingHelp);
}

void SlaveMineOpenData::ShowMines(const Ref<SlaveMine::mineList>& list)
{
    constexpr int32_t mines = 85;
    // Stored before the rows are built, since their callback reads it, and kept for ShowReward,
    // which runs on a later message.
    mRate = list->nRate;
    times_lbl->setText(Global::GetTip("TIP_SLAVEOPEN_NUMTEXT", list->nRemainNum, list->nMaxNum));
    showRows(mine_grid, mineItem_pref, list->nMineKey,
             [this](SlaveMineOpenItemData& row, int32_t key) {
                 row.opened = {this, &SlaveMineOpenData::ChecMineIfOpen};
                 row.InitData(key, mRate);
             });
    const Ref<HelpDB> help = JsonDB::HelpDBDict.get(mines);
    tips_lbl->setText(help ? replaceAll(help->_content, "#", "\n") : Text());
}

void SlaveMineOpenData::ChecMineIfOpen(int32_t key)
{
    // When ask refuses, mOpenKey stays untouched, because it must still name the mine asked about
    // when the flag arrives.
    if (!asking.ask())
        return;
    mOpenKey = key;
    slaveMine::send(102, std::to_string(key));
}

void SlaveMineOpenData::OnFlag(const Ref<SlaveMine::operateFlag>& outcome)
{
    // News doesn't answer this page's request, so it must not release the slot.
    if (slaveMine::isNews(outcome->nFlag))
        return;
    asking.answered();
    // MineIsGone means that the rows are out of date, so the list is requested again. A flag
    // without a branch here only releases the slot.
    if (outcome->nFlag == slaveMine::HasJoined)
        SystemOpenUtil::OpenPanel(FunctionId::ownPetMines);
    else if (outcome->nFlag == slaveMine::MayOpen)
        ShowReward();
    else if (outcome->nFlag == slaveMine::MineIsGone)
        slaveMine::send(100);
    else if (outcome->nFlag == slaveMine::NoPetIsFree)
        ask(Global::GetTip("TIP_SLAVEOPEN_GOGETTXT"),
            [] { SystemOpenUtil::OpenPanel(FunctionId::pets); });
}

// Shows the reward in the envelope of red packets. Its button then opens the mine.
void SlaveMineOpenData::ShowReward()
{
    const Ref<SlaveMine_configDB> row = JsonDB::SlaveMine_configDBDict.get(mOpenKey);
    if (!row)
        return;
    // The key is captured by value, so a mine chosen later can't change which one this button
    // opens.
    const Callback<> open{this, [this, key = mOpenKey] { SureOpenMine(key); }};
    MsgDispatch::SendMsg("RedPacketCtrl_ShowSlaveMineReward",
                         ValueMap{{"msg", row->_t_OpenAward}, {"rate", mRate}, {"action", open}},
                         true);
}

void SlaveMineOpenData::SureOpenMine(int32_t key)
{
    // The flag that led to the reward has released the slot, so the second request has to take it
    // again.
    if (asking.ask())
        slaveMine::send(101, std::to_string(key));
}
