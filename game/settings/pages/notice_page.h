#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "settings/pages/settings_page.h"

struct private_notificationDB;

// A row of the page: one reminder with its switch.
class Setting3DNotifyLeftItemData : public BQBaseData {
public:
    void OnChange();

    Ref<Label> labelTitle, labelDay, labelTime;
    Ref<Node> objOff, objOn;  // what a tap would do: the first is shown while the reminder is on

    Callback<> LogicOnChange;

protected:
    void onCreate() override;
};

// The reminders that the device shows while the game is not in front.
class Setting3DNotifyData : public SettingsPageData {
public:
    Ref<Setting3DNotifyLeftItemData> leftItemBlueprint;
    Ref<Grid> leftItemGrid;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class Setting3DNotifyLeftItemLogic : public ViewLogic<Setting3DNotifyLeftItemData> {
public:
    static constexpr char SAVE_KEY[] = "Setting3DNotifyLeftItemLogic";  // followed by the row's id

    Setting3DNotifyLeftItemLogic();

    void Init(const Ref<private_notificationDB>& notice);
    void LoadOpen();
    void LogicOnChange();
    void ToOpen();
    bool IsOpening() const;
    Ref<private_notificationDB> GetDef() const;

protected:
    void bind() override;

private:
    void show(bool on);
    Text key() const;

    Ref<private_notificationDB> def;
    bool isOn = true;
};

// A switch is stored at once. The device's lists are made anew when the page closes.
class Setting3DNotifyLogic : public ViewLogic<Setting3DNotifyData> {
public:
    Setting3DNotifyLogic();

    void Init();
    void LogicOnReset();
    void LogicOnSwitchAccount();
    void Save();

protected:
    void bind() override;

private:
    List<Ref<Setting3DNotifyLeftItemLogic>> itemLogicList = nullptr;  // none before the start
};

}
