/*
 * Puts the limited offers and the special notices of the corner on screen and takes them off
 * again. A server message gives the seconds and a countdown slot writes the time that is left. At
 * zero the button goes, or, on the recharge card, a tip replaces the time. The two timed buttons
 * share showOffer, which keeps the remaining seconds in the message and not in the view. The
 * notices go by the hero's level instead, and CheckLevel reads a level and a text from a file on
 * the server.
 */
#include "assets/config.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "engine/platform/web.h"
#include "engine/widgets/scroll.h"
#include "growth/souls/soul_item_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/top_left/left_top_controller_logic.h"
#include "messages/Misc.h"
#include "messages/OnLineSendRechargeCard.h"
#include "messages/funcsystem.h"
#include "messages/itemRecycle.h"
#include "net/inter_client.h"
#include "net/socket/network_helper.h"
#include "protocol/records/character.h"
#include "tables/special_noticeDB.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"

// Shows the offers that the server told before this corner existed.
void LeftTopControllerData::showKeptOffers()
{
    const Ref<InterClient> client = Global::mInterClient;
    if (!client)
        return;
    MsgDispatch::SendMsg(LocalMsgType::SOUL_DISCOUNT, client->soulDiscountInfo);
    if (const auto card = client->rechargeCardMsg)
        ShowRechargeCard(card->nHide, card->sDesc, card->nCountDown);
}

// A hide of 0 shows the card, and any other value takes it away. The old countdown stops first in
// both cases, or it would go on writing the former time.
void LeftTopControllerData::ShowRechargeCard(int32_t hide, const Text& description, int32_t seconds)
{
    rechargeCartTimeCor.stop();
    rechargeCard_btn->setActive(hide == 0);
    if (hide == 0) {
        rechargeCardDesp_lbl->setText(description);
        rechargeCartTimeCor.start(seconds, rechargeCardTime_lbl, {}, [](int32_t left) {
            return left > 0 ? TimeFormatHelper::ConvertTime(left, false)
                            : Global::GetTip("OneMoneyUpLv_Tip_2");
        });
    }
    // The function icons have taken the card into a grid of theirs.
    rechargeCard_btn->parent()->component<Grid>()->reposition();
}

void LeftTopControllerData::ShowRecycleBtn()
{
    if (!RecycleInfo)
        return;
    recycleBtnGo->node()->setActive(true);
    huodongGrid->reposition();
    // The multiplier comes in ten-thousandths, so 20000 is shown as 2. The callback holds its own
    // copy and doesn't need RecycleInfo, which endRecycling sets to null.
    recycleCo.start(RecycleInfo->nMultCountDown, recycleCountDownLbl,
                    {this, &LeftTopControllerData::hideRecycleBtn},
                    [multiplier = RecycleInfo->nMult / 10000](int32_t left) {
                        return Global::GetTip(
                            "RECYCLE_COUNTDOWN", multiplier,
                            TimeFormatHelper::Second2Display(left, true, true, true));
                    });
}

// Clears the notice too, so that a later ShowRecycleBtn returns at once instead of bringing the
// button back.
void LeftTopControllerData::endRecycling()
{
    recycleCo.stop();
    RecycleInfo = nullptr;
    hideRecycleBtn();
}

void LeftTopControllerData::hideRecycleBtn()
{
    recycleBtnGo->node()->setActive(false);
    huodongGrid->reposition();
}

void LeftTopControllerData::ShowSoulDiscount(const Ref<funcsystem::s_c_soul_discount>& discounts)
{
    // A copy, since the removal and the sorting below would otherwise change the list inside the
    // message, which the client keeps for showKeptOffers. A null message gives an empty list, and
    // that hides the whole view.
    const auto rows =
        discounts ? discounts->list.clone() : List<Ref<funcsystem::SoulDiscountNode>>();
    rows.removeIf([](const auto& row) { return SoulSystem::of(row->moduleId).id == 0; });
    rows.sort([](const auto& a, const auto& b) {
        // The longest countdown comes first, and equal ones go by rising moduleId, because a and b
        // are swapped for the countdown only. Countdowns 60, 90, 60 of modules 2, 5, 1 end up as
        // modules 5, 1, 2.
        return std::tie(b->countdown, a->moduleId) < std::tie(a->countdown, b->moduleId);
    });
    soul_sv->node()->setActive(!rows.empty());
    showRows(soulParent_grid, soulItem_go, rows, &SoulItemData::SetDiscountData);
    soul_sv->resetPosition();
}

