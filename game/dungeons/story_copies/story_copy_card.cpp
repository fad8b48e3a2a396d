/*
 * Fills a story copy's card from its table row and carries out what the player does there:
 * selecting the copy, entering it, sweeping it and buying what these need. GetData has to come
 * first, since the other steps read the row and the panel that it stores. Entries left, purchases
 * left and prices live in the panel, not in the card. Paid deeds run in one order: check the
 * conditions, ask about the price, then let a Sure_ method send the request.
 */
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "dungeons/story_copies/story_copies_panel.h"
#include "economy/recharge/open_recharge.h"
#include "messages/StoryCopy.h"
#include "protocol/records/character.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/story_copy_configDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "world/map/current_map.h"

namespace {

NewPanelColor colorOfDemand(bool isMet)
{
    return isMet ? NewPanelColor::green_lihgt_6 : NewPanelColor::red_light_4;
}

std::pair<int32_t, int32_t> twoNumbers(const Text& column)
{
    // The resize makes both indexes valid even if the column has fewer than two entries, and drops
    // any further ones. "60;3" gives {60, 3}.
    const List<Text> parts = TableText::entries(column, ';');
    parts.resize(2);
    return {BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1])};
}

}

void JuQingItemData::GetData(const Ref<story_copy_configDB>& data,
                             const Ref<JuQingPanelData>& target, int32_t index)
{
    row = data;
    mTarget = target;
    mIndex = index;
    ID = row->_id;
    // Both row and need_level must be set before showDemands runs, because it reads them.
    need_level = row->_need_level;
    awardList = Global::ParseAwardMsg(row->_front_awards);

    mName->setText(row->_name);
    showDemands();
    if (!row->_pic.empty())
        showCommonPicture(Bg, row->_pic);
    const List<Text> difficulty = TableText::entries(row->_difficulty);
    // The first entry is the text and the second the sprite's name. With fewer than two, the text
    // is cleared and the sprite stays as it was.
    tip_lbl->setText(difficulty.size() >= 2 ? difficulty[0] : "");
    if (difficulty.size() >= 2)
        tip_spr->setSpriteName(difficulty[1]);
}

void JuQingItemData::showDemands()
{
    const InterMsg::InterCharacter& hero = *world::self();
    level_lbl->setText(
        Global::GetTip("J_Q_I_D_11652", Global::GetTotalLevelString(need_level, true)));
    level_lbl->setColor(
        ColorFormatHelper::NewGetPanelColor(colorOfDemand(hero.mLevel >= need_level)));
    power_lbl->setText(Global::GetTip("S_DO_7") +
                       ColorFormatHelper::NewChangeSingleColor(
                           std::to_string(row->_recommend_power),
                           int32_t(colorOfDemand(hero.mAllce >= row->_recommend_power))));
}

void JuQingItemData::Show_lock_go(int32_t Ishide)
{
    // Other values leave the lock as it is. The lock is more than decoration: SaoDang refuses to
    // sweep while it is active.
    if (Ishide == 0 || Ishide == 1)
        lock_go->setActive(Ishide == 0);
}

void JuQingItemData::ShowDetalPanel()
{
    mTarget->select(mIndex, awardList);
}

void JuQingItemData::BuyTime()
{
    // An entry that is left is used without a question. Otherwise CheckCanBuy must agree before
    // the price is put to the player.
    if (mTarget->restEnterTimes >= 1)
        Sure_Enter();
    else if (CheckCanBuy())
        askWhile(mTarget.get(), mTarget->showBuySure,
                 questionAbout("TIP_STORY_ENTER_BUY", &JuQingItemData::entryPrice),
                 {this, &JuQingItemData::Sure_Enter});
}

void JuQingItemData::SaoDang()
{
    const auto [sweepLevel, sweepVip] = twoNumbers(row->_need_uplevel);
    // The sweep is refused only if both level and VIP are too low, so either one is enough. With
    // "60;3", a hero of level 50 and VIP 3 passes, since 3 < 3 is false.
    if (lock_go->active())
        Global::Alert("TIP_STORY_NEED_CLEAR", true);
    else if (world::self()->mLevel < sweepLevel && world::self()->mVip < sweepVip)
        Global::Alert("TIP_STORY_SWEEP_NEED", true, Global::GetTotalLevelString(sweepLevel, true),
                      Global::GetVipName(sweepVip, false));
    else if (mTarget->restEnterTimes >= 1 || CheckCanBuy())
        mTarget->OpenSweepPanel(ID, sweepOffers());
}

