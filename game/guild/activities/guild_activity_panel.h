#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"

namespace GameActivity2 {
struct GuildPrivilegeActListNode;
struct S_C_GuildPrivilegeActList;
}

// The button of an activity, which opens its page.
class guildBtnData : public Component {
public:
    void SetData(const Ref<GameActivity2::GuildPrivilegeActListNode>& activity);
    void OnClickItem();

    Ref<Sprite> ground_btn;
    Ref<Label> nameLabel;
    Ref<Node> redPoint;
    int32_t mId = 0;  // the activity's type
    Callback<int32_t> clicked;
};

// The window of the activities that the server holds for guilds (帮会特权). Each has a button, and
// most have a page.
class GuildActivityPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the function that was opened
    void CloseClick();

    Ref<Grid> btn_grid;
    Ref<guildBtnData> btnItem;
    Ref<Node> panel_tf;  // the pages stand here

protected:
    void onCreate() override;

private:
    void RefreshBtn(const Ref<GameActivity2::S_C_GuildPrivilegeActList>& activities);
    void choose(int32_t type);

    int32_t selectType = 0;
    int32_t chosen = 0;
    Text lastPanelName;
};
