/*
 * Fills one row of the suggested players and acts on its buttons. SetData turns the server's
 * record into a Person, which the clicks then use for adding a friend, giving flowers, chatting or
 * proposing. Whether the add button shows depends on both the record and the local list of
 * contacts.
 */
#include "marriage/singles/single_item_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/GameActivity2.h"
#include "social/friends/contacts.h"
#include "ui/kit/named_picture.h"

void SingleItemData::SetData(const Ref<GameActivity2::WantFindMatePlayerInfo>& info)
{
    constexpr int32_t man = 200, ownPortrait = 0;  // portrait 0 is that of the person's job and sex
    if (!info)
        return;
    person = {.role = StringExpand::BQToInt64(info->nRoleId),
              .name = info->sName,
              .level = info->nLevel,
              .portrait = {ownPortrait, info->nHeadBackground, info->nGender, info->nCareer}};
    // Set anew for each record, because showFriendship can turn the flag on but not off; a reused
    // row would otherwise keep the friendship of the person shown before.
    isFriend = info->nIsFriend != 0;
    node()->setName(person.name);
    showPerson({headIcon_spr, headKuang_spr, name_lbl, lv_lbl}, person);
    showNamedPicture(headKuang_spr, headKuang_tex,
                     Global::GetPlayerHeadIconBgName(info->nHeadBackground), "data/CommonTex/");
    sex_spr->setSpriteName(info->nGender == man ? "img_tdxb1" : "img_tdxb2");
    power_lbl->setText(Global::GetTip("PetEmbattleSelectPanelLua_power", info->nCE));
    clossneed_lbl->setText(Global::GetTip("F_S_P_10") + std::to_string(info->nIntimacyValue));
    text_lbl->setText(info->sManifesto);
    showFriendship();
}

void SingleItemData::showFriendship()
{
    const ValueMap known = Contacts::relations().get(person.role);
    // Either source is enough: the server's record or the local contacts.
    isFriend = isFriend || Contacts::number(known, "title") == Contacts::friends;
    add_btn->setActive(!isFriend);
}

void SingleItemData::AddClick()
{
    MsgDispatch::SendMsg(LocalMsgType::ADDFRIEND, person.role, true);
}

void SingleItemData::SendClick()
{
    // The flowers don't wait for the friendship: the request goes out and the panel opens right
    // after.
    if (!isFriend)
        AddClick();
    person.openFlowerGiving();
}

void SingleItemData::ChatClick()
{
    person.openPrivateChat();
}

void SingleItemData::ProposeClick()
{
    person.openProposal();
}
