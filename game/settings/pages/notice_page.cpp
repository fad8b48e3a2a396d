/*
 * Fills the page with a row for each reminder of the table and keeps the rows' switches. A tap
 * flips the row and stores its flag at once, but the device's lists are built only in Save, from
 * the state the rows have by then. Init has to run first, since reset and Save work on the rows it
 * gathers.
 */
#include "settings/pages/notice_page.h"

#include "config/json_db.h"
#include "settings/notifications/notice_lists.h"
#include "settings/stored_settings.h"
#include "tables/private_notificationDB.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::Setting3DNotifyLeftItemLogic;
using LogicLibrary::Setting3DNotifyLogic;

void Setting3DNotifyData::onCreate()
{
    pairWith("Setting3DNotifyLogic", "Setting3DNotifyData_Awake");
}

Setting3DNotifyLogic::Setting3DNotifyLogic() : ViewLogic("Setting3DNotifyData_Awake") {}

void Setting3DNotifyLogic::bind()
{
    Data->LogicStart = {this, &Setting3DNotifyLogic::Init};
    Data->LogicOnDestroy = {this, &Setting3DNotifyLogic::Save};
    Data->LogicOnReset = {this, &Setting3DNotifyLogic::LogicOnReset};
    Data->LogicOnReturnCharacter = &returnToCharacters;
    Data->LogicOnSwitchAccount = {this, &Setting3DNotifyLogic::LogicOnSwitchAccount};
}

void Setting3DNotifyLogic::Init()
{
    // From here on the list is empty rather than null, which is how Save tells a started page from
    // one that closed before its start.
    itemLogicList = {};
    showRows(Data->leftItemGrid, Data->leftItemBlueprint,
             JsonDB::private_notificationDBDict.values(),
             [this](Setting3DNotifyLeftItemData& row, const Ref<private_notificationDB>& notice) {
                 itemLogicList.add(row.GetLogic<Setting3DNotifyLeftItemLogic>());
                 itemLogicList.back()->Init(notice);
             });
}

void Setting3DNotifyLogic::LogicOnReset()
{
    for (const Ref<Setting3DNotifyLeftItemLogic>& row : itemLogicList)
        row->ToOpen();
}

void Setting3DNotifyLogic::LogicOnSwitchAccount()
{
    forgetChats();
    switchAccount();
}

void Setting3DNotifyLogic::Save()
{
    if (!itemLogicList)
        return;
    NoticeLists lists;
    for (const Ref<Setting3DNotifyLeftItemLogic>& row : itemLogicList)
        lists.add(row->GetDef(), row->IsOpening());
    lists.store();
}

void Setting3DNotifyLeftItemData::onCreate()
{
    pairWith("Setting3DNotifyLeftItemLogic", "Setting3DNotifyLeftItemData_Awake");
}

void Setting3DNotifyLeftItemData::OnChange()
{
    LogicOnChange();
}

Setting3DNotifyLeftItemLogic::Setting3DNotifyLeftItemLogic()
    : ViewLogic("Setting3DNotifyLeftItemData_Awake")
{
}

void Setting3DNotifyLeftItemLogic::bind()
{
    Data->LogicOnChange = {this, &Setting3DNotifyLeftItemLogic::LogicOnChange};
}

void Setting3DNotifyLeftItemLogic::Init(const Ref<private_notificationDB>& notice)
{
    def = notice;
    Data->labelTitle->setText(notice->_name);
    Data->labelDay->setText(notice->_show_day);
    Data->labelTime->setText(notice->_time);
    // Needs def, as the key of the stored flag is made from its id.
    LoadOpen();
}

void Setting3DNotifyLeftItemLogic::LoadOpen()
{
    // A reminder without a stored flag counts as on. The flag is only read here, so opening the
    // page stores nothing.
    show(storedFlag(key(), true));
}

void Setting3DNotifyLeftItemLogic::LogicOnChange()
{
    // This changes isOn before the flag is stored: if it was true, it becomes false, and false is
    // what gets stored.
    show(!isOn);
    storeFlag(key(), isOn);
}

void Setting3DNotifyLeftItemLogic::ToOpen()
{
    // Rows that are on already are passed over, and their flags aren't written again.
    if (!isOn)
        LogicOnChange();
}

bool Setting3DNotifyLeftItemLogic::IsOpening() const
{
    return isOn;
}

Ref<private_notificationDB> Setting3DNotifyLeftItemLogic::GetDef() const
{
    return def;
}

void Setting3DNotifyLeftItemLogic::show(bool on)
{
    isOn = on;
    Data->objOff->setActive(on);
    Data->objOn->setActive(!on);
}

Text Setting3DNotifyLeftItemLogic::key() const
{
    // Row 7 is stored under Setting3DNotifyLeftItemLogic7. With another prefix or id, the player's
    // earlier choice would no longer be found.
    return SAVE_KEY + std::to_string(def->_id);
}
