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

// Another player as he looks and fights, with the ways to get in touch with him.
class Ranking3DDetailData : public CustomBehavior {
public:
    struct OpenParam : Object {
        int32_t type = 0;  // the chart that he was chosen from; 0 for none
        int64_t roleid = 0;
        int32_t rank = 0;
        Text playerName;
        int32_t Roletype = 0;  // his relation to the player; above 0 he can't become a friend
    };

    void Init(const Value& param) override;  // without one: whom it showed last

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
    Ref<InterMsg::InterGhost> mIg;  // none until his details have come
};