// Tells the player the reason whenever it returns false, so callers add no message. VIP comes
// first, and agreeing to that question only opens the VIP panel: the purchase has to be started
// again.
bool JuQingItemData::CheckCanBuy()
{
    if (world::self()->mVip < mTarget->buyNeedVip) {
        ask(Global::GetTip("TIP_STROY_BUY_CONDITION",
                           Global::GetVipName(mTarget->buyNeedVip, false)),
            {this, &JuQingItemData::OpenVIPPanel});
        return false;
    }
    if (mTarget->buyTimes < 1)
        Global::Alert("TIP_STROY_BUY_NONE", true);
    return mTarget->buyTimes >= 1;
}

void JuQingItemData::OpenVIPPanel()
{
    openVip();
}

void JuQingItemData::OpenVipPanel()
{
    SystemOpenUtil::OpenPanel(FunctionId::recharge);
}

void JuQingItemData::ChongZhiPanel()
{
    openRecharge();
}

void JuQingItemData::Sure_Enter()
{
    using LogicLibrary::ExperiencePanelLogic;
    // The slot belongs to the panel, so all its cards share it, and the request is sent only if
    // the slot grants it.
    if (mTarget->entering.ask())
        ExperiencePanelLogic::EnterOldCopy(ExperiencePanelLogic::storyCopy, ID);
}

int32_t JuQingItemData::entryPrice() const
{
    return mTarget->restEnterTimes < 1 ? mTarget->buyPrice : 0;
}

int32_t JuQingItemData::priceForMore() const
{
    // The second number of _items is the surcharge for the scaled sweep. With "7;50" and a
    // buyPrice of 20, the price is 50 while an entry is left and 70 when none is.
    return twoNumbers(row->_items).second + entryPrice();
}

QuestionNow JuQingItemData::questionAbout(const char* words,
                                          int32_t (JuQingItemData::*price)() const) const
{
    // Returns a function, so the price is read when the question is built, not when it is
    // prepared. The text and the cost come from the same reading. Only the pointer to the words is
    // captured, so callers must pass text that lives on, such as a literal.
    return [=, this] {
        const int32_t now = (this->*price)();
        return Question{Global::GetTip(words, now), {now}};
    };
}

Ref<OldSweepParam> JuQingItemData::sweepOffers()
{
    const auto offers = make<OldSweepParam>();
    offers->award = awardList;
    // _multiple counts tenths: 15 becomes 1.5. Without the cast, the division would drop the
    // fraction and give 1.
    const float scale = float(row->_multiple) / 10;
    const auto sweepFree = [this] { SweepFree(entryPrice()); };
    const auto sweepScale = [this, scale] { SweepScale(priceForMore(), scale); };
    // These costs are the ones of this moment, for display. The actions work theirs out again when
    // they run.
    offers->free = {.cost = entryPrice(), .action = {this, sweepFree}};
    offers->first = {.scale = scale, .cost = priceForMore(), .action = {this, sweepScale}};
    return offers;
}

void JuQingItemData::SweepFree(int32_t cost)
{
    if (cost < 1)
        return Sure_SaoDang();
    askWhile(mTarget.get(), mTarget->showSweepSure,
             questionAbout("TIP_STORY_SWEEP_BUY", &JuQingItemData::entryPrice),
             {this, &JuQingItemData::Sure_SaoDang});
}

void JuQingItemData::SweepScale(int32_t, float)
{
    // Both arguments are ignored, and the price is read anew. The wording depends on whether an
    // entry has to be bought too, but the price asked is the total in both cases.
    const char* words = entryPrice() > 0 ? "TIP_STORY_SWEEP_BUY" : "TIP_STORY_SWEEP";
    askWhile(mTarget.get(), mTarget->showSweepSure,
             questionAbout(words, &JuQingItemData::priceForMore),
             {this, &JuQingItemData::Sure_SaoDang_Scale});
}

void JuQingItemData::Sure_SaoDang()
{
    requestSweep(104);
}

void JuQingItemData::Sure_SaoDang_Scale()
{
    requestSweep(106);
}

void JuQingItemData::requestSweep(int32_t request)
{
    // The message holds just the copy's id, so the request number alone tells a plain sweep (104)
    // from a scaled one (106). The list and the details are requested after the sweep, because it
    // changes what they report.
    const auto sweep = make<StoryCopy::Msg_C2S_SweepCopy>();
    sweep->copyId = ID;
    Global::SendLuaMsg("story_copy", request, sweep);
    mTarget->requestList();
    mTarget->CToS_Msg();
}
