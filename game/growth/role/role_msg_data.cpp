/*
 * Fills the page from the record of the player's own character and then keeps it up to date by
 * messages. onCreate binds server notices and local messages to handlers, onStart adds the player
 * display and makes the first full fill, and each later message redraws just the part it concerns.
 * The handlers for name, portrait, level and bonds read world::self() anew, so they take no values
 * from the message; only the flower value arrives with its message. The buttons mostly open other
 * panels, while renaming spends an item from the bag and then waits for a dialog.
 */
#include "growth/role/role_msg_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/role/pub_player_show_data.h"
#include "growth/role/pub_player_show_param.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/system_openDB.h"
#include "ui/kit/named_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::FashionSystemPanelLogic;

void RoleMsgData::onCreate()
{
    using Id = InterMsg::InterProtocol;
    listen(Id::S_C_ChangeName, &RoleMsgData::S_C_ChangeName);
    listen(Id::cNotifyPlayerChange, &RoleMsgData::ChangeIcon);
    // The level text, the experience text and the bar depend on both experience and level, so both
    // notices redraw them together.
    listen(Id::cNotifyExpChange, &RoleMsgData::showLevel);
    listen(Id::cNotifyLevelChange, &RoleMsgData::showLevel);
    listen(Id::cNotGuildStateChange, &RoleMsgData::showBonds);
    listen(LocalMsgType::CHANGE_NAME, &RoleMsgData::noteDialog);
    listen(LocalMsgType::FRESH_RED_POINT, &RoleMsgData::FreshRedPoint);
    listen("FlowerSystemLogic_UPDATE_FLOWER_VALUE", &RoleMsgData::UpdateFlower);
}

void RoleMsgData::onStart()
{
    const auto display = make<PubPlayerShowParam>();
    display->parent = node();
    playerShowData = Global::uiMsgReceive->ShowPubPlayerShowBlueprint(display);
    UpdateAttribute();
    ReqFlowerValue();
}

// The player may have joined a guild or married since he last saw this tab.
void RoleMsgData::OnStart()
{
    showBonds();
    // The page listens to this message too, so sending it also calls its own FreshRedPoint.
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT);
}

// Draws everything that the character's record already holds. The flower value is left out,
// because it has to be requested from the server.
void RoleMsgData::UpdateAttribute()
{
    FreshName();
    showLevel();
    showBonds();
    SetFashionIconBg();
    SetIcon();
    titleLabel->setText(Global::GetJobString(world::self()->mJob));
}

void RoleMsgData::FreshName()
{
    nameLabel->setText(StringHelper::GetShortName(world::self()->mName));
}

void RoleMsgData::showLevel()
{
    constexpr int32_t worldLevelBonus = 1166;
    const InterMsg::InterCharacter& hero = *world::self();
    const int32_t rebirths = Global::GetRebornLevel(hero.mLevel);
    // The level is shown in two parts: the number of rebirths, then the level that GetReduceLevel
    // leaves after them.
    levelLabel->setText(Global::GetTip("A_H_11412", rebirths) +
                        std::to_string(Global::GetReduceLevel(rebirths, hero.mLevel)));

    // The hero is at the top if no further experience is asked of him or if he has reached
    // maxLevel; a maxLevel of 0 or less sets no limit. The first test also keeps a zero out of the
    // division for the bar below.
    const bool isAtTop =
        hero.mExperienceNext <= 0 || (Global::maxLevel > 0 && hero.mLevel >= Global::maxLevel);
    expLabel->setText(isAtTop ? Global::GetTip("TIP_GODSKILL_MAXLEVEL")
                              : StringHelper::GetExpShortNum(hero.mExperience) + "/" +
                                    StringHelper::GetExpShortNum(hero.mExperienceNext));
    // The casts keep the fraction: 300 of 1200 fills the bar to 0.25, where whole-number division
    // would give 0.
    expSpr->setFillAmount(isAtTop ? 1 : float(hero.mExperience) / float(hero.mExperienceNext));
    const Ref<system_openDB> bonus = JsonDB::system_openDBDict.get(worldLevelBonus);
    // If the table has no row for this function, the mark stays hidden at every level.
    expAddSpr->setActive(bonus && hero.mLevel >= bonus->_t_level_active);
}

