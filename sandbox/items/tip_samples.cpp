/*
 * Opens item tips and their smaller parts with fixed data, one function for each sample. Most tips
 * enter the game, fill the client's bag through holdExhibits, open the tip panel and then send it
 * SHOW_TIP. The options name either a held item, found by its position, or just a type. The
 * samples near the end open a single part and call its own setup instead.
 */
#include "sandbox/items/tip_samples.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "items/tip_texts/prompt_string.h"
#include "items/tips/four_sys_suit_attr_item_data.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/mat_tip_button_data.h"
#include "items/tips/mat_tip_goto_item_data.h"
#include "items/tips/show_panel.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/items/tip_exhibits.h"
#include "sandbox/samples/windows.h"
#include "tables/system_openDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/questions.h"
#include "ui/rows/attribute_rows.h"

namespace exhibits = sandbox::tipExhibits;

// Writes to the main character, so the player must have entered before. The job is set first
// because the key of the gems is made from it.
void TipSamples::holdExhibits()
{
    InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    hero.mJob = 100;
    hero.mBagBasicSize = 100;
    const auto told = make<item::s_c_item_list_res>();
    told->itemList = exhibits::all();
    // The list is serialized and handed to the client as an answer of a server would be, so the
    // client builds its own item records from it. The samples later read these from mItems.
    Global::mInterClient->UpdateItemSystemDate(Global::ProtoSerialize(told));

    const auto gems = make<InterMsg::EquipGemInfo>();
    gems->mAllce = exhibits::gemPower;
    gems->mHoldItemId1 = exhibits::gems[0];
    gems->mHoldItemId2 = exhibits::gems[1];
    gems->mHoldNeedVip4 = exhibits::neededVips[3];
    gems->mHoldNeedVip5 = exhibits::neededVips[4];
    // The position is negative, so subtracting it adds its amount: job 100 and position -4 give
    // 100 * 100 + 4 = 10004.
    hero.mEquipGemInfoDic.set(hero.mJob * 100 - exhibits::WornWeapon, gems);
}

static void enterWithExhibits()
{
    WindowSamples::enterAs(90);
    TipSamples::holdExhibits();
}

// Shows a tip for a type alone, so the item needn't be in the bag.
static void showTipOfType(const ValueMap& options)
{
    enterWithExhibits();
    Sample::openPanel("matitemtip");
    // The panel is opened before the message goes out, so that it is there to answer it.
    MsgDispatch::SendMsg(LogicLibrary::MatItemTipLogic::SHOW_TIP, options, true);
}

// The position must be one of the exhibits, as the item is looked up in what the player holds.
// Each key becomes a button, in the order given.
static void showTipOfHeld(exhibits::Position position, std::initializer_list<const char*> keys)
{
    enterWithExhibits();
    Sample::openPanel("matitemtip");
    const ValueMap options{{"interitem", Global::mInterClient->mMainCharacter->mItems.at(position)},
                           {"inbag", true}};
    List<Ref<ButtonParam>> buttons;
    for (const char* key : keys)
        buttons.add(tipButton(key, {}));
    // Without keys the option is left out altogether, rather than passed as an empty list.
    if (!buttons.empty())
        options.set("buttons", buttons);
    MsgDispatch::SendMsg(LogicLibrary::MatItemTipLogic::SHOW_TIP, options, true);
}

void TipSamples::matitemtip()
{
    // The comparison needs the worn weapon too, which holdExhibits has put at -4.
    showTipOfHeld(exhibits::BetterWeapon, {"p_10167", "R_acquire", "M_T_B_L_10932", "p_10187"});
}

void TipSamples::materialtip()
{
    showTipOfHeld(exhibits::Material, {});
}

void TipSamples::refinestonetip()
{
    showTipOfHeld(exhibits::RefineStone, {"Use_tip", "p_10187"});
}

void TipSamples::modeltip()
{
    // No exhibit has type 7003, so this tip can only be asked for by type.
    showTipOfType({{"typeid", 7003}});
}

void TipSamples::equipmenttypetip()
{
    showTipOfType({{"typeid", 30405}});
}

void TipSamples::suittip()
{
    showTipOfHeld(exhibits::WornArray, {"F_I_P_2"});
}

void TipSamples::godpowertip()
{
    showTipOfHeld(exhibits::WornGodStaff, {});
}

void TipSamples::godhoodtip()
{
    showTipOfType({{"typeid", 125001},
                   {"level", 1},
                   {"curexp", 80},
                   {"maxexp", 200},
                   {"showsec", true},
                   {"secItemid", 125001},
                   {"secLevel", 3},
                   {"secMaxexp", 0}});
}

void TipSamples::spirittip()
{
    showTipOfHeld(exhibits::SpiritWeapon, {"p_10167"});
}

void TipSamples::petequipmenttip()
{
    showTipOfHeld(exhibits::PetClaws, {"p_10167"});
}

void TipSamples::dragonballtip()
{
    showTipOfHeld(exhibits::DragonBall, {});
}

void TipSamples::mattipbutton()
{
    openPanel("mattipbutton")
        ->component<MatTipButtonData>()
        ->mLogic->InitButton(tipButton("p_10167", {}));
}

void TipSamples::mattipgotoitem()
{
    // The row is looked up by the number 1131, and the same id is passed again as text.
    open<MatTipGotoItemData>("mattipgotoitem")->SetData(JsonDB::Get_system_openDB(1131), "1131");
}

void TipSamples::foursyssuitattritem()
{
    WindowSamples::enterAs(90);
    open<FourSysSuitAttrItemData>("foursyssuitattritem")->Init(2, 2, "1;800#3;40", 20, "[8C7053]");
}

void TipSamples::tipsuitattribute()
{
    WindowSamples::enterAs(90);
    open<CommonSingleAttrItemData>("tipsuitattribute")->InitData(make<CommonAttrData>(1, 9000));
}

// Only scripts use this popup, so the sample fills it as they do.
void TipSamples::showpanel()
{
    enterWithExhibits();
    Global::JsonSetGlobalText();
    InterMsg::PromptString::InitTipsColor();
    const auto weapon = Global::mInterClient->mMainCharacter->mItems.at(exhibits::BetterWeapon);
    // Both values are set to 19000, so the weapon counts as undamaged when its text is made.
    weapon->mDuration = weapon->mDuraMax = 19000;
    const auto def = ClientState::TryGetItemDesp(weapon->mTypeID);
    const auto sections =
        Global::mInterClient->ItemTip(weapon, def, nullptr, nullptr, false, true, false, -1);
    Text text;
    // Joins the sections into one text. Underscores and <br> both become line breaks, so
    // "a_b<br>c" gives three lines, and an empty section leaves no blank line.
    for (const Text& section : sections.values())
        if (!section.empty())
            text += replaceAll(replaceAll(section, "_", "\n"), "<br>", "\n") + "\n";

    const auto popup = open<ShowPanel>("showpanel");
    popup->label->setText(text);
    popup->SetEffect("赤霄剑");
    popup->SetBindingSprite(weapon);
    UITextureManager::Instance().show(popup->texture, "data/i/20304");
}
