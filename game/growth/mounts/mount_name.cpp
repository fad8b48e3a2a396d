/*
 * Handles the renaming of a mount in PubMountShowData: the price, the input box, the question to
 * the player and the request. Text from typing or from the random generator goes through
 * shortened. ChangeName checks the name and asks, and the confirmed name is sent through
 * MountBasePanelLogic. ResultNameInfo then frees the naming slot and redraws the words.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/small_records.h"
#include "core/text/string_helper.h"
#include "engine/base/clock.h"
#include "engine/base/utf8.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/pub_mount_show_data.h"
#include "messages/Mount.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/MountPublicCfgDB.h"
#include "tables/itemdefDB.h"
#include "tables/name_libraryDB.h"
#include "ui/kit/questions.h"

// The price of a name: an item type and its count.
static DBVector2 renamePrice()
{
    const Ref<MountPublicCfgDB> settings = mountRules::publicRow();
    // A missing settings row or an empty price list gives a default DBVector2; of several prices
    // the first counts.
    const List<DBVector2> prices =
        settings ? TableText::pairs(settings->_renameConsume) : List<DBVector2>();
    return prices.empty() ? DBVector2() : prices[0];
}

// Returns as much of the name as is allowed. That is six characters, or in Vietnam a width of
// twelve letters, where a Chinese character is as wide as two.
static Text shortened(const Text& name)
{
    constexpr int32_t mostCharacters = 6, greatestWidth = 12;
    if (Global::IsVietnam())
        return StringHelper::GetCharNum(name) > greatestWidth
                   ? StringHelper::SubCNstring(name, greatestWidth)
                   : name;
    // end is a byte offset that moves on by a whole character, so the cut never splits one. Eight
    // Chinese characters of 3 bytes each stop at byte 18, which keeps six.
    size_t end = 0;
    for (int32_t i = 0; i < mostCharacters && end < name.size(); ++i)
        nextCharacter(name, end);
    return name.substr(0, end);
}

void PubMountShowData::showRenamePrice()
{
    const DBVector2 price = renamePrice();
    inputName_btn->setDefaultText(Global::GetTip("MountSystem_Tip_22"));
    Global::SetPrice(std::to_string(price._key), std::to_string(price._value), changePriceIcon_spr,
                     changePriceIcon_tex, changePrice_lbl);
}

void PubMountShowData::OpenRename()
{
    Global::OpenCloseSound();
    changeName_go->setActive(true);
}

void PubMountShowData::CloseRename()
{
    Global::OpenCloseSound();
    changeName_go->setActive(false);
}

void PubMountShowData::Name_Input()
{
    const Text typed = inputName_btn->value(), kept = shortened(typed);
    // The box is written to only if something was cut, so the alert does not appear for a name
    // that fits.
    if (kept == typed)
        return;
    Global::Alert("MountSystem_Tip_23", true);
    inputName_btn->setValue(kept);
}

void PubMountShowData::ChangeName()
{
    Global::OpenCloseSound();
    const Text name = inputName_btn->value();
    // The hint text that showRenamePrice puts into the box is refused too, even as a part of a
    // longer name.
    if (!info || name.empty() || name.find(Global::GetTip("MountSystem_Tip_22")) != Text::npos)
        return Global::Alert("MountSystem_Tip_24", true);
    if (isNamed(name)) {
        changeName_go->setActive(false);
        return Global::Alert("MountSystem_Tip_25", true);
    }
    ask(
        [this, name]() -> std::optional<Question> {
            // The name is tested again here, since the mount may have got it after the first test;
            // no question is returned then.
            if (isNamed(name))
                return {};
            const DBVector2 price = renamePrice();
            const Ref<itemdefDB> money = JsonDB::itemdefDBDict.get(price._key);
            return Question{
                Global::GetTip("MountSystem_Tip_26", price._value, money ? money->_name : ""),
                {price._key, price._value}};
        },
        {this, [this, name] {
             // The request goes out only if the naming slot grants it, and ResultNameInfo reports
             // the answer to that slot. The box closes in either case.
             if (naming.ask())
                 ModelManager::Get<MountBasePanelLogic>()->SendChangeName(name);
             changeName_go->setActive(false);
         }});
}

// Needs info, which ChangeName checks first. The label is compared as well, because it shows the
// grade's name while the mount has none of its own.
bool PubMountShowData::isNamed(const Text& name) const
{
    return name == Text(info->sMountName) || name == name_lbl->text();
}

// The new name is read from info and not from the result, so info must hold it before this runs.
void PubMountShowData::ResultNameInfo(const Ref<Mount::S_C_MountRenameResult>&)
{
    naming.answered();
    if (info)
        showWords(*info);
    Global::Alert("MountSystem_Tip_28", true);
}

void PubMountShowData::SetRandomName()
{
    const int32_t count = JsonDB::name_libraryDBDict.size();
    if (count == 0)
        return;
    const auto anyRow = [count] {
        // Keys are taken to run from 1, hence the added 1. A gap in them yields an empty row,
        // which just leaves that part of the name out.
        const Ref<name_libraryDB> row = JsonDB::name_libraryDBDict.get(Random::index(count) + 1);
        return row ? row : make<name_libraryDB>();
    };
    const Ref<name_libraryDB> first = anyRow(), last = anyRow();
    const bool isMan = Global::mInterClient->mMainCharacter->mGender == Sex::NAN;
    inputName_btn->setValue(
        shortened(first->_t_first + (isMan ? last->_t_malelast : last->_t_femalelast)));
}
