#pragma once

#include "engine/names.h"
#include "engine/widgets/widget.h"

class GuildUtil {
public:
    static bool IsInGuild();     // as a member, not as an applicant
    static bool IsInReqGuild();  // asks to join one
    static bool IsApplyingGuild(const Text& guildName);

    // The looks of a sub-tab's button; it keeps its width.
    static void SelectButtonSprite(const Ref<Sprite>& sprite);
    static void UnSelectButtonSprite(const Ref<Sprite>& sprite);
};
