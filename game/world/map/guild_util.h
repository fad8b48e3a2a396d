#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

class GuildUtil {
public:
    static bool IsInGuild();     // as a member, not as an applicant
    static bool IsInReqGuild();  // whether the player has asked to join a guild
    static bool IsApplyingGuild(const Text& guildName);

    // Give the button of a sub-tab the look of the chosen tab or of the others. Its width stays.
    static void SelectButtonSprite(const Ref<Sprite>& sprite);
    static void UnSelectButtonSprite(const Ref<Sprite>& sprite);
};
