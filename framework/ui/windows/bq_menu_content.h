#pragma once

#include "ui/panels/full_shield_window_msg.h"

// The part of a tabbed window that holds the panel of the tab.
class BqMenuContent : public Component {
public:
    void SetWhichMenu(const Ref<FullShieldWindowMsg>& menu);
    void ShowPanel(const Text& nameAssetbundle, const Value& initParam);
    void LoadDone(const Value& retval, const Value& param);
    void ReActivePanel();  // to be called when the window above has closed

    Ref<Node> curContent;
    Text nameAssetbundle, curPanelName;
    Ref<FullShieldWindowMsg> curMenuInfo;

protected:
    void onDestroy() override;

private:
    Ref<Node> window() const;
    void stackWindow();
};
