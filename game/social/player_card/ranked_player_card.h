#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

class AttributeRow;
class RoleModeChangeData;
namespace engine {
class Grid;
}
namespace InterMsg {
struct InterGhost;
}

// The details of another player: his figure and attributes, and buttons to get in touch with him.
class Ranking3DDetailData : public CustomBehavior {
public:
    struct OpenParam : Object {
        int32_t type = 0;  // the chart on which the player was chosen; 0 for none
        int64_t roleid = 0;
        int32_t rank = 0;
        Text playerName;
        int32_t Roletype = 0;  // as in Contacts; only a stranger (0) can be asked for friendship
    };

    // Without an OpenParam it shows the same player as last time.
    void Init(const Value& param) override;

    void ClickAddFriend();
    void ClickPrivateChat();
    void ClickTeam();

    Ref<Sprite> addFriend;
    Ref<RoleModeChangeData> mModelPanel;
    Ref<Label> name_lbl, guild_lbl, level_lbl;
    Ref<Grid> attributes_grid;
    Ref<AttributeRow> attribute_pref;

protected:
    void onCreate() override;

private:
    void ShowPlayer(const ValueMap& details);

    static inline Ref<OpenParam> lastParam;
    Ref<OpenParam> mParam;
    Ref<InterMsg::InterGhost> mIg;  // none until the player's details have come
};
