#pragma once

#include "engine/widgets/label.h"
#include "settings/pages/settings_page.h"

// The page with the key of each action. The player chooses a row, and presses its new key.
class Setting3DHotKeyData : public SettingsPageData {
public:
    void OnRowClick(const Ref<Node>& row);
    void OnCancelClick();

    Ref<Sprite> SelectSprite;
    Ref<Node> inPutObj;  // asks the player for the key
    Ref<Node> resultObj;
    Ref<Label> resultLabel;
    List<Ref<Node>> SceneNodes;  // the rows, each with the name of its action

    Callback<int32_t> LogicOnKey;
    Callback<Ref<Node>> LogicOnSelect;  // none if no row is chosen

    static inline bool awaitsKey = false;  // while it is true, the game's own keys are off

protected:
    void onCreate() override;
    void onFrame() override;
};

namespace LogicLibrary {

class Setting3DHotKeyLogic : public ViewLogic<Setting3DHotKeyData> {
public:
    static constexpr char alert[] = "请输入新的键位!";
    static constexpr char success[] = "[8fe388]替换成功[-]", fail[] = "[ff8a76]此键位已使用[-]";

    Setting3DHotKeyLogic();

    void ChangeAllLabelText();
    void SelectObj(const Ref<Node>& row);
    void LogicOnKey(int32_t code);
    void LogicOnReset();
    void LogicOnDestroy();

    // Returns the action's key, or 0 for an unknown action. Unless `newcode` is 0, it becomes the
    // key first.
    int32_t string2code(const Text& name, int32_t newcode);
    bool hasSameCode(int32_t newcode);
    static Text GetEnumName(int32_t code);
    static void ChangeLabelText(const Ref<Node>& row, int32_t code);

protected:
    void bind() override;

private:
    Routine WaitClearObj(Text result);
    void PlayResultAnim(const Text& result);

    Ref<Node> CurSetObj;
};

}