void RoleMsgData::showBonds()
{
    // An empty name means that there is no guild or mate, so a fixed text takes its place.
    const auto nameOrNone = [](const Text& name) {
        return name.empty() ? Global::GetTip("A_H_11413") : StringHelper::GetShortName(name);
    };
    guildLabel->setText(nameOrNone(world::self()->mGuildName));
    mateLabel->setText(nameOrNone(world::self()->mCoupleName));
}

void RoleMsgData::SetFashionIconBg()
{
    showNamedPicture(iconBg, iconBg_tex, Global::GetSelfHeadIconBgName(), "data/CommonTex/");
}

void RoleMsgData::SetIcon()
{
    icon->setSpriteName(Global::GetSelfHeadIconName());
}

void RoleMsgData::S_C_ChangeName(uint32_t object)
{
    // The notice can concern another character, so the id is compared before the label is redrawn.
    if (object == world::self()->mID)
        FreshName();
}

void RoleMsgData::ChangeIcon(uint32_t object)
{
    if (object != world::self()->mID)
        return;
    SetFashionIconBg();
    SetIcon();
}

// Uses a rename card from the bag, which opens the dialog. If the player has none, the shop offers
// him one.
void RoleMsgData::ReName_Click()
{
    constexpr int32_t renameCard = 30;
    Global::OpenCloseSound();
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic) {
        const auto definition = InterClient::TryGetItemDesp(item->mTypeID);
        // Items without a known definition are passed over. The first card found is the one that
        // gets used, whatever its position in the bag.
        if (definition && definition->DB->_sub_type == renameCard) {
            // If the slot refuses, because an earlier card still waits for its dialog, no second
            // card is spent. The return stands outside this test, so that such a tap doesn't go on
            // to the shop offer meant for players without a card.
            if (openingDialog.ask())
                Global::mInterClient->BagUseItem(position, item->mTypeID, 1, 0, 0);
            return;
        }
    }
    MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, "1013_1", true);
}

void RoleMsgData::noteDialog()
{
    // Ends the wait that ReName_Click began, so that a card can be used again.
    openingDialog.answered();
}

void RoleMsgData::OnClickIconEvent()
{
    constexpr int32_t fashionWindow = 1035;
    // The portrait picker has no check of its own here: it depends on the fashion window being
    // open to the player, and the same number is used to explain why it is closed.
    if (isFunctionOpen(fashionWindow))
        openFeaturePanel("headiconpicker");
    else
        tellWhyClosed(fashionWindow);
}

void RoleMsgData::FreshRedPoint() {}

void RoleMsgData::ExpAddClick() {}

void RoleMsgData::OnClickIcon() {}

void RoleMsgData::OpenFashionHeadIconBg()
{
    SystemOpenUtil::OpenPanel(
        FunctionId::fashion,
        FashionSystemPanelLogic::GetPartOpenParam(FashionSystemPanelLogic::headIconBgIndex, 0));
}

void RoleMsgData::OnClickWorldLevelExpAdd()
{
    UIManager::Open("worldleveltip");
}

void RoleMsgData::OnClickGoGuild()
{
    // The callback opens the role panel, which leads the player back from the guild to this page.
    SystemOpenUtil::OpenPanel(FunctionId::guildInfo, {}, false,
                              [](const Value&) { SystemOpenUtil::OpenPanel(FunctionId::role); });
}

void RoleMsgData::OnClickGoMate()
{
    constexpr int32_t findMate = 1167;
    openOrTellLevel(findMate);
}

void RoleMsgData::OnClickGoImmortal()
{
    SystemOpenUtil::OpenPanel(FunctionId::realm);
}

void RoleMsgData::ReqFlowerValue()
{
    // Puts a first text in the label before any answer: "0", or the text for an unknown value
    // across servers. Later values come through the message that onCreate binds to UpdateFlower.
    UpdateFlower(0);
    if (!Global::IsInCrossServer())
        Global::SendLuaMsg("flower", 106, nullptr);
}

// Shows the player's charm (魅力), which isn't known while he plays across servers.
void RoleMsgData::UpdateFlower(int32_t value)
{
    // A negative value counts as unknown and gets the same text as play across servers, while 0 is
    // shown as a number.
    flowerValue_lbl->setText(Global::IsInCrossServer() || value < 0 ? Global::GetTip("M_L_P_1")
                                                                    : std::to_string(value));
}
