/*
 * Shows the players that the server suggests to somebody single, and lets the player publish a few
 * words of his own. The check mark is both the picture and the stored state of the filter by sex,
 * so the daily request and the click read it from there. An answer fills the list and starts the
 * countdown, while a change of friends only updates the rows already shown.
 */
#include "marriage/singles/single_pop_up_panel_data.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/widgets/scroll.h"
#include "guild/hall/input_notice.h"
#include "messages/GameActivity2.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void SinglePopUpPanelData::onCreate()
{
    listen(2018, 57, &SinglePopUpPanelData::ShowOffer);
    listen(InterMsg::InterProtocol::cResFriendChange, &SinglePopUpPanelData::showFriendships);
    // Must come before the daily request is set up, since its callback reads the mark. Hidden
    // means that both sexes are asked for.
    gou_spr->setActive(false);
    nobody_go->setActive(false);
    requestEachDay(this, [this] { SengLuaMsg(gou_spr->active()); });
}

void SinglePopUpPanelData::SengLuaMsg(bool onlyOppositeSex)
{
    const auto request = make<GameActivity2::C_S_WantFindMatePanel>();
    request->bGetOppositeSex = onlyOppositeSex;
    Global::SendLuaMsg("GameActivity", 945, request);
}

void SinglePopUpPanelData::ShowOffer(const Ref<GameActivity2::S_C_WantFindMatePanel>& offer)
{
    // Once the time is up the text is empty, so the label shows nothing.
    timeLeft.start(offer->remainTime, timer_lbl, {}, [](int32_t left) {
        return left > 0
                   ? Global::GetTip("TuoDan_Tip_1", TimeFormatHelper::ConvertTimeNew(left, true))
                   : Text();
    });
    tip1_lbl->setText(offer->sDesc);
    showRows(item_grid, singleItem, offer->plyList, &SingleItemData::SetData);
    nobody_go->setActive(offer->plyList.empty());
    // The list keeps its scroll position when the panel asked by itself, so that it doesn't jump
    // under a reading player.
    if (!hasAskedByItself(this))
        item_sv->resetPosition();
}

void SinglePopUpPanelData::showFriendships()
{
    for (const Ref<SingleItemData>& row : shownRows<SingleItemData>(item_grid))
        row->showFriendship();
}

void SinglePopUpPanelData::GouKuangClick()
{
    // Switched first, so that the request carries the new state: a hidden mark turns visible and
    // asks for the opposite sex only.
    gou_spr->setActive(!gou_spr->active());
    SengLuaMsg(gou_spr->active());
}

void SinglePopUpPanelData::PublishClick()
{
    using LogicLibrary::InputNoticeLogic;
    const auto prompt = make<InputNoticeLogic::InitParam>();
    prompt->type = InputNoticeLogic::Prompt;
    prompt->maxNum = 10;
    prompt->saveCallBack = {this, &SinglePopUpPanelData::EndEdit};
    UIManager::Open("unioneditnotice", prompt);
}

void SinglePopUpPanelData::EndEdit(bool isConfirmed, const Text& manifesto)
{
    // Tested before the text, so that cancelling with an empty field raises no alert.
    if (!isConfirmed)
        return;
    if (manifesto.empty())
        return Global::Alert("ALERT_CHAT_EMPTY", true);
    const auto request = make<GameActivity2::C_S_WantFindMateSetManifesto>();
    request->sManifesto = manifesto;
    Global::SendLuaMsg("GameActivity", 946, request);
}

void SinglePopUpPanelData::CloseClick()
{
    UIManager::Close("singlepopuppanel");
}