namespace LogicLibrary {

void LeftTopControllerLogic::showRecycle(const Ref<itemRecycle::S_C_NotifyMultRecycle>& notice)
{
    // ShowRecycleBtn reads the notice from Data, so it must be stored first.
    Data->RecycleInfo = notice;
    Data->ShowRecycleBtn();
}

// The offers are hidden together with the icons beside them, as in a dungeon.
void LeftTopControllerLogic::foldOffers(bool areIconsShown)
{
    Data->huodongGrid->node()->setActive(areIconsShown);
}

void LeftTopControllerLogic::UpdateLevelUpCD()
{
    CheckZSBJPanel();
}

void LeftTopControllerLogic::UpdateFlyUpRodeCD()
{
    CheckFlyUpRodePanel();
}

// Fits the plain function pointer in TimedOffer, as the member to read is a template argument. The
// message is looked up again at each call, so a newer one is picked up. The result points into
// that message and mustn't be kept beyond the moment of use.
template<auto offer>
static int32_t* secondsOf()
{
    const auto message = *Global::uiMsgReceive.*offer;
    return message ? &message->cd : nullptr;
}

void LeftTopControllerLogic::CheckZSBJPanel()
{
    showOffer({Data->zsbjBtn, Data->zsbjRP_go, Data->zsbjCountTimeLab, Data->zsbjEffect_spr,
               "ZSBJBtnEffectShow", LeftTopControllerData::directLevelUp,
               secondsOf<&UIMsgReceive::zsbjData>},
              zsbjCountTimeCor, zsbjGlow);
}

void LeftTopControllerLogic::CheckFlyUpRodePanel()
{
    showOffer({Data->flyUpRodeBtn, Data->flyUpRoadRP_go, Data->flyUpRodeCountTimeLab,
               Data->flyUpRoadEffect_spr, "FlyUpRoadBtnEffectShow",
               LeftTopControllerData::flyUpRoad, secondsOf<&UIMsgReceive::flyUpRodeData>},
              flyUpRodeCountTimeCor, flyUpRodeGlow);
}

// The seconds are counted in the message itself, so that the next showing goes on from there.
void LeftTopControllerLogic::showOffer(const TimedOffer& offer, CountdownSlot& countDown,
                                       EffectSlot& glow)
{
    // Captures the offer by value, because the caller's is a temporary and the countdown calls
    // this long after it has gone. If the message disappears meanwhile, the next call hides the
    // button.
    const auto show = [offer, grid = Data->huodongGrid](int32_t left) {
        int32_t* const kept = offer.secondsLeft();
        if (kept)
            *kept = left;
        offer.time->setText(TimeFormatHelper::ConvertTime(left, false));
        offer.button->setActive(kept && left > 0);
        grid->reposition();
    };
    // Without a message the count starts from 0, for which show hides the button. Red point and
    // glow are only set on a button that is still active after this.
    countDown.start(offer.secondsLeft() ? *offer.secondsLeft() : 0, show);
    if (!offer.button->active())
        return;
    offer.redPoint->setActive(RedPointTipsData::HasRedPoint(offer.redPointId));
    if (Global::GetGlobalConfig(offer.effectSwitch) == "1")
        glow.show("czxfys_effect", offer.effect);
}

void LeftTopControllerLogic::ShowsPecialNotice()
{
    // showNotice dereferences the hero, so without one no notice is touched.
    for (int32_t index = 0; world::self() && index < Data->mSpecialNoticeBtn.size(); ++index)
        showNotice(index);
    Data->specialNotice_grid->reposition();
}

void LeftTopControllerLogic::showNotice(int32_t index)
{
    constexpr int32_t never = -1, rebirthNotice = 1;
    // The table counts its rows from 1, the buttons from 0.
    const Ref<special_noticeDB> row = JsonDB::special_noticeDBDict.get(index + 1);
    if (!row)
        return;
    const InterMsg::InterCharacter& hero = *world::self();
    const Ref<Node> button = Data->mSpecialNoticeBtn[index];
    const int32_t from = BQUtil::ParseInt(row->_open_level);

    // With an opening level of 10 and an end of 20, the button is hidden at level 9 and shown from
    // 10 to 19. From 20 on, a button that is still visible is hidden after a delay.
    if (from != never && row->_end_key != never) {
        if (hero.mLevel < row->_end_key)
            button->setActive(hero.mLevel >= from);
        else if (button->active() && Data->node()->activeInTree())
            Data->startRoutine(hideNoticeLater(button));
    } else if (index == rebirthNotice) {
        // Here the column holds one opening level for each rebirth. With the entries 80 and 120, a
        // hero with one rebirth needs level 120, and one with two is past the end and sees no
        // button. The cast turns a negative rebirth into a huge number, which fails the same test.
        const List<Text> byRebirth = TableText::entries(row->_open_level);
        button->setActive(size_t(hero.mRebornLevel) < size_t(byRebirth.size()) &&
                          hero.mLevel >= BQUtil::ParseInt(byRebirth[hero.mRebornLevel]));
    }
}

Routine LeftTopControllerLogic::hideNoticeLater(Ref<Node> button)
{
    co_await seconds(7);
    SceneNodeExpand::BQHide(button);
    Data->specialNotice_grid->reposition();
}

void LeftTopControllerLogic::LoadSpecialBtnEffect()
{
    for (const Ref<Node>& button : Data->mSpecialNoticeBtn)
        Global::LoadEffect("jiehun_dujie_effect", button->below<Sprite>(true));
}

// Splits the file at '#': "60#Soon" gives the level 60 and the notice "Soon". If the request
// fails, or a part is absent, the former value stays.
Routine LeftTopControllerLogic::CheckLevel()
{
    const Text url = fmt::format("{}://{}/asset/dromp/data/json/Detect/openlevel.txt",
                                 config::useHttps ? "https" : "http", NetworkHelper::GetBestIP());
    const Ref<WebRequest> file = WebRequest::get(url);
    co_await request(file);
    if (!file->error().empty()) {
        LoggerHelper::Debug(file->error() + "\nURL = " + url);
        Global::Alert("L_T_C_L_10819", true);
        co_return;
    }
    const List<Text> parts = TableText::entries(file->text(), '#');
    if (!parts.empty())
        Data->SALevel = StringExpand::BQToInt(parts[0]);
    if (parts.size() > 1)
        Data->SANotice = parts[1];
}

}
