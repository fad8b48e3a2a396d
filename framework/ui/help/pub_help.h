#pragma once

#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "ui/panels/view_logic.h"

// The one panel that explains the rules of any feature. It is made at the start, and stays hidden
// until somebody calls Global::ShowHelp.
class PubHelpData : public CustomBehavior {
public:
    void Close_Click();

    Ref<Node> mObj;  // everything of the panel that can be seen
    Ref<Label> mTitle, mContent;
    Ref<ScrollView> uiScrollView;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class PubHelpLogic : public ViewLogic<PubHelpData> {
public:
    // A row of the help table, for scripts.
    struct HelpSystem : Object {
        int32_t id = 0;
        Text module;
        int32_t sub_module = 0;
        Text content;
    };

    PubHelpLogic();

    void ShowHelp(const Value& param);  // the parameter is the id of a row in HelpDB
    void ShowHelpByString(const Value& param);
    void SetTitle(const Value& param);
    void Close_Click(const Value& param);
    void CloseHelp(const Value& param);

    void InitDefault();
    void ReSetClip();
    void SetContent(const Text& content);

private:
    void bind() override;
    void unbind(const Ref<PubHelpData>& view);
    void showFrame();
};

}

// A line of help, which its owner shows and hides.
class HelpTip : public Component {
public:
    void SetHelpTips(const Text& str);
    void Close();

    Ref<Label> mShowLabel;
};
