/*
 * Shows an invitation with both partners as figures, the rewards and a countdown to the beginning.
 * The panel blanks its labels and asks for the card. The wedding type in the reply picks the table
 * row for clothes, title, rewards and name, while the people and the times come from the message
 * itself. Each partner then draws itself from the Person it is given.
 */
#include "marriage/wedding/marry_wedding_notify_panel.h"

#include "actors/panel_models/player_sculpt_param.h"
#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "growth/titles/title.h"
#include "items/cells/item_cells.h"
#include "marriage/couple/marry_system_logic.h"
#include "messages/MarrySystem.h"
#include "tables/wedding_bookDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using Card = MarryWeddingNotifyPanelData;

void WeddingPartner::onCreate()
{
    // show() loads the clothes into this figure, so it has to be there before the card comes.
    figure = UI3DModelMgr::instance()->Pool(model_spr->node());
    name_lbl->setText("");
    nickName_lbl->setText("");
}

void WeddingPartner::show(const Person& person)
{
    name_lbl->setText(StringHelper::GetShortName(person.name));
    nickName_lbl->setText(
        Global::GetTip("M_W_N_P_D_11538",
                       ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::yellow_light_7, true),
                       StringHelper::GetShortName(person.mate)));
    showTitle(title_tex, titleName_lbl, person.title);

    const auto sculpt = modelOn(model_spr, UI3DModelMgr::MarryWeddingSystem);
    sculpt->clothID = person.cloth;
    sculpt->lWeaponID = PlayerSculptParam::noWeapon;
    sculpt->job = person.job;
    sculpt->gender = person.gender;
    // Comes last, once the clothes, job and gender have been filled in.
    figure->LoadClothModel(sculpt);
}

void Card::onCreate()
{
    listen(LogicLibrary::MarrySystemLogic::UPDATE_WEDDING_NOTIFY_DATA,
           &Card::UpdateWeddingNotifyData);
    // The labels stay blank until a card comes whose wedding type is in the table.
    for (const Ref<Label>& label : {date_lbl, kind_lbl, time_lbl, countdown_lbl})
        label->setText("");
    Global::SendLuaMsg("marrySystem", 107, nullptr);
}

void Card::UpdateWeddingNotifyData(const Ref<MarrySystem::S_C_WeddingCardPanel>& card)
{
    // Looked up before anything is drawn, so a card of an unknown type changes nothing on the
    // panel.
    const Ref<wedding_bookDB> kind = JsonDB::wedding_bookDBDict.get(card->nWeddingType);
    if (!kind)
        return LoggerHelper::Error(fmt::format("MarryWeddingNotifyPanelData.UpdateWeddingNotifyData"
                                               "，预定婚礼表配置找不到，nWeddingType:{}",
                                               card->nWeddingType));
    // The pair of clothes holds the husband's as its key and the wife's as its value. The names
    // are swapped between the two calls, so that each partner names the other as the mate.
    husband->show({card->strHusband, card->strWife, kind->_client_notify_cloth._key,
                   card->nHusbandJob, card->nHusbandSex, kind->_titleID});
    wife->show({card->strWife, card->strHusband, kind->_client_notify_cloth._value, card->nWifeJob,
                card->nWifeSex, kind->_titleID});
    showRewards(rewardItem_grid, Global::ParseAwardMsg(kind->_client_notify_award));
    date_lbl->setText(card->strDate);
    kind_lbl->setText(kind->_name);
    time_lbl->setText(card->strTime);
    // With 90 seconds left the text contains the time; at 0 a text without a time takes its place.
    beginning.start(card->nCountDown, countdown_lbl, {}, [](int32_t left) {
        return left == 0 ? Global::GetTip("M_W_N_P_D_11540")
                         : Global::GetTip("M_W_N_P_D_11541",
                                          TimeFormatHelper::Second2Display(left, true, true, true));
    });
}

void Card::GotoClick()
{
    // A click that the slot refuses sends nothing.
    if (going.ask())
        Global::SendLuaMsg("WeddingParty", 100, nullptr);
}

void Card::HelpClick()
{
    constexpr int32_t weddingParty = 136;
    Global::ShowHelp(weddingParty);
}

void Card::CloseClick()
{
    UIManager::Close("marryweddingnotifypanel");
}
